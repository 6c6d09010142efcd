/*
 * Builds the three animated pages of the 2248 tutorial. Each page is a fixed board and a chain,
 * which AddPage turns into timed actions of beads, lines and a hand. Nothing here runs the game's
 * rules: the merged number, the fall and the new blocks are worked out for the picture alone, so a
 * board and its chain must already follow the rules. All times count from the start of the page.
 */
#include <algorithm>
#include <array>

#include "Games/Separate/2248/Block.h"
#include "Games/Separate/2248/Game.h"
#include "Games/Separate/2248/Z248Texts.h"
#include "foundation/NumberExtensions.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Z248 {
namespace {

constexpr float CELL = 104, BEAD = 84, LINE = 24;
constexpr int COLUMNS = 5, ROWS = 3;
// In seconds: when the finger goes down, how long it takes from block to block, and the durations of what follows.
constexpr float PRESS = 0.5f, STEP = 0.28f, HOLD = 0.35f, GATHER = 0.16f, REST = 0.5f, FALL = 0.3f, LOOK = 1.2f;

using Board = std::array<std::array<int, COLUMNS>, ROWS>;

// The middle of the board is the origin and y points up, so cell (0, 0) lies at (-208, 104). Rows
// below 0 are valid too and lie above the board, where new beads start.
Vec2 PlaceOf(Vec2Int cell) {
  return {(float(cell.x) - float(COLUMNS - 1) / 2) * CELL, (float(ROWS - 1) / 2 - float(cell.y)) * CELL};
}

Actor& AddBead(SceneObject& stage, int value, Vec2Int cell) {
  SceneObject& bead =
      AddImage(stage, "Bead", At(CENTER, PlaceOf(cell), {BEAD, BEAD}), "art/2248/bead", ColorOf(value)).Object();
  AddLabel(bead, "Number", Filling({.bottom = 4}), std::to_string(value),
           {.size = 36, .weight = FontWeight::Bold, .wraps = false});
  return Act(bead);
}

// Shows the actor from one time to another.
void ShowBetween(Actor& actor, float from, float to) { actor.Fade(0, 0, 0).Fade(from, 1, 0.08f).Fade(to, 0, 0.05f); }

// Each piece appears when the hand reaches its second block, at PRESS + i * STEP, and all of them
// vanish at the release.
void AddChainLine(SceneObject& stage, const std::vector<Vec2Int>& chain, Color color, float release) {
  for (std::size_t i = 1; i < chain.size(); ++i) {
    auto& line = AddElement(stage, "Line", At(CENTER, {}, {})).Add<Polyline>();
    line.points = {PlaceOf(chain[i - 1]), PlaceOf(chain[i])};
    line.thickness = LINE;
    line.color = color;
    ShowBetween(Act(line), PRESS + float(i) * STEP, release);
  }
}

// Adds a page on which a finger joins a chain of blocks. They become one, the others fall, and new ones follow.
void AddPage(SceneObject& tutorial, const StringaTradotta& text, const Board& board,
             const std::vector<Vec2Int>& chain) {
  constexpr std::array NEW_VALUES{16, 4, 32, 2, 8};
  // A chain of three is released at 0.5 + 2 * 0.28 + 0.35 = 1.41 seconds. The fall begins at 1.91,
  // and the page lasts 3.41.
  float release = PRESS + float(chain.size() - 1) * STEP + HOLD, fall = release + REST;
  SceneObject& stage = AddTutorialPage(tutorial, text, fall + FALL + LOOK);
  AddChainLine(stage, chain, ColorOf(board[chain[0].y][chain[0].x]), release);

  int sum = 0;
  for (std::size_t i = 0; i < chain.size(); ++i) {
    int value = board[chain[i].y][chain[i].x];
    sum += value;
    float chosen = PRESS + float(i) * STEP;
    AddBead(stage, value, chain[i])
        .Scale(chosen, 1.12f, 0.1f)
        .Scale(chosen + 0.1f, 1, 0.12f)
        .Move(release, PlaceOf(chain.back()), GATHER)
        .Fade(release + GATHER, 0, 0.05f);
  }
  // Goes through each column from the bottom up; `free` is the lowest row that is not yet taken.
  // On the first page, column 1 keeps 64 in row 2, skips the chained 8, and lets the 2 fall from
  // row 0 to row 1. That leaves `free` at 0, for one new bead.
  for (int x = 0; x < COLUMNS; ++x) {
    int free = ROWS - 1;
    for (int y = ROWS - 1; y >= 0; --y) {
      Vec2Int cell{x, y};
      bool isEnd = cell == chain.back();
      if (!isEnd && std::ranges::find(chain, cell) != chain.end()) continue;
      // The end of the chain gets a second bead with the merged number, such as 32 for 8 + 8 + 8 =
      // 24. It stays hidden until the others have come halfway.
      Actor& bead = AddBead(stage, isEnd ? IntExtensions::NextPowerOf2(sum) : board[y][x], cell);
      if (isEnd) bead.Appear(release + GATHER / 2);
      bead.Move(fall, PlaceOf({x, free--}), FALL);
    }
    for (int y = free; y >= 0; --y) {
      // New beads start as far above the board as they must fall: with `free` at 0, the one for
      // row 0 starts in row -1.
      Actor& bead = AddBead(stage, NEW_VALUES[(x + y) % NEW_VALUES.size()], {x, y - free - 1});
      bead.Fade(0, 0, 0).Fade(fall, 1, 0.1f).Move(fall, PlaceOf({x, y}), FALL);
    }
  }

  Actor& hand = AddHand(stage, PlaceOf(chain[0])).Scale(PRESS - 0.12f, 0.88f, 0.12f);
  // Each move takes exactly one STEP, so the hand arrives at a block just as that bead swells and
  // its line appears.
  for (std::size_t i = 1; i < chain.size(); ++i) hand.Move(PRESS + float(i - 1) * STEP, PlaceOf(chain[i]), STEP);
  hand.Scale(release, 1, 0.12f).Fade(release + 0.1f, 0, 0.25f);
}

}  // namespace

// Boards are written row by row, but the cells of a chain are column first: {3, 2} is the fourth
// column of the bottom row. The last chain reads 4-4-4-8-8.
void BuildTutorial(SceneObject& tutorial) {
  AddPage(tutorial, Z248Texts::JOIN, {{{8, 2, 32, 4, 16}, {4, 8, 8, 8, 2}, {16, 64, 4, 32, 64}}},
          {{1, 1}, {2, 1}, {3, 1}});
  AddPage(tutorial, Z248Texts::DOUBLE, {{{2, 2, 4, 8, 64}, {16, 32, 64, 2, 4}, {4, 8, 16, 32, 2}}},
          {{0, 0}, {1, 0}, {2, 0}, {3, 0}});
  AddPage(tutorial, Z248Texts::TURN, {{{32, 4, 2, 16, 8}, {4, 64, 4, 8, 32}, {2, 16, 32, 8, 2}}},
          {{0, 1}, {1, 0}, {2, 1}, {3, 2}, {3, 1}});
}

}  // namespace Z248
