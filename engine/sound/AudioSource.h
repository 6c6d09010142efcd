#pragma once

#include "engine/sound/Mixer.h"

// Plays one clip at a time. It falls silent when its object is made inactive.
class AudioSource : public Component {
 public:
  Clip clip;
  bool loop = false;
  // Begins to play whenever it is enabled.
  bool playOnEnable = false;

  // How many times faster, and so higher, than recorded.
  float Pitch() const { return pitch; }
  void SetPitch(float factor);
  float Volume() const { return volume; }
  void SetVolume(float factor);
  // With a filter the source sounds from Play to Stop, with or without a clip.
  void SetFilter(AudioFilter newFilter);

  // From the start of the clip; what it played until now is cut off.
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
