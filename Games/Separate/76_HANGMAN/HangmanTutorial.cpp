/*
 * Builds the two animated pages of the tutorial, one for right letters and one for wrong ones.
 * Nothing here runs the game's rules: tiles, keys, balloons and the hand are actors that follow a
 * timetable. TimeOfTap is the shared clock that keeps them in step, so a change of its constants
 * moves everything together.
 */
#include "Games/Separate/76_HANGMAN/Game.h"

#include "Games/Separate/76_HANGMAN/HangmanScene.h"
#include "Games/Separate/76_HANGMAN/HangmanTexts.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Hangman {
namespace {

constexpr Vec2 LESSON_KEY{66, 88};
constexpr float LESSON_FIGURE_SCALE = 0.62f;
// In seconds: the time of the first tap, the time between taps, and how long the result stays visible.
constexpr float FIRST_TAP = 0.7f, NEXT_TAP = 0.9f, STAY = 1.4f;

// Taps count from 0 and come at 0.7, 1.6 and 2.5 seconds. Passing the number of taps gives the
// moment one step after the last one.
float TimeOfTap(int tap) { return FIRST_TAP + float(tap) * NEXT_TAP; }

// Adds a row of keys, which the hand taps one after the other. Tapped keys get this picture and colour.
std::vector<SceneObject*> AddTappedKeys(SceneObject& stage, const std::string& letters, Vec2 middle,
                                        const char* picture, Color color) {
  auto placeOf = [&](int i) {
    // Centres the row: two keys lie 37 units to the left and right of `middle`, as the step is 66
    // + 8.
    return middle + Vec2{(float(i) - float(letters.size() - 1) / 2) * (LESSON_KEY.x + 8), 0};
  };
  std::vector<SceneObject*> tapped;
  for (int i = 0; i < int(letters.size()); ++i) {
    Placement place = At(CENTER, placeOf(i), LESSON_KEY);
    Act(AddImage(stage, "Key", place, "kit/key", Look::CARD)).Fade(TimeOfTap(i), 0, 0.1f);
    tapped.push_back(&AddImage(stage, "Tapped", place, picture, color).Object());
    // The first Fade takes no time and hides the coloured key until its tap.
    Act(*tapped.back()).Fade(0, 0, 0).Fade(TimeOfTap(i), 1, 0.05f);
    AddLabel(stage, "Letter", place, letters.substr(i, 1), Look::FIGURE);
  }
  constexpr Vec2 BELOW_LETTER{8, -24};
  Actor& hand = AddHand(stage, placeOf(0) + BELOW_LETTER);
  for (int i = 0; i < int(letters.size()); ++i) {
    // The hand sets off half a second early and taps 0.1 seconds before the key changes, so the
    // key seems to react.
    hand.Move(TimeOfTap(i) - 0.5f, placeOf(i) + BELOW_LETTER).Tap(TimeOfTap(i) - 0.1f);
  }
  hand.Fade(TimeOfTap(int(letters.size())) - 0.5f, 0);
  return tapped;
}

void AddRightLettersPage(SceneObject& tutorial) {
  SceneObject& stage = AddTutorialPage(tutorial, HangmanTexts::RIGHT_LETTERS, TimeOfTap(2) + STAY);
  std::string word = HangmanTexts::LESSON_WORD.GetStringaTradotta(), guesses = word.substr(0, 2);
  for (int i = 0; i < int(word.size()); ++i) {
    // Subtracting 1.5 centres exactly four tiles, so the lesson word needs four letters.
    Label& letter = *AddTile(stage, {(float(i) - 1.5f) * (TILE.x + TILE_GAP), 80}).text;
    letter.SetText(word.substr(i, 1));
    // The second copy of a letter follows 0.3 seconds after the first. The tiles of NOON appear at
    // 0.7, 1.6, 1.9 and 1.0 seconds.
    Act(letter).Appear(TimeOfTap(int(guesses.find(word[i]))) + (i < 2 ? 0 : 0.3f));
  }
  AddTappedKeys(stage, guesses, {0, -56}, "kit/key", Look::SUCCESS);
}

void AddWrongLettersPage(SceneObject& tutorial) {
  const std::string guesses = "XYZ";
  int taps = int(guesses.size());
  SceneObject& stage = AddTutorialPage(tutorial, HangmanTexts::WRONG_LETTERS, TimeOfTap(taps) + 2 * STAY);
  SceneObject& feet = AddElement(stage, "Feet", At(CENTER, {-96, -146}, {}));
  feet.SetLocalScale(LESSON_FIGURE_SCALE);
  auto& drawing = feet.Add<Drawing>();
  // In the tutorial, actors move the figure instead.
  drawing.SetEnabled(false);
  AddFigure(feet, drawing);
  // The figure is inside the scaled feet, so the distance is divided by the scale to cover the
  // full height of the stage.
  Act(*drawing.figure).Move(TimeOfTap(taps), {0, TUTORIAL_STAGE.y / LESSON_FIGURE_SCALE}, 2 * STAY);

  std::vector<SceneObject*> keys = AddTappedKeys(stage, guesses, {146, -56}, "kit/round-12", Look::LINE);
  for (int i = 0; i < taps; ++i) {
    AddStrike(*keys[i]);
    // The three taps bring in stages 4, 5 and 6, and the other four balloons are there from the
    // start.
    Act(*drawing.stages[BALLOON_COUNT - taps + i]).Appear(TimeOfTap(i));
  }
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddRightLettersPage(tutorial);
  AddWrongLettersPage(tutorial);
}

}  // namespace Hangman
