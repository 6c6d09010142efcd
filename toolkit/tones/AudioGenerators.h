#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "toolkit/tones/Oscillator.h"

// Plays tones that are made while they sound. Those that have faded out are used again.
class AudioGenerators : public Component {
 public:
  std::shared_ptr<Oscillator> GetOscillator(double freq, float clip, float gain);
  // The tone and, quieter, the same an octave lower. `clip` is how loud the waves are, and `gain` where they are cut
  // off.
  std::shared_ptr<DualOscillator> GetOscillatorWithLowerHarmonic(double freq, float clip, float gain,
                                                                 float lowerHarmonicVolumeDivisor = 2, int id = -1);

  // One that is silent, or a new one, for whoever gives it its tones. Mixer::Get().Lock() must be held until it has
  // them.
  std::shared_ptr<DualOscillator> GetDualOscillator();

  void OnEnable() override;
  void OnDisable() override;

 private:
  using Generators = std::vector<std::shared_ptr<GeneratorI>>;

  template <class T>
  std::shared_ptr<T> FindStopped() const;
  Generators& All();

  // Shared with the audio thread, and changed only while that waits.
  Transient<std::shared_ptr<Generators>> generators;
};
