/*
 * Plays short clips on a bank of audio sources that is filled once, on creation. A request picks
 * its channel, is dropped if too many channels are busy, and otherwise sets that channel's pitch,
 * volume and clip before starting it.
 */
#include "BrenvikFramework/AudioManager.h"

#include <fmt/format.h>

#include "engine/base/Random.h"

void AudioManager::OnCreate() {
  Singleton::OnCreate();
  for (int i = 0; i < numeroCanali; ++i) canali.emplace_back(Object().Add<AudioSource>());
}

void AudioManager::Play(const Clip& clip, const PlayOptions& options) {
  if (!clip || canali.empty()) return;
  // An out-of-range number is clamped: with 16 channels, 20 becomes 15 and -1 becomes 0.
  Ref<AudioSource> channel = canali[std::clamp(options.channel, 0, int(canali.size()) - 1)];
  if (options.waitForComplete && channel->IsPlaying()) return;

  auto isPlaying = [](const Ref<AudioSource>& source) { return source->IsPlaying(); };
  if (limitaSuoniContemporanei && std::ranges::count_if(canali, isPlaying) >= maxSuoniContemporanei) return;
  if (options.playOnEmptyChannel) {
    auto idle = std::ranges::find_if_not(canali, isPlaying);
    // With no idle source the requested channel stays selected, even if it is busy.
    if (idle != canali.end()) channel = *idle;
  }
  // A pitch of 1 with a `randomPitch` of 0.1 gives 0.9 to 1.1.
  channel->SetPitch(options.pitch + Random::Get().Range(-options.randomPitch, options.randomPitch));
  channel->SetVolume(options.volume);
  channel->clip = clip;
  channel->Play();
}

void AudioManager::Play(std::span<const Clip> arrayClip, const PlayOptions& options) {
  if (!arrayClip.empty()) Play(Random::Get().Element(arrayClip), options);
}

bool AudioManager::IsChannelPlaying(int canaleDaControllare) const {
  if (canaleDaControllare < 0 || canaleDaControllare >= int(canali.size())) {
    EngineLog::Warning(fmt::format("AUDIO MANAGER: Non esiste il canale numero {}", canaleDaControllare));
    return false;
  }
  return canali[canaleDaControllare]->IsPlaying();
}

void SoundParameters::Play() const {
  if (sound.empty() || !AudioManager::IsCreato()) return;
  AudioManager::Instance()->Play(sound, {.pitch = pitch, .randomPitch = randomPitch, .volume = volume});
}
