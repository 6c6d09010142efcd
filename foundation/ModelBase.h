#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Clock.h"

// The base of everything that is remembered between runs. Each field is one entry of the store, under the key
// "<storage name>.<storage id>.<field>", or "<storage name>.<field>" without an id.
//
// A class that has fields of its own reads them in Load and writes them in Save, and loads itself in its constructor.
// It must name itself: the name is part of the keys.
class ModelBase {
 public:
  ModelBase(std::string_view storageName, std::optional<std::string> storageId)
      : storageId(std::move(storageId)), storageName(storageName) {}
  virtual ~ModelBase() = default;

  // Another one leads to another set of entries; Load reads them.
  std::optional<std::string> storageId;

  virtual void Load() {}
  // Flushes the store.
  virtual void Save();

  std::string GetStoragePrefix() const { return storageId ? storageName + "." + *storageId : storageName; }
  std::string GetPrefKey(std::string_view field) const { return GetStoragePrefix().append(".").append(field); }

  // Setters change the store without flushing it. Getters give the default when the entry is absent or of another kind.
  std::int32_t GetPrefInt(std::string_view field, std::int32_t defaultValue) const;
  void SetPrefInt(std::string_view field, std::int32_t value);
  float GetPrefFloat(std::string_view field, float defaultValue) const;
  void SetPrefFloat(std::string_view field, float value);
  // True only for a stored 1.
  bool GetPrefBool(std::string_view field, bool defaultValue) const;
  void SetPrefBool(std::string_view field, bool value);
  std::string GetPrefString(std::string_view field, std::string_view defaultValue) const;
  void SetPrefString(std::string_view field, std::string_view value);

  // The following are stored as texts. Unreadable ones are logged and count as absent.
  std::int64_t GetPrefLong(std::string_view field, std::int64_t defaultValue) const;
  void SetPrefLong(std::string_view field, std::int64_t value);
  // For fields that older versions stored as a plain integer.
  std::int64_t GetPrefLongWithIntFallback(std::string_view field, std::int64_t defaultValue) const;
  double GetPrefDoubleWithIntFallback(std::string_view field, double defaultValue) const;
  void SetPrefDouble(std::string_view field, double value);
  // What the clock showed, without its zone: who stores a local time reads a local time.
  LocalTime GetPrefDateTime(std::string_view field, LocalTime defaultValue) const;
  void SetPrefDateTime(std::string_view field, LocalTime value);
  UtcTime GetPrefDateTime(std::string_view field, UtcTime defaultValue) const {
    return UtcTime(GetPrefDateTime(field, LocalTime(defaultValue.time_since_epoch())).time_since_epoch());
  }
  void SetPrefDateTime(std::string_view field, UtcTime value) {
    SetPrefDateTime(field, LocalTime(value.time_since_epoch()));
  }

 private:
  std::string storageName;
};
