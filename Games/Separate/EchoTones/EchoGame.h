#pragma once

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/EchoTones/Tile.h"
#include "Games/Separate/EchoTones/Tune.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/tones/AudioGenerators.h"

namespace EchoTones {

// Plays the tune on the tiles, and listens to the player's echo. The score is the longest tune that was repeated.
class EchoGame : public LevelControllerExt {
 public:
  // What a difficulty plays.
  struct Settings {
    Ref<SceneObject> layout{};
    // At most one for each frequency.
    std::vector<Ref<Tile>> tiles{};
    float probOfSecondTile = 0;
  };

  // ---- Set in the scene ----

  Settings easySettings, mediumSettings, hardSettings{.probOfSecondTile = 0.4f};
  // Multiplies all times of a tile.
  float playbackSpeedMul = 0.85f;
  // Tunes longer than this are played faster with each step, up to a limit.
  int playbackSpeedIncreaseAfter = 4;
  float playbackSpeedIncreaseStep = 0.025f, playbackSpeedIncreaseLimit = 1.15f;
  float buttonBulgeAmount = 1.05f;
  // Seconds between two fingers that press a pair.
  float dualTapTimeThreshold = 0.5f;

  // Says whose turn it is, below the frame's score.
  Ref<Label> scoreTextHeading;
  Ref<AudioGenerators> oscillators;
  float volume = 0.15f;
  std::array<double, 8> freqs{164.81, 220, 277.18, 329.63, 440, 554.36, 138.59, 110};

  // ---- The game ----

  Tune tune;

  const Settings& GetSettings() const;
  bool TakesPresses() const;
  void ButtonPressed(int n);
  void ButtonReleased(int n);

  bool GameHasDoneSomething() override { return GetScore() > 0; }
  bool CanRestart() override { return true; }
  void Restart() override;
  void FillTrackingInf(TrackingExtraInfo& inf) override { inf.Set("extra_lifes_used", extraLivesUsed); }
  void GameIsAboutToPause() override { Interrupt(); }
  void GameIsAboutToExit() override { StopAll(); }

  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  void AddToSequence(float delayBeforeStart);
  void PlaySequence(float delayBeforeStart);
  float SpeedMul() const;
  void Interrupt();
  void StopAll();

  enum class Sound { Off, On };
  void AnimateTile(int tileN, float speedMul, Sound sound);
  std::shared_ptr<DualOscillator> StartTone(double freq, int id);
  void FlashTiles();
  void UpdateScore(int newScore);
  void Say(const StringaTradotta& text);
  void Exclaim(const StringaTradotta& text, Color color, float seconds);

  void DoLose();
  void StopLosingTone();
  Routine HandleGameEnd();

  Sequence queuedPlays;
  std::shared_ptr<DualOscillator> gameOverOscillator;
  // No press counts: while the tune is played, and after a wrong one.
  bool playingSequence = false;
  // The player has missed some of the playback.
  bool owesPlayback = false;
  bool pressedByFinger = false;
  int extraLivesUsed = 0;
};

}  // namespace EchoTones
