#include "Games/Separate/2248/Block.h"

#include <array>
#include <cmath>

#include "foundation/NumberExtensions.h"

namespace Z248 {
namespace {

// The colours for 2, 4, 8 and so on, which repeat after the last one. Consecutive ones are easy to tell apart.
constexpr std::array COLORS{Hex(0xF3DB65), Hex(0xD696E0), Hex(0x4FC6A8), Hex(0xF77363), Hex(0x6BB3F1), Hex(0xFB9E50),
                            Hex(0x91E1C3), Hex(0xFAAFBF), Hex(0xC5DB60), Hex(0xA691E8), Hex(0x9EBB62), Hex(0xF281AC),
                            Hex(0x56B6BB), Hex(0xF8C384), Hex(0x91D1F3), Hex(0xDF885F), Hex(0xD2B6F0)};

// The text sizes for numbers with up to three characters, with four, and with more.
constexpr std::array<float, 3> TEXT_SIZES{50, 42, 35};

}  // namespace

Color ColorOf(double value) { return COLORS[std::size_t(std::ilogb(value) - 1) % COLORS.size()]; }

void Block::Init(double newValue) {
  value = newValue;
  bead->color = ColorOf(value);
  std::string text = IntExtensions::ToPostfixedString(value, 9999, 999);
  TextStyle style = number->Style();
  style.size = TEXT_SIZES[std::clamp<std::size_t>(text.size(), 3, 5) - 3];
  number->SetStyle(style);
  number->SetText(text);
}

}  // namespace Z248
