#pragma once

#include "BrenvikFramework/PlayAudio.h"
#include "foundation/Waiting.h"
#include "toolkit/scene/Haptic.h"

// Actions that a component can delay, in game time. Without a delay they happen at once. If the object is deactivated
// before the time is over, they don't happen at all.
namespace BehaviourExtensions {

template <class Action>
void DoAfterDelayOrNow(Component& component, float delay, Action action) {
  delay == 0 ? action() : void(Utils::DoAfterDelay(component, delay, action));
}

inline void DoHeavyHaptic(Component& component, float delay = 0) {
  DoAfterDelayOrNow(component, delay, Haptic::HeavyFeedback);
}
inline void DoMediumHaptic(Component& component, float delay = 0) {
  DoAfterDelayOrNow(component, delay, Haptic::MediumFeedback);
}
inline void DoLightHaptic(Component& component, float delay = 0) {
  DoAfterDelayOrNow(component, delay, Haptic::LightFeedback);
}

inline void PlayAudio(Component& component, const Clip& clip, const PlayOptions& options = {}, float delay = 0) {
  DoAfterDelayOrNow(component, delay, [=, caller = Caller::Here()] { Utils::PlayAudio(clip, options, caller); });
}

}  // namespace BehaviourExtensions
