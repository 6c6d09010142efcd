#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

// A recorded sound that any number of sources can play at once.
class AudioClip {
 public:
  // The samples are interleaved: those of all channels for one frame, then those for the next.
  AudioClip(std::vector<std::int16_t> samples, int channels, int rate);

  int Channels() const { return channels; }
  int Rate() const { return rate; }
  int FrameCount() const { return int(octaves[0].size()) / channels; }
  float Length() const { return float(FrameCount()) / float(rate); }

  // Octave 0 is the clip as it is; each higher octave has half as many frames. They are used to play a clip much faster
  // than recorded, as its highest tones would otherwise turn into hiss.
  const std::vector<std::int16_t>& Octave(int octave) const { return octaves[octave]; }
  int OctaveCount() const { return int(octaves.size()); }

 private:
  int channels, rate;
  std::vector<std::vector<std::int16_t>> octaves;
};

using Clip = std::shared_ptr<const AudioClip>;

// Finds a clip by its resource path, such as "sounds/click"; null if there is no such file. It stays loaded as long as
// it is in use. Can be called on any thread.
Clip FindClip(std::string_view path);
