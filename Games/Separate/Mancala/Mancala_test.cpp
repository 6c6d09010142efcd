/*
 * Checks the rules and the computer's choice of moves on plain boards, then plays the real game
 * through the test driver. The tests of the rules call the functions of Bot directly. Those based
 * on MancalaTest open the game from the menu, tap holes and compare the controller's board with
 * what Bot::Move predicts, so both must number the holes alike. The comparison of the difficulties
 * takes only the depth and the curves from the controller and plays its games without the screen.
 */
#include "Games/Separate/Mancala/Game.h"
#include "Games/Separate/Mancala/MancalaController.h"
#include "engine/base/Random.h"
#include "shell/playtest/GameTest.h"

namespace Mancala {
namespace {

using Bot::Board;
// RED is the player, with pits 0 to 5 and store 6. BLUE is the computer, with pits 7 to 12 and
// store 13.
constexpr Player RED = Player::RED, BLUE = Player::BLUE;

// The board has 12 * n stones: 36 for 3 in each pit, 48 for 4.
Board Opening(int n) { return {{n, n, n, n, n, n, 0, n, n, n, n, n, n, 0}}; }

TEST(MancalaRulesTest, SowsSkipsAndCaptures) {
  struct Case {
    const char* name;
    Board board;
    int pit;
    const char* after;
    Player next;
  };
  // In the lap, 13 stones from hole 0 skip store 13 and end in hole 0 itself, which is empty by
  // then. The last stone and the 2 + 1 opposite join the one already sown into the store, which
  // makes 5.
  const Case cases[] = {
      {"into the store", Opening(4), 9, "4 4 4 4 4 4 (0)\t4 4 0 5 5 5 (1)", BLUE},
      {"past the other's store",
       {{0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 8, 0}},
       12,
       "1 1 1 1 1 1 (0)\t2 0 0 0 0 0 (1)",
       RED},
      {"a lap captures", {{13, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2, 0}}, 0, "0 1 1 1 1 1 (5)\t1 1 1 1 1 0 (0)", BLUE},
      {"nothing opposite", {{1, 0, 0, 0, 0, 0, 0, 3, 0, 0, 0, 0, 0, 0}}, 0, "0 1 0 0 0 0 (0)\t3 0 0 0 0 0 (0)", BLUE},
      {"on the other side", {{0, 0, 0, 0, 2, 3, 0, 1, 0, 0, 0, 0, 0, 0}}, 5, "0 0 0 0 2 0 (1)\t2 1 0 0 0 0 (0)", BLUE},
  };
  for (const Case& c : cases) {
    Bot::Position after = Bot::Move(c.pit, OwnerOf(c.pit), c.board);
    EXPECT_EQ(after.board.ToString(), c.after) << c.name;
    EXPECT_EQ(after.toMove, c.next) << c.name;
  }
}

TEST(MancalaRulesTest, MovesAreRatedFromWorstToBest) {
  using Moves = std::vector<Bot::RatedMove>;
  // Looking one move ahead, the rating is BLUE's lead. Pit 9 gains no more than 10, 11 and 12, but
  // comes last because it earns another move.
  EXPECT_EQ(Bot::MiniMax(Opening(4), 1), (Moves{{7, 0}, {8, 0}, {10, 1}, {11, 1}, {12, 1}, {9, 1}}));
  // The stone from pit 12 ends the game, as BLUE's pits are then empty: 4 + 1 for BLUE against 1 +
  // 2 + 3 for RED.
  EXPECT_EQ(Bot::MiniMax({{2, 3, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 4}}, 5), (Moves{{12, -1}})) << "all count at the end";
  EXPECT_EQ(Bot::MiniMaxIndexes({{2, 3, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 1, 4}}).size(), 2u);

  Moves moves{{7, 0}, {8, 1}, {9, 2}};
  // The curve runs from -1, below the first move, to 2, the last one. The random number selects
  // the point on it.
  EXPECT_EQ(Bot::ChoosePit(moves, {{0, -1}, {1, 2}}, 0), 7);
  EXPECT_EQ(Bot::ChoosePit(moves, {{0, -1}, {1, 2}}, 1), 9);
}

// Moves of equal rating change places at random, but groups never mix, and the move that earns
// another turn stays last. The fixed seed makes the 100 draws repeatable.
TEST(MancalaRulesTest, ChanceDecidesBetweenMovesThatAreWorthTheSame) {
  Random random(1);
  std::vector<Bot::RatedMove> moves = Bot::MiniMax(Opening(4), 1);
  std::set<int> worst, good;
  for (int i = 0; i < 100; ++i) {
    std::vector<Bot::RatedMove> mixed = Bot::MixEqualMoves(moves, Opening(4), random);
    EXPECT_EQ(mixed[5].pit, 9) << "the only one that earns another move";
    worst.insert(mixed[0].pit);
    good.insert(mixed[4].pit);
  }
  EXPECT_EQ(worst, (std::set{7, 8}));
  EXPECT_EQ(good, (std::set{10, 11, 12}));
}

// Open must come first in each test, as it sets `game`, which the other helpers use.
class MancalaTest : public GameTest {
 protected:
  MancalaController& Open(Difficulty difficulty) {
    StartToMenu({Describe()});
    GameTest::Open("Mancala", difficulty);
    game = Find<MancalaController>();
    return *game;
  }
  void Tap(int hole) { driver.Tap(Seen(game->holes[hole]->Place())); }
  // Waits until the player may move, or the game is over.
  void AwaitTurn() {
    for (int i = 0; i < 600 && !game->canTap() && !game->gameWon(); ++i) driver.Wait(0.1);
    // A failed ASSERT only leaves this function, so callers wrap it in ASSERT_NO_FATAL_FAILURE to
    // stop as well.
    ASSERT_TRUE(game->canTap() || game->gameWon()) << game->GetBoard().ToString();
  }

  Ref<MancalaController> game;
};

TEST_F(MancalaTest, AWholeGameFollowsTheRulesAndCountsEveryStone) {
  EXPECT_EQ(Open(Difficulty::Easy).GetBoard().holes, Opening(3).holes);
  Tap(8);
  Tap(StoreOf(RED));
  ASSERT_TRUE(game->canTap()) << "neither is the player's pit";

  while (!game->gameWon()) {
    Board before = game->GetBoard();
    std::vector<int> pits = Bot::GetMoves(before, RED);
    int pit = Random::Get().Element(pits);
    Board after = Bot::Move(pit, RED, before).board;
    Tap(pit);
    // Sowing ends when the player may tap again, the turn passes to BLUE or the game is won.
    auto isSowing = [&] { return !game->canTap() && game->currentPlayer == RED && !game->gameWon(); };
    for (int i = 0; i < 200 && isSowing(); ++i) driver.Wait(0.1);
    // At the end, the stones left in the pits are moved to the stores, so the board no longer
    // equals the result of the bare move.
    if (!Bot::IsGameOver(after)) {
      ASSERT_EQ(game->GetBoard().ToString(), after.ToString());
    }
    ASSERT_NO_FATAL_FAILURE(AwaitTurn());
  }
  EXPECT_EQ(game->GetPlayerScore(RED), game->GetBoard()[StoreOf(RED)]);
  EXPECT_EQ(game->GetPlayerScore(RED) + game->GetPlayerScore(BLUE), 36);
  driver.Expect("Cards");
}

TEST_F(MancalaTest, ACrowdOfStonesMakesAHeapInItsHole) {
  Open(Difficulty::Medium);
  // Hole 7 receives 40 stones in addition to its own 4. Only pit 5 keeps its stones.
  for (int pit : {0, 1, 2, 3, 4, 8, 9, 10, 11, 12}) game->holes[pit]->GiveBallsTo(*game->holes[7]);
  driver.Wait(4);
  auto places = [&] {
    std::vector<Vec2> all;
    for (const Ref<Ball>& ball : game->holes[7]->balls) all.push_back(ball->Place());
    return all;
  };
  std::vector<Vec2> before = places();
  driver.Wait(0.5);
  std::vector<Vec2> after = places();
  for (std::size_t i = 0; i < after.size(); ++i) {
    EXPECT_LT((after[i] - before[i]).Length(), 0.001f) << "the crowd comes to rest";
    EXPECT_TRUE(game->holes[7]->myCollider2D->Contains(after[i]));
  }
  // The 4 stones go to holes 6 to 9, which leaves RED's pits empty and ends the game: 1 for RED,
  // 45 + 1 + 1 for BLUE.
  Tap(5);
  ASSERT_NO_FATAL_FAILURE(AwaitTurn());
  EXPECT_EQ(game->GetPlayerScore(RED), 1);
  EXPECT_EQ(game->GetPlayerScore(BLUE), 47);
}

TEST_F(MancalaTest, TheComputerWaitsWhileThePlayerIsAsked) {
  Open(Difficulty::Hard);
  Tap(0);
  driver.Tap("Close");
  driver.Wait(8);
  // Even after 8 seconds, only the player's move is on the board. Escape then dismisses the
  // question, and the computer can play.
  EXPECT_EQ(game->GetBoard().holes, Bot::Move(0, RED, Opening(4)).board.holes);
  driver.PressKey(Key::Escape);
  ASSERT_NO_FATAL_FAILURE(AwaitTurn());
}

// The opponent is a player who only considers the points of the next move, and whether it earns another move.
TEST_F(MancalaTest, EachDifficultyIsStrongerThanTheOneBefore) {
  constexpr int GAMES = 8;
  Open(Difficulty::Medium);
  Random random(1);
  auto greedyMove = [&](const Board& board) {
    std::vector<int> pits = Bot::GetMoves(board, RED);
    // ranges::max returns the first of several equal pits, so shuffling lets chance decide between
    // them.
    random.Shuffle(pits);
    return std::ranges::max(pits, {}, [&](int pit) {
      Bot::Position after = Bot::Move(pit, RED, board);
      return after.board[StoreOf(RED)] + (after.toMove == RED);
    });
  };
  auto leadOf = [&](Difficulty difficulty) {
    int lead = 0;
    for (int i = 0; i < GAMES; ++i) {
      Bot::Position now{Opening(difficulty == Difficulty::Easy ? 3 : 4), RED};
      while (!Bot::IsGameOver(now.board)) {
        int pit = now.toMove == RED ? greedyMove(now.board)
                                    : Bot::ChoosePit(Bot::MiniMax(now.board, game->maxDepth), game->CurveOf(difficulty),
                                                     random.Value());
        now = Bot::Move(pit, now.toMove, now.board);
      }
      lead += Bot::Score(now.board, true);
    }
    return lead;
  };
  // The three runs share one random generator, so changing their order or GAMES changes the games
  // that follow.
  int easy = leadOf(Difficulty::Easy), medium = leadOf(Difficulty::Medium), hard = leadOf(Difficulty::Hard);
  EXPECT_LT(easy, 0);
  EXPECT_LT(easy, medium);
  EXPECT_LT(medium, hard);
  EXPECT_GT(hard, 0);
}

}  // namespace
}  // namespace Mancala
