/*
 * Checks the rules of chess and the bookkeeping behind them, above all by counting move sequences
 * from known positions. Count walks through the moves on copies of the board and compares each
 * position it reaches with the one read back from its text, so a mistake in an incremental update
 * shows up where it happens. The other tests pin down what counts can't tell: exact hashes and
 * move codes, the order of events, and how damaged or impossible input is treated.
 */
#include "Games/Separate/66_CHESS2/Engine/Board.h"

#include <gmock/gmock.h>

#include "Games/Separate/66_CHESS2/Engine/Attacks.h"
#include "Games/Separate/66_CHESS2/Engine/Move.h"
#include "Games/Separate/66_CHESS2/Engine/TestingHelper.h"
#include "Games/Separate/66_CHESS2/Engine/Utility.h"
#include "Games/Separate/66_CHESS2/Engine/ZobristKeys.h"

using namespace Chess;
using testing::ElementsAre;

namespace {

const std::string START = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1";

// Counts move sequences, and checks at every position on the way that all of its parts still agree.
long Count(const Board& board, int depth) {
  long count = 0;
  for (MoveCode move : board.GenerateMoves()) {
    // Works on a copy, so that the next move of the loop starts from the same position again.
    Board next = board;
    if (!next.MakeMove(move)) {
      // A pseudo-legal move may still be refused, and must then leave no trace.
      EXPECT_EQ(next.GetBoardState(), board.GetBoardState()) << board.ToString() << " " << move;
      continue;
    }
    // The comparison includes the hash, so the one updated move by move must equal that of the
    // position read anew.
    EXPECT_EQ(Board(next.ToString()).GetBoardState(), next.GetBoardState()) << next.ToString();
    // At the last level a move counts as one sequence; above it, the sequences that follow are
    // added up.
    count += depth > 1 ? Count(next, depth - 1) : 1;
  }
  return count;
}

Board After(std::string_view fen, std::initializer_list<const char*> moves) {
  Board board(fen);
  for (const char* move : moves) EXPECT_TRUE(board.MakeUserMove(move)) << move;
  return board;
}

}  // namespace

// The opening books are useless if one of these numbers differs.
TEST(Board, KeysAndHashesAreTheOnesOfTheBooks) {
  EXPECT_EQ(Zobrist::KEYS[0], 0x88B825D71E1D4DCB);
  EXPECT_EQ(Zobrist::KEYS[1], 0xF42BBE3B55EF3B17);
  EXPECT_EQ(Zobrist::KEYS[768], 0xF930BB79968EEE46);
  EXPECT_EQ(Zobrist::KEYS[780], 0x3B04EC2AD826C662);
  EXPECT_EQ(Board().zobristHash, 0x20ADCBB6CA2509B8);
  // After e2e4 the hash also contains the en passant key of the e file, though no black pawn could
  // take there.
  EXPECT_EQ(After(START, {"e2e4"}).zobristHash, 0x125DD59820C25643);
}

// Published counts, minus the promotions to pieces other than a queen.
TEST(Board, CountsOfMoveSequences) {
  // In the position with 41 moves, the pawn on d7 can take on c8. This counts as one move instead
  // of four, so 44 becomes 41.
  struct {
    const char* fen;
    std::vector<long> counts;
  } positions[] = {
      {START.c_str(), {20, 400, 8902, 197281}},
      {"r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1", {48, 2039, 97862}},
      {"8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1", {14, 191, 2812, 43238}},
      {"r4rk1/1pp1qppp/p1np1n2/2b1p1B1/2B1P1b1/P1NP1N2/1PP1QPPP/R4RK1 w - - 0 1", {46, 2079, 89890}},
      {"r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 0 1", {26, 568, 13744, 314346}},
      {"rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 0 1", {41}},
      {"r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq - 0 1", {6, 228}},
      {"R6R/3Q4/1Q4Q1/4Q3/2Q4Q/Q4Q2/pp1Q4/kBNN1KB1 w - - 0 1", {218}},
  };
  for (const auto& [fen, counts] : positions)
    for (std::size_t depth = 1; depth <= counts.size(); ++depth)
      EXPECT_EQ(Count(Board(fen), int(depth)), counts[depth - 1]) << fen << " depth " << depth;
}

// The texts show the board mirrored: h8 is the upper left corner, and a8 the upper right one.
TEST(Board, LinesOfAttackEndAtTheFirstPiece) {
  using TestingHelper::BitboardToBoardString;
  constexpr Square D4 = SquareAt(3, 3);
  // The pieces stand on d6, g7 and b4. The queen attacks these squares themselves, but not d7, h8
  // and a4 behind them.
  Bitboard occupied = BitOf(SquareAt(3, 5)) | BitOf(SquareAt(6, 6)) | BitOf(SquareAt(1, 3));
  EXPECT_EQ(BitboardToBoardString(GetQueenAttacks(occupied, D4)),
            "00000000\n"
            "01000001\n"
            "00101010\n"
            "00011100\n"
            "11110110\n"
            "00011100\n"
            "00101010\n"
            "01001001\n");
}

TEST(Board, NoPositionOfAGameHasTheHashOfAnother) {
  Board board;
  EXPECT_NO_THROW(TestingHelper::MakeSomeMoves(board));
  EXPECT_EQ(board.ToString(), "r2qkb1r/2p2ppp/p1n1b3/1p1pP3/4n3/1B3N2/PPP2PPP/RNBQ1RK1 w kq - 0 1");
}

TEST(Board, AttacksOfAllPiecesOfAKind) {
  Board board("r3k2r/8/8/8/8/8/P1P5/R3K2R w KQkq - 0 1");
  auto squares = [](std::initializer_list<const char*> names) {
    Bitboard all = 0;
    for (const char* name : names) all |= BitOf(ConvertAlgebraicToSquare(name));
    return all;
  };
  // The pawn on a2 attacks b3 alone. If its step to the left wrapped around the edge, h2 would
  // appear here.
  EXPECT_EQ(board.GetAllAttacks(Piece::WhitePawn), squares({"b3", "d3"}));
  EXPECT_EQ(board.GetAllAttacks(Piece::WhiteKing), squares({"d1", "f1", "d2", "e2", "f2"})) << "no castling";
  EXPECT_EQ(board.GetAllAttacks(Piece::WhiteRook),
            squares({"b1", "c1", "d1", "f1", "g1", "h2", "h3", "h4", "h5", "h6", "h7", "h8"}));
}

TEST(Utility, NobodyCanForetellItsNumbers) {
  EXPECT_NE(Utility::GetPseudoRandomNumber(), Utility::GetPseudoRandomNumber());
}

TEST(Move, SaysWhatAPawnBecomes) {
  Move move(BLACK, "e2e1n");
  EXPECT_EQ(move.PromotedPiece, Piece::BlackKnight);
  // The key is from * 256 + to, with e2 = 12 and e1 = 4. The new piece has no part in it.
  EXPECT_EQ(move.HashKey(), 12 * 256 + 4);
  EXPECT_EQ(move.ToString(), "e2e1");
  EXPECT_FALSE(Move(WHITE, "e2e4").IsPawnPromotion());
  EXPECT_THROW(Move(WHITE, "e7e8k"), std::invalid_argument);
}

TEST(Board, MoveCodes) {
  // The codes in this test fit from * 1024 + to * 16 + flags. With e2 = 12 and e4 = 28 this is
  // 12288 + 448 = 12736, or 0x31C0. For e1g1, 4 * 1024 + 6 * 16 is 0x1060, and the remaining 2 is
  // the flag for castling on the king's side.
  EXPECT_EQ(Board().EncodeMove("e2e4"), 0x31C0);
  EXPECT_EQ(Board("4k3/8/8/8/8/8/8/4K2R w K - 0 1").EncodeMove("e1g1"), 0x1062);
  EXPECT_EQ(Board("8/4P1k1/8/8/8/8/8/4K3 w - - 0 1").EncodeMove("e7e8"), 0xD3C8);
  EXPECT_EQ(Board("4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1").EncodeMove("e5d6"), 0x92B5);
  EXPECT_EQ(ConvertMoveToAlgebraicNotation(MoveCode(0xD3C8)), "e7e8q");
  EXPECT_EQ(ConvertMoveToAlgebraicNotation(Vec2Int{4, 1}, Vec2Int{4, 3}), "e2e4");
  EXPECT_EQ(ConvertSquareToAlgebraic(Vec2Int{7, 0}), "h1");
  EXPECT_EQ(Board().GetPieceAt(Vec2Int{4, 0}), Piece::WhiteKing);
}

TEST(Board, CastlingWrittenAsKingTakesRook) {
  Board board("r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 0 1");
  EXPECT_EQ(board.GetMoveLenient(" e1h1 "), board.EncodeMove("e1g1"));
  EXPECT_EQ(board.GetMoveLenient("e1a1"), board.EncodeMove("e1c1"));
  EXPECT_TRUE(board.MakeUserMoveLenient("e1h1"));
  EXPECT_EQ(board.ToString(), "r3k2r/8/8/8/8/8/8/R4RK1 b kq - 0 1");
  // The same text must keep its plain meaning when the piece on e1 isn't a king.
  Board queenOnE1("4k3/8/8/8/8/8/8/K3Q2R w - - 0 1");
  EXPECT_EQ(queenOnE1.GetMoveLenient("e1h1"), queenOnE1.EncodeMove("e1h1"));
}

TEST(Board, EventsTellWhatHappensInOrder) {
  struct Recorder : EventHandler {
    void OnMovePiece(Square from, Square to) override { heard.push_back(ConvertMoveToAlgebraicNotation(from, to)); }
    void OnCapturedPiece(Square square) override { heard.push_back("x" + ConvertSquareToAlgebraic(square)); }
    void OnPromotion(Square square) override { heard.push_back("=" + ConvertSquareToAlgebraic(square)); }
    std::vector<std::string> heard;
  };
  auto heardAt = [](const char* fen, const char* move) {
    Recorder recorder;
    Board board(fen);
    board.eventHandler = &recorder;
    // Trying out moves must not be heard: the handler is already set here, but `fireEvents` is
    // still off.
    board.HaveAnyMoves();
    board.fireEvents = true;
    EXPECT_TRUE(board.MakeUserMove(move)) << move;
    return recorder.heard;
  };
  EXPECT_THAT(heardAt("r3k2r/8/8/8/8/8/8/4K3 b kq - 0 1", "e8c8"), ElementsAre("e8c8", "a8d8"));
  // The event names d5, where the taken pawn stands, and not the target d6.
  EXPECT_THAT(heardAt("4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1", "e5d6"), ElementsAre("xd5", "e5d6"));
  EXPECT_THAT(heardAt("3r3k/4P3/8/8/8/8/8/4K3 w - - 0 1", "e7d8"), ElementsAre("xd8", "e7d8", "=d8"));
}

TEST(Board, ChecksMatesAndStalemates) {
  Board mated("rnb1kbnr/pppp1ppp/8/4p3/6Pq/5P2/PPPPP2P/RNBQKBNR w KQkq - 0 1");
  EXPECT_TRUE(mated.IsCheckmated() && !mated.IsStalemated());
  Board stalemated("7k/5Q2/6K1/8/8/8/8/8 b - - 0 1");
  EXPECT_TRUE(stalemated.IsStalemated() && !stalemated.IsCheckmated());
  // Without a black king there is nothing to give check to, so the answer is no rather than an
  // error.
  EXPECT_FALSE(Board("8/8/8/8/8/8/8/Q7 b - - 0 1").IsInCheck(BLACK));
  // A piece counts as attacked by its own side only if a pawn protects it.
  Board guarded("4k3/8/8/8/8/3p4/4p3/R3r2K w - - 0 1");
  // Black pawns take towards lower ranks, so the one on d3 protects e2.
  EXPECT_TRUE(guarded.IsAttacked(ConvertAlgebraicToSquare("e2"), BLACK));
  EXPECT_FALSE(guarded.IsAttacked(ConvertAlgebraicToSquare("d3"), BLACK));
}

TEST(Board, RefusesMovesWithoutAPiece) {
  Board board;
  EXPECT_FALSE(board.MakeMove(NO_MOVE));                        // a1 is not empty
  EXPECT_FALSE(board.MakeMove(ComposeMove(28, 36, 0)));         // from the empty square e4
  EXPECT_FALSE(board.MakeMove(ComposeMove(12, 28, CAPTURE)));   // takes nothing
  EXPECT_FALSE(board.MakeMove(ComposeMove(1, 2, EN_PASSANT)));  // takes something below the board
  // The first move is too far for a pawn, and the second belongs to the side that isn't to move.
  EXPECT_FALSE(board.MakeUserMove("e2e5") || board.MakeUserMove("e7e5"));
  EXPECT_EQ(board.GetBoardState(), Board().GetBoardState());
  EXPECT_THROW(board.GetValidMovesForPiece(Piece::None, 28, 0), std::invalid_argument);
}

TEST(Board, PassingTheTurnEndsTheChanceToTakeEnPassant) {
  Board board("4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1");
  board.PassTurn();
  // The hash is compared as well, so PassTurn must have taken the en passant key out of it.
  EXPECT_EQ(board.GetBoardState(), Board("4k3/8/8/3pP3/8/8/8/4K3 b - - 0 1").GetBoardState());
}

TEST(Board, ReadsWhatItCanOfADamagedPosition) {
  // The rights are believed although there are no rooks, which is why MakeMove looks for the rook
  // itself when castling. The text may also end right after this field.
  EXPECT_EQ(Board("4k3/8/8/8/8/8/8/4K3 w KQkq").castlingAndEnPassant.Castlings(), 15);
  EXPECT_EQ(Board("4k3/8/8/8/8/8/8/4K3 w K ").castlingAndEnPassant.Castlings(), 4);
  EXPECT_EQ(Board("4k3/8/8/8/8/8/8/4K3 b - z9 0 1").ToString(), "4k3/8/8/8/8/8/8/4K3 b - - 0 1");
  // The unknown letter among the pieces is skipped without taking up a square, and an unknown side
  // to move becomes white.
  EXPECT_EQ(Board("4?k3/8/8/8/8/8/8/4K3 ? - - 0 1").ToString(), "4k3/8/8/8/8/8/8/4K3 w - - 0 1");
  // The last text fills ten files in its first rank: 4 + 1 + 4 + 1.
  for (const char* text : {"", "4k3/8/8", "4k3/8/8/8/8/8/8/4K3 w", "4k4r/8/8/8/8/8/8/4K3 w - - 0 1"})
    EXPECT_THROW(Board{std::string_view(text)}, std::out_of_range) << text;
  // The first text lacks its second square; in the others, i is no file and 0 is no rank.
  for (const char* text : {"e2", "e2i4", "e0e1"}) EXPECT_THROW(Board().EncodeMove(text), std::out_of_range) << text;
}
