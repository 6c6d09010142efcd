#pragma once

#include "BrenvikFramework/BTransition.h"
#include "engine/draw/Particles.h"
#include "shell/match/HintedGame.h"
#include "shell/match/Tracking.h"
#include "toolkit/LevelProgress.h"
#include "toolkit/scene/AnimUtils.h"

// The base class of puzzles that are played by dragging, with an endless series of levels. It counts hints and time,
// celebrates solved levels, and does the tracking.
class LevelSeries : public HintedGame {
 public:
  // ---- Set in the scene ----

  // Never visible to players.
  Ref<BButton> reportIssueButton;
  Ref<BTransition> popupWin;
  Ref<Particles> confetti;
  Clip winSound;
  float secondsBeforePopup = 2;

  // If the player has no hint left, it offers an ad for one.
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

  // Null until the game has loaded its record.
  virtual LevelProgress* Progress() = 0;
  virtual void StoreProgress() = 0;
  virtual int StartNumHints() const = 0;
  // Advances to the next level number. Returns whether the player gets a free hint.
  virtual bool CountSolvedLevel() = 0;
  // Shows the level for the current number or, with SavedOrNew, the saved one if there is one. Must call OnLevelLoaded
  // at the end.
  enum class Level { SavedOrNew, New };
  virtual void LoadLevel(Level which) = 0;
  virtual void DescribeLevel(TrackingExtraInfo& inf) = 0;

  // Called in every frame in which the player may touch the board.
  virtual void Play() = 0;
  // Ends the current drag, if there is one. Called before a hint changes the board, and while no finger is down, as the
  // game may have missed that it was lifted.
  virtual void BreakOffDrag() = 0;
  virtual bool IsSolved() const = 0;
  // Returns false if no hint is possible.
  virtual bool PlaceARandomHint() = 0;
  virtual void Celebrate() = 0;
  // Removes everything that belongs to the solved level within this time, before the next one appears.
  virtual void ClearBoard([[maybe_unused]] float seconds) {}

  // ---- For the game ----

  enum class Loaded { New, Resumed };
  void OnLevelLoaded(Loaded how);
  // Saves the player's progress. If the level is solved, it now counts: it is celebrated, and the next one follows.
  void CheckForCompletion();
  void SaveState();
  void TrackLevelStart() { Track(LevelEventType::LevelBegin); }
  void TrackLevelResume() { Track(LevelEventType::LevelResume); }
  void TrackLevelQuit() { Track(LevelEventType::LevelQuit); }
  void TrackLevelSuccess() { Track(LevelEventType::LevelFinish); }
  // The animation with which objects react to the player: they grow for `seconds`, stay large for `pauseSeconds`, and
  // shrink for `seconds`.
  static constexpr BulgeOptions Pulse(float seconds, float pauseSeconds) {
    return {.timeMultiplier = 4 * seconds, .bulgeAmount = 1.24f, .pauseTimeMultiplier = pauseSeconds / seconds};
  }
  // Whether the finger went down on a button or a list in front of the board, so that the game must ignore it.
  bool TouchIsForButton() const { return touchIsForButton; }

  // Explains how to drag.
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

// Adds the hint button and, in front of everything else, the card that appears when a level is solved.
void AddLevelSeriesParts(SceneObject& safeArea, LevelSeries& game, const Placement& hintButton);
