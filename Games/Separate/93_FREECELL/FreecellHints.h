#pragma once

#include "Games/Separate/93_FREECELL/FreecellTable.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/cards/table/Pile.h"

namespace Freecell {

// What a player tried that the rules refuse.
enum class Mistake { NotForFoundation, OneCardPerCell, CellIsLocked, AllCellsFull, DoesNotFollow, TooManyCards };

// Teaches the rules to a player who runs into them again and again, and lets what it speaks of glow meanwhile.
class Hints {
 public:
  struct Setting {
    std::span<const Ref<Pile>> targetPiles, freePiles;
    Ref<SceneObject> undoButton;
    bool limitsDragsOnMedium = false;
  };
  Hints(LevelControllerExt& level, const Setting& setting);

  void OnMistake(Mistake mistake);
  // These cards could not be taken; or, without any, they could not be put down together.
  void OnTriedToDragTooManyCards(std::span<const Ref<Card>> run = {});
  void OnRunOutOfOrder(std::span<const Ref<Card>> run);
  // Cards have come to a pile of this kind from another pile.
  void OnMove(PileType destination);
  void OnUnlocked() { unlockedFreePileToast->Show(); }

  void OnLevelStart() { undoToast->OnLevelStartForStuckConsideration(); }
  // In every frame in which the player could move. Who has undone a move knows how.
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

// 1 for a table without any room, and the less the more room there is.
float Stuckness(const Table& table);

}  // namespace Freecell
