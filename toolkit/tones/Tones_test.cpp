/*
 * Checks the tone generators by measuring what the mixer puts out, and the rising scale by the
 * pitches and notes it yields. Tones only move on when samples are pulled, so the tests call
 * Listen to let fades happen. The scale depends on the clock instead, which the fixture drives by
 * hand and a test advances.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "BrenvikFramework/AudioManager.h"
#include "foundation/TestStore.h"
#include "toolkit/tones/AudioGenerators.h"
#include "toolkit/tones/SoundAscender.h"

namespace {

class TonesTest : public testing::Test {
 protected:
  TonesTest() {
    Clock::Get().DriveByHand(NEVER);
    World::Get().AddObject("AudioManager").Add<AudioManager>();
  }
  void TearDown() override {
    World::Get().Clear();
    // A tone that is cut off still fades for a moment.
    Listen(4800);
  }

  static std::vector<float> Listen(int frames) {
    // Two interleaved channels need two floats per frame. At 48000 frames per second, 4800 frames
    // are a tenth of a second.
    std::vector<float> heard(std::size_t(frames) * 2);
    Mixer::Get().Mix(heard);
    return heard;
  }
  static float Loudest(const std::vector<float>& heard) {
    return std::abs(*std::ranges::max_element(heard, {}, [](float s) { return std::abs(s); }));
  }
};

}  // namespace

TEST_F(TonesTest, AToneSwellsFadesAndIsUsedAgain) {
  auto& generators = World::Get().AddObject("tones").Add<AudioGenerators>();
  auto tone = generators.GetOscillatorWithLowerHarmonic(110, 0.2f, 2, 2, 5);
  EXPECT_EQ(tone->id, 5);
  // After 20 frames the tone is still fading in, so it must be far below its full height.
  EXPECT_LT(Loudest(Listen(20)), 0.1f);
  EXPECT_NEAR(Loudest(Listen(4800)), 0.27f, 0.03f);
  // The first tone still sounds, so it must not be taken over for the second request.
  EXPECT_NE(generators.GetOscillatorWithLowerHarmonic(220, 0.2f, 2), tone);

  tone->Stop();
  // Stop only sets the target volume to 0. The volume itself falls while samples are pulled, so
  // the tone counts as stopped only after the next Listen.
  EXPECT_FALSE(tone->IsStopped());
  Listen(101);
  EXPECT_TRUE(tone->IsStopped());
  EXPECT_EQ(generators.GetOscillatorWithLowerHarmonic(330, 0.2f, 2), tone);

  generators.Object().SetActive(false);
  // Lets the fade pass unmeasured, so that the next line hears only what remains after it.
  Listen(4800);
  EXPECT_EQ(Loudest(Listen(4800)), 0);
  generators.Object().SetActive(true);
  EXPECT_GT(Loudest(Listen(4800)), 0.1f);
}

TEST_F(TonesTest, APlainToneIsLoudAgainWhenItIsUsedAgain) {
  auto& generators = World::Get().AddObject("tones").Add<AudioGenerators>();
  auto tone = generators.GetOscillator(440, 1, 0.3f);
  Listen(200);
  tone->Stop();
  Listen(200);
  EXPECT_EQ(generators.GetOscillator(220, 1, 0.3f), tone);
  EXPECT_NEAR(Loudest(Listen(4800)), 0.3f, 0.01f);
}

TEST_F(TonesTest, TwoTonesMaySoundAsOne) {
  DualOscillator both(440, 220, 1, 1, 0.2f, 0.1f);
  std::vector<float> heard(9600);
  both.OnAudioFilterRead(heard, 2);
  // Both waves are cut off, at 0.2 and 0.1. Their flat tops overlap in time, so the sum peaks at
  // 0.3.
  EXPECT_NEAR(Loudest(heard), 0.3f, 0.01f);
}

TEST_F(TonesTest, Scales) {
  TestStore log;
  EXPECT_FLOAT_EQ(SoundAscender::GetPitch(7), 2);
  EXPECT_FLOAT_EQ(SoundAscender::GetPitch(11), 2 * 1.4982764f);
  EXPECT_FLOAT_EQ(SoundAscender::GetPitch(4, true), 2 * 1.2599063f);
  EXPECT_FLOAT_EQ(SoundAscender::GetPitch(10, false, 1), 1.3348204f);
  EXPECT_FLOAT_EQ(SoundAscender::GetPitch(80), 1024 * 2.6696407f);
  EXPECT_EQ(log.lines.size(), 0);
  EXPECT_FLOAT_EQ(SoundAscender::GetPitch(81), 2048);
  EXPECT_FLOAT_EQ(SoundAscender::GetPitch(-1), 1);
  // One line comes from note 81 and one from note -1.
  EXPECT_EQ(log.lines.size(), 2);
}

TEST_F(TonesTest, SoundsClimbWhileTheyFollowEachOther) {
  float heard = 0;
  auto play = [&](float pitch, float) { heard = pitch; };
  SoundAscender ascender;
  auto next = [&](double secondsLater, SoundAscender::Tone tone = {.autoAscend = true}) {
    Clock::Get().Advance(secondsLater);
    return ascender.Play(play, tone);
  };
  EXPECT_EQ(next(0), 0);
  EXPECT_EQ(next(0.1), 1);
  EXPECT_EQ(next(0.1), 2);
  // Two seconds exceed the default threshold of 1500 ms, so the scale starts again from the tone's
  // own note, 0.
  EXPECT_EQ(next(2), 0);
  EXPECT_EQ(next(0.1, {.note = 6}), 6);
  // The multiplier changes from 1 to 2, but by default this doesn't reset the scale, so note 6 is
  // followed by 7. Its pitch of 2 times the multiplier gives 4.
  EXPECT_EQ(next(0.1, {.pitchMultiplier = 2, .autoAscend = true}), 7);
  EXPECT_FLOAT_EQ(heard, 4);

  ascender.Play([&](float pitch) { heard = pitch; }, {.note = 14});
  EXPECT_FLOAT_EQ(heard, 4);

  ascender = SoundAscender({.thresholdMs = -1, .resetAscensionWhenPitchMultiplierChanges = true});
  next(0);
  // With a negative threshold, even a pause of 100 seconds doesn't end the scale.
  EXPECT_EQ(next(100), 1);
  EXPECT_EQ(next(0, {.pitchMultiplier = 2, .autoAscend = true}), 0);
}
