#pragma once

#include "engine/draw/Sprite.h"

// The sprites of an object and of its active children, and the colours that they had at first.
class SpriteColors {
 public:
  // Sprites that it already knows keep their first colour.
  void Fetch(const SceneObject& object);
  // Takes the present colours as the first ones.
  void Save();
  void Restore() const;
  bool IsEmpty() const { return sprites.empty(); }

  // `change` gets each sprite's colour, and the one that it had at first.
  template <class Change>
  void ForEach(Change change) const {
    for (const auto& [sprite, first] : sprites) {
      if (sprite) change(sprite->color, first);
    }
  }

 private:
  std::vector<std::pair<Ref<Sprite>, Color>> sprites;
};
