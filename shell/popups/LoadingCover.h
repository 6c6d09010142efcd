#pragma once

#include <array>

#include "engine/ui/RectPlace.h"

// What hides the screen while something is loaded: sheets of paper that rise over it, with Vello on them, who juggles
// as long as it takes.
class LoadingCover : public Component {
 public:
  // From the rearmost, which holds Vello, to the foremost. Each falls as far as it takes to leave the screen.
  std::vector<Ref<RectPlace>> sheets;
  std::array<Ref<SceneObject>, 3> balls;

  // Until a falling cover lays bare the middle of the screen.
  static constexpr float SECONDS_TO_MIDDLE = 0.35f;

  // These end when the last sheet has arrived. They don't stand still with the game.
  Routine RiseCo();
  Routine FallCo();

  void OnFrame() override;

 private:
  Routine MoveCo(float from, float to);
  void Place(float seconds, float from, float to);

  // In throws.
  double juggled = 0;
};

// A cover that fills the canvas, raised.
LoadingCover& AddLoadingCover(SceneObject& canvas);

// The faint signs on the sheet behind Vello.
void FillWithPattern(SceneObject& sheet);
