#include "BrenvikFramework/input/BTouch.h"

#include "BrenvikFramework/input/BTouchable.h"
#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"

namespace {

void Move(Vec3& position, Vec3& delta, Vec3& smooth, float& travelled, Vec3 to) {
  Vec3 step = to - position;
  smooth = (step + delta) / 2;
  delta = step;
  position = to;
  travelled += step.Length();
}

}  // namespace

bool BTouch::IsOverUI() const {
  return touchType == TouchType::Touch && !EventSystem::Get().ObjectsUnder(positionPixel).empty();
}

// A handler may destroy the object at once; it then stays in memory until the end of the frame, which is why these
// three go on with a reference.

void BTouch::Begin() {
  BTouchable& owner = *manager;
  positionPixel = FindPixel();
  beganOverUI = !owner.canPassThroughUI && IsOverUI();
  std::optional<Vec3> onObject = FindOnObject();
  initialPositionWorld = positionWorld = onObject.value_or(Vec3{});
  initialPositionScreen = positionScreen = FindOnScreen();
  initialWorldTouchOffset = owner.Object().Position() - positionWorld;
  if (Camera* camera = owner.GetCamera()) {
    Vec3 place = owner.Object().Position();
    initialScreenTouchOffset = Vec3(camera->WorldToViewport(place).XY(), place.z) - positionScreen;
  }
  startTouchTime = Clock::Get().RealTime();
  SetIsOnGameObject(onObject || owner.dontRequirePressesToBeOnGameObject, true);
  if (!isOnGameObject) return;
  objectPressed = true;
  owner.Raise("onPress", owner.touchEvents.onPress, *this, false);
}

void BTouch::Update(float seconds) {
  BTouchable& owner = *manager;
  BTouchable::TouchEvents& events = owner.touchEvents;
  positionPixel = FindPixel();
  std::optional<Vec3> onObject = FindOnObject();
  Move(positionWorld, deltaPositionWorld, deltaPositionWorldSmooth, travelledWorld, onObject.value_or(positionWorld));
  Move(positionScreen, deltaPositionScreen, deltaPositionScreenSmooth, travelledScreen, FindOnScreen());
  SetIsOnGameObject(onObject || owner.dontRequirePressesToBeOnGameObject);
  touchTime += seconds;

  owner.Raise("onKeep", events.onKeep, *this, false);
  if (!objectPressed || isDestroyed) return;
  if (!hasLongPressed && !hasDragged && touchTime >= owner.longPressTimeThreshold) {
    hasLongPressed = true;
    owner.Raise("onLongPress", events.onLongPress, *this);
  }
  bool isAway = (positionScreen - initialPositionScreen).Length() > owner.dragDistanceThreshold;
  if (isDestroyed || !isAway || deltaPositionScreen.LengthSquared() < 1e-10f) return;
  if (!std::exchange(hasDragged, true)) owner.Raise("onBeginDrag", events.onBeginDrag, *this);
  if (!isDestroyed) owner.Raise("onDrag", events.onDrag, *this);
}

void BTouch::Release() {
  if (!objectPressed) return;
  BTouchable& owner = *manager;
  BTouchable::TouchEvents& events = owner.touchEvents;
  if (touchTime < owner.swipeTimeThreshold && travelledScreen > owner.swipeDistanceThreshold &&
      AverageSpeedScreen() > owner.swipeSpeedThreshold) {
    direzioneSwipeScreen = positionScreen - initialPositionScreen;
    direzioneSwipeWorld = positionWorld - initialPositionWorld;
    owner.Raise("onSwipe", events.onSwipe, *this);
  }
  owner.Raise("onRelease", events.onRelease, *this);
  if (hasDragged || touchTime >= owner.tapTimeThreshold) return;
  if (owner.TakeTapNear(positionScreen.XY())) {
    owner.Raise("onDoubleTap", events.onDoubleTap, *this);
  } else {
    owner.Raise("onTap", events.onTap, *this);
  }
}

Vec2 BTouch::FindPixel() const {
  if (touchType == TouchType::Virtual) return virtualPosition;
  auto touches = Input::Get().Touches();
  auto mine = std::ranges::find(touches, fingerId, &Touch::finger);
  return mine == touches.end() ? positionPixel : mine->position;
}

std::optional<Vec3> BTouch::FindOnObject() {
  Camera* camera = manager->GetCamera();
  const SceneObject& object = manager->Object();
  if (!camera) return std::nullopt;
  if (object.Get<Collider2D>()) {
    if (beganOverUI) return std::nullopt;
    Vec2 point = camera->PixelToWorld(positionPixel).XY();
    std::vector<Collider2D*> hits = Physics2D::Get().At(point, {.layers = manager->layerMask});
    if (hits.empty() || &hits[0]->Object() != &object) return std::nullopt;
    return Vec3(point, object.Position().z);
  }
  if (!manager->canPassThroughUI && IsOverUI()) return std::nullopt;
  Ray ray = camera->RayThrough(positionPixel);
  auto hit = Physics3D::Raycast(ray.origin, ray.direction, manager->raycastLength, manager->layerMask);
  if (!hit || &hit->collider->Object() != &object) return std::nullopt;
  raycastInfo = hit;
  return hit->point;
}

Vec3 BTouch::FindOnScreen() const {
  Camera* camera = manager->GetCamera();
  if (!camera) return positionScreen;
  Vec3 point = camera->WorldToViewport(camera->PixelToWorld(positionPixel));
  return {std::clamp(point.x, 0.f, 1.f), std::clamp(point.y, 0.f, 1.f)};
}

void BTouch::SetIsOnGameObject(bool on, bool isBeginning) {
  if (std::exchange(isOnGameObject, on) == on) return;
  if (!on) {
    manager->Raise("onExit", manager->touchEvents.onExit, *this, false);
    return;
  }
  if (manager->onEnterCountsAsPressed) objectPressed = true;
  if (!isBeginning || !manager->onPressNotCallOnEnter) {
    manager->Raise("onEnter", manager->touchEvents.onEnter, *this, false);
  }
}
