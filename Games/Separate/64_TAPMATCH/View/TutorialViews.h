#pragma once

#include "Games/Separate/64_TAPMATCH/View/PowerView.h"

namespace TapMatch {

constexpr const char* SPEECH_BUBBLE_APPEAR = "TutorialSpeechBubbleAppear";
constexpr const char* SPEECH_BUBBLE_DISAPPEAR = "TutorialSpeechBubbleDisappear";

// Dims the game, says one sentence and points at what to tap. Objects that are lifted to the tutorials' sorting layer
// stay bright and can be touched.
class TutorialStepView : public Component {
 public:
  // The animator of the speech bubble.
  Ref<Animator> animator;
  Ref<SceneObject> pointerHolder;

  Routine FadeInCo();
  Routine FadeOutCo();
  void PointTo(Vec3 position);
  void Hide();
  // Leaves the game without asking for confirmation, as the question would appear below the step.
  void LeaveGame();
};

class TutorialView;

// Lets one tutorial at a time guide the player.
class TutorialsView : public Component {
 public:
  // Refused while another one is active.
  void RequestActivation(TutorialView& tutorialView);
  void Deactivate(const TutorialView& tutorialView);
  // Called when the level has gone.
  void Cancel();

 private:
  Ref<TutorialView> currentTutorialView;
};

// Guides the player through the first moves of one level, each time that level is played.
class TutorialView : public Component {
 public:
  Ref<TutorialsView> owner;
  Ref<LevelView> levelView;
  Ref<TutorialStepView> step;
  int levelNumber = 0;

  void OnBeforePlay();
  virtual void Activate() { Start(ActivateCo()); }
  virtual void Cancel();

 protected:
  virtual Routine OnPlayCo() = 0;

 private:
  bool ShouldRequestActivation() const { return levelView->level->number == levelNumber; }
  Routine ActivateCo();
};

// Points at three equal tiles, one after the other; no others can be tapped.
class SolveTriplesTutorialView : public TutorialView {
 public:
  // Waits until the level can be played.
  void Activate() override;

 protected:
  Routine OnPlayCo() override;
};

// Waits for the first tile in the tray, then has the player press a power's button.
class PowerTutorialView : public TutorialView {
 public:
  Ref<PowerView> powerView;

  void Cancel() override;

 protected:
  Routine OnPlayCo() override;
};

}  // namespace TapMatch
