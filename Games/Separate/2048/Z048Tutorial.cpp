/*
 * Builds the three animated pages of the tutorial: sliding, merging, and reaching 2048. Each page
 * has a small board, tiles with a fixed timetable and a hand that swipes. Nothing here runs the
 * rules of the game, so the start and end of each tile are written by hand and must agree with
 * what a real move would do. The shared times keep the order of swipe, slide and merge the same on
 * all pages.
 */
#include "Games/Separate/2048/Block.h"
#include "Games/Separate/2048/Game.h"
#include "Games/Separate/2048/Z048Texts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Z048 {
namespace {

// Neighbouring tiles are 8 apart, and the board measures 428 by 324.
constexpr float CELL = 104, SMALL_TILE = 96, PADDING = 12;
constexpr Vec2Int SHOWN_CELLS{4, 3};
// In seconds: when the finger starts to swipe, when the tiles start to slide, and when they meet.
constexpr float SWIPE = 0.6f, SLIDE = 1, MEET = SLIDE + 0.2f;

// Columns from the left, rows from the top.
Vec2 PlaceOfCell(int column, int row) {
  // The middle of the board is the origin and y points upwards, so column 0 of row 0 is at {-156,
  // 104}.
  return {(float(column) - float(SHOWN_CELLS.x - 1) / 2) * CELL, (float(SHOWN_CELLS.y - 1) / 2 - float(row)) * CELL};
}

void AddBoard(SceneObject& stage) {
  Vec2 size{float(SHOWN_CELLS.x) * CELL + PADDING, float(SHOWN_CELLS.y) * CELL + PADDING};
  AddImage(stage, "Board", At(CENTER, {}, size), "kit/round-24", Look::SAND);
  for (int i = 0; i < SHOWN_CELLS.x * SHOWN_CELLS.y; ++i) {
    AddImage(stage, "Cell", At(CENTER, PlaceOfCell(i % SHOWN_CELLS.x, i / SHOWN_CELLS.x), {SMALL_TILE, SMALL_TILE}),
             "art/block-puzzle/cell", Look::LINE);
  }
}

Actor& AddTile(SceneObject& stage, int value, int column, int row) {
  SceneObject& tile = AddImage(stage, "Tile", At(CENTER, PlaceOfCell(column, row), {SMALL_TILE, SMALL_TILE}),
                               "art/2048/tile", ColorOf(value))
                          .Object();
  // Four digits get a smaller font, so that 1024 and 2048 fit on the tile.
  AddLabel(tile, "Number", Filling({.left = 8, .right = 8}), std::to_string(value),
           {.size = value < 1000 ? 40.f : 32.f, .weight = FontWeight::Bold, .wraps = false});
  return Act(tile);
}

// Adds two tiles of a row, which slide to its left end and merge. They disappear when the new tile covers them.
void AddPair(SceneObject& stage, int value, int firstColumn, int secondColumn, int row) {
  Vec2 end = PlaceOfCell(0, row);
  // The old tiles stay for 0.1 seconds after the new one appears, so that no gap flashes up
  // between them. A tile that starts in column 0 just stays where it is.
  AddTile(stage, value, firstColumn, row).Move(SLIDE, end, MEET - SLIDE).Fade(MEET + 0.1f, 0, 0.05f);
  AddTile(stage, value, secondColumn, row).Move(SLIDE, end, MEET - SLIDE).Fade(MEET + 0.1f, 0, 0.05f);
  // Added last, so that it lies above the two tiles it replaces.
  AddTile(stage, value * 2, 0, row).Appear(MEET);
}

void AddSwipe(SceneObject& stage, float direction) {
  // The hand starts on the opposite side at the same height, so it moves level. It arrives after
  // 0.95 seconds, just before the tiles start to slide.
  Vec2 way{direction * 130, -40};
  AddHand(stage, {-way.x, way.y}).Drag(SWIPE, way, 0.35f).Fade(1.5f, 0, 0.25f);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  SceneObject& slide = AddTutorialPage(tutorial, Z048Texts::SLIDE_TILES, 2.8f);
  AddBoard(slide);
  AddTile(slide, 2, 0, 0).Move(SLIDE, PlaceOfCell(3, 0), 0.25f);
  AddTile(slide, 8, 1, 1).Move(SLIDE, PlaceOfCell(3, 1), 0.25f);
  // The 4 stops in column 2, because the 2 of the same row takes the last column and the two are
  // not equal.
  AddTile(slide, 4, 0, 2).Move(SLIDE, PlaceOfCell(2, 2), 0.25f);
  AddTile(slide, 2, 2, 2).Move(SLIDE, PlaceOfCell(3, 2), 0.25f);
  AddSwipe(slide, 1);

  SceneObject& join = AddTutorialPage(tutorial, Z048Texts::JOIN, 2.8f);
  AddBoard(join);
  AddPair(join, 2, 1, 3, 0);
  AddPair(join, 8, 0, 2, 1);
  AddSwipe(join, -1);

  SceneObject& reach = AddTutorialPage(tutorial, Z048Texts::REACH, 3.2f);
  AddBoard(reach);
  AddPair(reach, 1024, 0, 2, 1);
  // These two already stand at the left end and differ, so the swipe to the left leaves them in
  // place.
  AddTile(reach, 16, 0, 2);
  AddTile(reach, 4, 1, 2);
  // The new tile comes 0.2 seconds after the merge, as in a real move, where it appears last.
  AddTile(reach, 2, 3, 0).Appear(MEET + 0.2f);
  AddSwipe(reach, -1);
}

}  // namespace Z048
