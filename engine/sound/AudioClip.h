#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

// A piece of recorded sound that any number of sources can play at once.
class AudioClip {
 public:
  // The samples of all channels in turn, one frame after the other.
  AudioClip(std::vector<std::int16_t> samples, int channels, int rate);

  int Channels() const { return channels; }
  int Rate() const { return rate; }
  int FrameCount() const { return int(octaves[0].size()) / channels; }
  float Length() const { return float(FrameCount()) / float(rate); }

  // The clip as it is at 0, and with half as many frames for each octave above: played several times too fast, a clip
  // needs its highest tones taken out, or they come back as hiss.
  const std::vector<std::int16_t>& Octave(int octave) const { return octaves[octave]; }
  int OctaveCount() const { return int(octaves.size()); }

 private:
  int channels, rate;
  std::vector<std::vector<std::int16_t>> octaves;
};

using Clip = std::shared_ptr<const AudioClip>;

// The clip of a resource path such as "sounds/click"; none when there is no such file. It stays loaded as long as
// somebody holds it. Any thread may ask for one.
Clip FindClip(std::string_view path);
