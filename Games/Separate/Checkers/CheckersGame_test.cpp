/*
 * Checks the rules of checkers on CheckersGame alone, then plays the scene through taps and
 * simulated time. The plain tests call Play and compare the lists of movable pieces and target
 * squares. The scene tests put a position into the controller's template, open the scene, tap
 * squares by name and read the controller's game back. Square names map to zero-based columns and
 * rows, so c3 is {2, 2}. Several waits are tuned to the delays in ControllerDama.cpp and must
 * change with them.
 */
#include "Games/Separate/Checkers/CheckersGame.h"
#include "Games/Separate/Checkers/Game.h"

#include <gmock/gmock.h>

#include "Games/Separate/Checkers/ControllerDama.h"
#include "shell/playtest/BoardTest.h"

namespace Dama {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The man on b6 must capture, is crowned by that, and must go on backwards.
constexpr auto CHAIN = R"(........
                          ..b.b...
                          .w......
                          ........
                          ........
                          ........
                          ........
                          w.......)";

// A whole chain counts as one move.
int CountGames(const CheckersGame& game, int turns) {
  if (turns == 0) return 1;
  int count = 0;
  for (Vec2Int from : game.ListaPezziEligible()) {
    for (Vec2Int to : game.PrendiCaselleInCuiPuoMuoversi(from)) {
      CheckersGame next = game;
      next.Play({from, to});
      // A jump that leaves a chain open keeps the turn count, so a double capture uses up one turn
      // although Play runs twice.
      count += CountGames(next, next.Chain() ? turns : turns - 1);
    }
  }
  return count;
}

TEST(CheckersGame, HasTheKnownNumberOfOpenings) { EXPECT_EQ(CountGames(CheckersGame(), 5), 7361); }

TEST(CheckersGame, AManThatIsCrownedInAChainGoesOnAsAKing) {
  CheckersGame game{CheckersEngine(CHAIN)};
  EXPECT_THAT(game.ListaPezziEligible(), ElementsAre(Vec2Int{1, 5}));
  game.Play({{1, 5}, {3, 7}});
  EXPECT_EQ(game.PlayerToMove(), CheckersGame::RED);
  EXPECT_THAT(game.PrendiCaselleInCuiPuoMuoversi({3, 7}), ElementsAre(Vec2Int{5, 5}));
  // The second jump takes the last blue piece, so it is Blue's turn with nothing to move, which is
  // how a lost game shows.
  game.Play({{3, 7}, {5, 5}});
  EXPECT_EQ(game.PlayerToMove(), CheckersGame::BLUE);
  EXPECT_THAT(game.ListaPezziEligible(), IsEmpty());
}

TEST(CheckersGame, TheComputerKeepsTheRulesAndWinsMoreOftenWhenItThinks) {
  Random random(1);
  auto countWins = [&](float cleverness) {
    int wins = 0;
    for (int round = 0; round < 30; ++round) {
      CheckersGame game;
      for (int moves = 0; moves < 200 && !game.ListaPezziEligible().empty(); ++moves) {
        bool isBlue = game.PlayerToMove() == CheckersGame::BLUE;
        // Only Blue gets the cleverness under test; Red always plays with 0 and serves as the
        // yardstick.
        Move move = game.ChooseComputerMove({.cleverness = isBlue ? cleverness : 0}, random);
        EXPECT_THAT(game.PrendiCaselleInCuiPuoMuoversi(move.from), testing::Contains(move.to));
        game.Play(move);
      }
      // Blue has won if Red is to move and has no piece that can. A game cut off after 200 moves
      // counts as no win.
      wins += game.ListaPezziEligible().empty() && game.PlayerToMove() == CheckersGame::RED;
    }
    return wins;
  };
  EXPECT_GT(countWins(1), countWins(0) + 5);
}

TEST(CheckersGame, ClevernessFollowsDifficultyAndVariants) {
  EXPECT_EQ(GetCleverness(Difficulty::Easy, {5, 5, 7, 7}), 0);
  EXPECT_EQ(GetCleverness(Difficulty::Medium, {}), 0.5f);
  // The outer braces are needed when the first variant is empty, as a leading {} would otherwise
  // initialize the whole inner array.
  EXPECT_EQ(GetCleverness(Difficulty::Medium, {{{}, {}, 7, {}}}), 0.7f);
  // For Medium the first variant outranks the third: 7 alone gives 0.7, but with 1 in front the
  // result is 0.15.
  EXPECT_EQ(GetCleverness(Difficulty::Medium, {1, {}, 7, {}}), 0.15f);
  EXPECT_EQ(GetCleverness(Difficulty::Hard, {}), 0.925f);
  EXPECT_EQ(GetCleverness(Difficulty::Hard, {{{}, 0, {}, {}}}), 0.7f);
  EXPECT_EQ(GetCleverness(Difficulty::Hard, {{{}, 0, {}, 7}}), 0.995f);
}

class CheckersTest : public BoardTest {
 protected:
  void Begin(const CheckersGame& game) {
    StartToMenu({Describe()});
    // The position must be in the template before the scene opens, because the controller creates
    // its pieces from it in Initialize.
    Templates::Find("Checkers")->Get<ControllerDama>()->game = game;
    Open("Checkers", Difficulty::Hard);
  }
  static const CheckersGame& Game() { return Find<ControllerDama>().game; }
};

TEST_F(CheckersTest, ThePlayerIsToldToCaptureAndToGoOnAndThenWins) {
  Begin(CheckersGame(CheckersEngine(CHAIN)));
  Tap("a1");
  driver.Expect("so you have to capture it!");
  // Outlasts the hint, which is set to five seconds.
  driver.Wait(6);
  auto countCrowns = [] {
    auto isKing = [](const PezzoDama* piece) { return piece->sprite->picture == Find<ControllerDama>().king; };
    return std::ranges::count_if(World::Get().FindAll<PezzoDama>(), isKing);
  };
  Tap("b6 d8");
  EXPECT_EQ(countCrowns(), 0) << "it is still on its way";
  driver.Expect("It's still your move");
  EXPECT_EQ(countCrowns(), 1);
  // No tap on d8 is needed, as the controller keeps the capturing piece selected during a chain.
  Tap("f6");
  driver.Expect("You win!");
  driver.Expect("Cards");
}

TEST_F(CheckersTest, AWholeGameEndsWithTheComputersWin) {
  Begin(CheckersGame());
  // The player moves at random, as a king that always steps back and forth in its corner would never be caught.
  Random random(1);
  for (int moves = 0; moves < 500 && !Game().ListaPezziEligible().empty(); ++moves) {
    Move move = Game().ChooseComputerMove({.cleverness = 0}, random);
    // In the middle of a chain this tap moves nothing, but the piece is already selected, so the
    // next tap still plays the move.
    Tap(move.from);
    Tap(move.to);
    while (!Find<ControllerDama>().canTap() && !Game().ListaPezziEligible().empty()) driver.Wait(0.5);
  }
  driver.Expect("You lose");
}

TEST_F(CheckersTest, ASlideIsNoMove) {
  Begin(CheckersGame());
  Drag("c3", "d4");
  DragAndPutAside("c3", "d4");
  EXPECT_EQ(Game().Board().Get(2, 2).player, CheckersGame::RED);
  Tap("c3");
  // The slide starts on e3, a piece other than the selected c3, so it selects e3 instead of moving
  // c3 to d4.
  Drag("e3", "d4");
  EXPECT_EQ(Game().Board().Get(2, 2).player, CheckersGame::RED) << "it was meant for another piece";
  Tap("f4");
  EXPECT_EQ(Game().Board().Get(5, 3).player, CheckersGame::RED) << "which is the chosen one now";
}

TEST_F(CheckersTest, TheNextMoveMayComeAsSoonAsTheComputersPieceRests) {
  Begin(CheckersGame(CheckersEngine(R"(.b......
                                       ........
                                       ........
                                       ........
                                       ........
                                       ........
                                       ........
                                       w...w...)")));
  Tap("a1 b2");
  while (Game().PlayerToMove() == CheckersGame::BLUE) driver.Wait(0);
  // Comes right after the computer's move, while its piece is still sliding, so the tap doesn't
  // start the turn early.
  Tap("e1 f2");
  driver.Wait(1);
  EXPECT_EQ(Game().Board().Get(4, 0).player, CheckersGame::RED) << "nobody had seen the computer's move yet";
  Tap("b2 a3");
  while (Game().PlayerToMove() == CheckersGame::BLUE) driver.Wait(0);
  // Just the length of a slide, and less than the 0.8 seconds after which the turn would change by
  // itself.
  driver.Wait(0.4);
  Tap("e1 f2");
  EXPECT_EQ(Game().Board().Get(5, 1).player, CheckersGame::RED);
}

TEST_F(CheckersTest, TwoPeopleMoveInTurn) {
  Begin(CheckersGame());
  Find<ControllerDama>().isVsComputer = false;
  Tap("c3 d4");
  driver.Wait(3);
  EXPECT_EQ(Game().PlayerToMove(), CheckersGame::BLUE);
  Tap("b6 a5");
  driver.Wait(3);
  EXPECT_EQ(Game().PlayerToMove(), CheckersGame::RED);
  EXPECT_EQ(Game().Board().Get(0, 4).player, CheckersGame::BLUE);
}

TEST_F(CheckersTest, LeavingNeedsAnAnswerOnceAMoveWasMade) {
  Begin(CheckersGame());
  Tap("c3 d4");
  // Long enough for the turn to pass, which makes leaving need an answer, but too short for the
  // computer to move.
  driver.Wait(1);
  driver.Tap("Close");
  driver.Wait(3);
  EXPECT_EQ(Game().PlayerToMove(), CheckersGame::BLUE) << "the computer waits for the answer";
  Tap("a3 b4");
  EXPECT_EQ(Game().Board().Get(0, 2).player, CheckersGame::RED) << "the question covers the board";
  driver.Tap("Leave");
  driver.Expect("Cards");
}

}  // namespace
}  // namespace Dama
