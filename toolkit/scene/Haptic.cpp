/*
 * Sends every pulse through one helper, which asks for the player's setting first and catches
 * whatever is thrown, so a failed vibration can't interrupt the caller.
 */
#include "toolkit/scene/Haptic.h"

#include "engine/base/Platform.h"
#include "foundation/Log.h"
#include "foundation/User.h"

namespace {

void Shake(Pulse pulse) {
  try {
    if (VellumoUser::instance().hapticFeedbackEnabled) Platform::Get().Shake(pulse);
  } catch (...) {
    Log::CurrentException();
  }
}

}  // namespace

void Haptic::HeavyFeedback() { Shake(Pulse::Heavy); }
void Haptic::MediumFeedback() { Shake(Pulse::Medium); }
void Haptic::LightFeedback() { Shake(useKeyboardTapForLightFeedback ? Pulse::KeyTap : Pulse::Light); }
void Haptic::TrulyLightFeedback() { Shake(Pulse::Light); }
