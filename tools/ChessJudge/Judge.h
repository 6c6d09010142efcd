#pragma once

#include <sys/types.h>

#include <cstdio>
#include <string>
#include <vector>

#include "Games/Separate/66_CHESS2/Engine/Board.h"

// An external chess engine that evaluates moves. Any engine with the universal chess interface can be used. As it is
// limited by nodes and not by time, its answers are the same in every run.
class Judge {
 public:
  struct Verdict {
    std::string move;   // long algebraic
    std::string reply;  // what the other side should answer; empty when the game is over or nothing was found
    int score = 0;      // centipawns for the side to move; MATE - n for a mate in n moves, -MATE + n when mated
    int decidedAt = 0;  // nodes after which this move kept its place in the list
  };
  static constexpr int MATE = 100000;

  explicit Judge(const std::string& program);
  ~Judge();
  Judge(const Judge&) = delete;

  // Makes it forget earlier positions.
  void StartAfresh();
  // The best moves, starting with the best one; fewer if there aren't that many.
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

// Whether the score means a forced mate by the side to move.
constexpr bool IsMate(int score) { return score > Judge::MATE - 1000; }
