#include "shell/match/PowerButton.h"

#include <fmt/format.h>

#include "foundation/Enforce.h"
#include "foundation/Waiting.h"
#include "toolkit/look/PaperButton.h"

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

PowerButton& AddPowerButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon) {
  BButton& button = AddRoundButton(parent, std::move(name), placement, icon);
  auto& power = button.Object().Add<PowerButton>();
  power.button = button;
  auto* look = button.Object().Get<PaperButton>();

  Image& inactive = AddImage(button.Object(), "Inactive", Filling(), "kit/disc-flat", Look::LINE);
  inactive.catchesTouches = false;
  Vec2 glyph = look->icon->Place().Size();
  AddImage(inactive.Object(), "Icon", At(CENTER, {}, glyph), fmt::format("kit/icon-{}", icon), Look::INK_FAINT);
  power.inactive = inactive.Object();

  auto addBadge = [&](const char* badge) -> SceneObject& {
    return AddImage(button.Object(), badge, At(CENTER, {41, 38}, {47, 40}), "kit/badge").Object();
  };
  power.value = addBadge("Number");
  power.numberValue = AddLabel(*power.value, "Text", Filling(), "", Look::CAPTION);
  power.add = addBadge("More");
  AddImage(*power.add, "Icon", At(CENTER, {}, {28, 28}), "kit/icon-ad", Look::INK);
  return power;
}
