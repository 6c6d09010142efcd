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

// A view of the world along the z axis, without perspective.
struct View {
  Vec3 position{0, 0, -10};
  Quaternion rotation;
  // Half the height of the visible area, in world units.
  float halfHeight = 5;
  Color background = Hex(0xF8EFDF);

  Projection On(Vec2 pixels) const;
};

// Looks along the z axis of its object. Pixels are those of the Screen or, if it is set, of `target`. Viewport points
// run from 0,0 at the bottom left to 1,1. The z of a pixel or a viewport point is its distance from the camera.
class Camera : public Component {
 public:
  // Of the active cameras that draw to the screen, the one that was enabled last: the game's own while a game runs.
  // Null if there is none.
  static Camera* Main();
  // All active cameras, in the order in which they were enabled.
  static const std::vector<Camera*>& All() { return Enabled(); }
  // The view of the main camera or, without one, a default view.
  static View MainView();

  // Half the height of the visible area, in world units.
  float halfHeight = 5;
  // Affects only the conversion of points and rays; drawing never uses perspective.
  bool isPerspective = false;
  // The vertical angle of view in perspective, in degrees.
  float fieldOfView = 60;
  float nearDistance = 0.3f;
  // May be transparent if the camera draws into a picture.
  Color background = View{}.background;
  // If set, the camera draws into this picture instead of the screen; see MakeCameraTarget.
  Picture target;
  // A bit for each layer that is drawn.
  std::uint32_t layers = ~0u;

  View GetView() const;
  float Aspect() const;
  // Width and height of the visible area without perspective, in world units.
  Vec2 ViewSize() const { return {2 * halfHeight * Aspect(), 2 * halfHeight}; }
  // The same at a distance from the camera, with perspective if that is on.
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
