#pragma once

#include <map>

#include "Games/Separate/64_TAPMATCH/View/LevelStackController.h"
#include "toolkit/touch/LastTap.h"

namespace TapMatch {

// A finger selects the nearest free tile, which goes to the tray if the finger is lifted on the same tile. Several
// fingers may do so at once.
class LevelTouchHandler : public Component {
 public:
  Ref<LevelView> levelView;
  Ref<LevelStackController> stackController;

  void OnFrame() override;

 private:
  void OnStart(int finger, Vec2 pixel);
  void OnReleased(int finger, Vec2 pixel);
  void OnCancelled(int finger);
  // Null if no free tile is near, or if an element of the interface covers the board there.
  Tile* FindClosestAccessibleTile(Vec2 pixel) const;

  // The tile that each finger has selected.
  std::map<int, Tile*> touches;
  // The last tap that sent a tile to the tray, with its position in fine cells.
  LastTap lastTap;
};

}  // namespace TapMatch
