#pragma once

#include <cmath>

#include "Games/Separate/DotsAndBoxes/DotsBoxesController.h"
#include "toolkit/look/Look.h"

namespace DotsBoxes {

// The distance from the outer dots to the edge of the card, in the board's own space.
constexpr float MARGIN = 62;
// How far the cardboard frame extends beyond the edge of the card.
constexpr Borders FRAME{.left = -14, .top = -8, .right = -14, .bottom = -24};
constexpr Color STATIC_LINE = Lerp(Look::CARD, Look::INK_SOFT, 0.75f);

// Builds a card with dots for the given number of boxes. Positions are in pitches from the upper left dot, to the right
// and down.
class BoardBuilder {
 public:
  BoardBuilder(SceneObject& board, Vec2Int boxCount)
      : size{float(boxCount.x), float(boxCount.y)},
        card(AddElement(board, "Card", At(CENTER, {}, CardSize(boxCount)))),
        boxes(AddElement(card, "Boxes", {})),
        lines(AddElement(card, "Lines", {})) {
    AddImage(card, "Frame", Filling(FRAME), "art/chess/frame").Object().SetAsFirstSibling();
    for (int y = 0; y <= boxCount.y; ++y) {
      for (int x = 0; x <= boxCount.x; ++x) Add(card, "dot", {float(x), float(y)}, {});
    }
  }

  static Vec2 CardSize(Vec2Int boxCount) {
    return Vec2{float(boxCount.x), float(boxCount.y)} * PITCH + Vec2{MARGIN, MARGIN} * 2;
  }
  Vec2 PlaceOf(Vec2 place) const { return (place - size / 2) * Vec2{PITCH, -PITCH}; }

  // Boxes and lines are positioned by their centre.
  Image& AddBox(Vec2 middle, Color color = {}) const { return Add(boxes, "box", middle, color); }
  Image& AddLine(Vec2 middle, Color color = STATIC_LINE) const {
    Image& line = Add(lines, "line", middle, color);
    if (middle.x == std::floor(middle.x)) line.Object().SetLocalAngle(90);
    return line;
  }

 private:
  Image& Add(SceneObject& parent, const std::string& piece, Vec2 place, Color color) const {
    return AddImage(parent, piece, At(CENTER, PlaceOf(place), {}), "art/dots-and-boxes/" + piece, color);
  }

  Vec2 size;
  SceneObject &card, &boxes, &lines;
};

}  // namespace DotsBoxes
