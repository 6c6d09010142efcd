#pragma once

#include "BrenvikFramework/AudioManager.h"
#include "foundation/Caller.h"

// Plays short sounds. Callers need not check anything: a missing AudioManager or clip is logged.
namespace Utils {

void PlayAudio(const Clip& clip, const PlayOptions& options = {}, const Caller& caller = Caller::Here());
// Plays one of the clips at random. Unlike above, an empty list or a missing clip is not logged.
void PlayAudio(std::span<const Clip> clips, const PlayOptions& options = {});

}  // namespace Utils
