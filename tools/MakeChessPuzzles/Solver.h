#pragma once

#include "tools/ChessJudge/Judge.h"
#include "tools/MakeChessPuzzles/MinedPuzzle.h"

constexpr int WINNING = 200;  // centipawns that decide a game between casual players

// Finds the solutions for the recorded mistakes, with a judge that analyses every move thoroughly.
class Solver {
 public:
  // The judge analyses `nodes` positions for each of the player's moves.
  Solver(const std::string& judgeProgram, int nodes) : judge(judgeProgram), nodes(nodes) {}

  // The line until the player's gain is safe: a mate, or a capture or promotion that can't be won back. Nothing if the
  // player has a choice on the way, or gains nothing.
  std::optional<MinedPuzzle> Solve(const MinedPuzzle& found);

 private:
  struct Answer {
    Chess::MoveCode move;
    MinedPuzzle::Step step;
  };

  // The goal of the player's next move: find a win, capture what the last move has attacked, mate as fast as promised
  // by the last move, or win even more.
  enum class Task { Win, Collect, Mate, GoOnWinning };

  bool GoOn(MinedPuzzle& line, Task task);
  std::optional<Answer> FindOnlyAnswer(const Chess::Board& board, Task task);
  std::vector<Chess::MoveCode> FindDefences(const Chess::Board& board, int howMany);

  Judge judge;
  int nodes;
};

Chess::Board After(const Chess::Board& board, Chess::MoveCode move);
// The game only supports promotions to a queen.
bool IsUnderpromotion(const std::string& move);
// Whether all moves except the best one fail to win. `doubt` is the possible error if the judge only had a short look.
bool OthersMiss(const std::vector<Judge::Verdict>& verdicts, int doubt = 0);
// Whether one move wins, and is clearly better than all others.
bool HasOneAnswer(const std::vector<Judge::Verdict>& verdicts, int doubt = 0);
