#pragma once

#include "engine/base/Color.h"
#include "engine/core/Component.h"
#include "engine/core/Matrix.h"
#include "engine/draw/Picture.h"

// A line of sight.
struct Ray {
  Vec3 origin, direction;

  Vec3 At(float distance) const { return origin + direction * distance; }
};

// Looks along its object's own z axis, without perspective. Pixels are those of the Screen, viewport points run from
// 0,0 at the bottom left to 1,1; the z of both is the distance from the camera.
class Camera : public Component {
 public:
  // The active camera that was enabled last: the game's own while a game runs. None when there is no camera.
  static Camera* Main();

  // Half the height of what it sees, in units of the world.
  float halfHeight = 5;
  float nearDistance = 0.3f;
  Color background = Hex(0xF8EFDF);
  // Draws into this picture in place of the screen.
  Picture target;

  float Aspect() const;
  // Width and height of what it sees, in units of the world.
  Vec2 ViewSize() const { return {2 * halfHeight * Aspect(), 2 * halfHeight}; }

  Vec3 PixelToWorld(Vec3 pixel) const;
  Vec3 WorldToPixel(Vec3 point) const;
  Vec3 ViewportToWorld(Vec3 point) const;
  Vec3 WorldToViewport(Vec3 point) const;
  Ray RayThrough(Vec2 pixel) const;

  void OnEnable() override;
  void OnDisable() override;
};
