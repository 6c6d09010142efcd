/*
 * Renders a Recipe into two channels of samples. Cook sends each note through the layers of its
 * voice, and Play adds the results to shared buffers that grow as needed. Room, loop, scaling and
 * trimming follow in that order, as each works on the result of the one before. All noise draws
 * from one generator, so the order of parts, notes and layers influences the result.
 */
#include "tools/Synth/Sound.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Random.h"

namespace {

constexpr double TURN = 2 * std::numbers::pi;
// A fade ends at a thousandth of the volume.
constexpr double FADE_RATE = 6.9078;
// Quieter sound at the end of a clip is cut off.
constexpr float INAUDIBLE = 0.0007f;

// A resonant filter that returns the frequencies below, around and above its centre.
class Filter {
 public:
  struct Output {
    double low, band, high;
  };
  // Solves for the high output so that high + width * band + low equals the input within the same
  // sample. A smaller width gives a narrower band, and multiplying band by it keeps the centre at
  // the input's volume.
  Output Next(double input, double frequency, double rate, double width) {
    // The tangent grows without bound towards half the rate, so the frequency stops at 0.45 of it,
    // which is 21600 Hz at a rate of 48000.
    double g = std::tan(std::numbers::pi * std::min(frequency / rate, 0.45));
    double high = (input - (width + g) * around - below) / (1 + g * (width + g));
    double band = g * high + around;
    around = g * high + band;
    double low = g * band + below;
    below = g * band + low;
    return {low, band * width, high};
  }

 private:
  // The filter's memory between samples, so each sound needs its own Filter and must pass its
  // samples in order.
  double around = 0, below = 0;
};

double Loudness(const Layer& layer, double time, double held) {
  time -= layer.delay;
  if (time < 0) return 0;
  if (time < layer.attack) return 0.5 - 0.5 * std::cos(std::numbers::pi * time / layer.attack);
  // The attack counts as part of the held time. With an attack of 0.1, 0.5 held and a fade of 0.2,
  // the volume is full until 0.5 and a thousandth at 0.7.
  time -= layer.attack + (layer.holds ? std::max(0.0, held - layer.attack) : 0);
  return time < 0 ? 1 : std::exp(-FADE_RATE * time / layer.fade);
}

void Play(const Layer& layer, const Note& note, double rate, double volume, double pan, Sound& sound, Random& random) {
  double held = layer.holds ? note.length : 0;
  // Must cover the same phases as Loudness, or the fade would be cut short.
  double seconds = layer.delay + std::max(layer.attack, held) + layer.fade;
  std::size_t start = std::size_t(note.start * rate), count = std::size_t(seconds * rate);
  if (sound.left.size() < start + count) {
    sound.left.resize(start + count);
    sound.right.resize(start + count);
  }
  volume *= layer.volume;
  // Panning only lowers the far side: a pan of 0.5 gives 0.5 on the left and 1 on the right.
  auto left = float(volume * std::min(1.0, 1 - pan)), right = float(volume * std::min(1.0, 1 + pan));
  Filter lowpass, highpass, band;
  double phase = 0;
  for (std::size_t i = 0; i < count; ++i) {
    // Counts from the start of the note, so glides and wobble already advance during the layer's
    // delay.
    double time = double(i) / rate, sample = 0;
    if (layer.wave == Layer::Wave::Noise) {
      sample = random.Range(-1.f, 1.f);
    } else {
      double pitch = layer.pitch.At(time) * (layer.pitchFollowsNote ? note.frequency : 1);
      if (layer.wobbleDepth > 0) pitch *= 1 + layer.wobbleDepth * std::sin(TURN * layer.wobbleRate * time);
      // Adding up the phase keeps the wave continuous while the pitch changes. Calculating it from
      // the time would make it jump.
      phase += pitch / rate;
      phase -= std::floor(phase);
      // The triangle runs from -1 at phase 0 over 0 at 0.25 to 1 at 0.5, and back.
      sample = layer.wave == Layer::Wave::Sine ? std::sin(TURN * phase) : 1 - 4 * std::abs(phase - 0.5);
    }
    constexpr double PLAIN = 1.414, NARROW = 0.6;
    if (layer.lowpass) sample = lowpass.Next(sample, layer.lowpass->At(time), rate, PLAIN).low;
    if (layer.highpass) sample = highpass.Next(sample, layer.highpass->At(time), rate, PLAIN).high;
    if (layer.band) sample = band.Next(sample, layer.band->At(time), rate, NARROW).band;
    sample *= Loudness(layer, time, held);
    sound.left[start + i] += float(sample) * left;
    sound.right[start + i] += float(sample) * right;
  }
}

// Imitates the walls of a small room with four echoes that feed each other and gradually lose their high frequencies.
void AddRoom(const Recipe& recipe, Sound& sound) {
  constexpr double PATHS[] = {0.0131, 0.0173, 0.0211, 0.0277};  // seconds
  std::size_t length = sound.left.size() + std::size_t(recipe.roomSeconds * recipe.rate);
  sound.left.resize(length);
  sound.right.resize(length);
  std::vector<float> echoes[4];
  float loss[4], dull[4] = {};
  for (int i = 0; i < 4; ++i) {
    echoes[i].resize(std::size_t(PATHS[i] * recipe.rate));
    // The loss per pass that leaves a thousandth after roomSeconds. For 0.3 seconds, the path of
    // 0.0277 keeps about 0.53 each time.
    loss[i] = float(std::exp(-FADE_RATE * PATHS[i] / recipe.roomSeconds));
  }
  for (std::size_t t = 0; t < length; ++t) {
    float back[4], sum = 0;
    for (int i = 0; i < 4; ++i) {
      // The slot still holds what was written one path length ago, so it must be read before it is
      // overwritten below. Moving only 45% of the way towards it dulls the echo.
      dull[i] += 0.45f * (echoes[i][t % echoes[i].size()] - dull[i]);
      back[i] = dull[i] * loss[i];
      sum += back[i];
    }
    float input[] = {sound.left[t], sound.right[t], sound.left[t], sound.right[t]};
    // Subtracting half the sum mixes the echoes without adding energy: 1, 0, 0, 0 becomes 0.5,
    // -0.5, -0.5, -0.5, whose squares still add up to 1.
    for (int i = 0; i < 4; ++i) echoes[i][t % echoes[i].size()] = input[i] + back[i] - sum / 2;
    sound.left[t] += float(recipe.room) * (back[0] + back[2]);
    sound.right[t] += float(recipe.room) * (back[1] + back[3]);
  }
}

// Adds everything after the end of the loop to its beginning.
void Wrap(std::vector<float>& channel, std::size_t length) {
  // A tail longer than the loop wraps repeatedly: with a length of 100, sample 250 is added to
  // sample 50. The resize also pads a shorter sound with silence.
  for (std::size_t i = length; i < channel.size(); ++i) channel[i % length] += channel[i];
  channel.resize(length);
}

}  // namespace

Sound Cook(const Recipe& recipe) {
  Sound sound;
  Random random(1);
  for (const Part& part : recipe.parts) {
    for (const Note& note : part.notes) {
      for (const Layer& layer : recipe.voices.at(part.voice)) {
        Play(layer, note, recipe.rate, part.volume, part.pan, sound, random);
      }
    }
  }
  if (recipe.room > 0) AddRoom(recipe, sound);
  if (recipe.loop) {
    Wrap(sound.left, std::size_t(*recipe.loop * recipe.rate));
    Wrap(sound.right, std::size_t(*recipe.loop * recipe.rate));
  }

  // Not zero, so that a silent sound does not divide by zero.
  float loudest = 1e-9f;
  for (const auto* channel : {&sound.left, &sound.right}) {
    for (float sample : *channel) loudest = std::max(loudest, std::abs(sample));
  }
  for (auto* channel : {&sound.left, &sound.right}) {
    // Both channels get the same factor, which preserves the panning.
    for (float& sample : *channel) sample *= float(recipe.peak) / loudest;
  }
  // A loop keeps its exact length. Otherwise a sample goes only if both channels are quiet, so
  // they stay equally long.
  while (!recipe.loop && !sound.left.empty() && std::abs(sound.left.back()) < INAUDIBLE &&
         std::abs(sound.right.back()) < INAUDIBLE) {
    sound.left.pop_back();
    sound.right.pop_back();
  }
  return sound;
}
