#pragma once

#include "toolkit/look/Look.h"

namespace EchoTones {

// The colours of the tiles, row by row: yellow, green, purple, orange, teal, pink.
inline constexpr std::array TILE_COLORS{Look::MORE_PLAYERS[1], Look::MORE_PLAYERS[0], Look::MORE_PLAYERS[2],
                                        Look::MORE_PLAYERS[3], Look::MORE_PLAYERS[4], Look::MORE_PLAYERS[5]};

// The position of a tile in an arrangement with two columns, from its centre. Tiles are one unit apart.
constexpr Vec2 PlaceOfTile(int tile, int count) {
  return {float(tile % 2) - 0.5f, float(count / 2 - 1) / 2 - float(tile / 2)};
}

}  // namespace EchoTones
