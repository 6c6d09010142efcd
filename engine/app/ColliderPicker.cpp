/*
 * Finds the object under a pixel: a 2D collider that leads to something tappable wins over
 * anything in 3D, and without a main camera nothing is found.
 */
#include "engine/app/ColliderPicker.h"

#include "engine/draw/Camera.h"
#include "engine/physics/Physics2D.h"
#include "engine/physics/Physics3D.h"

SceneObject* ColliderPicker::Pick(Vec2 pixel) {
  Camera* camera = Camera::Main();
  if (!camera) return nullptr;
  for (Collider2D* collider : Physics2D::Get().At(camera->PixelToWorld(pixel).XY())) {
    if (EventSystem::FindTapped(&collider->Object())) return &collider->Object();
  }
  Ray ray = camera->RayThrough(pixel);
  auto hit = Physics3D::Raycast(ray.origin, ray.direction, 1000);
  return hit ? &hit->collider->Object() : nullptr;
}
