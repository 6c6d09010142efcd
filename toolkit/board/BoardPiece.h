#pragma once

#include "BrenvikFramework/BrenvikTween.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Graphic.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/scene/SceneBuilding.h"

// A piece of cardboard on a checkered board: it pops up, is lifted, slides and shrinks away.
class BoardPiece : public Component {
 public:
  static constexpr float VANISH_SECONDS = 0.2f;

  Ref<Image> sprite;
  // The same picture, seen while the piece is lifted.
  Ref<Image> shadow;

  // Whatever it did in an earlier use is over.
  void Appear(Vec2 place, Color color, float delay = 0);
  void Vanish();
  void SetPicture(const Picture& picture);
  // Over the other pieces, with its shadow below it.
  void SetLifted(bool lifted);
  // Stops where it is, at its own size.
  void Stop();
  // Lifted on its way.
  void SlideTo(Vec2 place, float seconds, const AnimationCurve& curve);
  bool IsSliding() const { return BrenvikTween::IsTweening(&Object(), Tween::TipoTween::Muovi); }
  // Swells for a moment.
  void Punch(float seconds);
};

void BuildBoardPiece(BoardPiece& piece);

// The template for the pieces of a game, which is not seen itself.
template <class Piece>
Piece& AddBoardPiece(SceneObject& board) {
  auto& piece = AddElement(AddTemplates(board), "Piece", {}).Add<Piece>();
  BuildBoardPiece(piece);
  return piece;
}

// What is heard and seen when pieces are played.
class BoardEffects : public Component {
 public:
  Clip suonoSelezionato, suonoMangiato, suonoPromosso;
  std::vector<Clip> suonoMosso;
  Ref<Particles> burst;

  // Scraps in its colour fly from where it stands.
  void Burst(const BoardPiece& piece);

  void OnCreate() override { bursts = ParticleSystemPool(*this, *burst); }

 private:
  ParticleSystemPool bursts;
};

BoardEffects& AddBoardEffects(SceneObject& board);
