#include "BrenvikFramework/input/ToccoVirtuale.h"

namespace {

Vec2 PixelOf(const SceneObject& object, const BTouchable& touchable) {
  Camera* camera = touchable.GetCamera();
  return camera ? camera->WorldToPixel(object.Position()).XY() : Vec2{};
}

}  // namespace

void ToccoVirtuale::Press() {
  if (std::exchange(haPremuto, true)) return;
  std::vector<Ref<BTouchable>> targets = listaTouchable;
  if (targets.empty()) {
    for (BTouchable* touchable : World::Get().FindAll<BTouchable>()) targets.emplace_back(touchable);
  }
  for (const Ref<BTouchable>& target : targets) {
    if (target) listaTocchiCreati->emplace_back(target->CreateVirtualTouch(PixelOf(Object(), *target)));
  }
}

void ToccoVirtuale::End(void (BTouchable::*how)(BTouch*)) {
  for (const Ref<BTouch>& touch : std::exchange(*listaTocchiCreati, {})) {
    if (touch) (touch->GetTouchable().*how)(touch.Get());
  }
  haPremuto = false;
}

Routine ToccoVirtuale::DoTaps(int count) {
  if (haPremuto || isTapping) co_return;
  isTapping = true;
  for (int i = 0; i < count; ++i) {
    if (i > 0) co_await Seconds(0.1f);
    Press();
    co_await Seconds(0.1f);
    Release();
  }
  isTapping = false;
}

void ToccoVirtuale::OnFrame() {
  for (const Ref<BTouch>& touch : *listaTocchiCreati) {
    if (touch) touch->SetVirtualPosition(PixelOf(Object(), touch->GetTouchable()));
  }
}

void ToccoVirtuale::OnDisable() {
  Cancel();
  isTapping = false;
}
