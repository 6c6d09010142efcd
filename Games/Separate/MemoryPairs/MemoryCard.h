#pragma once

#include "engine/core/SceneObject.h"
#include "engine/draw/Sprite.h"

namespace Memory {

// What stands on a pair of cards. The name tells them from the others.
struct Icon {
  std::string name;
  Picture picture;
};

// One card: it flies onto the table, turns over and back, and leaves with its partner. It is one unit wide, and stands
// in an object that gives it its size.
class MemoryCard : public Component {
 public:
  // ---- Set in the scene ----

  // What turns over; the shadow does so apart from it, as it always falls downwards.
  Ref<SceneObject> body, shadow, front, back;
  Ref<Sprite> picture;
  Ref<SortingGroup> sortingGroup;

  float cardTripTime = 0, cardFlipTime = 0, timeToGoMiddle = 0, timeToLeaveScreen = 0;
  // At the height of a flip.
  float cardFlipScale = 1;
  float scaleAfterMatch = 1;
  Vec2 shadowOffset, shadowOffsetAtFlipLimit;

  // ---- What it does. Places are those of its parent. ----

  void SetPicture(const Icon& icon);
  const std::string& GetIconName() const { return iconName; }
  void JoinTable(Vec2 from, Vec2 place, float angle);
  void Show();
  void Hide();
  void LeaveTable(Vec2 meetingPoint, Vec2 leavePoint, float angle);

  Vec2 Place() const { return originalPosition; }
  // It lies face down and still.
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
