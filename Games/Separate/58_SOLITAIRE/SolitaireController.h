#pragma once

#include "Games/Separate/58_SOLITAIRE/SolitaireGame.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"
#include "toolkit/cards/table/CardTable.h"

namespace Solitaire {

// Plays one game of Klondike: deals, turns touches into moves, offers an undo, and moves the last cards up once the
// game is won. A game that the player leaves can't be resumed.
class SolitaireController : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  Ref<CardTable> cardTable;
  std::array<Ref<Pile>, Table::COLUMN_COUNT> gamePiles;
  // By suit.
  std::array<Ref<Pile>, SUIT_COUNT> targetPiles;
  // The stock's cards that are still face down, and those that were drawn.
  Ref<Pile> bigPile, window;
  Ref<PowerButton> undoButton;
  Clip returnToBigPileSound;

  Points points;
  // In world units: the distances between the open cards of a column, between its hidden ones, and between the open
  // cards of the stock.
  float verticalDistance = 0, hiddenDistance = 0, windowDistance = 0;
  Vec2 targetPileDistance;
  ColumnReach columnReach;
  float winAnimationDelay = 0;

  void OnUndoButtonClick();
  // Available from Initialize on.
  const Game& GetGame() const { return game.value(); }
  Pile& PileOf(PileId id) const;

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnAfterFrame() override { cardTable->AdjustYOffset(CloseButtonWorldPosBottomY()); }
  void Initialize() override;
  bool GameHasDoneSomething() override { return game && game->NumMoves() > 0; }
  void GameIsAboutToExit() override;
  void GameIsAboutToPause() override {
    if (game) SaveUndos();
  }
  void FillTrackingInf(TrackingExtraInfo& inf) override { inf.Set("deck_id", loadedLevel); }

 private:
  // The pile on which held cards would land; or a hint about a rule that the player seems not to know.
  struct Drop {
    std::optional<PileId> pile{};
    SmartToast* hint = nullptr;
  };

  const Table& table() const { return game->GetTable(); }
  // Chooses a deal and lays it out.
  void InitCards();
  std::vector<CardInfo> LoadRandomLevel();
  void ShowGame();

  void TapStock();
  void OnClick(const Card& card);
  Routine DragRoutine(PileId source, int count);
  Drop GetAvailablePile(PileId source, CardInfo card, int count, Vec2 place) const;

  void MoveCards(const CardMove& move);
  Routine LandRoutine(PileId pile);
  void EndOnceWon();
  Routine EndRoutine();

  void DoUndo();
  void SaveUndos();
  void UpdateUndoButton();

  std::optional<Game> game;
  // The number of the deal, and its success rate as SolitaireLevels stores it.
  int loadedLevel = -1, loadedLevelSuccessRate = -1;
  // The first undo of a game is free. Earned undos are kept for the next game.
  int numUndosRemaining = 1;
  bool hasFreeUndo = true;
  // The distance between open cards with which the columns were laid out.
  float distanceLaidOut = 0;
  RoutineHandle drag;
  std::shared_ptr<SmartToast> onlyAcesToast, onlyKingsToast;
};

}  // namespace Solitaire
