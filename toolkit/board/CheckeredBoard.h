#pragma once

#include <optional>

#include "BrenvikFramework/input/BTouchable.h"
#include "engine/ui/Graphic.h"
#include "toolkit/look/Look.h"

// What is drawn over what on a board.
enum BoardOrder { HIGHLIGHTS = 1, WARNINGS, MARKERS, PIECES = 20, LIFTED_PIECES = 30, BURSTS = 100 };

// A board of light and dark squares on a sheet of card, as large as the rectangle around it allows. Squares count from
// its lower left corner; pieces and marks are its children.
class CheckeredBoard : public Component {
 public:
  // The side of a square, in the board's own space.
  static constexpr float SQUARE = 90;
  struct Colors {
    Color light = Look::CARD, dark = Hex(0xE7D6B8);
  };

  Vec2Int squares{8, 8};

  // The middle of a square, from the middle of the board.
  Vec2 PlaceOf(Vec2Int square) const;
  // The side of a square, in units of the world.
  float SquareInWorld() const { return (Object().ToWorld(Vec2{SQUARE, 0}) - Object().Position()).Length(); }
  // None beside the board.
  std::optional<Vec2Int> SquareAt(Vec3 worldPoint) const;
  // A picture that covers a square.
  Image& AddOnSquare(std::string name, Vec2Int square, std::string_view picture, Color color = {}) const;
  // The same, hidden until a game has a square for it.
  SceneObject& AddMark(std::string_view picture, BoardOrder order, Color color = {}) const;
};

CheckeredBoard& AddCheckeredBoard(SceneObject& area, Vec2Int squares, const CheckeredBoard::Colors& colors);

// What a game on a whole board begins with.
struct BoardTable {
  CheckeredBoard& board;
  // Hears one finger at a time, anywhere but on buttons and popups, and takes a slow tap for a tap.
  BTouchable& touchable;
};
// With a camera. The board keeps its distances from the sides of the safe area.
BoardTable AddBoardTable(SceneObject& root, Borders around, const CheckeredBoard::Colors& colors);
