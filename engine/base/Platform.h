#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

// A short shake of the device in the hand. KeyTap is the one that the system itself gives for keys.
enum class Pulse { Heavy, Medium, Light, KeyTap };

// A short message outside of the app. The icons are files; the small one stands for the app.
struct Notice {
  std::string app, title, text;
  std::filesystem::path smallIcon{}, largeIcon{};
};

// The device that the app runs on.
class Platform {
 public:
  virtual ~Platform() = default;

  static Platform& Get() { return *current; }
  // For phones and tests. The platform must live until another one is set.
  static void Use(Platform& platform) { current = &platform; }
  // The one of this computer, which is in use from the start.
  static Platform& Desktop();

  // Language and country of the user, such as "de-DE"; empty when unknown.
  virtual std::string Locale() const = 0;
  // Of the phone's system; computers answer like a present phone.
  virtual int ApiLevel() const = 0;
  virtual bool IsAirplaneModeOn() const = 0;
  // What apps could still take. Throws when the system doesn't tell.
  virtual std::int64_t FreeMemoryBytes() const = 0;

  // Hands a web, mail or store address to the system. Anything else is refused: addresses come from web pages and
  // texts. Where the system finds only later that nothing here can open it, it calls `onFailure`, on any thread.
  bool OpenUrl(const std::string& url, std::function<void()> onFailure = nullptr);
  // Nothing where the system doesn't tell.
  virtual std::optional<bool> HasApp(const std::string& /*packageId*/) const { return std::nullopt; }
  // False when there is no such app here.
  virtual bool LaunchApp(const std::string& packageId) = 0;
  virtual void MoveToBackground() = 0;
  // How a computer does that; the window sets it while it is open.
  static inline std::function<void()> minimizeWindow;
  // Shows the message until the user or the system takes it away, or whoever holds the answer lets go of it. `onTap` is
  // called on any thread, when the user chooses the message. From any thread.
  virtual std::shared_ptr<void> Notify(const Notice& notice, std::function<void()> onTap) = 0;
  // Does nothing where nothing can shake.
  virtual void Shake(Pulse pulse) = 0;

 protected:
  virtual bool OpenCheckedUrl(const std::string& url, std::function<void()> onFailure) = 0;

 private:
  static Platform* current;
};

// Answers what a test tells it to, and remembers what it was asked for.
class FakePlatform : public Platform {
 public:
  FakePlatform() { Use(*this); }
  ~FakePlatform() override { Use(Desktop()); }

  std::string Locale() const override { return locale; }
  int ApiLevel() const override { return apiLevel; }
  bool IsAirplaneModeOn() const override { return airplaneMode; }
  std::int64_t FreeMemoryBytes() const override { return freeMemoryBytes; }
  bool LaunchApp(const std::string& packageId) override {
    if (packageId != installedApp) return false;
    launched.push_back(packageId);
    return true;
  }
  void MoveToBackground() override { inBackground = true; }
  std::shared_ptr<void> Notify(const Notice& notice, std::function<void()> onTap) override {
    std::lock_guard lock(noticeMutex);
    auto shown = std::make_shared<int>();
    notices.push_back({notice, std::move(onTap), shown});
    return shown;
  }
  struct ShownNotice {
    Notice notice;
    std::function<void()> tap;
    // Expired as soon as it was taken away.
    std::weak_ptr<void> isShown;
  };
  std::vector<ShownNotice> Notices() {
    std::lock_guard lock(noticeMutex);
    return notices;
  }
  void Shake(Pulse pulse) override { pulses.push_back(pulse); }

  std::string locale = "en-US";
  int apiLevel = 34;
  bool airplaneMode = false;
  std::int64_t freeMemoryBytes = 2ll << 30;
  bool hasMailProgram = true;
  std::string installedApp;
  std::vector<std::string> launched, opened;
  bool inBackground = false;
  std::vector<Pulse> pulses;

 protected:
  bool OpenCheckedUrl(const std::string& url, std::function<void()> onFailure) override {
    opened.push_back(url);
    if (!hasMailProgram && url.starts_with("mailto:")) onFailure();
    return true;
  }

 private:
  std::mutex noticeMutex;
  std::vector<ShownNotice> notices;
};
