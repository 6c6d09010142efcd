#pragma once

#include "Games/Separate/93_FREECELL/FreecellTable.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/cards/table/Pile.h"

namespace Freecell {

// The ways in which an attempted move can break the rules.
enum class Mistake { NotForFoundation, OneCardPerCell, CellIsLocked, AllCellsFull, DoesNotFollow, TooManyCards };

// Explains a rule to players who seem not to know it, and makes the cards or piles in question glow.
class Hints {
 public:
  struct Setting {
    std::span<const Ref<Pile>> targetPiles, freePiles;
    Ref<SceneObject> undoButton;
    bool limitsDragsOnMedium = false;
  };
  Hints(LevelControllerExt& level, const Setting& setting);

  void OnMistake(Mistake mistake);
  // The player has tried to move too many cards at once. `run` contains them if they could not even be picked up, and
  // is empty if they could not be put down.
  void OnTriedToDragTooManyCards(std::span<const Ref<Card>> run = {});
  void OnRunOutOfOrder(std::span<const Ref<Card>> run);
  // Cards were moved to a pile of this type from another one.
  void OnMove(PileType destination);
  void OnUnlocked() { unlockedFreePileToast->Show(); }

  void OnLevelStart() { undoToast->OnLevelStartForStuckConsideration(); }
  // Call this in every frame in which the player could make a move. Players who have already used undo don't need the
  // hint.
  void CheckIfStuck(const Table& table, int numUndos);
  bool IsUndoHint(const std::string& key) const { return key == undoToast->toast.Key(); }
  bool IsUnlockedHint(const std::string& key) const { return key == unlockedFreePileToast->Key(); }

 private:
  ConfusedInput GlowingForAWhile(std::span<const Ref<Card>> run) const;

  Ref<LevelControllerExt> level;
  std::vector<Ref<Pile>> targetPiles, freePiles;
  std::shared_ptr<SmartToast> onlyAcesToast, onlyOneCardInFreePileToast, allFreePilesFullToast, pileTooBigToast,
      basicLogicToast, pileNotInOrderToast, freeCellLockedToast, undoToast;
  std::shared_ptr<Toast> unlockedFreePileToast;
  CountdownTimer<TimerExcludingAppPauses> stuckCheckTimer{250};
};

// 1 for a table without any free space, and less the more space there is.
float Stuckness(const Table& table);

}  // namespace Freecell
