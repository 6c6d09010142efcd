#pragma once

// Short shakes of the phone, when the player wants them. What fails is logged, and the game goes on.
class Haptic {
 public:
  static void HeavyFeedback();
  static void MediumFeedback();
  static void LightFeedback();
  // Never the key tap.
  static void TrulyLightFeedback();

  // A light pulse is the one that the system gives for keys, which feels crisper on most phones.
  static inline bool useKeyboardTapForLightFeedback = true;
};
