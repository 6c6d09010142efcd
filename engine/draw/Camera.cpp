/*
 * Converts between world, viewport and pixel coordinates and keeps the list of enabled cameras.
 * The pixel methods only scale by the target size and leave the rest to the viewport methods,
 * which both rely on ViewSizeAt, so perspective is handled there. OnEnable and OnDisable keep the
 * list in order, and Main searches it from the back.
 */
#include "engine/draw/Camera.h"

#include "engine/core/SceneObject.h"
#include "engine/draw/Screen.h"

Projection View::On(Vec2 pixels) const {
  float scale = pixels.y / (2 * halfHeight);
  // For 800 by 600 pixels and a half height of 5, one unit is 600 / 10 = 60 pixels, and the origin
  // puts the view's position at 400,300. Here y grows downwards, unlike in PixelToWorld.
  Projection projection{rotation * Vec3{scale, 0, 0}, rotation * Vec3{0, -scale, 0}, {}, rotation * Vec3{0, 0, 1}};
  projection.origin = pixels / 2 - projection.Direction(position);
  return projection;
}

std::vector<Camera*>& Camera::Enabled() {
  static std::vector<Camera*> cameras;
  return cameras;
}

Camera* Camera::Main() {
  auto& cameras = Enabled();
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    if (!(*camera)->target) return *camera;
  }
  return nullptr;
}

View Camera::MainView() {
  Camera* main = Main();
  return main ? main->GetView() : View{};
}

View Camera::GetView() const { return {Object().Position(), Object().Rotation(), halfHeight, background}; }

Vec2 Camera::TargetSize() const { return target ? target.area.Size() : Screen::Get().Size(); }

float Camera::Aspect() const { return TargetSize().x / TargetSize().y; }

Vec2 Camera::ViewSizeAt(float distance) const {
  if (!isPerspective) return ViewSize();
  // Dividing by 360 halves the angle as well as turning it into radians: 60 degrees at distance 10
  // give 2 * 10 * tan(30°), about 11.5 units.
  float height = 2 * distance * std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
  return {height * Aspect(), height};
}

Vec3 Camera::ViewportToWorld(Vec3 point) const {
  Vec2 view = ViewSizeAt(point.z);
  Vec3 fromCamera{(point.x - 0.5f) * view.x, (point.y - 0.5f) * view.y, point.z};
  return Object().Position() + Object().Rotation() * fromCamera;
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
  Vec3 fromCamera = Object().Rotation().Inverse() * (point - Object().Position());
  Vec2 view = ViewSizeAt(fromCamera.z);
  // In perspective, nothing is visible at distance 0.
  if (view.y == 0) return {0.5f, 0.5f, 0};
  return {fromCamera.x / view.x + 0.5f, fromCamera.y / view.y + 0.5f, fromCamera.z};
}

Vec3 Camera::PixelToWorld(Vec3 pixel) const {
  Vec2 size = TargetSize();
  return ViewportToWorld({pixel.x / size.x, pixel.y / size.y, pixel.z});
}

Vec3 Camera::WorldToPixel(Vec3 point) const {
  Vec2 size = TargetSize();
  Vec3 viewport = WorldToViewport(point);
  return {viewport.x * size.x, viewport.y * size.y, viewport.z};
}

Ray Camera::RayThrough(Vec2 pixel) const {
  Vec3 origin = PixelToWorld(pixel);
  // A second point at distance 1 gives each pixel its own direction; without perspective all rays
  // are parallel.
  if (isPerspective) return {origin, (PixelToWorld({pixel, 1}) - origin).Normalized()};
  return {origin, Object().Rotation() * Vec3{0, 0, 1}};
}

void Camera::OnEnable() { Enabled().push_back(this); }

void Camera::OnDisable() { std::erase(Enabled(), this); }
