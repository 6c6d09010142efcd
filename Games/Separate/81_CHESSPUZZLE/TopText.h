#pragma once

#include <optional>

#include "BrenvikFramework/Sequence.h"
#include "engine/ui/Graphic.h"

namespace ChessPuzzles {

// A short message above the board, which fades in and out.
class TopText : public Component {
 public:
  Ref<Label> text;

  // Disappears after `seconds` or, if empty, stays until it is cleared.
  void Show(std::optional<float> seconds);
  void Clear();
  void FadeOut();

 private:
  Transient<Sequence> fade;
};

}  // namespace ChessPuzzles
