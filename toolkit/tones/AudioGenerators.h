#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "toolkit/tones/Oscillator.h"

// Plays tones that are generated while they sound. Generators that have faded out are reused.
class AudioGenerators : public Component {
 public:
  std::shared_ptr<Oscillator> GetOscillator(double freq, float clip, float gain);
  // The tone together with a quieter one an octave lower. Unlike above, `clip` is the amplitude of the waves, and
  // `gain` the height at which they are cut off.
  std::shared_ptr<DualOscillator> GetOscillatorWithLowerHarmonic(double freq, float clip, float gain,
                                                                 float lowerHarmonicVolumeDivisor = 2, int id = -1);

  // Returns a silent or new generator. The caller sets its tones, and holds Mixer::Get().Lock() until then.
  std::shared_ptr<DualOscillator> GetDualOscillator();

  void OnEnable() override;
  void OnDisable() override;

 private:
  using Generators = std::vector<std::shared_ptr<GeneratorI>>;

  template <class T>
  std::shared_ptr<T> FindStopped() const;
  Generators& All();

  // Shared with the audio thread, and only changed while the mixer is locked.
  Transient<std::shared_ptr<Generators>> generators;
};
