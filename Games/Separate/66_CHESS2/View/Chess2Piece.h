#pragma once

#include "Games/Separate/66_CHESS2/Engine/Piece.h"
#include "shell/match/Player.h"
#include "toolkit/board/BoardPiece.h"

namespace Chess {

// The user is White in a game against the computer.
constexpr Player PlayerOf(Side side) { return side == WHITE ? Player::RED : Player::BLUE; }
// For example "art/chess/rook".
std::string PictureOf(Piece piece);

// A chess piece on the screen.
class Chess2Piece : public BoardPiece {
 public:
  void Initialize(Piece newPiece, Vec2 place, Color color, float delay);
  Piece GetPiece() const { return piece; }
  Player GetPlayer() const { return PlayerOf(piece.IsSameSide(WHITE) ? WHITE : BLACK); }

  // Turns the piece so that it stands upright for this player.
  void Flip(Player player);
  // Becomes a queen.
  void Promote();
  // Enlarges the piece, so that it stays visible under the finger that drags it.
  void Hold();
  void PutDown(Vec2 place, std::function<void()> whenThere = nullptr);
  // Puts the piece down and shakes it, as the move is not allowed.
  void Refuse(Vec2 place);

 private:
  Piece piece;
};

}  // namespace Chess
