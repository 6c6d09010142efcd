/*
 * Registers popups by class and handles opening and closing in two stages. The lists of open and
 * closing popups change inside the call, while the animations and their events follow as
 * coroutines in a shared queue. The end of CloseCo decides what happens on a free screen: a queued
 * popup comes first, otherwise the routines that wait for all popups to be closed run. Each frame
 * also adjusts the darkening and handles Escape. Initialize has to come before registering,
 * opening or looking up a popup.
 */
#include "shell/popups/PopupManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/input/Input.h"
#include "shell/popups/KeyboardFocus.h"

namespace {

// How long a popup takes to stop darkening the screen when another one opens above it, and to darken it again.
constexpr float LIGHTEN_SECONDS = 0.15f, DARKEN_SECONDS = 0.3f;

// For a reference to a polymorphic object, typeid gives the actual class, so a FirstPopupView
// passed as PopupView yields "FirstPopupView".
std::string ClassName(const PopupView& popup) { return std::string(TypeName(typeid(popup))); }

// Members have to call this as ::Find, as PopupManager::Find hides the name.
auto Find(const std::vector<Ref<PopupView>>& popups, const PopupView& popup) {
  return std::ranges::find_if(popups, [&](const auto& p) { return p == &popup; });
}

}  // namespace

void PopupManager::OnCreate() {
  instance = this;
  coroutineQueueComponent = Object().GetOrAdd<CoroutineQueueComponent>();
}

// Unscaled time keeps this going when the game's time is slowed or stopped. In a frame of 0.06 s
// the topmost Dim gains 0.06 / 0.3 = 0.2 of opacity, and those below lose 0.06 / 0.15 = 0.4.
void PopupManager::DarkenOnce() const {
  float passed = Clock::Get().UnscaledDeltaTime();
  bool isTopmost = true;
  for (auto popup = openPopupViews.rbegin(); popup != openPopupViews.rend(); ++popup) {
    SceneObject* dim = (*popup)->Object().Find("Dim");
    // A popup without a Dim leaves the role of the topmost to the next one below that has it.
    if (!dim) continue;
    float& opacity = dim->GetOrAdd<CanvasGroup>().opacity;
    opacity = std::clamp(opacity + (isTopmost ? passed / DARKEN_SECONDS : -passed / LIGHTEN_SECONDS), 0.f, 1.f);
    isTopmost = false;
  }
}

void PopupManager::OnFrame() {
  DarkenOnce();
  PopupView* topmost = topmostPopupView();
  if (!topmost || topmost->opening || !Input::Get().WentDown(Key::Escape)) return;
  // The cover, an ad or the form of another service may be above all popups.
  const SceneObject* front = TopmostInTheMiddle();
  if (front && front->IsWithin(topmost->Object())) topmost->ClosePressed();
}

void PopupManager::Initialize() {
  // The flag is set before the popups are added, as AddPopupsContainer would throw without it.
  if (std::exchange(isInitialized, true)) throw std::logic_error("Already initialized");
  AddPopupsContainer(Object());
}

void PopupManager::CheckInitialized() const {
  if (!isInitialized) throw std::logic_error("Not initialized!");
}

void PopupManager::AddPopupsContainer(SceneObject& container) {
  CheckInitialized();
  for (PopupView* popup : container.GetAllInChildren<PopupView>(Search::All)) Register(*popup, container);
}

void PopupManager::Register(PopupView& popup, SceneObject& container) {
  std::string className = ClassName(popup);
  if (popup.popupName() + "PopupView" != className) {
    Log::Error(fmt::format("{} is the wrong name for {}", popup.popupName(), className));
    return;
  }
  auto parentName = [](const PopupView& p) { return p.Object().Parent() ? p.Object().Parent()->name : ""; };
  if (auto present = popupViewsByType.find(typeid(popup)); present != popupViewsByType.end()) {
    Log::Error(fmt::format("{} contains script {} which is already registered by {}", parentName(popup), className,
                           parentName(*present->second)));
    return;
  }
  // Activating the popup for the first time runs its OnCreate.
  popup.Object().SetActive(true);
  popup.Object().SetActive(false);
  if (popup.FailedToStart()) return;
  // SetAsLastSibling in OpenPopup only orders children of the same parent, so popups from another
  // container move under the manager's object.
  if (&container != &Object()) popup.Object().SetParent(&Object(), Keep::LocalPlace);
  popupViewsByType[typeid(popup)] = popup;
}

PopupView* PopupManager::Find(const std::type_info& type, bool allowNull) const {
  CheckInitialized();
  auto found = popupViewsByType.find(type);
  if (found != popupViewsByType.end() && found->second) return found->second.Get();
  if (allowNull) return nullptr;
  throw std::logic_error(std::string("Missing PopupView: ").append(TypeName(type)));
}

void PopupManager::OpenPopup(PopupView& popup) {
  CheckInitialized();
  if (IsPopupOpen(popup)) throw std::logic_error(ClassName(popup) + " already open!");
  OnBeforeOpenPopup.Raise(popup);
  popup.Object().SetAsLastSibling();
  // Messages go to the front, so back() is a message only if nothing else is open. hasOpenPopups
  // relies on this.
  openPopupViews.insert(popup.onlyTells() ? openPopupViews.begin() : openPopupViews.end(), popup);
  coroutineQueueComponent->QueueCoroutine(OpenCo(popup));
}

Routine PopupManager::OpenCo(Ref<PopupView> popup) {
  popup->Open();
  OnOpenPopup.Raise(*popup);
  co_await popup->AnimateOpenCo();
  co_await NextFrame();
  popup->OpenFinished();
  OnOpenPopupFinished.Raise(*popup);
}

void PopupManager::ClosePopup(PopupView& popup) {
  auto place = ::Find(openPopupViews, popup);
  if (place == openPopupViews.end()) {
    throw std::logic_error(fmt::format("{} ({}) not open!", popup.Object().name, ClassName(popup)));
  }
  OnBeforeClosePopup.Raise(popup);
  // A listener may have opened or closed another popup, which can make `place` invalid, so the
  // position is looked up again.
  openPopupViews.erase(::Find(openPopupViews, popup));
  closingPopupViews.push_back(popup);
  coroutineQueueComponent->QueueCoroutine(CloseCo(popup));
}

void PopupManager::ClosePopup(const SceneObject& partOfPopup) {
  auto* popup = partOfPopup.GetInParents<PopupView>();
  if (!popup) throw std::logic_error("PopupView not found!");
  ClosePopup(*popup);
}

Routine PopupManager::CloseCo(Ref<PopupView> popup) {
  OnClosePopup.Raise(*popup);
  co_await popup->AnimateCloseCo();
  popup->CloseFinished();
  // A popup that was closed, opened and closed again before the first animation ended is in the
  // list twice. Each CloseCo removes one entry.
  closingPopupViews.erase(::Find(closingPopupViews, *popup));
  OnClosePopupFinished.Raise(*popup);
  // If the popup has been opened again meanwhile, its OpenCo is still waiting in the queue and
  // activates it after this.
  popup->Object().SetActive(false);

  if (hasOpenPopups()) co_return;
  if (hasQueuedPopups()) {
    Ref<PopupView> next = queuedPopupViews.front();
    queuedPopupViews.pop_front();
    OpenPopup(*next);
    co_return;
  }
  while (!coroutinesAfterAllClosed.empty()) {
    // Taken out before it runs, as more routines can be added while this one is awaited.
    Routine routine = std::move(coroutinesAfterAllClosed.front());
    coroutinesAfterAllClosed.pop_front();
    co_await std::move(routine);
  }
}

void PopupManager::Queue(PopupView& popup) {
  if (hasOpenPopups()) {
    queuedPopupViews.push_back(popup);
  } else {
    OpenPopup(popup);
  }
}

void PopupManager::CloseAllPopups() {
  // With a filled queue, the last CloseCo would open the next popup.
  queuedPopupViews.clear();
  while (PopupView* topmost = topmostPopupView()) topmost->Close();
}

bool PopupManager::IsPopupOpen(const PopupView& popup) const {
  return ::Find(openPopupViews, popup) != openPopupViews.end();
}

bool PopupManager::IsPopupClosing(const PopupView& popup) const {
  return ::Find(closingPopupViews, popup) != closingPopupViews.end();
}

Routine PopupManager::WaitForNoPopupsOpenCo() {
  co_await Until([&] { return !hasOpenPopups() && !hasClosingPopups(); });
}

std::vector<std::string> PopupManager::openPopupNames() const {
  std::vector<std::string> names;
  for (const Ref<PopupView>& popup : openPopupViews) names.push_back(ClassName(*popup));
  return names;
}

void PopupsContainer::OnFirstFrame() { Start(HandOver()); }

Routine PopupsContainer::HandOver() {
  // OnCreate sets the instance before Initialize has run, so both are checked.
  co_await Until([] { return PopupManager::instance && PopupManager::instance->initialized(); });
  PopupManager::instance->AddPopupsContainer(Object());
}
