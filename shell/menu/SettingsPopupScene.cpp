/*
 * Builds the settings popup from top to bottom: three sliders, a row for vibration, a row for ads
 * or privacy, then the links and the version. Helpers create the rows, and AddSettingsPopup binds
 * their events to the popup's methods and stores references to the controls in its fields. The
 * value labels start empty, so their text has to come from the popup. Positions are fixed numbers,
 * so a new or taller row means moving everything below it.
 */
#include <fmt/format.h>

#include "BrenvikFramework/StringaTradotta.h"
#include "foundation/BuildSettings.h"
#include "shell/menu/MenuTexts.h"
#include "shell/menu/SettingsPopupView.h"
#include "shell/popups/PopupTexts.h"
#include "shell/popups/TermsHyperlinkHandler.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PopupPanel.h"

namespace {

// The version line ends at 862 + 36 = 898, which leaves a margin of 44 at the bottom.
constexpr float HEIGHT = 942;
constexpr float CONTENT = 558;
// The positions of the rows, from the top of the panel.
constexpr float VOLUME = 126, QUALITY = 272, FRAME_RATE = 418;
// The row at ADS is used twice, for the toggle and for the privacy buttons.
constexpr float VIBRATION = 594, ADS = 686, ROW_HEIGHT = 60;
constexpr float LINKS = 810, VERSION = 862;

// The slider's own width is 558 - 70 = 488, the distance that the handle's centre can travel. With
// half a handle on each side, it looks as wide as the rows.
constexpr float TRACK = 558, TRACK_HEIGHT = 28, HANDLE = 70;
// The handle stays within the track.
constexpr float SLIDER = TRACK - HANDLE;

constexpr TextStyle NAME{
    .size = 30, .weight = FontWeight::Bold, .align = TextAlign::Left, .wraps = false, .smallest = 0.8f};
constexpr TextStyle VALUE{.size = 28, .align = TextAlign::Right};
constexpr TextStyle SMALL_BUTTON{.size = 28, .weight = FontWeight::Bold, .wraps = false, .smallest = 0.8f};
constexpr TextStyle LINK{.size = 26, .weight = FontWeight::Bold, .wraps = false, .smallest = 0.8f};
constexpr TextStyle SMALL_PRINT{.size = 24};

// Adds a row with an icon and a name on the left.
SceneObject& AddRow(SceneObject& panel, std::string name, float top, std::string_view icon,
                    const StringaTradotta& text) {
  SceneObject& row = AddElement(panel, std::move(name), InPanel(0, top, {CONTENT, ROW_HEIGHT}));
  AddImage(row, "Icon", At(LEFT, {26, 0}, {52, 52}), fmt::format("kit/icon-{}", icon), Look::INK);
  AddLabel(row, "Name", Filling({.left = 72, .right = 112}), text.GetStringaTradotta(), NAME);
  return row;
}

// Refers to components that belong to the scene, so it can be returned and dropped freely.
struct SliderRow {
  Slider& slider;
  Label& value;
};
// Slider rows are 146 apart. The slider starts 50 below the top of its row and is 92 high, so it
// ends at 142, just before the next row.
SliderRow AddSliderRow(SceneObject& panel, std::string name, float top, std::string_view icon,
                       const StringaTradotta& text) {
  // The name is copied, not moved, because it is needed again for the slider's object.
  SceneObject& row = AddRow(panel, name, top, icon, text);
  Label& value = AddLabel(row, "Value", At(RIGHT, {-70, 0}, {140, 40}), "", VALUE, Look::INK_SOFT);

  SceneObject& object = AddElement(panel, name + "Slider", InPanel(0, top + 50, {SLIDER, 92}));
  auto& slider = object.Add<Slider>();
  // Negative borders reach outwards: the touch area and the track extend 35 beyond the slider at
  // both ends, so the handle can be grabbed even at 0 and 1.
  Borders caps{.left = -HANDLE / 2, .right = -HANDLE / 2};
  AddElement(object, "Touch", Filling(caps)).Add<TouchArea>();
  SceneObject& track = AddElement(object, "Track", Across(0.5f, 0, TRACK_HEIGHT));
  AddImage(track, "Ground", Filling(caps), "kit/slider-track", Look::LINE).catchesTouches = false;
  // The filled part ends behind the centre of the handle.
  SceneObject& range = AddElement(track, "Range", Filling());
  // Only the left end is extended. The right end stays without a cap, since the handle covers it.
  Image& filled = AddImage(range, "Filled", Filling({.left = -HANDLE / 2}), "kit/slider-track", Look::SELECTED);
  filled.catchesTouches = false;
  // The images let touches through to the touch area, which is much higher than the track and
  // easier to hit.
  Image& handle = AddImage(object, "Handle", At(LEFT, {}, {}), "kit/slider-handle", Look::SELECTED);
  handle.catchesTouches = false;
  slider.filled = filled.Place();
  slider.handle = handle.Place();
  return {slider, value};
}

void AddLine(SceneObject& panel, float top) { AddBox(panel, "Line", InPanel(0, top, {CONTENT, 4}), Look::LINE); }

}  // namespace

void AddSettingsPopup(SceneObject& canvas) {
  auto [object, panel] = AddPopupPanel(canvas, "Settings", HEIGHT);
  auto& popup = object.Add<SettingsPopupView>();
  AddLabel(panel, "Title", InPanel(0, 40, {500, 64}), MenuTexts::SETTINGS_TITLE.GetStringaTradotta(), Look::TITLE);

  SliderRow volume = AddSliderRow(panel, "Volume", VOLUME, "speaker", MenuTexts::VOLUME_NAME);
  volume.slider.onChanged.Bind(&popup, &SettingsPopupView::OnVolumeUpdate);
  popup.volumeSlider = volume.slider;
  popup.volumeText = volume.value;
  SliderRow quality = AddSliderRow(panel, "Quality", QUALITY, "resolution", MenuTexts::QUALITY_NAME);
  quality.slider.onChanged.Bind(&popup, &SettingsPopupView::OnResolutionUpdated);
  popup.renderSlider = quality.slider;
  popup.renderText = quality.value;
  SliderRow frameRate = AddSliderRow(panel, "FrameRate", FRAME_RATE, "frame-rate", MenuTexts::FRAME_RATE_NAME);
  frameRate.slider.onChanged.Bind(&popup, &SettingsPopupView::OnMaximumFPSUpdated);
  popup.fpsSlider = frameRate.slider;
  popup.fpsText = frameRate.value;

  // The line lies at 565, between the end of the last slider at 560 and the vibration row at 594.
  AddLine(panel, VIBRATION - 29);
  SceneObject& haptics = AddRow(panel, "Vibration", VIBRATION, "vibration", MenuTexts::VIBRATION_NAME);
  popup.hapticsToggle = AddToggleButton(haptics, "VibrationToggle", At(RIGHT, {-52, 0}, {}));
  SceneObject& ads = AddRow(panel, "TargetedAds", ADS, "shield", MenuTexts::TARGETED_ADS);
  popup.targetedAdsWrapper = ads;
  popup.targetedAdsToggle = AddToggleButton(ads, "TargetedAdsToggle", At(RIGHT, {-52, 0}, {}));
  // Lies exactly over the row for targeted ads, so only one of the two may be active at a time.
  // The popup gets both wrappers to switch them.
  SceneObject& privacy = AddRow(panel, "PrivacyOptions", ADS, "document", MenuTexts::PRIVACY_OPTIONS);
  popup.umpButtonWrapper = privacy;
  BButton& open = AddPaperButton(privacy, "OpenPrivacyOptions", At(RIGHT, {-75, 0}, {150, 66}),
                                 MenuTexts::OPEN.GetStringaTradotta(), Look::SAND);
  // Replaces the button's usual style with a smaller one that stays on one line.
  open.Object().Get<PaperButton>()->label->SetStyle(SMALL_BUTTON);
  open.callback.onTap.Bind(&popup, &SettingsPopupView::ChangePrivacyOptions);
  // Its right edge is 204 - 33 = 171 from the row's right end, which leaves a gap of 21 to the
  // button that opens the options. It has its own field in the popup, so it can be hidden
  // separately.
  BButton& reset = AddRoundButton(privacy, "ResetConsent", At(RIGHT, {-204, 0}, {66, 66}), "undo", Look::SAND);
  reset.callback.onTap.Bind(&popup, &SettingsPopupView::ResetConsent);
  popup.resetConsentButton = reset.Object();

  AddLine(panel, ADS + ROW_HEIGHT + 39);
  // The ids t and p are the same in each language; only the words between the tags are translated.
  std::string links = fmt::format("<link=t>{}</link>    <link=p>{}</link>", PopupTexts::TERMS.GetStringaTradotta(),
                                  PopupTexts::PRIVACY_POLICY.GetStringaTradotta());
  Label& terms = AddLabel(panel, "Links", InPanel(0, LINKS, {CONTENT, 50}), links, LINK);
  // The label has to catch touches itself for its links to work. The margin makes the small text
  // easier to hit.
  terms.catchesTouches = true;
  terms.touchMargin = 10;
  terms.Object().Add<TermsHyperlinkHandler>();
  AddLabel(panel, "Version", InPanel(0, VERSION, {CONTENT, 36}), fmt::format("Vellumo {}", BuildSettings::APP_VERSION),
           SMALL_PRINT, Look::INK_SOFT);
  AddCloseButton(panel, popup);
}
