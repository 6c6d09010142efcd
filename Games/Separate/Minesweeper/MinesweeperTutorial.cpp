/*
 * Builds three animated pages that play through one small fixed board: a first dig, a flag, and
 * the opening of what is left. Each page draws the open ground first and then lays covers over it,
 * so opening a square just means fading its cover. Which covers a page needs comes from
 * OpenedBoard, which runs the game's own opening rule on the fixed mines. All times on a page are
 * counted from TAP, the moment of its first touch.
 */
#include "Games/Separate/Minesweeper/Board.h"
#include "Games/Separate/Minesweeper/Engine/Engine.h"
#include "Games/Separate/Minesweeper/Game.h"
#include "Games/Separate/Minesweeper/MinesweeperTexts.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Minesweeper {
namespace {

constexpr float SQUARE = 88;
constexpr int WIDTH = 5, HEIGHT = 4;
constexpr std::array MINES{4, 5, 19};  // squares, counted row by row from the bottom left
constexpr Vec2Int FIRST_DIG{2, 2};
constexpr float TAP = 0.7f;

Cells ClosedBoard() {
  std::vector<Engine::Node> nodes(WIDTH * HEIGHT);
  Engine::LayMines({nodes, WIDTH}, MINES);
  Cells board = FreshBoard(WIDTH, HEIGHT);
  ApplyNodes(board, nodes);
  return board;
}

// Digs at FIRST_DIG and lets the opening spread. With these mines only three squares without a
// mine stay closed: (0, 0), (4, 1) and (4, 2).
Cells OpenedBoard() {
  Cells board = ClosedBoard();
  Cell first = board.Get(FIRST_DIG);
  first.revealed = true;
  board.Set(FIRST_DIG, first);
  FinishOpenings(board);
  return board;
}

// Centres the board on the origin: square (0, 0) lies at (-176, -132) and square (4, 3) at (176,
// 132).
Vec2 PlaceOfSquare(int x, int y) {
  return {(float(x) - float(WIDTH - 1) / 2) * SQUARE, (float(y) - float(HEIGHT - 1) / 2) * SQUARE};
}

Image& AddPiece(SceneObject& stage, const char* picture, int x, int y) {
  return AddImage(stage, "Piece", At(CENTER, PlaceOfSquare(x, y), {SQUARE, SQUARE}), picture);
}

// Adds the open ground with its numbers, over which the pages lay covers.
void AddGround(SceneObject& stage) {
  for (const auto& [cell, x, y] : ClosedBoard()) {
    SceneObject& ground = AddPiece(stage, (x + y) % 2 ? "art/mines/open-b" : "art/mines/open-a", x, y).Object();
    if (cell.type != Cell::Type::Number) continue;
    AddLabel(ground, "Number", Filling(), std::to_string(cell.number),
             {.size = 0.56f * SQUARE, .weight = FontWeight::Bold, .wraps = false}, ColorOf(cell.number));
  }
}

Actor& AddCover(SceneObject& stage, int x, int y) {
  return Act(AddPiece(stage, (x + y) % 2 ? "art/mines/covered-b" : "art/mines/covered-a", x, y));
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  Cells opened = OpenedBoard();

  SceneObject& dig = AddTutorialPage(tutorial, MinesweeperTexts::DIG, 3.2f);
  AddGround(dig);
  for (const auto& [cell, x, y] : opened) {
    Actor& cover = AddCover(dig, x, y);
    int ring = std::max(std::abs(x - FIRST_DIG.x), std::abs(y - FIRST_DIG.y));
    // The covers vanish in rings around the dig: its own at 0.8, the next ring at 0.88, the
    // outermost at 0.96.
    if (cell.revealed) cover.Fade(TAP + 0.1f + 0.08f * float(ring), 0, 0.1f);
  }
  AddHand(dig, PlaceOfSquare(FIRST_DIG.x, FIRST_DIG.y)).Tap(TAP).Fade(TAP + 0.4f, 0);

  SceneObject& flag = AddTutorialPage(tutorial, MinesweeperTexts::FLAG, 3);
  AddGround(flag);
  for (const auto& [cell, x, y] : opened) {
    if (!cell.revealed) AddCover(flag, x, y);
  }
  // Turns the index back into a square: 5 % 5 = 0 and 5 / 5 = 1 give (0, 1).
  Vec2Int found{MINES[1] % WIDTH, MINES[1] / WIDTH};
  Act(AddPiece(flag, "art/mines/flag", found.x, found.y)).Appear(TAP + 0.6f);
  Vec2 tip = PlaceOfSquare(found.x, found.y);
  // Dragging to the place where the hand already is keeps the finger down without moving it, which
  // shows a long press.
  AddHand(flag, tip).Drag(TAP, tip, 0.7f).Fade(TAP + 1, 0);

  SceneObject& openAll = AddTutorialPage(tutorial, MinesweeperTexts::OPEN_ALL, 4);
  AddGround(openAll);
  std::vector<Vec2Int> safe;
  for (const auto& [cell, x, y] : opened) {
    if (cell.revealed) continue;
    Actor& cover = AddCover(openAll, x, y);
    if (cell.type == Cell::Type::Mine) {
      AddPiece(openAll, "art/mines/flag", x, y);
    } else {
      // The size before the push is the number of this square in the tapping order, so its cover
      // goes 0.1 after the hand's tap below: at 0.8, 1.6 and 2.4.
      cover.Fade(TAP + 0.1f + 0.8f * float(safe.size()), 0, 0.1f);
      safe.push_back({x, y});
    }
  }
  Actor& hand = AddHand(openAll, PlaceOfSquare(safe[0].x, safe[0].y));
  for (int i = 0; i < int(safe.size()); ++i) {
    float at = TAP + 0.8f * float(i);
    if (i > 0) hand.Move(at - 0.4f, PlaceOfSquare(safe[i].x, safe[i].y));
    hand.Tap(at);
  }
}

}  // namespace Minesweeper
