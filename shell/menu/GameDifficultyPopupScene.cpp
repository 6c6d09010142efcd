/*
 * Builds the popup in which a player sets a game's difficulty and starts it. The slider's events
 * go to GameDifficultySlider, which recolours the parts registered here and then tells the popup
 * that the difficulty has changed. Title, description and picture are only filled in by
 * GameDifficultyPopupView::UpdateGameInfo().
 */
#include "shell/match/DifficultyName.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/menu/MenuTexts.h"
#include "toolkit/look/PopupPanel.h"

namespace {

constexpr float HEIGHT = 1042;
constexpr float PICTURE = 272;
constexpr float TRACK = 510;
constexpr float FACE_THICKNESS = 6;
constexpr float SMALLEST_HANDLE = 0.96f, LARGEST_HANDLE = 1.04f, PULSE_SECONDS = 1.4f;

// Creates the slider, the face and the three names, and connects them. The caller still has to set
// `playButton`, which GameDifficultySlider::Show() colours too.
GameDifficultySlider& AddDifficultySlider(SceneObject& panel) {
  SceneObject& object = AddElement(panel, "Difficulty", InPanel(0, 744, {TRACK, 92}));
  object.Add<TouchArea>().touchMargin = 16;
  auto& difficulty = object.Add<GameDifficultySlider>();
  auto& slider = object.Add<Slider>();
  // The stops are at 0, 0.5 and 1, so one step leads from one stop to the next.
  slider.keyStep = 0.5f;
  difficulty.slider = slider;

  AddImage(object, "Ground", Across(0.5f, 0, 28), "kit/slider-track", Look::LINE);
  // The handle's centre can reach the ends of the track.
  SceneObject& track = AddElement(object, "Track", Across(0.5f, 0, 28));
  Image& filled = AddImage(track, "Filled", Filling(), "kit/slider-track");
  slider.filled = filled.Place();
  for (float stop : {-1.f, 0.f, 1.f}) {
    // The outer dots are 510 / 2 - 14 = 241 units from the centre. The 14 is half the track's
    // height, which keeps them inside its ends.
    AddImage(object, "Stop", At(CENTER, {stop * (TRACK / 2 - 14), 0}, {12, 12}), "kit/dot", Look::CARD);
  }
  Image& handle = AddImage(object, "Handle", At(LEFT, {}, {}), "kit/slider-handle");
  slider.handle = handle.Place();
  // The pulse begins at this size and grows towards LARGEST_HANDLE.
  handle.Object().SetLocalScale(SMALLEST_HANDLE);
  auto& pulse = handle.Object().Add<Scala>();
  pulse.scalaFinale = Vec3{1, 1, 1} * LARGEST_HANDLE;
  pulse.velocita = 1 / PULSE_SECONDS;
  difficulty.sliderHandleScale = pulse;

  // The same disc as the face's ground, but 6 units further along and in a darker shade, which
  // gives the face a visible edge.
  Image& faceSide = AddImage(panel, "FaceSide", InPanel(0, 556 + FACE_THICKNESS, {125, 125}), "kit/disc-flat");
  Image& faceGround = AddImage(panel, "Face", InPanel(0, 556, {125, 125}), "kit/disc-flat");
  difficulty.face = AddElement(faceGround.Object(), "Expression", Filling()).Add<DifficultyFace>();
  difficulty.imagesToColor = {filled, handle, faceGround};
  difficulty.imagesToColorBlack = {faceSide};
  for (int i = 0; i < 3; ++i) {
    // All three names start in the same place. GameDifficultySlider::Show() moves them apart and
    // fades out those that are not selected. It takes the index as the difficulty, so the order
    // must be that of the enum.
    difficulty.labels[i] =
        AddLabel(panel, "Name", InPanel(0, 698, {400, 50}), DifficultyName(Difficulty(i)), Look::HEADING);
  }
  slider.onPressed.Bind(&difficulty, &GameDifficultySlider::OnSliderPressed);
  slider.onReleased.Bind(&difficulty, &GameDifficultySlider::OnSliderReleased);
  slider.onChanged.Bind(&difficulty, &GameDifficultySlider::OnSliderChanged);
  return difficulty;
}

}  // namespace

void AddGameDifficultyPopup(SceneObject& canvas) {
  auto [object, panel] = AddPopupPanel(canvas, "GameDifficulty", HEIGHT);
  auto& popup = object.Add<GameDifficultyPopupView>();
  popup.gameGraphicMask = AddPopupHead(panel, PopupHead::High, Look::SUN);
  popup.gameIcon = AddImage(panel, "Picture", InPanel(0, 12, {PICTURE, PICTURE}), "icons/chess");
  popup.gameTitle = AddLabel(panel, "Title", InPanel(0, 362, {558, 64}), "", Look::TITLE);
  // Has room for two lines, or for three with smaller letters.
  TextStyle description = Look::BODY;
  description.anchor = TextAnchor::Top;
  popup.gameDescription = AddLabel(panel, "Description", InPanel(0, 434, {540, 106}), "", description, Look::INK_SOFT);

  auto& slider = AddDifficultySlider(panel);
  popup.difficultySlider = slider;
  // Lets the statistics button follow the difficulty, as a game can have statistics for one
  // difficulty and none for another.
  slider.onSliderChanged.Bind(&popup, &GameDifficultyPopupView::OnDifficultyChanged);

  BButton& play = AddPaperButton(panel, "Play", InPanel(0, 884, {382, 104}), MenuTexts::PLAY.GetStringaTradotta());
  play.lockButtonAfterInteraction = true;
  play.callback.onTap.Bind(&popup, &GameDifficultyPopupView::OnPlayButtonClicked);
  // The slider colours this button like the handle. It must be set before the slider's first
  // frame, as Show() uses it without a check.
  slider.playButton = *play.Object().Get<PaperButton>();

  popup.statisticsButton = AddRoundButton(panel, "Statistics", InPanel(-253, 890, {92, 92}), "statistics", Look::SAND);
  popup.statisticsButton->callback.onTap.Bind(&popup, &GameDifficultyPopupView::OnStatisticsButtonClicked);
  popup.helpButton = AddRoundButton(panel, "Help", InPanel(253, 890, {92, 92}), "help", Look::SAND);
  popup.helpButton->callback.onTap.Bind(&popup, &GameDifficultyPopupView::OnHelpButtonClicked);
  AddCloseButton(panel, popup);
}
