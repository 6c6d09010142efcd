#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "engine/core/World.h"
#include "engine/sound/AudioClip.h"

// Gets the next samples of a source, with both channels interleaved, and may change or replace them.
//
// It runs while the mixer is locked, usually on the audio thread. To change data that it reads, hold Mixer::Lock(), but
// only briefly, as the sound device is waiting.
using AudioFilter = std::function<void(std::span<float> samples, int channels)>;

// Mixes all sounds that are playing.
//
// If there is a sound device, the system requests the samples. Otherwise, as in tests, it advances with the frames of
// the world, so that sounds still end when they should.
class Mixer final : public FrameSystem {
 public:
  static constexpr int RATE = 48000;
  static constexpr int CHANNELS = 2;

  static Mixer& Get();

  // From now on, sound is played whenever the system has a device for it.
  void OpenDevice();
  void CloseDevice();

  // These apply to all sounds. When no reason for silence is left, paused sounds continue where they stopped.
  void SetVolume(float volume);
  enum class Silence { AppPutAside = 1, Ad = 2 };
  void SetPaused(bool paused, Silence reason = Silence::AppPutAside);

  // Writes the next samples, with both channels interleaved.
  void Mix(std::span<float> output);

  // While this is held, no filter runs.
  std::unique_lock<std::mutex> Lock() { return std::unique_lock(mutex); }

  void AfterFrameCallbacks() override;

 private:
  friend class AudioSource;

  // A clip that is being played. Everything except the atomic flags is guarded by the mixer's lock.
  struct Voice {
    Clip clip;
    AudioFilter filter;
    double position = 0;  // in frames of the clip
    float pitch = 1;
    float volume = 1;
    bool loop = false;
    bool stopping = false;
    std::atomic<bool> paused = false;
    std::atomic<bool> ended = false;

    // The current volume, which changes gradually, as a jump would click.
    float gain = 0;
  };

  Mixer();
  // Opens the device again if it is lost: a desktop may restart its sound server, or start it later than the app.
  void KeepDevice();
  // Ends a voice without a click. Its filter is not called any more.
  void FadeOut(Voice& voice);
  void Add(Voice& voice, std::span<float> output);
  static void Read(Voice& voice, std::span<float> piece);
  static void ReadClip(Voice& voice, std::span<float> piece);

  std::mutex mutex;
  std::vector<std::shared_ptr<Voice>> voices;
  std::vector<float> piece;
  float volume = 1;
  int silences = 0;  // one bit for each reason
  float gain = 1;

  unsigned device = 0;
  // The library's name for the driver of the device; empty while there should be none.
  std::string driver;
  double lastLook = 0;
  double framesOwed = 0;
  std::vector<float> unheard;
};
