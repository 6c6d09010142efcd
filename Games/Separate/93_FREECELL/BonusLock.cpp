/*
 * Shows or hides the padlock at once, or plays its opening: it swells while it rattles, bursts
 * into particles, and after a pause shrinks to nothing before it is switched off.
 */
#include "Games/Separate/93_FREECELL/BonusLock.h"

#include "engine/core/SceneObject.h"
#include "toolkit/look/Motion.h"
#include "toolkit/scene/Haptic.h"

namespace Freecell {
namespace {

constexpr float RATTLE_SECONDS = 0.35f, RATTLE_DEGREES = 14, RATTLES = 3;
constexpr float SWOLLEN = 1.35f, OPEN_SECONDS = 0.65f, VANISH_SECONDS = 1;

}  // namespace

void BonusLock::SetLockedRequiringRV(bool isLocked) {
  // An opening that is still running would go on turning and scaling the padlock, and would
  // finally hide one that has just been locked again.
  StopRoutines();
  lockedContent->SetActive(isLocked);
  lockedContent->SetLocalAngle(0);
  lockedContent->SetLocalScale(1);
}

Routine BonusLock::OpenRoutine() {
  for (float t = 0; t < 1; t += Clock::Get().DeltaTime() / RATTLE_SECONDS) {
    lockedContent->SetLocalAngle(RATTLE_DEGREES * std::sin(t * RATTLES * 2 * std::numbers::pi_v<float>));
    lockedContent->SetLocalScale(Lerp(1, SWOLLEN, t));
    co_await NextFrame();
  }
  Haptic::HeavyFeedback();
  unlockEffect->Play();
  co_await Seconds(OPEN_SECONDS);
  for (float t = 0; t < 1; t += Clock::Get().DeltaTime() / VANISH_SECONDS) {
    lockedContent->SetLocalScale(Lerp(SWOLLEN, 0, Look::In().Evaluate(t)));
    co_await NextFrame();
  }
  lockedContent->SetActive(false);
}

}  // namespace Freecell
