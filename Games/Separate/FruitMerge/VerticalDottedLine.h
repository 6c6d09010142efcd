#pragma once

#include "engine/draw/Sprite.h"

namespace Watermelon {

// Dots that move from the fruit above the box to where it would land. They stop a few seconds after the fruit does.
class VerticalDottedLine : public Component {
 public:
  Ref<Sprite> dotPrefab;
  float ySpacing = 0.89f;
  // The positions of the dots are counted from this height, so that they don't depend on where the line starts.
  float maxStartY = 16;
  float distPerSecond = 0.9f;
  float secondsOfMarching = 6;
  float alpha = 0.75f;
  // The height, relative to the start, at which the dots begin to fade in on their way down.
  float topFadeInOffset = -1;

  // The opacity of the whole line, which the game fades in when the next fruit is ready.
  float Alpha = 1;

  // Draws the line down to `endY`, or to the first fruit below.
  void DoUpdate(Color color, float xPos, float startY, float endY);

 private:
  Sprite& Dot(std::size_t number);

  void March(float xPos);

  std::vector<Ref<Sprite>> dots;
  // How far the dots have moved towards the positions of the next ones.
  float phase = 0;
  float lastX = 0, secondsSinceMove = 0;
};

}  // namespace Watermelon
