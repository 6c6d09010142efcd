/*
 * Checks the rules on bare boards, then the computer's choices, and finally games played through
 * the user interface. The helpers draw lines by number, and several tests share the position from
 * Corridor, which has boxes with one, two and three drawn sides. The fixture opens the game from
 * the menu, taps at the places of its line images and reads the controller's state.
 */
#include <gmock/gmock.h>

#include "Games/Separate/DotsAndBoxes/DotsBoxesController.h"
#include "Games/Separate/DotsAndBoxes/Game.h"
#include "shell/playtest/GameTest.h"

namespace DotsBoxes {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The first of the six vertical lines in the top row of boxes.
constexpr int UP = DotsBoard::LEVEL_LINES;

DotsBoard Board(std::initializer_list<int> lines) {
  DotsBoard board;
  for (int line : lines) board.Draw(line);
  return board;
}

// The first three boxes form a corridor that is closed on the left. The last box of the board has three drawn sides.
DotsBoard Corridor() { return Board({0, 1, 2, 5, 6, 7, UP, 24, 29, DotsBoard::LINES - 1}); }

// Collects the boxes chosen in 500 tries. The fixed seed makes the result repeatable, and so many
// tries make it very unlikely that a possible box is missed.
std::set<int> Choices(const DotsBoard& board, DotsBoxesCPU computer) {
  Random random(1);
  std::set<int> boxes;
  for (int i = 0; i < 500; ++i) boxes.insert(computer.ExecuteTurnSequence(board, random));
  return boxes;
}

TEST(DotsBoard, ALineClosesUpToTwoBoxesOnce) {
  DotsBoard board = Board({0, 1, 5, 6, UP});
  // Box 1 now has three sides, as box 0 already had, so the line between them closes both.
  EXPECT_THAT(board.Draw(UP + 2), IsEmpty());
  EXPECT_THAT(board.Draw(UP + 1), ElementsAre(0, 1));
  EXPECT_THAT(board.Draw(UP + 1), IsEmpty());
}

TEST(DotsBoard, AChainRunsAlongACorridorAndLeavesFarBoxesAlone) {
  DotsBoard board = Corridor();
  EXPECT_THAT(board.Draw(UP + 1), ElementsAre(0));
  // UP + 2 closes box 1, and UP + 3 closes box 2. Box 3 then has only its left side, so the chain
  // stops, and box 24 is left alone although it lacks just one line.
  EXPECT_THAT(board.ChainAfter(UP + 1), ElementsAre(UP + 2, UP + 3));
}

TEST(DotsBoxesCPU, ClosesBoxesAndShunsThirdSidesByItsChances) {
  EXPECT_THAT(Choices(Corridor(), {1, 0}), ElementsAre(0, 24));
  EXPECT_THAT(Choices(Corridor(), {0, 0}), ElementsAre(1, 2));
  EXPECT_THAT(Choices(Corridor(), {0, 1}),
              testing::AllOf(testing::SizeIs(21), testing::Each(testing::Not(testing::AnyOf(0, 1, 2, 24)))));

  DotsBoard late;
  for (int line = 0; line < DotsBoard::LINES; ++line) {
    // The two free lines are both at the edge and belong to box 0 alone, so even a computer that
    // avoids boxes with two drawn sides must choose it.
    if (line != 0 && line != UP) late.Draw(line);
  }
  EXPECT_THAT(Choices(late, {1, 1}), ElementsAre(0));
}

class DotsBoxesTest : public GameTest {
 protected:
  void Begin(Difficulty difficulty) {
    StartToMenu({Describe()});
    Open("DotsAndBoxes", difficulty);
  }
  static DotsBoxesController& Game() { return Find<DotsBoxesController>(); }
  static Vec2 Line(int line) { return Seen(Game()._lines[line]->Object().Position()); }

  void PlayToTheEnd(const std::function<int()>& chooseLine) {
    while (!Game().board.IsFull()) {
      int line = chooseLine();
      driver.Tap(Line(line));
      ASSERT_TRUE(Game().board.IsCompleted(line));
      // Waits for the chain and the computer's answer, at most 200 times 0.25 s, or 50 s a move.
      for (int waits = 0; !Game().canTap() && !Game().board.IsFull(); ++waits) {
        ASSERT_LT(waits, 200);
        driver.Skip(0.25);
      }
    }
  }
};

TEST_F(DotsBoxesTest, TheLineUnderTheEndOfATouchIsDrawn) {
  Begin(Difficulty::Easy);
  driver.Press(1, Line(0));
  driver.Wait(0.2);
  Input::Get().CancelTouches();
  driver.Wait(0.2);
  EXPECT_FALSE(Game().GameHasDoneSomething()) << "the system took the finger away";
  driver.Drag(Line(0), Seen(Game()._boxes[12]->Object().Position()));
  EXPECT_FALSE(Game().GameHasDoneSomething());
  EXPECT_FALSE(Game()._lines[0]->Object().IsActive());
  driver.Drag(Line(0), Line(UP + 8));
  // Taps are off since the last move, so this one must do nothing.
  driver.Tap(Line(29));
  EXPECT_TRUE(Game().board.IsCompleted(UP + 8));
  EXPECT_FALSE(Game().board.IsCompleted(0) || Game().board.IsCompleted(29));
}

TEST_F(DotsBoxesTest, ALineCanBeDrawnFromDotToDotAndNeverShrinks) {
  Begin(Difficulty::Easy);
  Vec2 toDot = (Line(1) - Line(0)) / 2;
  driver.Press(1, Line(0) - toDot);
  // Ends 0.6 pitches from the centre: outside REACH, but within the 0.65 that a highlighted line
  // allows.
  driver.Move(1, Line(0) + toDot * 1.2f, 0.3);
  driver.Release(1);
  EXPECT_TRUE(Game().board.IsCompleted(0));
  EXPECT_EQ(Game()._lines[0]->Object().LocalScale().x, 1);
}

TEST_F(DotsBoxesTest, WhoClosesABoxGetsTheChainAndDrawsAgain) {
  Begin(Difficulty::Hard);
  Game().board = Corridor();
  // The tap closes one box and the chain two more, which makes three points.
  driver.Tap(Line(UP + 1));
  driver.Wait(3);
  EXPECT_EQ(Game().GetPlayerScore(Player::RED), 3);
  EXPECT_EQ(Game().GetPlayerScore(Player::BLUE), 0);
  EXPECT_TRUE(Game().canTap());

  driver.Tap("Close");
  driver.Wait(1);
  driver.Tap(Line(25));
  EXPECT_FALSE(Game().board.IsCompleted(25)) << "the question covers the board";
  driver.Tap("Leave");
  driver.Expect("Cards");
}

TEST_F(DotsBoxesTest, WhoGivesAwayEveryBoxLoses) {
  Begin(Difficulty::Hard);
  Random random(1);
  // Passes over closable boxes and draws third sides, which the hard computer then uses.
  PlayToTheEnd([&] { return DotsBoxesCPU{0, 0}.SelectBoxToPlay(Game().board, random); });
  driver.Expect("You lose");
  driver.Expect("Cards");
}

TEST_F(DotsBoxesTest, WhoTakesEveryBoxBeatsTheEasyComputer) {
  Begin(Difficulty::Easy);
  Random random(1);
  PlayToTheEnd([&] { return DotsBoxesCPU{1, 1}.SelectBoxToPlay(Game().board, random); });
  driver.Expect("You win!");
}

}  // namespace
}  // namespace DotsBoxes
