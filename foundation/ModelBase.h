#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Clock.h"

// The base class of everything that is remembered between runs. Each field is an entry of the store with the key
// "<storage name>.<storage id>.<field>", or "<storage name>.<field>" without an id.
//
// Derived classes with fields read them in Load, write them in Save, and call Load in their constructors. They must set
// the storage name, which is part of the keys.
class ModelBase {
 public:
  ModelBase(std::string_view storageName, std::optional<std::string> storageId)
      : storageId(std::move(storageId)), storageName(storageName) {}
  virtual ~ModelBase() = default;

  // Another id selects another set of entries, which Load then reads.
  std::optional<std::string> storageId;

  virtual void Load() {}
  // Flushes the store.
  virtual void Save();

  std::string GetStoragePrefix() const { return storageId ? storageName + "." + *storageId : storageName; }
  std::string GetPrefKey(std::string_view field) const { return GetStoragePrefix().append(".").append(field); }

  // Setters change the store without flushing it. Getters return the default if the entry is missing or of another
  // type.
  std::int32_t GetPrefInt(std::string_view field, std::int32_t defaultValue) const;
  void SetPrefInt(std::string_view field, std::int32_t value);
  float GetPrefFloat(std::string_view field, float defaultValue) const;
  void SetPrefFloat(std::string_view field, float value);
  // Only true if the stored value is 1.
  bool GetPrefBool(std::string_view field, bool defaultValue) const;
  void SetPrefBool(std::string_view field, bool value);
  std::string GetPrefString(std::string_view field, std::string_view defaultValue) const;
  void SetPrefString(std::string_view field, std::string_view value);

  // The following are stored as texts. Unreadable ones are logged, and count as missing.
  std::int64_t GetPrefLong(std::string_view field, std::int64_t defaultValue) const;
  void SetPrefLong(std::string_view field, std::int64_t value);
  // For fields that older versions stored as a plain integer.
  std::int64_t GetPrefLongWithIntFallback(std::string_view field, std::int64_t defaultValue) const;
  double GetPrefDoubleWithIntFallback(std::string_view field, double defaultValue) const;
  void SetPrefDouble(std::string_view field, double value);
  // The text always ends in "Z", even for a local time, which must therefore also be read as a local time.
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
