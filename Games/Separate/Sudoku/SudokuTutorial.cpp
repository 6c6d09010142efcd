#include <array>

#include "Games/Separate/Sudoku/Game.h"
#include "Games/Separate/Sudoku/SudokuTexts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Sudoku {
namespace {

constexpr Vec2 BOX{0, 62}, HELP{206, 62};
constexpr float BOX_SIZE = 236, CELL = 72, CELL_STEP = 76, NOTE_STEP = 22;
constexpr Vec2 KEY{52, 76};
constexpr float KEY_STEP = 60, KEYS_Y = -128;
constexpr float HEART = 48;
constexpr Color LINES = Hex(0x8FA6BD);
// The numbers of the box, and the cell that is empty at first.
constexpr std::array NUMBERS{4, 9, 1, 6, 7, 3, 8, 2, 5};
constexpr int EMPTY = 4;

// In seconds: when the finger selects the cell, how long it takes to move on, and how long the result is shown.
constexpr float SELECT = 0.6f, WAY = 0.45f, STAY = 1.5f;

Vec2 PlaceOf(int cell) { return BOX + Vec2{float(cell % 3 - 1), float(1 - cell / 3)} * CELL_STEP; }
Vec2 PlaceOfKey(int number) { return {float(number - 5) * KEY_STEP, KEYS_Y}; }

Label& AddNumber(SceneObject& stage, Vec2 place, int number, Color color, float size = 44) {
  return AddLabel(stage, "Number", At(CENTER, place, {CELL, CELL}), std::to_string(number),
                  {.size = size, .weight = FontWeight::Bold, .wraps = false}, color);
}

// Adds the number keys, and a box with one or two empty cells. The one in the middle gets selected.
void AddBoard(SceneObject& stage, int otherEmpty = EMPTY) {
  AddImage(stage, "Box", At(CENTER, BOX, {BOX_SIZE, BOX_SIZE}), "kit/round-12", LINES);
  for (int i = 0; i < int(NUMBERS.size()); ++i) {
    AddBox(stage, "Cell", At(CENTER, PlaceOf(i), {CELL, CELL}), Look::CARD);
    if (i != EMPTY && i != otherEmpty) AddNumber(stage, PlaceOf(i), NUMBERS[i], Look::INK);
  }
  Act(AddBox(stage, "Selected", At(CENTER, PlaceOf(EMPTY), {CELL, CELL}), Look::PRIMARY))
      .Fade(0, 0, 0)
      .Fade(SELECT, 1, 0.1f);
  for (int number = 1; number <= 9; ++number) {
    AddImage(stage, "Key", At(CENTER, PlaceOfKey(number), KEY), "kit/key", Look::CARD);
    AddNumber(stage, PlaceOfKey(number), number, Look::INK, 36);
  }
}

// Lets a finger tap the cell in the middle, and then the given places one after the other.
void AddTaps(SceneObject& stage, const std::vector<Vec2>& places) {
  Actor& hand = AddHand(stage, PlaceOf(EMPTY)).Tap(SELECT - 0.1f);
  for (std::size_t i = 0; i < places.size(); ++i) {
    float start = SELECT + 0.3f + float(i) * (WAY + 0.3f);
    hand.Move(start, places[i], WAY).Tap(start + WAY);
  }
  hand.Fade(SELECT + 0.5f + float(places.size()) * (WAY + 0.3f), 0, 0.2f);
}
// The time at which the finger has tapped the place with this index.
float TimeOfTap(int tap) { return SELECT + 0.4f + WAY + float(tap) * (WAY + 0.3f); }

void AddRulePage(SceneObject& tutorial) {
  SceneObject& stage = AddTutorialPage(tutorial, SudokuTexts::ONCE, TimeOfTap(0) + STAY);
  AddBoard(stage);
  Act(AddNumber(stage, PlaceOf(EMPTY), NUMBERS[EMPTY], Look::LINK)).Appear(TimeOfTap(0));
  AddTaps(stage, {PlaceOfKey(NUMBERS[EMPTY])});
}

void AddNotesPage(SceneObject& tutorial) {
  constexpr int OTHER_EMPTY = 7;
  constexpr std::array POSSIBLE{NUMBERS[OTHER_EMPTY], NUMBERS[EMPTY]};
  SceneObject& stage = AddTutorialPage(tutorial, SudokuTexts::TAKE_NOTES, TimeOfTap(2) + STAY);
  AddBoard(stage, OTHER_EMPTY);
  AddImage(stage, "Notes", At(CENTER, HELP, {84, 84}), "kit/disc-flat", Look::CARD);
  Act(AddImage(stage, "On", At(CENTER, HELP, {84, 84}), "kit/disc-flat", Look::PRIMARY))
      .Fade(0, 0, 0)
      .Fade(TimeOfTap(0), 1, 0.1f);
  AddImage(stage, "Pencil", At(CENTER, HELP, {56, 56}), "kit/icon-pencil", Look::INK);
  for (int i = 0; i < int(POSSIBLE.size()); ++i) {
    int cell = POSSIBLE[i] - 1;
    Vec2 place = PlaceOf(EMPTY) + Vec2{float(cell % 3 - 1), float(1 - cell / 3)} * NOTE_STEP;
    Act(AddNumber(stage, place, POSSIBLE[i], Look::INK, 20)).Appear(TimeOfTap(i + 1));
  }
  AddTaps(stage, {HELP, PlaceOfKey(POSSIBLE[0]), PlaceOfKey(POSSIBLE[1])});
}

void AddLivesPage(SceneObject& tutorial) {
  constexpr int WRONG = 3;
  SceneObject& stage = AddTutorialPage(tutorial, SudokuTexts::LIVES, TimeOfTap(0) + STAY);
  AddBoard(stage);
  for (int i = 0; i < 3; ++i) {
    Placement place = At(CENTER, HELP + Vec2{0, float(i - 1) * (HEART + 8)}, {HEART, HEART});
    AddImage(stage, "Lost", place, "art/sudoku/heart-empty");
    Image& heart = AddImage(stage, "Heart", place, "art/sudoku/heart-full");
    if (i == 2) Act(heart).Scale(TimeOfTap(0), 1.25f, 0.12f).Fade(TimeOfTap(0) + 0.12f, 0, 0.15f);
  }
  Act(AddNumber(stage, PlaceOf(EMPTY), WRONG, Look::ERROR_TEXT)).Appear(TimeOfTap(0));
  AddTaps(stage, {PlaceOfKey(WRONG)});
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddRulePage(tutorial);
  AddNotesPage(tutorial);
  AddLivesPage(tutorial);
}

}  // namespace Sudoku
