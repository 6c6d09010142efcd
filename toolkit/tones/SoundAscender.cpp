/*
 * Turns note numbers into pitch factors and plays sounds with them. The other Play overloads wrap
 * their sound in a function of pitch and volume and pass it to the last one, which picks the note.
 * That one keeps the note and time of what it played, and so decides whether the next call climbs
 * further.
 */
#include "toolkit/tones/SoundAscender.h"

#include <array>

#include "BrenvikFramework/PlayAudio.h"
#include "foundation/Enforce.h"

namespace {

constexpr std::array DIATONIC_PITCHES{1.0,          1.1224554916, 1.2599063306, 1.334820361,
                                      1.4982764446, 1.6817486231, 1.8876879775, 2.0,
                                      2.2449109832, 2.5198126612, 2.669640722};
constexpr std::array CHORDAL_PITCHES{1.0, 1.2599063306, 1.4982764446, 2.0};

constexpr int MOST_OCTAVES = 10;

}  // namespace

float SoundAscender::GetPitch(int n, bool chordalAscension, int maxOctaves) {
  std::span<const double> pitches = DIATONIC_PITCHES;
  if (chordalAscension) pitches = CHORDAL_PITCHES;
  int notesPerOctave = chordalAscension ? 3 : 7;

  // In C++, % keeps the sign, so -7 would become note 0 and pass the check below; negative notes
  // therefore skip this. With one octave of the full scale, note 10 becomes 10 % 7 = 3.
  if (maxOctaves > 0 && n >= 0) n %= notesPerOctave * maxOctaves;
  if (!Enforce::GreaterThan(n, -1)) return float(pitches[0]);
  int octaves = 0;
  // Note 80 of the full scale loses 70 in ten steps and is looked up as 10, times 1024. Note 81
  // needs an eleventh step, which takes `octaves` past MOST_OCTAVES, so 2048 is returned with a
  // warning.
  for (; n >= int(pitches.size()) && octaves <= MOST_OCTAVES; ++octaves) n -= notesPerOctave;
  auto multiplier = float(1 << octaves);
  if (octaves <= MOST_OCTAVES) return float(pitches[n] * multiplier);
  Log::Warning("GetPitch - n was way too high ..... just returning result: " + TextForm(multiplier));
  return multiplier;
}

int SoundAscender::Play(const Clip& clip, const Tone& tone) {
  return Play([&](float pitch, float volume) { Utils::PlayAudio(clip, {.pitch = pitch, .volume = volume}); }, tone);
}

int SoundAscender::Play(AudioSource& source, const Tone& tone) {
  return Play(
      [&](float pitch, float volume) {
        source.SetPitch(pitch);
        source.SetVolume(volume);
        source.Play();
      },
      tone);
}

int SoundAscender::Play(const std::function<void(float pitch)>& play, const Tone& tone) {
  return Play([&](float pitch, float) { play(pitch); }, tone);
}

int SoundAscender::Play(const std::function<void(float pitch, float volume)>& play, const Tone& tone) {
  int note = tone.note;
  if (!AudioManager::IsCreato()) {
    PrefixedLog("SoundAscender.Play").Error("No AudioManager instance - no sound for you!");
    return note;
  }
  if (tone.autoAscend) {
    bool isOther = std::exchange(lastPitchMultiplier, tone.pitchMultiplier) != tone.pitchMultiplier;
    if (isOther && settings.resetAscensionWhenPitchMultiplierChanges) timeSinceLast.reset();
    bool goesOn = timeSinceLast && (settings.thresholdMs < 0 || timeSinceLast->Ms() < settings.thresholdMs);
    // May count past maxOctaves, as GetPitch wraps the number itself.
    if (goesOn) note = lastNote + 1;
  }
  play(GetPitch(note, settings.chordalAscension, settings.maxOctaves) * tone.pitchMultiplier, tone.volume);
  // Is also set by sounds without autoAscend, so an ascending one soon after note 6 plays 7.
  lastNote = note;
  timeSinceLast.emplace();
  return note;
}
