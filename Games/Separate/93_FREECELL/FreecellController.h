#pragma once

#include "Games/Separate/93_FREECELL/BonusLock.h"
#include "Games/Separate/93_FREECELL/FreecellHints.h"
#include "Games/Separate/93_FREECELL/FreecellLevels.h"
#include "Games/Separate/93_FREECELL/SavedDeal.h"
#include "foundation/StateLoader.h"
#include "shell/match/BaseStatistics.h"
#include "shell/match/PowerButton.h"
#include "toolkit/cards/table/CardTable.h"

namespace Freecell {

// Plays Freecell: deals or resumes, turns touches into moves, moves cards up that are no longer needed, and undoes
// moves. The deal is saved after every change. Touches are in FreecellTouches.cpp.
class FreecellController : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  Ref<CardTable> cardTable;
  std::array<Ref<Pile>, Table::CASCADE_COUNT> gamePiles;
  // By suit.
  std::array<Ref<Pile>, SUIT_COUNT> targetPiles;
  // The scene has as many free cells as Easy needs. On other difficulties the surplus one is removed, and the others
  // are centred.
  std::vector<Ref<Pile>> freePiles;
  Ref<BonusLock> bonusLock;
  Ref<PowerButton> undoButton;
  Clip unlockSound;

  // Whether there is an additional free cell, which can be opened for one deal by watching an ad.
  bool addOneLockedFreePile = true;
  // If false, every undo after the first requires watching an ad.
  bool unlimitedUndos = true;
  float verticalDistance = 0;
  Vec2 targetPileDistance, freePileDistance;
  ColumnReach columnReach;
  float winAnimationDelay = 0;
  // The points for moving a card to a foundation or a free cell, which are subtracted when it is moved down from a
  // foundation. There are none in this app, as the streak is the score.
  int reachTargetPile = 0;

  // ---- For developers: these determine the next deals, whatever the difficulty. levelNToLoad is only used once. ----

  bool forceLoadExtraEasy = false, forceLoadExtraHard = false;
  bool forceLoadLevelNToLoad = false;
  std::uint32_t levelNToLoad = 0;

  void OnUndoButtonClick();
  // Available from Initialize on.
  const SavedDeal& Deal() const { return deal.value(); }
  Pile& PileOf(PileId id) const;

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnAfterFrame() override { cardTable->AdjustYOffset(CloseButtonWorldPosBottomY()); }
  void Initialize() override;
  bool GameHasDoneSomething() override { return deal && deal->numMoves > 0; }
  bool CanRestart() override { return true; }
  // Not while a card is held or moving, or automatic moves are being made.
  bool CanRestartRightNow() override { return !autoMoves.IsRunning() && !cardTable->IsLocked(); }
  void Restart() override;
  void OnResumeYes() override;
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }
  void FillTrackingInf(TrackingExtraInfo& inf) override;

 private:
  // The pile on which held cards would land, or the mistake that keeps them from landing. Both are set if a foundation
  // rejects a card, but a free cell next to it accepts it.
  struct Drop {
    std::optional<PileId> pile{};
    std::optional<Mistake> mistake{};
  };

  const Table& table() const { return deal->table; }
  Hints& hints() { return *hintsOfThisGame; }
  void SetupPiles();
  void LoadLevelsIfNecessary();
  SavedDeal LoadRandomLevel();
  void LookUpLoadedLevel();
  Routine InitCardsRoutine();
  void ShowDeal();
  float HeightOfUndoButton() const { return cardTable->PlaceOf(undoButton->Object()).y; }
  float GetVerticalDistanceForStackSize(int numCards) const;
  // Whether cards are being taken from it or moved to it, or automatic moves need it.
  bool IsLocked(PileId pile) const;
  bool ApplyDragPileSizeLimit() const;
  bool DraggingTooManyCards(const Table& table, int nCards, std::optional<PileId> destPile = {}) const;

  void Touch(Vec2 place);
  void Grab(PileId source, const Card& card);
  Routine DragRoutine(PileId source, int count);
  std::vector<PileId> GetTouchedFreePilesIfAny(Vec2 place) const;
  Drop GetAvailablePile(PileId source, int count, Vec2 place) const;
  Drop GetAvailableCascade(const Table& rest, PileId source, std::span<const Ref<Card>> cards, Vec2 place) const;
  Drop GetFirstAvailablePosition(PileId source, int count) const;
  void OpenBonusCell();

  void MoveCards(const CardMove& move);
  // Called when cards are put on a pile, even the one that they were taken from.
  void ScoreLanding(PileType source, PileType destination);
  void AddToScore(int value);
  void PlayMoveSound(PileId pile);
  Routine LandRoutine(PileId pile);
  void CheckAutoMoves(float delayIfFindMoves);
  Routine CheckAutoMovesRoutine(float delayIfFindMoves);
  // Counts the win as soon as it is certain, even if the last cards are still being moved up.
  void BookWinOnceDecided();

  void DoUndo() { Start(DoUndoRoutine()); }
  Routine DoUndoRoutine();
  void UpdateUndoButton();

  bool LoadState();
  void SaveState();
  void UpdateStats(bool succeeded);

  std::optional<FreecellLevels> levels;
  std::optional<SavedDeal> deal;
  // Information from the level file about the current deal.
  int loadedLevelDiff = -1;
  bool loadedLevelAceExposed = false;
  std::optional<StateLoader> stateLoader;
  TimerExcludingAppPauses puzzleTimer;
  BaseStatistics statistics;
  // The win has been counted, so there is nothing to resume.
  bool gameIsFinished = false;
  int numUndosRemaining = 1;
  int score = 0;

  RoutineHandle drag, autoMoves;
  // How high the undo button was when the cascades were laid out.
  float heightOfUndoButton = 0;
  // The remaining automatic moves of the current pass.
  std::vector<CardMove> plannedMoves;
  std::optional<CardInfo> lastCardThatTriedToGrab;
  std::optional<Hints> hintsOfThisGame;
};

}  // namespace Freecell
