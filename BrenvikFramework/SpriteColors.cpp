/*
 * Remembers a first colour for each sprite, so that later changes can be undone. Fetch rebuilds
 * the list and thereby drops sprites that it no longer finds.
 */
#include "BrenvikFramework/SpriteColors.h"

#include "engine/core/SceneObject.h"

void SpriteColors::Fetch(const SceneObject& object) {
  std::vector<Sprite*> present = object.GetAll<Sprite>();
  for (const auto& child : object.Children()) {
    std::ranges::copy(child->GetAllInChildren<Sprite>(), std::back_inserter(present));
  }
  std::vector<std::pair<Ref<Sprite>, Color>> found;
  for (Sprite* sprite : present) {
    // A known sprite may be tinted just now, so its present colour counts only if it is new.
    auto known = std::ranges::find_if(sprites, [&](const auto& entry) { return entry.first == sprite; });
    found.emplace_back(sprite, known == sprites.end() ? sprite->color : known->second);
  }
  sprites = std::move(found);
}

void SpriteColors::Save() {
  for (auto& [sprite, first] : sprites) {
    if (sprite) first = sprite->color;
  }
}

void SpriteColors::Restore() const {
  ForEach([](Color& color, Color first) { color = first; });
}
