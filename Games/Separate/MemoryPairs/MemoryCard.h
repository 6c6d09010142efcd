#pragma once

#include "engine/core/SceneObject.h"
#include "engine/draw/Sprite.h"

namespace Memory {

// The picture on a pair of cards. The name distinguishes it from the others.
struct Icon {
  std::string name;
  Picture picture;
};

// A card, which flies onto the table, turns over and back, and leaves with its partner. Together with the gap to the
// next card it is one unit wide, and its parent scales it.
class MemoryCard : public Component {
 public:
  // ---- Set in the scene ----

  // The body and its shadow turn over together, but are separate, as the shadow always falls towards the bottom of the
  // screen, even if the card is upside down.
  Ref<SceneObject> body, shadow, front, back;
  Ref<Sprite> picture;
  Ref<SortingGroup> sortingGroup;

  // In seconds.
  float cardTripTime = 0, cardFlipTime = 0, timeToGoMiddle = 0, timeToLeaveScreen = 0;
  // The scale in the middle of a flip.
  float cardFlipScale = 1;
  float scaleAfterMatch = 1;
  Vec2 shadowOffset, shadowOffsetAtFlipLimit;

  // ---- Actions. Positions are relative to the card's parent. ----

  void SetPicture(const Icon& icon);
  const std::string& GetIconName() const { return iconName; }
  void JoinTable(Vec2 from, Vec2 place, float angle);
  void Show();
  void Hide();
  void LeaveTable(Vec2 meetingPoint, Vec2 leavePoint, float angle);

  Vec2 Place() const { return originalPosition; }
  // Whether it is at rest and face down.
  bool CanBeTurned() const { return turnedBack && !motion.IsRunning(); }
  bool Contains(Vec2 place) const { return Rect::Around(originalPosition, {1, 1}).Contains(place); }

 private:
  void Begin(Routine routine, int order);
  Routine JoinTableRoutine(Vec2 from, float angle);
  Routine FlipRoutine();
  Routine LeaveTableRoutine(Vec2 meetingPoint, Vec2 leavePoint, float angle);
  void Pose(Vec2 place, float scale, float width = 1);

  std::string iconName;
  Vec2 originalPosition;
  float tilt = 0;
  bool turnedBack = true;
  RoutineHandle motion;
};

}  // namespace Memory
