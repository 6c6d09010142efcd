/*
 * Checks the move search by its results on hand-picked positions, together with the evaluation and
 * the table of earlier results. The parallel search is held against the plain one, which runs on a
 * single thread and gives exact scores. Expected moves come from positions with a forced outcome,
 * such as a mate, a stalemate or a single legal move, so they can be worked out by hand.
 */
#include "Games/Separate/66_CHESS2/Engine/AlphaBeta2.h"

#include <gtest/gtest.h>

#include "Games/Separate/66_CHESS2/Engine/Evaluation2.h"

using namespace Chess;

TEST(Evaluation2, EachSideSeesTheSameInAMirror) {
  // Both sides get the same negative number at the start, so the value for one side isn't simply
  // that of the other with its sign changed.
  EXPECT_EQ(EvaluateFromPerspectiveOf(Board(), WHITE), -95);
  EXPECT_EQ(EvaluateFromPerspectiveOf(Board(), BLACK), -95);
  Board board("r2qk2r/ppp2p1p/2n3p1/4p3/2B1P1b1/5N2/PPP2PPP/R1BQ1RK1 w kq - 0 1");
  Board mirrored("r1bq1rk1/ppp2ppp/5n2/2b1p1B1/4P3/2N3P1/PPP2P1P/R2QK2R b KQ - 0 1");
  EXPECT_EQ(EvaluateFromPerspectiveOf(board, WHITE), EvaluateFromPerspectiveOf(mirrored, BLACK));
  EXPECT_EQ(EvaluateFromPerspectiveOf(board, BLACK), EvaluateFromPerspectiveOf(mirrored, WHITE));
  // Only a queen with two minor pieces of its own side makes it a middle game.
  EXPECT_EQ(GetGameStage(Board("q3k3/8/8/8/8/8/8/1N2KB2 w - - 0 1")), GameStage::End);
  EXPECT_EQ(GetGameStage(Board("q3k1n1/b7/8/8/8/8/8/4K3 w - - 0 1")), GameStage::Middle);
}

TEST(TranspositionTable, GivesBackOnlyWhatBelongsToThePosition) {
  TranspositionTable table;
  EXPECT_FALSE(table.Retrieve(0).IsValid());
  // A negative score and a move with all sixteen bits set would reveal fields that overlap or lose
  // their sign when stored.
  table.Add(7, {-123456, 0xFFFF, 31, TranspositionEntryData::LOWER_BOUND});
  TranspositionEntryData data = table.Retrieve(7);
  EXPECT_EQ(data.GetScore(), -123456);
  EXPECT_EQ(data.GetBestMove(), 0xFFFF);
  EXPECT_EQ(data.GetDepthSearched(), 31);
  EXPECT_EQ(data.GetEntryType(), TranspositionEntryData::LOWER_BOUND);
  // The second entry is expected to push out the first, so this key must lead to the same slot as
  // 7.
  table.Add(7 + 4'200'000, {1, 2, 3, TranspositionEntryData::EXACT_VALUE});
  EXPECT_FALSE(table.Retrieve(7).IsValid());
}

// Each half-move that a mate is further away costs one point: the mate in two after a1a6 comes two
// half-moves later than a mate in one, so it scores 100000000 - 2 = 99999998.
TEST(AlphaBeta2, FindsMates) {
  struct {
    const char* fen;
    const char* move;
    int score;
  } mates[] = {
      {"rnbqkbnr/pppp1ppp/8/4p3/6P1/5P2/PPPPP2P/RNBQKBNR b KQkq g3 0 1", "d8h4", 100000000},
      {"6k1/5ppp/8/8/8/8/8/4R1K1 w - - 0 1", "e1e8", 100000000},
      {"kbK5/pp6/1P6/8/8/8/8/R7 w - - 0 1", "a1a6", 99999998},
  };
  for (const auto& [fen, move, score] : mates) {
    AlphaBeta2::Result result = AlphaBeta2().IDASParallel(Board(fen), 0);
    EXPECT_EQ(ConvertMoveToAlgebraicNotation(result.move), move) << fen;
    EXPECT_EQ(result.score, score) << fen;
    AlphaBeta2::Choice plain = AlphaBeta2(1).IterativeDeepening(Board(fen), 4);
    EXPECT_EQ(plain.move, result.move) << fen;
    EXPECT_EQ(plain.score, score) << fen;
  }
}

TEST(AlphaBeta2, AQuietPositionIsJudgedAfterAllCaptures) {
  constexpr int FAR = 1'000'000;
  // In the first position the pawn on c7 protects d6, so taking there loses the queen and it is
  // best to take nothing. In the second, the pawn on d6 is free.
  Board guarded("4k3/2p5/3p4/8/8/8/3Q4/4K3 w - - 0 1"), free("4k3/8/3p4/8/8/8/3Q4/4K3 w - - 0 1");
  EXPECT_EQ(AlphaBeta2::Quiescence(guarded, -FAR, FAR), EvaluateForWhite(guarded)) << "the pawn costs the queen";
  EXPECT_GT(AlphaBeta2::Quiescence(free, -FAR, FAR), EvaluateForWhite(free) + 50);
}

TEST(AlphaBeta2, WeakerPlayersPickFromFurtherDown) {
  Board board("rnbqkbnr/ppp1pppp/8/3p4/4P3/8/PPPP1PPP/RNBQKBNR w KQkq - 0 1");
  AlphaBeta2 search(1);
  int best = search.IDASParallel(board, 0).score;
  int middle = search.IDASParallel(board, 128).score;
  int worst = search.IDASParallel(board, 255).score;
  EXPECT_GT(best, middle);
  EXPECT_GT(middle, worst);
  // The white king's one legal move is to take the queen on g2, so no handicap may lead to another
  // choice.
  Board forced("k7/8/8/8/8/8/6q1/7K w - - 0 1");
  for (int handicap : {0, 100, 255})
    EXPECT_EQ(ConvertMoveToAlgebraicNotation(search.IDASParallel(forced, handicap).move), "h1g2");
}

TEST(AlphaBeta2, SavesItselfByAStalemate) {
  // Searches to a fixed depth, so that the result doesn't depend on how busy the machine is.
  AlphaBeta2::Choice choice = AlphaBeta2(1).IterativeDeepening(Board("k7/8/1Q6/4q3/8/8/8/1RR4K b - - 0 1"), 4);
  // The white king has to take on h2, and then black has no move, as the queen on b6 covers a7, b7
  // and b8.
  EXPECT_EQ(ConvertMoveToAlgebraicNotation(choice.move), "e5h2");
  EXPECT_EQ(choice.score, 0);
}
