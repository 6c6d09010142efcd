/*
 * Draws a falling row of dots from a pool of sprites. Each update shortens the line to the first
 * fruit hit, advances the shared phase, then places, fades and shows as many dots as fit. Dots
 * left over from a longer line are hidden and reused later.
 */
#include "Games/Separate/FruitMerge/VerticalDottedLine.h"

#include <cmath>

#include "Games/Separate/FruitMerge/Fruit.h"
#include "engine/base/Clock.h"

namespace Watermelon {

// The ray that finds the first fruit starts this far below the line's start, and so ignores fruits right below that.
constexpr float RAY_BELOW_START = 2;

void VerticalDottedLine::DoUpdate(Color color, float xPos, float startY, float endY) {
  ColliderFilter fruits{.layers = LayerMask(1) << Fruit::DueLayer()};
  Vec2 from{xPos, startY - RAY_BELOW_START};
  if (auto hit = Physics2D::Get().Raycast(from, {0, -1}, from.y - endY, fruits)) endY = hit->point.y;

  March(xPos);
  std::size_t count = 0;
  // With a phase of 0.5, the heights are 15.5, 14.61 and so on, wherever the line starts.
  for (float y = maxStartY - phase; y >= endY; y -= ySpacing) {
    float fadeIn = std::min((startY + topFadeInOffset - y) / ySpacing, 1.f);
    float fadeOut = std::min((y - endY) / ySpacing, 1.f);
    if (fadeIn <= 0) continue;
    Sprite& dot = Dot(count++);
    dot.color = color.WithAlpha(color.a * Alpha * alpha * std::min(fadeIn, fadeOut));
    dot.Object().SetPosition({xPos, y, 1});
    dot.Object().SetActive(true);
  }
  for (; count < dots.size(); ++count) dots[count]->Object().SetActive(false);
}

void VerticalDottedLine::March(float xPos) {
  float seconds = Clock::Get().DeltaTime();
  // The exchange must stay on the left of the ||, or lastX would miss changes while the line is
  // fading in.
  bool hasMoved = std::exchange(lastX, xPos) != xPos || Alpha < 1;
  secondsSinceMove = hasMoved ? 0 : secondsSinceMove + seconds;
  if (secondsSinceMove < secondsOfMarching) phase = std::fmod(phase + seconds * distPerSecond, ySpacing);
}

Sprite& VerticalDottedLine::Dot(std::size_t number) {
  // Works only if numbers are requested without gaps, since the pool grows by one dot at a time.
  if (number == dots.size()) dots.emplace_back(dotPrefab->Object().CopyTo(&Object(), {}).Get<Sprite>());
  return *dots[number];
}

}  // namespace Watermelon
