#pragma once

#include "engine/draw/Particles.h"

namespace Freecell {

// The padlock on the last free cell, which a rewarded video opens.
class BonusLock : public Component {
 public:
  Ref<SceneObject> lockedContent;
  Ref<Particles> unlockEffect;

  // At once, also in the middle of opening.
  void SetLockedRequiringRV(bool isLocked);
  // Rattles, and springs off the cell.
  void Open() { Start(OpenRoutine()); }

 private:
  Routine OpenRoutine();
};

}  // namespace Freecell
