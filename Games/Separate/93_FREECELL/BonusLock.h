#pragma once

#include "engine/draw/Particles.h"

namespace Freecell {

// The padlock on the last free cell. Watching an ad opens it.
class BonusLock : public Component {
 public:
  Ref<SceneObject> lockedContent;
  Ref<Particles> unlockEffect;

  // Takes effect at once, even while the opening animation is running.
  void SetLockedRequiringRV(bool isLocked);
  // The padlock rattles, sparkles and vanishes.
  void Open() { Start(OpenRoutine()); }

 private:
  Routine OpenRoutine();
};

}  // namespace Freecell
