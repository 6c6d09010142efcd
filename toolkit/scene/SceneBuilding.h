#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"

// Helpers for building scenes, in addition to those for interface elements.

struct SpriteStyle {
  // In units of the world. Without a size, the picture keeps its own, where `unit` canvas units are one unit of the
  // world.
  Vec2 size{};
  float unit = Sprite::UNITS_PER_WORLD_UNIT;
  Color color{};
  int order = 0;
  Vec3 place{};
};

Sprite& AddSprite(SceneObject& parent, std::string name, std::string_view picture, const SpriteStyle& style);

Particles& AddParticles(SceneObject& parent, std::string name, const ParticleStyle& style, int order);
// Adds particles that don't start until Play is called.
Particles& AddWaitingEffect(SceneObject& parent, std::string name, const ParticleStyle& style, int order);

// Adds an inactive parent for objects that are only there to be copied.
SceneObject& AddTemplates(SceneObject& parent);
