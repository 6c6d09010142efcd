/*
 * Builds round help buttons with badges, and keeps their look in step with the uses left.
 * AddPowerButton creates the parts and stores them in a PowerButton, whose methods then switch
 * them on and off. SetNumber picks the badge and may celebrate: it activates the Twinkling object,
 * whose stars begin anew with each activation, and a delayed call hides it again.
 */
#include "shell/match/PowerButton.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "foundation/Enforce.h"
#include "foundation/Waiting.h"
#include "toolkit/look/PaperButton.h"

namespace {

// Tied to the times in Twinkling: the fourth star starts after 3 * 0.2 = 0.6 seconds and twinkles
// for 4 * 1.1 = 4.4, which makes 5.
constexpr float SECONDS_OF_CELEBRATION = 5;
constexpr float SECONDS_BETWEEN_USES = 0.6f;
constexpr Vec2 BADGE{47, 40};
// The space to the left and right of the number together, including the badge's rim.
constexpr float AROUND_NUMBER = 20;

void Show(const Ref<SceneObject>& object, bool on) {
  if (object) object->SetActive(on);
}

// Stars that appear and disappear around a button, one after the other.
class Twinkling : public Component {
 public:
  std::vector<Ref<SceneObject>> stars;

  void OnEnable() override {
    time = 0;
    Pose();
  }
  void OnFrame() override {
    time += Clock::Get().DeltaTime();
    Pose();
  }

 private:
  static constexpr float SECONDS_OF_A_TWINKLE = 1.1f, SECONDS_BETWEEN_STARS = 0.2f;
  // How often each star twinkles. The last one has just disappeared when the celebration ends.
  static constexpr float TWINKLES = 4;

  // The clamp keeps a star invisibly small before its first twinkle and after its last. For the
  // second star at 0.75 seconds, (0.75 - 0.2) / 1.1 gives 0.5 twinkles, so it has its full size
  // and is turned by -45 degrees.
  void Pose() {
    for (std::size_t i = 0; i < stars.size(); ++i) {
      float twinkles = std::clamp((time - float(i) * SECONDS_BETWEEN_STARS) / SECONDS_OF_A_TWINKLE, 0.0f, TWINKLES);
      stars[i]->SetLocalScale(std::abs(std::sin(twinkles * std::numbers::pi_v<float>)));
      stars[i]->SetLocalAngle(twinkles * -90);
    }
  }

  float time = 0;
};

SceneObject& AddTwinkling(SceneObject& button) {
  struct Star {
    Vec2 place;
    float size;
  };
  SceneObject& object = AddElement(button, "Celebration", Filling());
  object.SetActive(false);
  auto& twinkling = object.Add<Twinkling>();
  for (const Star& star : {Star{{-42, 42}, 52}, {{58, -14}, 38}, {{4, 64}, 34}, {{-52, -30}, 30}}) {
    Image& image =
        AddImage(object, "Star", At(CENTER, star.place, {star.size, star.size}), "kit/sparkle", Look::PRIMARY);
    // The stars lie over the button and would otherwise take its taps.
    image.catchesTouches = false;
    twinkling.stars.push_back(image.Object());
  }
  return object;
}

}  // namespace

void PowerButton::SetNumber(int number, Change change) {
  // lastNumber starts at -1, so that a first 0 still sets the badges. An unchanged number is not
  // celebrated either.
  if (number == lastNumber) return;
  lastNumber = number;
  if (numberValue && value) {
    // The text comes first, since the width is measured from it. A number 20 wide keeps the badge
    // at 47, and one 30 wide stretches it to 50.
    numberValue->SetText(std::to_string(number));
    // Players who save up may reach three digits.
    PlaceOf(*value).SetWidth(std::max(BADGE.x, numberValue->ContentSize(0).x + AROUND_NUMBER));
  }
  Show(add, number == 0);
  Show(value, number != 0);
  if (change == Change::Plain) return;
  // If the animation is still running, this restarts it.
  Show(powerIncreaseAnimation, false);
  Show(powerIncreaseAnimation, true);
  // Otherwise the timer of an earlier celebration would cut this one short: begun 3 seconds ago,
  // it would hide the stars after 2.
  celebration.Stop();
  celebration = Utils::DoAfterDelay(*this, SECONDS_OF_CELEBRATION,
                                    [animation = powerIncreaseAnimation] { Show(animation, false); });
}

void PowerButton::SetInactive(bool on) {
  if (Enforce::NotNull(inactive)) inactive->SetActive(on);
  // When inactive, it looks flat.
  if (auto* look = Object().Get<PaperButton>()) look->face->SetEnabled(!on);
  if (!label) return;
  if (on) {
    // Stored only once, because on a repeated call the label already has the inactive colour.
    if (!origLabelColor) origLabelColor = label->color;
    label->color = inactiveLabelColor;
  } else if (origLabelColor) {
    label->color = *origLabelColor;
  }
}

void PowerButton::HideNumberAndAd() {
  button->lockButtonAfterInteraction = false;
  // Both badges stay hidden until SetNumber gets a number different from the last.
  Show(add, false);
  Show(value, false);
}

void PowerButton::OnDisable() { Show(powerIncreaseAnimation, false); }

BButton& AddHelpButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon) {
  BButton& button = AddRoundButton(parent, std::move(name), placement, icon);
  button.lockButtonAfterInteraction = true;
  button.lockButtonDuration = SECONDS_BETWEEN_USES;
  return button;
}

PowerButton& AddPowerButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon) {
  BButton& button = AddHelpButton(parent, std::move(name), placement, icon);
  auto& power = button.Object().Add<PowerButton>();
  power.button = button;
  auto* look = button.Object().Get<PaperButton>();

  Image& inactive = AddImage(button.Object(), "Inactive", Filling(), "kit/disc-flat", Look::LINE);
  inactive.catchesTouches = false;
  // Relies on AddRoundButton having added a PaperButton, whose icon gives the size, so that the
  // flat icon covers the normal one exactly.
  Vec2 glyph = look->icon->Place().Size();
  AddImage(inactive.Object(), "Icon", At(CENTER, {}, glyph), fmt::format("kit/icon-{}", icon), Look::INK_FAINT);
  power.inactive = inactive.Object();

  auto addBadge = [&](const char* badge) -> SceneObject& {
    return AddImage(button.Object(), badge, At(CENTER, {41, 38}, BADGE), "kit/badge").Object();
  };
  power.value = addBadge("Number");
  power.numberValue = AddLabel(*power.value, "Text", Filling(), "", Look::CAPTION);
  power.add = addBadge("More");
  AddImage(*power.add, "Icon", At(CENTER, {}, {28, 28}), "kit/icon-ad", Look::INK);
  power.powerIncreaseAnimation = AddTwinkling(button.Object());
  return power;
}
