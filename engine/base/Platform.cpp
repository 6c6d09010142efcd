#include "engine/base/Platform.h"

#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <stdexcept>
#include <thread>

#include "engine/base/EngineLog.h"
#include "engine/base/Text.h"

extern char** environ;

namespace {

class DesktopPlatform : public Platform {
 public:
  // The system gives "de_DE.UTF-8", or "C" for none.
  std::string Locale() const override {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
      const char* value = std::getenv(variable);
      if (!value || !*value) continue;
      std::string locale(value);
      locale = locale.substr(0, locale.find_first_of(".@"));
      std::ranges::replace(locale, '_', '-');
      return locale == "C" || locale == "POSIX" ? "" : locale;
    }
    return "";
  }

  int ApiLevel() const override { return 34; }
  bool IsAirplaneModeOn() const override { return false; }

  std::int64_t FreeMemoryBytes() const override {
    std::ifstream file("/proc/meminfo");
    std::string name, unit;
    for (std::int64_t kilobytes; file >> name >> kilobytes;) {
      if (name == "MemAvailable:") return kilobytes * 1024;
      std::getline(file, unit);
    }
    throw std::runtime_error("The system doesn't tell how much memory is free");
  }

  bool LaunchApp(const std::string&) override { return false; }
  void MoveToBackground() override {
    if (minimizeWindow) minimizeWindow();
  }
  void Notify(const std::string& title, const std::string& text) override { Run({"notify-send", "--", title, text}); }
  void Shake(Pulse) override {}

 protected:
  bool OpenCheckedUrl(const std::string& url) override { return Run({"xdg-open", url}); }

 private:
  // No shell takes part, so nothing in the words can become a command.
  static bool Run(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t process;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
  }
};

DesktopPlatform desktop;

}  // namespace

Platform* Platform::current = &desktop;

Platform& Platform::Desktop() { return desktop; }

bool Platform::OpenUrl(const std::string& url) {
  std::string scheme = ToLowerSafe(url.substr(0, url.find(':') + 1));
  bool isAllowed = scheme == "http:" || scheme == "https:" || scheme == "mailto:" || scheme == "market:";
  bool isClean = std::ranges::none_of(url, [](unsigned char c) { return c <= ' ' || c == 0x7F; });
  if (isAllowed && isClean) return OpenCheckedUrl(url);
  EngineLog::Warning("Not an address to open: " + url.substr(0, 200));
  return false;
}
