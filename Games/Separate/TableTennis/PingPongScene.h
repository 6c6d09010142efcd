#pragma once

#include "engine/base/Math.h"

namespace PingPong {

// The pivots of the pictures: the net, and the centres of the blades.
constexpr Vec2 TABLE_PIVOT{0.5f, 458 / 900.f}, RED_PIVOT{0.5f, 128 / 200.f}, BLUE_PIVOT{0.5f, 84 / 200.f};

}  // namespace PingPong
