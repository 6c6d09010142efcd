#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/66_CHESS2/Engine/Board.h"

// A mistake of the opponent and the moves that punish it, with all positions.
struct MinedPuzzle {
  // The judge's scores for the player's move and the second-best one, and the number of nodes after which the judge was
  // certain.
  struct Step {
    int best = 0, next = 0, decidedAt = 0;
  };

  MinedPuzzle(const Chess::Board& start, Chess::MoveCode mistake);
  // Reads a line of a "games" or "solved" file. Returns nothing if a move is illegal or an evaluation is malformed.
  static std::optional<MinedPuzzle> Parse(const std::string& line);
  // The format of a line: position; moves; the judge's evaluation of the player's moves; id.
  std::string ToText() const;

  // Returns false if the move is illegal.
  bool Play(Chess::MoveCode move);
  void TakeBack();

  std::vector<Chess::Board> boards;    // before each move, and after the last one
  std::vector<Chess::MoveCode> moves;  // from the opponent's mistake to the player's last move
  std::vector<Step> steps;             // one for each of the player's moves
  // Made from the first position and the mistake. It doesn't change with the solution, so that players' histories
  // remain valid.
  std::uint32_t id = 0;

  int PlayersMoves() const { return int(steps.size()); }
  Chess::Side Player() const { return -boards[0].sideToMove; }
  bool EndsInMate() const { return boards.back().IsCheckmated(); }
};

// The themes that occur in the puzzle, as bits of PuzzleCompact::themes.
std::uint64_t FindThemes(const MinedPuzzle& puzzle);
// The names of the themes by their bit; 59 of them.
extern const std::vector<const char*> THEME_NAMES;

// How hard it is to find the answers. Only meaningful for comparing puzzles.
double JudgeDifficulty(const MinedPuzzle& puzzle);

// In pawns. A king counts more than everything else together.
int ValueOf(Chess::Piece piece);
// The material advantage of a side, in pawns.
int Balance(const Chess::Board& board, Chess::Side side);
// The balance for the side to move after all sensible captures and recaptures.
int BalanceAfterCaptures(const Chess::Board& board, int atLeast = -1000, int atMost = 1000);
