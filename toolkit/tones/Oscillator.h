#pragma once

#include <atomic>
#include <optional>
#include <span>

// Adds its own sound to a piece of sound, both channels in turn. Runs on the audio thread.
class GeneratorI {
 public:
  virtual ~GeneratorI() = default;
  virtual void OnAudioFilterRead(std::span<float> data, int channels) = 0;
  // Fades out.
  virtual void Stop() = 0;
  // Silent, and not about to sound. On any thread.
  virtual bool IsStopped() const = 0;
};

// A sine tone that swells and fades within a hundred samples, so that it does not click.
class Oscillator : public GeneratorI {
 public:
  // The rate for which `freq` is meant. The phase always moves by this one: at 48000 samples a second the tone is heard
  // two octaves higher.
  static constexpr double SAMPLING_FREQ = 12000;

  Oscillator(double freq, float gain, float clip, double samplingFreq = SAMPLING_FREQ)
      : freq(freq), samplingFreq(samplingFreq), gain(gain), clip(clip) {}

  void OnAudioFilterRead(std::span<float> data, int channels) override;
  void Stop() override { targetVolume = 0; }
  bool IsStopped() const override { return volume == 0 && targetVolume == 0; }
  // Sounds again, as something else.
  void Restart(double newFreq, float newGain, float newClip);

 private:
  double freq;
  double samplingFreq;
  double phase = 0;
  float gain;
  // The wave is cut off at this height.
  float clip;
  std::atomic<float> volume = 0;
  std::atomic<float> targetVolume = 1;
};

// A tone with another one below it.
class DualOscillator : public GeneratorI {
 public:
  DualOscillator() = default;
  DualOscillator(double freq1, double freq2, float gain1, float gain2, float clip1, float clip2);

  std::optional<Oscillator> osc1, osc2;
  // For whoever plays it.
  int id = -1;

  void OnAudioFilterRead(std::span<float> data, int channels) override;
  void Stop() override;
  bool IsStopped() const override;
};
