/*
 * Presses, moves and ends touches as a set: Press creates one for each target and stores it,
 * OnFrame moves the stored ones, and End empties the list.
 */
#include "BrenvikFramework/input/ToccoVirtuale.h"

void ToccoVirtuale::Press() {
  if (std::exchange(haPremuto, true)) return;
  std::vector<Ref<BTouchable>> targets = listaTouchable;
  if (!specificaTouchable) {
    targets.clear();
    for (BTouchable* touchable : World::Get().FindAll<BTouchable>()) targets.emplace_back(touchable);
  }
  for (const Ref<BTouchable>& target : targets) {
    if (target) listaTocchiCreati->emplace_back(target->CreateVirtualTouch(Object().Position(), true));
  }
}

void ToccoVirtuale::End(void (BTouchable::*how)(BTouch*)) {
  // Emptied before any touch ends, so code that runs on the end finds no touches left here.
  auto created = std::exchange(*listaTocchiCreati, {});
  for (auto touch = created.rbegin(); touch != created.rend(); ++touch) {
    if (*touch) ((*touch)->GetTouchable().*how)(touch->Get());
  }
  haPremuto = false;
}

// A double tap is 0.1 s down, 0.1 s up and 0.1 s down.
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
    if (touch) touch->SetPosizioneVirtuale(Object().Position(), true);
  }
}

void ToccoVirtuale::OnDisable() {
  Cancel();
  // Lets taps start again if the routine was cut off before its last line.
  isTapping = false;
}
