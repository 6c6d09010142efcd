#include "engine/sound/AudioClip.h"

#include <SDL.h>
#include <fmt/format.h>

#include <map>
#include <string>

#include "engine/base/EngineLog.h"
#include "engine/base/Resources.h"

namespace {

constexpr int MOST_OCTAVES = 6;
// Long pieces are music, which nobody plays at many times its speed.
constexpr int LONGEST_WITH_OCTAVES = 3 * 48000;

std::vector<std::int16_t> HalveFrames(const std::vector<std::int16_t>& samples, int channels) {
  int frames = int(samples.size()) / channels;
  std::vector<std::int16_t> half;
  half.reserve(samples.size() / 2 + channels);
  for (int frame = 0; frame < frames; frame += 2) {
    for (int channel = 0; channel < channels; ++channel) {
      auto at = [&](int i) { return i < 0 || i >= frames ? 0 : int(samples[i * channels + channel]); };
      int sum = 16 * at(frame) + 9 * (at(frame - 1) + at(frame + 1)) - at(frame - 3) - at(frame + 3);
      half.push_back(std::int16_t(std::clamp(sum / 32, -32768, 32767)));
    }
  }
  return half;
}

Clip Load(const std::string& path) {
  std::string file = (Resources::Folder() / path).string() + ".wav";
  SDL_AudioSpec format;
  Uint8* bytes = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV(file.c_str(), &format, &bytes, &size)) return nullptr;
  std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owner(bytes, SDL_FreeWAV);
  if (format.format != AUDIO_S16 || format.channels > 2 || size == 0) {
    EngineLog::Error(fmt::format("{} is no clip of 16 bits with one or two channels", file));
    return nullptr;
  }
  auto* samples = reinterpret_cast<const std::int16_t*>(bytes);
  return std::make_shared<AudioClip>(std::vector(samples, samples + size / 2), format.channels, format.freq);
}

}  // namespace

AudioClip::AudioClip(std::vector<std::int16_t> samples, int channels, int rate) : channels(channels), rate(rate) {
  octaves.push_back(std::move(samples));
  if (FrameCount() > LONGEST_WITH_OCTAVES) return;
  while (int(octaves.size()) < MOST_OCTAVES) octaves.push_back(HalveFrames(octaves.back(), channels));
}

Clip FindClip(std::string_view path) {
  static std::map<std::string, std::weak_ptr<const AudioClip>, std::less<>> loaded;
  auto known = loaded.find(path);
  if (known == loaded.end()) known = loaded.emplace(path, Clip()).first;
  Clip clip = known->second.lock();
  if (!clip) known->second = clip = Load(known->first);
  return clip;
}
