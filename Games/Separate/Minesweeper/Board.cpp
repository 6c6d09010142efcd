/*
 * Shows the cells of a minefield. Board::Apply rewrites three tile layers square by square, passes
 * the cells on to Numbers and fits the card behind them to the grid. Numbers keeps a list of the
 * squares that need a figure and draws them from eight prepared texts. A change to the cells is
 * visible only after the next Apply.
 */
#include "Games/Separate/Minesweeper/Board.h"

#include "engine/core/SceneObject.h"

namespace Minesweeper {
namespace {

// The numbers are laid out in squares of this size, as texts use canvas units.
constexpr float SQUARE = 100;
constexpr TextStyle FIGURE{.size = 0.56f * SQUARE, .weight = FontWeight::Bold, .wraps = false};

}  // namespace

Color ColorOf(int number) {
  constexpr std::array COLORS{Hex(0x1B66AE), Hex(0x22703B), Hex(0xB83526), Hex(0x6A4FB3),
                              Hex(0x845500), Hex(0x14716B), Hex(0xA03B78), Hex(0x1F2A4A)};
  // For a number outside 1 to 8, at() throws.
  return COLORS.at(number - 1);
}

// ---- Numbers ----

Numbers::Numbers() {
  for (int i = 0; i < int(figures.size()); ++i) figures[i] = TextBlock(std::to_string(i + 1), FIGURE);
}

void Numbers::Show(const Cells& board) {
  places.clear();
  for (const auto& [cell, x, y] : board) {
    bool isSeen = cell.revealed && cell.type == Cell::Type::Number;
    // Draw uses the number as an index into figures without another check, so only 1 to 8 may get
    // into the list.
    if (isSeen && cell.number >= 1 && cell.number <= 8) places.push_back({{x, y}, cell.number});
  }
}

void Numbers::Draw(Painter& painter) const {
  Matrix place = Object().WorldMatrix();
  // Undoes the factor SQUARE of the boxes below: a box at 300 lands on square 3.
  place.x = place.x * (1 / SQUARE);
  place.y = place.y * (1 / SQUARE);
  painter.SetPlace(place);
  for (const auto& [square, number] : places) {
    Rect box{float(square.x) * SQUARE, float(square.y) * SQUARE, SQUARE, SQUARE};
    figures[number - 1].Draw(painter, box, ColorOf(number) * color);
  }
}

// ---- Board ----

void Board::Apply(const Cells& board) {
  for (const auto& [cell, x, y] : board) {
    int tone = (x + y) % 2;
    tilemap->SetTile({x, y}, tileEmpty[tone]);
    // An empty picture takes the cover away, so the ground beneath is seen.
    covers->SetTile({x, y}, cell.revealed ? Picture() : tileUnknown[tone]);
    signs->SetTile({x, y}, SignOf(cell));
  }
  numbers->Show(board);
  // The square at (width, height) lies just outside the grid, and its corner is the far corner of
  // the last square.
  Vec3 corner = tilemap->SquareToWorld({}), opposite = tilemap->SquareToWorld({board.Width(), board.Height()});
  card->Object().SetPosition((corner + opposite) / 2);
  card->size = (opposite - corner).XY() + Vec2{cardMargin, cardMargin} * 2;
}

const Picture& Board::SignOf(const Cell& cell) const {
  // Static, because the function returns a reference that must outlive the call.
  static const Picture NONE;
  if (!cell.revealed) return cell.flagged ? tileFlag : NONE;
  if (cell.type != Cell::Type::Mine) return NONE;
  return cell.exploded ? tileExploded : tileMine;
}

void Board::Clear() {
  for (const Ref<Tilemap>& layer : {tilemap, covers, signs}) layer->ClearTiles();
  numbers->Show({});
}

Vec3 Board::GetWorldCoordsForCell(Vec2Int square) const {
  return (tilemap->SquareToWorld(square) + tilemap->SquareToWorld(square + Vec2Int{1, 1})) / 2;
}

}  // namespace Minesweeper
