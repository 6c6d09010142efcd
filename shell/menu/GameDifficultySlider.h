#pragma once

#include "BrenvikFramework/behaviours/Motions.h"
#include "engine/ui/Slider.h"
#include "foundation/Difficulty.h"
#include "shell/match/GameInfo.h"
#include "toolkit/look/PaperButton.h"

// A face that looks fiercer the harder the game is. Its parts move gradually from one expression to the next.
class DifficultyFace : public Graphic {
 public:
  // From 0 (friendly) to 1 (fierce).
  float fierceness = 0;

  void Draw(Painter& painter) const override;
};

// Selects easy, medium or hard. The handle follows the finger, and glides to the nearest of three stops when it is
// released. The last choice is remembered for each game.
class GameDifficultySlider : public Component {
 public:
  Ref<Slider> slider;
  // Makes the handle pulse. While the handle is pressed, it stays enlarged instead.
  Ref<Scala> sliderHandleScale;
  Ref<DifficultyFace> face;
  // For easy, medium and hard.
  std::array<Ref<Label>, 3> labels;
  // Shown in the colour of the difficulty.
  std::vector<Ref<Graphic>> imagesToColor;
  // Shown in a darker shade of the difficulty's colour.
  std::vector<Ref<Graphic>> imagesToColorBlack;
  Ref<PaperButton> playButton;

  Event<> onSliderChanged;

  void UpdateGameInfo(const GameInfo& gameInfo);
  Difficulty DifficultySelected() const { return selected; }
  enum class Shade { Plain, Dark };
  // `sliderValue` is between 0 (easy) and 1 (hard).
  static Color GetColorBySliderValue(float sliderValue, Shade shade = Shade::Plain);

  // Called by the slider.
  void OnSliderChanged(float sliderValue);
  void OnSliderPressed();
  void OnSliderReleased() { sliderIsPressed = false; }

  void OnFrame() override;
  // Closing the popup while a finger is on the handle also releases it.
  void OnDisable() override { sliderIsPressed = false; }

 private:
  void Show(float value);

  Difficulty selected = Difficulty::Medium;
  std::string difficultyKey;
  bool sliderIsPressed = false;
  // Whether the handle is pressed or still moving, so that the colours and the face must follow it.
  bool updateSliderAnimation = true;
};
