#pragma once

// Short vibrations of the phone, if the player has them switched on. If one fails, this is only logged.
class Haptic {
 public:
  static void HeavyFeedback();
  static void MediumFeedback();
  static void LightFeedback();
  // Never uses the pulse for keys.
  static void TrulyLightFeedback();

  // Makes LightFeedback use the system's pulse for keys, which feels crisper on most phones.
  static inline bool useKeyboardTapForLightFeedback = true;
};
