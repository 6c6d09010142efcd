#pragma once

#include <cstdint>

#include "engine/base/Color.h"
#include "engine/core/Component.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Projection.h"

// A line of sight.
struct Ray {
  Vec3 origin, direction;

  Vec3 At(float distance) const { return origin + direction * distance; }
};

// How a picture of the world is taken: straight along z, without perspective.
struct View {
  Vec3 position{0, 0, -10};
  Quaternion rotation;
  // Half the height of what is seen, in units of the world.
  float halfHeight = 5;
  Color background = Hex(0xF8EFDF);

  Projection On(Vec2 pixels) const;
};

// Looks along its object's own z axis. Pixels are those of the Screen, viewport points run from 0,0 at the bottom left
// to 1,1; the z of both is the distance from the camera.
class Camera : public Component {
 public:
  // The active camera that was enabled last: the game's own while a game runs. None when there is no camera.
  static Camera* Main();
  // All cameras at work, the one that was enabled last at the end.
  static const std::vector<Camera*>& All() { return Enabled(); }
  // What the main camera sees, or what a new one would when there is none.
  static View MainView();

  // Half the height of what it sees, in units of the world.
  float halfHeight = 5;
  // Whether it sees more the farther away it looks. Places and rays follow that, what is drawn does not.
  bool isPerspective = false;
  // The angle between the lowest and the highest that it then sees, in degrees.
  float fieldOfView = 60;
  float nearDistance = 0.3f;
  // In a picture it may be clear.
  Color background = View{}.background;
  // Draws into this picture in place of the screen; see MakeCameraTarget.
  Picture target;
  // One bit for each layer that it sees.
  std::uint32_t layers = ~0u;

  View GetView() const;
  float Aspect() const;
  // Width and height of what it sees without perspective, in units of the world.
  Vec2 ViewSize() const { return {2 * halfHeight * Aspect(), 2 * halfHeight}; }
  // The same at a distance from the camera, in perspective if it is on.
  Vec2 ViewSizeAt(float distance) const;

  Vec3 PixelToWorld(Vec3 pixel) const;
  Vec3 WorldToPixel(Vec3 point) const;
  Vec3 ViewportToWorld(Vec3 point) const;
  Vec3 WorldToViewport(Vec3 point) const;
  Ray RayThrough(Vec2 pixel) const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  static std::vector<Camera*>& Enabled();
  Vec2 TargetSize() const;
};
