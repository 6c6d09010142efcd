#pragma once

#include "engine/core/Ref.h"
#include "engine/physics/Physics3D.h"

class BTouchable;
struct Touch;

// A tap that waits for a second one.
struct TapInstance {
  Vec2 positionScreen;
  // In seconds.
  float tempoVita = 0;
};
using IstanzaTap = TapInstance;

// One finger, as one touchable object sees it from its press to its release. Whoever keeps it beyond a call holds a
// Ref.
//
// Screen positions run from 0 to 1 across the camera's picture. World positions lie on the object: while the finger is
// beside it, the last one stays.
class BTouch : public Referable {
 public:
  enum class TouchType { Touch, Mouse, Virtuale };
  using TipoTocco = TouchType;

  // -1, -2 and -3 are the left, right and middle mouse button, -11 and below fingers that a scene moves.
  int fingerId;
  TouchType touchType;

  Vec2 posizioneInizialePixel, posizionePixel;
  Vec3 initialPositionWorld, positionWorld;
  // The change in the last step, the mean of the last two changes, and the one before.
  Vec3 deltaPositionWorld, deltaPositionWorldSmooth, deltaPositionWorldFramePrecedente;
  Vec3 positionInitialScreen, positionScreen;
  Vec3 deltaPositionScreen, deltaPositionScreenSmooth, deltaPositionScreenFramePrecedente;
  // From the place of the press to the object's own.
  Vec3 initialWorldTouchOffset, initialScreenTouchOffset;
  // The length of the way that it went.
  float distanzaPercorsaWorld = 0, distanzaPercorsaScreen = 0;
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

  // What the number of a finger or a mouse button is here.
  static int IdOf(const Touch& touch);

  BTouchable& GetTouchable() const { return *manager; }
  bool IsOverUI() const;
  float VelocitaMediaScreen() const { return touchTime > 0 ? distanzaPercorsaScreen / touchTime : 0; }
  float VelocitaMediaWorld() const { return touchTime > 0 ? distanzaPercorsaWorld / touchTime : 0; }

  // Where it is at this moment. The positions above are those of the last step.
  Vec2 GetPixelPosition() const;
  Vec3 GetWorldPosition() { return FindOnObject(GetPixelPosition()).value_or(positionWorld); }
  Vec3 GetScreenPosition() const { return FindOnScreen(GetPixelPosition()); }

  // For a finger that a scene moves: the next step finds it at this pixel, or at this point of the world.
  void SetPosizioneVirtuale(Vec3 posizioneVirtuale, bool usaPosizioneWorld = false);
  // Lets it enter or leave the object, until its next step looks again: at once, or when it is checked.
  void SetIsOnGameObject(bool valore);
  void SetIsOnGameObjectInCache(bool valore) { valueIsOnGameObjectDaSettare = valore; }
  void CheckIsOnGameObject();

  // The first tap near enough to make this one the second of two; none when there is none.
  const TapInstance* GetTapInstance() const;
  const TapInstance* GetIstanzaTap() const { return GetTapInstance(); }
  bool CheckDoubleTap() const { return GetTapInstance(); }

  // Something is in this finger: no other one may take its place.
  void Hold() const;

  // Ends it as a lifted finger does, or without any tap or swipe.
  void Destroy();
  void Cancel();
  void Distruggi() { Destroy(); }
  void Cancella() { Cancel(); }

 private:
  friend class BTouchable;

  void Begin();
  void Update(float seconds);
  void Release();
  // Nothing while the finger is beside the object.
  std::optional<Vec3> FindOnObject(Vec2 pixel);
  Vec3 FindOnScreen(Vec2 pixel) const;

  Ref<BTouchable> manager;
  Vec2 posizioneVirtuale;
  bool valueIsOnGameObjectDaSettare = false;
  bool beganOverUI = false;
  bool inizializzato = false;
};

using Tocco = BTouch;
