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
  auto touches = Input::Get().Touches();
  auto touch = std::ranges::find(touches, finger, &Touch::finger);
  if (!IsPremuto() || touch == touches.end()) {
    MuoviManopola({}, velocitaRitorno);
    return;
  }
  tempoPressione += Clock::Get().DeltaTime();
  MuoviManopola(PixelToLocal(*graficaJoystick, touch->position), velocitaLerp);
  Vec2 way = manopola->LocalPosition().XY() / distanzaMassima;
  float length = std::min(way.Length(), 1.f);
  if (length < deadzone) {
    direzione = {};
  } else {
    direzione = way.Normalized() * curvaSensibilita.Evaluate((length - deadzone) / (1 - deadzone));
    if (!std::exchange(hasDragged, true)) eventoOnBeginDrag.Raise(direzione);
  }
  eventoOnKeep.Raise(direzione);
}
