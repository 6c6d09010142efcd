#pragma once

#include "engine/ui/Layout.h"

// Gives a grid square cells of which so many fill its width.
class GridScale : public Component {
 public:
  Ref<GridLayout> container;
  int cellCount = 3;

  void OnFrame() override {
    float side = PlaceOf(container->Object()).Size().x / cellCount;
    GridSettings settings = container->Settings();
    if (settings.cell == Vec2{side, side}) return;
    settings.cell = {side, side};
    container->Set(settings);
  }
};
