/*
 * Adds named children to a scene: sprites, particles, and the inactive parent that keeps templates
 * out of sight.
 */
#include "toolkit/scene/SceneBuilding.h"

#include "engine/core/SceneObject.h"

Sprite& AddSprite(SceneObject& parent, std::string name, std::string_view picture, const SpriteStyle& style) {
  SceneObject& object = parent.AddChild(std::move(name));
  object.SetLocalPosition(style.place);
  auto& sprite = object.Add<Sprite>(FindPicture(picture), style.color);
  // Only a size of zero in both directions counts as missing. A picture of 200 by 100 canvas units
  // with a `unit` of 100 then becomes 2 by 1 in the world.
  sprite.size = style.size == Vec2{} ? sprite.picture.size / style.unit : style.size;
  sprite.order = style.order;
  return sprite;
}

Particles& AddParticles(SceneObject& parent, std::string name, const ParticleStyle& style, int order) {
  auto& effect = parent.AddChild(std::move(name)).Add<Particles>(style);
  effect.order = order;
  return effect;
}

Particles& AddWaitingEffect(SceneObject& parent, std::string name, const ParticleStyle& style, int order) {
  Particles& effect = AddParticles(parent, std::move(name), style, order);
  effect.startsByItself = false;
  return effect;
}

SceneObject& AddTemplates(SceneObject& parent) {
  SceneObject& templates = parent.AddChild("Templates");
  templates.SetActive(false);
  return templates;
}
