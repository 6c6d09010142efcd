#pragma once

#include "engine/core/Ref.h"
#include "engine/physics/Physics3D.h"

class BTouchable;

// One finger, as one touchable object sees it from its press to its release. Whoever keeps it beyond a call holds a
// Ref.
//
// Screen positions run from 0 to 1 across the camera's picture. World positions lie on the object: while the finger is
// beside it, the last one stays.
class BTouch : public Referable {
 public:
  enum class TouchType { Touch, Virtual };

  int fingerId;
  TouchType touchType;

  Vec2 positionPixel;
  Vec3 initialPositionWorld, positionWorld;
  // The change in the last step, and the mean of the last two changes.
  Vec3 deltaPositionWorld, deltaPositionWorldSmooth;
  Vec3 initialPositionScreen, positionScreen, deltaPositionScreen, deltaPositionScreenSmooth;
  // From the place of the press to the object's own.
  Vec3 initialWorldTouchOffset, initialScreenTouchOffset;
  // The length of the way that it went.
  float travelledWorld = 0, travelledScreen = 0;
  // From the press to the release, when that was a swipe.
  Vec3 direzioneSwipeScreen, direzioneSwipeWorld;
  // Where it met a 3D object last.
  std::optional<RayHit3D> raycastInfo;

  bool isOnGameObject = false;
  // It began on the object, or counts as if it had.
  bool objectPressed = false;
  bool hasDragged = false, hasLongPressed = false;
  bool isDestroyed = false;
  // Real seconds since the press.
  float touchTime = 0;
  // Real seconds since the start of the app.
  double startTouchTime = 0, endTouchTime = 0;

  BTouch(BTouchable& manager, int fingerId, TouchType touchType)
      : fingerId(fingerId), touchType(touchType), manager(manager) {}

  BTouchable& GetTouchable() const { return *manager; }
  bool IsOverUI() const;
  float AverageSpeedScreen() const { return touchTime > 0 ? travelledScreen / touchTime : 0; }
  float AverageSpeedWorld() const { return touchTime > 0 ? travelledWorld / touchTime : 0; }
  // For a virtual finger: the next step finds it there.
  void SetVirtualPosition(Vec2 pixel) { virtualPosition = pixel; }

 private:
  friend class BTouchable;

  void Begin();
  void Update(float seconds);
  void Release();
  Vec2 FindPixel() const;
  // Nothing while the finger is beside the object.
  std::optional<Vec3> FindOnObject();
  Vec3 FindOnScreen() const;
  void SetIsOnGameObject(bool on, bool isBeginning = false);

  Ref<BTouchable> manager;
  Vec2 virtualPosition;
  bool beganOverUI = false;
};

using Tocco = BTouch;
