#pragma once

#include "BrenvikFramework/behaviours/Motions.h"
#include "engine/ui/Slider.h"
#include "foundation/Difficulty.h"
#include "shell/match/GameInfo.h"
#include "toolkit/look/PaperButton.h"

// A face that looks the fiercer the harder the game: its parts move from one expression to the next.
class DifficultyFace : public Graphic {
 public:
  // From 0, friendly, to 1.
  float fierceness = 0;

  void Draw(Painter& painter) const override;
};

// Easy, medium or hard: a handle that follows the finger and glides to the nearest of three stops when it is let go.
// Remembers the last choice for each game.
class GameDifficultySlider : public Component {
 public:
  Ref<Slider> slider;
  // Of the handle, which swells and stays so while it is pressed.
  Ref<Scala> sliderHandleScale;
  Ref<DifficultyFace> face;
  // For easy, medium and hard.
  std::array<Ref<Label>, 3> labels;
  // Take the colour of the difficulty.
  std::vector<Ref<Graphic>> imagesToColor;
  // Take a darker shade of it.
  std::vector<Ref<Graphic>> imagesToColorBlack;
  Ref<PaperButton> playButton;

  Event<> onSliderChanged;

  void UpdateGameInfo(const GameInfo& gameInfo);
  Difficulty DifficultySelected() const { return selected; }
  enum class Shade { Plain, Dark };
  // From 0, easy, to 1.
  static Color GetColorBySliderValue(float sliderValue, Shade shade = Shade::Plain);

  // Heard from the slider.
  void OnSliderChanged(float sliderValue);
  void OnSliderPressed();
  void OnSliderReleased() { sliderIsPressed = false; }

  void OnFrame() override;
  // Who closes the popup with a finger on the handle has let it go, too.
  void OnDisable() override { sliderIsPressed = false; }

 private:
  void Show(float value);

  Difficulty selected = Difficulty::Medium;
  std::string difficultyKey;
  bool sliderIsPressed = false;
  // The look does not follow the value yet.
  bool updateSliderAnimation = true;
};
