#pragma once

#include <array>

#include "Games/Separate/Checkers/CheckersEngine.h"
#include "foundation/Difficulty.h"

namespace Dama {

using Move = CheckersEngine::Move;

// A game of checkers. Men step forward and kings both ways, one square at a time. Who can capture must, and goes on
// with the same piece as long as that can; a man is crowned as soon as it reaches the far row. Who can't move has lost.
class CheckersGame {
 public:
  static constexpr int RED = 1, BLUE = -1;

  // As a game begins.
  CheckersGame();
  explicit CheckersGame(CheckersEngine position, int player = RED) : position(std::move(position)), player(player) {}

  const Grid2D<Piece>& Board() const { return position.board; }
  int CountPieces(int owner) const;
  int PlayerToMove() const { return player; }
  void SetPlayerToMove(int next) { player = next; }
  // The piece that has captured and must go on.
  std::optional<Vec2Int> Chain() const { return chain; }

  // Where the pieces stand that may move now, column by column. None when the game is lost.
  std::vector<Vec2Int> ListaPezziEligible() const;
  // The squares where a piece can go; none for one that may not move now.
  std::vector<Vec2Int> PrendiCaselleInCuiPuoMuoversi(Vec2Int square) const;
  bool MustCapture() const;
  // The other player is next, unless the piece must capture again.
  void Play(const Move& move);

  // How well the computer plays; both are chances.
  struct Skill {
    // That it thinks about a move.
    float cleverness = 0;
    // That it sees, without thinking, that one of its men can be crowned.
    float eyeForKings = 0;
  };
  // There must be a move.
  Move ChooseComputerMove(const Skill& skill, Random& random) const;

 private:
  std::vector<Move> LegalMoves() const;
  std::optional<Move> FindCheckersEngineMove(Random& random) const;
  Vec2Int ChooseAnyPiece(float eyeForKings, Random& random) const;

  CheckersEngine position;
  int player = RED;
  std::optional<Vec2Int> chain;
};

// Which variants of the game's A/B tests this installation has; none where a test is off.
using AbVariants = std::array<std::optional<int>, 4>;
float GetCleverness(Difficulty difficulty, const AbVariants& abVariants);

}  // namespace Dama
