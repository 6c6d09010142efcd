#pragma once

#include "BrenvikFramework/AudioManager.h"
#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/WrappedEvent.h"

// The timing and the curve of an animation.
struct AnimationParameters {
  float delay = 0;
  float duration = 0.2f;
  AnimationCurve curve = CurvaAnimazione::Smooth();

  float OverallDuration() const { return duration + delay; }
  float DurataComplessiva() const { return OverallDuration(); }
};

// The parts of an animation. The values are where a panel comes from, or where it goes to.
struct ScaleAnimation {
  Vec3 scale;
  AnimationParameters parameters{};
};
struct MovementAnimation {
  // An offset. With `position` set, the panel comes from or goes to the place of that object instead.
  Vec3 vector;
  Ref<SceneObject> position{};
  bool localCoordinates = true;
  AnimationParameters parameters{};

  bool IsMovimentoPosizione() const { return bool(position); }
  bool IsMovimentoVettore() const { return !position; }
};
struct RotationAnimation {
  Vec3 degrees;
  AnimationParameters parameters{};
};
struct OpacityAnimation {
  float opacity = 0;
  AnimationParameters parameters{};
  // For a Renderer: which colour of its materials fades.
  std::string colorPropertyName = "_Color";
};

// How a panel appears or disappears. A part that is not set is not animated.
struct FullAnimation {
  std::optional<ScaleAnimation> scale{};
  std::optional<MovementAnimation> movement{};
  std::optional<RotationAnimation> rotation{};
  std::optional<OpacityAnimation> opacity{};
  SoundParameters sound{};
  WrappedEvent<> animationStartedEvent{};
  WrappedEvent<> animationFinishedEvent{};

  // The time until the last of its parts has ended.
  float TotalAnimationTime() const;
  float TempoAnimazioneTotale() const { return TotalAnimationTime(); }
};

using ParametriAnimazione = AnimationParameters;
using ParametriSuono = SoundParameters;
using AnimazioneScala = ScaleAnimation;
using AnimazioneMovimento = MovementAnimation;
using AnimazioneRotazione = RotationAnimation;
using AnimazioneOpacita = OpacityAnimation;
using AnimazioneCompleta = FullAnimation;

// Makes a panel appear and disappear with an animation, to and from its state at rest.
//
// The callbacks run in game time, so not while the time scale is 0. A callback is never called if the panel is already
// appearing or disappearing as asked, if it turns back before the end, if the object is deactivated (or already is when
// it should disappear), or if the transition is destroyed or its tweens are cancelled.
class BTransition : public Component {
 public:
  using Action = std::function<void()>;

  // The animation ignores the time scale.
  bool timeIndependent = true;
  // If true, the panel always rests where it was at first. If false, an entry in world coordinates ends where the panel
  // is when the entry begins.
  bool isStatic = true;
  // Appears automatically: whenever it is enabled, or on its first frame.
  bool onEnable = false;
  bool onStart = false;
  FullAnimation entryAnimation;
  FullAnimation exitAnimation;

  void Appear(Action callback = nullptr);
  // Deactivates the object at the end, after the callback, unless the callback has made it appear again.
  void Disappear(Action callback = nullptr) { Disappear(true, std::move(callback)); }
  void Disappear(bool deactivate, Action callback = nullptr);
  // True when there was something to cancel.
  bool CancelAnimation();
  // Takes the present state as the state at rest, unless that is already known. Called automatically when the object is
  // created, for an interface element on its first frame, or earlier when an animation is played.
  void Initialize();
  // The two steps of Initialize.
  void GetReference();
  void GetInitialValues();
  float GetOpacity(const OpacityAnimation& animation) const { return graphic.GetAlpha(animation.colorPropertyName); }
  void SetOpacity(float opacity, const OpacityAnimation& animation) const {
    graphic.SetAlpha(opacity, true, animation.colorPropertyName);
  }
  void Deactivate() { Object().SetActive(false); }

  void Appari(Action callback = nullptr) { Appear(std::move(callback)); }
  void Scompari(Action callback = nullptr) { Disappear(true, std::move(callback)); }
  void Scompari(bool disattiva, Action callback = nullptr) { Disappear(disattiva, std::move(callback)); }
  bool CancellaAnimazione() { return CancelAnimation(); }
  void Inizializza() { Initialize(); }
  void PrendiReference() { GetReference(); }
  void PrendiValoriIniziali() { GetInitialValues(); }
  void Disattiva() { Deactivate(); }

  void OnCreate() override;
  void OnEnable() override;
  void OnFirstFrame() override;
  void OnDisable() override;

 private:
  void Shape(const TweenPtr& tween, const AnimationParameters& parameters) const;
  void FadeTo(float from, float to, const OpacityAnimation& animation);
  void MoveToRest(bool local);
  Vec3 Away(const MovementAnimation& movement) const;

  struct Rest {
    Vec3 scale, position, localPosition;
    Quaternion rotation;
    float opacity = 1;
  };
  Transient<std::optional<Rest>> rest;
  ElementoGrafico graphic;
  // Not copied: a copy is neither appearing nor disappearing.
  Transient<bool> isAppearing, isDisappearing;
};

using Transizione = BTransition;

// For objects with or without a transition. Those without one are just switched on or off, and the callback runs at
// once.
inline namespace TransitionExtensionMethod {

void Appear(SceneObject& object, BTransition::Action callback = nullptr);
void Disappear(SceneObject& object, BTransition::Action callback = nullptr);
void Disappear(SceneObject& object, bool deactivate, BTransition::Action callback);

}  // namespace TransitionExtensionMethod
inline namespace TransizioneExtensionMethod {

inline void Appari(SceneObject& object, BTransition::Action callback = nullptr) { Appear(object, std::move(callback)); }
inline void Scompari(SceneObject& object, BTransition::Action callback = nullptr) {
  Disappear(object, std::move(callback));
}
inline void Scompari(SceneObject& object, bool disattiva, BTransition::Action callback) {
  Disappear(object, disattiva, std::move(callback));
}

}  // namespace TransizioneExtensionMethod
