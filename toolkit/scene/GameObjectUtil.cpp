/*
 * Works on whole trees of objects, mostly through searches that include inactive ones. There are
 * two ways to fade: a sequence that belongs to a single element and is replaced by the next, and a
 * routine that sets a whole tree anew each frame until its time is over. The rest deletes
 * children, plays short-lived effects and lifts popups in the drawing order.
 */
#include "toolkit/scene/GameObjectUtil.h"

#include "BrenvikFramework/Sequence.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Canvas.h"
#include "foundation/Log.h"

namespace {

constexpr float PARTICLE_SYSTEM_ALPHA_CAP = 0.8f;

// Contains the current fade of an element, which can only have one at a time.
struct CrossFade : Component {
  Transient<Sequence> running;
};

}  // namespace

void GameObjectUtil::SetAlpha(SceneObject& object, float alpha) {
  if (auto* group = object.Get<CanvasGroup>()) group->opacity = alpha;
  for (Sprite* sprite : object.GetAllInChildren<Sprite>(Search::All)) SetAlpha(*sprite, alpha);
  if (alpha >= PARTICLE_SYSTEM_ALPHA_CAP) return;
  for (Particles* particles : object.GetAllInChildren<Particles>(Search::All)) particles->Clear();
}

void GameObjectUtil::SetAlpha(Graphic& graphic, float alpha) { graphic.tint.a = alpha; }
void GameObjectUtil::SetAlpha(Sprite& sprite, float alpha) { sprite.color.a = alpha; }

void GameObjectUtil::CrossFadeAlpha(Graphic& graphic, float from, float to, float duration) {
  SetAlpha(graphic, from);
  Sequence& fade = *graphic.Object().GetOrAdd<CrossFade>().running;
  // The old fade must end before the new one is stored, or both would write the same tint.
  fade.Kill();
  fade = Sequence(graphic.Object()).Value(from, to, duration, [graphic = Ref(graphic)](float alpha) {
    if (graphic) SetAlpha(*graphic, alpha);
  });
}

Routine GameObjectUtil::CrossFadeAlphaCo(Ref<SceneObject> object, float from, float to, float duration) {
  double start = Clock::Get().Time();
  while (object) {
    auto passed = float(Clock::Get().Time() - start);
    // Checked before the division, so a duration of 0 sets `to` at once and never divides by zero.
    // The end value is set exactly, however late the frame comes. The loop also ends if the object
    // is destroyed during a wait.
    if (passed >= duration) {
      SetAlpha(*object, to);
      break;
    }
    SetAlpha(*object, Lerp(from, to, passed / duration));
    co_await NextFrame();
  }
}

std::string GameObjectUtil::GetPath(const SceneObject* object) {
  if (!object) return "null";
  return object->Parent() ? GetPath(object->Parent()) + "/" + object->name : object->name;
}

void GameObjectUtil::DeleteAllChildren(SceneObject& parent) {
  // A child's OnDestroy may call this again. That destroys the other children, so fewer are left than the loop expects.
  for (int i = parent.ChildCount(); i-- > 0;) {
    if (i < parent.ChildCount()) parent.Child(i).DestroyNow();
  }
}

float GameObjectUtil::GetPrefabDuration(const SceneObject& object) {
  auto* particles = object.Get<Particles>();
  return particles ? particles->Duration() : 1;
}

SceneObject* GameObjectUtil::PlayPrefab(SceneObject* prefab, SceneObject& parent) {
  if (!prefab) {
    Log::Error("The animation prefab to play is missing");
    return nullptr;
  }
  SceneObject& effect = prefab->CopyTo(&parent, {});
  // The length is read from the copy; an effect without Particles at its top goes after 1 second.
  effect.DestroyAfter(GetPrefabDuration(effect));
  return &effect;
}

int GameObjectUtil::UpdateLayerOrder(SceneObject& object, int topmostLayerOrder) {
  auto* canvas = object.GetInParents<Canvas>();
  // Without a canvas above, the shift is `topmostLayerOrder` itself. It is added to the present
  // orders, so a second call with the same canvas order lifts everything again and keeps the
  // distances between the parts.
  int shift = topmostLayerOrder - (canvas ? canvas->order : 0);
  int highest = -1;
  auto lift = [&](auto& drawn) {
    if (drawn.sortingLayer != SortingLayer::Popups) return;
    drawn.order += shift;
    highest = std::max(highest, drawn.order);
  };
  for (SortingGroup* group : object.GetAllInChildren<SortingGroup>(Search::All)) lift(*group);
  for (Drawable* drawable : object.GetAllInChildren<Drawable>(Search::All)) {
    if (!dynamic_cast<Graphic*>(drawable)) lift(*drawable);
  }
  return highest;
}
