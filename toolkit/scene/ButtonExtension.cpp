/*
 * Filters the clicks of a Button and keeps its look in step with its state. A static stack of
 * lists, shared by all instances, says which buttons are allowed. Each frame reads its top entry,
 * so disabling or restoring shows at the next OnFrame.
 */
#include "toolkit/scene/ButtonExtension.h"

#include "BrenvikFramework/AudioManager.h"
#include "toolkit/scene/GameObjectUtil.h"

namespace {

constexpr float GUARD_SECONDS = 0.2f;

using Buttons = std::vector<Ref<Button>>;

std::vector<Buttons>& WhitelistedButtons() {
  static std::vector<Buttons> stack;
  return stack;
}

bool IsAllowed(const Ref<Button>& button) {
  const auto& stack = WhitelistedButtons();
  // Only the top list counts, and an empty stack allows everything. DisableButtons pushes an empty
  // list, in which no button is found.
  return stack.empty() || std::ranges::find(stack.back(), button) != stack.back().end();
}

}  // namespace

void ButtonExtension::DisableButtons() { WhitelistedButtons().emplace_back(); }

void ButtonExtension::WhitelistButtons(const SceneObject& object) {
  // The list is filled once, so buttons added below the object later aren't in it.
  Buttons& allowed = WhitelistedButtons().emplace_back();
  for (Button* each : object.GetAllInChildren<Button>(Search::All)) allowed.emplace_back(each);
}

void ButtonExtension::RestoreButtons() {
  if (WhitelistedButtons().empty()) throw std::logic_error("ResetButtons without Disable...");
  WhitelistedButtons().pop_back();
}

void ButtonExtension::OnCreate() {
  button = Object().Get<Button>();
  if (!button) {
    SetEnabled(false);
    throw std::logic_error("ButtonExtension without Button in " + Object().name);
  }
  activeChild = Object().Find("Active");
  inactiveChild = Object().Find("Inactive");
}

void ButtonExtension::OnFirstFrame() {
  UpdateLook();
  button->onClick.Add([self = Ref(this)] {
    if (self) self->Press();
  });
}

void ButtonExtension::OnFrame() {
  // Overwrites the button's own enabled state every frame, so a change made to it elsewhere
  // doesn't last.
  button->SetEnabled(IsAllowed(button));
  if (button->IsInteractable() != previousInteractable) UpdateLook();
}

void ButtonExtension::UpdateLook() {
  previousInteractable = button->IsInteractable();
  if (!activeChild || !inactiveChild) return;
  GameObjectUtil::ActivateIfElse(previousInteractable, *activeChild, *inactiveChild);
}

void ButtonExtension::Press() {
  if (!IsEnabled()) return;
  double now = Clock::Get().Time();
  if (now > blockedUntil) OnPressed();
  // OnPressed may have switched the object off. Then no new guard is set, so the press doesn't
  // delay the next one when the object is shown again.
  if (!allowFastClicks && Object().IsActive()) blockedUntil = now + GUARD_SECONDS;
  if (clickSound && AudioManager::IsCreato()) AudioManager::Instance()->Play(clickSound, {.volume = clickVolume});
}
