/*
 * Plays the game through its real screen: fingers stroke over the wheel, buttons are tapped, and
 * the tests then compare the visible letters, the state and the reported level events. Most tests
 * first save a small crossword of their own, which the game resumes when it opens. Hold and Spell
 * turn words into strokes, while Shown and WheelLook capture what the player sees.
 */
#include "Games/Separate/75_WORDFINDER/Game.h"

#include "Games/Separate/75_WORDFINDER/View/Wordfinder.h"
#include "engine/base/Resources.h"
#include "shell/playtest/LevelSeriesTest.h"

namespace Wordfinder {
namespace {

using enum LevelEventType;
using testing::ElementsAre;

class CrosswordScreen : public LevelSeriesTest<Wordfinder> {
 protected:
  CrosswordScreen() : LevelSeriesTest(Describe()) {}

  // The state must be saved before Open, under the same difficulty and language, so that the game
  // finds a level already begun. That is why the events of these tests start with LevelResume.
  void OpenWith(std::vector<WordPlacement> words) {
    GameState<StateForDiff> saved("wordfinder", Difficulty::Easy, Language::English,
                                  [](Difficulty, Language) { return StateForDiff(Settings()); });
    saved.CurState().currentLevel.emplace().words = std::move(words);
    saved.SaveState();
    Open(Difficulty::Easy);
  }
  // TEAM runs to the right through x = 0 to 3, and MAT runs down from its M at (3, 0). The shared
  // letter leaves six cells to fill.
  void OpenTeam() { OpenWith({{"TEAM", {0, 0}, {1, 0}}, {"MAT", {3, 0}, {0, 1}}}); }

  // The finger passes through the centre of the wheel between two letters, so that it touches no other key.
  void Hold(const std::string& word) {
    // A used key is taken out of this copy, so that the second E of EEL finds the other key.
    std::vector<Ref<Key>> unused = game->wheel->Keys();
    std::vector<Vec2> places;
    for (char32_t letter : ToCodePoints(word)) {
      auto key = std::ranges::find(unused, letter, [](const Ref<Key>& key) { return key->letter; });
      // A failure leaves just this method; Spell goes on and still lifts the finger.
      ASSERT_NE(key, unused.end()) << word;
      if (!places.empty()) places.push_back(WhereIs(*game->wheel));
      places.push_back(WhereIs(**key));
      unused.erase(key);
    }
    PressAlong(places);
  }
  void Spell(const std::string& word) {
    Hold(word);
    driver.Release(1);
  }

  // The letters on the grid, row by row.
  std::string Shown() const {
    std::string shown;
    for (const auto& cell : game->grid->AllTilesWithPos()) {
      if (cell.tile->filled->IsActive()) shown += cell.tile->text->Text();
    }
    return shown;
  }
  std::map<std::pair<int, int>, char32_t> WheelLook() const {
    std::map<std::pair<int, int>, char32_t> look;
    for (const Ref<Key>& key : game->wheel->Keys()) {
      // Rounded, so that tiny differences after an animation don't make two equal places look
      // different.
      look[{std::lround(WhereIs(*key).x), std::lround(WhereIs(*key).y)}] = key->letter;
    }
    return look;
  }
};

TEST_F(CrosswordScreen, EachDifficultyIsPlayedFromItsFileToTheNextLevel) {
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    events.clear();
    Open(difficulty);
    for (const std::string& word : game->State().currentLevel->Words()) Spell(word);
    driver.Expect("Solved!");
    driver.Expect("Level 2");
    driver.Wait(2);
    EXPECT_TRUE(game->canTap());
    // On the new level, the letters given at its start are the ones that show, and the next check
    // makes sure that they don't count as used hints.
    EXPECT_EQ(Shown().size(), game->State().placedHints.size());
    EXPECT_EQ(game->State().hintsUsed, 0);
    Close();
    EXPECT_THAT(events, ElementsAre(LevelBegin, LevelFinish, LevelBegin, LevelQuit));
  }
}

TEST_F(CrosswordScreen, OnlyItsOwnWordsCountAndEachOnceAndTheyAreKept) {
  OpenTeam();
  // A word that isn't in the crossword, a single letter, a right word and its repetition: one
  // placed word must remain.
  for (const char* guess : {"MEAT", "M", "MAT", "MAT"}) Spell(guess);
  EXPECT_EQ(game->State().placedWords.size(), 1u);
  EXPECT_TRUE(driver.Sees("MAT"));
  driver.Wait(0.5);
  EXPECT_FALSE(driver.Sees("MAT"));
  driver.Tap("Hint");
  std::string before = Shown();
  // Three letters of MAT and the one from the hint.
  EXPECT_EQ(before.size(), 4u);
  Close();
  Open(Difficulty::Easy);
  EXPECT_EQ(Shown(), before);
  EXPECT_EQ(game->State().numHintsRemaining, 1);
}

TEST_F(CrosswordScreen, HintsCanFinishItAndClosingDuringTheCelebrationSkipsNoLevel) {
  OpenTeam();
  Spell("TEAM");
  // TEAM leaves two cells open, so the third click comes after the crossword is complete and must
  // change nothing. MAT counts as placed although it was never spelled.
  for (int tap = 0; tap < 3; ++tap) game->OnHintClick();
  EXPECT_EQ(game->State().placedWords.size(), 2u);
  Close();
  Open(Difficulty::Easy);
  game->OnHintClick();
  driver.Expect("Level 2");
  driver.Wait(4);
  // Levels count from 0, so this is the one shown as Level 2. The click after reopening must not
  // have skipped it.
  EXPECT_EQ(game->State().level, 1);
  EXPECT_EQ(game->State().numHintsRemaining, 0);
}

TEST_F(CrosswordScreen, AWordLiftedWhileTapsAreBlockedIsDropped) {
  OpenTeam();
  Hold("TEAM");
  game->SetCanTap(false);
  driver.Release(1);
  game->SetCanTap(true);
  // Also shows that the keys of the dropped word don't get into the next one.
  Spell("MAT");
  EXPECT_EQ(Shown(), "MAT");
}

TEST_F(CrosswordScreen, EachShuffleChangesTheWheelButNotItsPlaces) {
  OpenWith({{"EEL", {0, 0}, {1, 0}}});
  for (int round = 0; round < 6; ++round) {
    auto before = WheelLook();
    driver.Tap("Shuffle");
    // Comes while the keys are still moving, and must not leave them at places in between.
    game->OnShuffleClick();
    driver.Wait(0.5);
    auto after = WheelLook();
    EXPECT_NE(after, before) << game->wheel->DumpKeys();
    // Merging adds just the places that are missing in `after`. Three entries in the end mean that
    // both looks use the same three places.
    after.merge(before);
    EXPECT_EQ(after.size(), 3u);
  }
}

TEST_F(CrosswordScreen, AWheelOfEqualLettersStaysAsItIs) {
  OpenWith({{"AAA", {0, 0}, {1, 0}}});
  driver.Tap("Shuffle");
  Spell("AAA");
  EXPECT_EQ(Shown(), "AAA");
}

TEST_F(CrosswordScreen, EachLanguageHasItsOwnCrosswordAndItsListShieldsTheWheel) {
  OpenTeam();
  Spell("MAT");
  driver.Tap("Language");
  Hold("TEAM");
  // The open list lies over the wheel, so the stroke must not select a key.
  EXPECT_TRUE(game->sequencer->selectedObjs.empty());
  driver.Release(1);
  driver.Wait(0.5);

  game->languageSelect->OnLanguageSelected(Language::German);
  // Shorter than hintOnStartInitialDelay, 0.2 seconds, so the change back comes before the first
  // letter given to the German level appears.
  driver.Wait(0.1);
  EXPECT_TRUE(game->State().placedWords.empty());
  game->languageSelect->OnLanguageSelected(Language::English);
  driver.Wait(1);
  EXPECT_EQ(Shown(), "MAT") << "the letters that the German level began with were still to come";
  EXPECT_THAT(events, ElementsAre(LevelResume, LevelQuit, LevelBegin, LevelQuit, LevelResume));
}

TEST_F(CrosswordScreen, ALanguageWhoseLevelsAreMissingLeavesTheCrosswordAsItIs) {
  OpenTeam();
  std::filesystem::path data = Resources::Folder();
  // This folder has no level files, so loading the German ones fails. The right folder is restored
  // below for whatever is loaded later.
  Resources::SetFolder(data / "nothing");
  game->languageSelect->OnLanguageSelected(Language::German);
  driver.Wait(0.5);
  Resources::SetFolder(data);
  // There is only one error, as loading isn't repeated in every frame.
  errors.Expect("No resource 75_WORDFINDER/de_levels");
  Spell("MAT");
  EXPECT_EQ(Shown(), "MAT");
  EXPECT_THAT(events, ElementsAre(LevelResume));
}

TEST_F(CrosswordScreen, AStraightStrokeOnTheLargestWheelMissesTheLetterBetween) {
  OpenWith({{"PAINTER", {0, 0}, {1, 0}}});
  const auto& keys = game->wheel->Keys();
  // On a radius of 211, the stroke from key 0 to key 2 passes the centre at 211 * cos(51.4°),
  // about 132 units. That is 79 from key 1, whose touch area reaches about 70. A larger touch area
  // or a smaller circle can break this.
  PressAlong({WhereIs(*keys[0]), WhereIs(*keys[2]), WhereIs(*keys[4])});
  EXPECT_THAT(game->sequencer->selectedObjs, ElementsAre(keys[0], keys[2], keys[4]));
}

}  // namespace
}  // namespace Wordfinder
