#pragma once

#include "engine/sound/Mixer.h"

// Plays one clip at a time. It stops when its object is deactivated.
class AudioSource : public Component {
 public:
  Clip clip;
  bool loop = false;
  // Whether it starts to play whenever it is enabled.
  bool playOnEnable = false;

  // How many times faster than recorded it plays, which also makes it higher.
  float Pitch() const { return pitch; }
  void SetPitch(float factor);
  float Volume() const { return volume; }
  void SetVolume(float factor);
  // With a filter, the source plays from Play to Stop, even without a clip or after its end.
  void SetFilter(AudioFilter newFilter);

  // Plays the clip from the start, and stops what it was playing before.
  void Play();
  void Stop();
  void Pause();
  void Resume();
  // False while it is paused.
  bool IsPlaying() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  float pitch = 1, volume = 1;
  Transient<AudioFilter> filter;
  Transient<std::shared_ptr<Mixer::Voice>> voice;
};
