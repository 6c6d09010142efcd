#pragma once

#include "engine/core/Ref.h"
#include "engine/physics/Physics3D.h"

class BTouchable;
struct Touch;

// A tap that waits for a second one.
struct TapInstance {
  Vec2 positionScreen;
  // Seconds since the tap.
  float tempoVita = 0;
};
using IstanzaTap = TapInstance;

// One finger, as one touchable object sees it from its press to its release. Code that keeps it beyond a call holds a
// Ref.
//
// Screen positions run from 0 to 1 across the camera's picture. World positions lie on the object. While the finger is
// beside it, they keep their last value, which is the origin at first.
class BTouch : public Referable {
 public:
  enum class TouchType { Touch, Mouse, Virtuale };
  using TipoTocco = TouchType;

  // -1, -2 and -3 are the left, right and middle mouse button, -11 and below virtual fingers.
  int fingerId;
  TouchType touchType;

  Vec2 posizioneInizialePixel, posizionePixel;
  Vec3 initialPositionWorld, positionWorld;
  // The change in the last step, the mean of the last two changes, and the change in the step before.
  Vec3 deltaPositionWorld, deltaPositionWorldSmooth, deltaPositionWorldFramePrecedente;
  Vec3 positionInitialScreen, positionScreen;
  Vec3 deltaPositionScreen, deltaPositionScreenSmooth, deltaPositionScreenFramePrecedente;
  // From the place of the press to the object's own position.
  Vec3 initialWorldTouchOffset, initialScreenTouchOffset;
  // The length of the finger's path.
  float distanzaPercorsaWorld = 0, distanzaPercorsaScreen = 0;
  // From the press to the release, when that was a swipe.
  Vec3 direzioneSwipeScreen, direzioneSwipeWorld;
  // Where it last hit the object, if that is a 3D one.
  std::optional<RayHit3D> raycastInfo;

  bool isOnGameObject = false;
  // It began on the object, or counts as if it had.
  bool objectPressed = false;
  bool hasDragged = false, hasLongPressed = false;
  bool isDestroyed = false;
  // Seconds since the press.
  float touchTime = 0;
  // Real seconds since the start of the app.
  double startTouchTime = 0, endTouchTime = 0;

  BTouch(BTouchable& manager, int fingerId, TouchType touchType)
      : fingerId(fingerId), touchType(touchType), manager(manager) {}

  // The `fingerId` of a finger or a mouse button.
  static int IdOf(const Touch& touch);

  BTouchable& GetTouchable() const { return *manager; }
  bool IsOverUI() const;
  float VelocitaMediaScreen() const { return touchTime > 0 ? distanzaPercorsaScreen / touchTime : 0; }
  float VelocitaMediaWorld() const { return touchTime > 0 ? distanzaPercorsaWorld / touchTime : 0; }

  // Where it is at this moment. The positions above are those of the last step.
  Vec2 GetPixelPosition() const;
  Vec3 GetWorldPosition() { return FindOnObject(GetPixelPosition()).value_or(positionWorld); }
  Vec3 GetScreenPosition() const { return FindOnScreen(GetPixelPosition()); }

  // Moves a virtual finger: its next step finds it at this pixel, or at this point of the world.
  void SetPosizioneVirtuale(Vec3 posizioneVirtuale, bool usaPosizioneWorld = false);
  // These two make the finger enter or leave the object until its next step checks again: the first at once, the second
  // when CheckIsOnGameObject is called.
  void SetIsOnGameObject(bool valore);
  void SetIsOnGameObjectInCache(bool valore) { valueIsOnGameObjectDaSettare = valore; }
  void CheckIsOnGameObject();

  // The earlier tap with which this one makes a double tap; null when there is none.
  const TapInstance* GetTapInstance() const;
  const TapInstance* GetIstanzaTap() const { return GetTapInstance(); }
  bool CheckDoubleTap() const { return GetTapInstance(); }

  // This finger presses or carries something: no other one may take its place.
  void Hold() const;

  // Destroy ends the touch like a lifted finger, Cancel without any tap or swipe.
  void Destroy();
  void Cancel();
  void Distruggi() { Destroy(); }
  void Cancella() { Cancel(); }

 private:
  friend class BTouchable;

  void Begin();
  void Update(float seconds);
  void Release();
  // Empty while the finger is beside the object.
  std::optional<Vec3> FindOnObject(Vec2 pixel);
  Vec3 FindOnScreen(Vec2 pixel) const;

  Ref<BTouchable> manager;
  Vec2 posizioneVirtuale;
  bool valueIsOnGameObjectDaSettare = false;
  bool beganOverUI = false;
  bool inizializzato = false;
};

using Tocco = BTouch;
