#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "Games/Separate/BlockPuzzle/Board.h"

namespace BlockPuzzle {

// The shares of easy and medium pieces; the rest are hard.
struct Shares {
  float easy = 0.38f, medium = 0.42f;
  // Added to the share of medium pieces. It stays the same when pieces are made easier.
  float moreMedium = 0;
};

// The result of placing a piece.
struct Placement {
  int clearedCells = 0;  // in all completed lines, each counted once, including blocked ones
  int points = 0;
  // The cells of the completed lines in the order in which they vanish: first those of the piece, then the others by
  // their distance from it.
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
  // Whether any piece in the tray fits on the board. If not, the game is over.
  bool CanGoOn() const;

  // Places a piece of the tray if it fits there. Completed lines are cleared at once, however long the animation takes,
  // so that a game that is left in the meantime is saved correctly. Then new pieces are added: in easy games one after
  // each move, otherwise three when the tray is empty.
  std::optional<Placement> Place(int place, Vec2Int slot, Random& random);

  // Gives a lost game another chance: three new pieces that are easier than usual, and all fit.
  void GrantExtraLife(Random& random);

  std::int64_t score = 0;
  int streak = 0;  // placements in a row that completed a line
  int numClearingMoves = 0;
  int extraLivesUsed = 0;

  std::string SerializeState() const;
  // Throws if the text can't be read as a game.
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

// The points for n cells in completed lines, before multiplying by the streak: xn² + yn + z.
int ClearingBonus(int cells, Vec3 comboEquation = {0.25f, 1, 0});

}  // namespace BlockPuzzle
