#include <gtest/gtest.h>

#include <csignal>

#include "Games/Separate/93_FREECELL/FreecellController.h"
#include "Games/Separate/Minesweeper/Minesweeper.h"
#include "Games/Separate/Sudoku/SudokuGame.h"
#include "app/Games.h"
#include "engine/base/EnumNames.h"
#include "foundation/StateLoader.h"
#include "shell/playtest/CardsTest.h"

// However the app ends, and whenever: the game in progress is there the next time, and a win stays a win.

namespace {

struct Moves {
  std::string_view game, steps;
};

// On the boards of this seed.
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
};
constexpr Moves KEPT_WHEN_ENDED[] = {{"66_CHESS2", "drag 415 830 415 640 0.4"}};

// A run of the app in a process of its own, with the store of the runs before it.
class Run {
 public:
  explicit Run(const std::filesystem::path& store)
      : app({.headless = true, .size = {375, 667}, .seed = 1, .store = store}) {
    StartApp(AllGames());
    driver.Expect("Cards");
    driver.Wait(1);
  }

  void Open(std::string_view id) {
    VellumoGameView::instance()->difficulty = Difficulty::Easy;
    MainView::instance->StartGame(*FindGame(id));
    driver.Wait(4);
  }
  static bool AsksWhetherToGoOn() { return VellumoGameView::instance()->resumePopup->Object().IsActive(); }

  NewModels models;
  App app;
  Driver driver{app};
};

// Never returns.
[[noreturn]] void PlayUntil(int signal, const std::filesystem::path& store, const Moves& moves) {
  Run run(store);
  run.Open(moves.game);
  run.driver.Run(moves.steps);
  run.driver.Wait(2);
  std::raise(signal);
  std::exit(run.app.Run());
}

[[noreturn]] void ExpectTheQuestionWhetherToGoOn(const std::filesystem::path& store, const Moves& moves) {
  Run run(store);
  run.Open(moves.game);
  bool asks = run.AsksWhetherToGoOn();
  if (!asks) std::cerr << moves.game << " has forgotten its game\n" << run.driver.Describe();
  std::_Exit(asks ? 0 : 1);
}

// ---- The last move of a game ----

struct Places : CardsTest {
  using CardsTest::Grip, GameTest::Seen;
};

void SolveFreecell(Run& run) {
  // The queen of spades lies below the king.
  Freecell::SavedDeal deal{.table = Freecell::Table(6)};
  for (int suit = 0; suit < SUIT_COUNT; ++suit) {
    for (std::uint8_t number = 1; number <= (Suit(suit) == Suit::SPADES ? 11 : 13); ++number) {
      deal.table[{Freecell::PileType::Foundation, suit}].Add({number, Suit(suit)});
    }
  }
  constexpr Freecell::PileId CASCADE{};
  deal.table[CASCADE] = {{12, Suit::SPADES}, {13, Suit::SPADES}};
  StateLoader("freecell_Easy").SaveState([&] { return deal.SerializeState(); }, false);
  run.Open("93_FREECELL");
  run.driver.Tap(Places::Grip(World::Get().FindFirst<Freecell::FreecellController>()->PileOf(CASCADE)));
}

void SolveSudoku(Run& run) {
  // A 1 is missing in the lower left corner.
  Sudoku::SudokuGame game;
  for (int x = 0; x < 9; ++x) {
    for (int y = 0; y < 9; ++y) {
      Sudoku::Square& square = game.At({x, y});
      square.value = square.correctValue = std::uint8_t((x * 3 + x / 3 + y) % 9 + 1);
    }
  }
  game.At({0, 0}).value = 0;
  StateLoader("sudoku_Easy").SaveState([&] { return game.SerializeState(); }, false);
  run.Open("Sudoku");
  run.driver.Run("tap 72 880 \n tap 66 1230");
}

void ClearMines(Run& run) {
  run.Open("Minesweeper");
  auto& game = *World::Get().FindFirst<Minesweeper::Minesweeper>();
  auto tap = [&](Vec2Int square) { run.driver.Tap(Places::Seen(game.board->GetWorldCoordsForCell(square))); };
  tap({3, 3});
  run.driver.Wait(1);
  Minesweeper::Cells squares =
      *GameState<Minesweeper::StateForDiff>("minesweeper", Difficulty::Easy,
                                            [](Difficulty) { return Minesweeper::StateForDiff(); })
           .CurState()
           .boardState;
  for (const auto& [cell, x, y] : squares) {
    if (cell.type != Minesweeper::Cell::Type::Mine && !game.gameWon()) tap({x, y});
  }
}

// The tracking of the word games knows the word.
void TypeTheWord(Run& run, std::string_view id) {
  run.Open(id);
  TrackingExtraInfo inf;
  World::Get().FindFirst<LevelControllerExt>()->FillTrackingInf(inf);
  for (char letter : ToLowerSafe(FromJson<std::string>(inf.Json("word")))) run.driver.PressKey(Key(letter));
  run.driver.PressKey(Key::Enter);
}

struct LastMove {
  std::string_view game;
  void (*play)(Run&);
};
constexpr LastMove LAST_MOVES[] = {{"93_FREECELL", SolveFreecell},
                                   {"Sudoku", SolveSudoku},
                                   {"Minesweeper", ClearMines},
                                   {"74_WORDLE", [](Run& run) { TypeTheWord(run, "74_WORDLE"); }},
                                   {"76_HANGMAN", [](Run& run) { TypeTheWord(run, "76_HANGMAN"); }}};

// Tries to leave, and ends the app, while the win is still celebrated.
[[noreturn]] void WinAndEnd(const std::filesystem::path& store, const LastMove& last) {
  Run run(store);
  last.play(run);
  const Ref<BButton>& close = VellumoGameView::instance()->closeButton;
  for (int frame = 0; frame < 300 && close->IsActive(); ++frame) run.driver.Wait(0);
  run.driver.PressKey(Key::Escape);
  run.driver.Wait(0.3);
  if (run.driver.Sees("Well done!") || !World::Get().FindFirst<LevelController>()) {
    std::cerr << last.game << " does not celebrate\n" << run.driver.Describe();
    std::_Exit(1);
  }
  std::raise(SIGTERM);
  std::exit(run.app.Run());
}

[[noreturn]] void ExpectTheWinToCount(const std::filesystem::path& store, const LastMove& last) {
  Run run(store);
  run.Open(last.game);
  std::vector<Statistic> lines = Statistics::GetStatistics(std::string(last.game), Difficulty::Easy);
  auto says = [&](const Statistic& line) { return std::ranges::count(lines, line) == 1; };
  bool counts =
      says(Statistic("Current streak", 1)) && says(Statistic("Percentage success", "100%")) && !run.AsksWhetherToGoOn();
  if (!counts) std::cerr << last.game << " has lost the win\n" << run.driver.Describe();
  std::_Exit(counts ? 0 : 1);
}

class Endings : public testing::Test {
 protected:
  Endings() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
  ~Endings() override { std::filesystem::remove_all(store); }

  // The processes find each other's by its place and name.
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
  auto check = [this](const Moves& moves) {
    EXPECT_EXIT(PlayUntil(SIGTERM, store, moves), testing::ExitedWithCode(0), "") << moves.game;
    EXPECT_EXIT(ExpectTheQuestionWhetherToGoOn(store, moves), testing::ExitedWithCode(0), "");
  };
  for (const Moves& moves : KEPT_WITHIN_A_SECOND) check(moves);
  for (const Moves& moves : KEPT_WHEN_ENDED) check(moves);
}

TEST_F(Endings, AWinCountsAlsoWhenTheAppEndsBeforeItWasCelebrated) {
  for (const LastMove& last : LAST_MOVES) {
    EXPECT_EXIT(WinAndEnd(store, last), testing::ExitedWithCode(0), "") << last.game;
    EXPECT_EXIT(ExpectTheWinToCount(store, last), testing::ExitedWithCode(0), "");
  }
}

}  // namespace
