/*
 * Swaps a button's listeners for one handler and restores them on Reset or destruction, whichever
 * comes first.
 */
#pragma once

#include <optional>

#include "BrenvikFramework/BButton.h"

namespace TapMatch {

// Replaces the listeners of a button until Reset puts them back.
class ButtonClickInterceptor {
 public:
  ButtonClickInterceptor(BButton& button, std::function<void()> clickHandler)
      : button(button), oldListeners(std::exchange(button.callback.onTap, {})) {
    button.callback.onTap.Add(std::move(clickHandler));
  }
  ButtonClickInterceptor(const ButtonClickInterceptor&) = delete;
  ~ButtonClickInterceptor() { Reset(); }

  void Reset() {
    // Emptying oldListeners makes a second Reset do nothing, so the destructor cannot overwrite
    // listeners that were added after the first.
    if (oldListeners && button) button->callback.onTap = *std::exchange(oldListeners, std::nullopt);
  }
  void Invoke() const { button->callback.onTap.Invoke(); }
  void ResetAndInvoke() {
    // Restored first, so the click reaches the original listeners.
    Reset();
    Invoke();
  }

 private:
  Ref<BButton> button;
  std::optional<WrappedEvent<>> oldListeners;
};

}  // namespace TapMatch
