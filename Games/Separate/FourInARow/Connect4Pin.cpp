/*
 * Moves a falling pin frame by frame, as a coroutine that ends when the pin rests. Each pass of
 * the outer loop is one flight, and the first landing alone shows the effect and plays the sound.
 * Gravity must be above 0, as it is a divisor, and bounciness below 1, or the hops would never die
 * out.
 */
#include "Games/Separate/FourInARow/Connect4Pin.h"

#include "engine/ui/RectPlace.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/VFXManager.h"

namespace Connect4 {
namespace {

constexpr float SECONDS_TO_COLUMN = 0.08f;
// Hops that would last fewer seconds than this are skipped.
constexpr float SHORTEST_HOP = 0.03f;
constexpr int BURST_ORDER = 100;

}  // namespace

Routine Connect4Pin::Fall(Vec2 resting, std::function<void()> AudioPlayAction) {
  Vec2 place = Object().LocalPosition().XY();
  float height = place.y - resting.y, upwards = 0;
  // Each flight is computed as one arc, so that it doesn't depend on the frame rate.
  do {
    float landingSpeed = std::sqrt(upwards * upwards + 2 * gravity * height);
    float seconds = (upwards + landingSpeed) / gravity;
    for (float t = 0; t < seconds; t += Clock::Get().DeltaTime()) {
      float x = std::lerp(place.x, resting.x, std::min(t / SECONDS_TO_COLUMN, 1.f));
      Object().SetLocalPosition({x, resting.y + height + upwards * t - gravity * t * t / 2});
      co_await NextFrame();
    }
    Object().SetLocalPosition(resting);
    if (!std::exchange(HasCollided, true)) {
      ShowHit();
      AudioPlayAction();
    }
    place = resting;
    height = 0;
    // With a gravity of 9000 and a bounciness of 0.2, a fall of 900 lands at about 4025. The hops
    // then last 0.18 and 0.036 seconds, and the next, at 0.007, is skipped.
    upwards = landingSpeed * bounciness;
  } while (2 * upwards / gravity > SHORTEST_HOP);
}

void Connect4Pin::ShowHit() const {
  float width = PlaceOf(Object()).Size().x * Object().Scale().x;
  VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, hitPosition->Position(), Look::INK,
                                              HitEffectSize * 0.1f * width, BURST_ORDER);
}

}  // namespace Connect4
