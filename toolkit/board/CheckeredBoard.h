#pragma once

#include <optional>

#include "BrenvikFramework/input/BTouchable.h"
#include "engine/ui/Graphic.h"
#include "toolkit/look/Look.h"

// The drawing order on a board.
enum BoardOrder { HIGHLIGHTS = 1, WARNINGS, MARKERS, PIECES = 20, LIFTED_PIECES = 30, BURSTS = 100 };

// A board of light and dark squares on a sheet of card, as large as the rectangle around it allows. Squares are counted
// from the lower left corner. Pieces and marks are children of the board.
class CheckeredBoard : public Component {
 public:
  // The side of a square, in the board's own space.
  static constexpr float SQUARE = 90;
  struct Colors {
    Color light = Look::CARD, dark = Hex(0xE7D6B8);
  };

  Vec2Int squares{8, 8};

  // The middle of a square, relative to the middle of the board.
  Vec2 PlaceOf(Vec2Int square) const;
  // The side of a square, in units of the world.
  float SquareInWorld() const { return (Object().ToWorld(Vec2{SQUARE, 0}) - Object().Position()).Length(); }
  // Empty if the point is beside the board.
  std::optional<Vec2Int> SquareAt(Vec3 worldPoint) const;
  // Adds a picture that covers a square.
  Image& AddOnSquare(std::string name, Vec2Int square, std::string_view picture, Color color = {}) const;
  // The same, but hidden until a game shows it.
  SceneObject& AddMark(std::string_view picture, BoardOrder order, Color color = {}) const;
};

CheckeredBoard& AddCheckeredBoard(SceneObject& area, Vec2Int squares, const CheckeredBoard::Colors& colors);

// The common parts of checkers and the chess games.
struct BoardTable {
  CheckeredBoard& board;
  // Reports one finger at a time, anywhere except on buttons and popups. Slow taps also count as taps.
  BTouchable& touchable;
};
// Also adds a camera. The board keeps at least the distances `around` from the edges of the safe area.
BoardTable AddBoardTable(SceneObject& root, Borders around, const CheckeredBoard::Colors& colors);
