/*
 * Tests the rules of 2248 without a screen. Small boards written as rows check single steps:
 * joining, merging, refilling, the rising minimum and the end of a game. A longer test then plays
 * whole games in the order that the class asks for, which is merge, refill, check for a new
 * highest number, remove and refill again. The last tests fix the stored form and the saves that
 * must be refused. Random numbers have fixed seeds, so a failure can be repeated.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "Games/Separate/2248/Z248Game.h"

namespace Z248 {
namespace {

using testing::ElementsAre;
using Chain = std::vector<Vec2Int>;

// A board of three columns, the top row first.
Z248Game Game(std::vector<std::vector<double>> rows) {
  // A 0 in the rows leaves its place empty. The rows must form a valid save, because the result of
  // Resume is used without a check.
  StateForDiff state;
  state.gameIsFinished = false;
  for (int y = 0; y < int(rows.size()); ++y) {
    for (int x = 0; x < 3; ++x) {
      if (rows[y][x] != 0) state.blocks.push_back({rows[y][x], x, y});
    }
  }
  return *Z248Game::Resume(state, {.rows = int(rows.size()), .columns = 3});
}

TEST(Z248Game, ChainsBeginWithAPairAndMayThenDouble) {
  Z248Game game = Game({{2, 2, 4}, {8, 4, 8}, {2, 16, 2}});
  EXPECT_TRUE(game.CanJoin({}, {0, 0}));
  EXPECT_TRUE(game.CanJoin({{0, 0}}, {1, 0}));
  EXPECT_FALSE(game.CanJoin({{0, 0}}, {1, 1})) << "a double comes too early";
  // The value would fit, as both are 2, but two rows lie between them.
  EXPECT_FALSE(game.CanJoin({{0, 0}}, {0, 2})) << "too far away";
  Chain chain{{0, 0}, {1, 0}};
  EXPECT_EQ(game.GetNewTileValue(chain), 4);
  EXPECT_TRUE(game.CanJoin(chain, {2, 0}));
  EXPECT_TRUE(game.CanJoin(chain, {1, 1}));
  EXPECT_FALSE(game.CanJoin(chain, {0, 0})) << "is in the chain";
  EXPECT_FALSE(game.CanJoin(chain, {2, 1})) << "four times as much";
  chain.insert(chain.end(), {{2, 0}, {1, 1}});
  // 2 + 2 + 4 + 4 = 12 is no power of two, so the block becomes 16. The score grows by the same
  // 16, not by the sum.
  EXPECT_EQ(game.GetNewTileValue(chain), 16);
  EXPECT_EQ(game.Merge(chain), (BlockInf{16, 1, 1}));
  EXPECT_EQ(game.Score(), 16);
  EXPECT_EQ(game.Blocks().Get(0, 0), 0);
}

TEST(Z248Game, BlocksFallAndNewOnesFollow) {
  Z248Game game = Game({{2, 0, 4}, {0, 0, 0}, {8, 0, 0}});
  Random random(1);
  Refill refill = game.RefillBoard(random);
  using Fall = Refill::Fall;
  // The 8 already lies at the bottom and is not listed. Column 0 gets one new block, column 1
  // three and column 2 two, so index 1 is the bottom of column 1 and index 3 its top.
  EXPECT_THAT(refill.falls, ElementsAre(Fall{0, 0, 1}, Fall{2, 0, 2}));
  ASSERT_EQ(refill.newBlocks.size(), 6u);
  EXPECT_EQ(refill.newBlocks[1].y, 2);
  EXPECT_EQ(refill.newBlocks[3].y, 0);
  EXPECT_EQ(game.Blocks().Get(0, 1), 2);
  for (const BlockInf& block : refill.newBlocks) EXPECT_EQ(game.Blocks().Get(block.x, block.y), block.value);
}

TEST(Z248Game, TheMinimumRisesWithTheHighestBlock) {
  for (auto [high, minimum] : {std::pair(2048.0, 2.0),
                               {4096, 4},
                               {16384, 4},
                               {32768, 8},
                               {131072, 16},
                               {262144, 32},
                               {524288, 64},
                               {1048576, 64},
                               {2097152, 128},
                               {4194304, 256}}) {
    // The old minimum is 2 in every case, so the result may skip several steps at once, as from 2
    // to 256. Not every new highest number raises it: 16384 still gives 4, like 4096.
    EXPECT_EQ(MinimumFor(high, 2), minimum) << high;
  }
  Z248Game game = Game({{2048, 2048, 2}, {2, 4, 8}});
  game.Merge({{0, 0}, {1, 0}});
  auto newHigh = game.CheckForNewHigh();
  ASSERT_TRUE(newHigh);
  EXPECT_EQ(newHigh->block, (BlockInf{4096, 1, 0}));
  EXPECT_TRUE(newHigh->minimumRose);
  EXPECT_THAT(game.RemoveBlocksBelowMinimum(), ElementsAre(BlockInf{2, 2, 0}, BlockInf{2, 0, 1}));
  // The 4096 has been reported once and is no longer new, though it is still on the board.
  EXPECT_FALSE(game.CheckForNewHigh());

  game = Game({{256, 512, 1024}});
  game.MultiplyAllBlocksBy(64);
  EXPECT_EQ(game.CheckForNewHigh()->block, (BlockInf{65536, 2, 0})) << "of several new highs the highest counts";
}

TEST(Z248Game, ItIsNotOverWhileSmallBlocksAreAboutToGo) {
  Random random(1);
  for (double smallest : {2, 4}) {
    Z248Game game = Game({{2048, 2048, smallest}, {256, 512, 1024}});
    // The board is still full, so this adds nothing, but a resumed game needs a refill before it
    // goes on.
    game.RefillBoard(random);
    game.Merge({{0, 0}, {1, 0}});
    // The merge leaves only the top left corner empty, so the first new block is the one there.
    // Its neighbours are 4096, 256 and 512.
    double added = game.RefillBoard(random).newBlocks[0].value;
    ASSERT_TRUE(added > 2 && added < 256) << "it has no equal neighbour and stays";
    // Called before CheckForNewHigh, so it must look ahead: 4096 will raise the minimum to 4. A 2
    // will then go and make room, whereas a 4 stays and nothing can be joined.
    EXPECT_EQ(game.AreWeStuck(), smallest == 4);
    game.CheckForNewHigh();
    EXPECT_EQ(game.ToState().gameIsFinished, smallest == 4);
  }
}

// Returns a chain that can't be continued, or an empty one if no blocks can be joined.
Chain AnyChain(const Z248Game& game) {
  for (auto [value, x, y] : game.Blocks()) {
    Chain chain{{x, y}};
    for (bool grows = true; grows;) {
      grows = false;
      // Takes the first neighbour that fits and then starts again from the new end, since these
      // neighbours belong to the old one. It comes to an end because CanJoin refuses blocks that
      // are already in the chain.
      for (auto next : game.Blocks().AllNeighbours(chain.back())) {
        if (!game.CanJoin(chain, {next.x, next.y})) continue;
        chain.push_back({next.x, next.y});
        grows = true;
        break;
      }
    }
    if (chain.size() > 1) return chain;
  }
  return {};
}

TEST(Z248Game, WholeGamesKeepTheBoardFullAndComeBackWhenSaved) {
  Random random(5);
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    for (int round = 0; round < 30; ++round) {
      Settings settings = GetSettings(difficulty);
      Z248Game game(settings);
      game.RefillBoard(random);
      for (int move = 0; !game.AreWeStuck() && move < 3000; ++move) {
        std::string text = ToJson(game.ToState());
        auto resumed = Z248Game::Resume(FromJson<StateForDiff>(text), settings);
        ASSERT_TRUE(resumed) << text;
        EXPECT_EQ(resumed->Blocks(), game.Blocks());
        EXPECT_EQ(ToJson(resumed->ToState()), text);

        // Merge needs two blocks or more. AnyChain finds them because the game is not stuck and
        // blocks below the minimum have already been removed.
        game.Merge(AnyChain(game));
        EXPECT_FALSE(game.ToState().gameIsFinished) << "the refill is still to come";
        game.RefillBoard(random);
        auto newHigh = game.CheckForNewHigh();
        if (newHigh && newHigh->minimumRose) {
          game.RemoveBlocksBelowMinimum();
          game.RefillBoard(random);
        }
        // An empty place has the value 0, so this also shows that the board is full.
        EXPECT_TRUE(std::ranges::all_of(game.Blocks(), [&](auto b) { return b.cell >= game.MinBlockNumber(); }));
      }
      EXPECT_EQ(game.ToState().gameIsFinished, game.AreWeStuck());
    }
  }
}

// Players have saved games in this form.
TEST(Z248Game, StoredFormStays) {
  // Numbers held as double are written with ".0", places as plain integers. A renamed or reordered
  // member would change the text and fail here.
  StateForDiff state{1234, {{1 << 20, 0, 3}, {8, 4, 1}}, 4, false};
  std::string text = R"({"score":1234.0,"blocks":[{"value":1048576.0,"x":0,"y":3},{"value":8.0,"x":4,"y":1}],)"
                     R"("minBlockNumber":4.0,"gameIsFinished":false})";
  EXPECT_EQ(ToJson(state), text);
  EXPECT_EQ(ToJson(FromJson<StateForDiff>(text)), text);
}

TEST(Z248Game, SavedGamesThatDontFitAreDropped) {
  Settings settings = GetSettings(Difficulty::Hard);
  // A default state counts as finished, so there is nothing to resume.
  EXPECT_FALSE(Z248Game::Resume({}, settings));
  for (std::vector<BlockInf> blocks :
       {std::vector<BlockInf>{}, {{2, 5, 0}}, {{2, 0, -1}}, {{3, 0, 0}}, {{-2, 0, 0}}, {{2, 1, 1}, {4, 1, 1}}}) {
    // In turn: no blocks, a column beyond the last one (4), a negative row, a number that is no
    // power of two, a negative number, and two blocks in one place.
    EXPECT_FALSE(Z248Game::Resume({.blocks = blocks, .gameIsFinished = false}, settings));
  }
}

}  // namespace
}  // namespace Z248
