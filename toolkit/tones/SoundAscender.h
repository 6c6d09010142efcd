#pragma once

#include <functional>
#include <optional>

#include "engine/sound/AudioSource.h"
#include "foundation/Timers.h"

// Plays successive sounds on a rising scale.
//
//   ascender.Play(clip, {.autoAscend = true});   // each a step higher, until the player pauses
class SoundAscender {
 public:
  struct Settings {
    // The longest time between two sounds after which the scale still continues. If it is negative, the scale always
    // continues.
    int thresholdMs = 1500;
    // Uses the notes of a chord instead of the whole scale.
    bool chordalAscension = false;
    bool resetAscensionWhenPitchMultiplierChanges = false;
    // The number of octaves after which it starts again from the lowest note; -1 is never.
    int maxOctaves = -1;
  };
  struct Tone {
    int note = 0;
    float pitchMultiplier = 1;
    // While the scale continues, plays the note after the last one instead of `note`.
    bool autoAscend = false;
    float volume = 1;
  };

  SoundAscender() = default;
  explicit SoundAscender(const Settings& settings) : settings(settings) {}

  // How many times faster a sound is played for a note. An octave has seven notes, or three of a chord.
  static float GetPitch(int n, bool chordalAscension = false, int maxOctaves = -1);

  // These return the note that was played.
  int Play(const Clip& clip, const Tone& tone);
  int Play(AudioSource& source, const Tone& tone);
  int Play(const std::function<void(float pitch, float volume)>& play, const Tone& tone);
  int Play(const std::function<void(float pitch)>& play, const Tone& tone);

 private:
  Settings settings;
  std::optional<Timer> timeSinceLast;
  int lastNote = 0;
  float lastPitchMultiplier = -1;
};
