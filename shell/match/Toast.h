#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/SceneObject.h"
#include "foundation/ModelBase.h"
#include "foundation/Timers.h"

// The direction in which the finger of a hint points.
enum class PointDir { DownRight, UpLeft };

// How a hint's bubble looks and behaves.
struct ToastOptions {
  // How much taller than usual the bubble is at least, and how much further up, in canvas units.
  float extendHeight = 0;
  float yOffset = 0;
  // Replaces the usual width, for games with little space above the board.
  std::optional<float> width{};
  // The object at which the bubble's finger points. If it is missing, there is no finger.
  Ref<SceneObject> pointAt{};
  PointDir pointAtDir = PointDir::DownRight;
  std::function<void()> onHide{};
  // Shows the bubble above this rectangle or point, instead of using `yOffset`.
  Ref<SceneObject> above{};
  // Taps only hide it after this time, so that even slow readers notice it.
  float secondsAtLeast = 2.5f;

  std::string ToString() const;
};

// Remembers how often each hint of a game was shown, and shows new ones through a callback.
class ToastModel : public ModelBase {
 public:
  // Gets the hint's key, its message and its duration in seconds. Returns false if nothing can be shown now.
  using ShowCallback = std::function<bool(const std::string&, const std::string&, float, const ToastOptions&)>;

  ToastModel(const std::string& gameId, ShowCallback showToast)
      : ModelBase("ToastModel", gameId), showToast(std::move(showToast)) {}

  // These return whether it was shown, and only count it if it was.
  bool Show(const std::string& key, const std::string& message, float duration, int timesShowedAlready,
            const ToastOptions& options);
  bool ShowToast(const std::string& key, const std::string& message, float duration, const ToastOptions& options = {});
  bool ShowToastIfNeverShowed(const std::string& key, const std::string& message, float duration,
                              const ToastOptions& options = {});
  // The condition gets how often the hint was shown and, if that was in the current game, the time since then.
  using Condition = std::function<bool(int numShows, const std::optional<Timer>& lastShow)>;
  bool ShowToastIf(const std::string& key, const std::string& message, float duration, const Condition& condition,
                   const ToastOptions& options = {});

  // In total, not just in the current game.
  int GetNumShows(const std::string& key) const { return GetPrefInt(key, 0); }
  void ResetCount(const std::string& key) { SetPrefInt(key, 0); }
  // Nothing if it wasn't shown in the current game.
  std::optional<Timer> GetLastShow(const std::string& key) const;

 private:
  ShowCallback showToast;
  std::map<std::string, Timer> timeSinceLastShow;
};

// One hint of a game.
class Toast {
 public:
  // How long the bubble stays, how much taller and further up than others it is, and its width if that is special.
  struct Bubble {
    float seconds;
    float extendHeight = 0;
    float yOffset = 0;
    std::optional<float> width{};
  };

  Toast(std::shared_ptr<ToastModel> model, std::string key, std::string message, const Bubble& bubble)
      : model(std::move(model)), key(std::move(key)), message(std::move(message)), bubble(bubble) {}

  const std::string& Key() const { return key; }
  // Options for showing it once.
  struct Showing {
    std::string textOverride{};
    Ref<SceneObject> pointAt{};
    PointDir pointAtDir = PointDir::DownRight;
    std::function<void()> onHide{};
  };
  // Returns whether it could be shown.
  bool Show(const Showing& showing);
  bool Show() { return Show(Showing()); }

  int GetNumShows() const { return model->GetNumShows(key); }
  void ResetCount();
  std::optional<Timer> GetLastShow() const { return model->GetLastShow(key); }
  // In milliseconds; the largest possible number if it wasn't shown in the current game.
  std::int64_t LastShowMsOrMax() const;

  int ShowsThisGame = 0;

 private:
  std::shared_ptr<ToastModel> model;
  std::string key, message;
  Bubble bubble;
};
