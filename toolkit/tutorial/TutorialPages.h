#pragma once

#include <vector>

#include "BrenvikFramework/StringaTradotta.h"
#include "toolkit/look/PaperStrip.h"

// The pages of a game's tutorial. On each one the game's own pieces, and a hand that moves them, play a small scene
// again and again above a sentence.
//
//   Templates::Register("Tutorial/Chess", [](SceneObject& tutorial) {
//     SceneObject& stage = AddTutorialPage(tutorial, MOVE_A_PIECE, 3);
//     Act(AddImage(stage, "Pawn", At(CENTER, {0, -50}, {}), "art/chess/pawn")).Move(1, {0, 50});
//     AddHand(stage, {0, -50}).Tap(0.6f);
//   });

// In canvas units; places on the stage count from its middle.
constexpr Vec2 TUTORIAL_STAGE{558, 380};
// The stage with the sentence below.
constexpr Vec2 TUTORIAL_PAGE{558, 492};

// Plays its part in a scene: steps that are written down once, in their order, each with the seconds from the scene's
// beginning. What an object is at first is what it is until its first step.
class Actor : public Component {
 public:
  Actor& Move(float at, Vec2 to, float seconds = 0.3f) { return Add(place, at, to, seconds); }
  Actor& Scale(float at, float to, float seconds = 0.2f) { return Add(size, at, {to, to}, seconds); }
  Actor& Fade(float at, float to, float seconds = 0.2f) { return Add(opacity, at, {to, to}, seconds); }
  // Is not there before, and comes with a little hop.
  Actor& Appear(float at);
  // For the hand: goes down for a moment; or stays down on its way to another place.
  Actor& Tap(float at);
  Actor& Drag(float at, Vec2 to, float seconds = 0.4f);
  // For the hand: lays a strip from its first point to its last, which it reaches at the moment that is returned.
  float Lay(float at, PaperStrip& strip, float secondsPerStep = 0.3f);

  // What it looks like at a moment of the scene.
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

// Gives the stage of a new page, whose scene lasts so many seconds.
SceneObject& AddTutorialPage(SceneObject& tutorial, const StringaTradotta& text, float seconds);
Actor& Act(SceneObject& object);
inline Actor& Act(const Component& component) { return Act(component.Object()); }
// A hand with the tip of its finger at a place. What is added to the stage later lies over it.
Actor& AddHand(SceneObject& stage, Vec2 tip);
