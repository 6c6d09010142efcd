/*
 * Adds clipped sine waves to a buffer of samples, with a volume that glides towards its target. As
 * samples are added and not assigned, several generators can sound together. A DualOscillator
 * passes calls on to those of its two waves that are set.
 */
#include "toolkit/tones/Oscillator.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double PI = std::numbers::pi_v<float>;
constexpr float FADE_STEP = 0.01f;

}  // namespace

void Oscillator::OnAudioFilterRead(std::span<float> data, int channels) {
  double increment = 2 * freq * PI / samplingFreq;
  float present = volume, target = targetVolume;
  for (std::size_t i = 0; i + channels <= data.size(); i += channels) {
    // Going from 0 to 1 takes 100 steps, one for each sample frame, which avoids a click. The min
    // and max keep it from overshooting.
    present = present < target ? std::min(present + FADE_STEP, target) : std::max(present - FADE_STEP, target);
    phase += increment;
    float sample = std::clamp(gain * std::sin(float(phase)), -clip, clip) * present;
    data[i] += sample;
    if (channels == 2) data[i + 1] += sample;
    if (phase > 2 * PI) phase = 0;
  }
  volume = present;
}

void Oscillator::Restart(double newFreq, float newGain, float newClip) {
  freq = newFreq;
  gain = newGain;
  clip = newClip;
  // The volume and phase are left alone, so the tone fades in from its present volume.
  targetVolume = 1;
}

DualOscillator::DualOscillator(double freq1, double freq2, float gain1, float gain2, float clip1, float clip2) {
  osc1.emplace(freq1, gain1, clip1);
  osc2.emplace(freq2, gain2, clip2);
}

void DualOscillator::OnAudioFilterRead(std::span<float> data, int channels) {
  if (osc1) osc1->OnAudioFilterRead(data, channels);
  if (osc2) osc2->OnAudioFilterRead(data, channels);
}

void DualOscillator::Stop() {
  if (osc1) osc1->Stop();
  if (osc2) osc2->Stop();
}

// Without any wave it counts as stopped, so an unused one can be handed out.
bool DualOscillator::IsStopped() const { return (!osc1 || osc1->IsStopped()) && (!osc2 || osc2->IsStopped()); }
