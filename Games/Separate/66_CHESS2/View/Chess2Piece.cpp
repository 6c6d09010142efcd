/*
 * Gives a chess piece its picture and its animations on the screen. The stored piece decides the
 * picture, so Initialize and Promote change both together. PutDown undoes the enlargement by Hold,
 * and Refuse builds on PutDown.
 */
#include "Games/Separate/66_CHESS2/View/Chess2Piece.h"

#include "toolkit/board/CheckeredBoard.h"

namespace Chess {
namespace {

constexpr float PROMOTE_SECONDS = 0.3f, FLIP_SECONDS = 0.2f;
constexpr float HELD = 1.45f, GROW_SECONDS = 0.1f, BACK_SECONDS = 0.12f;
constexpr float SHAKE_SECONDS = 0.8f, SHAKE = 0.15f * CheckeredBoard::SQUARE;

}  // namespace

std::string PictureOf(Piece piece) {
  // In the order of the piece numbers less one: a rook, 3 or -3, takes entry 2. For an empty
  // square the index is out of range and at() throws.
  constexpr std::array NAMES{"king", "queen", "rook", "bishop", "knight", "pawn"};
  return std::string("art/chess/") + NAMES.at(piece.Kind().number - 1);
}

void Chess2Piece::Initialize(Piece newPiece, Vec2 place, Color color, float delay) {
  piece = newPiece;
  SetPicture(FindPicture(PictureOf(piece)));
  Appear(place, color, delay);
}

void Chess2Piece::Flip(Player player) {
  Vec3 angles{0, 0, player == Player::RED ? 0.f : 180.f};
  for (const Ref<Image>& picture : {sprite, shadow}) BrenvikTween::Ruota(picture->Object(), angles, FLIP_SECONDS);
}

void Chess2Piece::Promote() {
  piece = piece.IsSameSide(WHITE) ? Piece::WhiteQueen : Piece::BlackQueen;
  SetPicture(FindPicture(PictureOf(piece)));
  Punch(PROMOTE_SECONDS);
}

void Chess2Piece::Hold() {
  Stop();
  BrenvikTween::Scala(Object(), HELD, GROW_SECONDS);
}

void Chess2Piece::PutDown(Vec2 place, std::function<void()> whenThere) {
  float seconds = Object().LocalPosition().XY() == place ? 0 : BACK_SECONDS;
  // The growth started by Hold may still be running and would work against the shrinking.
  BrenvikTween::Cancella(&Object());
  BrenvikTween::Scala(Object(), 1, seconds);
  BrenvikTween::Muovi(Object(), Vec3(place), seconds)->SetLocalCoordinate()->SetOnComplete(std::move(whenThere));
}

void Chess2Piece::Refuse(Vec2 place) {
  // The shake may start after this call has returned, so the callback holds its own reference to
  // the piece.
  PutDown(place, [self = Ref(this), place] {
    BrenvikTween::Shake(self->Object(), SHAKE_SECONDS, SHAKE, Vec3(place), {1, 0, 0});
  });
}

}  // namespace Chess
