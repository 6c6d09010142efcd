/*
 * Animates pieces with two independent tools: Sequence for the picture inside a piece, and
 * BrenvikTween for the piece itself. Being lifted is a state of drawing order and shadow, which a
 * slide switches on at its start and off on completion. The builders at the end create the parts
 * that these animations rely on.
 */
#include "toolkit/board/BoardPiece.h"

#include "BrenvikFramework/Sequence.h"
#include "toolkit/board/CheckeredBoard.h"
#include "toolkit/scene/SceneBuilding.h"

namespace {

constexpr float APPEAR_SECONDS = 0.25f;
constexpr float AT_REST = 1.01f, PUNCHED = 1.2f, CARRIED = 1.12f;
constexpr Vec2 SHADOW_OFFSET{0, -7};
constexpr float SHADOW_OPACITY = 0.25f;
constexpr float BURST_SECONDS = 1;

}  // namespace

// Appear and Vanish scale the picture, and all other animations scale the piece, so that they don't interfere.
void BoardPiece::Appear(Vec2 place, Color color, float delay) {
  Stop();
  // Also undoes the lower drawing order that Vanish leaves behind.
  SetLifted(false);
  Object().SetLocalPosition(place);
  sprite->color = color;
  SceneObject& picture = sprite->Object();
  Sequence::KillAllWithin(Object());
  // Set at once, so that the picture stays invisible during `delay`.
  picture.SetLocalScale(0);
  Sequence(picture).Wait(delay).ScaleTo(picture, {1, 1}, APPEAR_SECONDS, Ease::OutBack);
}

void BoardPiece::Vanish() {
  // Must come first, as it sets the order to PIECES, which is then lowered to 19.
  SetLifted(false);
  // Drawn below the piece that has taken its square.
  sprite->order = PIECES - 1;
  SceneObject& picture = sprite->Object();
  // Ends an Appear that is still running, as both would scale the picture. A slide is not
  // cancelled here.
  Sequence::KillAllWithin(picture);
  Sequence(picture).ScaleTo(picture, {0, 0}, VANISH_SECONDS, Ease::InQuad);
}

void BoardPiece::SetPicture(const Picture& picture) { sprite->picture = shadow->picture = picture; }

void BoardPiece::SetLifted(bool lifted) {
  sprite->order = shadow->order = lifted ? LIFTED_PIECES : PIECES;
  shadow->Object().SetActive(lifted);
}

void BoardPiece::Stop() {
  BrenvikTween::Cancella(&Object());
  Object().SetLocalScale(1);
}

void BoardPiece::SlideTo(Vec2 place, float seconds, const AnimationCurve& curve) {
  // Read before Stop, which resets it to 1.
  float size = Object().LocalScale().x;
  Stop();
  SetLifted(true);
  // A size of 1.005 still counts as resting and gets the full punch, while 1.1 only shrinks.
  if (size > AT_REST) {
    // The piece was held or is already sliding, so it only has to shrink on its way.
    Object().SetLocalScale(size);
    BrenvikTween::Scala(Object(), 1, seconds);
  } else {
    BrenvikTween::Punch(Object(), CARRIED, 1, seconds);
  }
  // IsSliding looks for this tween.
  BrenvikTween::Muovi(Object(), Vec3(place), seconds)
      ->SetLocalCoordinate()
      ->SetCurvaAnimazione(curve)
      ->SetOnComplete([self = Ref(this)] { self->SetLifted(false); });
}

void BoardPiece::Punch(float seconds) {
  // Replaces a punch that SlideTo may have started, while the movement goes on.
  BrenvikTween::Cancella(&Object(), Tween::TipoTween::Punch);
  BrenvikTween::Punch(Object(), PUNCHED, 1, seconds);
}

void BuildBoardPiece(BoardPiece& piece) {
  auto addPart = [&](const char* name, Vec2 place, Color color) {
    Vec2 size{CheckeredBoard::SQUARE, CheckeredBoard::SQUARE};
    return Ref(AddBox(piece.Object(), name, At(CENTER, place, size), color));
  };
  // Added before the picture, so that it lies beneath it, as both share one drawing order.
  piece.shadow = addPart("Shadow", SHADOW_OFFSET, Look::SHADOW.WithAlpha(SHADOW_OPACITY));
  piece.sprite = addPart("Picture", {}, {});
}

void BoardEffects::Burst(const BoardPiece& piece) {
  bursts.PlayEffect(piece.Object().Position(), BURST_SECONDS).color = piece.sprite->color;
}

BoardEffects& AddBoardEffects(SceneObject& board) {
  SceneObject& object = board.AddChild("Effects");
  // Effects are measured in squares.
  object.SetLocalScale(CheckeredBoard::SQUARE);
  auto& effects = object.Add<BoardEffects>();
  // OnCreate makes the pool from `burst`, so it must be set before that runs.
  effects.burst = AddParticles(AddTemplates(object), "Burst", Effects::Pop({}), BURSTS);

  effects.suonoSelezionato = FindClip("sounds/piece-lift");
  effects.suonoMangiato = FindClip("sounds/piece-take");
  effects.suonoPromosso = FindClip("sounds/piece-crown");
  effects.suonoMosso = {FindClip("sounds/piece-move"), FindClip("sounds/piece-move2"), FindClip("sounds/piece-move3")};
  return effects;
}
