#pragma once

#include "BrenvikFramework/Sequence.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/WorldText.h"

namespace BlockPuzzle {

// A piece of paper with a short text, which pops up over the board.
class PaperNote : public Component {
 public:
  // ---- Set in the scene ----

  Ref<Sprite> paper;
  Ref<WorldText> text;

  // Without `seconds` it stays until it is hidden.
  void Show(std::string words, Color color, Vec3 position, float scale, std::optional<float> seconds);
  void FadeOut(float seconds);
  void Hide();

 private:
  Transient<Sequence> motion;
};

}  // namespace BlockPuzzle
