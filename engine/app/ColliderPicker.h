#pragma once

#include "engine/ui/EventSystem.h"

// Lets fingers reach what has a collider: cards, pieces, boards.
class ColliderPicker final : public WorldPicker {
 public:
  SceneObject* Pick(Vec2 pixel) override;
};
