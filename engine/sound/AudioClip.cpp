/*
 * Reads sound files of 16-bit samples and prepares halved copies of short ones for fast playback.
 * FindClip looks in a shared table of weak pointers first; on a miss, Load checks the header,
 * reads the samples and passes them to the AudioClip constructor, which derives each further
 * octave from the one before. A file that can't be opened gives null, and so does one in another
 * form, which is also logged.
 */
#include "engine/sound/AudioClip.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <string>

#include "engine/base/EngineLog.h"
#include "engine/base/Resources.h"

namespace {

constexpr int MOST_OCTAVES = 6;
// In frames. Longer clips are music, which is never played at several times its speed.
constexpr int LONGEST_WITH_OCTAVES = 3 * 48000;

// Blends every second frame with its neighbours 1 and 3 frames away, which dampens tones too high
// for half the rate. Frames beyond either end count as 0. An odd count is rounded up: 5 frames
// give 3.
std::vector<std::int16_t> HalveFrames(const std::vector<std::int16_t>& samples, int channels) {
  int frames = int(samples.size()) / channels;
  std::vector<std::int16_t> half;
  half.reserve(samples.size() / 2 + channels);
  for (int frame = 0; frame < frames; frame += 2) {
    for (int channel = 0; channel < channels; ++channel) {
      auto at = [&](int i) { return i < 0 || i >= frames ? 0 : int(samples[i * channels + channel]); };
      int sum = 16 * at(frame) + 9 * (at(frame - 1) + at(frame + 1)) - at(frame - 3) - at(frame + 3);
      // The weights add up to 16 + 18 - 2 = 32, so a steady level is kept. The negative ones can
      // push a peak out of range: 32767 in the middle between two outer frames of -32768 gives
      // 36862, which would wrap around without the clamp.
      half.push_back(std::int16_t(std::clamp(sum / 32, -32768, 32767)));
    }
  }
  return half;
}

// The header of the files that the program `synth` writes.
struct WaveHead {
  char riff[4];
  std::uint32_t size;
  char wave[8];
  std::uint32_t formatSize;
  std::uint16_t coding, channels;
  std::uint32_t rate, bytesPerSecond;
  std::uint16_t bytesPerFrame, bitsPerSample;
  char data[4];
  std::uint32_t dataSize;

  bool IsKnown() const {
    auto says = [](const auto& part, std::string_view text) { return std::string_view(part, sizeof(part)) == text; };
    return says(riff, "RIFF") && says(wave, "WAVEfmt ") && says(data, "data") && coding == 1 && bitsPerSample == 16 &&
           (channels == 1 || channels == 2) && rate > 0;
  }
};
// Load reads the bytes of the file straight into this struct, so padding would shift the fields.
static_assert(sizeof(WaveHead) == 44);

Clip Load(const std::string& path) {
  std::filesystem::path file = (Resources::Folder() / path).string() + ".wav";
  std::ifstream stream(file, std::ios::binary);
  if (!stream) return nullptr;
  WaveHead head{};
  stream.read(reinterpret_cast<char*>(&head), sizeof(head));
  std::vector<std::int16_t> samples;
  // The size is compared with the file before memory is reserved for it.
  if (stream && head.IsKnown() && head.dataSize + sizeof(head) <= std::filesystem::file_size(file)) {
    samples.resize(head.dataSize / 2);
    stream.read(reinterpret_cast<char*>(samples.data()), std::streamsize(samples.size() * 2));
  }
  if (samples.empty() || !stream) {
    EngineLog::Error(fmt::format("{} is no clip of 16 bits with one or two channels", file.string()));
    return nullptr;
  }
  return std::make_shared<AudioClip>(std::move(samples), head.channels, int(head.rate));
}

}  // namespace

AudioClip::AudioClip(std::vector<std::int16_t> samples, int channels, int rate) : channels(channels), rate(rate) {
  octaves.push_back(std::move(samples));
  // FrameCount reads octave 0, so the samples must be stored before this check.
  if (FrameCount() > LONGEST_WITH_OCTAVES) return;
  while (int(octaves.size()) < MOST_OCTAVES) octaves.push_back(HalveFrames(octaves.back(), channels));
}

Clip FindClip(std::string_view path) {
  static std::map<std::string, std::weak_ptr<const AudioClip>, std::less<>> loaded;
  static std::mutex mutex;
  {
    std::lock_guard lock(mutex);
    auto known = loaded.find(path);
    // The weak pointer gives null once the last user has let go of the clip, which is then loaded
    // again.
    if (Clip clip = known == loaded.end() ? nullptr : known->second.lock()) return clip;
  }
  // The clip is loaded without the lock, so that other threads can continue.
  std::string name(path);
  Clip clip = Load(name);
  std::lock_guard lock(mutex);
  // After a failed load this stores an empty pointer, so the next call tries the file again.
  loaded[name] = clip;
  return clip;
}
