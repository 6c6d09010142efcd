/*
 * Builds a board from pictures, and converts between squares and positions. PlaceOf gives the
 * middle of a square, and SquareAt reverses it for a point in the world. Dark squares and marks
 * are both placed through AddOnSquare.
 */
#include "toolkit/board/CheckeredBoard.h"

#include <cmath>

#include "toolkit/board/GameTable.h"

namespace {

// Negative, as the sheet's picture extends beyond the squares.
constexpr Borders SHEET{.left = -23, .top = -17, .right = -23, .bottom = -33};

}  // namespace

Vec2 CheckeredBoard::PlaceOf(Vec2Int square) const {
  // With 8 columns, column 0 lies at (1 - 8) * 45 = -315, and column 7 at 315.
  return Vec2{float(2 * square.x + 1 - squares.x), float(2 * square.y + 1 - squares.y)} * (SQUARE / 2);
}

std::optional<Vec2Int> CheckeredBoard::SquareAt(Vec3 worldPoint) const {
  // Measured in squares from the middle of the first one, so rounding finds the nearest: -300
  // gives 0.17 and column 0, but -400 gives -0.94 and no square.
  Vec2 point = (Object().ToLocal(worldPoint).XY() - PlaceOf({0, 0})) / SQUARE;
  Vec2Int square{int(std::lround(point.x)), int(std::lround(point.y))};
  if (square.x < 0 || square.y < 0 || square.x >= squares.x || square.y >= squares.y) return std::nullopt;
  return square;
}

Image& CheckeredBoard::AddOnSquare(std::string name, Vec2Int square, std::string_view picture, Color color) const {
  return AddImage(Object(), std::move(name), At(CENTER, PlaceOf(square), {SQUARE, SQUARE}), picture, color);
}

SceneObject& CheckeredBoard::AddMark(std::string_view picture, BoardOrder order, Color color) const {
  Image& mark = AddOnSquare("Mark", {}, picture, color);
  mark.order = order;
  mark.Object().SetActive(false);
  return mark.Object();
}

CheckeredBoard& AddCheckeredBoard(SceneObject& area, Vec2Int squares, const CheckeredBoard::Colors& colors) {
  Vec2 size = Vec2{float(squares.x), float(squares.y)} * CheckeredBoard::SQUARE;
  SceneObject& object = AddFittedBoard(area, size);
  auto& board = object.Add<CheckeredBoard>();
  // Must be set before squares are added, as PlaceOf reads it.
  board.squares = squares;
  AddImage(object, "Sheet", Filling(SHEET), "art/chess/frame");
  AddImage(object, "Light", Filling(), "kit/round-12", colors.light);
  for (int y = 0; y < squares.y; ++y) {
    // Even rows start at column 0 and odd ones at column 1, so the lower left square is dark.
    for (int x = y % 2; x < squares.x; x += 2) board.AddOnSquare("Dark", {x, y}, "kit/round-12", colors.dark);
  }
  return board;
}

BoardTable AddBoardTable(SceneObject& root, Borders around, const CheckeredBoard::Colors& colors) {
  auto [area, touchable] = AddGameTable(root, around);
  return {AddCheckeredBoard(area, {8, 8}, colors), touchable};
}
