#pragma once

#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"

// A window on content that is larger, moved by a finger or the wheel. The content follows the finger, glides on when it
// is let go, and gives way softly at its ends.
class ScrollView final : public Mask, public DragHandler, public WheelHandler {
 public:
  // Hangs in the upper left corner of the view.
  Ref<RectPlace> content;
  // Grows and moves within its parent like the part of the content that is seen; may be missing.
  Ref<RectPlace> handle;

  // Canvas units in a second; zero when it has come to rest.
  Vec2 Velocity() const { return motion->velocity; }
  // From 0 at the bottom to 1 at the top.
  float VerticalPosition() const;
  void SetVerticalPosition(float position);
  // Moves at once, by the least that shows the element.
  void Reveal(const RectPlace& element);

  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnWheel(Vec2 notches) override;

  void OnFrame() override;
  void OnDisable() override { *motion = {}; }

 private:
  enum class Mode { Resting, Dragged, Gliding, Wheeled };
  // Offsets say how far the content has moved to the left and up.
  struct Motion {
    Mode mode = Mode::Resting;
    Vec2 velocity{};
    Vec2 fingerAtStart{}, offsetAtStart{};
    Vec2 offsetBefore{};
    Vec2 wheelTarget{};
  };

  Vec2 Offset() const;
  void SetOffset(Vec2 offset);
  Vec2 MaxOffset() const;
  void MeasureSpeed();
  void UpdateHandle();

  Transient<Motion> motion;
};

// A view with content that is as wide as itself. Put the elements into `content`, and give that a layout and
// FitToContent, or its height.
ScrollView& AddScrollView(SceneObject& parent, std::string name, const Placement& placement);
