#include "Games/Separate/FourInARow/Connect4Pin.h"

#include "engine/ui/RectPlace.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/VFXManager.h"

namespace Connect4 {
namespace {

// A hop that would last less than this many seconds is left out.
constexpr float SHORTEST_HOP = 0.03f;
constexpr int BURST_ORDER = 100;

}  // namespace

Routine Connect4Pin::Fall(float restingY, std::function<void()> AudioPlayAction) {
  Vec2 place = Object().LocalPosition().XY();
  float height = place.y - restingY, upwards = 0;
  // Each flight is one arc, so that it is the same at every frame rate.
  do {
    float landingSpeed = std::sqrt(upwards * upwards + 2 * gravity * height);
    float seconds = (upwards + landingSpeed) / gravity;
    for (float t = 0; t < seconds; t += Clock::Get().DeltaTime()) {
      Object().SetLocalPosition({place.x, restingY + height + upwards * t - gravity * t * t / 2});
      co_await NextFrame();
    }
    Object().SetLocalPosition({place.x, restingY});
    if (!std::exchange(HasCollided, true)) {
      ShowHit();
      AudioPlayAction();
    }
    height = 0;
    upwards = landingSpeed * bounciness;
  } while (2 * upwards / gravity > SHORTEST_HOP);
}

void Connect4Pin::ShowHit() const {
  float width = PlaceOf(Object()).Size().x * Object().Scale().x;
  VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, hitPosition->Position(), Look::INK,
                                              HitEffectSize * 0.1f * width, BURST_ORDER);
}

}  // namespace Connect4
