#include "BrenvikFramework/input/JoystickMobile.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

void JoystickMobile::OnFirstFrame() {
  if (tipoJoystick == TipoJoystick::Dinamico) graficaJoystick->SetActive(false);
}

void JoystickMobile::SetInteractable(bool on) {
  if (!on) CancellaTocco();
  triggerJoystick->SetActive(on);
}

void JoystickMobile::SetJoystickActive(bool isActive) {
  graficaJoystick->SetActive(isActive);
  triggerJoystick->SetActive(isActive);
  if (inactiveJoystick) inactiveJoystick->SetActive(!isActive);
}

void JoystickMobile::AttivaCompletamente() {
  SetInteractable(true);
  if (tipoJoystick == TipoJoystick::Statico) Appari();
}

void JoystickMobile::DisattivaCompletamente() {
  SetInteractable(false);
  Scompari();
}

void JoystickMobile::OnPointerDown(PointerEvent& event) {
  if (IsPremuto()) return;
  finger = event.finger;
  tempoPressione = 0;
  hasDragged = false;
  if (tipoJoystick == TipoJoystick::Dinamico) {
    graficaJoystick->SetLocalPosition(PixelToLocal(*graficaJoystick->Parent(), event.position));
    manopola->SetLocalPosition({});
    Appear(*graficaJoystick);
  }
  eventoOnPress.Raise();
}

void JoystickMobile::OnPointerUp(PointerEvent& event) {
  if (event.finger != finger) return;
  eventoOnRelease.Raise();
  CancellaTocco();
}

void JoystickMobile::CancellaTocco() {
  direzione = {};
  if (std::exchange(finger, -1) < 0) return;
  if (tipoJoystick == TipoJoystick::Dinamico) Disappear(*graficaJoystick);
}

void JoystickMobile::MuoviManopola(Vec2 verso, float velocita) {
  float reach = verso.Length();
  if (reach > distanzaMassima) verso *= distanzaMassima / reach;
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
    MuoviManopola(direzione * distanzaMassima, velocitaRitorno);
    return;
  }
  tempoPressione += seconds;
  MuoviManopola(PixelToLocal(*graficaJoystick, touch->position), velocitaLerp);
  Vec2 way = distanzaMassima > 0 ? manopola->LocalPosition().XY() / distanzaMassima : Vec2{};
  float length = std::min(way.Length(), 1.f);
  direzioneRaw = way.Normalized() * length;
  if (length < deadzone) {
    direzione = {};
  } else {
    direzione = way.Normalized() * curvaSensibilita.Evaluate((length - deadzone) / (1 - deadzone));
    if (!std::exchange(hasDragged, true)) eventoOnBeginDrag.Raise(direzione);
  }
  eventoOnKeep.Raise(direzione);
}
