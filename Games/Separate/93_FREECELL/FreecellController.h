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

// Plays Freecell: deals or resumes, turns touches into moves, carries up the cards that nobody needs any more, and
// takes moves back. The deal is saved after every change. Touches are in FreecellTouches.cpp.
class FreecellController : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  Ref<CardTable> cardTable;
  std::array<Ref<Pile>, Table::CASCADE_COUNT> gamePiles;
  // By suit.
  std::array<Ref<Pile>, SUIT_COUNT> targetPiles;
  // As many as any difficulty has. Those that are left over go, and the others move to the middle.
  std::vector<Ref<Pile>> freePiles;
  Ref<BonusLock> bonusLock;
  Ref<PowerButton> undoButton;
  Clip unlockSound;

  // One more free cell, which an ad opens for one deal.
  bool addOneLockedFreePile = true;
  // Otherwise every undo after the first one costs an ad.
  bool unlimitedUndos = true;
  float verticalDistance = 0;
  Vec2 targetPileDistance, freePileDistance;
  ColumnReach columnReach;
  float winAnimationDelay = 0;
  // Points for a card that reaches a foundation or a free cell; taken away when one comes down from a foundation. None
  // here, where the streak is the score.
  int reachTargetPile = 0;

  // ---- For developers: which deals come next, whatever the difficulty. The last one counts once. ----

  bool forceLoadExtraEasy = false, forceLoadExtraHard = false;
  bool forceLoadLevelNToLoad = false;
  std::uint32_t levelNToLoad = 0;

  void OnUndoButtonClick();
  // From Initialize on.
  const SavedDeal& Deal() const { return deal.value(); }
  Pile& PileOf(PileId id) const;

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnAfterFrame() override { cardTable->AdjustYOffset(CloseButtonWorldPosBottomY()); }
  void Initialize() override;
  bool GameHasDoneSomething() override { return deal && deal->numMoves > 0; }
  bool CanRestart() override { return true; }
  // No card is on its way or in the hand.
  bool CanRestartRightNow() override { return !autoMoves.IsRunning() && !cardTable->IsLocked(); }
  void Restart() override;
  void OnResumeYes() override;
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }
  void FillTrackingInf(TrackingExtraInfo& inf) override;

 private:
  // Where held cards would land; or why they would not, or not on the foundation that they touch as well.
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
  // Cards are taken from it or land on it, or automatic moves need it.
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
  // For cards that come to a pile, even to the one that they were taken from.
  void ScoreLanding(PileType source, PileType destination);
  void AddToScore(int value);
  void PlayMoveSound(PileId pile);
  Routine LandRoutine(PileId pile);
  void CheckAutoMoves(float delayIfFindMoves);
  Routine CheckAutoMovesRoutine(float delayIfFindMoves);
  // Counts the win as soon as nobody can lose it any more. The last cards may still be on their way up.
  void BookWinOnceDecided();

  void DoUndo() { Start(DoUndoRoutine()); }
  Routine DoUndoRoutine();
  void UpdateUndoButton();

  bool LoadState();
  void SaveState();
  void UpdateStats(bool succeeded);

  std::optional<FreecellLevels> levels;
  std::optional<SavedDeal> deal;
  // What the level file says of the deal in play.
  int loadedLevelDiff = -1;
  bool loadedLevelAceExposed = false;
  std::optional<StateLoader> stateLoader;
  TimerExcludingAppPauses puzzleTimer;
  BaseStatistics statistics;
  // The win has been counted: there is nothing to resume.
  bool gameIsFinished = false;
  int numUndosRemaining = 1;
  int score = 0;

  RoutineHandle drag, autoMoves;
  // The cascades were laid out for it.
  float heightOfUndoButton = 0;
  // Those of the present pass that are still to come.
  std::vector<CardMove> plannedMoves;
  std::optional<CardInfo> lastCardThatTriedToGrab;
  std::optional<Hints> hintsOfThisGame;
};

}  // namespace Freecell
