#pragma once

#include <algorithm>

#include "engine/ui/Layout.h"

// Scales a board, whose layout arranges cells of a fixed size, so that it just fits into the rectangle of its parent.
// `largest` is the highest scale.
class ScaleToFit : public Component {
 public:
  explicit ScaleToFit(float largest) : largest(largest) {}

  // Call this when the board has changed. It adapts to its parent automatically.
  void Fit() {
    Vec2 size = Object().Get<Layout>()->ContentSize(0), room = PlaceOf(*Object().Parent()).Size();
    if (size.x <= 0 || size.y <= 0) return;
    Object().SetLocalScale(std::min({room.x / size.x, room.y / size.y, largest}));
    fittedRoom = room;
  }

  void OnFrame() override {
    if (PlaceOf(*Object().Parent()).Size() != fittedRoom) Fit();
  }

 private:
  float largest;
  Vec2 fittedRoom{};
};
