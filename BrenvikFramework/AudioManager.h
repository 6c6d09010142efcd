#pragma once

#include <span>

#include "BrenvikFramework/Singleton.h"
#include "engine/sound/AudioSource.h"

// How a short sound is played.
struct PlayOptions {
  float pitch = 1;
  // The pitch varies at random by up to this, up or down.
  float randomPitch = 0;
  float volume = 1;
  int channel = 0;
  // Skips the sound if `channel` is still playing.
  bool waitForComplete = false;
  // Takes an idle channel when there is one, whatever `channel` says.
  bool playOnEmptyChannel = true;
};

// The app's one player of short sounds: a bank of channels, with a limit on how many play at once. A sound that comes
// when the limit is reached is dropped.
class AudioManager : public Singleton<AudioManager> {
 public:
  int numeroCanali = 16;
  bool limitaSuoniContemporanei = true;
  int maxSuoniContemporanei = 16;

  void Play(const Clip& clip, const PlayOptions& options = {});
  // Plays one of the clips at random, or nothing if there are none.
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

// The sound of a button or a panel: one of several clips, chosen at random.
struct SoundParameters {
  std::vector<Clip> sound{};
  // In real seconds. Only the sound of a panel that appears is delayed.
  float delay = 0;
  float pitch = 1;
  float randomPitch = 0;
  float volume = 1;

  // Silent when there is no clip, or no player.
  void Play() const;
};
