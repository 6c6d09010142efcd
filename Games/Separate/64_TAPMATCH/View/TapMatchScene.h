#pragma once

namespace TapMatch {

// The picture of a tile with its shadow, and its icon, in widths of the tile.
constexpr float TILE_PICTURE = 1.28f, TILE_ICON = 0.8f, TILE_ICON_RAISE = 0.02f;

}  // namespace TapMatch
