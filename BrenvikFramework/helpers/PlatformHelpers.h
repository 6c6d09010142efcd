#pragma once

#include <fmt/format.h>

#include "engine/base/AnimationCurve.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Platform.h"

// The kind of phone on which the app runs. A computer counts as Android.
enum class RuntimePlatform { Android, IPhonePlayer };
constexpr RuntimePlatform RUNNING_PLATFORM = RuntimePlatform::Android;

// Where the app runs, and aids for reading its log.
namespace BrenvikFramework {

constexpr bool IsAndroid() { return RUNNING_PLATFORM == RuntimePlatform::Android; }
constexpr bool IsIOS() { return RUNNING_PLATFORM == RuntimePlatform::IPhonePlayer; }
constexpr bool IsEditor() { return false; }
constexpr bool IsChinese(std::string_view locale) { return locale.starts_with("zh"); }
inline bool ControllaSeAppInstallata(const std::string& bundleId, bool valoreRitornoDefault = true) {
  return Platform::Get().HasApp(bundleId).value_or(valoreRitornoDefault);
}

inline void SetDebugAttivo(bool on) { EngineLog::isOn = on; }

inline std::string StampaKeyframe(const AnimationCurve::Key& key) {
  bool in = key.inWeight != AnimationCurve::Key{}.inWeight, out = key.outWeight != AnimationCurve::Key{}.outWeight;
  return fmt::format(
      "Time: {} ♦ Value: {} ♦ InTangent: {} ♦ OutTangent: {} ♦ InWeight: {} ♦ OutWeight: {} ♦ Weighted Mode: {}",
      key.time, key.value, key.inTangent, key.outTangent, key.inWeight, key.outWeight,
      in ? (out ? "Both" : "In") : (out ? "Out" : "None"));
}
// One key in each line.
inline std::string StampaCurvaAnimazione(const AnimationCurve& curva) {
  std::string text;
  for (const AnimationCurve::Key& key : curva.Keys()) text += StampaKeyframe(key) + "\n";
  return text;
}

}  // namespace BrenvikFramework
