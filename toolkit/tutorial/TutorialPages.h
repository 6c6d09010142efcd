#pragma once

#include <vector>

#include "BrenvikFramework/StringaTradotta.h"
#include "toolkit/look/PaperStrip.h"

// The pages of a game's tutorial. Each one repeats a small scene above a sentence, with the game's own pieces and a
// hand that moves them.
//
//   void BuildTutorial(SceneObject& tutorial) {
//     SceneObject& stage = AddTutorialPage(tutorial, MOVE_A_PIECE, 3);
//     Act(AddImage(stage, "Pawn", At(CENTER, {0, -50}, {}), "art/chess/pawn")).Move(1, {0, 50});
//     AddHand(stage, {0, -50}).Tap(0.6f);
//   }

// In canvas units. Places on the stage are relative to its middle.
constexpr Vec2 TUTORIAL_STAGE{558, 380};
// The stage with the sentence below.
constexpr Vec2 TUTORIAL_PAGE{558, 492};

// Animates an object of a scene. Its steps are added once, in order, each with its time in seconds since the beginning
// of the scene. Until the first step, the object keeps its original state.
class Actor : public Component {
 public:
  Actor& Move(float at, Vec2 to, float seconds = 0.3f) { return Add(place, at, to, seconds); }
  Actor& Scale(float at, float to, float seconds = 0.2f) { return Add(size, at, {to, to}, seconds); }
  Actor& Fade(float at, float to, float seconds = 0.2f) { return Add(opacity, at, {to, to}, seconds); }
  // The object is invisible before, and appears with a little bounce.
  Actor& Appear(float at);
  // For the hand: Tap presses it down for a moment, and Drag keeps it down while it moves to another place.
  Actor& Tap(float at);
  Actor& Drag(float at, Vec2 to, float seconds = 0.4f);
  // For the hand: lays a strip from its first point to its last. Returns the time at which it gets there.
  float Lay(float at, PaperStrip& strip, float secondsPerStep = 0.3f);

  // Shows the object as it is at the given time of the scene.
  void Show(float time);

  void OnAttached() override;

 private:
  struct Step {
    float at, seconds;
    Vec2 to;
  };
  struct Track {
    Vec2 start;
    std::vector<Step> steps{};

    Vec2 At(float time) const;
  };
  Actor& Add(Track& track, float at, Vec2 to, float seconds);

  Track place{{}}, size{{1, 1}}, opacity{{1, 1}}, laid{{}};
};

// Adds a page, and returns its stage. `seconds` is the length of its scene.
SceneObject& AddTutorialPage(SceneObject& tutorial, const StringaTradotta& text, float seconds);
Actor& Act(SceneObject& object);
inline Actor& Act(const Component& component) { return Act(component.Object()); }
// Adds a hand with the tip of its finger at a place. Everything that is added to the stage later lies over it.
Actor& AddHand(SceneObject& stage, Vec2 tip);
