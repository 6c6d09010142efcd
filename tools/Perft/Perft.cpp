#include <charconv>
#include <cstdio>
#include <cstring>
#include <stdexcept>

#include "Games/Separate/66_CHESS2/Engine/Board.h"

// Counts the sequences of legal moves from a position: perft "FEN" DEPTH. Compare the result with published numbers to
// check the rules, but note that there are only promotions to a queen here.

static long Count(const Chess::Board& board, int depth) {
  long count = 0;
  for (Chess::MoveCode move : board.GenerateMoves()) {
    if (!board.LeavesKingSafe(move)) continue;
    if (depth == 1) {
      ++count;
      continue;
    }
    Chess::Board next = board;
    next.MakeMove(move);
    count += Count(next, depth - 1);
  }
  return count;
}

int main(int argumentCount, char** arguments) {
  int depth = 0;
  if (argumentCount == 3) std::from_chars(arguments[2], arguments[2] + std::strlen(arguments[2]), depth);
  if (depth < 1) {
    std::fprintf(stderr, "usage: perft \"FEN\" DEPTH\n");
    return 2;
  }
  try {
    std::printf("%ld\n", Count(Chess::Board(arguments[1]), depth));
  } catch (const std::out_of_range& error) {
    std::fprintf(stderr, "perft: %s\n", error.what());
    return 1;
  }
}
