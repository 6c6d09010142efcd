#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/66_CHESS2/Engine/Board.h"

// An opponent's mistake and the moves that punish it, with every position on the way.
struct MinedPuzzle {
  // The judge's scores for the player's move and for the next best one, and the nodes after which it was sure.
  struct Step {
    int best = 0, next = 0, decidedAt = 0;
  };

  MinedPuzzle(const Chess::Board& start, Chess::MoveCode mistake);
  // Reads a line of a "games" or "solved" file. None when a move is not legal.
  static std::optional<MinedPuzzle> Parse(const std::string& line);
  // The line of a file: position; moves; the judge's view of the player's moves; id.
  std::string ToText() const;

  // False when the move is not legal.
  bool Play(Chess::MoveCode move);
  void TakeBack();

  std::vector<Chess::Board> boards;    // before each move, and after the last one
  std::vector<Chess::MoveCode> moves;  // the opponent's mistake first, the player's last move last
  std::vector<Step> steps;             // one for each of the player's moves
  // Comes from the line as it was first found and stays when the solution changes, so that a player's history fits.
  std::uint32_t id = 0;

  int PlayersMoves() const { return int(steps.size()); }
  Chess::Side Player() const { return -boards[0].sideToMove; }
  bool EndsInMate() const { return boards.back().IsCheckmated(); }
};

// What a player needs to see, as bits of PuzzleCompact::themes.
std::uint64_t FindThemes(const MinedPuzzle& puzzle);
// The names of the themes by their bit; 59 of them.
extern const std::vector<const char*> THEME_NAMES;

// How hard it is to see the answers. Only good for comparing puzzles.
double JudgeDifficulty(const MinedPuzzle& puzzle);

// In pawns; a king counts as more than everything else.
int ValueOf(Chess::Piece piece);
// What the side has more than the other, in pawns.
int Balance(const Chess::Board& board, Chess::Side side);
// The balance of the side to move after it has taken what it likes, and the other side has taken back.
int BalanceAfterCaptures(const Chess::Board& board, int atLeast = -1000, int atMost = 1000);
