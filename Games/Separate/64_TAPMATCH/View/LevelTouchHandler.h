#pragma once

#include <map>

#include "Games/Separate/64_TAPMATCH/View/LevelStackController.h"
#include "toolkit/touch/LastTap.h"

namespace TapMatch {

// A finger selects the nearest free tile, and sends it to the tray when it lets go on the same one. Several fingers
// may do so at once.
class LevelTouchHandler : public Component {
 public:
  Ref<LevelView> levelView;
  Ref<LevelStackController> stackController;

  void OnFrame() override;

 private:
  void OnStart(int finger, Vec2 pixel);
  void OnReleased(int finger, Vec2 pixel);
  void OnCancelled(int finger);
  // None where there is none near, or something of the interface lies over the board.
  Tile* FindClosestAccessibleTile(Vec2 pixel) const;

  // What each finger holds.
  std::map<int, Tile*> touches;
  // In fine cells.
  LastTap lastTap;
};

}  // namespace TapMatch
