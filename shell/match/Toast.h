#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/SceneObject.h"
#include "foundation/ModelBase.h"
#include "foundation/Timers.h"

// Where the finger of a hint points from.
enum class PointDir { DownRight, UpLeft };

// How the bubble of a hint is laid out.
struct ToastOptions {
  // Makes the bubble higher, and moves it up.
  float extendHeight = 0;
  float yOffset = 0;
  // In place of the usual one, for games that have little room above the board.
  std::optional<float> width{};
  // Without it the bubble has no finger.
  Ref<SceneObject> pointAt{};
  PointDir pointAtDir = PointDir::DownRight;
  std::function<void()> onHide{};
  // A rectangle or a point above which the bubble stands, in place of `yOffset`.
  Ref<SceneObject> above{};
  // Taps don't take it away before: by then even a slow reader has begun.
  float secondsAtLeast = 2.5f;

  std::string ToString() const;
};

// Remembers how often a game's player has seen each hint, and hands new ones on to be shown.
class ToastModel : public ModelBase {
 public:
  // Gets the hint's key, its message and the seconds it stays; false when nothing can be shown now.
  using ShowCallback = std::function<bool(const std::string&, const std::string&, float, const ToastOptions&)>;

  ToastModel(const std::string& gameId, ShowCallback showToast)
      : ModelBase("ToastModel", gameId), showToast(std::move(showToast)) {}

  // These tell whether it was shown; only then it counts.
  bool Show(const std::string& key, const std::string& message, float duration, int timesShowedAlready,
            const ToastOptions& options);
  bool ShowToast(const std::string& key, const std::string& message, float duration, const ToastOptions& options = {});
  bool ShowToastIfNeverShowed(const std::string& key, const std::string& message, float duration,
                              const ToastOptions& options = {});
  // The condition gets how often the hint was shown, and the time since then if that was in this game.
  using Condition = std::function<bool(int numShows, const std::optional<Timer>& lastShow)>;
  bool ShowToastIf(const std::string& key, const std::string& message, float duration, const Condition& condition,
                   const ToastOptions& options = {});

  // Ever, in all games.
  int GetNumShows(const std::string& key) const { return GetPrefInt(key, 0); }
  void ResetCount(const std::string& key) { SetPrefInt(key, 0); }
  // Nothing when it was not shown in this game.
  std::optional<Timer> GetLastShow(const std::string& key) const;

 private:
  ShowCallback showToast;
  std::map<std::string, Timer> timeSinceLastShow;
};

// One hint of a game.
class Toast {
 public:
  // How long its bubble stays, how much higher it is and stands than others, and its width if it has one of its own.
  struct Bubble {
    float seconds;
    float extendHeight = 0;
    float yOffset = 0;
    std::optional<float> width{};
  };

  Toast(std::shared_ptr<ToastModel> model, std::string key, std::string message, const Bubble& bubble)
      : model(std::move(model)), key(std::move(key)), message(std::move(message)), bubble(bubble) {}

  const std::string& Key() const { return key; }
  // What a single showing does differently.
  struct Showing {
    std::string textOverride{};
    Ref<SceneObject> pointAt{};
    PointDir pointAtDir = PointDir::DownRight;
    std::function<void()> onHide{};
  };
  // Whether it could be shown.
  bool Show(const Showing& showing);
  bool Show() { return Show(Showing()); }

  int GetNumShows() const { return model->GetNumShows(key); }
  void ResetCount();
  std::optional<Timer> GetLastShow() const { return model->GetLastShow(key); }
  // In milliseconds; the largest number there is when it was not shown in this game.
  std::int64_t LastShowMsOrMax() const;

  int ShowsThisGame = 0;

 private:
  std::shared_ptr<ToastModel> model;
  std::string key, message;
  Bubble bubble;
};
