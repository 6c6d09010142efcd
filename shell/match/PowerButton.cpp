#include "shell/match/PowerButton.h"

#include "foundation/Enforce.h"
#include "foundation/Waiting.h"

namespace {

constexpr float SECONDS_OF_CELEBRATION = 5;

void Show(const Ref<SceneObject>& object, bool on) {
  if (object) object->SetActive(on);
}

}  // namespace

void PowerButton::SetNumber(int number, Change change) {
  if (number == lastNumber) return;
  lastNumber = number;
  if (numberValue) numberValue->SetText(std::to_string(number));
  Show(add, number == 0);
  Show(value, number != 0);
  if (change == Change::Plain) return;
  Show(powerIncreaseAnimation, true);
  celebration.Stop();
  celebration = Utils::DoAfterDelay(*this, SECONDS_OF_CELEBRATION,
                                    [animation = powerIncreaseAnimation] { Show(animation, false); });
}

void PowerButton::SetInactive(bool on) {
  if (Enforce::NotNull(inactive)) inactive->SetActive(on);
  if (!label) return;
  if (on) {
    if (!origLabelColor) origLabelColor = label->color;
    label->color = inactiveLabelColor;
  } else if (origLabelColor) {
    label->color = *origLabelColor;
  }
}

void PowerButton::HideNumberAndAd() {
  Show(add, false);
  Show(value, false);
}
