#pragma once

#include <array>

#include "Games/Separate/Checkers/CheckersEngine.h"
#include "foundation/Difficulty.h"

namespace Dama {

using Move = CheckersEngine::Move;

// A game of checkers. Men step forward and kings both ways, one square at a time. A player who can capture must do so,
// and continues with the same piece as long as it can capture again; a man is crowned as soon as it reaches the far
// row. A player who can't move has lost.
class CheckersGame {
 public:
  static constexpr int RED = 1, BLUE = -1;

  // The start of a game.
  CheckersGame();
  explicit CheckersGame(CheckersEngine position, int player = RED) : position(std::move(position)), player(player) {}

  const Grid2D<Piece>& Board() const { return position.board; }
  int CountPieces(int owner) const;
  int PlayerToMove() const { return player; }
  void SetPlayerToMove(int next) { player = next; }
  // The square of a piece that has captured and must capture again.
  std::optional<Vec2Int> Chain() const { return chain; }

  // The squares of the pieces that may move now, column by column. Empty if the game is lost.
  std::vector<Vec2Int> ListaPezziEligible() const;
  // The squares to which a piece can move; empty if it may not move now.
  std::vector<Vec2Int> PrendiCaselleInCuiPuoMuoversi(Vec2Int square) const;
  bool MustCapture() const;
  // Makes a move. Then it is the other player's turn, unless the piece must capture again.
  void Play(const Move& move);

  // How well the computer plays. Both values are probabilities.
  struct Skill {
    // How often it thinks about a move.
    float cleverness = 0;
    // How often it notices, without thinking, that one of its men can be crowned.
    float eyeForKings = 0;
  };
  // The player must have a legal move.
  Move ChooseComputerMove(const Skill& skill, Random& random) const;

 private:
  std::vector<Move> LegalMoves() const;
  std::optional<Move> FindCheckersEngineMove(Random& random) const;
  Vec2Int ChooseAnyPiece(float eyeForKings, Random& random) const;

  CheckersEngine position;
  int player = RED;
  std::optional<Vec2Int> chain;
};

// The variants of the game's A/B tests that this installation has; empty if a test is off.
using AbVariants = std::array<std::optional<int>, 4>;
float GetCleverness(Difficulty difficulty, const AbVariants& abVariants);

}  // namespace Dama
