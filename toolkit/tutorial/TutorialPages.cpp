/*
 * Plays tutorial pages as looping scenes. The building methods of Actor only append timed steps to
 * tracks. The state that AddTutorialPage registers turns the animator's progress into seconds, and
 * ShowPage passes them to the actors of its page. Each track is computed from its start every
 * time, so no position depends on the frame before.
 */
#include "toolkit/tutorial/TutorialPages.h"

#include <fmt/format.h>

#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"
#include "toolkit/scene/Animator.h"

namespace {

constexpr float PRESSED = 0.88f;
constexpr float PRESS_SECONDS = 0.12f;

// Shows one page at a moment of its scene, and hides the others.
void ShowPage(SceneObject& tutorial, int page, float time) {
  for (int i = 0; i < tutorial.ChildCount(); ++i) tutorial.Child(i).SetActive(i == page);
  for (Actor* actor : tutorial.Child(page).GetAllInChildren<Actor>(Search::All)) actor->Show(time);
}

}  // namespace

// Read once, so the object must be at its first place before Act is called on it.
void Actor::OnAttached() { place.start = PlaceOf(Object()).GetPlacement().position; }

Actor& Actor::Add(Track& track, float at, Vec2 to, float seconds) {
  track.steps.push_back({at, seconds, to});
  return *this;
}

// The steps of length 0 hide it from the beginning. With `at` = 1 it grows from 0.6 to 1.12 until
// 1.14, and settles at 1 by 1.26.
Actor& Actor::Appear(float at) {
  return Fade(0, 0, 0).Scale(0, 0.6f, 0).Fade(at, 1, 0.1f).Scale(at, 1.12f, 0.14f).Scale(at + 0.14f, 1, 0.12f);
}

Actor& Actor::Tap(float at) { return Scale(at, PRESSED, PRESS_SECONDS).Scale(at + 0.2f, 1, PRESS_SECONDS); }

Actor& Actor::Drag(float at, Vec2 to, float seconds) {
  return Scale(at, PRESSED, PRESS_SECONDS).Move(at + 0.2f, to, seconds).Scale(at + 0.3f + seconds, 1, PRESS_SECONDS);
}

float Actor::Lay(float at, PaperStrip& strip, float secondsPerStep) {
  const std::vector<Vec2>& points = strip.Points();
  Actor& line = Act(strip);
  // The hand sets off 0.45 s early, arrives after 0.3 s and is pressed down exactly at `at`. The
  // strip needs at least one point.
  Move(at - 0.45f, points[0]).Scale(at - PRESS_SECONDS, PRESSED, PRESS_SECONDS);
  for (std::size_t i = 1; i < points.size(); ++i, at += secondsPerStep) {
    Move(at, points[i], secondsPerStep);
    // Hand and strip share their times. With four points, `at` = 1 and 0.3 s per step, `laid`
    // reaches 3 at 1.9, which is returned.
    line.Add(line.laid, at, {float(i), 0}, secondsPerStep);
  }
  Scale(at + 0.1f, 1, PRESS_SECONDS);
  return at;
}

Vec2 Actor::Track::At(float time) const {
  Vec2 value = start;
  for (const Step& step : steps) {
    // Relies on steps in order of time: whatever follows the first step that hasn't begun is
    // ignored.
    if (time < step.at) break;
    float part = step.seconds > 0 ? std::min((time - step.at) / step.seconds, 1.f) : 1;
    value = Lerp(value, step.to, Look::InOut().Evaluate(part));
  }
  return value;
}

void Actor::Show(float time) {
  // Tracks without steps are skipped, so they leave the object as the scene made it.
  if (!place.steps.empty()) PlaceOf(Object()).SetAnchoredPosition(place.At(time));
  if (!size.steps.empty()) Object().SetLocalScale(size.At(time).x);
  if (!opacity.steps.empty()) Object().GetOrAdd<CanvasGroup>().opacity = opacity.At(time).x;
  if (!laid.steps.empty()) Object().Get<PaperStrip>()->Show(laid.At(time).x);
}

SceneObject& AddTutorialPage(SceneObject& tutorial, const StringaTradotta& text, float seconds) {
  // Also the index by which ShowPage finds the page, so `tutorial` may have no children but pages.
  int number = tutorial.ChildCount();
  SceneObject& page = AddElement(tutorial, fmt::format("Page{}", number + 1), At(CENTER, {}, TUTORIAL_PAGE));
  SceneObject& stage = AddElement(page, "Stage", At(TOP, {0, -TUTORIAL_STAGE.y / 2}, TUTORIAL_STAGE));
  stage.Add<Mask>();
  float textHeight = TUTORIAL_PAGE.y - TUTORIAL_STAGE.y - 16;
  AddLabel(page, "Text", At(BOTTOM, {0, textHeight / 2}, {TUTORIAL_PAGE.x, textHeight}), text.GetStringaTradotta(),
           {.size = 32, .lineHeight = 44, .smallest = 0.85f}, Look::INK);
  page.SetActive(number == 0);

  tutorial.GetOrAdd<Animator>().AddState(
      "Base Layer", fmt::format("Step{}", number + 1),
      {.seconds = seconds,
       .apply = [number, seconds](SceneObject& pages, float part) { ShowPage(pages, number, part * seconds); },
       .loops = true});
  return stage;
}

Actor& Act(SceneObject& object) { return object.GetOrAdd<Actor>(); }

Actor& AddHand(SceneObject& stage, Vec2 tip) {
  Image& hand = AddImage(stage, "Hand", {.pivot = {0.36f, 0.96f}, .position = tip}, "kit/finger-up");
  hand.Object().SetLocalAngle(14);
  return Act(hand);
}
