#pragma once

#include "BrenvikFramework/Sequence.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/WorldText.h"

namespace BlockPuzzle {

// A scrap of paper with a few words, which pops up over the board.
class PaperNote : public Component {
 public:
  // ---- Set in the scene ----

  Ref<Sprite> paper;
  Ref<WorldText> text;

  // Stays for so many seconds, or until it is hidden.
  void Show(std::string words, Color color, Vec3 position, float scale, std::optional<float> seconds);
  void FadeOut(float seconds);
  void Hide();

 private:
  Transient<Sequence> motion;
};

}  // namespace BlockPuzzle
