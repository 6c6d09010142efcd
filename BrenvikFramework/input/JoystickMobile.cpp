/*
 * Turns one finger into a direction, by way of the knob rather than the finger itself. A press
 * claims the finger; Step then reads the knob, moves it on towards the touch and raises the
 * events, until the release or CancellaTocco lets go of the finger. Step runs from OnFrame or
 * OnPhysicsStep, whichever onFixedUpdate selects. With no finger held, the stored direction drives
 * the knob instead, which is how SetDirezione becomes visible.
 */
#include "BrenvikFramework/input/JoystickMobile.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

void JoystickMobile::OnFirstFrame() {
  if (!triggerJoystick || !graficaJoystick || !manopola) {
    EngineLog::Warning("JoystickMobile: its area, its base or its knob is missing");
    return SetEnabled(false);
  }
  if (IsDinamico()) graficaJoystick->SetActive(false);
}

void JoystickMobile::DisattivaInterazione() {
  CancellaTocco();
  SetInteractable(false);
}

void JoystickMobile::SetJoystickActive(bool isActive) {
  graficaJoystick->SetActive(isActive);
  triggerJoystick->SetActive(isActive);
  if (inactiveJoystick) inactiveJoystick->SetActive(!isActive);
}

void JoystickMobile::AttivaCompletamente() {
  SetInteractable(true);
  if (IsStatico()) Appari();
}

void JoystickMobile::DisattivaCompletamente() {
  DisattivaInterazione();
  Scompari();
}

Vec2 JoystickMobile::GetPosizioneInCoordinateUI(Vec2 pixel) const {
  return Canvas::RootOf(*graficaJoystick)->FromPixel(pixel);
}

void JoystickMobile::SetPosizioneRectTransform(SceneObject& rect, Vec2 posizione) const {
  rect.SetPosition(Canvas::RootOf(*graficaJoystick)->Object().ToWorld(posizione));
}

void JoystickMobile::OnPointerDown(PointerEvent& event) {
  // A second finger is ignored until the first is let go.
  if (IsPremuto()) return;
  finger = event.finger;
  posizionePointerIniziale = PixelToLocal(*triggerJoystick, event.position);
  hasDragged = false;
  if (IsDinamico()) {
    SetPosizioneRectTransform(*graficaJoystick, GetPosizioneInCoordinateUI(event.position));
    manopola->SetLocalPosition({});
    Appear(*graficaJoystick);
  } else {
    MuoviManopola(PixelToLocal(*graficaJoystick, event.position), velocitaLerp);
  }
  eventoOnPress.Raise();
}

void JoystickMobile::OnPointerUp(PointerEvent& event) {
  if (event.finger != finger) return;
  // Listeners can still read the last direction and the press time, which CancellaTocco clears.
  eventoOnRelease.Raise();
  CancellaTocco();
}

void JoystickMobile::CancellaTocco() {
  direzione = {};
  tempoPressione = 0;
  // The direction is zeroed even without a press, but the base is hidden only if a finger was
  // held.
  if (std::exchange(finger, -1) < 0) return;
  if (IsDinamico()) Disappear(*graficaJoystick);
}

float JoystickMobile::Reach() const {
  if (!limitatoreDistanzaMassima) return distanzaMassima;
  return graficaJoystick->ToLocal(limitatoreDistanzaMassima->Position()).XY().Length();
}

void JoystickMobile::MuoviManopola(Vec2 verso, float velocita) {
  float length = verso.Length(), reach = Reach();
  if (length > reach) verso *= reach / length;
  // At 35 and 0.02 s the knob covers 0.7 of the way; the clamp keeps a long frame from
  // overshooting.
  float share = std::clamp(velocita * Clock::Get().UnscaledDeltaTime(), 0.f, 1.f);
  manopola->SetLocalPosition(Lerp(manopola->LocalPosition(), verso, share));
}

void JoystickMobile::OnFrame() {
  if (!onFixedUpdate) Step(Clock::Get().DeltaTime());
}

void JoystickMobile::OnPhysicsStep() {
  if (onFixedUpdate) Step(PHYSICS_STEP);
}

void JoystickMobile::Step(float seconds) {
  auto touches = Input::Get().Touches();
  auto touch = std::ranges::find(touches, finger, &Touch::finger);
  if (!IsPremuto() || touch == touches.end()) {
    MuoviManopola(direzione * Reach(), velocitaRitorno);
    return;
  }
  tempoPressione += seconds;
  // Read before the knob moves, so the direction trails the touch by a step.
  Vec2 way = Reach() > 0 ? manopola->LocalPosition().XY() / Reach() : Vec2{};
  MuoviManopola(PixelToLocal(*graficaJoystick, touch->position), velocitaLerp);
  float length = std::min(way.Length(), 1.f);
  direzioneRaw = way.Normalized() * length;
  if (length < deadzone) {
    direzione = {};
  } else {
    // Stretches what lies beyond the dead zone to 0..1: with 0.05, a length of 0.525 gives 0.475 /
    // 0.95 = 0.5.
    direzione = way.Normalized() * curvaSensibilita.Evaluate((length - deadzone) / (1 - deadzone));
    if (!std::exchange(hasDragged, true)) eventoOnBeginDrag.Raise(direzione);
  }
  eventoOnKeep.Raise(direzione);
}
