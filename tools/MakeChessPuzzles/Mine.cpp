#include "tools/MakeChessPuzzles/Mine.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <optional>
#include <set>

#include "Games/Separate/66_CHESS2/Engine/Attacks.h"
#include "engine/base/Random.h"
#include "tools/MakeChessPuzzles/Solver.h"

using namespace Chess;
using Verdicts = std::vector<Judge::Verdict>;

namespace {

std::vector<MoveCode> LegalMoves(const Board& board) {
  std::vector<MoveCode> moves;
  for (MoveCode move : board.GenerateMoves())
    if (board.LeavesKingSafe(move)) moves.push_back(move);
  return moves;
}

// What a player expects to gain from a move at first sight, in pawns: the captured piece, minus the moved one if it can
// be captured in return, and a bonus for promotions and checks.
double FirstSight(const Board& board, MoveCode move) {
  Board after = board;
  after.MakeMove(move);
  Square to = GetToSquare(move);
  double gain = ValueOf(board.squareToPiece[to]);
  if (IsPromo(move)) gain += 8;
  if (after.IsAttacked(to, after.sideToMove)) gain -= ValueOf(after.squareToPiece[to]);
  if (after.IsInCheck(after.sideToMove)) gain += 1.5;
  return gain;
}

// Whether a piece can be captured with a clear gain at first sight.
bool IsSomethingHanging(const Board& board) {
  return std::ranges::any_of(board.GenerateCaptureMoves(), [&](MoveCode move) {
    return ValueOf(board.squareToPiece[GetToSquare(move)]) >= 3 && board.LeavesKingSafe(move) &&
           FirstSight(board, move) >= 2;
  });
}

// Whether a piece can be captured after the move, whatever the opponent does.
bool WinsPiece(const Board& board, MoveCode move) {
  Board after = After(board, move);
  if (!after.IsInCheck(after.sideToMove)) {
    // Most moves don't even threaten anything.
    Board ignored = after;
    ignored.PassTurn();
    if (!IsSomethingHanging(ignored)) return false;
  }
  auto savesAll = [&](MoveCode reply) {
    return after.LeavesKingSafe(reply) && !IsSomethingHanging(After(after, reply));
  };
  return std::ranges::none_of(after.GenerateMoves(), savesAll) && after.HaveAnyMoves();
}

// The squares from which a piece could check the king, or could discover a check by moving away.
Bitboard SquaresAroundKing(const Board& board, Side side) {
  Square king = LowestSquare(board.PiecesOf(Piece::WhiteKing.Of(side)));
  return GetQueenAttacks(board.GetOccupied(), king) | GetKnightAttacks(king);
}

// The moves that force mate in at most `length` moves using only checks.
std::vector<MoveCode> FindMates(const Board& board, int length) {
  std::vector<MoveCode> mates;
  Bitboard aroundKing = SquaresAroundKing(board, -board.sideToMove);
  for (MoveCode move : board.GenerateMoves()) {
    if (!(aroundKing & (BitOf(GetFromSquare(move)) | BitOf(GetToSquare(move))))) continue;
    Board after = board;
    if (!after.MakeMove(move) || !after.IsInCheck(after.sideToMove)) continue;
    if (length == 1 && after.HaveAnyMoves()) continue;
    if (std::ranges::none_of(after.GenerateMoves(), [&](MoveCode reply) {
          return after.LeavesKingSafe(reply) && FindMates(After(after, reply), length - 1).empty();
        }))
      mates.push_back(move);
  }
  return mates;
}

// A move after which the opponent has exactly one way to mate in `length` moves, and no quicker one.
std::optional<MoveCode> FindMistakeAllowingMate(const Board& board, int length, Random& random) {
  auto moves = LegalMoves(board);
  random.Shuffle(moves);
  for (MoveCode move : moves) {
    Board after = After(board, move);
    if (FindMates(after, length).size() == 1 && (length == 1 || FindMates(after, length - 1).empty())) return move;
  }
  return {};
}

// An imperfect player, who is sometimes careless, and otherwise prefers the better moves.
struct Player {
  double carelessness;
  double spread;  // a difference in centipawns that the player hardly notices

  Player(double weakness, Random& random)
      : carelessness(0.3 * weakness * random.NextDouble()), spread(20 + 400 * weakness * random.NextDouble()) {}

  MoveCode Choose(const Board& board, const Verdicts& verdicts, Random& random) const {
    if (random.NextDouble() < carelessness) {
      auto moves = LegalMoves(board);
      return random.Element(moves);
    }
    std::vector<double> weights;
    for (const auto& verdict : verdicts) weights.push_back(std::exp((verdict.score - verdicts[0].score) / spread));
    double drawn = random.NextDouble() * std::reduce(weights.begin(), weights.end());
    std::size_t choice = 0;
    while (choice + 1 < weights.size() && (drawn -= weights[choice]) > 0) ++choice;
    return board.EncodeMove(verdicts[choice].move);
  }
};

class Miner {
 public:
  explicit Miner(const std::string& judgeProgram) : judge(judgeProgram) {}

  void PlayGame(int seed) {
    Random random(seed);
    judge.StartAfresh();
    answersOfGame.clear();
    double weakness = random.NextDouble();
    Player players[2]{{weakness, random}, {weakness, random}};
    Board board;
    int pliesDecided = 0, quietUntil = 2;
    for (int ply = 0; ply < 160 && pliesDecided < 12; ++ply) {
      auto verdicts = judge.BestMoves(board, 6, 1000);
      if (verdicts.empty()) return;
      MoveCode played = players[ply % 2].Choose(board, verdicts, random);

      pliesDecided = std::abs(verdicts[0].score) > 3 * WINNING ? pliesDecided + 1 : 0;
      if (ply >= quietUntil && FindPuzzles(board, verdicts, random)) quietUntil = ply + 2;
      board.MakeMove(played);
    }
  }

  std::string found;

 private:
  // Tries mistakes that might be made here or soon, unless the game is already decided.
  bool FindPuzzles(const Board& board, const Verdicts& verdicts, Random& random) {
    if (std::abs(verdicts[0].score) > 2 * WINNING) return false;
    std::vector<Board> boards{board};
    for (const auto& verdict : verdicts) {
      boards.push_back(After(board, board.EncodeMove(verdict.move)));
      if (!verdict.reply.empty()) boards.push_back(After(boards.back(), boards.back().EncodeMove(verdict.reply)));
    }
    answersTried.clear();
    bool anyFound = false;
    for (const Board& next : boards) anyFound |= FindMatePuzzle(next, random) || FindTactics(next, random);
    return anyFound;
  }

  bool FindMatePuzzle(const Board& board, Random& random) {
    for (int length = 3; length > 0; --length) {
      if (length == 1 && random.Below(2) > 0) continue;
      auto mistake = FindMistakeAllowingMate(board, length, random);
      if (!mistake) continue;
      // Most of these mistakes also lose in other ways.
      if (OthersMiss(judge.BestMoves(After(board, *mistake), 2, 700)) && Examine(board, *mistake)) return true;
    }
    return false;
  }

  bool FindTactics(const Board& board, Random& random) {
    auto mistakes = LegalMoves(board);
    random.Shuffle(mistakes);
    for (MoveCode mistake : mistakes) {
      Board after = After(board, mistake);
      // Beginners like simple captures, but not all the time.
      if (IsSomethingHanging(after) ? random.Below(400) > 0 : !HasTactics(after)) continue;
      if (HasOneAnswer(judge.BestMoves(after, 2, 700)) && Examine(board, mistake)) return true;
    }
    return false;
  }

  // Whether exactly one move wins something by force. A move that doesn't work after one mistake rarely works after
  // another, so each is only analysed once.
  bool HasTactics(const Board& board) {
    auto answers = LegalMoves(board);
    std::erase_if(answers, [&](MoveCode answer) { return !WinsPiece(board, answer); });
    return answers.size() == 1 && answersTried.insert(answers[0]).second;
  }

  // Saves the mistake if it seems to have exactly one good answer.
  bool Examine(const Board& start, MoveCode mistake) {
    auto verdicts = judge.BestMoves(After(start, mistake), 3, 8000);
    // The same tactical idea often remains possible for many moves.
    if (!HasOneAnswer(verdicts) || !answersOfGame.insert(verdicts[0].move).second) return false;
    found += start.ToFenString() + ";" + ConvertMoveToAlgebraicNotation(mistake).substr(0, 4) + "\n";
    return true;
  }

  Judge judge;
  std::set<std::string> answersOfGame;
  std::set<MoveCode> answersTried;  // in the current position
};

}  // namespace

std::string MinePuzzles(const std::string& judgeProgram, int firstSeed, int games) {
  Miner miner(judgeProgram);
  for (int seed = firstSeed; seed < firstSeed + games; ++seed) miner.PlayGame(seed);
  return miner.found;
}
