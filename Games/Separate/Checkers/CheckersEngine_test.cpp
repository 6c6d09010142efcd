/*
 * Tests the move generator by counting all sequences from the starting position, and the search on
 * small boards with a known best move. The boards list row 7 first, so the last word is y = 0.
 * Where something is expected to go wrong, the number of stored log lines is checked too.
 */
#include "Games/Separate/Checkers/CheckersEngine.h"

#include <gtest/gtest.h>

#include "foundation/TestStore.h"

using namespace Dama;
using Response = CheckersEngine::Response;

namespace {

// Counts move sequences. As in published counts, a whole chain of captures is one move.
long Count(const CheckersEngine& engine, int player, int depth, std::optional<Vec2Int> from = {}) {
  // `depth` is the number of whole moves left, counting both sides.
  if (depth == 0) return 1;
  std::vector<CheckersEngine::Move> moves;
  for (int x = 0; x < 8; ++x)
    for (int y = 0; y < 8; ++y)
      if (engine.board.Get(x, y).player == player && (!from || *from == Vec2Int{x, y}))
        engine.AddMovesForSquare({x, y}, moves);
  // With `from` set, quiet moves are dropped even if no capture is left; the result is then 0,
  // which tells the caller that the chain has ended.
  bool mustCapture = from || std::ranges::any_of(moves, &CheckersEngine::Move::IsCapture);
  long count = 0;
  for (const auto& move : moves) {
    if (mustCapture && !move.IsCapture()) continue;
    CheckersEngine next = engine;
    next.DoMove(move);
    // The depth stays the same within a chain. Only when it ends does the other player get the
    // turn with one move less.
    long chains = move.IsCapture() ? Count(next, player, depth, move.to) : 0;
    count += chains > 0 ? chains : Count(next, -player, depth - 1);
  }
  return count;
}

}  // namespace

TEST(CheckersEngine, CountsOfMoveSequences) {
  CheckersEngine start(R"(
    .b.b.b.b
    b.b.b.b.
    .b.b.b.b
    ........
    ........
    w.w.w.w.
    .w.w.w.w
    w.w.w.w.)");
  // The first two are 7 and 7 * 7 = 49, as men can first meet on the third move, where captures
  // begin to limit the choice.
  long published[] = {7, 49, 302, 1469, 7361, 36768, 179740};
  for (int depth = 1; depth <= 7; ++depth) EXPECT_EQ(Count(start, 1, depth), published[depth - 1]) << depth;
}

TEST(CheckersEngine, ScoresTellWhatAMoveWins) {
  // In the third case the first capture brings 1 and the crown 1, and the new king takes the
  // second man for 1 more: 3. In the last, the man on (4, 5) takes back by landing on (2, 3), the
  // square the capture has just emptied, so 1 - 1 = 0.
  struct {
    const char* what;
    const char* board;
    CheckersEngine::Move best;
    int score;
    std::size_t equallyGood;
  } positions[] = {
      {"two men in a chain, nothing in return",
       "........ ........ ........ ....b... ........ ..b..... .w...... w.......",
       {{1, 1}, {3, 3}},
       2,
       1},
      {"a king counts double",
       "........ ........ ........ ........ ........ ..B..... .w...... ........",
       {{1, 1}, {3, 3}},
       2,
       1},
      {"crowned by the capture, and on as a king",
       "........ ..b.b... .w...... ........ ........ ........ ........ ........",
       {{1, 5}, {3, 7}},
       3,
       1},
      {"a capture that is answered by one",
       "........ .....b.. ....b... ........ ..b..... .w...... ........ ........",
       {{1, 2}, {3, 4}},
       0,
       1},
  };
  for (const auto& [what, board, best, score, equallyGood] : positions) {
    auto moves = CheckersEngine(board).GetBestMovesForPlayer(1, Response::FactoredIn);
    // Asserted rather than expected, because the lines below read the first element.
    ASSERT_EQ(moves.size(), equallyGood) << what;
    EXPECT_EQ(moves[0].move, best) << what;
    EXPECT_EQ(moves[0].score, score) << what;
  }
}

TEST(CheckersEngine, WithoutMovesThereIsNone) {
  TestStore store;
  Random random(1);
  // The man of player -1 already stands on y = 0 and has no row below it to move to.
  CheckersEngine blocked("........ ........ ........ ........ ........ ..w..... .w...... b.......");
  EXPECT_FALSE(blocked.GetGoodMoveForPlayer(-1, {}, random));
  EXPECT_EQ(store.lines.size(), 1u);
  EXPECT_FALSE(CheckersEngine().GetGoodMoveForPlayer(1, {}, random));
  std::vector<CheckersEngine::Move> moves;
  blocked.AddMovesForSquare({4, 4}, moves);
  EXPECT_TRUE(moves.empty()) << "nobody stands there";
  EXPECT_TRUE(CheckersEngine("........ ........ ........ ........ ........ ........ ........").ToString() ==
              CheckersEngine().ToString());
  // Two warnings about missing moves and one complaint about the seven lines.
  EXPECT_EQ(store.lines.size(), 3u) << "a line is missing";
}

TEST(CheckersEngine, GoesOnWithTheCapturingPieceOnly) {
  Random random(1);
  // Both men of player 1 can capture, so the starting square shows whether the chain is respected.
  // The choice is random, hence the repetitions.
  CheckersEngine engine("........ ........ ...b.b.. ....w... ........ ..b..... .w...... ........");
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(engine.GetGoodMoveForPlayer(1, Vec2Int{1, 1}, random)->from, (Vec2Int{1, 1}));
    EXPECT_EQ(engine.GetGoodMoveForPlayer(1, Vec2Int{4, 4}, random)->from, (Vec2Int{4, 4}));
  }
}
