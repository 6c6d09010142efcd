#pragma once

#include "BrenvikFramework/input/BTouch.h"

// Two fingers on one touchable object that pinch, pan or turn together.
class Gesture {
 public:
  Gesture(BTouch& first, BTouch& second);

  // How the two fingers lie to each other.
  struct Pose {
    Vec3 middleScreen, middleWorld;
    float distanceScreen = 0, distanceWorld = 0;
    // Of the line between them, in degrees from the camera's upward direction.
    float rotation = 0;
  };
  Pose initial, now, previous;

  float gestureTime = 0;
  bool hasPinched = false, hasPanned = false, hasRotated = false;

 private:
  friend class BTouchable;
  Pose FindPose() const;

  Ref<BTouch> touch_1, touch_2;
};
