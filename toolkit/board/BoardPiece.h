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
  // The same picture as a shadow, which is visible while the piece is lifted.
  Ref<Image> shadow;

  // Also ends any animations from an earlier use of the piece.
  void Appear(Vec2 place, Color color, float delay = 0);
  void Vanish();
  void SetPicture(const Picture& picture);
  // A lifted piece is drawn over the others, and casts a shadow.
  void SetLifted(bool lifted);
  // Stops the piece where it is, and restores its size.
  void Stop();
  // The piece is lifted while it slides.
  void SlideTo(Vec2 place, float seconds, const AnimationCurve& curve);
  bool IsSliding() const { return BrenvikTween::IsTweening(&Object(), Tween::TipoTween::Muovi); }
  // Grows for a moment.
  void Punch(float seconds);
};

void BuildBoardPiece(BoardPiece& piece);

// Adds the template for a game's pieces, which is itself invisible.
template <class Piece>
Piece& AddBoardPiece(SceneObject& board) {
  auto& piece = AddElement(AddTemplates(board), "Piece", {}).Add<Piece>();
  BuildBoardPiece(piece);
  return piece;
}

// The sounds and effects of moves.
class BoardEffects : public Component {
 public:
  Clip suonoSelezionato, suonoMangiato, suonoPromosso;
  std::vector<Clip> suonoMosso;
  Ref<Particles> burst;

  // Makes scraps in the piece's colour fly from its place.
  void Burst(const BoardPiece& piece);

  void OnCreate() override { bursts = ParticleSystemPool(*this, *burst); }

 private:
  ParticleSystemPool bursts;
};

BoardEffects& AddBoardEffects(SceneObject& board);
