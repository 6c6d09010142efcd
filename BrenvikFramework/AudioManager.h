#pragma once

#include <span>

#include "BrenvikFramework/Singleton.h"
#include "engine/sound/AudioSource.h"

// How a short sound is played.
struct PlayOptions {
  float pitch = 1;
  // The pitch is off by up to this, each time differently.
  float randomPitch = 0;
  float volume = 1;
  int channel = 0;
  // Is not played at all while its channel still sounds.
  bool waitForComplete = false;
  // Takes an idle channel when there is one, whatever `channel` says.
  bool playOnEmptyChannel = true;
};

// The app's one player of short sounds: a bank of channels, and a cap on how many sound at once. What comes when the
// cap is reached is dropped; nothing that sounds is cut off for it.
class AudioManager : public Singleton<AudioManager> {
 public:
  int numeroCanali = 16;
  bool limitaSuoniContemporanei = true;
  int maxSuoniContemporanei = 16;

  void Play(const Clip& clip, const PlayOptions& options = {});
  // One of them, by chance; none of none.
  void Play(std::span<const Clip> arrayClip, const PlayOptions& options = {});
  void PlayWithRandomPitch(const Clip& suono) { Play(suono, {.randomPitch = 0.1f}); }
  bool IsChannelPlaying(int canaleDaControllare) const;

  void OnCreate() override;

 private:
  std::vector<Ref<AudioSource>> canali;
};

namespace AudioManagerExtensionMethod {

inline void Play(const Clip& clip, const PlayOptions& options = {}) {
  if (AudioManager* player = AudioManager::Instance()) player->Play(clip, options);
}
inline void Play(std::span<const Clip> arrayClip, const PlayOptions& options = {}) {
  if (AudioManager* player = AudioManager::Instance()) player->Play(arrayClip, options);
}

}  // namespace AudioManagerExtensionMethod

// A sound of a button or a panel: one of several clips, by chance.
struct SoundParameters {
  std::vector<Clip> sound{};
  float delay = 0;
  float pitch = 1;
  float randomPitch = 0;
  float volume = 1;

  // Silent when there is no clip, or no player.
  void Play() const;
};
