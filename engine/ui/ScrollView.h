#pragma once

#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"

// Shows a part of larger content, which is scrolled with a finger or the wheel. The content follows the finger, keeps
// gliding when released, and can be pulled a little beyond its ends.
class ScrollView final : public Mask, public DragHandler, public WheelHandler {
 public:
  // Anchored to the upper left corner of the view.
  Ref<RectPlace> content;
  // The handle of the scroll bar, which fills the same part of its parent as the view shows of the content. Optional.
  Ref<RectPlace> handle;

  // In canvas units per second; zero when it is at rest.
  Vec2 Velocity() const { return motion->velocity; }
  // From 0 at the bottom to 1 at the top.
  float VerticalPosition() const;
  void SetVerticalPosition(float position);
  // Scrolls immediately, just far enough to show the element.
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
  // Offsets are how far the content has moved left and up.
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

// Adds a view with content of the same width. Add the elements to `content`, and give it a height, or a layout and
// FitToContent.
ScrollView& AddScrollView(SceneObject& parent, std::string name, const Placement& placement);
