#pragma once

#include "engine/ui/EventSystem.h"

// Makes everything with a collider touchable: cards, pieces, boards.
class ColliderPicker final : public WorldPicker {
 public:
  SceneObject* Pick(Vec2 pixel) override;
};
