/*
 * Plays the word game through its keyboard and buttons and checks what the screen shows and what
 * is saved. Most tests prepare a saved word, open the game on it, type guesses, and compare rows
 * and keys written as short strings of signs. The last two go through the menu and a driver
 * instead, because they concern adverts and the keyboard focus. Frames must pass before colours
 * are checked, as the tiles turn one after the other.
 */
#include "Games/Separate/74_WORDLE/WordleController.h"
#include "Games/Separate/74_WORDLE/Game.h"

#include "shell/playtest/GameTest.h"
#include "shell/playtest/KeyboardGameTest.h"
#include "shell/popups/KeyboardFocus.h"

namespace Wordle {
namespace {

// Uses the same name as the game, so a test can prepare a position before opening it. Each call
// makes a new object, which shows what was saved rather than what the running game holds.
GameState<StateForDiff> Record(Language language = Language::English) {
  return {"wordle", Difficulty::Easy, language, [](Difficulty, Language) { return StateForDiff(EASY); }};
}

class WordleScreen : public KeyboardGameTest<Wordle> {
 protected:
  WordleScreen() : KeyboardGameTest(Describe(), Difficulty::Easy) {}

  // The word is saved as already begun, so the game resumes it instead of choosing one at random.
  void OpenWith(const std::string& word) {
    auto record = Record();
    record.CurState().BeginWord(word);
    record.SaveState();
    Open();
  }
  // The return character submits the row, and the frames let the colouring end. An empty word
  // submits what is already typed.
  void Guess(const std::string& word) {
    Type(word + "\r");
    Frames(20);
  }

  // "C" for correct, "w" for the wrong spot, "." for incorrect, "-" for neither.
  char Sign(Color color) const {
    // Tells the states apart by their fill colours alone, so these must differ.
    if (color == game->correctState.fillColor) return 'C';
    if (color == game->wrongSpotState.fillColor) return 'w';
    return color == game->incorrectState.fillColor ? '.' : '-';
  }
  // Gives the letters, a space and a sign for each tile, as in "SPREE CC.Cw". Empty tiles add no
  // letter, so an empty row reads " -----".
  std::string RowShows(int row) const {
    std::string letters, signs;
    for (const Ref<Tile>& tile : game->rows[row]->tiles) {
      letters += tile->text->Text();
      signs += Sign(tile->fill->color);
    }
    return letters + " " + signs;
  }
  std::string KeysShow(const std::string& letters) const {
    std::string signs;
    for (char letter : letters) signs += Sign(game->keyboard->GetKey(letter)->Object().Get<PaperButton>()->face->color);
    return signs;
  }
  std::string SubmitText() const { return game->submitButton->Object().Get<PaperButton>()->label->Text(); }
};

TEST_F(WordleScreen, TakesOnlyWordsAndColoursThem) {
  OpenWith("SPEED");
  Guess("SPRE");
  EXPECT_EQ(RowShows(0), "SPRE -----");
  // The X completes SPREX. The Y finds no room, which brings up the message.
  Type("XY");
  Frames(2);
  EXPECT_THAT(frame.toast, testing::HasSubstr("valid English word")) << "it can't be submitted";
  Guess("");
  EXPECT_EQ(RowShows(0), "SPREX -----");
  EXPECT_EQ(SubmitText(), "Not a Word");
  Type("\b");
  EXPECT_EQ(SubmitText(), "Submit");
  Guess("E");
  // S, P and the first E are in place, SPEED has no R, and the second E belongs in the third
  // place.
  EXPECT_EQ(RowShows(0), "SPREE CC.Cw");
  // The key of E shows the better of its two matches, and D hasn't been guessed yet.
  EXPECT_EQ(KeysShow("SPRED"), "CC.C-");

  Guess("SPEED");
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);
  // SPREX was refused, so only SPREE and SPEED count.
  EXPECT_EQ(Record().CurState().bestGuesses, 2);
}

TEST_F(WordleScreen, AfterTheLastRowNothingIsTypedOrHinted) {
  OpenWith("SPEED");
  // CHAIR shares no letter with SPEED, so the guesses leave letters that a hint could still give.
  for (int row = 0; row < ROWS; row++) Guess("CHAIR");
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_LOSE);
  EXPECT_EQ(frame.failWord, "SPEED");
  Guess("SPEED");
  game->OnHintClick();
  game->DoRestart();
  EXPECT_EQ(RowShows(5), " -----");
  StateForDiff record = Record().CurState();
  EXPECT_EQ(record.totalFails, 1);
  EXPECT_EQ(record.totalSuccesses, 0);
  // The click on the hint button after the end has used up nothing.
  EXPECT_EQ(record.numHintsRemaining, 1);
  // The word had ended before the restart, so NextWord didn't treat it as given up.
  EXPECT_EQ(Calls("ResetStreak"), 0);
}

TEST_F(WordleScreen, HintsGiveUnknownLettersAndAreThereAfterAReturn) {
  OpenWith("SPEED");
  Guess("ERASE");
  Type("SPE");
  game->OnHintClick();
  // The first click uses the only hint in hand, and this one leads to an advert.
  game->OnHintClick();
  Frames(10);
  EXPECT_EQ(Calls("ShowRewardedAd Hint"), 1);
  Close();
  Open();
  EXPECT_EQ(RowShows(0), "ERASE w..ww");
  EXPECT_EQ(RowShows(1), "SPE -----");
  // S and E are known from the guess, P and D from the two hints. R was ruled out by the guess,
  // and X was never tried.
  EXPECT_EQ(KeysShow("SPEDRX"), "wwww.-");
  EXPECT_EQ(Calls("ShowResumePopup"), 1);
}

TEST_F(WordleScreen, WhileAGuessIsColouredHintsCanBeHadButLettersAreDropped) {
  OpenWith("SPEED");
  Type("ERASE\r");
  Type("SP");
  game->OnHintClick();
  // No frame has passed since the click, so the hint was saved at once.
  EXPECT_EQ(Record().CurState().numHintsRemaining, 0);
  Frames(20);
  EXPECT_EQ(RowShows(0), "ERASE w..ww");
  EXPECT_EQ(RowShows(1), " -----");
}

TEST_F(WordleScreen, EachLanguageKeepsItsOwnWord) {
  OpenWith("SPEED");
  // No frames follow, so the language changes while the guess is still to be coloured.
  Type("SPREE\r");
  game->language = Language::French;
  Frames(40);
  EXPECT_EQ(RowShows(0), " -----");
  EXPECT_EQ(game->keyboard->Keys()[0]->Text(), "A");
  Type("ARBRE");
  EXPECT_EQ(SubmitText(), "Submit");

  game->language = Language::English;
  Frame();
  // One frame is enough, as a restored guess gets its colours without turning its tiles.
  EXPECT_EQ(RowShows(0), "SPREE CC.Cw");
  EXPECT_EQ(Record(Language::French).CurState().Typed(), "ARBRE");
}

TEST_F(WordleScreen, WordsAreTypedWithTheirAccentsOrWithout) {
  OpenWith("SPEED");
  Type("wéiß");
  // The accent is dropped and the ß becomes two letters, so four typed characters fill five tiles.
  EXPECT_EQ(RowShows(0), "WEISS -----");
}

TEST_F(WordleScreen, TheStatisticsAreThoseOfThePresentLanguage) {
  auto page = [&] {
    std::string lines;
    for (const Statistic& line : Statistics::GetStatistics(frame.id, Difficulty::Easy)) lines += line.value + " ";
    return lines;
  };
  OpenWith("SPEED");
  EXPECT_EQ(page(), "") << "no word has ended yet";
  Guess("SPEED");
  // These are the words solved, the percentage of success, the average guesses and the best.
  EXPECT_EQ(page(), "1 100% 1.00 1 ");
  game->language = Language::French;
  game->DoRestart();
  Frames(40);
  // No French word has ended, and the English numbers must not stay on the shared page.
  EXPECT_EQ(page(), "0 0% 0.00 0 ");
  Close();
  Open();
  // The game opens in English again and replaces the French numbers.
  EXPECT_EQ(page(), "1 100% 1.00 1 ");
}

TEST_F(WordleScreen, ALanguageWhoseWordsCannotBeReadIsNotTakenUp) {
  OpenWith("SPEED");
  Type("SPR");
  WithoutData([&] {
    game->language = Language::French;
    Frames(10);
  });
  errors.Expect("No resource 74_WORDLE/fr");
  EXPECT_EQ(game->language, Language::English);
  EXPECT_EQ(Calls("OnLanguageChange"), 0);
  // The three letters typed before the failed switch are still there, so two more complete SPREE.
  Guess("EE");
  EXPECT_EQ(RowShows(0), "SPREE CC.Cw");
}

TEST_F(WordleScreen, WithoutWordsItTakesNoInputAndCanBeLeft) {
  WithoutData([&] { Open(); });
  errors.Expect("No resource 74_WORDLE/en");
  Frames(20);
  Guess("SPEED");
  // Without words there is no state, so each of these calls must return before it needs one.
  game->OnHintClick();
  game->SubmitRow();
  EXPECT_EQ(RowShows(0), " -----");
  EXPECT_TRUE(game->inited);
  game->GameIsAboutToPause();
  Close();
}

TEST_F(WordleScreen, MessagesLeaveThePresentRowFree) {
  OpenWith("SPEED");
  for (int row = 0; row < ROWS; row++) {
    // A message is two rows high at most.
    auto below =
        std::ranges::find(game->rows, game->toastsAbove, [](const Ref<Row>& each) { return Ref(each->Object()); });
    int rowsAbove = int(below - game->rows.begin());
    // If the messages end above row 5, they cover rows 3 and 4 at most, so the present row must be
    // 5 or later, or come before 3.
    EXPECT_TRUE(rowsAbove >= 2 && rowsAbove < ROWS && (row >= rowsAbove || row < rowsAbove - 2)) << row;
    Guess("CHAIR");
  }
}

TEST_F(WordleScreen, NothingOfOneWordReachesTheNext) {
  Open();
  Type("SPREE\r");
  // Restarts while the guess is still being coloured. The frames after it would show any tile that
  // went on turning.
  game->DoRestart();
  Frames(30);
  game->GameIsAboutToPause();
  EXPECT_EQ(RowShows(0), " -----");
  // These are the letters ruled out at the start of the new word. They were added after its first
  // save, and the pause kept them.
  EXPECT_EQ(Record().CurState().incorrectHints.size(), 3);
  EXPECT_TRUE(game->canTap());
  EXPECT_EQ(Calls("ResetStreak"), 1);
}

TEST_F(GameTest, NobodyWatchesAnAdvertForAHintThatIsNotThere) {
  auto record = Record();
  record.CurState().BeginWord("STONE");
  // With no hint in hand, the hint button would otherwise offer an advert.
  record.CurState().numHintsRemaining = 0;
  // NOTES has the same letters as STONE, so this one guess leaves none to reveal.
  for (char letter : std::string_view("NOTES")) record.CurState().EnterLetter(letter);
  record.CurState().SubmitRow();
  record.SaveState();
  StartToMenu({Describe()});
  Open("74_WORDLE", Difficulty::Easy);
  // Chooses the variant in which stuck players are reminded of hints, as otherwise the missing
  // reminder would prove nothing.
  Find<Wordle>().GetAbSettings()->Values = {1};
  driver.Tap("Continue");
  driver.Wait(16);
  EXPECT_FALSE(driver.Sees("Need Help?")) << "who is stuck is told of hints, but not of one that isn't there";
  driver.Tap("Hint");
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("Advert"));
  driver.Expect("No hint available, as all the letters in the solution word have already been revealed!");
}

TEST_F(GameTest, EnterOnAFocusedButtonDoesNotSubmitTheWord) {
  StartToMenu({Describe()});
  Open("74_WORDLE", Difficulty::Easy);
  for (char letter : std::string_view("house")) driver.PressKey(::Key(letter));
  const auto& focus = *World::Get().FindFirst<KeyboardFocus>();
  auto& game = Find<Wordle>();
  EXPECT_TRUE(IsBelowNewBest(game.rows[0]->Object()));
  // Stops as soon as the hint button has the focus. The 9 only limits the search.
  for (int tab = 0; tab < 9 && focus.Focused() != &game.hintButton->Object(); ++tab) driver.PressKey(::Key::Tab);

  driver.PressKey(::Key::Enter);
  driver.Wait(0.5);
  // Enter went to the focused button and used the hint, and the full row was not submitted.
  EXPECT_EQ(game.hintButton->numberValue->Text(), "0");
  EXPECT_EQ(game.rows[0]->tiles[0]->fill->color, game.occupiedState.fillColor) << "the word waits";

  // A tap removes the focus from the hint button, so Enter submits the word again.
  driver.Tap(Vec2{375, 30});
  driver.PressKey(::Key::Enter);
  driver.Wait(0.5);
  EXPECT_NE(game.rows[0]->tiles[0]->fill->color, game.occupiedState.fillColor);
}

}  // namespace
}  // namespace Wordle
