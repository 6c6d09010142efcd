/*
 * Animates a single card with one routine at a time. Each action goes through Begin, which stops
 * the running motion, sets the drawing order and starts the next routine. The routines compute a
 * position, scale and width for each frame, and Pose applies them to the card and its shadow. They
 * start from originalPosition, so JoinTable has to set it before the card is flipped or won.
 */
#include "Games/Separate/MemoryPairs/MemoryCard.h"

#include "engine/base/Random.h"
#include "toolkit/look/Motion.h"

namespace Memory {
namespace {

// A moving card ranks above those at rest, and a won card above both.
enum Order { LYING, MOVING, WON };
// How far a card moves from its position while it is turned over, relative to the distance between two cards.
constexpr float LIFT_DISTANCE = 0.08f;
// The fraction of timeToGoMiddle for which a won pair rests in the centre.
constexpr float PART_OF_REST = 0.25f;

float Step(float seconds) { return Clock::Get().DeltaTime() / seconds; }

}  // namespace

void MemoryCard::SetPicture(const Icon& icon) {
  picture->picture = icon.picture;
  iconName = icon.name;
}

void MemoryCard::JoinTable(Vec2 from, Vec2 place, float angle) {
  originalPosition = place;
  Object().SetActive(true);
  Begin(JoinTableRoutine(from, angle), MOVING);
}

void MemoryCard::Show() {
  turnedBack = false;
  Begin(FlipRoutine(), MOVING);
}

void MemoryCard::Hide() {
  // The side is noted at once, but CanBeTurned stays false until the motion ends.
  turnedBack = true;
  Begin(FlipRoutine(), MOVING);
}

void MemoryCard::LeaveTable(Vec2 meetingPoint, Vec2 leavePoint, float angle) {
  Begin(LeaveTableRoutine(meetingPoint, leavePoint, angle), WON);
}

void MemoryCard::Begin(Routine routine, int order) {
  motion.Stop();
  sortingGroup->order = order;
  motion = Start(std::move(routine));
}

Routine MemoryCard::JoinTableRoutine(Vec2 from, float angle) {
  for (float t = 0; t < 1; t += Step(cardTripTime)) {
    tilt = angle * t;
    Pose(Lerp(from, originalPosition, Look::Out().Evaluate(t)), 1);
    co_await NextFrame();
  }
  tilt = angle;
  Pose(originalPosition, 1);
  sortingGroup->order = LYING;
}

Routine MemoryCard::FlipRoutine() {
  Vec2 liftPoint = originalPosition + Random::Get().InsideUnitCircle().Normalized() * LIFT_DISTANCE;
  auto showSide = [&] {
    front->SetActive(!turnedBack);
    back->SetActive(turnedBack);
  };
  for (float t = 0; t < 1; t += Step(cardFlipTime)) {
    // Rises from 0 to 1 at half time and falls again. The width does the opposite, so the sides
    // are swapped while the card is seen edge-on.
    float height = 1 - std::abs(2 * t - 1);
    if (t >= 0.5f) showSide();
    Pose(Lerp(originalPosition, liftPoint, height), Lerp(1, cardFlipScale, height),
         std::abs(std::cos(t * std::numbers::pi_v<float>)));
    co_await NextFrame();
  }
  // A long frame can skip the second half of the loop, so the side is set here, too.
  showSide();
  Pose(originalPosition, 1);
  sortingGroup->order = LYING;
}

Routine MemoryCard::LeaveTableRoutine(Vec2 meetingPoint, Vec2 leavePoint, float angle) {
  float startTilt = tilt;
  for (float t = 0; t < 1; t += Step(timeToGoMiddle)) {
    float way = Look::Out().Evaluate(t / (1 - PART_OF_REST));
    // Takes the shorter way round: from 190 degrees to 0, the card turns by +170 to 360.
    tilt = startTilt + std::remainder(angle - startTilt, 360.f) * way;
    Pose(Lerp(originalPosition, meetingPoint, way), Lerp(1, scaleAfterMatch, way));
    co_await NextFrame();
  }
  for (float t = 0; t < 1; t += Step(timeToLeaveScreen)) {
    Pose(Lerp(meetingPoint, leavePoint, Look::In().Evaluate(t)), scaleAfterMatch);
    co_await NextFrame();
  }
  Object().SetActive(false);
}

// The higher the card is lifted, the farther away its shadow is.
void MemoryCard::Pose(Vec2 place, float scale, float width) {
  Object().SetLocalPosition(place);
  // With a cardFlipScale of 1.2, a scale of 1.1 gives half the height. The clamp keeps the shadow
  // within its two offsets for won cards, too.
  float height = std::clamp((scale - 1) / (cardFlipScale - 1), 0.f, 1.f);
  shadow->SetLocalPosition(Lerp(shadowOffset, shadowOffsetAtFlipLimit, height));
  for (SceneObject* part : {body.Get(), shadow.Get()}) {
    part->SetLocalAngle(tilt);
    part->SetLocalScale({scale * width, scale, 1});
  }
}

}  // namespace Memory
