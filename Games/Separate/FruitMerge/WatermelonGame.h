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
  // The tuning for players who take part in no experiment.
  Tuning usualTuning;
  Ref<Camera> mainCamera;
  Ref<BannerSpace> bannerSpace;
  // The panels for one, two and three next fruits. Their first child is the card.
  std::array<Ref<SceneObject>, 3> nextPreviewFruitParents;
  Ref<PowerButton> undoButton, sweepButton;
  // Never visible to players.
  Ref<PowerButton> redoButton;
  Ref<BButton> reportIssueButton;
  bool showUndoButton = true;
  Ref<SceneObject> lineShowingTop, boardFull;
  Ref<VerticalDottedLine> verticalDottedLine;
  // The figure that holds the fruit, with its hands before and after the drop.
  Ref<SceneObject> holder, closedHands, openHands;
  // Buttons that fade while the player aims below them, as the holder is then in their place.
  std::vector<Ref<CanvasGroup>> besideHolder;
  // The height of the holder's centre above the lowest point of the hands, in world units.
  float holderHeight = 1.63f;
  float verticalDottedLineEndY = -13.6f;
  Clip newBallSound, ballDropSound, mergeSound, deleteFruitSound, rewardedSweepSound, newHighSound, undoSound,
      fullSound;

  void OnUndoButtonClick();
  void OnSweepSmallFruitsClick();

  // ---- For tuning the game ----

  // Drops the fruit again where it was dropped before the undo.
  void OnRedoButtonClick();
  // Writes the fruits, the variants and the saved game to the log.
  void OnReportIssueButtonClick() const;
  // Stops all animations of the fruits, but not their physics.
  void DOKillTest();

  // Whether the game is playing itself. Set it to false to stop that.
  bool doingVirtualPlaying = false;
  int nBallsToDrop = 100;
  float secondsBetweenDrops = 0.17f;
  void AutoDropBalls(int nToDrop);
  void AutoDropBalls() { AutoDropBalls(nBallsToDrop); }
  // Always drops at the same positions, and logs the number of frames per second.
  void AutoPlayPerfTest(int nToDrop, int nRepeats);
  // Waits for the pile to settle after each drop, and starts again with other variants when the box is full. If
  // `valueForWeightIncrease` is above 0, it replaces the tuning's weightIncreasePower.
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
  // Moves the next fruit from the queue to its position above the box.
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
  // The current state of the board, which undo can restore.
  std::string SerializeStateCore() const;
  // If the text is damaged, it returns false and changes nothing.
  bool DeserializeStateCore(const std::string& text);
  std::string SerializeState() const;
  bool DeserializeState(const std::string& text);
  void SaveState();
  bool LoadState();

  Ref<Fruit> currentFruit;
  std::vector<Ref<Fruit>> nextPreviewFruits;
  // The position of the queue when its fruits were last placed.
  Vec3 previewPlace;
  float lastDropFruitXPos = 0;
  // False only while a finger is down that first touched the board.
  bool ignoringTouch = true;
  // Whether the next fruit is on its way from the queue. It is invisible at first.
  bool isArriving = false;
  // These run while the next drop has to wait, and between the end of the game and its end screen.
  RoutineHandle justDropped, ending;
  // The undo or sweep that is in progress.
  RoutineHandle helping;
  bool gameIsFinished = false;

  int numMoves = 0;
  SavedCounters counters;
  PersistentInfo persistentInfo;
  // The drops that can be undone, and those that can be redone until the next drop.
  std::vector<StateInf> fullHistory, futureHistory;
  // Set from the tap on, even while an advert is still being shown.
  bool doingUndo = false, sweeping = false;
  // Once a sweep has been subtracted from the supply, the small fruits count as removed.
  bool sweepIsPaid = false;
  std::optional<StateLoader> stateLoader;
  CountdownTimer<PauseFreeTimer> stuckCheckTimer{250};
  std::shared_ptr<SmartToast> sweepNotPossibleToast, undoNotPossibleToast, sweepSuggestToast;
  std::shared_ptr<Toast> noPointSweepingToast;
};

}  // namespace Watermelon
