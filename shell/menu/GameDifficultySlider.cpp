/*
 * Turns the slider's position into a difficulty, stores it for each game, and draws the matching
 * face, colours and names. Input only changes the state and sets updateSliderAnimation; OnFrame()
 * then moves the handle and calls Show() until it rests on its stop. UpdateGameInfo() selects the
 * game whose choice is loaded and saved.
 */
#include "shell/menu/GameDifficultySlider.h"

#include "foundation/Enforce.h"
#include "foundation/Model.h"
#include "shell/menu/MainView.h"

namespace {

// The speed at which the handle glides to its stop, as a multiple of the remaining distance per second.
constexpr float GLIDE = 12;
constexpr float PRESSED_HANDLE = 1.08f;
constexpr float DARK = 0.8f;
// How far a label moves, in canvas units, while the handle moves from one end to the other.
constexpr float LABEL_WAY = 340;

Model Choices() { return Model("difficultySlider"); }

// Easy is at 0, medium at 0.5 and hard at 1.
float Stop(Difficulty difficulty) { return float(difficulty) / 2; }

// A mouth or a brow: the three points of its line, for each of three expressions. They are measured from the centre of
// a face that is 120 units wide, with y pointing down.
using Feature = std::array<std::array<Vec2, 3>, 3>;
constexpr Feature MOUTH{
    {{{{-23, 14}, {0, 38}, {23, 14}}}, {{{-20, 20}, {0, 26}, {20, 20}}}, {{{-19, 30}, {0, 15}, {19, 30}}}}};
// Only the left brow is given. Draw() mirrors it for the right one.
constexpr Feature BROW{{{{{-32, -30}, {-22, -31.5f}, {-12, -33}}},
                        {{{-32, -28}, {-22, -24}, {-12, -20}}},
                        {{{-32, -33}, {-22, -25.5f}, {-12, -18}}}}};
constexpr Vec2 EYE{20, -4};
constexpr float LINE_WIDTH = 7.5f, EYE_RADIUS = 7;

}  // namespace

void DifficultyFace::Draw(Painter& painter) const {
  Rect box = LocalBox();
  float scale = box.width / 120;
  Vec2 middle = box.Center();
  auto at = [&](Vec2 p) { return middle + Vec2{p.x, -p.y} * scale; };
  auto line = [&](const Feature& feature, float side) {
    // Chooses the two neighbouring expressions to mix. A fierceness of 0.75 gives from = 1 and t =
    // 0.5, halfway between the second and the third. At 1, `from` stays 1 and t becomes 1, so from
    // + 1 never exceeds the last index.
    int from = fierceness < 0.5f ? 0 : 1;
    float t = fierceness * 2 - float(from);
    std::array<Vec2, 3> p;
    for (int i = 0; i < 3; ++i) {
      p[i] = Lerp(feature[from][i], feature[from + 1][i], t);
      p[i].x *= side;
    }
    std::array<Vec2, 13> points;
    for (int i = 0; i < int(points.size()); ++i) {
      float way = float(i) / float(points.size() - 1);
      // A quadratic Bézier curve. The middle point only attracts the line: the friendly mouth has
      // y values of 14, 38 and 14, but its lowest point is at 26.
      points[i] = at(Lerp(Lerp(p[0], p[1], way), Lerp(p[1], p[2], way), way));
    }
    painter.DrawLine(points, LINE_WIDTH * scale, Look::INK);
  };
  line(MOUTH, 1);
  for (float side : {-1.f, 1.f}) {
    line(BROW, side);
    painter.FillCircle(at({EYE.x * side, EYE.y}), EYE_RADIUS * scale, Look::INK);
  }
}

Color GameDifficultySlider::GetColorBySliderValue(float value, Shade shade) {
  Color color =
      value < 0.5f ? Lerp(Look::EASY, Look::MEDIUM, value * 2) : Lerp(Look::MEDIUM, Look::HARD, value * 2 - 1);
  return shade == Shade::Dark ? color.Darker(DARK) : color;
}

void GameDifficultySlider::UpdateGameInfo(const GameInfo& gameInfo) {
  difficultyKey = "difficulty_" + gameInfo.id;
  // Without a stored choice, MainView decides, whose answer can depend on an A/B test.
  selected = Choices().TryGet<Difficulty>(difficultyKey).value_or(MainView::instance->GetDefaultDifficultySetting());
  // A stored number may be none of the three difficulties. It is reported and replaced by medium.
  if (selected != Difficulty::Easy && selected != Difficulty::Hard) {
    Enforce::Equal(selected, Difficulty::Medium);
    selected = Difficulty::Medium;
  }
  updateSliderAnimation = true;
}

void GameDifficultySlider::OnSliderPressed() { sliderIsPressed = updateSliderAnimation = true; }

void GameDifficultySlider::OnSliderChanged(float sliderValue) {
  updateSliderAnimation = true;
  selected = sliderValue < 0.33f ? Difficulty::Easy : sliderValue > 0.66f ? Difficulty::Hard : Difficulty::Medium;
  // No game has been set yet, so there is no key under which the choice could be saved.
  if (difficultyKey.empty()) {
    Log::Warning("OnSliderChanged - difficultyKey null/empty - should only happen once (on start of app!)");
  } else {
    Model model = Choices();
    model.Set(difficultyKey, selected);
    model.Save();
  }
  // Raised last, so that listeners already find the new difficulty in DifficultySelected().
  onSliderChanged.Raise();
}

// Releasing the handle needs no new request for an update, as the flag stays set while the handle
// is pressed.
void GameDifficultySlider::OnFrame() {
  sliderHandleScale->SetIsPlaying(!sliderIsPressed);
  if (sliderIsPressed) sliderHandleScale->Object().SetLocalScale(PRESSED_HANDLE);
  if (!updateSliderAnimation) return;
  float target = Stop(selected), value = slider->Value();
  if (!sliderIsPressed) {
    // At 60 frames per second the handle covers 12 / 60 = 0.2 of the remaining distance in each
    // frame. The clamp keeps it from overshooting after a frame longer than 1/12 second.
    value = Lerp(value, target, std::clamp(Clock::Get().UnscaledDeltaTime() * GLIDE, 0.f, 1.f));
    // The steps get ever smaller, so without this the glide would hardly ever end.
    if (std::abs(target - value) < 0.001f) value = target;
    slider->Show(value);
  }
  Show(value);
  updateSliderAnimation = sliderIsPressed || value != target;
}

void GameDifficultySlider::Show(float value) {
  Color color = GetColorBySliderValue(value);
  for (const Ref<Graphic>& graphic : imagesToColor) graphic->color = color;
  for (const Ref<Graphic>& graphic : imagesToColorBlack) graphic->color = GetColorBySliderValue(value, Shade::Dark);
  playButton->SetColor(color);
  face->fierceness = value;
  for (int i = 0; i < int(labels.size()); ++i) {
    float away = Stop(Difficulty(i)) - value;
    // A name is visible within a quarter of the track around its stop. At a value of 0.9, "hard"
    // is 0.1 away, which gives an opacity of 0.6 and an offset of 34 units.
    labels[i]->color = Look::INK.WithAlpha(std::clamp(1 - std::abs(away) * 4, 0.f, 1.f));
    labels[i]->Place().SetAnchoredPosition({away * LABEL_WAY, labels[i]->Place().AnchoredPosition().y});
  }
}
