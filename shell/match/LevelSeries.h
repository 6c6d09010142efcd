#pragma once

#include "BrenvikFramework/BTransition.h"
#include "engine/draw/Particles.h"
#include "shell/match/HintedGame.h"
#include "shell/match/Tracking.h"
#include "toolkit/LevelProgress.h"
#include "toolkit/scene/AnimUtils.h"

// The base of the puzzles that are played by dragging and lead from level to level without an end. It counts their
// hints and their time, celebrates a solved level and reports what happens.
class LevelSeries : public HintedGame {
 public:
  // ---- Set in the scene ----

  // For testers, who make it seen.
  Ref<BButton> reportIssueButton;
  Ref<BTransition> popupWin;
  Ref<Particles> confetti;
  Clip winSound;
  float secondsBeforePopup = 2;

  // Without a hint in hand it offers an ad for one.
  void OnHintClick();
  // Writes the level to the log.
  virtual void OnReportIssueClick() = 0;

  void OnFrame() final;
  void GameIsAboutToExit() final;
  void GameIsAboutToPause() final { SaveState(); }
  // Back to the first level.
  void Restart() final;

 protected:
  // ---- The game's own part ----

  // None before the game has loaded its record.
  virtual LevelProgress* Progress() = 0;
  virtual void StoreProgress() = 0;
  virtual int StartNumHints() const = 0;
  // Goes on to the next level number. Whether the player gets a free hint for it.
  virtual bool CountSolvedLevel() = 0;
  // Puts the saved level on the screen, or else the one of the present number, and ends with OnLevelLoaded.
  enum class Level { SavedOrNew, New };
  virtual void LoadLevel(Level which) = 0;
  virtual void DescribeLevel(TrackingExtraInfo& inf) = 0;

  // In every frame in which the player may touch the board.
  virtual void Play() = 0;
  // The finger is gone and the game has not seen it lifted, or something else needs the board. There may be no drag.
  virtual void BreakOffDrag() = 0;
  virtual bool IsSolved() const = 0;
  // False when there is none to give.
  virtual bool PlaceARandomHint() = 0;
  virtual void Celebrate() = 0;
  // What belongs to the solved level leaves in so many seconds; then the next one comes.
  virtual void ClearBoard([[maybe_unused]] float seconds) {}

  // ---- For the game ----

  enum class Loaded { New, Resumed };
  void OnLevelLoaded(Loaded how);
  // Keeps what the player has reached. A solved level counts from here on: it is celebrated, and the next one comes.
  void CheckForCompletion();
  void SaveState();
  void TrackLevelStart() { Track(LevelEventType::LevelBegin); }
  void TrackLevelResume() { Track(LevelEventType::LevelResume); }
  void TrackLevelQuit() { Track(LevelEventType::LevelQuit); }
  void TrackLevelSuccess() { Track(LevelEventType::LevelFinish); }
  // How things answer the player: they grow and shrink for so many seconds each, with a pause after both.
  static constexpr BulgeOptions Pulse(float seconds, float pauseSeconds) {
    return {.timeMultiplier = 4 * seconds, .bulgeAmount = 1.24f, .pauseTimeMultiplier = pauseSeconds / seconds};
  }
  // The finger came down on a button or on a list that lies over the board, and means nothing to the game.
  bool TouchIsForButton() const { return touchIsForButton; }

  // Explains the dragging.
  std::shared_ptr<SmartToast> dragToast;

 private:
  int& HintsInHand() final { return Progress()->numHintsRemaining; }
  void GiveHint() final;
  void UpdateHintButton(PowerButton::Change change = PowerButton::Change::Plain);
  void Track(LevelEventType type);
  Routine CompleteCo();
  void OnWinPopupComplete();
  void NextLevel();

  TimerExcludingAppPauses puzzleTimer;  // since the last save
  RoutineHandle completing;
  bool touchIsForButton = false;
};

// The hint button, and over everything else what is shown when a level is solved.
void AddLevelSeriesParts(SceneObject& safeArea, LevelSeries& game, const Placement& hintButton);
