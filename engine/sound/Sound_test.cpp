#include <SDL.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <numbers>
#include <thread>

#include "engine/base/Resources.h"
#include "engine/sound/AudioSource.h"

namespace {

Clip Tone(float frequency, float seconds, int rate = Mixer::RATE) {
  std::vector<std::int16_t> samples;
  for (int i = 0; float(i) < seconds * float(rate); ++i) {
    samples.push_back(std::int16_t(10000 * std::sin(2 * std::numbers::pi * frequency * i / rate)));
  }
  return std::make_shared<AudioClip>(std::move(samples), 1, rate);
}

std::vector<float> Listen(float seconds) {
  std::vector<float> heard(int(seconds * Mixer::RATE) * 2);
  // In pieces, as a device requests them.
  for (std::size_t i = 0; i < heard.size(); i += 1024) {
    Mixer::Get().Mix(std::span(heard).subspan(i, std::min<std::size_t>(1024, heard.size() - i)));
  }
  return heard;
}

float Loudest(const std::vector<float>& heard) {
  float loudest = 0;
  for (float sample : heard) loudest = std::max(loudest, std::abs(sample));
  return loudest;
}

float LargestJump(const std::vector<float>& heard) {
  float jump = 0;
  for (std::size_t i = 2; i < heard.size(); ++i) jump = std::max(jump, std::abs(heard[i] - heard[i - 2]));
  return jump;
}

// Measured by how often the left channel rises through zero.
float Frequency(const std::vector<float>& heard) {
  int rises = 0;
  for (std::size_t i = 2; i < heard.size(); i += 2) rises += heard[i - 2] < 0 && heard[i] >= 0;
  return float(rises * Mixer::RATE * 2) / float(heard.size());
}

class SoundTest : public testing::Test {
 protected:
  void SetUp() override {
    Clock::Get().DriveByHand(NEVER);
    Listen(0.05f);
  }
  void TearDown() override { World::Get().Clear(); }

  struct Emptied {
    Emptied() { World::Get().Clear(); }
  } emptied;
  AudioSource& source = World::Get().AddObject("source").Add<AudioSource>();
};

}  // namespace

TEST_F(SoundTest, PitchIsExactAndLeavesNoHiss) {
  struct Case {
    float tone, pitch;
    int rate;
    float heard;  // 0: too high to be heard at all
  };
  for (auto [tone, pitch, rate, heard] :
       {Case{440, 1, 48000, 440}, Case{440, 0.5f, 24000, 220}, Case{200, 3, 48000, 600}, Case{262, 20, 48000, 5240},
        Case{9000, 20, 48000, 0}}) {
    source.clip = Tone(tone, 1, rate);
    source.loop = true;
    source.SetPitch(pitch);
    source.Play();
    std::vector<float> sound = Listen(0.5f);
    if (heard > 0) {
      EXPECT_NEAR(Frequency(sound), heard, 3);
      EXPECT_NEAR(Loudest(sound), 0.305f, 0.01f);
    } else {
      EXPECT_LT(Loudest(sound), 0.02f);
    }
    source.Stop();
    Listen(0.05f);
  }
}

TEST_F(SoundTest, ClipsEndAfterTheirTimeAlsoWithoutADevice) {
  source.clip = Tone(300, 0.1f);
  source.SetPitch(2);
  source.Play();
  for (int frame = 1; frame <= 4; ++frame) {
    EXPECT_TRUE(source.IsPlaying()) << frame;
    Clock::Get().Advance(0.015);
    World::Get().Frame();
  }
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, AMissingDeviceIsSaidOnceAndADeviceIsUsed) {
  std::vector<std::string> log;
  int subscription = EngineLog::Subscribe([&](const EngineLog::Entry& entry) { log.push_back(entry.text); });
  // Another test may have left its driver open.
  while (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  setenv("SDL_AUDIODRIVER", "none such", true);
  Mixer::Get().OpenDevice();
  EngineLog::Unsubscribe(subscription);
  EXPECT_EQ(log.size(), 1u);

  setenv("SDL_AUDIODRIVER", "dummy", true);
  Mixer::Get().OpenDevice();
  source.clip = Tone(300, 0.05f);
  source.Play();
  // No frames pass, so only the device can play it to its end.
  for (int i = 0; i < 200 && source.IsPlaying(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_FALSE(source.IsPlaying());
  // As at the end of the app, remaining sounds have faded out when the device is closed.
  source.clip = Tone(300, 1);
  source.Play();
  Mixer::Get().SetPaused(true);
  Mixer::Get().CloseDevice();
  EXPECT_EQ(Loudest(Listen(0.01f)), 0);
  Mixer::Get().SetPaused(false);
}

TEST_F(SoundTest, ADeviceThatHasGoneIsOpenedAgain) {
  setenv("SDL_AUDIODRIVER", "dummy", true);
  Mixer::Get().OpenDevice();
  // As if the sound server was restarted.
  SDL_AudioQuit();
  Clock::Get().Advance(10);
  World::Get().Frame();
  source.clip = Tone(300, 0.05f);
  source.Play();
  for (int i = 0; i < 200 && source.IsPlaying(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_FALSE(source.IsPlaying());
  Mixer::Get().CloseDevice();
}

TEST_F(SoundTest, NothingClicks) {
  source.clip = Tone(100, 2);
  source.loop = true;
  source.Play();
  Listen(0.013f);
  float own = LargestJump(Listen(0.1f)) * 1.8f;
  source.Pause();
  std::vector<float> paused = Listen(0.1f);
  EXPECT_LT(LargestJump(paused), own);
  EXPECT_EQ(paused.back(), 0);
  EXPECT_FALSE(source.IsPlaying());
  source.Resume();
  EXPECT_LT(LargestJump(Listen(0.1f)), own);
  source.SetVolume(0.1f);
  EXPECT_LT(LargestJump(Listen(0.1f)), own);
  source.SetVolume(1);
  Mixer::Get().SetPaused(true);
  EXPECT_LT(LargestJump(Listen(0.1f)), own);
  EXPECT_EQ(Loudest(Listen(0.1f)), 0);
  // A player who comes back to the app in the middle of an ad still hears nothing.
  Mixer::Get().SetPaused(true, Mixer::Silence::Ad);
  Mixer::Get().SetPaused(false);
  EXPECT_EQ(Loudest(Listen(0.1f)), 0);
  Mixer::Get().SetPaused(false, Mixer::Silence::Ad);
  EXPECT_LT(LargestJump(Listen(0.1f)), own);
  EXPECT_TRUE(source.IsPlaying());

  // The tone fades out even if the filter's owner is destroyed at once.
  source.SetFilter([](std::span<float> samples, int) { std::ranges::fill(samples, 0.3f); });
  Listen(0.1f);
  source.Object().DestroyNow();
  std::vector<float> rest = Listen(0.1f);
  EXPECT_GT(rest.front(), 0.29f);
  EXPECT_LT(LargestJump(rest), 0.01f);
  EXPECT_EQ(rest.back(), 0);
}

TEST_F(SoundTest, ManyLoudSoundsStayWithinTheRange) {
  for (int i = 0; i < 16; ++i) {
    AudioSource& loud = World::Get().AddObject("loud").Add<AudioSource>();
    loud.clip = Tone(float(200 + i), 1);
    loud.Play();
  }
  float loudest = Loudest(Listen(0.5f));
  EXPECT_GT(loudest, 0.8f);
  EXPECT_LE(loudest, 1);
}

// The rules for all clips of the app: soft and, except for music, short and silent at the start and at the end.
TEST_F(SoundTest, OurOwnClipsAreSoftAndShort) {
  int found = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(Resources::Folder())) {
    if (file.path().extension() != ".wav") continue;
    ++found;
    std::string path = std::filesystem::relative(file, Resources::Folder()).replace_extension().string();
    SCOPED_TRACE(path);
    Clip clip = FindClip(path);
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip, FindClip(path));
    const std::vector<std::int16_t>& samples = clip->Octave(0);
    auto [lowest, highest] = std::ranges::minmax(samples);
    EXPECT_LE(std::max(-lowest, +highest), 0.63f * 32768);
    // Interface sounds are very short. Games may have a ringing note, and a phrase at their end.
    constexpr std::string_view ENDINGS[] = {"victory", "defeat", "draw", "solved", "card-win"};
    bool isMusic = path.starts_with("Music/");
    bool endsGame = std::ranges::any_of(ENDINGS, [&](std::string_view name) { return path.ends_with(name); });
    bool isInterface = path.starts_with("sounds/") && !endsGame;
    EXPECT_LE(clip->Length(), isMusic ? 80 : isInterface ? 0.45f : 1.5f);
    // Music is a loop, so its last sample must lead to its first.
    int first = samples.front(), last = samples[samples.size() - clip->Channels()];
    if (isMusic) {
      EXPECT_LT(std::abs(first - last), 400);
    } else {
      EXPECT_LT(std::max(std::abs(first), std::abs(last)), 400);
    }
  }
  EXPECT_GT(found, 10);
  EXPECT_FALSE(FindClip("sounds/nowhere"));
}

// Most useful when built with the thread sanitizer.
TEST_F(SoundTest, TheAudioThreadAndTheGameShareSafely) {
  std::atomic<bool> done = false;
  std::thread device([&] {
    while (!done) Listen(0.01f);
  });
  int tone = 0, pieces = 0;
  source.SetFilter([&](std::span<float> samples, int) { std::ranges::fill(samples, float(tone) * 0.001f), ++pieces; });
  source.clip = Tone(400, 0.01f);
  for (int i = 0; i < 300; ++i) {
    source.Play();
    source.SetPitch(float(1 + i % 5));
    source.SetVolume(float(i % 2));
    {
      auto lock = Mixer::Get().Lock();
      ++tone;
    }
    World::Get().Frame();
  }
  source.SetFilter({});
  done = true;
  device.join();
  EXPECT_EQ(tone, 300);
  EXPECT_GT(pieces, 0);
}
