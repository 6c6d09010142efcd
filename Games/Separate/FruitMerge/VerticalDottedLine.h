#pragma once

#include "engine/draw/Sprite.h"

namespace Watermelon {

// Dots that march from the fruit above the box down to where it would fall. They halt a while after the fruit does.
class VerticalDottedLine : public Component {
 public:
  Ref<Sprite> dotPrefab;
  float ySpacing = 0.89f;
  // The dots are laid out from here downwards, so that they keep their places wherever the line begins.
  float maxStartY = 16;
  float distPerSecond = 0.9f;
  float secondsOfMarching = 6;
  float alpha = 0.75f;
  // Where the first dots are fully there, from the start.
  float topFadeInOffset = -1;

  // Comes and goes with the fruit above.
  float Alpha = 1;

  // Down to `endY`, or to the first fruit below.
  void DoUpdate(Color color, float xPos, float startY, float endY);

 private:
  Sprite& Dot(std::size_t number);

  void March(float xPos);

  std::vector<Ref<Sprite>> dots;
  // How far the dots have come towards the places of the next ones.
  float phase = 0;
  float lastX = 0, secondsSinceMove = 0;
};

}  // namespace Watermelon
