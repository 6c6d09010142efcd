#pragma once

#include "engine/base/Json.h"
#include "foundation/ModelBase.h"

// A named group of stored values, for code that doesn't need a model class of its own. Plain values are stored
// directly, and everything else that Json.h supports as JSON. A Model holds no values itself, so create one wherever it
// is needed.
class Model : public ModelBase {
 public:
  explicit Model(std::optional<std::string> storageId = std::nullopt) : ModelBase("Model", std::move(storageId)) {}

  void Remove(std::string_view key);

  int GetInt(std::string_view key, int defaultValue = 0) const { return GetPrefInt(key, defaultValue); }
  void SetInt(std::string_view key, int value) { SetPrefInt(key, value); }
  float GetFloat(std::string_view key, float defaultValue = 0) const { return GetPrefFloat(key, defaultValue); }
  void SetFloat(std::string_view key, float value) { SetPrefFloat(key, value); }
  bool GetBool(std::string_view key, bool defaultValue = false) const { return GetPrefBool(key, defaultValue); }
  void SetBool(std::string_view key, bool value) { SetPrefBool(key, value); }
  std::string GetString(std::string_view key, std::string_view defaultValue = "") const {
    return GetPrefString(key, defaultValue);
  }
  void SetString(std::string_view key, std::string_view value) { SetPrefString(key, value); }
  LocalTime GetDateTime(std::string_view key, LocalTime defaultValue) const {
    return GetPrefDateTime(key, defaultValue);
  }
  void SetDateTime(std::string_view key, LocalTime value) { SetPrefDateTime(key, value); }

  // Doesn't flush the store, unlike Save.
  template <class T>
  void Set(std::string_view key, const T& value) {
    SetPrefString(key, ToJson(value));
  }
  // Returns the default if nothing is stored. Throws if the text can't be read.
  template <class T>
  T Get(std::string_view key, T defaultValue = {}) const {
    std::string text = GetPrefString(key, "");
    return text.empty() ? defaultValue : FromJson<T>(text);
  }
  // Returns nothing if nothing is stored, or if the text can't be read, which is logged.
  template <class T>
  std::optional<T> TryGet(std::string_view key) const {
    std::string text = GetPrefString(key, "");
    if (text.empty()) return std::nullopt;
    WarnOfLongText(key, text);
    try {
      return FromJson<T>(text);
    } catch (...) {
      ReportUnreadable(text);
      return std::nullopt;
    }
  }

 private:
  static void WarnOfLongText(std::string_view key, std::string_view text);
  static void ReportUnreadable(std::string_view text);
};
