#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// Reads the screen as a person would: only what is really visible counts.

struct ReadText {
  std::string text;
  Vec2 pixel;  // its centre
};

// All visible texts, from top to bottom.
std::vector<ReadText> ReadScreen();

// Where to touch the element that shows this text or, if there is none, whose object has this name. Elements in a list
// are scrolled into view.
std::optional<Vec2> FindOnScreen(std::string_view textOrName);
