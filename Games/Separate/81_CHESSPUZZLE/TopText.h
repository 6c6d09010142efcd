#pragma once

#include "BrenvikFramework/Sequence.h"
#include "engine/ui/Graphic.h"

namespace ChessPuzzles {

// A short message above the board, which fades in and out.
class TopText : public Component {
 public:
  Ref<Label> text;
  // Until it is cleared; others go by themselves.
  bool stays = false;

  void Show();
  void Clear();
  void FadeOut();

 private:
  Transient<Sequence> fade;
};

}  // namespace ChessPuzzles
