/*
 * Checks the 2048 rules on bare boards through Z048GameLogic, and then in whole games through
 * Z048Game. The game tests build on the logic tests: random play compares each move of a game with
 * what a separate logic object makes of the same board. The random generators start from fixed
 * numbers, so that a failure can be repeated. The last tests turn games into JSON and back, and
 * pin down which states are refused and what the stored text looks like.
 */
#include <gmock/gmock.h>

#include <map>

#include "Games/Separate/2048/Z048Game.h"

namespace Z048 {
namespace {

// Boards are indexed as [y][x]. As UP is +1, row 0 is the bottom row, and a move by {0, -1}
// gathers the tiles at y = 0.
constexpr Vec2Int UP{0, 1}, RIGHT{1, 0}, LEFT{-1, 0};
// Full, and no two neighbours are equal, so no move is possible.
constexpr Board STUCK{{{2, 4, 2, 4}, {4, 2, 4, 2}, {2, 4, 2, 4}, {4, 2, 4, 2}}};

// Merging starts at the wall that the tiles move to, and a merged tile doesn't merge again in the
// same move. So {8, 4, 4, 4} to the right joins the last two into 8 and leaves {0, 8, 4, 8}, which
// earns 8 points.
TEST(Z048Logic, TilesMergeOnceFromTheWall) {
  struct Case {
    std::array<int, 4> before;
    Vec2Int dir;
    std::array<int, 4> after;
    MoveResult result;
  };
  for (const Case& c : {
           Case{{2, 2, 4, 0}, LEFT, {4, 4, 0, 0}, {true, 4}},
           Case{{2, 2, 2, 2}, LEFT, {4, 4, 0, 0}, {true, 8}},
           Case{{4, 0, 4, 8}, RIGHT, {0, 0, 8, 8}, {true, 8}},
           Case{{8, 4, 4, 4}, RIGHT, {0, 8, 4, 8}, {true, 8}},
           Case{{0, 2, 0, 2}, LEFT, {4, 0, 0, 0}, {true, 4}},
           Case{{2, 4, 8, 16}, LEFT, {2, 4, 8, 16}, {false, 0}},
           Case{{2, 2, 0, 0}, {0, 0}, {2, 2, 0, 0}, {false, 0}},
       }) {
    Z048GameLogic row(Board{c.before});
    EXPECT_EQ(row.DoMove(c.dir), c.result);
    EXPECT_EQ(row.Values()[0], c.after);
    // The same case again, turned into a column. Swapping x and y of the direction turns LEFT into
    // {0, -1}.
    Board column{};
    for (int y = 0; y < 4; ++y) column[y][2] = c.before[y];
    Z048GameLogic logic(column);
    EXPECT_EQ(logic.DoMove({c.dir.y, c.dir.x}), c.result);
    for (int y = 0; y < 4; ++y) EXPECT_EQ(logic.Values()[y][2], c.after[y]);
  }
}

TEST(Z048Logic, QualityOfKnownBoards) {
  EXPECT_EQ(Z048GameLogic().CalcGridQuality(), 608);
  EXPECT_EQ(Z048GameLogic(Board{{{2}}}).CalcGridQuality(), 588);
  EXPECT_EQ(Z048GameLogic(STUCK).CalcGridQuality(), 176);
  EXPECT_FALSE(Z048GameLogic(STUCK).IsAnyMovePossible());
  Board pair = STUCK;
  // The corner now equals both of its neighbours, so that a full board still allows a move.
  pair[3][3] = 4;
  EXPECT_TRUE(Z048GameLogic(pair).IsAnyMovePossible());
  EXPECT_EQ(Z048GameLogic(Board{{{2}, {}, {}, {0, 0, 0, 4}}}).ToString(), "{2,0,0,0},{0,0,0,0},{0,0,0,0},{0,0,0,4}");
}

TEST(Z048Logic, NewTilesHelpOrHurt) {
  Board board{{{64, 32, 16, 8}, {2, 4, 0, 0}, {0, 0, 0, 0}, {2, 0, 0, 0}}};
  Random random(1);
  std::map<Difficulty, double> quality;
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    auto settings = NewTileSettings::For(difficulty, DifficultyAggressiveness::High);
    for (int i = 0; i < 400; ++i) {
      // A fresh copy each time, as PlaceTile changes the logic. Each difficulty adds up 400 tiles
      // on the same board, so the sums compare like averages.
      Z048GameLogic logic(board);
      NewTileInf tile = logic.PickNewTile(settings, random);
      ASSERT_EQ(board[tile.Y][tile.X], 0);
      ASSERT_TRUE(tile.V == 2 || tile.V == 4);
      logic.PlaceTile(tile);
      quality[difficulty] += logic.CalcGridQualityWithLookAhead();
    }
  }
  EXPECT_GT(quality[Difficulty::Easy], quality[Difficulty::Medium] * 1.01);
  EXPECT_GT(quality[Difficulty::Medium], quality[Difficulty::Hard] * 1.01);

  // With only two empty cells, the choice isn't random.
  Board full = STUCK;
  full[0][0] = full[3][3] = 0;
  NewTileSettings always{.difficulty = Difficulty::Easy, .justRandomProb = 0, .doubleLookahead = false};
  NewTileInf best = Z048GameLogic(full).PickNewTile(always, random);
  always.difficulty = Difficulty::Hard;
  NewTileInf worst = Z048GameLogic(full).PickNewTile(always, random);
  EXPECT_GE(best.Desirability, worst.Desirability);
  // The free cells are (0, 0) and (3, 3), so comparing X is enough to see that the two
  // difficulties chose different ones.
  EXPECT_NE(best.X, worst.X);
}

TEST(Z048Game, MovesFollowTheRulesAndCanBeUndone) {
  Random random(11);
  for (int round = 0; round < 30; ++round) {
    Z048Game game({.difficulty = Difficulty::Medium}, random);
    ASSERT_EQ(game.Blocks().size(), 2u);
    game.numUndosRemaining = 1;
    while (!game.IsOver()) {
      Vec2Int direction = allDirections[random.Below(4)];
      std::vector<BlockInf> before = game.Blocks();
      std::int64_t score = game.Score();
      // Must be taken before the shift, as it has to start from the old board.
      Z048GameLogic expected = game.CreateGameLogic();
      MoveResult result = expected.DoMove(direction);
      auto move = game.Shift(direction, random);
      ASSERT_EQ(move.has_value(), result.moved);
      if (!move) continue;
      ASSERT_EQ(move->points, result.points);
      ASSERT_EQ(game.Score(), score + result.points);
      // The logic doesn't know which tile the game has added, so it is told before the boards are
      // compared.
      for (const BlockInf& block : move->spawned) expected.PlaceTile({block.x, block.y, block.value});
      ASSERT_EQ(game.CreateGameLogic(), expected);
      if (random.Below(10) > 0) continue;
      game.Undo();
      EXPECT_FALSE(game.CanUndo());
      EXPECT_EQ(game.Blocks(), before);
      EXPECT_EQ(game.Score(), score);
    }
    EXPECT_TRUE(game.ToState().gameIsFinished);
  }
}

TEST(Z048Game, AMoveTellsWhatToShow) {
  StateForDiff state{.score = 10, .blocks = {{2, 0, 0}, {2, 1, 0}, {8, 3, 1}}, .gameIsFinished = false};
  state.previousHigh = 2;
  Random random(1);
  auto game = Z048Game::Resume(state, {});
  auto move = game->Shift(RIGHT, random);
  using Slide = Move::Slide;
  // The tile nearest to the wall comes first. Both 2s end at x = 3, and the flag marks the second
  // one, which merges into the first.
  EXPECT_THAT(move->slides, testing::ElementsAre(Slide{{1, 0}, {3, 0}, false}, Slide{{0, 0}, {3, 0}, true}));
  EXPECT_THAT(move->merged, testing::ElementsAre(BlockInf{4, 3, 0}));
  // The 8 hasn't moved, but it is above the stored previousHigh of 2. The merged 4 is too, but
  // only the highest block is told.
  EXPECT_EQ(move->newHigh, (BlockInf{8, 3, 1}));
}

TEST(Z048Game, ComesBackAsItWasSaved) {
  Random random(2);
  Z048Game game(NewTileSettings::For(Difficulty::Easy, DifficultyAggressiveness::Normal), random);
  game.Shift(UP, random);
  std::string text = ToJson(game.ToState());
  auto resumed = Z048Game::Resume(FromJson<StateForDiff>(text), {});
  ASSERT_TRUE(resumed);
  EXPECT_EQ(ToJson(resumed->ToState()), text);
  EXPECT_FALSE(resumed->CanUndo());

  EXPECT_FALSE(Z048Game::Resume({}, {}));
  // In order: no blocks, x outside the board, y outside it, no power of two, 262144, which is more
  // than a 4 by 4 board can reach, and two blocks in one cell.
  for (std::vector<BlockInf> blocks :
       {std::vector<BlockInf>{}, {{2, 4, 0}}, {{2, 0, -1}}, {{3, 0, 0}}, {{1 << 18, 0, 0}}, {{2, 1, 1}, {4, 1, 1}}}) {
    EXPECT_FALSE(Z048Game::Resume({.blocks = blocks, .gameIsFinished = false}, {}));
  }
}

// Players have saved games in this form.
TEST(Z048Game, StoredFormStays) {
  StateForDiff state{10, {{2, 0, 3}, {8, 3, 1}}, false, 8, 1};
  std::string text = R"({"score":10,"blocks":[{"value":2,"x":0,"y":3},{"value":8,"x":3,"y":1}],"gameIsFinished":false,)"
                     R"("previousHigh":8,"numUndosRemaining":1})";
  EXPECT_EQ(ToJson(state), text);
  EXPECT_EQ(ToJson(FromJson<StateForDiff>(text)), text);
}

}  // namespace
}  // namespace Z048
