#pragma once

#include <sys/types.h>

#include <cstdio>
#include <string>
#include <vector>

#include "Games/Separate/66_CHESS2/Engine/Board.h"

// A strong chess program beside this one that tells how good moves are. It is asked through the universal chess
// interface, so any engine that speaks it will do. With a limit by nodes its answers are the same on every run.
class Judge {
 public:
  struct Verdict {
    std::string move;   // long algebraic
    std::string reply;  // what the other side should answer; empty when the game is over or nothing was found
    int score = 0;      // centipawns for the side to move; MATE - n for a mate in n moves, -MATE + n when mated
    int decidedAt = 0;  // nodes after which this move stayed the best
  };
  static constexpr int MATE = 100000;

  explicit Judge(const std::string& program);
  ~Judge();
  Judge(const Judge&) = delete;

  // Forgets what it knows of earlier positions.
  void StartAfresh();
  // The best moves, best first; fewer than asked when there are no more.
  std::vector<Verdict> BestMoves(const Chess::Board& board, int howMany, int nodes);

 private:
  void Send(const std::string& line);
  std::string Receive();
  void WaitUntilReady();

  pid_t process = 0;
  FILE* toJudge = nullptr;
  FILE* fromJudge = nullptr;
  int movesAsked = 1;
};

// Whether the score tells of a forced mate for the side to move.
constexpr bool IsMate(int score) { return score > Judge::MATE - 1000; }
