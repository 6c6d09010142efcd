#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// Reads the screen as a person would: only what is really to be seen counts.

struct ReadText {
  std::string text;
  Vec2 pixel;  // its middle
};

// All texts that nothing hides, from top to bottom.
std::vector<ReadText> ReadScreen();

// Where to touch the element that shows a text or, when no text is that, whose object has this name. Elements in a list
// are scrolled into view.
std::optional<Vec2> FindOnScreen(std::string_view textOrName);
