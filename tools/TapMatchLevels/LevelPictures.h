#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "Games/Separate/64_TAPMATCH/LevelJson.h"

struct Caption {
  std::string text;
  TapMatch::LevelJson level;
};

// Draws levels side by side as an SVG picture, to check them by eye.
void DrawLevels(const std::filesystem::path& file, const std::vector<Caption>& levels);
