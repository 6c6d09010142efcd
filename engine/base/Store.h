#pragma once

#include <condition_variable>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <variant>

// What the app remembers between runs: a number or text for each key.
//
// A value can only be read as the type that it was written as; otherwise it counts as absent. Changes stay in memory
// until Flush is called. Main thread only.
//
// A flush appends the changes to a small file, which is cheap and survives if the app is killed. Soon afterwards a
// background thread rewrites the whole store and empties that file.
class Store {
 public:
  // The app's store. Until a file is opened, everything in it is lost when the app ends.
  static Store& Get();

  Store() = default;
  explicit Store(std::filesystem::path file) { Open(std::move(file)); }
  Store(const Store&) = delete;
  ~Store();

  // Loads the file, or its last good version if it is damaged, and writes to it from now on. Throws an exception with a
  // sentence for the player if the file can't be read or another app has it open. In that case the file stays
  // untouched, and can be opened once the cause is gone.
  void Open(std::filesystem::path file);

  std::int32_t GetInt(std::string_view key, std::int32_t defaultValue) const {
    return FindInt(key).value_or(defaultValue);
  }
  std::optional<std::int32_t> FindInt(std::string_view key) const;
  float GetFloat(std::string_view key, float defaultValue) const;
  std::string GetString(std::string_view key, std::string_view defaultValue) const;
  void SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetString(std::string_view key, std::string_view value);
  void DeleteKey(std::string_view key);
  void DeleteAll();

  // From now on the changes survive however the app ends. Cheap enough for every move of a game.
  void Flush();
  // Waits until the changes are on the disk, and also survive a power cut. Returns false if they can't be written.
  bool FlushAndWait();

 private:
  // Texts are shared with the background thread rather than copied, as they can be long.
  using Text = std::shared_ptr<const std::string>;
  using Value = std::variant<std::int32_t, float, Text>;
  // Deleted keys have no value.
  using Entries = std::map<std::string, std::optional<Value>, std::less<>>;

  static std::optional<Entries> Parse(std::string_view text);
  static std::string Format(const Entries& entries);
  static void Apply(Entries changes, Entries& entries);

  template <class T>
  const T* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void Lock();
  Entries ReadLastGood() const;
  void WriteWhenAsked(std::stop_token stop, Entries all);
  void ReplaceFile(const std::string& text) const;
  std::filesystem::path ChangesPath() const;
  void AppendChanges();
  void ReplayChanges(Entries& entries) const;

  Entries values;
  // Changes since the last flush.
  Entries changes;

  std::filesystem::path file;
  // Held as long as the file is open.
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> lock{nullptr, std::fclose};
  std::ofstream changesFile;

  // Shared with the background thread.
  std::mutex mutex;
  std::condition_variable_any flushed, written;
  Entries toWrite;
  bool isAwaited = false;
  bool lastWriteFailed = false;

  std::jthread writer;
};
