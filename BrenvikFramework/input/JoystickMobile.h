#pragma once

#include "BrenvikFramework/BTransition.h"
#include "engine/ui/EventSystem.h"

// A joystick on the screen: a knob follows the finger within its reach, and gives a direction of length 1 at most. The
// component belongs on the touch area or on an object above it in the tree.
class JoystickMobile : public Component, public PointerDownHandler, public PointerUpHandler {
 public:
  // A dynamic joystick appears where the finger goes down.
  enum class TipoJoystick { Statico, Dinamico };

  TipoJoystick tipoJoystick = TipoJoystick::Statico;
  // The touch area, the base, the knob, which is a child of the base, and what is shown while the joystick is off.
  Ref<SceneObject> triggerJoystick, graficaJoystick, manopola, inactiveJoystick;
  // How far the knob goes, in canvas units. `limitatoreDistanzaMassima` replaces it by its own distance from the base.
  float distanzaMassima = 50;
  Ref<SceneObject> limitatoreDistanzaMassima;
  // How quickly the knob follows the finger, and how quickly it returns; larger is faster.
  float velocitaLerp = 35, velocitaRitorno = 10;
  // Below this fraction of the reach the direction is zero; beyond it the curve says how strong it is.
  float deadzone = 0.05f;
  AnimationCurve curvaSensibilita{{0, 0, 3, 3}, {1, 1}};

  bool onFixedUpdate = false;
  Event<> eventoOnPress, eventoOnRelease;
  // Once in each press, when it leaves the dead zone.
  Event<Vec2> eventoOnBeginDrag;
  // In every frame of the press, or in every physics step with `onFixedUpdate`.
  Event<Vec2> eventoOnKeep;

  Vec2 Direzione() const { return direzione; }
  // Before the curve and the dead zone.
  Vec2 DirezioneRaw() const { return direzioneRaw; }
  // While no finger holds the knob, it shows this direction.
  void SetDirezione(Vec2 to) { direzione = to / std::max(to.Length(), 1.f); }
  void SetDirezioneRaw(Vec2 to) { direzioneRaw = to / std::max(to.Length(), 1.f); }
  bool IsInDeadzone() const { return direzioneRaw.Length() < deadzone; }
  bool IsStatico() const { return tipoJoystick == TipoJoystick::Statico; }
  bool IsDinamico() const { return tipoJoystick == TipoJoystick::Dinamico; }
  bool IsPremuto() const { return finger >= 0; }
  float TempoPressione() const { return tempoPressione; }
  // Where the press began, as seen from the touch area.
  Vec2 PosizionePointerIniziale() const { return posizionePointerIniziale; }
  float DistanzaMassimaWorld() const { return Reach() * graficaJoystick->Scale().x; }

  // Activates or deactivates the touch area.
  void SetInteractable(bool on) { triggerJoystick->SetActive(on); }
  void SetJoystickActive(bool isActive);
  bool IsInteractable() const { return triggerJoystick->IsActiveSelf(); }
  void AttivaInterazione() { SetInteractable(true); }
  // A press ends without the release event.
  void DisattivaInterazione();
  // These two also show and hide the base. That of a dynamic joystick still appears only with the finger.
  void AttivaCompletamente();
  void DisattivaCompletamente();
  void Appari(BTransition::Action callback = nullptr) { Appear(*graficaJoystick, std::move(callback)); }
  void Scompari(BTransition::Action callback = nullptr) { Disappear(*graficaJoystick, std::move(callback)); }

  // A pixel of the screen as a point of the joystick's canvas.
  Vec2 GetPosizioneInCoordinateUI(Vec2 pixel) const;
  // Moves an element to a point of the canvas.
  void SetPosizioneRectTransform(SceneObject& rect, Vec2 posizione) const;

  // Ends the press without an event.
  void CancellaTocco();

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnDisable() override { CancellaTocco(); }

 private:
  void Step(float seconds);
  void MuoviManopola(Vec2 verso, float velocita);
  float Reach() const;

  int finger = -1;
  float tempoPressione = 0;
  bool hasDragged = false;
  Vec2 direzione, direzioneRaw, posizionePointerIniziale;
};
