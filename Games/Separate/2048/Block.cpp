#include "Games/Separate/2048/Block.h"

#include <algorithm>
#include <array>
#include <bit>

namespace Z048 {
namespace {

// The colours for 2, 4, 8 and so on. They go through the rainbow to gold at 2048, and then through a more muted one.
constexpr std::array COLORS{Hex(0xFFFCF5), Hex(0xFFDB91), Hex(0xFB9E50), Hex(0xF77363), Hex(0xF281AC), Hex(0xD696E0),
                            Hex(0xA691E8), Hex(0x6BB3F1), Hex(0x91E1C3), Hex(0x7ECB76), Hex(0xFBC044), Hex(0xDF885F),
                            Hex(0xD185B5), Hex(0xA3AFF4), Hex(0x56B6BB), Hex(0x9EBB62), Hex(0xDCBE73)};

// The text sizes for numbers with one digit, two digits and so on, in hundredths of a world unit.
constexpr std::array<float, 6> TEXT_SIZES{39, 39, 39, 32, 26, 23.5f};

}  // namespace

Color ColorOf(int value) { return COLORS[(std::countr_zero(unsigned(value)) - 1) % COLORS.size()]; }

void Block::Init(int newValue) {
  value = newValue;
  layer->order = TILES;
  std::string number = std::to_string(value);
  sprite->color = ColorOf(value);
  text->block.style.size = TEXT_SIZES[std::min(number.size(), TEXT_SIZES.size()) - 1];
  text->block.text = std::move(number);
}

}  // namespace Z048
