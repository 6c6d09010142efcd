/*
 * Builds three animated help pages for the game: three equal fruits vanish, covered tiles come
 * free, and a nearly full tray is cleared just in time. A page is a stage with a board and a
 * seven-slot tray, on which tiles and a pointing hand have their movements scheduled in advance,
 * in seconds. Tiles and hand are not linked; they stay in step only because both use the same tap
 * times and the same places.
 */
#include "Games/Separate/64_TAPMATCH/Game.h"
#include "Games/Separate/64_TAPMATCH/TapMatchTexts.h"
#include "Games/Separate/64_TAPMATCH/View/TapMatchScene.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace TapMatch {
namespace {

constexpr float SMALL_TILE = 68, SMALL_SLOT_STEP = 75, SMALL_TRAY_Y = -132;
constexpr float FIRST_TAP = 0.7f, TAP_STEP = 0.7f, FLIGHT = 0.3f;

// `x` and `y` count tiles from the middle of the board.
Vec2 OnBoard(float x, float y) { return Vec2{x, y} * SMALL_TILE + Vec2{0, 60}; }
// Slot 3 is the middle one, so slots 0 to 6 run from x = -225 to 225.
Vec2 InSlot(int slot) { return {float(slot - 3) * SMALL_SLOT_STEP, SMALL_TRAY_Y}; }
float TimeOfTap(int tap) { return FIRST_TAP + float(tap) * TAP_STEP; }

SceneObject& AddPage(SceneObject& tutorial, const StringaTradotta& text, float seconds) {
  SceneObject& stage = AddTutorialPage(tutorial, text, seconds);
  AddImage(stage, "Table", Filling(), "kit/round-24", Look::Tint(Hex(0x4FC6A8)));
  AddImage(stage, "Tray", At(CENTER, {0, SMALL_TRAY_Y - 2}, {540, 92}), "kit/round-24", Look::SAND);
  for (int slot = 0; slot < 7; ++slot) {
    AddImage(stage, "Slot", At(CENTER, InSlot(slot) + Vec2{0, -2}, {SMALL_TILE, SMALL_TILE + 4}), "kit/round-12",
             Look::LINE);
  }
  return stage;
}

Actor& AddTile(SceneObject& stage, const std::string& fruit, Vec2 place, Color tint = {}) {
  SceneObject& tile = AddImage(stage, "Tile", At(CENTER, place, Vec2{SMALL_TILE, SMALL_TILE} * TILE_PICTURE),
                               "art/tile-match/tile", tint)
                          .Object();
  AddImage(tile, "Icon", At(CENTER, {0, SMALL_TILE * TILE_ICON_RAISE}, Vec2{SMALL_TILE, SMALL_TILE} * TILE_ICON),
           "art/pictures/fruit/" + fruit, tint);
  return Act(tile);
}

// Needs at least one place, and the places in the order of the tiles' flights. The hand acts ahead
// of the tile: for tap 1 it sets off at 0.9 s and presses at 1.25 s, and the tile leaves at 1.4 s.
void AddTaps(SceneObject& stage, const std::vector<Vec2>& places) {
  Actor& hand = AddHand(stage, places.front()).Tap(FIRST_TAP - 0.15f);
  for (int tap = 1; tap < int(places.size()); ++tap) {
    hand.Move(TimeOfTap(tap) - 0.5f, places[tap]).Tap(TimeOfTap(tap) - 0.15f);
  }
  hand.Fade(TimeOfTap(int(places.size()) - 1) + FLIGHT, 0);
}

void AddTriplePage(SceneObject& tutorial) {
  SceneObject& stage = AddPage(tutorial, TapMatchTexts::THREE_VANISH, 3.8f);
  AddTile(stage, "banana", OnBoard(0, 0.5f));
  AddTile(stage, "grapes", OnBoard(-1, -0.5f));
  AddTile(stage, "banana", OnBoard(1, -0.5f));
  std::vector places{OnBoard(-1, 0.5f), OnBoard(1, 0.5f), OnBoard(0, -0.5f)};
  for (int tap = 0; tap < 3; ++tap) {
    // The third tile lands at 2.1 + 0.3 = 2.4 s and all three shrink at 2.8 - 0.2 = 2.6 s, so the
    // triple is seen complete first.
    AddTile(stage, "strawberry", places[tap]).Move(TimeOfTap(tap), InSlot(tap), FLIGHT).Scale(TimeOfTap(3) - 0.2f, 0);
  }
  AddTaps(stage, places);
}

void AddCoverPage(SceneObject& tutorial) {
  SceneObject& stage = AddPage(tutorial, TapMatchTexts::UNCOVER, 2.8f);
  for (int i = 0; std::string fruit : {"banana", "kiwi", "grapes", "banana"}) {
    // Gives a two by two block around the middle, so the strawberry at (0, 0) overlaps a corner of
    // all four.
    Vec2 place = OnBoard(float(i % 2) - 0.5f, 0.5f - float(i / 2));
    AddTile(stage, fruit, place);
    // A dark copy on top of the bright tile; fading it out makes the tile light up once the
    // strawberry has left.
    AddTile(stage, fruit, place, Color{}.Darker(0.67f)).Fade(FIRST_TAP + 0.1f, 0);
    ++i;
  }
  AddTile(stage, "strawberry", OnBoard(0, 0)).Move(FIRST_TAP, InSlot(0), FLIGHT);
  AddTaps(stage, {OnBoard(0, 0)});
}

void AddRoomPage(SceneObject& tutorial) {
  SceneObject& stage = AddPage(tutorial, TapMatchTexts::KEEP_ROOM, 3);
  AddTile(stage, "kiwi", OnBoard(-1, 0));
  AddTile(stage, "orange", OnBoard(0, 0));
  constexpr float solved = FIRST_TAP + FLIGHT + 0.3f;
  // The element type is std::string so that the comparison with "grapes" compares text, not
  // pointers.
  for (int slot = 0; std::string fruit : {"strawberry", "banana", "pear", "plum", "grapes", "grapes"}) {
    Actor& tile = AddTile(stage, fruit, InSlot(slot++));
    if (fruit == "grapes") tile.Scale(solved, 0);
  }
  AddTile(stage, "grapes", OnBoard(1, 0)).Move(FIRST_TAP, InSlot(6), FLIGHT).Scale(solved, 0);
  AddTaps(stage, {OnBoard(1, 0)});
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddTriplePage(tutorial);
  AddCoverPage(tutorial);
  AddRoomPage(tutorial);
}

}  // namespace TapMatch
