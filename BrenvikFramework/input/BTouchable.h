#pragma once

#include "BrenvikFramework/input/Gesture.h"
#include "engine/draw/Camera.h"

// Makes an object with a collider answer to fingers: presses, taps, long presses, drags, swipes, and gestures of two.
//
// What lies under an interface element is not touched: a finger that began on one never reaches a 2D object, and a 3D
// object loses a finger for as long as it is on one. All times are real seconds, all distances parts of the screen.
class BTouchable : public Component {
 public:
  // The main camera unless set.
  Ref<Camera> camera;
  LayerMask layerMask = ALL_LAYERS;
  float raycastLength = 100;
  int maximumTouchesAllowed = 2;
  int maximumTouchesAllowedOnThisTouchable = 2;
  // A finger that comes sliding in counts as a press.
  bool onEnterCountsAsPressed = false;
  bool onPressNotCallOnEnter = false;
  bool canPassThroughUI = false;
  bool runOnFixedUpdate = false;
  bool allowOnlyVirtualTouches = false;
  // The whole screen counts as the object.
  bool dontRequirePressesToBeOnGameObject = false;

  float dragDistanceThreshold = 0.01f;
  float tapTimeThreshold = 0.26f;
  float longPressTimeThreshold = 0.5f;
  float swipeTimeThreshold = 0.3f;
  float swipeDistanceThreshold = 0.03f;
  float swipeSpeedThreshold = 0.2f;
  float doubleTapTimeThreshold = 0.5f;
  float doubleTapDistanceThreshold = 0.03f;

  bool allowOnlyOneGestureAtATime = false;
  float pinchDistanceThreshold = 0.03f;
  float panDistanceThreshold = 0.02f;
  // A pan is one only while the distance of the fingers has changed by less.
  float touchesDistanceThresholdForPan = 1;
  float rotationThreshold = 4;

  // Writes every event to the log.
  bool debugLog = false;

  // Press, enter, keep and exit reach every listener; the others are for those that a scene has bound, and silent when
  // there is none.
  struct TouchEvents {
    Event<BTouch&> onPress, onEnter, onKeep, onExit, onRelease, onBeginDrag, onDrag, onTap, onLongPress, onSwipe,
        onDoubleTap, onCancel;
  } touchEvents;
  struct GestureEvents {
    Event<Gesture&> onGestureBegin, onGestureKeep, onPinchBegin, onPinchChanged, onPanBegin, onPanChanged,
        onRotateBegin, onRotateChanged, onGestureEnd, onGestureCancel;
  } gestureEvents;

  // Fingers on the object.
  int NumTouches() const;
  BTouch* FindTouchWithFingerId(int fingerId) const;
  // None when there are as many as allowed.
  BTouch* CreateVirtualTouch(Vec2 pixel);
  // With all that a release means: a tap, the end of a drag.
  void DestroyTouch(BTouch* touch);
  void CancelTouch(BTouch* touch);
  void DestroyAllTouches();
  void CancelAllTouches();
  void DestroyGesture() { EndGesture(gestureEvents.onGestureEnd, "OnGestureEnd"); }
  void CancelGesture() { EndGesture(gestureEvents.onGestureCancel, "OnGestureCancel"); }
  void DistruggiTuttiTocchi() { DestroyAllTouches(); }
  void CancellaTuttiTocchi() { CancelAllTouches(); }
  const Gesture* ActiveGesture() const { return activeGesture->get(); }

  Camera* GetCamera() const { return camera ? camera.Get() : Camera::Main(); }

  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnDisable() override;

 private:
  friend class BTouch;

  struct TapInstance {
    Vec2 positionScreen;
    float age = 0;
  };

  BTouch* CreateTouch(int fingerId, BTouch::TouchType type, Vec2 virtualPosition = {});
  void UpdateTouches(float seconds);
  void UpdateGesture(float seconds);
  // Whether this was the second of two taps.
  bool TakeTapNear(Vec2 positionScreen);
  void Remove(BTouch& touch);
  void EndGesture(const Event<Gesture&>& event, const char* name);
  void Raise(const char* name, const Event<BTouch&>& event, BTouch& touch, bool boundOnly = true);
  void Raise(const char* name, const Event<Gesture&>& event, const std::shared_ptr<Gesture>& gesture);

  // Shared, because a handler may end a touch or a gesture that is still being told about.
  Transient<std::vector<std::shared_ptr<BTouch>>> touches;
  Transient<std::shared_ptr<Gesture>> activeGesture;
  Transient<std::vector<TapInstance>> tapInstances;
};

using Touchable = BTouchable;
