#pragma once

#include <LinearMath/btTransform.h>

#include "engine/base/Math.h"

// Converts between our types and those of Bullet.

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quaternion FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

// False for NaN and for anything beyond the edge of the world, which Bullet must never get.
inline bool IsSane(Vec3 v) { return v.LengthSquared() < 1e12f; }
inline Vec3 Sane(Vec3 v) { return IsSane(v) ? v : Vec3{}; }
