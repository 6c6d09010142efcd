/*
 * Follows one finger on one touchable object and turns its pixel position into events. Begin
 * records the start and may raise onEnter and onPress. Update moves the world and screen positions
 * first, then raises onKeep, long press and drag events from them. Release decides between swipe,
 * tap and double tap when the touch ends normally. Without `objectPressed`, a finger gets no long
 * press, drag, swipe, release or tap. The touchable owns the list of taps and the thresholds, and
 * its Raise passes on the events.
 */
#include "BrenvikFramework/input/BTouch.h"

#include "BrenvikFramework/input/BTouchable.h"
#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"

namespace {

// The last two changes of a position, and the length of its path.
struct Way {
  Vec3 &position, &delta, &smooth, &previousDelta;
  float& length;

  void GoTo(Vec3 to) {
    // The new change must be computed before `position` is overwritten. From position 2 with a
    // last change of 1, going to 5 gives a change of 3, a mean of 2, and adds 3 to the length.
    previousDelta = std::exchange(delta, to - position);
    smooth = (delta + previousDelta) / 2;
    position = to;
    length += delta.Length();
  }
};

}  // namespace

int BTouch::IdOf(const Touch& touch) { return touch.source < 0 ? int(touch.source) : touch.finger; }

bool BTouch::IsOverUI() const {
  return touchType != TouchType::Virtuale && !EventSystem::Get().ObjectsUnder(posizionePixel).empty();
}

void BTouch::Hold() const {
  for (const Touch& touch : Input::Get().Touches()) {
    if (IdOf(touch) == fingerId) Input::Get().Hold(touch.finger);
  }
}

void BTouch::Destroy() { manager->DestroyTouch(this); }
void BTouch::Cancel() { manager->CancelTouch(this); }

const TapInstance* BTouch::GetTapInstance() const { return manager->FindTapNear(positionScreen.XY()); }

// ---- Its life ----

// A handler may destroy the object at once. The touchable then stays in memory until the end of the frame, but
// `manager` no longer leads to it, so these three functions go on with a reference.

void BTouch::Begin() {
  BTouchable& owner = *manager;
  posizioneInizialePixel = posizionePixel = GetPixelPosition();
  // FindOnObject reads this flag for 2D objects, so it must be set before that call. IsOverUI in
  // turn needs `posizionePixel` from the line above.
  beganOverUI = !owner.canPassThroughUI && IsOverUI();
  std::optional<Vec3> onObject = FindOnObject(posizionePixel);
  initialPositionWorld = positionWorld = onObject.value_or(Vec3{});
  positionInitialScreen = positionScreen = FindOnScreen(posizionePixel);
  initialWorldTouchOffset = owner.Object().Position() - positionWorld;
  if (Camera* camera = owner.GetCamera()) {
    Vec3 place = owner.Object().Position();
    initialScreenTouchOffset = Vec3(camera->WorldToViewport(place).XY(), place.z) - positionScreen;
  }
  startTouchTime = Clock::Get().RealTime();
  SetIsOnGameObjectInCache(onObject.has_value());
  CheckIsOnGameObject();
  // Set only after the first check, so that SetIsOnGameObject can tell an enter at the press from
  // a later one, and leave out onEnter when `onPressNotCallOnEnter` is set.
  inizializzato = true;
  if (!isOnGameObject) return;
  objectPressed = true;
  // Otherwise the second finger of a gesture, which may come late, would cancel this one.
  if (owner.gestureEvents.AnyIsBound()) Hold();
  owner.Raise("onPress", owner.touchEvents.onPress, *this, false);
}

void BTouch::Update(float seconds) {
  BTouchable& owner = *manager;
  BTouchable::TouchEvents& events = owner.touchEvents;
  posizionePixel = GetPixelPosition();
  std::optional<Vec3> onObject = FindOnObject(posizionePixel);
  // Beside the object the target is the old position, so the change becomes zero and the path does
  // not grow.
  Way{positionWorld, deltaPositionWorld, deltaPositionWorldSmooth, deltaPositionWorldFramePrecedente,
      distanzaPercorsaWorld}
      .GoTo(onObject.value_or(positionWorld));
  Way{positionScreen, deltaPositionScreen, deltaPositionScreenSmooth, deltaPositionScreenFramePrecedente,
      distanzaPercorsaScreen}
      .GoTo(FindOnScreen(posizionePixel));
  SetIsOnGameObjectInCache(onObject.has_value());
  CheckIsOnGameObject();
  touchTime += seconds;

  owner.Raise("onKeep", events.onKeep, *this, false);
  // onKeep also goes out for a finger that did not press the object; the events below do not. A
  // handler may end the touch, hence the repeated tests of `isDestroyed`.
  if (!objectPressed || isDestroyed) return;
  if (!hasLongPressed && !hasDragged && touchTime >= owner.longPressTimeThreshold) {
    hasLongPressed = true;
    owner.Raise("onLongPress", events.onLongPress, *this);
  }
  // This is the straight distance from the press, so a finger that comes back within the threshold
  // raises no onDrag there. A step shorter than 0.00001 counts as standing still.
  bool isAway = (positionScreen - positionInitialScreen).Length() > owner.dragDistanceThreshold;
  if (isDestroyed || !isAway || deltaPositionScreen.LengthSquared() < 1e-10f) return;
  if (!std::exchange(hasDragged, true)) owner.Raise("onBeginDrag", events.onBeginDrag, *this);
  if (!isDestroyed) owner.Raise("onDrag", events.onDrag, *this);
}

void BTouch::Release() {
  if (!objectPressed) return;
  BTouchable& owner = *manager;
  BTouchable::TouchEvents& events = owner.touchEvents;
  // The distance here is the length of the whole path, not the straight line. A path of 0.3 in 0.2
  // seconds gives a mean speed of 1.5.
  if (touchTime < owner.swipeTimeThreshold && distanzaPercorsaScreen > owner.swipeDistanceThreshold &&
      VelocitaMediaScreen() > owner.swipeSpeedThreshold) {
    direzioneSwipeScreen = positionScreen - positionInitialScreen;
    direzioneSwipeWorld = positionWorld - initialPositionWorld;
    owner.Raise("onSwipe", events.onSwipe, *this);
  }
  owner.Raise("onRelease", events.onRelease, *this);
  if (hasDragged || touchTime >= owner.tapTimeThreshold) return;
  // The list of taps changes after the event, so that its handlers can still ask for the first tap.
  Vec2 place = positionScreen.XY();
  if (owner.FindTapNear(place)) {
    owner.Raise("onDoubleTap", events.onDoubleTap, *this);
    // Looked up again, because a handler may have changed the list and left an earlier pointer
    // dangling. As this tap is not stored either, a third tap starts a new pair.
    owner.DestroyTapInstance(owner.FindTapNear(place));
  } else {
    owner.Raise("onTap", events.onTap, *this);
    bool mayBeFirst = owner.debug_log || events.onDoubleTap.IsBound();
    // A handler may have disabled the object, which clears the taps; one added now would still be
    // waiting when the object is enabled again.
    if (mayBeFirst && owner.IsActiveAndEnabled()) owner.CreateTapInstance({place});
  }
}

// ---- Where it is ----

Vec2 BTouch::GetPixelPosition() const {
  if (touchType == TouchType::Virtuale) return posizioneVirtuale;
  for (auto touches : {Input::Get().Touches(), Input::Get().SideButtons()}) {
    auto mine = std::ranges::find(touches, fingerId, IdOf);
    if (mine != touches.end()) return mine->position;
  }
  // When the input no longer lists the finger, the position of the last step stands in for it.
  return posizionePixel;
}

void BTouch::SetPosizioneVirtuale(Vec3 posizione, bool usaPosizioneWorld) {
  Camera* camera = manager->GetCamera();
  posizioneVirtuale = (usaPosizioneWorld && camera ? camera->WorldToPixel(posizione) : posizione).XY();
}

std::optional<Vec3> BTouch::FindOnObject(Vec2 pixel) {
  Camera* camera = manager->GetCamera();
  const SceneObject& object = manager->Object();
  if (!camera) return std::nullopt;
  if (object.Get<Collider2D>()) {
    Vec3 place = object.Position();
    float distance = camera->WorldToPixel(place).z;
    // For 2D objects, a press that began over the UI misses the object for the whole touch. The 3D
    // branch below asks about the UI anew on each call.
    if (beganOverUI || distance > manager->raycastLength) return std::nullopt;
    Vec2 point = camera->PixelToWorld({pixel, distance}).XY();
    Collider2D* hit = Physics2D::Get().FirstAt(point, {.layers = manager->layerMask});
    // Another collider found first at this point hides the object.
    if (!hit || &hit->Object() != &object) return std::nullopt;
    return Vec3(point, place.z);
  }
  if (!manager->canPassThroughUI && IsOverUI()) return std::nullopt;
  Ray ray = camera->RayThrough(pixel);
  auto hit = Physics3D::Raycast(ray.origin, ray.direction, manager->raycastLength, manager->layerMask);
  if (!hit || &hit->collider->Object() != &object) return std::nullopt;
  raycastInfo = hit;
  return hit->point;
}

Vec3 BTouch::FindOnScreen(Vec2 pixel) const {
  Camera* camera = manager->GetCamera();
  if (!camera) return positionScreen;
  Vec3 point = camera->WorldToViewport(camera->PixelToWorld({pixel, camera->nearDistance}));
  return {std::clamp(point.x, 0.f, 1.f), std::clamp(point.y, 0.f, 1.f)};
}

void BTouch::CheckIsOnGameObject() {
  SetIsOnGameObject(valueIsOnGameObjectDaSettare || manager->dontRequirePressesToBeOnGameObject);
}

void BTouch::SetIsOnGameObject(bool valore) {
  // Setting the same value again raises nothing; only a change leads to onEnter or onExit.
  if (std::exchange(isOnGameObject, valore) == valore) return;
  const BTouchable::TouchEvents& events = manager->touchEvents;
  if (!valore) return manager->Raise("onExit", events.onExit, *this, false);
  // Leaving the object does not clear this, so a drag can go on outside it.
  if (manager->onEnterCountsAsPressed) objectPressed = true;
  if (inizializzato || !manager->onPressNotCallOnEnter) manager->Raise("onEnter", events.onEnter, *this, false);
}
