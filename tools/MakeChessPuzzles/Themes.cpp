/*
 * Describes a solved puzzle by a 64-bit set of themes, in which bit n stands for entry n of
 * THEME_NAMES. FindThemes joins the marks of its helpers: some judge the first position, the
 * length or the end of the line, others the player's moves, singly or in pairs. They share one
 * layout: the player starts at boards[1], and the player's move i is moves[2 * i + 1], which leads
 * from boards[2 * i + 1] to boards[2 * i + 2]. Themes are derived from attacks and piece values,
 * without a search.
 */
#include <algorithm>

#include "Games/Separate/66_CHESS2/Engine/Attacks.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzleCompact.h"
#include "tools/MakeChessPuzzles/MinedPuzzle.h"

using namespace Chess;

// The order is part of the stored puzzles.
const std::vector<const char*> THEME_NAMES{
    "advancedPawn",
    "advantage",
    "anastasiasMate",
    "arabianMate",
    "attackOnF2OrF7",
    "attraction",
    "backRankMate",
    "bishopEndgame",
    "bodensMate",
    "captureDefender",
    "castling",
    "clearance",
    "crushing",
    "defensiveMove",
    "deflection",
    "discoveredAttack",
    "twoBishopsMate",
    "doubleCheck",
    "dovetailMate",
    "endgame",
    "enPassant",
    "equality",
    "exposedKing",
    "fork",
    "hangingPiece",
    "hookMate",
    "interference",
    "intermezzo",
    "kingSideAttack",
    "knightEndgame",
    "long",
    "masterGame",
    "mate",
    "mateIn1",
    "mateIn2",
    "mateIn3",
    "mateIn4",
    "mateIn5",
    "middlegame",
    "oneMove",
    "opening",
    "pawnEndgame",
    "pin",
    "promotion",
    "queenEndgame",
    "queenRookEndgame",
    "queenSideAttack",
    "quietMove",
    "rookEndgame",
    "sacrifice",
    "short",
    "skewer",
    "smotheredMate",
    "topPlayersGame",
    "trappedPiece",
    "underpromotion",
    "veryLong",
    "xRay",
    "zugzwang",
};

namespace {

using Marks = std::uint64_t;

// A misspelled name throws instead of marking a wrong theme. The 1 must be a 64-bit number, as
// places go beyond 31: "mate" is at 32.
Marks Named(std::string_view name) {
  auto place = std::ranges::find(THEME_NAMES, name);
  if (place == THEME_NAMES.end()) throw std::logic_error("no theme " + std::string(name));
  return Marks(1) << (place - THEME_NAMES.begin());
}

Bitboard Occupied(const Board& board) { return board.GetBoardForSide(WHITE) | board.GetBoardForSide(BLACK); }

// IsTarget also uses this to see whether a piece is protected, so squares held by the same side
// have to count as attacked. Pawns are compared with their colour, as they attack in opposite
// directions, while Kind() is the same for both kings.
Bitboard AttacksFrom(const Board& board, Square square) {
  Piece piece = board.squareToPiece[square];
  if (piece == Piece::WhitePawn) return GetAttacksForWhitePawn(BitOf(square));
  if (piece == Piece::BlackPawn) return GetAttacksForBlackPawn(BitOf(square));
  if (piece.Kind() == Piece::WhiteKing) return GetKingAttacks(square);
  return board.GetValidMovesForPiece(piece, square, 0);
}

bool IsSlider(Piece piece) {
  return piece.Kind() == Piece::WhiteQueen || piece.Kind() == Piece::WhiteRook || piece.Kind() == Piece::WhiteBishop;
}

Square KingOf(const Board& board, Side side) { return LowestSquare(board.PiecesOf(Piece::WhiteKing.Of(side))); }

std::vector<Square> Attackers(const Board& board, Side attacker, Square target) {
  std::vector<Square> attackers;
  for (Square square : SquaresOf(board.GetBoardForSide(attacker)))
    if (AttacksFrom(board, square) & BitOf(target)) attackers.push_back(square);
  return attackers;
}

std::vector<Square> Checkers(const Board& board, Side checked) {
  return Attackers(board, -checked, KingOf(board, checked));
}

// The value of all pieces except pawns and the king, in pawns.
int Strength(const Board& board, Side side) {
  int strength = 0;
  for (Square square : SquaresOf(board.GetBoardForSide(side) & ~board.PiecesOf(Piece::WhitePawn.Of(side)) &
                                 ~board.PiecesOf(Piece::WhiteKing.Of(side))))
    strength += ValueOf(board.squareToPiece[square]);
  return strength;
}

Marks Phase(const Board& board) {
  if (std::max(Strength(board, WHITE), Strength(board, BLACK)) <= 13) {
    // Whether each listed kind is there, on at least one side, and nothing else besides kings and
    // pawns. Queen against rook is thus a queenRookEndgame, while rook against knight is just an
    // endgame. With an empty list, only kings and pawns may be left.
    auto onlyLeft = [&](std::initializer_list<Piece> kinds) {
      Bitboard rest = Occupied(board);
      bool allThere = true;
      for (Piece kind : {Piece::WhiteKing, Piece::WhitePawn})
        rest &= ~(board.PiecesOf(kind) | board.PiecesOf(kind.Of(BLACK)));
      for (Piece kind : kinds) {
        Bitboard these = board.PiecesOf(kind) | board.PiecesOf(kind.Of(BLACK));
        allThere &= these != 0;
        rest &= ~these;
      }
      return allThere && rest == 0;
    };
    Marks marks = Named("endgame");
    if (onlyLeft({})) marks |= Named("pawnEndgame");
    if (onlyLeft({Piece::WhiteKnight})) marks |= Named("knightEndgame");
    if (onlyLeft({Piece::WhiteBishop})) marks |= Named("bishopEndgame");
    if (onlyLeft({Piece::WhiteRook})) marks |= Named("rookEndgame");
    if (onlyLeft({Piece::WhiteQueen})) marks |= Named("queenEndgame");
    if (onlyLeft({Piece::WhiteQueen, Piece::WhiteRook})) marks |= Named("queenRookEndgame");
    return marks;
  }
  // 0x66 has the bits 1, 2, 5 and 6, so these are the b, c, f and g squares of the first and last
  // rank. In an opening, at least 4 of these 8 squares hold a knight or bishop of either colour,
  // and at most 6 of the 32 pieces are gone.
  constexpr Bitboard HOME_OF_MINORS = 0x6600000000000066;
  Bitboard minors = 0;
  for (Piece kind : {Piece::WhiteKnight, Piece::WhiteBishop})
    minors |= board.PiecesOf(kind) | board.PiecesOf(kind.Of(BLACK));
  bool isOpening = std::popcount(minors & HOME_OF_MINORS) >= 4 && std::popcount(Occupied(board)) >= 26;
  return Named(isOpening ? "opening" : "middlegame");
}

Marks Length(int playersMoves) {
  if (playersMoves == 1) return Named("oneMove");
  if (playersMoves == 2) return Named("short");
  return Named(playersMoves == 3 ? "long" : "veryLong");
}

Marks KindOfMate(const MinedPuzzle& puzzle) {
  if (!puzzle.EndsInMate()) return Named(puzzle.steps.back().best >= 600 ? "crushing" : "advantage");
  // mateIn1 to mateIn5 must stay next to each other in THEME_NAMES, as the shift counts on from
  // mateIn1: 3 moves shift by 2, to mateIn3. Anything longer than 5 moves is marked as mateIn5.
  Marks marks = Named("mate") | Named("mateIn1") << std::min(puzzle.PlayersMoves() - 1, 4);

  const Board& board = puzzle.boards.back();
  Side loser = board.sideToMove;
  Square king = KingOf(board, loser);
  Bitboard around = GetKingAttacks(king), own = board.GetBoardForSide(loser);
  auto checkers = Checkers(board, loser);
  Piece checker = board.squareToPiece[checkers[0]];
  if (checker.Kind() == Piece::WhiteKnight && (around & ~own) == 0) marks |= Named("smotheredMate");

  int homeRank = loser == WHITE ? 0 : 7;
  if (RankOf(king) == homeRank) {
    // A side is 1 or -1, so this is the rank in front of the king: 0 + 1 for White, 7 - 1 for
    // Black. In a corner the king has only two squares there, and both must be blocked by its own
    // pieces.
    Bitboard forward = around & RankMask(homeRank + loser);
    bool alongTheRank = RankOf(checkers[0]) == homeRank && IsSlider(checker);
    if (alongTheRank && std::popcount(forward & own) >= 2) marks |= Named("backRankMate");
  }
  // The king side starts at the e-file. A king two or more ranks from home gets neither mark.
  if (std::abs(RankOf(king) - homeRank) <= 1) marks |= Named(FileOf(king) >= 4 ? "kingSideAttack" : "queenSideAttack");
  return marks;
}

// Whether a piece is worth attacking: the king, a more valuable piece, or an unprotected one, but never a pawn.
bool IsTarget(const Board& board, Square square, Piece attacker) {
  Piece piece = board.squareToPiece[square];
  Side side = piece.number > 0 ? WHITE : BLACK;
  if (piece.Kind() == Piece::WhitePawn) return false;
  return ValueOf(piece) > ValueOf(attacker) || Attackers(board, side, square).empty();
}

// The number of pieces worth attacking that the piece on `from` attacks.
int CountTargets(const Board& board, Square from) {
  Piece attacker = board.squareToPiece[from];
  Bitboard attacked = AttacksFrom(board, from) & board.GetBoardForSide(attacker.number > 0 ? BLACK : WHITE);
  int targets = 0;
  for (Square square : SquaresOf(attacked)) targets += IsTarget(board, square, attacker);
  return targets;
}

// The piece behind `front`, seen from `from`, which a sliding piece would attack if `front` were empty.
std::optional<Square> Behind(const Board& board, Square from, Square front) {
  Board without = board;
  without.pieceToBitboard[board.squareToPiece[front].Index()] &= ~BitOf(front);
  without.squareToPiece[front] = Piece::None;
  // The front piece drops out because it is already attacked on the real board. What is left is at
  // most the first piece further along the same line.
  Bitboard seen = AttacksFrom(without, from) & ~AttacksFrom(board, from) & Occupied(board);
  if (!seen) return {};
  return LowestSquare(seen);
}

// The themes of the player's move number `i` in combination with the next one.
Marks Combination(const MinedPuzzle& puzzle, int i) {
  // The player must have another move after this one, or the indices run past the end. For i = 0,
  // this reads moves[1] to moves[3] and boards[1] to boards[4].
  const Board& before = puzzle.boards[2 * i + 1];
  const Board& after = puzzle.boards[2 * i + 2];
  MoveCode move = puzzle.moves[2 * i + 1], reply = puzzle.moves[2 * i + 2], next = puzzle.moves[2 * i + 3];
  const Board& beforeNext = puzzle.boards[2 * i + 3];
  Square from = GetFromSquare(move), to = GetToSquare(move), taken = GetToSquare(next);
  Side player = puzzle.Player();
  Piece mover = after.squareToPiece[to];
  Bitboard enemies = after.GetBoardForSide(-player), attacked = AttacksFrom(after, to) & enemies;
  bool takesSomething = IsCapture(next) && ValueOf(beforeNext.squareToPiece[taken]) >= 3;
  Marks marks = 0;

  if (CountTargets(after, to) >= 2 && takesSomething && GetFromSquare(next) == to && attacked & BitOf(taken))
    marks |= Named("fork");

  if (IsSlider(mover))
    for (Square front : SquaresOf(attacked)) {
      auto back = Behind(after, to, front);
      if (!back || !(enemies & BitOf(*back))) continue;
      int frontValue = ValueOf(after.squareToPiece[front]), backValue = ValueOf(after.squareToPiece[*back]);
      // In a pin, the less valuable piece in front is lost, no matter which piece takes it. In a
      // skewer, the more valuable piece in front moves away, and the slider itself takes what
      // stood behind.
      if (frontValue < backValue && frontValue >= 3 && taken == front) marks |= Named("pin");
      if (frontValue > backValue && takesSomething && GetFromSquare(reply) == front && taken == *back &&
          GetFromSquare(next) == to)
        marks |= Named("skewer");
    }

  // The next capture is made by another slider. It attacked the square that this move leaves, and
  // reaches its victim only now that the line is open.
  Square uncovered = GetFromSquare(next);
  if (uncovered != to && IsSlider(after.squareToPiece[uncovered]) && takesSomething &&
      AttacksFrom(after, uncovered) & BitOf(taken) && !(AttacksFrom(before, uncovered) & BitOf(taken)) &&
      AttacksFrom(before, uncovered) & BitOf(from))
    marks |= Named("discoveredAttack");

  // The piece taken by this move guarded the square of the next capture. En passant is left out
  // because the captured pawn doesn't stand on `to`, so its attacks can't be read from there.
  if (IsCapture(move) && !IsEnPassant(move) && takesSomething && taken != to && AttacksFrom(before, to) & BitOf(taken))
    marks |= Named("captureDefender");

  // The reply takes the moved piece with something worth at least 5. That is an attraction if the
  // next move captures it on the same square, or if it is the king and the next move gives check.
  bool lured = GetToSquare(reply) == to && ValueOf(beforeNext.squareToPiece[to]) >= 5;
  bool checksLured =
      beforeNext.squareToPiece[to].Kind() == Piece::WhiteKing && puzzle.boards[2 * i + 4].IsInCheck(-player);
  if (lured && (taken == to || checksLured)) marks |= Named("attraction");
  return marks;
}

Marks SingleMove(const MinedPuzzle& puzzle, int i) {
  const Board& before = puzzle.boards[2 * i + 1];
  const Board& after = puzzle.boards[2 * i + 2];
  MoveCode move = puzzle.moves[2 * i + 1];
  Side player = puzzle.Player();
  Square to = GetToSquare(move);
  Piece piece = before.squareToPiece[GetFromSquare(move)];
  // The rank as the player sees it, so that one test covers both sides: for Black, index 1 becomes
  // 7 - 1 = 6. Rank 6 with file 5 is therefore f7 for White and f2 for Black.
  int rank = player == WHITE ? RankOf(to) : 7 - RankOf(to);
  auto checkers = Checkers(after, -player);
  bool isQuiet = !IsCapture(move) && !IsPromo(move) && checkers.empty();

  Marks marks = 0;
  if (IsPromo(move)) marks |= Named("promotion");
  if (IsEnPassant(move)) marks |= Named("enPassant");
  if (IsKingSideCastle(move) || IsQueenSideCastle(move)) marks |= Named("castling");
  if (piece.Kind() == Piece::WhitePawn && rank >= 5) marks |= Named("advancedPawn");
  if (rank == 6 && FileOf(to) == 5 && GetKingAttacks(to) & BitOf(KingOf(after, -player)))
    marks |= Named("attackOnF2OrF7");
  if (isQuiet) marks |= Named("quietMove");
  // A quiet move is defensive if all others would lose.
  if (isQuiet && puzzle.steps[i].next <= -200) marks |= Named("defensiveMove");
  if (checkers.size() > 1) marks |= Named("doubleCheck");
  if (checkers.size() == 1 && checkers[0] != to) marks |= Named("discoveredAttack");
  // Combination doesn't see the last move, so a fork there is judged without the capture that
  // would follow: the piece must have two targets and not be attacked itself.
  bool endsTheLine = i + 1 == puzzle.PlayersMoves() && !puzzle.EndsInMate();
  if (endsTheLine && CountTargets(after, to) >= 2 && !after.IsAttacked(to, -player)) marks |= Named("fork");
  if (i == 0 && IsCapture(move) && ValueOf(before.squareToPiece[to]) >= 3 && !after.IsAttacked(to, -player))
    marks |= Named("hangingPiece");
  return marks;
}

// Whether the player's material balance is temporarily worse than at the beginning, by the value of at least two pawns.
bool HasSacrifice(const MinedPuzzle& puzzle) {
  // Only positions with the player to move are compared, from boards[3] on, so that the opponent's
  // reply to each move is included. From a start of 1, a balance of 1 - 2 = -1 is enough.
  int start = Balance(puzzle.boards[1], puzzle.Player());
  for (std::size_t i = 3; i < puzzle.boards.size(); i += 2)
    if (Balance(puzzle.boards[i], puzzle.Player()) <= start - 2) return true;
  return false;
}

}  // namespace

int Balance(const Board& board, Side side) {
  return Strength(board, side) + std::popcount(board.PiecesOf(Piece::WhitePawn.Of(side))) - Strength(board, -side) -
         std::popcount(board.PiecesOf(Piece::WhitePawn.Of(-side)));
}

// Expects a complete line with one step for each move of the player, as the steps are read without
// a check.
std::uint64_t FindThemes(const MinedPuzzle& puzzle) {
  Marks marks = Phase(puzzle.boards[1]) | Length(puzzle.PlayersMoves()) | KindOfMate(puzzle);
  for (int i = 0; i < puzzle.PlayersMoves(); ++i) {
    marks |= SingleMove(puzzle, i);
    if (i + 1 < puzzle.PlayersMoves()) marks |= Combination(puzzle, i);
  }
  if (HasSacrifice(puzzle)) marks |= Named("sacrifice");
  // This flag has its own constant instead of a name in THEME_NAMES, so Named can't be used for
  // it.
  if (puzzle.boards[1].IsInCheck(puzzle.Player())) marks |= Marks(1) << ChessPuzzles::THEME_STARTS_IN_CHECK;
  return marks;
}
