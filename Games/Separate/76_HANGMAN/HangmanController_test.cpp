/*
 * Plays words to their end and checks what is saved, shown and reported. The tests on
 * HangmanScreen reach into the game object and advance it by frames, while those on GameTest start
 * at the menu and tap and type like a player. The game picks its words itself, so tests read the
 * current one from the tracking data and derive right and wrong letters from it.
 */
#include "Games/Separate/76_HANGMAN/HangmanController.h"

#include "Games/Separate/76_HANGMAN/Game.h"
#include "Games/Separate/76_HANGMAN/HangmanScene.h"
#include "foundation/Statistics.h"
#include "shell/playtest/GameTest.h"
#include "shell/playtest/KeyboardGameTest.h"

namespace Hangman {
namespace {

class HangmanScreen : public KeyboardGameTest<Hangman> {
 protected:
  HangmanScreen() : KeyboardGameTest(Describe(), Difficulty::Hard) {}

  // Creates its own GameState under the same name and difficulty, so it sees what was saved and
  // not what the running game holds in memory.
  StateForDiff Record() const {
    return GameState<StateForDiff>("hangman", frame.difficulty, [](Difficulty) { return StateForDiff(); }).CurState();
  }
  std::string Word() const {
    TrackingExtraInfo inf;
    static_cast<LevelControllerExt&>(*game).FillTrackingInf(inf);
    return FromJson<std::string>(inf.Json("word"));
  }
  // All letters of the alphabet that the word lacks, each once. Separate parts of this string are
  // therefore always new errors.
  std::string WrongLetters() const {
    std::string letters = "ZYXWVUTSRQPONMLKJIHGFEDCBA";
    std::erase_if(letters, [word = Word()](char letter) { return word.find(letter) != word.npos; });
    return letters;
  }
  // Empty tiles add nothing, and a letter that occurs twice in the word counts once.
  std::set<char> ShownLetters() const {
    std::set<char> letters;
    for (const Ref<Tile>& tile : game->row->tiles) letters.insert(tile->text->Text().begin(), tile->text->Text().end());
    return letters;
  }
  int CrossedOutKeys() const {
    return int(std::ranges::count_if(
        game->keyboard->Keys(), [](const Ref<KeyBase>& key) { return static_cast<Key&>(*key).strike->IsActive(); }));
  }
  int Balloons() const {
    return int(std::ranges::count_if(game->drawing->stages, [](const auto& stage) { return stage->IsActive(); }));
  }
};

TEST_F(HangmanScreen, AWinIsKeptAtOnceWithItsErrors) {
  Open();
  std::string wrong = WrongLetters().substr(0, 2);
  // The wrong letters are typed twice, but their keys are disabled after the first time. That
  // makes two errors, not four.
  Type(wrong + wrong + Word());
  EXPECT_EQ(Record().totalSuccesses, 1);
  EXPECT_EQ(Record().bestGuesses, 2);
  // The result is already saved above, but the end of the game is only reported 1.2 seconds after
  // the last letter.
  Frames(15);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);
  Close();
  EXPECT_EQ(Record().totalFails, 0);
}

TEST_F(HangmanScreen, TheSeventhBalloonLosesUnlessThereIsAnExtraLife) {
  Open();
  std::string wrong = WrongLetters();
  // Five errors complete the seven balloons, as Hard begins with two. The extra life, granted here
  // by default, takes one away again and leaves six.
  Type(wrong.substr(0, 5));
  Frames(10);
  EXPECT_EQ(Balloons(), 6);
  EXPECT_EQ(Record().totalFails, 0);
  // The only result was a loss, which the extra life has taken back.
  EXPECT_THAT(Statistics::GetStatistics(frame.id, frame.difficulty),
              testing::Contains(Statistic("Percentage success", "0%")));

  frame.givesExtraLife = false;
  // The first of these letters brings back the seventh balloon and loses. The second meets blocked
  // taps, so only 5 + 1 = 6 keys are crossed out.
  Type(wrong.substr(5, 2));
  Frames(20);
  EXPECT_EQ(Balloons(), 7);
  EXPECT_EQ(CrossedOutKeys(), 6);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_LOSE);
  EXPECT_EQ(frame.failWord, Word());
  EXPECT_EQ(Record().totalFails, 1);
}

TEST_F(HangmanScreen, LeavingLosesAWordOnceAndOnlyAfterAGuess) {
  Open();
  game->OnHintClick();
  Frames(5);
  Close();
  EXPECT_EQ(Record().totalFails, 0);

  Open();
  // Right or wrong, this is a guess, so leaving now loses the word.
  Type("E");
  Close();
  EXPECT_EQ(Record().totalFails, 1);
  EXPECT_EQ(Calls("ResetStreak"), 1);

  // The same state as while the extra life is offered: the drawing is complete, but the game isn't over.
  Open();
  frame.givesExtraLife = false;
  Type(WrongLetters().substr(0, 5));
  game->SetGameWon(false);
  Close();
  // One loss from the word before and one from this word. Closing must not count this one again.
  EXPECT_EQ(Record().totalFails, 2);
}

TEST_F(HangmanScreen, ALanguageChosenAtTheEndCountsForTheNextWord) {
  Open();
  Type(Word());
  Frames(15);
  game->language = Language::German;
  game->DoRestart();
  EXPECT_EQ(game->languageLoaded, Language::German);
  EXPECT_EQ(Calls("ResetStreak"), 0);
}

TEST_F(HangmanScreen, StartHintsBelongToTheirWordAndAreNoGuesses) {
  frame.difficulty = Difficulty::Easy;
  Open();
  Frames(5);
  // Restarts while hints for the first word may still be due. If they reached the second word,
  // more than three keys or more than one letter would show below.
  game->DoRestart();
  Frames(30);
  EXPECT_EQ(CrossedOutKeys(), 3);
  EXPECT_EQ(ShownLetters().size(), 1);
  EXPECT_EQ(Balloons(), 0);
  EXPECT_FALSE(game->GameHasDoneSomething());
}

TEST_F(HangmanScreen, AScenesOwnPopupShowsTheWordAndLeadsToTheNext) {
  Open();
  SceneObject& popup = AddElement(*game->effects, "Popup", At(CENTER, {}, {}));
  game->popupLose = popup.Add<BTransition>();
  SceneObject& word = AddElement(popup, "Word", At(CENTER, {}, {}));
  auto& row = word.Add<Row>();
  AddTile(word, {});
  popup.SetActive(false);
  std::string lost = Word();

  game->ShowPopup(*game->popupLose);
  // The popup is due after 2 seconds: 15 frames are too few for that, 25 are enough.
  Frames(15);
  EXPECT_FALSE(popup.IsActive());
  Frames(10);
  EXPECT_TRUE(popup.IsActive());
  std::string shown;
  for (const Ref<Tile>& tile : row.tiles) shown += tile->text->Text();
  EXPECT_EQ(shown, lost);
  game->OnLosePopupComplete();
  Frames(5);
  EXPECT_FALSE(popup.IsActive());
  EXPECT_NE(Word(), lost);
}

TEST_F(HangmanScreen, OnlyASecondTapOnALetterIsExplained) {
  Open();
  std::string letter = Word().substr(0, 1);
  Type(letter);
  Frames(100);
  EXPECT_EQ(frame.toast, "");
  for (int tap = 0; tap < 6; ++tap) {
    Type(letter);
    Frames(10);
  }
  EXPECT_THAT(frame.toast, testing::StartsWith("You already correctly guessed"));
  std::string rest = Word();
  // Removes every occurrence, as a single tap has revealed them all.
  std::erase(rest, letter[0]);
  // A right letter ends the confusion that the toast responds to, so the toast has to disappear.
  Type(rest);
  EXPECT_EQ(frame.toast, "") << "it would lie over the celebration";
}

TEST_F(GameTest, ADoubleTapTakesOneHintAndAfterTheLastOneOpensNoAdvert) {
  StartToMenu({Describe()});
  for (auto [difficulty, hints] : {std::pair(Difficulty::Medium, MEDIUM.startNumHints), {Difficulty::Hard, 1}}) {
    Open("76_HANGMAN", difficulty);
    driver.Tap("Hint");
    driver.Wait(0.2);
    driver.Tap("Hint");
    driver.Wait(1);
    EXPECT_FALSE(driver.Sees("Advert"));
    // Two quick taps cost one hint. In Hard, 1 - 1 = 0 is left, and the second tap must not offer
    // an advert for more.
    EXPECT_EQ(Find<Hangman>().hintButton->numberValue->Text(), std::to_string(hints - 1));
    Close();
  }
}

TEST_F(GameTest, TheLanguageStaysFromTheFirstGuessToTheEndOfTheWord) {
  StartToMenu({Describe()});
  auto canOpenList = [this] {
    driver.Tap("Language");
    driver.Wait(0.5);
    bool isOpen = driver.Sees("Germany");
    // An open list would keep the letters typed later from reaching the game.
    if (isOpen) driver.PressKey(::Key::Escape);
    driver.Wait(0.5);
    return isOpen;
  };
  Open("76_HANGMAN", Difficulty::Hard);
  driver.Tap("Hint");
  EXPECT_TRUE(canOpenList()) << "a hint is no guess";
  driver.PressKey(::Key('q'));
  EXPECT_FALSE(canOpenList());
  driver.Tap("Close");
  // Closing asks for confirmation first.
  driver.Tap("Leave");
  driver.Expect("Cards");
  driver.Wait(1);

  Open("76_HANGMAN", Difficulty::Hard);
  EXPECT_TRUE(canOpenList()) << "the frame is the same for all games";
}

TEST_F(GameTest, NobodyTypesThroughTheListOfLanguages) {
  StartToMenu({Describe()});
  Open("76_HANGMAN", Difficulty::Hard);
  driver.Tap("Language");
  driver.PressKey(::Key('e'));
  EXPECT_FALSE(Find<Hangman>().GameHasDoneSomething());
  driver.PressKey(::Key::Escape);
  driver.Wait(0.5);
  driver.PressKey(::Key('e'));
  EXPECT_TRUE(Find<Hangman>().GameHasDoneSomething());
}

TEST_F(GameTest, WhoPlaysWithKeysAlsoAnswersWithThem) {
  StartToMenu({Describe()});
  Open("76_HANGMAN", Difficulty::Hard);
  driver.PressKey(::Key::Tab);
  // Enough letters for five errors even if the word contains some of them. Those typed after the
  // loss are ignored.
  for (char letter : std::string_view("qxzjvwkfyhbg")) driver.PressKey(::Key(letter));
  driver.Expect("One more chance?");
  driver.Wait(1);
  driver.PressKey(::Key('a'));
  // Moves to the refusal, which Enter then chooses. The letter before must not disturb this.
  driver.PressKey(::Key::Down);
  driver.PressKey(::Key::Enter);
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("Advert")) << "that was \"No, thanks\"";
}

}  // namespace
}  // namespace Hangman
