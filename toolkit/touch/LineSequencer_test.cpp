/*
 * Plays finger movements on a LineSequencer and compares the callbacks it makes and the line it
 * draws. A test changes the state of a finger through Input, then Frame runs the world and calls
 * CheckTouches once, and returns the callbacks as a short text. Movements made before the same
 * Frame count as one path, which is how quick fingers are imitated. Finger 1 does the dragging,
 * and other numbers stand for fingers that should not matter.
 */
#include "toolkit/touch/LineSequencer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Screen.h"

namespace {

struct Thing : Component {};

// Four things in a row, 200 canvas units apart. A finger touches a thing if it is within 50 units of it.
class LineSequencerTest : public testing::Test {
 protected:
  LineSequencerTest() {
    Clock::Get().DriveByHand(NEVER);
    Screen::Get().SetWindow({750, 1334}, {750, 1334}, 160);
    World::Get().AddSystem(Input::Get());
    World::Get().AddObject("camera").Add<Camera>();
    Canvas& canvas = AddCanvas(World::Get().AddObject("root"), "canvas");
    for (char name : std::string("ABCD")) {
      // A is at -300, B at -100, C at 100 and D at 300, so there are 100 units between the touch
      // areas of neighbours.
      Placement place = At(CENTER, {float(name - 'A') * 200 - 300, 0}, {100, 100});
      things.emplace_back(AddElement(canvas.Object(), std::string(1, name), place).Add<Thing>());
    }
    sequencer = canvas.Object().Add<LineSequencer<Thing>>();
    sequencer->canvas = canvas;
    sequencer->lineRenderer = AddElement(canvas.Object(), "line", At(CENTER, {}, {})).Add<Polyline>();
  }
  void TearDown() override {
    World::Get().RemoveSystem(Input::Get());
    Input::Get().Clear();
    World::Get().Clear();
  }

  // Returns the callbacks of this frame.
  std::string Frame() {
    // Must come before CheckTouches, as Input is a system of the world and takes in the new
    // touches here.
    World::Get().Frame();
    std::string log;
    auto center = [](Thing& thing) { return PlaceOf(thing.Object()).WorldCenter(); };
    // In the log, "+A" is a selection, "-A" a deselection while dragging and "*A" one at the end
    // of the touch. "end2" is the end with two objects still in the chain, and "cut3" a jump back
    // that removed three.
    sequencer->CheckTouches(
        things, maxSelected,
        {.isTouching = [&](Thing& t, Vec2 point, float unit) { return (center(t).XY() - point).Length() < 50 * unit; },
         .onSelected = [&](Thing& t) { log += "+" + t.Object().name; },
         .onDeselected = [&](Thing& t, bool end) { log += (end ? "*" : "-") + t.Object().name; },
         .getCenterPos = center,
         .onTouchEnded = [&] { log += "end" + std::to_string(sequencer->selectedObjs.size()); },
         .onDeselectedMultiple = [&](const auto& all, bool) { log += "cut" + std::to_string(all.size()); }});
    return log;
  }
  // Counts from the middle of the window. Pixels, canvas units and world units are equally large
  // here, so Pixel(-300) lies on A.
  static Vec2 Pixel(float x, float y = 0) { return {375 + x, 667 + y}; }
  std::string Press(Vec2 pixel) {
    Input::Get().Press(1, pixel);
    return Frame();
  }
  std::string Move(Vec2 pixel) {
    Input::Get().Move(1, pixel);
    return Frame();
  }
  std::string Release(Vec2 pixel) {
    Input::Get().Release(1, pixel);
    return Frame();
  }
  std::vector<Vec2> Line() const {
    std::vector<Vec2> rounded;
    // The way from pixels to the world leaves small errors, which would break exact comparisons.
    for (Vec2 p : sequencer->lineRenderer->points) rounded.push_back({std::round(p.x), std::round(p.y)});
    return rounded;
  }

  std::vector<Ref<Thing>> things;
  Ref<LineSequencer<Thing>> sequencer;
  int maxSelected = 999;
};

using testing::ElementsAre;

}  // namespace

TEST_F(LineSequencerTest, DraggingForthAndBack) {
  EXPECT_EQ(Press(Pixel(-300)), "+A");
  EXPECT_EQ(Move(Pixel(-200, 60)), "");
  EXPECT_THAT(Line(), ElementsAre(Vec2{-300, 0}, Vec2{-200, 60})) << "the loose end is under the finger";
  EXPECT_EQ(Move(Pixel(-90)), "+B");
  EXPECT_EQ(Move(Pixel(100)), "+C");
  // The path starts on C, the last object, which changes nothing. Then it reaches B, the last but
  // one, and this removes C.
  EXPECT_EQ(Move(Pixel(-100)), "-C");
  EXPECT_THAT(Line(), ElementsAre(Vec2{-300, 0}, Vec2{-100, 0}));
  // The end is reported while the chain still has A and B. Then these two are deselected, and
  // after them the whole list, so A and B appear twice.
  EXPECT_EQ(Release(Pixel(-100)), "end2*A*B*A*B*C*D");
  EXPECT_THAT(Line(), ElementsAre());
}

// Finger 2 is down before the drag and finger 3 lands on D during it. Neither may select anything,
// move the loose end or end the chain when it is lifted.
TEST_F(LineSequencerTest, AHandThatRestsBesideTheDragMeansNothing) {
  Input& input = Input::Get();
  input.Press(2, Pixel(0, 300));
  Frame();
  Press(Pixel(-300));
  Move(Pixel(-200, 60));
  input.Press(3, Pixel(300));
  input.Move(2, Pixel(2, 300));
  EXPECT_EQ(Frame(), "");
  input.Release(3, Pixel(300));
  input.Release(2, Pixel(2, 300));
  EXPECT_EQ(Frame(), "");
  EXPECT_THAT(Line(), ElementsAre(Vec2{-300, 0}, Vec2{-200, 60}));
  EXPECT_EQ(Move(Pixel(-100)), "+B");
  EXPECT_THAT(Release(Pixel(-100)), testing::StartsWith("end2"));
}

TEST_F(LineSequencerTest, AQuickFingerSkipsNothing) {
  // This is 75 units from A and selects nothing, so the chain begins with a movement.
  Press(Pixel(-375));
  EXPECT_EQ(Move(Pixel(375)), "+A+B+C+D");
  EXPECT_EQ(Move(Pixel(-100)), "-D-C");
  EXPECT_THAT(Release(Pixel(100)), testing::StartsWith("+Cend3")) << "lifted on its way";

  Press(Pixel(-300));
  // The path runs 100 units above B, out of its reach. A straight line from A to C would have
  // selected B as well.
  Input::Get().Move(1, Pixel(-300, 100));
  Input::Get().Move(1, Pixel(100, 100));
  EXPECT_EQ(Move(Pixel(100)), "+C") << "around B";
}

TEST_F(LineSequencerTest, JumpsBackOnlyWhenAllowed) {
  Press(Pixel(-300));
  Move(Pixel(300));
  EXPECT_EQ(Move(Pixel(300, 100)), "");
  EXPECT_EQ(Move(Pixel(-300, 100)), "");
  // A is in the chain but not the last but one, so without the option nothing happens.
  EXPECT_EQ(Move(Pixel(-300)), "");
  Move(Pixel(-300, 100));
  sequencer->canJumpBackToAnyPoint = true;
  EXPECT_EQ(Move(Pixel(-300)), "cut3");
  EXPECT_THAT(Line(), ElementsAre(Vec2{-300, 0}));
}

TEST_F(LineSequencerTest, ACancelledTouchDropsTheChainWhenAsked) {
  sequencer->clearSequenceOnTouchCancel = true;
  Press(Pixel(-300));
  Input::Get().CancelTouches();
  // Here the chain is cleared before the end is reported, hence "end0" comes last.
  EXPECT_EQ(Frame(), "*A*A*B*C*Dend0");
}

TEST_F(LineSequencerTest, AFullChainHasNoLooseEnd) {
  maxSelected = 2;
  Press(Pixel(-300));
  Move(Pixel(-100));
  // The finger is between B and C, where a shorter chain would get a loose end as its third point.
  Move(Pixel(0));
  EXPECT_EQ(Line().size(), 2);
}

TEST_F(LineSequencerTest, CirclesStandOnBendsAndTheEnd) {
  SceneObject& canvas = sequencer->canvas->Object();
  sequencer->circlePrefab = AddElement(canvas, "circle", At(CENTER, {}, {})).Add<Image>();
  Polyline& line = *sequencer->lineRenderer;
  std::vector<Ref<Image>> circles;
  auto places = [&] {
    sequencer->AddCirclesToCornersAndEnds(canvas, line, circles);
    std::vector<Vec2> found;
    for (const auto& circle : circles) found.push_back(circle->Place().AnchoredPosition());
    return found;
  };
  line.points = {{0, 0}, {1, 0}, {2, 0}, {2, 1}};
  // The start and the point on the straight part, (1, 0), get no circle.
  EXPECT_THAT(places(), ElementsAre(Vec2{2, 0}, Vec2{2, 1}));
  Ref<Image> spare = circles[1];
  line.points = {{0, 0}, {1, 0}};
  EXPECT_THAT(places(), ElementsAre(Vec2{1, 0}));
  EXPECT_FALSE(spare->Object().IsActive());
  line.points = {{0, 0}, {0, 1}, {1, 1}};
  EXPECT_EQ(places().size(), 2);
  EXPECT_EQ(circles[1], spare);

  // Spare circles move to the line that needs them, unless they were destroyed with their old one.
  sequencer->FreeCircles(std::exchange(circles, {}));
  // Of the two freed circles one is gone now, yet the other line must still get two.
  spare->Object().DestroyNow();
  SceneObject& other = AddElement(canvas, "other line", At(CENTER, {}, {}));
  sequencer->AddCirclesToCornersAndEnds(other, line, circles);
  EXPECT_EQ(other.ChildCount(), 2);
}
