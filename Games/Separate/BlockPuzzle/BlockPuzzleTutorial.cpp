/*
 * Builds two animated tutorial pages from small text pictures of a board. Each page is laid out
 * once, and all its movements are scheduled in advance on one clock: the finger picks up the
 * piece, drags it, drops it at 2.0 seconds, and the completed cells start to pop at 2.25. The
 * tiles and the hand are separate actors that stay together only because they share these times.
 */
#include <algorithm>
#include <array>
#include <string_view>

#include "Games/Separate/BlockPuzzle/BlockColors.h"
#include "Games/Separate/BlockPuzzle/BlockPuzzleTexts.h"
#include "Games/Separate/BlockPuzzle/Game.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace BlockPuzzle {
namespace {

constexpr float CELL_SIZE = 42, SCALE_IN_TRAY = 0.6f;
constexpr int COLUMNS = 9, ROWS = 5;
constexpr Vec2 BOARD_MIDDLE{0, 65}, TRAY{0, -125};
// From the finger to the centre of the piece that it holds.
constexpr Vec2 ABOVE_FINGER{0, 62};
// In seconds.
constexpr float PICK = 0.7f, LIFT = 0.15f, DRAG = 0.8f, DROP = PICK + LIFT + DRAG + 0.35f, POP = DROP + 0.25f;
constexpr float POP_STEP = 0.05f, LOOK = 1.6f;

// A digit is a block and the index of its colour, '*' is a cell that the piece will fill, and '.' is an empty cell.
using Picture = std::array<std::string_view, ROWS>;

// A picture's y grows downwards and the canvas's y upwards, hence the opposite signs. Cell (4, 2)
// lands exactly on BOARD_MIDDLE.
Vec2 PlaceOf(float x, float y) {
  return BOARD_MIDDLE + Vec2{x - float(COLUMNS - 1) / 2, float(ROWS - 1) / 2 - y} * CELL_SIZE;
}

Actor& AddTile(SceneObject& stage, const char* picture, Vec2 place, Color color) {
  return Act(AddImage(stage, "Tile", At(CENTER, place, {CELL_SIZE, CELL_SIZE}), picture, color));
}

// A finger places a piece that completes all cells of a rectangle, which then vanish in a wave.
void AddPage(SceneObject& tutorial, const StringaTradotta& text, const Picture& board, int pieceColor, Rect completed) {
  SceneObject& stage = AddTutorialPage(tutorial, text, POP + LOOK);
  std::vector<Vec2Int> piece;
  for (int y = 0; y < ROWS; ++y) {
    for (int x = 0; x < COLUMNS; ++x) {
      // Adding 2 to y puts rows 1 to 3 into one box, which is the box that the second page
      // completes.
      AddTile(stage, "art/block-puzzle/cell", PlaceOf(float(x), float(y)),
              (x / 3 + (y + 2) / 3) % 2 == 0 ? Look::SAND : Look::LINE);
      if (board[y][x] == '*') piece.push_back({x, y});
    }
  }
  auto [left, right] = std::ranges::minmax(piece, {}, &Vec2Int::x);
  auto [top, bottom] = std::ranges::minmax(piece, {}, &Vec2Int::y);
  Vec2 middle = PlaceOf(float(left.x + right.x) / 2, float(top.y + bottom.y) / 2);

  for (int y = 0; y < ROWS; ++y) {
    for (int x = 0; x < COLUMNS; ++x) {
      if (board[y][x] == '.') continue;
      Vec2 place = PlaceOf(float(x), float(y));
      bool isPiece = board[y][x] == '*';
      Color color = BLOCK_COLORS[isPiece ? pieceColor : board[y][x] - '0'];
      Actor& tile =
          AddTile(stage, "art/block-puzzle/block", isPiece ? TRAY + (place - middle) * SCALE_IN_TRAY : place, color);
      if (isPiece) {
        // The offsets from the piece's middle start out scaled like the tiles, so the small piece
        // has no gaps. Both grow to full size during LIFT.
        tile.Scale(0, SCALE_IN_TRAY, 0)
            .Scale(PICK, 1, LIFT)
            .Move(PICK, TRAY + ABOVE_FINGER + place - middle, LIFT)
            .Move(PICK + LIFT, place, DRAG);
      }
      if (!completed.Contains({float(x), float(y)})) continue;
      // More than any distance on this board, which is at most 8 + 4.
      int distance = 99;
      for (Vec2Int cell : piece) distance = std::min(distance, std::abs(cell.x - x) + std::abs(cell.y - y));
      // The wave starts at the piece. On the first page the leftmost cell is 4 steps from it and
      // pops at 2.25 + 4 * 0.05 = 2.45 seconds.
      float pop = POP + float(distance) * POP_STEP;
      tile.Scale(pop, 1.15f, 0.06f).Scale(pop + 0.06f, 0, 0.2f);
    }
  }
  // The hand travels during the same DRAG as the tiles and stops ABOVE_FINGER below the piece's
  // middle, so the gap between them stays constant.
  AddHand(stage, TRAY)
      .Scale(PICK - 0.12f, 0.88f, 0.12f)
      .Move(PICK + LIFT, middle - ABOVE_FINGER, DRAG)
      .Scale(DROP, 1, 0.12f)
      .Fade(DROP + 0.1f, 0, 0.25f);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddPage(tutorial, BlockPuzzleTexts::FILL, {".........", "......5..", ".44...55.", "6664***11", "..6....1."}, 7,
          {0, 3, 9, 1});
  AddPage(tutorial, BlockPuzzleTexts::BOXES, {".........", "...77*...", ".3.7**.66", "33.222.6.", "3........"}, 0,
          {3, 1, 3, 3});
}

}  // namespace BlockPuzzle
