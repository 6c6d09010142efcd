#pragma once

#include <atomic>
#include <optional>
#include <span>

// Adds its own sound to the samples, whose channels are interleaved. Runs on the audio thread.
class GeneratorI {
 public:
  virtual ~GeneratorI() = default;
  virtual void OnAudioFilterRead(std::span<float> data, int channels) = 0;
  // Fades out.
  virtual void Stop() = 0;
  // Whether it is silent and stays so. Can be called on any thread.
  virtual bool IsStopped() const = 0;
};

// A sine tone that fades in and out within a hundred samples, so that it doesn't click.
class Oscillator : public GeneratorI {
 public:
  // `freq` is meant for this sampling rate, whatever the real one is. As the mixer plays 48000 samples per second, the
  // tone is two octaves higher.
  static constexpr double SAMPLING_FREQ = 12000;

  Oscillator(double freq, float gain, float clip, double samplingFreq = SAMPLING_FREQ)
      : freq(freq), samplingFreq(samplingFreq), gain(gain), clip(clip) {}

  void OnAudioFilterRead(std::span<float> data, int channels) override;
  void Stop() override { targetVolume = 0; }
  bool IsStopped() const override { return volume == 0 && targetVolume == 0; }
  // Plays another tone.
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

// Two tones that are played together.
class DualOscillator : public GeneratorI {
 public:
  DualOscillator() = default;
  DualOscillator(double freq1, double freq2, float gain1, float gain2, float clip1, float clip2);

  std::optional<Oscillator> osc1, osc2;
  // For use by the caller.
  int id = -1;

  void OnAudioFilterRead(std::span<float> data, int channels) override;
  void Stop() override;
  bool IsStopped() const override;
};
