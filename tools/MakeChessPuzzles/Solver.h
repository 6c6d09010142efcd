#pragma once

#include "tools/ChessJudge/Judge.h"
#include "tools/MakeChessPuzzles/MinedPuzzle.h"

constexpr int WINNING = 200;  // centipawns that decide a game between casual players

// Works out the solutions of the mistakes that were found, with a judge that takes its time for every move.
class Solver {
 public:
  // The judge looks at `nodes` positions for each of the player's moves.
  Solver(const std::string& judgeProgram, int nodes) : judge(judgeProgram), nodes(nodes) {}

  // The line until the player's gain is safe: a mate, or something taken or promoted that can't be won back. None when
  // the player has a choice on the way, or gains nothing.
  std::optional<MinedPuzzle> Solve(const MinedPuzzle& found);

 private:
  struct Answer {
    Chess::MoveCode move;
    MinedPuzzle::Step step;
  };

  // What is asked of the player's next move: to find a win, to collect what the last move has attacked, to mate as fast
  // as the last move promised, or to win still more.
  enum class Task { Win, Collect, Mate, GoOnWinning };

  bool GoOn(MinedPuzzle& line, Task task);
  std::optional<Answer> FindOnlyAnswer(const Chess::Board& board, Task task);
  std::vector<Chess::MoveCode> FindDefences(const Chess::Board& board, int howMany);

  Judge judge;
  int nodes;
};

Chess::Board After(const Chess::Board& board, Chess::MoveCode move);
// The game makes queens only.
bool IsUnderpromotion(const std::string& move);
// Whether everything but the best move fails to win; with some doubt left when the judge has thought for a moment only.
bool OthersMiss(const std::vector<Judge::Verdict>& verdicts, int doubt = 0);
// Whether one move wins, and clearly more than all others.
bool HasOneAnswer(const std::vector<Judge::Verdict>& verdicts, int doubt = 0);
