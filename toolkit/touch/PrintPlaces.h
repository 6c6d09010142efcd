#pragma once

#include <ostream>

#include "engine/base/Math.h"

// So that a failed test tells of places in numbers, not in bytes.
inline void PrintTo(Vec2 v, std::ostream* out) { *out << v.x << "," << v.y; }
inline void PrintTo(Vec2Int v, std::ostream* out) { *out << v.x << "," << v.y; }
