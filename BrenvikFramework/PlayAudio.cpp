/*
 * Forwards clips to the AudioManager, and logs instead of playing when there is none. Both
 * overloads ask HasPlayer before they call Instance, so a missing manager ends the call early.
 */
#include "BrenvikFramework/PlayAudio.h"

#include "foundation/Enforce.h"
#include "foundation/Log.h"

namespace {

bool HasPlayer() { return Enforce::True(AudioManager::IsCreato(), "No AudioManager instance - no sound for you!"); }

}  // namespace

void Utils::PlayAudio(const Clip& clip, const PlayOptions& options, const Caller& caller) {
  if (!clip) return Log::Error("AudioClip null - no sound for you! - caller: " + std::string(caller.function));
  if (HasPlayer()) AudioManager::Instance()->Play(clip, options);
}

void Utils::PlayAudio(std::span<const Clip> clips, const PlayOptions& options) {
  if (HasPlayer()) AudioManager::Instance()->Play(clips, options);
}
