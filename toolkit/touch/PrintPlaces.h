#pragma once

#include <ostream>

#include "engine/base/Math.h"

// Makes failed tests print places as numbers instead of bytes.
inline void PrintTo(Vec2 v, std::ostream* out) { *out << v.x << "," << v.y; }
inline void PrintTo(Vec2Int v, std::ostream* out) { *out << v.x << "," << v.y; }
