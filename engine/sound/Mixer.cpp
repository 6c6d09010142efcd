#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>

namespace {

// The number of frames that the system requests at a time, which is 21 ms. With half of that, the sound has gaps on a
// busy computer.
constexpr int DEVICE_FRAMES = 1024;
// Volumes change gradually, from zero to full in 5 ms.
constexpr int GLIDE_FRAMES = 240;
constexpr float GLIDE = 1.f / GLIDE_FRAMES;

// A hanging sound server blocks the app for half a minute each time, so there must be no second attempt.
bool HangsSince(double start) {
  constexpr double LONGEST_ANSWER = 20;
  return Clock::Get().RealTime() - start > LONGEST_ANSWER;
}

float Approach(float value, float target) { return value + std::clamp(target - value, -GLIDE, GLIDE); }

// Leaves quiet samples as they are, and compresses louder ones instead of cutting them off at 1.
float Limit(float sample) {
  constexpr float KNEE = 0.7f;
  float size = std::abs(sample);
  if (size <= KNEE) return sample;
  float over = (size - KNEE) / (1 - KNEE);
  return std::copysign(KNEE + (1 - KNEE) * over / (1 + over), sample);
}

// Interpolates between b and c with a smooth curve through four samples.
float Interpolate(float a, float b, float c, float d, float t) {
  float slope = (c - a) / 2, nextSlope = (d - b) / 2;
  return b + t * (slope + t * (3 * (c - b) - 2 * slope - nextSlope + t * (2 * (b - c) + slope + nextSlope)));
}

}  // namespace

// Never destroyed: the audio thread may outlive static variables.
Mixer& Mixer::Get() {
  static Mixer* mixer = std::unique_ptr<Mixer>(new Mixer).release();
  return *mixer;
}

Mixer::Mixer() { World::Get().AddSystem(*this); }

void Mixer::OpenDevice() {
  if (device) return;
  SDL_AudioSpec wish{};
  wish.freq = RATE;
  wish.format = AUDIO_F32SYS;
  wish.channels = CHANNELS;
  wish.samples = DEVICE_FRAMES;
  wish.userdata = this;
  wish.callback = [](void* mixer, Uint8* bytes, int size) {
    static_cast<Mixer*>(mixer)->Mix({reinterpret_cast<float*>(bytes), size / sizeof(float)});
  };
  double start = Clock::Get().RealTime();
  bool isThere = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && !HangsSince(start);
  if (isThere) device = SDL_OpenAudioDevice(nullptr, 0, &wish, nullptr, 0);
  if (device) {
    driver = SDL_GetCurrentAudioDriver();
    SDL_PauseAudioDevice(device, 0);
  } else if (driver.empty()) {
    // KeepDevice will try the driver that is most likely on a desktop.
    if (!HangsSince(start)) driver = "pulseaudio";
    EngineLog::Warning(fmt::format("There is no sound: {}", SDL_GetError()));
  }
}

void Mixer::CloseDevice() {
  // If the mixer is paused, this waits until it has faded out, as closing the device in the middle of a wave would
  // click. It doesn't wait for long, as a device that has disappeared no longer requests samples.
  constexpr int LONGEST_FADE_MS = 50;
  auto isFading = [this] {
    auto lock = Lock();
    return silences && gain > 0;
  };
  for (int ms = 0; device && ms < LONGEST_FADE_MS && isFading(); ++ms) SDL_Delay(1);
  if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
  driver.clear();
}

void Mixer::KeepDevice() {
  constexpr double SECONDS_BETWEEN_LOOKS = 2;
  double now = Clock::Get().RealTime();
  if (driver.empty() || now - lastLook < SECONDS_BETWEEN_LOOKS) return;
  lastLook = now;
  if (SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) return;
  if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
  // The library only finds a restarted sound server if it is restarted itself.
  if (SDL_AudioInit(driver.c_str()) == 0 && SDL_GetNumAudioDevices(0) > 0) OpenDevice();
  if (!device && HangsSince(now)) driver.clear();
}

void Mixer::SetVolume(float newVolume) {
  auto lock = Lock();
  volume = newVolume;
}

void Mixer::SetPaused(bool on, Silence reason) {
  auto lock = Lock();
  silences = on ? silences | int(reason) : silences & ~int(reason);
}

void Mixer::AfterFrameCallbacks() {
  KeepDevice();
  if (!device) {
    framesOwed += Clock::Get().UnscaledDeltaTime() * double(RATE);
    int frames = int(framesOwed);
    framesOwed -= frames;
    unheard.resize(frames * CHANNELS);
    Mix(unheard);
  }
  // Voices that have ended are removed here, as the audio thread must not wait for memory to be freed.
  auto lock = Lock();
  std::erase_if(voices, [](const auto& voice) { return voice->ended.load(); });
}

void Mixer::Mix(std::span<float> output) {
  std::ranges::fill(output, 0.f);
  auto lock = Lock();
  float target = silences ? 0 : volume;
  if (silences && gain == 0) return;
  for (const auto& voice : voices) {
    if (!voice->ended) Add(*voice, output);
  }
  for (std::size_t i = 0; i < output.size(); i += CHANNELS) {
    gain = Approach(gain, target);
    for (int channel = 0; channel < CHANNELS; ++channel) output[i + channel] = Limit(output[i + channel] * gain);
  }
}

void Mixer::Add(Voice& voice, std::span<float> output) {
  bool shouldSound = !voice.paused && !voice.stopping;
  if (!shouldSound && voice.gain == 0) {
    if (voice.stopping) voice.ended = true;
    return;
  }
  piece.resize(output.size());
  Read(voice, piece);

  float target = shouldSound ? voice.volume : 0;
  for (std::size_t i = 0; i < output.size(); i += CHANNELS) {
    voice.gain = Approach(voice.gain, target);
    for (int channel = 0; channel < CHANNELS; ++channel) output[i + channel] += piece[i + channel] * voice.gain;
  }
}

void Mixer::FadeOut(Voice& voice) {
  auto lock = Lock();
  voice.stopping = true;
  if (!voice.filter) return;
  // Reads the samples for the fade in advance, as the filter's owner may be destroyed during the fade.
  std::vector<float> rest(GLIDE_FRAMES * CHANNELS);
  Read(voice, rest);
  std::vector<std::int16_t> samples;
  for (float sample : rest) samples.push_back(std::int16_t(std::clamp(sample, -1.f, 1.f) * 32767));
  voice.filter = nullptr;
  voice.clip = std::make_shared<AudioClip>(std::move(samples), CHANNELS, RATE);
  voice.position = 0;
  voice.pitch = 1;
}

void Mixer::Read(Voice& voice, std::span<float> piece) {
  std::ranges::fill(piece, 0.f);
  if (voice.clip) ReadClip(voice, piece);
  if (voice.filter) voice.filter(piece, CHANNELS);
}

void Mixer::ReadClip(Voice& voice, std::span<float> piece) {
  const AudioClip& clip = *voice.clip;
  double step = voice.pitch * double(clip.Rate()) / RATE;
  int octave = std::clamp(int(std::floor(std::log2(step) + 0.5)), 0, clip.OctaveCount() - 1);
  const std::vector<std::int16_t>& samples = clip.Octave(octave);
  int channels = clip.Channels(), frames = int(samples.size()) / channels;
  double scale = 1.0 / (1 << octave);

  auto at = [&](int frame, int channel) {
    if (voice.loop) {
      frame = (frame + frames) % frames;
    } else if (frame < 0 || frame >= frames) {
      return 0.f;
    }
    return samples[frame * channels + channel] / 32768.f;
  };
  for (std::size_t i = 0; i < piece.size(); i += CHANNELS) {
    if (voice.position >= clip.FrameCount()) {
      if (!voice.loop) {
        // A filter can continue without the clip.
        voice.ended = !voice.filter;
        return;
      }
      voice.position = std::fmod(voice.position, clip.FrameCount());
    }
    double place = voice.position * scale;
    int frame = int(place);
    float t = float(place - frame);
    for (int channel = 0; channel < CHANNELS; ++channel) {
      int from = std::min(channel, channels - 1);
      piece[i + channel] =
          Interpolate(at(frame - 1, from), at(frame, from), at(frame + 1, from), at(frame + 2, from), t);
    }
    voice.position += step;
  }
}
