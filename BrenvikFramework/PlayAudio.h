#pragma once

#include "BrenvikFramework/AudioManager.h"
#include "foundation/Caller.h"

// Short sounds for code that need not care whether there is a player of sounds: what is missing is logged.
namespace Utils {

void PlayAudio(const Clip& clip, const PlayOptions& options = {}, const Caller& caller = Caller::Here());
// One of them, by chance.
void PlayAudio(std::span<const Clip> clips, const PlayOptions& options = {});

}  // namespace Utils
