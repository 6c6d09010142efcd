#include "tools/MakeChessPuzzles/Solver.h"

#include <algorithm>

using namespace Chess;
using Verdicts = std::vector<Judge::Verdict>;

namespace {

constexpr int FIRST_LOOK = 30'000;    // nodes
constexpr int LONGEST_LINE = 6;       // moves of the player
constexpr int LONGEST_SURE_MATE = 3;  // up to this length, all moves are tried
constexpr int NOT_WINNING = 150;      // centipawns; a move with no more than this misses the win
constexpr int LEAD_OVER_NEXT = 200;
constexpr int DOUBT = 50;  // the possible error of a first look

bool CanMate(const Board& board, int length);

// Whether the move forces mate in at most `length` moves.
bool Mates(const Board& board, MoveCode move, int length) {
  Board after = board;
  if (!after.MakeMove(move)) return false;
  if (!after.HaveAnyMoves()) return after.IsInCheck(after.sideToMove);
  return length > 1 && std::ranges::all_of(after.GenerateMoves(), [&](MoveCode reply) {
           return !after.LeavesKingSafe(reply) || CanMate(After(after, reply), length - 1);
         });
}

bool CanMate(const Board& board, int length) {
  return std::ranges::any_of(board.GenerateMoves(), [&](MoveCode move) { return Mates(board, move, length); });
}

bool HasGained(const MinedPuzzle& line) {
  MoveCode last = line.moves.back();
  return (IsCapture(last) || IsPromo(last)) &&
         -BalanceAfterCaptures(line.boards.back()) > Balance(line.boards[1], line.Player());
}

// The score of the second-best move, where promotions of the same pawn count as one move.
std::optional<int> NextScore(const Verdicts& verdicts) {
  for (const auto& verdict : verdicts)
    if (verdict.move.compare(0, 4, verdicts[0].move, 0, 4) != 0) return verdict.score;
  return {};
}

// Whether the best move wins, and is clearly better than all others.
bool IsBestByFar(const Verdicts& verdicts, int doubt) {
  auto next = NextScore(verdicts);
  int score = verdicts[0].score;
  return next && !IsUnderpromotion(verdicts[0].move) && score >= WINNING - doubt &&
         score - *next >= LEAD_OVER_NEXT - doubt;
}

}  // namespace

Board After(const Board& board, MoveCode move) {
  Board next = board;
  next.MakeMove(move);
  return next;
}

bool IsUnderpromotion(const std::string& move) { return move.size() == 5 && move[4] != 'q'; }

bool OthersMiss(const Verdicts& verdicts, int doubt) {
  auto next = NextScore(verdicts);
  // A mate in one counts as the only answer even if another move is strong as well.
  return next && *next <= (verdicts[0].score == Judge::MATE - 1 ? 3 * WINNING : NOT_WINNING + doubt);
}

bool HasOneAnswer(const Verdicts& verdicts, int doubt) {
  return OthersMiss(verdicts, doubt) && IsBestByFar(verdicts, doubt);
}

std::optional<MinedPuzzle> Solver::Solve(const MinedPuzzle& found) {
  judge.StartAfresh();
  MinedPuzzle line(found.boards[0], found.moves[0]);
  line.id = found.id;
  if (!GoOn(line, Task::Win)) return {};
  return line;
}

// Adds the player's moves and the defences against them. If there is no good end, it returns false and leaves the line
// unchanged.
bool Solver::GoOn(MinedPuzzle& line, Task task) {
  if (line.PlayersMoves() == LONGEST_LINE) return false;
  auto answer = FindOnlyAnswer(line.boards.back(), task);
  if (!answer || (task == Task::Mate && answer->step.best != line.steps.back().best + 1)) return false;

  line.Play(answer->move);
  line.steps.push_back(answer->step);
  if (line.EndsInMate()) return true;
  bool isMating = answer->step.best >= Judge::MATE - LONGEST_SURE_MATE, isSafe = !isMating && HasGained(line);
  // Once the gain is safe, only the best defence can still make the line longer.
  for (MoveCode defence : FindDefences(line.boards.back(), isSafe ? 1 : 4)) {
    line.Play(defence);
    if (GoOn(line, isMating ? Task::Mate : isSafe ? Task::GoOnWinning : Task::Collect)) return true;
    line.TakeBack();
  }
  if (isSafe) return true;
  line.steps.pop_back();
  line.TakeBack();
  return false;
}

std::optional<Solver::Answer> Solver::FindOnlyAnswer(const Board& board, Task task) {
  auto verdicts = judge.BestMoves(board, 3, FIRST_LOOK);
  if (verdicts.empty()) return {};
  auto isClear = task == Task::Collect ? IsBestByFar : HasOneAnswer;
  MoveCode move = board.EncodeMove(verdicts[0].move);
  int next = verdicts.size() > 1 ? verdicts[1].score : -Judge::MATE, decidedAt = verdicts[0].decidedAt;
  if (verdicts[0].score >= Judge::MATE - LONGEST_SURE_MATE) {
    // Once something is won, a mate only continues the puzzle if it is clearly the only answer.
    if (task == Task::GoOnWinning && !isClear(verdicts, 0)) return {};
    int length = 1;
    while (length <= LONGEST_SURE_MATE && !Mates(board, move, length)) ++length;
    if (length > LONGEST_SURE_MATE) return {};
    // Any mate ends the puzzle, but before that only one move may be correct.
    auto mates = [&](MoveCode other) { return other != move && Mates(board, other, length); };
    if (length > 1 && std::ranges::any_of(board.GenerateMoves(), mates)) return {};
    return Answer{move, {Judge::MATE - length, next, decidedAt}};
  }
  if (task == Task::Mate || !isClear(verdicts, DOUBT)) return {};

  // The promotions of a pawn count as one move for the player, but as four for the judge.
  verdicts = judge.BestMoves(board, IsPromo(move) ? 5 : 2, nodes);
  if (!isClear(verdicts, 0)) return {};
  if (MoveCode better = board.EncodeMove(verdicts[0].move); better != move) {
    move = better;
    decidedAt = FIRST_LOOK + verdicts[0].decidedAt;
  }
  return Answer{move, {verdicts[0].score, *NextScore(verdicts), decidedAt}};
}

// The best answers of the losing side, starting with the best one. They delay a mate as long as possible.
std::vector<MoveCode> Solver::FindDefences(const Board& board, int howMany) {
  std::vector<MoveCode> defences;
  auto verdicts = judge.BestMoves(board, howMany, FIRST_LOOK);
  for (const auto& verdict : verdicts)
    if (verdict.score >= verdicts[0].score - (IsMate(-verdicts[0].score) ? 0 : 100) && !IsUnderpromotion(verdict.move))
      defences.push_back(board.EncodeMove(verdict.move));
  return defences;
}
