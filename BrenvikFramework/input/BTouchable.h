#pragma once

#include "BrenvikFramework/input/Gesture.h"
#include "engine/draw/Camera.h"

using TouchEvent = Event<BTouch&>;
using GestureEvent = Event<Gesture&>;
using EventoTocco = TouchEvent;
using EventoGesture = GestureEvent;

// Makes an object with a collider answer to fingers: presses, taps, long presses, drags, swipes, and gestures of two.
//
// Unless `canPassThroughUI` is set, interface elements cover the object: a finger that began on one never reaches a 2D
// object, and a 3D object loses a finger for as long as it is on one. Times are in real seconds, or in game time with
// `runOnFixedUpdate`. Distance thresholds are fractions of the screen.
class BTouchable : public Component {
 public:
  // The main camera unless set.
  Ref<Camera> telecamera;
  LayerMask layerMask = ALL_LAYERS;
  float raycastLength = 100;
  int maximumTouchesAllowed = 2;
  int maximumTouchesAllowedOnThisTouchable = 2;
  // A finger that slides onto the object counts as a press.
  bool onEnterCountsAsPressed = false;
  bool onPressNotCallOnEnter = false;
  bool canPassThroughUI = false;
  bool runOnFixedUpdate = false;
  bool allowOnlyVirtualTouches = false;
  // The right and the middle mouse button are fingers, too, but not while a real finger is down.
  bool allMouseButtons = false;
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
  // A pan begins only while the distance between the two fingers has changed by less than this.
  float touchesDistanceThresholdForPan = 1;
  // In degrees.
  float rotationThreshold = 4;

  // Writes every event to the log.
  bool debug_log = false;

  // Press, enter, keep and exit reach every listener. The others are raised only when a scene has bound a listener.
  struct TouchEvents {
    TouchEvent onPress, onEnter, onKeep, onExit, onRelease, onBeginDrag, onDrag, onTap, onLongPress, onSwipe,
        onDoubleTap, onCancel;
  } touchEvents;
  struct GestureEvents {
    GestureEvent onGestureBegin, onGestureKeep, onPinchBegin, onPinchChanged, onPanBegin, onPanChanged, onRotateBegin,
        onRotateChanged, onGestureEnd, onGestureCancel;

    bool AnyIsBound() const;
  } gestureEvents;
  using EventiTocco = TouchEvents;
  using EventiGesture = GestureEvents;

  // One step of all fingers, of their gesture and of the taps that wait for a second one. Called automatically.
  void UpdateTouches(float seconds);
  // Counts the fingers on the object; the list also has those beside it.
  int NumTouches() const;
  const std::vector<std::shared_ptr<BTouch>>& TouchesList() const { return *touches; }
  BTouch* FindTouchWithFingerId(int fingerId) const;
  // Returns null if there are already as many fingers as allowed, or while the component is off. Called automatically
  // for real fingers.
  BTouch* CreateTouch(int fingerId, BTouch::TouchType type, Vec2 posizioneVirtualeIniziale = {});
  // A finger that code moves, at a pixel or at a point of the world.
  BTouch* CreateVirtualTouch(Vec3 posizioneVirtualeIniziale, bool usaPosizioneWorld = false);
  int FindFingerIdForVirtualTouch() const;
  // Ends a touch with all that a release means: a tap, the end of a drag.
  void DestroyTouch(BTouch* touch);
  // Ends a touch that the player has not released. Listeners should put back what was dragged.
  void CancelTouch(BTouch* touch);
  void DestroyAllTouches();
  void CancelAllTouches();

  int NumGestures() const { return *activeGesture ? 1 : 0; }
  Gesture* ActiveGesture() const { return activeGesture->get(); }
  // Called automatically when there are two fingers.
  void CreateGesture(BTouch& first, BTouch& second);
  void DestroyGesture() { EndGesture(gestureEvents.onGestureEnd, "OnGestureEnd"); }
  void CancelGesture() { EndGesture(gestureEvents.onGestureCancel, "OnGestureCancel"); }

  std::span<const TapInstance> TapInstancesList() const { return *tapInstances; }
  void CreateTapInstance(TapInstance tap) { tapInstances->push_back(tap); }
  void DestroyTapInstance(const TapInstance* tap);

  Camera* GetCamera() const { return telecamera ? telecamera.Get() : Camera::Main(); }
  // Whether a mouse was ever moved or pressed.
  static bool CheckMouseInput();
  // Writes to the log, but only with `debug_log`.
  void DebugPrint(std::string_view message) const;

  void AggiornaTocchi(float seconds) { UpdateTouches(seconds); }
  int NumeroTocchi() const { return NumTouches(); }
  BTouch* TrovaToccoConFingerId(int fingerId) const { return FindTouchWithFingerId(fingerId); }
  BTouch* CreaTocco(int fingerId, BTouch::TouchType tipoTocco, Vec2 posizioneVirtualeIniziale = {}) {
    return CreateTouch(fingerId, tipoTocco, posizioneVirtualeIniziale);
  }
  BTouch* CreaToccoVirtuale(Vec3 posizioneVirtualeIniziale, bool usaPosizioneWorld = false) {
    return CreateVirtualTouch(posizioneVirtualeIniziale, usaPosizioneWorld);
  }
  int TrovaFingerIdPerToccoVirtuale() const { return FindFingerIdForVirtualTouch(); }
  void DistruggiTocco(BTouch* tocco) { DestroyTouch(tocco); }
  void CancellaTocco(BTouch* tocco) { CancelTouch(tocco); }
  void DistruggiTuttiTocchi() { DestroyAllTouches(); }
  void CancellaTuttiTocchi() { CancelAllTouches(); }
  int NumeroGestures() const { return NumGestures(); }
  void CreaGesture(BTouch& tocco_1, BTouch& tocco_2) { CreateGesture(tocco_1, tocco_2); }
  void DistruggiGesture() { DestroyGesture(); }
  void CancellaGesture() { CancelGesture(); }
  void CreaIstanzaTap(TapInstance tap) { CreateTapInstance(tap); }
  void DistruggiIstanzaTap(const TapInstance* tap) { DestroyTapInstance(tap); }

  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnDisable() override;

 private:
  friend class BTouch;

  void Read(const Touch& touch);
  void UpdateGesture(float seconds);
  const TapInstance* FindTapNear(Vec2 positionScreen) const;
  void Remove(BTouch& touch);
  void EndGesture(const Event<Gesture&>& event, const char* name);
  void Raise(const char* name, const Event<BTouch&>& event, BTouch& touch, bool boundOnly = true);
  void Raise(const char* name, const Event<Gesture&>& event, const std::shared_ptr<Gesture>& gesture);
  template <class Argument>
  void Call(const char* name, const Event<Argument&>& event, Argument& argument) const;

  // Shared, because a handler may end a touch or a gesture whose event is still being raised.
  Transient<std::vector<std::shared_ptr<BTouch>>> touches;
  Transient<std::shared_ptr<Gesture>> activeGesture;
  Transient<std::vector<TapInstance>> tapInstances;
};

using Touchable = BTouchable;
