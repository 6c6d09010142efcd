#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/66_CHESS2/Engine/Board.h"

// A line of moves that was found in a game, with every position on the way.
struct MinedPuzzle {
  // The judge's scores for the player's move and for the next best one, and the nodes after which it was sure.
  struct Step {
    int best = 0, next = 0, decidedAt = 0;
  };

  // Reads a line of MinePuzzles. None when a move is not legal.
  static std::optional<MinedPuzzle> Parse(const std::string& line);

  std::vector<Chess::Board> boards;    // before each move, and after the last one
  std::vector<Chess::MoveCode> moves;  // the opponent's mistake first, the player's last move last
  std::vector<Step> steps;             // one for each of the player's moves

  int PlayersMoves() const { return int(steps.size()); }
  Chess::Side Player() const { return -boards[0].sideToMove; }
  bool EndsInMate() const { return boards.back().IsCheckmated(); }
};

// What a player needs to see, as bits of PuzzleCompact::themes.
std::uint64_t FindThemes(const MinedPuzzle& puzzle);
// The names of the themes by their bit; 59 of them.
extern const std::vector<const char*> THEME_NAMES;

// What a player expects to win with a move at first sight, in pawns: the taken piece, less the own one when it can be
// taken back.
double FirstSight(const Chess::Board& board, Chess::MoveCode move);
// How hard it is to see the answers. Only good for comparing puzzles.
double JudgeDifficulty(const MinedPuzzle& puzzle);

// In pawns; a king counts as more than everything else.
int ValueOf(Chess::Piece piece);
