/*
 * Draws a sheet of levels as a single SVG file, eight to a row, each with its caption above it.
 * Every level is loaded through LevelLoader, and its layers are painted in their stored order, so
 * later ones cover earlier ones.
 */
#include "tools/TapMatchLevels/LevelPictures.h"

#include <fmt/format.h>

#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "engine/base/Files.h"

using TapMatch::Level;

void DrawLevels(const std::filesystem::path& file, const std::vector<Caption>& levels) {
  constexpr int columns = 8, cell = 12, width = 290, height = 310;
  // Rounds up, so that 9 levels get 2 rows.
  int rows = (int(levels.size()) + columns - 1) / columns;
  std::string svg = fmt::format(
      "<svg xmlns='http://www.w3.org/2000/svg' width='{}' height='{}' font-family='sans-serif' font-size='10'>"
      "<rect width='100%' height='100%' fill='#2c4a5a'/>",
      columns * width, rows * height);
  for (std::size_t i = 0; i < levels.size(); ++i) {
    int left = int(i) % columns * width + 15, top = int(i) / columns * height + 30;
    svg += fmt::format("<text x='{}' y='{}' fill='white'>{}</text>", left, top - 12, levels[i].text);
    auto level = TapMatch::LevelLoader::LoadLevel(levels[i].level, nullptr);
    for (const auto& layer : level->layers) {
      // Higher layers are lighter.
      int shade = 105 + 150 * (layer->index + 1) / int(level->layers.size());
      for (const TapMatch::Tile* tile : layer->allTiles) {
        // SVG counts y downwards and tiles count it upwards, hence 20 - Y. Each layer is raised by
        // 2 pixels to suggest height, and the missing pixel in the size separates neighbours.
        svg += fmt::format(
            "<rect x='{}' y='{}' width='{}' height='{}' rx='4' fill='rgb({},{},{})' stroke='#553' stroke-width='1.5'/>",
            left + tile->X() * cell, top + (20 - tile->Y()) * cell - layer->index * 2, 2 * cell - 1, 2 * cell - 1,
            shade, shade * 9 / 10, shade * 6 / 10);
      }
    }
  }
  WriteFile(file, svg + "</svg>");
}
