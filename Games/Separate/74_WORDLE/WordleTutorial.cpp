/*
 * Builds the tutorial pages from the real comparison and the real tiles, so the lessons colour
 * letters just as the rules do. Each page shows three rows: earlier guesses already judged, its
 * own guess being typed and then judged, and empty tiles for the later ones.
 */
#include "Games/Separate/74_WORDLE/Game.h"

#include "Games/Separate/74_WORDLE/WordleScene.h"
#include "Games/Separate/74_WORDLE/WordleTexts.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Wordle {
namespace {

constexpr Vec2 LESSON_TILE{92, 92}, LESSON_STEP{102, 110};
// In seconds.
constexpr float TYPING = 0.4f, COLORING = 1.9f, LESSON = 5;

// Each page adds a guess. Those of the previous pages are already there.
void AddLessonRow(SceneObject& stage, int row, int page) {
  // Indexed by the number of a Match, so it must keep the order of that enum.
  constexpr std::array LOOKS{INCORRECT, WRONG_SPOT, CORRECT};
  std::string guess = WordleTexts::LESSON_GUESSES[row].GetStringaTradotta();
  GuessResult result = Compare(guess, WordleTexts::LESSON_WORD.GetStringaTradotta());
  for (int i = 0; i < LETTERS; i++) {
    Placement place = At(CENTER, {float(i - 2) * LESSON_STEP.x, float(1 - row) * LESSON_STEP.y}, LESSON_TILE);
    AddTile(stage, place, EMPTY);
    if (row > page) continue;
    if (row == page) {
      Tile& typed = AddTile(stage, place, OCCUPIED);
      typed.SetLetter(guess[i]);
      // The typed tile fades just as the judged one appears in the same place. For the third
      // letter, typing comes at 0.8 seconds and the colour at 2.3. The last colour starts at 2.7,
      // well within the 5 seconds of the lesson.
      Act(typed).Appear(TYPING + float(i) * SECONDS_BETWEEN_TILES).Fade(COLORING + float(i) * SECONDS_BETWEEN_TILES, 0);
    }
    Tile& judged = AddTile(stage, place, LOOKS[int(result.tiles[i])]);
    judged.SetLetter(guess[i]);
    if (row == page) Act(judged).Appear(COLORING + float(i) * SECONDS_BETWEEN_TILES);
  }
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  for (int page = 0; page < int(WordleTexts::LESSON_TEXTS.size()); page++) {
    SceneObject& stage = AddTutorialPage(tutorial, WordleTexts::LESSON_TEXTS[page], LESSON);
    for (int row = 0; row < int(WordleTexts::LESSON_GUESSES.size()); row++) AddLessonRow(stage, row, page);
  }
}

}  // namespace Wordle
