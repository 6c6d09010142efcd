/*
 * Mixes the running generators into the sound of an AudioSource on the same object. The getters
 * reuse a stopped generator of the right type or add a new one to a list, which the source's
 * filter walks through for each buffer. The filter runs on the audio thread, so the list is
 * searched and extended under the mixer's lock.
 */
#include "toolkit/tones/AudioGenerators.h"

#include "engine/core/SceneObject.h"
#include "engine/sound/AudioSource.h"

AudioGenerators::Generators& AudioGenerators::All() {
  if (!*generators) *generators = std::make_shared<Generators>();
  return **generators;
}

void AudioGenerators::OnEnable() {
  All();
  auto& source = Object().GetOrAdd<AudioSource>();
  // The filter holds its own share of the list, so the list lives as long as the filter does. The
  // buffer is cleared first because generators add to it.
  source.SetFilter([all = *generators](std::span<float> data, int channels) {
    std::ranges::fill(data, 0.f);
    for (const auto& generator : *all) {
      if (!generator->IsStopped()) generator->OnAudioFilterRead(data, channels);
    }
  });
  source.Play();
}

void AudioGenerators::OnDisable() {
  if (auto* source = Object().Get<AudioSource>()) source->Stop();
}

template <class T>
std::shared_ptr<T> AudioGenerators::FindStopped() const {
  // All() must have been called before, as the list is not created here.
  for (const auto& generator : **generators) {
    auto found = std::dynamic_pointer_cast<T>(generator);
    if (found && found->IsStopped()) return found;
  }
  return nullptr;
}

std::shared_ptr<Oscillator> AudioGenerators::GetOscillator(double freq, float clip, float gain) {
  Generators& all = All();
  auto lock = Mixer::Get().Lock();
  auto oscillator = FindStopped<Oscillator>();
  if (oscillator) {
    oscillator->Restart(freq, gain, clip);
  } else {
    oscillator = std::make_shared<Oscillator>(freq, gain, clip);
    all.push_back(oscillator);
  }
  return oscillator;
}

std::shared_ptr<DualOscillator> AudioGenerators::GetDualOscillator() {
  Generators& all = All();
  // It still counts as stopped when returned, so a second call before its tones are set would hand
  // out the same one.
  if (auto stopped = FindStopped<DualOscillator>()) return stopped;
  auto tone = std::make_shared<DualOscillator>();
  all.push_back(tone);
  return tone;
}

std::shared_ptr<DualOscillator> AudioGenerators::GetOscillatorWithLowerHarmonic(double freq, float clip, float gain,
                                                                                float lowerHarmonicVolumeDivisor,
                                                                                int id) {
  auto lock = Mixer::Get().Lock();
  auto tone = GetDualOscillator();
  tone->osc1.emplace(freq, clip, gain);
  // With a `freq` of 440, a `clip` of 0.4 and a divisor of 2, this wave has 220 and an amplitude
  // of 0.2.
  tone->osc2.emplace(freq * 0.5, clip / lowerHarmonicVolumeDivisor, gain / lowerHarmonicVolumeDivisor);
  tone->id = id;
  return tone;
}
