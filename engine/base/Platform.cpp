/*
 * Answers the app's questions to the device on a Linux desktop from the environment and /proc, and
 * hands notifications and addresses to the helper programs notify-send and xdg-open.
 * Platform::current points to one static DesktopPlatform until Use replaces it. OpenUrl filters an
 * address before it reaches the virtual OpenCheckedUrl of whatever platform is current. Each
 * helper that starts gets a detached thread that waits for its end, so callers don't block and no
 * ended process stays behind. The callbacks run on those threads.
 */
#include "engine/base/Platform.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <fstream>
#include <stdexcept>
#include <thread>
#include <utility>

#include "engine/base/EngineLog.h"
#include "engine/base/Text.h"

extern char** environ;

namespace {

// Starts a program without a shell, so that nothing in `words` can be run as a command. Returns 0 on failure. The
// program's output goes to `output`, if given.
pid_t StartProgram(std::vector<std::string> words, int output = -1) {
  // The pointers lead into `words`, which is passed by value and so stays alive until the program
  // has started. The array must end with a null pointer.
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  // Both channels go to the same place, so error messages are captured along with normal output.
  // Without `output`, the program inherits the app's channels.
  for (int channel : {STDOUT_FILENO, STDERR_FILENO}) {
    if (output >= 0) posix_spawn_file_actions_adddup2(&actions, output, channel);
  }
  pid_t process = 0;
  int error = posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  // posix_spawnp returns its error instead of setting errno, and `process` has no defined value
  // after a failure.
  return error == 0 ? process : 0;
}

// A program that shows one notification, and ends when that is gone.
class NoticeProgram {
 public:
  // The returned pointer holds no object, only a deleter that takes the notification down. It
  // therefore compares equal to null even while the notification is shown.
  static std::shared_ptr<void> Start(const Notice& notice, std::function<void()> onTap) {
    auto program = std::make_shared<NoticeProgram>();
    int channel[2];
    // O_CLOEXEC keeps both ends out of other programs that the app starts. The copies that
    // StartProgram makes for the child's output don't inherit the flag.
    if (pipe2(channel, O_CLOEXEC) != 0) return nullptr;
    program->process = StartProgram({"notify-send", "--app-name", notice.app, "--icon", notice.smallIcon, "--hint",
                                     "string:image-path:" + notice.largeIcon.string(),
                                     // "default" is the action of a click on the notification itself.
                                     "--action", "default=" + notice.app, "--", notice.title, notice.text},
                                    channel[1]);
    // While the app holds a writing end, Watch would wait for the end of the output forever.
    close(channel[1]);
    // The thread shares ownership, so the object outlives the caller's handle.
    std::thread(Watch, program, channel[0], std::move(onTap)).detach();
    return {nullptr, [program](void*) { program->TakeDown(); }};
  }

 private:
  // When interrupted, the program removes its notification.
  void TakeDown() {
    std::lock_guard lock(mutex);
    // Zero means that the program didn't start or has been reaped. With 0, kill would interrupt
    // the app's own process group.
    if (process > 0) kill(process, SIGINT);
    isTakenDown = true;
  }

  // Collects the output until the program closes it, then reaps the program, reports a click, and
  // finally judges the exit status.
  static void Watch(const std::shared_ptr<NoticeProgram>& program, int channel, const std::function<void()>& onTap) {
    std::string output;
    char buffer[256];
    for (ssize_t size; (size = read(channel, buffer, sizeof buffer)) > 0;) output.append(buffer, std::size_t(size));
    close(channel);
    // This stays -1 if the program didn't start, which counts as a failure below.
    int status = -1;
    if (program->process > 0) {
      // WNOWAIT keeps the process id reserved until TakeDown can't send it a signal any more.
      siginfo_t info;
      waitid(P_PID, id_t(program->process), &info, WEXITED | WNOWAIT);
      std::lock_guard lock(program->mutex);
      waitpid(std::exchange(program->process, 0), &status, 0);
    }
    // notify-send prints the name of the chosen action, so a click gives "default" and a line
    // break.
    if (output.starts_with("default")) onTap();
    static std::atomic<bool> hasFailed = false;
    // The exchange comes last, so that only a real failure uses up the single warning of a run.
    if (status != 0 && !program->isTakenDown && !hasFailed.exchange(true)) {
      EngineLog::Warning("Messages can't be shown on this desktop: " +
                         (output.empty() ? "notify-send is missing" : output));
    }
  }

  std::mutex mutex;
  pid_t process = 0;
  std::atomic<bool> isTakenDown = false;
};

class DesktopPlatform : public Platform {
 public:
  // The variables contain, for example, "de_DE.UTF-8", or "C" for no language.
  std::string Locale() const override {
    // LC_ALL overrides the other two, and LANG is the fallback. "de_DE.UTF-8" is cut to "de_DE"
    // and becomes "de-DE"; "C.UTF-8" is cut to "C" and gives an empty text.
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
    // A line looks like "MemAvailable: 2048 kB", which gives 2097152 bytes. For other lines,
    // getline drops the unit, so that the next read starts with a name.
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
  std::shared_ptr<void> Notify(const Notice& notice, std::function<void()> onTap) override {
    return NoticeProgram::Start(notice, std::move(onTap));
  }
  void Shake(Pulse) override {}

 protected:
  // True only means that xdg-open has started. Whether it found a program is known when it exits,
  // and reaches the caller through `onFailure`.
  bool OpenCheckedUrl(const std::string& url, std::function<void()> onFailure) override {
    pid_t process = StartProgram({"xdg-open", url});
    if (process <= 0) return false;
    std::thread([process, onFailure = std::move(onFailure)] {
      constexpr int FOUND_NO_PROGRAM = 3, PROGRAM_FAILED = 4;
      int status = 0;
      waitpid(process, &status, 0);
      // An end by a signal counts as 0, so it isn't reported as a failure.
      int answer = WIFEXITED(status) ? WEXITSTATUS(status) : 0;
      if (onFailure && (answer == FOUND_NO_PROGRAM || answer == PROGRAM_FAILED)) onFailure();
    }).detach();
    return true;
  }
};

DesktopPlatform desktop;

}  // namespace

// The address is a constant, so `current` is set before any dynamic initialiser runs.
Platform* Platform::current = &desktop;

Platform& Platform::Desktop() { return desktop; }

bool Platform::OpenUrl(const std::string& url, std::function<void()> onFailure) {
  std::string scheme = ToLowerSafe(url.substr(0, url.find(':') + 1));
  bool isAllowed = scheme == "http:" || scheme == "https:" || scheme == "mailto:" || scheme == "market:";
  // As unsigned values, the bytes of UTF-8 letters lie above 0x7F and pass. Signed ones would be
  // negative and count as control characters.
  bool isClean = std::ranges::none_of(url, [](unsigned char c) { return c <= ' ' || c == 0x7F; });
  if (isAllowed && isClean) return OpenCheckedUrl(url, std::move(onFailure));
  EngineLog::Warning("Not an address to open: " + url.substr(0, 200));
  return false;
}
