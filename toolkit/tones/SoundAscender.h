#pragma once

#include <functional>
#include <optional>

#include "engine/sound/AudioSource.h"
#include "foundation/Timers.h"

// Lets sounds that follow each other climb a scale.
//
//   ascender.Play(clip, {.autoAscend = true});   // each a step higher, until the player pauses
class SoundAscender {
 public:
  struct Settings {
    // How soon a sound must follow the one before to go on climbing; below 0 it always does.
    int thresholdMs = 1500;
    // Steps of a chord instead of the whole scale.
    bool chordalAscension = false;
    bool resetAscensionWhenPitchMultiplierChanges = false;
    // Begins anew from below after so many octaves; -1 is never.
    int maxOctaves = -1;
  };
  struct Tone {
    int note = 0;
    float pitchMultiplier = 1;
    // Takes the note after the last one while the ascent goes on.
    bool autoAscend = false;
    float volume = 1;
  };

  SoundAscender() = default;
  explicit SoundAscender(const Settings& settings) : settings(settings) {}

  // How many times faster a sound is played for a note. Seven notes make an octave, three of a chord.
  static float GetPitch(int n, bool chordalAscension = false, int maxOctaves = -1);

  // Return the note that was played.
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
