#include "tools/MakeChessPuzzles/Mine.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <optional>

#include "engine/base/Random.h"
#include "tools/ChessJudge/Judge.h"
#include "tools/MakeChessPuzzles/MinedPuzzle.h"

using Chess::Board;
using Chess::MoveCode;
using Verdicts = std::vector<Judge::Verdict>;

namespace {

constexpr int WINNING = 200;  // an advantage that decides a game between casual players
constexpr int LEAD_OVER_NEXT = 200;
constexpr int LONGEST_LINE = 6;  // moves of the player

bool SameSquares(const Judge::Verdict& a, const Judge::Verdict& b) { return a.move.compare(0, 4, b.move, 0, 4) == 0; }
bool IsUnderpromotion(const std::string& move) { return move.size() == 5 && move[4] != 'q'; }

Board After(const Board& board, MoveCode move) {
  Board next = board;
  next.MakeMove(move);
  return next;
}

std::vector<MoveCode> LegalMoves(const Board& board) {
  std::vector<MoveCode> moves;
  for (MoveCode move : board.GenerateMoves())
    if (Board(board).MakeMove(move)) moves.push_back(move);
  return moves;
}

bool HasOneAnswer(const Verdicts& verdicts) {
  if (verdicts.empty() || verdicts[0].score < WINNING || IsUnderpromotion(verdicts[0].move)) return false;
  auto next = std::ranges::find_if(verdicts, [&](const auto& v) { return !SameSquares(v, verdicts[0]); });
  if (next == verdicts.end()) return false;
  // Whoever misses a mate in one for another strong move has missed something all the same.
  int enough = verdicts[0].score == Judge::MATE - 1 ? 3 * WINNING : WINNING;
  return next->score < enough && verdicts[0].score - next->score >= LEAD_OVER_NEXT;
}

// There would be far too many puzzles that only ask to take something.
bool IsWanted(const Board& board, const Judge::Verdict& answer, Random& random) {
  return FirstSight(board, board.EncodeMove(answer.move)) < 2 || random.Below(8) == 0;
}

// A move after which the other side has exactly one way to mate at once.
std::optional<MoveCode> FindMistakeAllowingMate(const Board& board, Random& random) {
  std::vector<MoveCode> mistakes;
  for (MoveCode move : LegalMoves(board)) {
    Board after = After(board, move);
    auto replies = LegalMoves(after);
    if (std::ranges::count_if(replies, [&](MoveCode reply) { return After(after, reply).IsCheckmated(); }) == 1)
      mistakes.push_back(move);
  }
  if (mistakes.empty()) return {};
  return random.Element(mistakes);
}

// An imperfect player: sometimes careless, otherwise drawn to the better moves.
struct Player {
  double carelessness;
  double spread;  // centipawns that hardly matter to the player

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
    double weakness = random.NextDouble();
    Player players[2]{{weakness, random}, {weakness, random}};
    Board board;
    int pliesDecided = 0, quietUntil = 2;
    for (int ply = 0; ply < 160 && pliesDecided < 12; ++ply) {
      auto verdicts = judge.BestMoves(board, 6, 1000);
      if (verdicts.empty()) return;
      MoveCode played = players[ply % 2].Choose(board, verdicts, random);

      pliesDecided = std::abs(verdicts[0].score) > 3 * WINNING ? pliesDecided + 1 : 0;
      if (ply >= quietUntil && FindPuzzle(board, verdicts, played, random)) quietUntil = ply + 2;
      board.MakeMove(played);
    }
  }

  std::string found;

 private:
  // Tries mistakes that the mover might make here. There is nothing to spoil when the other side wins anyway.
  bool FindPuzzle(const Board& board, const Verdicts& verdicts, MoveCode played, Random& random) {
    int score = verdicts[0].score;
    if (score > -3 * WINNING && random.Below(3) == 0)
      if (auto mistake = FindMistakeAllowingMate(board, random); mistake && Examine(board, *mistake)) return true;
    if (score < -WINNING) return false;

    std::vector<MoveCode> mistakes{played}, any = LegalMoves(board);
    for (const auto& verdict : verdicts)
      if (verdict.score < -WINNING) mistakes.push_back(board.EncodeMove(verdict.move));
    for (int i = 0; i < 3; ++i) mistakes.push_back(random.Element(any));
    for (MoveCode mistake : mistakes) {
      Board after = After(board, mistake);
      auto answers = judge.BestMoves(after, 2, 700);
      if (HasOneAnswer(answers) && IsWanted(after, answers[0], random) && Examine(board, mistake)) return true;
    }
    return false;
  }

  // Follows the line for as long as the player has exactly one good move, and keeps what is a puzzle.
  bool Examine(const Board& start, MoveCode mistake) {
    Board board = After(start, mistake);
    std::string moves = Chess::ConvertMoveToAlgebraicNotation(mistake).substr(0, 4), steps, puzzle;
    bool mustMate = false;
    for (int length = 1; length <= LONGEST_LINE; ++length) {
      auto verdicts = judge.BestMoves(board, 3, 8000);
      // What was not clear at once deserves a closer look.
      if (HasOneAnswer(verdicts) && verdicts[0].decidedAt > 2000) verdicts = judge.BestMoves(board, 3, 50000);
      if (verdicts.empty()) break;
      const auto& best = verdicts[0];
      // Any mate is accepted at the end of a line that led there.
      bool mates = length > 1 && best.score == Judge::MATE - 1;
      if (!mates && !HasOneAnswer(verdicts)) break;
      if (length == 1) mustMate = IsMate(best.score);

      int next = verdicts.size() > 1 ? verdicts[1].score : -Judge::MATE;
      steps += fmt::format(" {}/{}/{}", best.score, next, best.decidedAt);
      moves += " " + best.move.substr(0, 4);
      board.MakeMove(board.EncodeMove(best.move));
      puzzle = fmt::format("{};{};{}\n", start.ToFenString(), moves, steps.substr(1));

      if (best.reply.empty() || IsUnderpromotion(best.reply)) break;
      moves += " " + best.reply.substr(0, 4);
      board.MakeMove(board.EncodeMove(best.reply));
    }
    if (mustMate && !board.IsCheckmated()) return false;
    found += puzzle;
    return !puzzle.empty();
  }

  Judge judge;
};

}  // namespace

std::string MinePuzzles(const std::string& judgeProgram, int firstSeed, int games) {
  Miner miner(judgeProgram);
  for (int seed = firstSeed; seed < firstSeed + games; ++seed) miner.PlayGame(seed);
  return miner.found;
}
