#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"

// What the builders of many scenes need, beside interface elements.

struct SpriteStyle {
  // In units of the world. Without one the picture keeps its own, with so many canvas units to one of the world.
  Vec2 size{};
  float unit = Sprite::UNITS_PER_WORLD_UNIT;
  Color color{};
  int order = 0;
  Vec3 place{};
};

Sprite& AddSprite(SceneObject& parent, std::string name, std::string_view picture, const SpriteStyle& style);

Particles& AddParticles(SceneObject& parent, std::string name, const ParticleStyle& style, int order);
// Particles that fly when they are told to.
Particles& AddWaitingEffect(SceneObject& parent, std::string name, const ParticleStyle& style, int order);

// Where things stand that are only copied from, and so are not seen themselves.
SceneObject& AddTemplates(SceneObject& parent);
