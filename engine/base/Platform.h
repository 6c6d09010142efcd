#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

// A short vibration. KeyTap is the one that the system itself uses for keys.
enum class Pulse { Heavy, Medium, Light, KeyTap };

// A notification that the system shows outside of the app. The icons are files; the small one represents the app.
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
  // This computer. It is used unless another platform is set.
  static Platform& Desktop();

  // Language and country of the user, such as "de-DE"; empty when unknown.
  virtual std::string Locale() const = 0;
  // The version of the phone's system. Computers answer like a current phone.
  virtual int ApiLevel() const = 0;
  virtual bool IsAirplaneModeOn() const = 0;
  // The memory that is still available to apps. Throws if it is unknown.
  virtual std::int64_t FreeMemoryBytes() const = 0;

  // Opens a web, mail or store address with the system. All others are refused, as addresses may come from web pages
  // and texts. If it turns out later that nothing can open the address, `onFailure` is called, on any thread.
  bool OpenUrl(const std::string& url, std::function<void()> onFailure = nullptr);
  // Whether the app is installed. Returns nothing if that is unknown.
  virtual std::optional<bool> HasApp(const std::string& /*packageId*/) const { return std::nullopt; }
  // Returns false if the app is not installed.
  virtual bool LaunchApp(const std::string& packageId) = 0;
  virtual void MoveToBackground() = 0;
  // What MoveToBackground does on a computer. Set by the window while it is open.
  static inline std::function<void()> minimizeWindow;
  // Shows the notification until the user or the system removes it, or the returned pointer is released. `onTap` is
  // called on any thread when the user clicks it. May be called on any thread.
  virtual std::shared_ptr<void> Notify(const Notice& notice, std::function<void()> onTap) = 0;
  // Does nothing if the device can't vibrate.
  virtual void Shake(Pulse pulse) = 0;

 protected:
  virtual bool OpenCheckedUrl(const std::string& url, std::function<void()> onFailure) = 0;

 private:
  static Platform* current;
};

// Gives the answers that a test has set, and records the calls.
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
    // Expires when the notification is removed.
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
