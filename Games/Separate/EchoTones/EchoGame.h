#pragma once

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/EchoTones/Tile.h"
#include "Games/Separate/EchoTones/Tune.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/tones/AudioGenerators.h"

namespace EchoTones {

// Plays a tune on the tiles, which the player has to repeat. The score is the length of the longest repeated tune.
class EchoGame : public LevelControllerExt {
 public:
  // The values that depend on the difficulty.
  struct Settings {
    Ref<SceneObject> layout{};
    // At most as many as there are frequencies.
    std::vector<Ref<Tile>> tiles{};
    float probOfSecondTile = 0;
  };

  // ---- Set in the scene ----

  Settings easySettings, mediumSettings, hardSettings{.probOfSecondTile = 0.4f};
  // A factor for how long tiles are lit, and for the time between the steps of a tune.
  float playbackSpeedMul = 0.85f;
  // Tunes with more steps than this are played faster with each additional step, up to a limit.
  int playbackSpeedIncreaseAfter = 4;
  float playbackSpeedIncreaseStep = 0.025f, playbackSpeedIncreaseLimit = 1.15f;
  float buttonBulgeAmount = 1.05f;
  // The longest time between the two fingers that press a pair, in seconds.
  float dualTapTimeThreshold = 0.5f;

  // Shows whose turn it is, below the frame's score.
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
  // Presses are ignored while the tune is played, and after a mistake.
  bool playingSequence = false;
  // Whether the player has missed part of the tune, so that it must be played again.
  bool owesPlayback = false;
  bool pressedByFinger = false;
  int extraLivesUsed = 0;
};

}  // namespace EchoTones
