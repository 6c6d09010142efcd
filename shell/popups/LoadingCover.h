#pragma once

#include <array>

#include "engine/ui/RectPlace.h"

// Hides the screen while something is being loaded: sheets of paper rise over it, with Vello, who juggles until it is
// done.
class LoadingCover : public Component {
 public:
  // From the rearmost, which contains Vello, to the foremost. Each falls just far enough to leave the screen.
  std::vector<Ref<RectPlace>> sheets;
  std::array<Ref<SceneObject>, 3> balls;

  // About the time until a falling cover reveals the centre of the screen.
  static constexpr float SECONDS_TO_MIDDLE = 0.35f;

  // These end when the last sheet has arrived. They continue while game time stands still.
  Routine RiseCo();
  Routine FallCo();

  void OnFrame() override;

 private:
  Routine MoveCo(float from, float to);
  void Place(float seconds, float from, float to);

  // The number of throws of each ball so far.
  double juggled = 0;
};

// Adds a cover that fills the canvas and is up at first, so that it hides the screen.
LoadingCover& AddLoadingCover(SceneObject& canvas);

// Adds the faint pattern on the sheet behind Vello.
void FillWithPattern(SceneObject& sheet);
