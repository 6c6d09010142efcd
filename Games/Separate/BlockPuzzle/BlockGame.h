#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "Games/Separate/BlockPuzzle/Board.h"

namespace BlockPuzzle {

// How many of the drawn pieces are easy and how many medium; the rest is hard.
struct Shares {
  float easy = 0.38f, medium = 0.42f;
  // Comes on top of the medium share, however easy the pieces are meant to be.
  float moreMedium = 0;
};

// What a placed piece has brought.
struct Placement {
  int clearedCells = 0;  // in completed lines, each counted once, blocked ones included
  int points = 0;
  // The completed lines in the order in which they vanish: the piece's own cells first, then by the distance from them.
  std::vector<std::vector<Vec2Int>> rings;
};

// One game of the block puzzle: the board, the three places of the tray, and the score.
class BlockGame {
 public:
  static constexpr int TRAY = 3;

  // Starts with three pieces; hard games also with blocked cells.
  BlockGame(Difficulty difficulty, Shares shares, Random& random);

  const Board& GetBoard() const { return board; }
  const std::optional<Shape>& Piece(int place) const { return tray[place]; }
  int PiecesLeft() const;
  // Whether a piece of the tray fits somewhere. When none does, the game is over.
  bool CanGoOn() const;

  // Places a piece of the tray if it fits there. Completed lines are free at once, however long the screen takes to
  // show it, so a game that is left in the meantime is saved whole. Then come new pieces: in easy games one for the
  // placed one, else three when the tray is empty.
  std::optional<Placement> Place(int place, Vec2Int slot, Random& random);

  // Another chance for a lost game: three new pieces, easier than usual, each of which fits.
  void GrantExtraLife(Random& random);

  std::int64_t score = 0;
  int streak = 0;  // placements in a row that completed a line
  int numClearingMoves = 0;
  int extraLivesUsed = 0;

  std::string SerializeState() const;
  // Throws when the text is damaged.
  static BlockGame DeserializeState(const std::string& text, Difficulty difficulty, Shares shares);

 private:
  BlockGame(Difficulty difficulty, Shares shares) : difficulty(difficulty), shares(shares) {}
  enum class Fit { Any, Somewhere };
  Shape CreatePiece(Shares now, Fit fit, Random& random) const;
  void CreatePieces(Shares now, Fit fit, Random& random);

  Difficulty difficulty;
  Shares shares;
  Board board;
  std::array<std::optional<Shape>, TRAY> tray;  // from left to right
};

// What completed lines of n cells are worth before the streak multiplies it: xn² + yn + z.
int ClearingBonus(int cells, Vec3 comboEquation = {0.25f, 1, 0});

}  // namespace BlockPuzzle
