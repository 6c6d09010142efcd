/*
 * Checks the board rules, the computer's choice of columns and the whole game as played through
 * touches. Positions are written as column strings, which Board turns into a board by dropping
 * pins, and Begin puts such a board under a running game. That creates no pin objects, so the
 * child counts in the tests include only pins played afterwards. Rows count from the top, so the
 * lowest cell of a column is in row 5.
 */
#include <gmock/gmock.h>

#include "Games/Separate/FourInARow/ControllerConnect4.h"
#include "Games/Separate/FourInARow/Game.h"
#include "shell/playtest/GameTest.h"

namespace Connect4 {
namespace {

using testing::ElementsAre;

// The text contains the columns from the left, each from the bottom, with a "|" between two of them.
Connect4Board Board(std::string_view columns) {
  Connect4Board board;
  int column = 0;
  for (char c : columns) {
    // Other characters are skipped, and a pin for a full column is lost silently, as the result of
    // DropCoin isn't checked.
    if (c == '|') ++column;
    if (c == 'r' || c == 'b') board.DropCoin(c == 'r' ? RED : BLUE, column);
  }
  return board;
}

// Collects the columns chosen in 60 searches, so that random choices among equal moves show up as
// a set. The fixed seed makes the result repeatable.
std::set<int> Choices(std::string_view columns, int depth) {
  Random random(1);
  std::set<int> choices;
  for (int i = 0; i < 60; ++i) choices.insert(Ai::PlayMinMaxAi(Board(columns), depth, random));
  return choices;
}

TEST(Connect4Board, PinsPileUpUntilTheColumnIsFull) {
  Connect4Board board = Board("rbrbrb||r");
  EXPECT_FALSE(board.DropCoin(RED, 0));
  EXPECT_FALSE(board.RemoveTopCoin(1));
  EXPECT_TRUE(board.RemoveTopCoin(0));
  EXPECT_THAT(board.ToString(), testing::StartsWith("| | | | | | | |\n|1| |"));
  EXPECT_THAT(board.ToString(), testing::EndsWith("|1| |1| | | | |\n"));
}

TEST(Connect4Board, TheWinningLineIsFoundFromEndToEnd) {
  struct Case {
    const char* columns;
    int winner;
    Vec2Int first, last;
  };
  // The fourth case has five reds on its diagonal and expects the outer two. The last one also has
  // red fours in column 0 and on the diagonal from {0, 1} to {3, 4}, but expects the one in the
  // top row.
  for (Case c : {Case{"|||b|b|b|b", BLUE, {3, 5}, {6, 5}}, Case{"||||||bbrrrr", RED, {6, 0}, {6, 3}},
                 Case{"bbbr|bbr|br|r", RED, {0, 2}, {3, 5}}, Case{"||r|br|bbr|rbbr|brrbr", RED, {6, 1}, {2, 5}},
                 Case{"bbrrrr|brbrrr|rbrbbr|brbbrr", RED, {0, 0}, {3, 0}}}) {
    EXPECT_EQ(Board(c.columns).Winner(), c.winner) << c.columns;
    EXPECT_THAT(Board(c.columns).ReturnWinnerPins(), ElementsAre(c.first, c.last)) << c.columns;
  }
  EXPECT_FALSE(Board("r|r|r|b|rrr|r|r").Winner());
}

TEST(Connect4Ai, WinsBlocksAndSeesFurtherWhenItIsStronger) {
  EXPECT_THAT((std::array{Ai::Depth(0), Ai::Depth(0.4f), Ai::Depth(0.75f), Ai::Depth(1)}), ElementsAre(0, 2, 5, 7));
  // Blue could block column 0 here, but takes its own win in column 6.
  EXPECT_THAT(Choices("rrr||||||bbb", 2), ElementsAre(6));
  EXPECT_THAT(Choices("rrr||||||bb", 2), ElementsAre(0));
  EXPECT_THAT(Choices("rrr||||||bb", 1), testing::SizeIs(7)) << "one move is enough to win, but not to see a threat";
  // At depth 0, even the winning column 6 is just one of the choices; only the full column 1 is
  // left out.
  EXPECT_THAT(Choices("rrr|rbrbrb|||||bbb", 0), ElementsAre(0, 2, 3, 4, 5, 6));
  // Red has two pins in a row with free ends. If they become three, blue can't block both ends any more.
  EXPECT_THAT(Choices("||r|rb", 2), testing::SizeIs(7));
  EXPECT_THAT(Choices("||r|rb", 5), ElementsAre(1, 4));
}

class Connect4Test : public GameTest {
 protected:
  void Begin(std::string_view columns, Difficulty difficulty = Difficulty::Easy) {
    StartToMenu({Describe()});
    Open("FourInARow", difficulty);
    Game()._board = Board(columns);
  }
  static ControllerConnect4& Game() { return Find<ControllerConnect4>(); }
  static Vec2 Column(int column) { return Seen(Game().pins->ToWorld(MiddleOf({column, 2}))); }
  // Waits for as long as the search takes.
  void WaitForComputer() {
    auto isThinking = [] { return !Game().canTap() && !Game()._board.CheckGameEnd(); };
    // The search runs on a thread of its own, so the number of frames isn't known; the limit is
    // 600 steps of 0.1 s, a minute.
    for (int i = 0; i < 600 && isThinking(); ++i) driver.Wait(0.1);
    ASSERT_FALSE(isThinking());
  }
};

TEST_F(Connect4Test, APinFallsWhereItIsLetGoAndTheComputerAnswers) {
  Begin("rbrbrb||||||rr", Difficulty::Medium);
  driver.Press(1, Column(4));
  driver.Wait(0.2);
  Input::Get().CancelTouches();
  driver.Wait(0.2);
  EXPECT_FALSE(Game().GameHasDoneSomething()) << "the system took the finger away";
  driver.Tap(Column(0));
  driver.Drag(Column(2), {375, 1300});
  EXPECT_FALSE(Game().GameHasDoneSomething()) << "neither into a full column nor beside the board";

  // At the edge, the pin is clamped to column 6. The tap that follows comes during the computer's
  // turn and must have no effect.
  driver.Drag(Column(2), {749, Column(2).y});
  driver.Tap(Column(3));
  WaitForComputer();
  driver.Wait(1);
  EXPECT_EQ(Game()._board.ToString(), Board("rbrbrb||||||rrrb").ToString());
  EXPECT_EQ(Game().pins->Child(1).LocalPosition().XY(), MiddleOf({6, 2}));
}

TEST_F(Connect4Test, ThePinGlidesToTheFingerAndThenStaysUnderIt) {
  Begin("");
  auto pinX = [] { return Game()._floatingPiece->Object().LocalPosition().x; };
  driver.Press(1, Column(0));
  EXPECT_GT(pinX(), MiddleOf({1, 0}).x);
  // The pin starts at most 384 away; after 0.3 s, e^-9 of that is left, about 0.05.
  driver.Wait(0.3);
  EXPECT_NEAR(pinX(), MiddleOf({0, 0}).x, 1);
  driver.Move(1, Column(5));
  driver.Wait(0.02);
  EXPECT_NEAR(pinX(), MiddleOf({5, 0}).x, 1);
}

TEST_F(Connect4Test, TwoPeopleTakeTurnsAndBeginAnew) {
  Begin("");
  Game().SetVsAi(false);
  for (int column : {3, 3, 4}) {
    driver.Tap(Column(column));
    driver.Wait(1.5);
  }
  EXPECT_EQ(Game()._board.ToString(), Board("|||rb|r").ToString());
  Game().ResetGame();
  EXPECT_FALSE(Game().GameHasDoneSomething());
  driver.Tap(Column(0));
  driver.Wait(1.5);
  EXPECT_EQ(Game()._board.ToString(), Board("r").ToString());
}

TEST_F(Connect4Test, ThePlayerWins) {
  Begin("rrr|bbb");
  driver.Tap(Column(0));
  driver.Expect("You win!");
  // The computer doesn't answer a winning move.
  EXPECT_EQ(Game().pins->ChildCount(), 1);
  driver.Expect("Cards");
}

TEST_F(Connect4Test, TheComputerWins) {
  Begin("rr|bbb|r");
  driver.Tap(Column(6));
  WaitForComputer();
  driver.Expect("You lose");
}

TEST_F(Connect4Test, AFullBoardIsADraw) {
  // Only two cells are left, both in column 6, so the computer's answer is forced as well.
  Begin("rbrbrb|rbrbrb|brbrbr|brbrbr|rbrbrb|rbrbrb|brbr");
  driver.Tap(Column(6));
  WaitForComputer();
  driver.Expect("It's a draw!");
  EXPECT_FALSE(driver.Sees("Your turn"));
  driver.Expect("Cards");
}

TEST_F(Connect4Test, TheQuestionWhetherToLeaveTakesTheHeldPinAndCoversTheBoard) {
  Begin("");
  driver.Tap(Column(0));
  WaitForComputer();
  driver.Press(1, Column(5));
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  driver.Release(1);
  driver.Tap(Column(0));
  // These are the first pin and the computer's answer; neither the release nor the later tap has
  // added one.
  EXPECT_EQ(Game().pins->ChildCount(), 2);
}

TEST_F(Connect4Test, TheGameCanBeLeftWhileTheComputerSearches) {
  Begin("", Difficulty::Hard);
  driver.Tap(Column(3));
  driver.Tap("Close");
  driver.Tap("Leave");
  driver.Expect("Cards");
}

}  // namespace
}  // namespace Connect4
