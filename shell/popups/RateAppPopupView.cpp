/*
 * Builds a popup with five stars and carries out the player's answer. AddRateAppPopup binds each
 * star's button to StarPressed with its number, and that starts AnswerCo, which moves the lit
 * stars from the initial three to the answer, waits, and ends in DislikePressed, Close or
 * YesPressed. The flag `pressed` lets one answer through per opening, until Reset clears it. The
 * lit images are found by name, so the names given while building and those in GetFullStar must
 * agree.
 */
#include "shell/popups/RateAppPopupView.h"

#include <fmt/format.h>

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "foundation/ApplicationUtil.h"
#include "foundation/BuildSettings.h"
#include "foundation/RateApp.h"
#include "services/ads/AdMobInterstitial.h"
#include "shell/popups/PopupTexts.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PopupPanel.h"

namespace {

constexpr float RATE_HEIGHT = 800;
// Leaves 12 between two stars, and the whole row is 4 * 108 + 96 = 528 wide.
constexpr float STAR = 96, STAR_DISTANCE = 108;
constexpr float PULSE = 1.5f;
// The notes of a pentatonic scale.
constexpr std::array STAR_PITCHES{1.f, 9 / 8.f, 5 / 4.f, 3 / 2.f, 5 / 3.f};
constexpr Color LIT = Hex(0xF2A91E);

}  // namespace

void RateAppPopupView::Open() {
  Reset();
  TalquinPopupView::Open();
  // There are no ads between games until this question was asked once.
  AdMobInterstitial::loadingBlocked = false;
}

// Lights stars 1 to 3 and puts out 4 and 5. AnswerCo counts from this state, so its loops, which
// start at 3 and 4, must change together with it.
void RateAppPopupView::Reset() {
  pressed = false;
  for (int number = 1; number <= 5; ++number) number <= 3 ? ShowStar(number) : HideStar(number);
}

void RateAppPopupView::StarPressed(int number) {
  // The exchange sets the flag and returns its old value, so a second tap stops here. isOpen()
  // comes first, so that a tap on a closed popup doesn't use up the answer.
  if (!isOpen() || std::exchange(pressed, true)) return;
  Start(AnswerCo(number));
}

// At most one of the two loops runs, and for three stars neither does. With the default delays,
// answer 1 puts out stars 3 and 2, pulses star 1 and ends after 0.25 + 0.25 + 0.6 = 1.1 seconds.
// Answer 5 lights stars 4 and 5 and ends after 0.25 + 0.6 = 0.85 seconds.
Routine RateAppPopupView::AnswerCo(int number) {
  if (number < 1 || number > 5) throw std::invalid_argument(fmt::format("Invalid star number: {}", number));
  // Three stars are lit at first. Those above the answer go out one by one, or the missing ones light up.
  for (int star = 3; star > number; --star) {
    HideStar(star);
    co_await Seconds(starDelay);
  }
  for (int star = 4; star <= number; ++star) {
    ShowStar(star);
    // No wait after the last star, because closeDelay follows directly.
    if (star < number) co_await Seconds(starDelay);
  }
  // Stars 1 to 3 were lit before the tap, so the chosen one needs a movement of its own. Stars 4
  // and 5 already move as they appear.
  if (number <= 3) PulseStar(number);
  co_await Seconds(closeDelay);

  if (number <= 3) {
    DislikePressed();
  } else if (number == 4) {
    // Four stars set neither `rated` nor `disliked`, so this answer isn't saved.
    Close();
  } else {
    YesPressed();
  }
}

void RateAppPopupView::LaterPressed() {
  // If there is an answer already, that will close the popup.
  if (isOpen() && !pressed) Close();
}

void RateAppPopupView::YesPressed() {
  // Saved before the store is asked for a review, and also in builds without a store.
  RateApp::instance().rated = true;
  RateApp::instance().Save();
  Close();
  if (BuildSettings::HAS_STORE) ApplicationUtil::RequestStoreReview();
}

void RateAppPopupView::DislikePressed() {
  RateApp::instance().disliked = true;
  RateApp::instance().Save();
  Close();
}

void RateAppPopupView::ShowStar(int number) {
  SceneObject& star = GetFullStar(number);
  BrenvikTween::Scala(star, 1, starAppearDuration)->SetCurvaAnimazione(starAppearAnimationCurve);
  BrenvikTween::Alpha(star, 1, starAppearDuration)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
}

void RateAppPopupView::HideStar(int number) {
  SceneObject& star = GetFullStar(number);
  BrenvikTween::Scala(star, 0, starDisappearDuration)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
  BrenvikTween::Alpha(star, 0, starDisappearDuration)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut);
}

void RateAppPopupView::PulseStar(int number) {
  BrenvikTween::Scala(GetFullStar(number), PULSE, starAppearDuration)->SetCurvaAnimazione(TipoCurvaAnimazione::Pulse);
}

// Takes numbers from 1 to 5; at() throws for others. The result of Find is used unchecked, so each
// star needs a child with exactly this name.
SceneObject& RateAppPopupView::GetFullStar(int number) const {
  return *stars.at(number - 1)->Find(fmt::format("Star{}_Full", number));
}

void AddRateAppPopup(SceneObject& canvas) {
  auto [object, panel] = AddPopupPanel(canvas, "RateApp", RATE_HEIGHT, Overlay::Comes::Unasked);
  auto& popup = object.Add<RateAppPopupView>();
  popup.starAppearAnimationCurve = Look::Back();
  AddPopupHead(panel, PopupHead::High, Hex(0xA3AFF4));
  AddImage(panel, "Picture", InPanel(0, 6, {400, 300}), "kit/pic-rating");
  AddLabel(panel, "Title", InPanel(0, 365, {558, 56}), PopupTexts::QUESTION.GetStringaTradotta(), Look::LARGE_BUTTON);
  AddLabel(panel, "Text", InPanel(0, 436, {558, 40}), PopupTexts::TAP_THE_STARS.GetStringaTradotta(), Look::BODY,
           Look::INK_SOFT);
  for (int i = 0; i < 5; ++i) {
    std::string name = fmt::format("Star{}", i + 1);
    // Star 3 is in the middle: i = 0 gives -216, i = 2 gives 0 and i = 4 gives 216.
    Placement place = InPanel(float(i - 2) * STAR_DISTANCE, 512, {STAR, STAR});
    SceneObject& star = AddImage(panel, name, place, "kit/icon-star", Look::LINE).Object();
    // The lit star covers the pale one, whose object has the button, so it must let touches
    // through.
    AddImage(star, name + "_Full", Filling(), "kit/icon-star", LIT).catchesTouches = false;
    auto& button = star.Add<BButton>();
    button.sound.onTap = {.sound = {FindClip("sounds/star")}, .pitch = STAR_PITCHES[i]};
    // Star numbers start at 1, but the indices of `stars` and STAR_PITCHES at 0.
    button.callback.onTap.Bind(&popup, &RateAppPopupView::StarPressed, i + 1);
    popup.stars[i] = star;
  }
  BButton& later =
      AddPaperButton(panel, "Later", InPanel(0, 662, {322, 88}), PopupTexts::LATER.GetStringaTradotta(), Look::SAND);
  later.callback.onTap.Bind(&popup, &RateAppPopupView::LaterPressed);
}
