#pragma once

#include "engine/ui/Layout.h"

// Makes the cells of a grid square, and so large that `cellCount` of them fill its width.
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
