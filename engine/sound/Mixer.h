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

// Gets the next piece of a source's sound, both channels in turn, and may change or replace it.
//
// It runs on the audio thread while the mixer is locked. Whoever changes what it reads holds Mixer::Lock() meanwhile,
// and briefly, as the loudspeaker waits.
using AudioFilter = std::function<void(std::span<float> samples, int channels)>;

// Adds up all that sounds at the moment.
//
// With a device the system asks it for sound. Without one, in tests or on a machine that has none, the frames of the
// world move it on, so that sounds still end after their time.
class Mixer final : public FrameSystem {
 public:
  static constexpr int RATE = 48000;
  static constexpr int CHANNELS = 2;

  static Mixer& Get();

  // From now on there is sound whenever the system has a device for it.
  void OpenDevice();
  void CloseDevice();

  // For everything at once. What is paused goes on later where it was, when nobody wants silence any more.
  void SetVolume(float volume);
  enum class Silence { AppPutAside = 1, Ad = 2 };
  void SetPaused(bool paused, Silence reason = Silence::AppPutAside);

  // Writes the next piece of sound, both channels in turn.
  void Mix(std::span<float> output);

  // While this is held, no filter runs.
  std::unique_lock<std::mutex> Lock() { return std::unique_lock(mutex); }

  void AfterFrameCallbacks() override;

 private:
  friend class AudioSource;

  // One playing of a clip; all but the atomic flags is guarded by the mixer's lock.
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

    // The volume as it is heard now: it glides, as a jump would click.
    float gain = 0;
  };

  Mixer();
  // Desktops start their sound server again at updates, or later than the app.
  void KeepDevice();
  // Lets a voice fall silent without a click. Its filter is not called any more.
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
  // What gives the device, as the library calls it. Empty while none is wanted.
  std::string driver;
  double lastLook = 0;
  double framesOwed = 0;
  std::vector<float> unheard;
};
