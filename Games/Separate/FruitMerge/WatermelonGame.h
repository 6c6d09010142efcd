#pragma once

#include "Games/Separate/FruitMerge/BannerSpace.h"
#include "Games/Separate/FruitMerge/FruitBox.h"
#include "Games/Separate/FruitMerge/VerticalDottedLine.h"
#include "engine/ui/Graphic.h"
#include "foundation/StateLoader.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"

namespace Watermelon {

// Fruit Merge: the player drops fruits into a box, and two equal ones that touch become the next larger kind. The game
// ends when the box is full.
class WatermelonGame : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  Ref<FruitBox> box;
  // For players without variants of their own.
  Tuning usualTuning;
  Ref<Camera> mainCamera;
  Ref<BannerSpace> bannerSpace;
  // For one, two and three fruits to come. The first child is their card.
  std::array<Ref<SceneObject>, 3> nextPreviewFruitParents;
  Ref<PowerButton> undoButton, sweepButton;
  // Never shown to players.
  Ref<PowerButton> redoButton;
  Ref<BButton> reportIssueButton;
  bool showUndoButton = true;
  Ref<SceneObject> lineShowingTop, boardFull;
  Ref<VerticalDottedLine> verticalDottedLine;
  // Carries the fruit, and has just let go of it.
  Ref<SceneObject> holder, closedHands, openHands;
  // Fade while the player aims below them, as the holder is then in their place.
  std::vector<Ref<CanvasGroup>> besideHolder;
  // From the lowest point of the hands to the middle of the holder.
  float holderHeight = 1.63f;
  float verticalDottedLineEndY = -13.6f;
  Clip newBallSound, ballDropSound, mergeSound, deleteFruitSound, rewardedSweepSound, newHighSound, undoSound,
      fullSound;

  void OnUndoButtonClick();
  void OnSweepSmallFruitsClick();

  // ---- For those who tune the game ----

  // Drops the fruit again where it fell before the undo.
  void OnRedoButtonClick();
  // Writes the fruits, the variants and the saved game to the log.
  void OnReportIssueButtonClick() const;
  // Stops all that the fruits are doing, but for their physics.
  void DOKillTest();

  // Whether the game plays by itself; setting it to false ends that.
  bool doingVirtualPlaying = false;
  int nBallsToDrop = 100;
  float secondsBetweenDrops = 0.17f;
  void AutoDropBalls(int nToDrop);
  void AutoDropBalls() { AutoDropBalls(nBallsToDrop); }
  // Always the same drops; the log tells how many frames a second there were.
  void AutoPlayPerfTest(int nToDrop, int nRepeats);
  // Waits for the pile to settle after each drop, and begins anew with other variants when the box is full. A value
  // above 0 replaces the tuning's weightIncreasePower.
  void AutoPlayTillJiggle(int nRepeats, float valueForWeightIncrease, bool restartFirstRepeat);

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnAfterFrame() override;

  bool GameHasDoneSomething() override { return numMoves > 0; }
  bool CanRestart() override { return true; }
  void Restart() override;
  void OnResumeYes() override;
  void GameIsAboutToExit() override;
  void GameIsAboutToPause() override { SaveState(); }
  void FillTrackingInf(TrackingExtraInfo& inf) override;
  void OnBannerHeightChanged(float height) override { bannerSpace->AdjustForBanner(height); }

 private:
  void CreateHints();
  void ApplyAbSettings();
  void ApplyAbSettingsAndUpdateUI();
  void ScaleNextPreviewParent();
  void SetTopLinePos();
  void OnMerge(int kind, bool isNewHigh);
  void OnBoxIsFull();
  void ConsiderSuggestingSweep();

  // ---- Aiming and dropping ----

  bool CanTakeInput() const;
  void ReadTouches();
  void SetDropFruitPos(float xPos);
  void DropFruit();
  // The next fruit comes from the queue and takes its place above the box.
  void FetchNextFruit();
  void FinishArrival();
  Vec3 PlaceForHolder(float xPos) const;
  void ShowHands();
  void MakeWayForHolder();
  void FadeInAimLine(float seconds);
  float ClampedX(float xPos) const;

  int DrawKind() const;
  SceneObject& PreviewPanel() const { return *nextPreviewFruitParents[box->settings.numPreviewFruits - 1]; }
  Vec3 GetPositionForNextPreviewFruit(int i) const;
  void CreateNextPreviewFruit();
  void PositionNextPreviewFruits();

  void DropAt(float xPos);
  Routine AutoDropBallsCo(int nToDrop);
  Routine AutoPlayPerfTestCo(int nToDrop, int nRepeats);
  Routine AutoPlayTillJiggleCo(int nRepeats, float valueForWeightIncrease, bool restartFirstRepeat);
  Routine WaitTillSettledCo();
  bool HasToGoOn() const { return doingVirtualPlaying && !gameIsFinished && !didShutdown(); }

  // ---- Undo, sweep, saved games ----

  void AddToHistory();
  Routine DoUndo();
  void FlyBack(Vec2 start);
  void SweepSmallFruits();
  Routine SweepSmallFruitsCo();
  Ref<Fruit> SmallestFruit() const;
  void StopHelping();
  void UpdateButtons();
  void UpdateSweepButton(PowerButton::Change change = PowerButton::Change::Plain);

  void ClearObjects();
  void InitNewGame();
  // The board at this moment, which undo goes back to.
  std::string SerializeStateCore() const;
  // False for a damaged one, which leaves all as it is.
  bool DeserializeStateCore(const std::string& text);
  std::string SerializeState() const;
  bool DeserializeState(const std::string& text);
  void SaveState();
  bool LoadState();

  Ref<Fruit> currentFruit;
  std::vector<Ref<Fruit>> nextPreviewFruits;
  // Where the queue stands, as the screen may change.
  Vec3 previewPlace;
  float lastDropFruitXPos = 0;
  // The finger on the screen went down somewhere else than on the board.
  bool ignoringTouch = true;
  // On its way from the queue; it can't be seen at first.
  bool isArriving = false;
  // Run while the next drop has to wait, and between the end and its screen.
  RoutineHandle justDropped, ending;
  // An undo or a sweep that is under way.
  RoutineHandle helping;
  bool gameIsFinished = false;

  int numMoves = 0;
  SavedCounters counters;
  PersistentInfo persistentInfo;
  // The drops that can be taken back, and those that were, until the next one.
  std::vector<StateInf> fullHistory, futureHistory;
  // Both from the tap on, so also while an advert is still to be seen.
  bool doingUndo = false, sweeping = false;
  // Once a sweep was taken from the stock, the small fruits count as gone.
  bool sweepIsPaid = false;
  std::optional<StateLoader> stateLoader;
  CountdownTimer<PauseFreeTimer> stuckCheckTimer{250};
  std::shared_ptr<SmartToast> sweepNotPossibleToast, undoNotPossibleToast, sweepSuggestToast;
  std::shared_ptr<Toast> noPointSweepingToast;
};

}  // namespace Watermelon
