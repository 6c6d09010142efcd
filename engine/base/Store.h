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

// What the app remembers between runs: one number or text for each key.
//
// A value is read as the kind it was written as; as another kind it counts as absent. Changes are in memory until
// Flush. All calls come from the main thread.
//
// A flush appends what has changed to a small file, so that it is cheap and outlives a killed app. Soon after, a thread
// of the store's own writes everything anew and empties that file.
class Store {
 public:
  // The app's store. It forgets everything at the end until a file is opened.
  static Store& Get();

  Store() = default;
  explicit Store(std::filesystem::path file) { Open(std::move(file)); }
  Store(const Store&) = delete;
  ~Store();

  // Takes over what the file holds, or the last good version of it when it is damaged, and flushes to it from now on.
  // Throws a sentence for the player when another app has the file open, or when it can't be read: then nothing was
  // touched, and the file can be opened once that is mended.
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

  // From here on the changes survive the end of the app, however it comes; cheap enough for every move of a game.
  void Flush();
  // Returns when they are on the disk, and survive that of the machine. False when they could not be written.
  bool FlushAndWait();

 private:
  // Texts are shared with the writing thread, as they can be long.
  using Text = std::shared_ptr<const std::string>;
  using Value = std::variant<std::int32_t, float, Text>;
  // Without a value where a key was deleted.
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
  // What has changed since the last flush.
  Entries changes;

  std::filesystem::path file;
  // Held as long as the file is open.
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> lock{nullptr, std::fclose};
  std::ofstream changesFile;

  // Shared with the writing thread.
  std::mutex mutex;
  std::condition_variable_any flushed, written;
  Entries toWrite;
  bool isAwaited = false;
  bool lastWriteFailed = false;

  std::jthread writer;
};
