/*
 * Steps the music manager through frames and checks the audio source's track, volume and state
 * along the way. The fixture writes two silent tracks into a temporary folder and makes it the
 * resource folder for the test; the tests then ask for them by file name without the extension.
 * Short frame counts look into the middle of a fade, longer ones past its end.
 */
#include "BrenvikFramework/MusicManager.h"

#include <fstream>

#include "BrenvikFramework/TestWorld.h"
#include "engine/base/Resources.h"

namespace {

// Writes 16-bit mono sound at 48000 frames a second: 48000 frames take 96000 bytes and last one
// second. `number` copies the first bytes of the value as they lie in memory, so it needs a
// little-endian machine.
void WriteSilence(const std::filesystem::path& path, std::uint32_t frames) {
  auto number = [](std::uint32_t value, int bytes) { return std::string(reinterpret_cast<char*>(&value), bytes); };
  std::uint32_t size = frames * 2;
  std::ofstream(path, std::ios::binary) << "RIFF" << number(size + 36, 4) << "WAVEfmt " << number(16, 4) << number(1, 2)
                                        << number(1, 2) << number(48000, 4) << number(96000, 4) << number(2, 2)
                                        << number(16, 2) << "data" << number(size, 4) << std::string(size, '\0');
}

class MusicTest : public WorldTest {
 protected:
  MusicTest() {
    std::filesystem::create_directories(folder);
    WriteSilence(folder / "menu.wav", 48000);
    WriteSilence(folder / "game.wav", 48000);
    Resources::SetFolder(folder);
  }
  ~MusicTest() override {
    Resources::SetFolder(before);
    std::filesystem::remove_all(folder);
  }

  float Volume() const { return Source().Volume(); }
  AudioSource& Source() const { return *music.Object().Get<AudioSource>(); }

  // Initialised before the constructor body sets the new folder, so the destructor can restore the
  // old one.
  std::filesystem::path before = Resources::Folder();
  std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "music_test";
  MusicManager& music = *MusicManager::Instance();
};

}  // namespace

TEST_F(MusicTest, FadesWhileTheGameStandsStill) {
  Clock::Get().timeScale = 0;
  bool isDone = false;
  music.Play("menu", 1, [&] { isDone = true; });
  Frames(6);
  EXPECT_TRUE(music.IsPlaying());
  EXPECT_TRUE(Source().IsPlaying());
  EXPECT_GT(Volume(), 0.2f);
  EXPECT_LT(Volume(), 0.8f);
  EXPECT_FALSE(isDone);
  Frames(8);
  EXPECT_EQ(Volume(), 1);
  EXPECT_TRUE(isDone);
}

TEST_F(MusicTest, StoppingARequestLeavesTheTrackAsItIs) {
  music.Play("menu", 1, [] { FAIL() << "it was stopped"; });
  Frames(6);
  EXPECT_TRUE(music.IsAzioneInCorso());
  music.InterrompiAzione();
  // Read after the stop: if only the routine ended and the tween ran on, the volume would still
  // change in the next frames.
  float volume = Volume();
  Frames(10);
  EXPECT_FALSE(music.IsAzioneInCorso());
  EXPECT_EQ(Volume(), volume);
  EXPECT_TRUE(Source().IsPlaying());
}

TEST_F(MusicTest, NewRequestReplacesTheOneUnderWay) {
  music.Play("menu");
  Frames(2);
  bool hasStopped = false;
  music.Stop(1.5f, [&] { hasStopped = true; });
  Frames(5);
  music.Play("menu", 1);
  // Replaces a request that is still waiting for the same clip, and so waits for the same load.
  music.Play("menu", 1);
  Frames(30);
  EXPECT_FALSE(hasStopped);
  EXPECT_TRUE(Source().IsPlaying());
  EXPECT_EQ(Volume(), 1);
}

TEST_F(MusicTest, RequestsOfACallbackCount) {
  music.Play("menu");
  Frames(2);
  music.Stop(0, [&] { music.Play("game", 1); });
  Frames(3);
  EXPECT_EQ(Source().clip, FindClip("game"));
  music.Stop();
  Frames(20);
  EXPECT_FALSE(Source().IsPlaying());
  EXPECT_FALSE(music.IsPlaying());
}

TEST_F(MusicTest, MissingTrackLeavesTheOldOneAndStillCallsBack) {
  music.Play("menu");
  Frames(2);
  bool isDone = false;
  music.Play("nothing", 0, [&] { isDone = true; });
  Frames(2);
  EXPECT_TRUE(isDone);
  EXPECT_TRUE(Source().IsPlaying());
}

TEST_F(MusicTest, AVolumeChangeGoesOnWhileThePlayerPauses) {
  music.Play("menu");
  Frames(2);
  music.ImpostaVolumeMassimo(0.2f, 1);
  Frames(5);
  // Neither call has a fade and no request is running, so the tween towards 0.2 is left alone.
  music.Pausa();
  music.Riprendi();
  Frames(8);
  EXPECT_FLOAT_EQ(Volume(), 0.2f);

  // A pause with a fade replaces the change of the volume.
  music.ImpostaVolumeMassimo(1, 2);
  music.Pausa(1);
  Frames(5);
  // Interrupts the fade to 0 partway, and having no fade of its own leaves the volume there.
  music.Riprendi();
  float volume = Volume();
  Frames(20);
  EXPECT_EQ(Volume(), volume);
}

TEST_F(MusicTest, PausesChangesTracksAndVolume) {
  music.Play("menu");
  Frames(2);
  music.TogglePausa(0.5f);
  Frames(8);
  EXPECT_FALSE(Source().IsPlaying());
  EXPECT_EQ(Volume(), 0);
  music.ImpostaVolumeMassimo(0.3f);
  EXPECT_EQ(Volume(), 0);
  music.TogglePausa(0.5f);
  Frames(8);
  EXPECT_TRUE(Source().IsPlaying());
  EXPECT_FLOAT_EQ(Volume(), 0.3f);
  music.ImpostaVolumeMassimo(0.6f, 0.5f);
  Frames(8);
  EXPECT_FLOAT_EQ(Volume(), 0.6f);

  music.CambiaTraccia("game", 0.5f, 0.5f);
  Frames(4);
  // The old clip is taken away only after its fade-out has ended.
  EXPECT_EQ(Source().clip, FindClip("menu"));
  Frames(12);
  EXPECT_EQ(Source().clip, FindClip("game"));
  EXPECT_FLOAT_EQ(Volume(), 0.6f);
}
