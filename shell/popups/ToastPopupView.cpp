/*
 * Shows a short message near the lower edge and closes it after a while. ShowToast sets the text
 * on the existing popup and opens it if it is closed; Open then starts CloseLaterCo, which waits
 * for showDuration. The bubble and its text let touches through to what is below.
 */
#include "shell/popups/ToastPopupView.h"

#include "foundation/Log.h"
#include "shell/popups/PopupManager.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"

namespace {

constexpr Vec2 SIZE{640, 120};
constexpr float ABOVE_EDGE = 180;
constexpr float RISE = 36;

}  // namespace

void ToastPopupView::ShowToast(const std::string& message) {
  auto* toast = PopupManager::instance->GetPopupView<ToastPopupView>(true);
  // Without a toast popup the message is just logged, and the caller isn't told.
  if (!toast) return Log::Warning("Cannot show toast '" + message + "'!");
  toast->text->SetText(message);
  // If it is still open, it shows the new sentence for the rest of its time.
  if (!toast->isOpen()) PopupManager::instance->OpenPopup(*toast);
}

void ToastPopupView::Open() {
  TalquinPopupView::Open();
  Start(CloseLaterCo());
}

Routine ToastPopupView::CloseLaterCo() {
  co_await Seconds(showDuration);
  // It may have been closed in some other way during the wait.
  if (isOpen()) Close();
}

void AddToastPopup(SceneObject& canvas) {
  SceneObject& object = AddElement(canvas, "Toast", At(BOTTOM, {0, ABOVE_EDGE}, SIZE));
  object.Add<CanvasGroup>();
  auto& transition = object.Add<BTransition>();
  AnimationParameters open{.duration = 0.25f, .curve = Look::Back()};
  // The fade takes 0.15 seconds and the movement 0.25, so the toast is fully visible before it
  // comes to rest.
  transition.entryAnimation = {.movement = MovementAnimation{.vector = {0, -RISE, 0}, .parameters = open},
                               .opacity = OpacityAnimation{0, {.duration = 0.15f}}};
  transition.exitAnimation.opacity = OpacityAnimation{0, {.duration = 0.2f}};
  auto& popup = object.Add<ToastPopupView>();
  AddImage(object, "Bubble", Filling(), "kit/toast").catchesTouches = false;
  // If there are three lines, smaller letters make them two.
  TextStyle style = Look::BODY;
  style.smallest = 0.8f;
  // The margins leave 568 by 88 of the bubble's 640 by 120 for the text.
  popup.text = AddLabel(object, "Text", Filling({.left = 36, .top = 14, .right = 36, .bottom = 18}), "", style);
  popup.text->catchesTouches = false;
}
