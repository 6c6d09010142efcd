#pragma once

#include "Games/Separate/66_CHESS2/Engine/Piece.h"
#include "shell/match/Player.h"
#include "toolkit/board/BoardPiece.h"

namespace Chess {

// The user is White in a game against the computer.
constexpr Player PlayerOf(Side side) { return side == WHITE ? Player::RED : Player::BLUE; }
// "art/chess/rook"
std::string PictureOf(Piece piece);

// A chess piece on the screen.
class Chess2Piece : public BoardPiece {
 public:
  void Initialize(Piece newPiece, Vec2 place, Color color, float delay);
  Piece GetPiece() const { return piece; }
  Player GetPlayer() const { return PlayerOf(piece.IsSameSide(WHITE) ? WHITE : BLACK); }

  // Turns its feet towards this player's side.
  void Flip(Player player);
  // Becomes a queen.
  void Promote();
  // Large enough to be seen under the finger that drags it.
  void Hold();
  void PutDown(Vec2 place, std::function<void()> whenThere = nullptr);
  // Is put down, and shakes its head.
  void Refuse(Vec2 place);

 private:
  Piece piece;
};

}  // namespace Chess
