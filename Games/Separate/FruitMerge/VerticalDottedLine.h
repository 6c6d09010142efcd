#pragma once

#include "engine/draw/Sprite.h"
#include "foundation/Timers.h"

namespace Watermelon {

// Dots that march from the fruit above the box down to where it would fall.
class VerticalDottedLine : public Component {
 public:
  Ref<Sprite> dotPrefab;
  float ySpacing = 0.576f;
  // The dots are laid out from here downwards, so that they keep their places wherever the line begins.
  float maxStartY = 16;
  float distPerSecond = 0.9f;
  float alpha = 0.75f;
  // Where the first dots are fully there, from the start.
  float topFadeInOffset = -1;

  // Comes and goes with the fruit above.
  float Alpha = 1;

  // Down to `endY`, or to the first fruit below.
  void DoUpdate(Color color, float xPos, float startY, float endY);

 private:
  Sprite& Dot(std::size_t number);

  std::vector<Ref<Sprite>> dots;
  TimerExcludingAppPauses timer;
};

}  // namespace Watermelon
