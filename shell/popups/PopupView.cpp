/*
 * Gives popups their behaviour while they open and close. The popup manager calls Open,
 * AnimateOpenCo and OpenFinished in this order. Close only blocks touches and reports to the
 * manager, which later runs AnimateCloseCo and CloseFinished and then deactivates the object. By
 * default the wrapper's CanvasGroup is faded; Animator states can replace that, and
 * TalquinPopupView leaves both directions to a BTransition. PopupManager::instance must be set
 * before a popup is closed or asked for its state.
 */
#include "shell/popups/PopupView.h"

#include "foundation/Log.h"
#include "shell/popups/PopupManager.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/Animator.h"

namespace {

// The rest counts as part of the opening: the popup is fully visible after 0.125 s, but Escape is
// ignored for at least 0.125 + 0.375 = 0.5 s.
constexpr float OPEN_FADE_SECONDS = 0.125f, OPEN_REST_SECONDS = 0.375f;
constexpr float CLOSE_FADE_SECONDS = 0.18f;
// How far a popup is moved down when it opens, relative to the height of the screen.
constexpr float RISE = 0.05f;

}  // namespace

bool PopupView::isOpen() const { return PopupManager::instance->IsPopupOpen(*this); }

bool PopupView::isClosing() const { return PopupManager::instance->IsPopupClosing(*this); }

SceneObject& PopupView::Wrapper() const {
  SceneObject* wrapper = Object().Find("Wrapper");
  return wrapper ? *wrapper : Object();
}

void PopupView::Open() {
  Group().catchesTouches = true;
  Object().SetActive(true);
  // Drops an action left from an earlier opening. A new one therefore has to be set after Open has
  // run, for example in OnOpenPopup.
  performButtonActionWhenOpen = nullptr;
  opening = true;
}

void PopupView::OpenFinished() {
  opening = false;
  // The member is emptied before the call, so the action can set another one without losing it.
  if (auto action = std::exchange(performButtonActionWhenOpen, nullptr)) action();
}

void PopupView::Close() {
  // Blocked at once, as the animation may have to wait its turn, and a second tap on the close
  // button would make ClosePopup throw.
  Group().catchesTouches = false;
  PopupManager::instance->ClosePopup(*this);
}

void PopupView::EnableIfInactive(const std::string& caller, Attempt attempt) {
  if (Object().IsActive()) return;
  Log::Error(caller +
             (attempt == Attempt::First
                  ? "not activeInHierarchy - enabling manually as potential workaround.  activeSelf: "
                  : "STILL not activeInHierarchy - enabling manually AGAIN as potential workaround.  activeSelf: ") +
             (Object().IsActiveSelf() ? "True" : "False"));
  Object().SetActive(true);
  if (attempt == Attempt::First) return;
  // An object stays inactive while one above it is off, so the second attempt activates the
  // parents too.
  for (SceneObject* above = Object().Parent(); above; above = above->Parent()) above->SetActive(true);
}

void PopupView::AddPopupButtonListener(BButton& button, std::function<void()> action) {
  button.callback.onTap.Add(std::move(action));
}

void PopupView::AddPopupButtonListener(const SceneObject& object, std::function<void()> action) {
  AddPopupButtonListener(*object.Get<BButton>(), std::move(action));
}

Routine PopupView::PlayStateCo(const std::string& state) const {
  return AnimatorUtil::PlayUntilFinishedCo(Wrapper().Get<Animator>(), "Base Layer", state);
}

Routine PopupView::AnimateOpenCo() {
  if (!openAnimationStateName.empty()) co_await PlayStateCo(openAnimationStateName);
  // This also applies if only the closing state is set: the popup then appears at once, without a
  // fade, move or rest.
  if (hasCustomOpenOrCloseAnimation()) co_return;
  if (moveOnOpenAndClose) {
    auto* screen = Object().GetInParents<RectPlace>();
    // The position is set, not added, so opening again doesn't move the popup further. With a
    // height of 1000 it is at -0.05 * 1000 = -50.
    Wrapper().SetLocalPosition({0, screen ? -RISE * screen->Size().y : 0, 0});
  }
  co_await Fade(0, 1, OPEN_FADE_SECONDS);
  co_await Seconds(OPEN_REST_SECONDS);
}

Routine PopupView::AnimateCloseCo() {
  if (!closeAnimationStateName.empty()) co_await PlayStateCo(closeAnimationStateName);
  if (!hasCustomOpenOrCloseAnimation()) co_await Fade(1, 0, CLOSE_FADE_SECONDS);
}

Routine PopupView::Fade(float from, float to, float seconds) {
  CanvasGroup& group = Group();
  group.opacity = from;
  for (float passed = 0; passed < seconds;) {
    co_await NextFrame();
    passed += Clock::Get().DeltaTime();
    // The last frame usually overshoots. With frames of 0.1 s and a fade of 0.125 s, the second
    // gives 0.2 / 0.125 = 1.6, which is limited to 1.
    group.opacity = std::lerp(from, to, std::min(passed / seconds, 1.f));
  }
}

void TalquinPopupView::OnCreate() {
  PopupView::OnCreate();
  // The transition is only started by the popup manager.
  Transition().onEnable = Transition().onStart = false;
}

Routine TalquinPopupView::AnimateOpenCo() {
  return Play([this](auto finished) { Transition().Appear(std::move(finished)); });
}

Routine TalquinPopupView::AnimateCloseCo() {
  return Play([this](auto finished) { Transition().Disappear(std::move(finished)); });
}

Routine TalquinPopupView::Play(std::function<void(std::function<void()>)> start) {
  // The callback shares ownership of the flag, as it may still be called after this coroutine has
  // ended because of a deactivated object.
  auto finished = std::make_shared<bool>(false);
  start([finished] { *finished = true; });
  // A transition doesn't call back if its object is deactivated, and the next popup must not wait for ever.
  co_await Until([&] { return *finished || !Object().IsActive(); });
}

BButton& AddCloseButton(SceneObject& panel, PopupView& popup) {
  BButton& button = AddRoundButton(panel, "Close", At(TOP_RIGHT, {-26, -26}, {92, 92}), "close");
  button.lockButtonAfterInteraction = true;
  // A pointer to a virtual method calls the override of the popup's own class, so a tap has the
  // same effect as Escape.
  button.callback.onTap.Bind(&popup, &PopupView::ClosePressed);
  return button;
}
