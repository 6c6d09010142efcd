#pragma once

#include <array>

#include "Games/Separate/BlockPuzzle/PieceInfo.h"
#include "engine/base/Color.h"

namespace BlockPuzzle {

constexpr std::array BLOCK_COLORS{Hex(0xF4674F), Hex(0xFB9E50), Hex(0xFBC044), Hex(0x7ECB76), Hex(0x4FC6A8),
                                  Hex(0x6BB3F1), Hex(0xA691E8), Hex(0xF281AC), Hex(0xDF885F)};
// The colour for lines that the held piece would complete.
constexpr Color COMPLETING_COLOR = Hex(0xFFDB91);

// The index of a piece's colour. It only depends on the shape, so that it is the same after loading a saved game.
int ColorOf(const Shape& shape);

}  // namespace BlockPuzzle
