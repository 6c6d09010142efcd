#pragma once

#include "BrenvikFramework/input/BTouch.h"

// Two fingers on one touchable object that pinch, pan or turn together.
class Gesture {
 public:
  Gesture(BTouch& first, BTouch& second);

  // Null once that finger was lifted, except for listeners to the gesture's end.
  Ref<BTouch> touch_1, touch_2;

  // How the two fingers lie relative to each other.
  struct Pose {
    // The middle between them.
    Vec3 posizioneMediaScreen, posizioneMediaWorld;
    float distanzaTocchiScreen = 0, distanzaTocchiWorld = 0;
    // The angle of the line between them, in degrees from the camera's upward direction.
    float rotazione = 0;
  };
  Pose initial, now, previous;
  Vec3 DeltaPositionScreen() const { return now.posizioneMediaScreen - previous.posizioneMediaScreen; }
  Vec3 DeltaPositionWorld() const { return now.posizioneMediaWorld - previous.posizioneMediaWorld; }

  float tempoGesture = 0;
  // Real seconds since the start of the app.
  double tempoInizioGesture, tempoFineGesture = 0;
  bool hasPinched = false, hasPanned = false, hasRotated = false;

  BTouchable& GetTouchable() const { return *manager; }
  // Computed from the latest positions of the fingers.
  float GetRotation() const { return FindPose().rotazione; }
  void Destroy();
  void Cancel();
  void Distruggi() { Destroy(); }
  void Cancella() { Cancel(); }

 private:
  friend class BTouchable;
  Pose FindPose() const;

  Ref<BTouchable> manager;
};
