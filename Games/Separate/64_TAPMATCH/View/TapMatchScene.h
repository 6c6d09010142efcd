#pragma once

namespace TapMatch {

// The size of a tile's picture with its shadow, and the size and upward offset of its icon, in tile widths.
constexpr float TILE_PICTURE = 1.28f, TILE_ICON = 0.8f, TILE_ICON_RAISE = 0.02f;

}  // namespace TapMatch
