/*
 * Checks what survives the end of the app by running it in pairs of child processes. The first
 * process plays and ends in a given way, and the second starts on the same store folder, looks at
 * what is left and answers with its exit code. Nothing but that folder connects the two. Tables
 * list the games with their moves, last moves or helps, and the tests at the end go through them.
 * Some games are prepared by writing a state into the store before the game is opened.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <csignal>

#include "Games/Separate/75_WORDFINDER/View/Wordfinder.h"
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesController.h"
#include "Games/Separate/92_FLOW/View/Flow.h"
#include "Games/Separate/93_FREECELL/FreecellController.h"
#include "Games/Separate/FruitMerge/SavedBoard.h"
#include "Games/Separate/Minesweeper/Minesweeper.h"
#include "Games/Separate/Sudoku/SudokuGame.h"
#include "app/Games.h"
#include "engine/base/EnumNames.h"
#include "foundation/StateLoader.h"
#include "shell/playtest/BoardTest.h"
#include "shell/playtest/CardsTest.h"

// However the app ends, the game in progress is still there the next time, and a win still counts. Only an app that is
// killed may lose the moves of its last second.

namespace {

// `game` is the id that FindGame knows. `steps` is a script for Driver::Run with one command per
// line.
struct Moves {
  std::string_view game, steps;
};

// Moves that are stored within a second, so that even an app that is killed keeps them. They fit the boards for the
// seed of the test.
constexpr Moves KEPT_WITHIN_A_SECOND[] = {
    {"2048",
     "drag 500 600 100 600 0.1 \n wait 0.5 \n drag 300 800 300 400 0.1 \n wait 0.5 \n"
     "drag 100 600 500 600 0.1 \n wait 0.5 \n drag 300 800 300 400 0.1 \n wait 0.5 \n"
     "drag 500 600 100 600 0.1 \n wait 0.5 \n drag 300 400 300 800 0.1"},
    {"2248", "drag 667 642 667 788 0.4"},
    {"Minesweeper", "tap 375 600"},
    {"74_WORDLE", "key h \n key o \n key u \n key s \n key e \n wait 0.5 \n tap Submit"},
    {"BlockPuzzle", "drag 150 1050 300 700 0.4 \n wait 0.5 \n drag 375 1050 500 500 0.4"},
    {"FruitMerge", "tap 300 600 \n wait 1 \n tap 500 600"},
    {"Sudoku", "tap 220 500 \n wait 0.2 \n tap 190 1230"},
    {"93_FREECELL", "drag 50 740 144 250 0.4"},
    {"66_CHESS2", "drag 415 830 415 640 0.4"},
};
// Letters that have not been submitted as a guess yet.
constexpr Moves KEPT_WHEN_ENDED[] = {{"74_WORDLE", "key q \n key z"}};

// A run of the app in a separate process, with the store of the previous runs.
class Run {
 public:
  // The fixed seed deals the same boards in each run, which the recorded coordinates depend on.
  // These are not window pixels: they go beyond y = 1000, although the window is 667 high.
  explicit Run(const std::filesystem::path& store)
      : app({.headless = true, .size = {375, 667}, .seed = 1, .store = store}) {
    StartApp(AllGames());
    driver.Expect("Cards");
    driver.Wait(1);
  }

  // Every game is opened as Easy, so states prepared in the store need the key for Easy, such as
  // "sudoku_Easy". `id` must belong to a game from AllGames(), as the result of FindGame is
  // dereferenced at once.
  void Open(std::string_view id) {
    MainView::instance->StartGame(*FindGame(id), Difficulty::Easy);
    driver.Wait(4);
  }
  static bool AsksWhetherToGoOn() { return VellumoGameView::instance()->resumePopup->Object().IsActive(); }
  // The close button is in the corner of every game, unless it is hidden.
  void TapClose() { driver.Tap({66, 64}); }
  // The signal is raised before the main loop runs, so the app has to remember the request and let
  // Run() return soon. Without a handler, SIGTERM would kill the process and the parent would not
  // see exit code 0. std::exit does not destroy the caller's local Run.
  [[noreturn]] void CloseWindow() {
    std::raise(SIGTERM);
    std::exit(app.Run());
  }

  // The order matters: the driver is initialised with the app, and members are destroyed in
  // reverse.
  NewModels models;
  App app;
  Driver driver{app};
};

// The wait of two seconds is longer than the second within which moves must be stored, so even
// SIGKILL may not lose them. SIGKILL cannot be handled, so raise does not come back, and any other
// signal leads to CloseWindow.
[[noreturn]] void PlayUntil(int signal, const std::filesystem::path& store, const Moves& moves) {
  Run run(store);
  run.Open(moves.game);
  run.driver.Run(moves.steps);
  run.driver.Wait(2);
  if (signal == SIGKILL) std::raise(signal);
  run.CloseWindow();
}

[[noreturn]] void ExpectTheQuestionWhetherToGoOn(const std::filesystem::path& store, const Moves& moves) {
  Run run(store);
  run.Open(moves.game);
  bool asks = run.AsksWhetherToGoOn();
  if (!asks) std::cerr << moves.game << " has forgotten its game\n" << run.driver.Describe();
  // The parent sees just this code and what was written to stderr. _Exit ends the process at once,
  // without destructors or exit handlers.
  std::_Exit(asks ? 0 : 1);
}

// ---- The last move of a game ----

struct Places : CardsTest {
  using CardsTest::Grip, GameTest::Seen;
};
// Like Places, this exists for its using-declarations, which make static helpers of a test fixture
// callable from outside it.
struct Squares : BoardTest {
  using BoardTest::Named, BoardTest::PlaceOf;
};

void SolveFreecell(Run& run) {
  // The king of spades covers the queen.
  Freecell::SavedDeal deal{.table = Freecell::Table(6)};
  // Fifty cards are already on the foundations: three whole suits, and the spades up to the jack.
  // The last two lie in the cascade with the king on top, so a single tap has to be enough to
  // finish.
  for (int suit = 0; suit < SUIT_COUNT; ++suit) {
    for (std::uint8_t number = 1; number <= (Suit(suit) == Suit::SPADES ? 11 : 13); ++number) {
      deal.table[{Freecell::PileType::Foundation, suit}].Add({number, Suit(suit)});
    }
  }
  constexpr Freecell::PileId CASCADE{};
  deal.table[CASCADE] = {{12, Suit::SPADES}, {13, Suit::SPADES}};
  // This has to happen before Open, which makes the game load its state.
  StateLoader("freecell_Easy").SaveState([&] { return deal.SerializeState(); }, false);
  run.Open("93_FREECELL");
  run.driver.Tap(Places::Grip(World::Get().FindFirst<Freecell::FreecellController>()->PileOf(CASCADE)));
}

// The lowest `missing` squares of the left column are empty. The one in the corner needs a 1, the one above it a 2, and
// so on.
void SelectCornerOfSudoku(Run& run, int missing) {
  Sudoku::SudokuGame game;
  for (int x = 0; x < 9; ++x) {
    for (int y = 0; y < 9; ++y) {
      Sudoku::Square& square = game.At({x, y});
      // Each column is shifted by 3 against the one before, and by one more at the start of a new
      // box, which gives a valid solution. Column 0 starts with 1, column 1 with 4, column 2 with
      // 7 and column 3 with 2.
      square.value = square.correctValue = std::uint8_t((x * 3 + x / 3 + y) % 9 + 1);
    }
  }
  // Only `value` is emptied. `correctValue` stays, so the game can still judge what is entered.
  for (int y = 0; y < missing; ++y) game.At({0, y}).value = 0;
  StateLoader("sudoku_Easy").SaveState([&] { return game.SerializeState(); }, false);
  run.Open("Sudoku");
  run.driver.Tap({72, 880});
}

void SolveSudoku(Run& run) {
  SelectCornerOfSudoku(run, 1);
  run.driver.PressKey(Key('1'));
}

void ClearMines(Run& run) {
  run.Open("Minesweeper");
  auto& game = *World::Get().FindFirst<Minesweeper::Minesweeper>();
  auto tap = [&](Vec2Int square) { run.driver.Tap(Places::Seen(game.board->GetWorldCoordsForCell(square))); };
  tap({3, 3});
  run.driver.Wait(1);
  // The cells are copied, because the GameState they are read from is a temporary that is gone
  // after this statement. They are read after the first tap, so they describe the board as it is
  // then.
  Minesweeper::Cells squares =
      *GameState<Minesweeper::StateForDiff>("minesweeper", Difficulty::Easy,
                                            [](Difficulty) { return Minesweeper::StateForDiff(); })
           .CurState()
           .boardState;
  for (const auto& [cell, x, y] : squares) {
    // A tap may open several squares at once, so the win can come before the loop has reached the
    // last square. From then on no more taps are sent.
    if (cell.type != Minesweeper::Cell::Type::Mine && !game.gameWon()) tap({x, y});
  }
}

// Finds the word in the information for tracking.
void TypeTheWord(Run& run, std::string_view id) {
  run.Open(id);
  TrackingExtraInfo inf;
  World::Get().FindFirst<LevelControllerExt>()->FillTrackingInf(inf);
  // Lower case, as the letter keys are named by their lower-case characters.
  for (char letter : ToLowerSafe(FromJson<std::string>(inf.Json("word")))) run.driver.PressKey(Key(letter));
  run.driver.PressKey(Key::Enter);
}

GameState<ChessPuzzles::StateForDiff> PuzzleRecords() {
  return {"chess_puzz", Difficulty::Easy, [](Difficulty) { return ChessPuzzles::StateForDiff(); }};
}

void SolveChessPuzzle(Run& run) {
  // The rook mates on the last rank.
  auto records = PuzzleRecords();
  // `moves` holds pairs of squares, counted from a1 = 0 along the ranks. Black is to move, so 48
  // to 40 is the pawn's step from a7 to a6. Then 4 to 60 is the rook's move from e1 to e8, which
  // is the drag below. The black king is shut in by its own pawns.
  records.CurState().puzzle = {.id = 7, .fen = "6k1/p4ppp/8/8/8/8/8/4R1K1 b - -", .moves = {48, 40, 4, 60}};
  records.SaveState();
  run.Open("81_CHESSPUZZLE");
  run.driver.Drag(Squares::PlaceOf(Squares::Named("e1")), Squares::PlaceOf(Squares::Named("e8")));
}

void JoinAllDots(Run& run) {
  run.Open("92_FLOW");
  auto& game = *World::Get().FindFirst<Flow::Flow>();
  auto where = [&](Vec2Int tile) { return Places::Seen(game.grid->GetTile(tile).Object().Position()); };
  // Each pass draws one whole line, and the loop ends when the board has no further hint to give.
  while (std::optional<Flow::Line> line = game.State().board.FindHint()) {
    run.driver.Press(1, where(line->tiles[0]));
    for (Vec2Int tile : line->tiles) run.driver.Move(1, where(tile), 0.04);
    run.driver.Release(1);
  }
}

// Uses hints, of which this player has plenty.
void FillCrossword(Run& run) {
  GameState<Wordfinder::StateForDiff> record("wordfinder", Difficulty::Easy, Language::English,
                                             [](Difficulty, Language) { return Wordfinder::StateForDiff(); });
  // Enough for the whole crossword, so the loop below is not stopped by running out of hints.
  record.CurState().numHintsRemaining = 100;
  record.SaveState();
  run.Open("75_WORDFINDER");
  const auto& game = *World::Get().FindFirst<Wordfinder::Wordfinder>();
  while (!game.State().IsComplete()) {
    run.driver.Wait(0.6);
    run.driver.Tap("Hint");
  }
}

// The win is celebrated once more before the next level.
bool NextLevelComes(Run& run, std::string_view) {
  run.driver.Wait(3);
  return run.driver.Sees("Level 2");
}

// A streak of exactly 1 shows that the win was counted, and not a second time when the app started
// again. A finished game must not be offered for resuming either.
bool StreakHasBegun(Run& run, std::string_view game) {
  std::vector<Statistic> lines = Statistics::GetStatistics(std::string(game), Difficulty::Easy);
  auto says = [&](const Statistic& line) { return std::ranges::count(lines, line) == 1; };
  return says(Statistic("Current streak", 1)) && says(Statistic("Percentage success", "100%")) &&
         !run.AsksWhetherToGoOn();
}

// `play` has to return right after the winning move, as WinAndEnd measures its short wait from
// there. `counts` runs after the game has been opened again.
struct LastMove {
  std::string_view game;
  void (*play)(Run&);
  // Checked in the next run.
  bool (*counts)(Run&, std::string_view game) = StreakHasBegun;
};
constexpr LastMove LAST_MOVES[] = {
    {"93_FREECELL", SolveFreecell},
    {"81_CHESSPUZZLE", SolveChessPuzzle,
     [](Run& run, std::string_view) { return run.driver.Sees("Level 2") && run.driver.Sees("Streak: 1"); }},
    {"Sudoku", SolveSudoku},
    {"Minesweeper", ClearMines},
    {"74_WORDLE", [](Run& run) { TypeTheWord(run, "74_WORDLE"); }},
    {"76_HANGMAN", [](Run& run) { TypeTheWord(run, "76_HANGMAN"); }},
    {"92_FLOW", JoinAllDots, NextLevelComes},
    {"75_WORDFINDER", FillCrossword, NextLevelComes}};

// Close leaves the game with its button and then closes the window, Window closes it straight
// away, and Kill ends the process with SIGKILL. The names become part of the store folders.
enum class Goodbye { Close, Window, Kill };

// Ends the app at once, before the win has been celebrated.
[[noreturn]] void WinAndEnd(const std::filesystem::path& store, const LastMove& last, Goodbye goodbye) {
  Run run(store);
  last.play(run);
  // Time for the app to take in the last input, but not to finish celebrating. The win has to be
  // recorded by now.
  run.driver.Wait(0.1);
  if (goodbye == Goodbye::Kill) {
    // The app flushes its store once a second.
    Store::Get().Flush();
    std::raise(SIGKILL);
  }
  if (goodbye == Goodbye::Close) {
    run.TapClose();
    run.driver.Wait(0.5);
  }
  run.CloseWindow();
}

[[noreturn]] void ExpectTheWinToCount(const std::filesystem::path& store, const LastMove& last) {
  Run run(store);
  run.Open(last.game);
  bool counts = last.counts(run, last.game);
  if (!counts) std::cerr << last.game << " has lost the win\n" << run.driver.Describe();
  std::_Exit(counts ? 0 : 1);
}

// ---- What an advert has earned ----

// Uses the help until it costs an advert, with a move before each use.
void AskFor(Run& run, std::string_view game, std::string_view help, std::string_view move = "") {
  run.Open(game);
  // Free uses are spent one after another until the next one would cost an advert. Before each tap
  // the game must accept input again, for instance once the computer has answered a move.
  while (!run.driver.Sees("Advert")) {
    run.driver.Run(move);
    run.driver.Wait(1);
    while (!World::Get().FindFirst<LevelController>()->canTap()) run.driver.Wait(0.1);
    run.driver.Tap(help);
    run.driver.Wait(1);
  }
}

void AskForHint(Run& run) {
  auto records = PuzzleRecords();
  // With no hints left, the first tap on the button already asks for the advert.
  records.CurState().numHintsRemaining = 0;
  records.SaveState();
  run.Open("81_CHESSPUZZLE");
  run.driver.Tap("Hint");
}

void AskForSweep(Run& run) {
  StateLoader("watermelon_Easy").SaveJustExtraInfo(Watermelon::PersistentInfo{.numSweepsRemaining = 0});
  run.Open("FruitMerge");
  // Four drops at different places, so that there is something to sweep away.
  for (float x : {150.f, 300.f, 450.f, 600.f}) {
    run.driver.Tap({x, 700});
    run.driver.Wait(1);
  }
  run.driver.Tap("Sweep");
}

// `button` is used twice: as the text to tap, and as the name of the PowerButton object that
// ExpectTheHelpToBeLeft looks for.
struct Help {
  std::string_view game, button;
  // Plays until the advert is visible.
  void (*ask)(Run&);
  // The number on the button in the next run.
  std::string_view left = "1";
};
constexpr Help HELP[] = {
    {"2048", "Undo",
     [](Run& run) { AskFor(run, "2048", "Undo", "drag 500 600 100 600 0.1 \n wait 0.5 \n drag 300 800 300 400 0.1"); }},
    {"66_CHESS2", "Undo", [](Run& run) { AskFor(run, "66_CHESS2", "Undo", "drag 415 830 415 640 0.4"); }},
    {"FruitMerge", "Undo", [](Run& run) { AskFor(run, "FruitMerge", "Undo", "tap 300 700"); }},
    {"FruitMerge", "Sweep", AskForSweep},
    // The first undo of each game is free, so there are two.
    {"58_SOLITAIRE", "Undo", [](Run& run) { AskFor(run, "58_SOLITAIRE", "Undo", "tap 690 215"); }, "2"},
    {"81_CHESSPUZZLE", "Hint", AskForHint},
    {"Minesweeper", "Hint", [](Run& run) { AskFor(run, "Minesweeper", "Hint", "tap 375 600"); }},
    {"74_WORDLE", "Hint", [](Run& run) { AskFor(run, "74_WORDLE", "Hint"); }},
    {"76_HANGMAN", "Hint", [](Run& run) { AskFor(run, "76_HANGMAN", "Hint"); }},
    {"92_FLOW", "Hint", [](Run& run) { AskFor(run, "92_FLOW", "Hint"); }},
    {"75_WORDFINDER", "Hint", [](Run& run) { AskFor(run, "75_WORDFINDER", "Hint"); }}};

constexpr std::string_view SUDOKU_STREAK = "Sudoku_Easy_streak";

void EarnAnotherLife(Run& run) {
  Model("VL_GameState").SetInt(SUDOKU_STREAK, 5);
  SelectCornerOfSudoku(run, 4);
  // The corner needs a 1, so these are three mistakes. As four squares are empty, the digits 2, 3
  // and 4 are each still missing once from the grid.
  for (char wrong : {'2', '3', '4'}) run.driver.PressKey(Key(wrong));
  run.driver.Expect("One more chance?");
  run.driver.Wait(1);
  run.driver.Tap("Save me");
  run.driver.Expect("Advert");
  run.driver.Skip(16);
}

// The streak must still be 5: the mistakes may not have ended it, and the unfinished game may not
// have raised it to 6.
constexpr LastMove EARNED_LIFE{"Sudoku", EarnAnotherLife,
                               [](Run&, std::string_view) { return Model("VL_GameState").GetInt(SUDOKU_STREAK) == 5; }};

// Closes the window while the advert is still visible, or leaves the game right after it.
[[noreturn]] void EarnAndEnd(const std::filesystem::path& store, const Help& help, Goodbye goodbye) {
  Run run(store);
  help.ask(run);
  run.driver.Expect("Advert");
  run.driver.Skip(16);
  if (goodbye == Goodbye::Close) {
    run.driver.Tap("Close");
    run.driver.Wait(0.1);
    run.TapClose();
    run.driver.Wait(0.5);
    // The question whether to leave does not have to appear, so it is answered only if it is
    // there. The menu must be reached in either case.
    if (run.driver.Sees("Leave")) run.driver.Tap("Leave");
    run.driver.Expect("Cards");
  }
  run.CloseWindow();
}

[[noreturn]] void ExpectTheHelpToBeLeft(const std::filesystem::path& store, const Help& help) {
  Run run(store);
  run.Open(help.game);
  bool isLeft = std::ranges::any_of(World::Get().FindAll<PowerButton>(), [&](const PowerButton* button) {
    return button->Object().name == help.button && button->numberValue->Text() == help.left;
  });
  if (!isLeft) std::cerr << help.game << " has lost what was earned\n" << run.driver.Describe();
  std::_Exit(isLeft ? 0 : 1);
}

class Endings : public testing::Test {
 protected:
  // In this style each child starts the test program afresh instead of continuing a fork of the
  // parent, so it inherits no state from memory. It constructs this fixture again and arrives at
  // the same store path.
  Endings() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
  // Reached in the parent alone, as the children end without returning from their statement.
  // Otherwise the first run would delete what the second has to read.
  ~Endings() override { std::filesystem::remove_all(store); }

  // The processes share the store, which they find by the name of the test.
  std::filesystem::path store =
      std::filesystem::absolute(testing::UnitTest::GetInstance()->current_test_info()->name());
};

TEST_F(Endings, AKilledAppLosesASecondAndNotTheGame) {
  for (const Moves& moves : KEPT_WITHIN_A_SECOND) {
    EXPECT_EXIT(PlayUntil(SIGKILL, store, moves), testing::KilledBySignal(SIGKILL), "") << moves.game;
    EXPECT_EXIT(ExpectTheQuestionWhetherToGoOn(store, moves), testing::ExitedWithCode(0), "");
  }
}

TEST_F(Endings, AnAppThatIsAskedToEndKeepsEveryGame) {
  // The two lists get separate folders because 74_WORDLE is in both. In a shared one, the game
  // kept from the first list could answer for the letters of the second.
  auto check = [this](const Moves& moves, const char* run) {
    EXPECT_EXIT(PlayUntil(SIGTERM, store / run, moves), testing::ExitedWithCode(0), "") << moves.game;
    EXPECT_EXIT(ExpectTheQuestionWhetherToGoOn(store / run, moves), testing::ExitedWithCode(0), "");
  };
  for (const Moves& moves : KEPT_WITHIN_A_SECOND) check(moves, "moves");
  for (const Moves& moves : KEPT_WHEN_ENDED) check(moves, "letters");
}

TEST_F(Endings, AWinCountsFromTheLastMoveOn) {
  for (const LastMove& last : LAST_MOVES) {
    for (Goodbye goodbye : {Goodbye::Close, Goodbye::Window, Goodbye::Kill}) {
      // A folder for each combination, since a win from an earlier one would raise the streak
      // above 1.
      std::string name = fmt::format("{} {}", last.game, EnumName(goodbye));
      // The two predicates have different types, so they cannot be picked with a conditional
      // expression.
      if (goodbye == Goodbye::Kill) {
        EXPECT_EXIT(WinAndEnd(store / name, last, goodbye), testing::KilledBySignal(SIGKILL), "") << name;
      } else {
        EXPECT_EXIT(WinAndEnd(store / name, last, goodbye), testing::ExitedWithCode(0), "") << name;
      }
      EXPECT_EXIT(ExpectTheWinToCount(store / name, last), testing::ExitedWithCode(0), "") << name;
    }
  }
}

TEST_F(Endings, WhatAnAdvertHasEarnedIsKept) {
  for (const Help& help : HELP) {
    for (Goodbye goodbye : {Goodbye::Close, Goodbye::Window}) {
      // The button belongs in the name because FruitMerge is listed with two of them.
      std::string name = fmt::format("{} {} {}", help.game, help.button, EnumName(goodbye));
      EXPECT_EXIT(EarnAndEnd(store / name, help, goodbye), testing::ExitedWithCode(0), "") << name;
      EXPECT_EXIT(ExpectTheHelpToBeLeft(store / name, help), testing::ExitedWithCode(0), "") << name;
    }
  }
}

TEST_F(Endings, AnEarnedLifeKeepsTheStreak) {
  EXPECT_EXIT(WinAndEnd(store, EARNED_LIFE, Goodbye::Window), testing::ExitedWithCode(0), "");
  EXPECT_EXIT(ExpectTheWinToCount(store, EARNED_LIFE), testing::ExitedWithCode(0), "");
}

}  // namespace
