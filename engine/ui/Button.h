/*
 * Joins pointer, click and selection events in one component. The pointer handlers only change the
 * pressed flag, through SetPressed, while a click raises onClick if the button is interactable.
 */
#pragma once

#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"

// The colours with which a button's graphic is multiplied in each state.
struct ButtonColors {
  Color normal, pressed = Hex(0xF2F2F2), selected, disabled = Hex(0xFFFFFF, 0.5f);
  // With 0, ShowState sets the colour at once.
  float fadeSeconds = 0.1f;
};

// A plain button that can be clicked and tints its own graphic.
class Button final : public Component,
                     public PointerDownHandler,
                     public PointerUpHandler,
                     public PointerExitHandler,
                     public ClickHandler,
                     public Selectable {
 public:
  Event<> onClick;

  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool on);
  const ButtonColors& Colors() const { return colors; }
  void SetColors(const ButtonColors& newColors);

  void OnPointerDown(PointerEvent&) override { SetPressed(true); }
  void OnPointerUp(PointerEvent&) override { SetPressed(false); }
  // Leaving the button ends the pressed look even if the pointer is still down.
  void OnPointerExit(PointerEvent&) override { SetPressed(false); }
  void OnClick(PointerEvent&) override;
  bool CanBeSelected() const override { return interactable; }
  void OnSelected(bool) override { ShowState(colors.fadeSeconds); }

  void OnEnable() override { ShowState(0); }
  // Needs no new tint, as OnEnable sets it from the cleared flag without a fade.
  void OnDisable() override { *pressed = false; }

 private:
  void SetPressed(bool on);
  void ShowState(float seconds);
  Routine Fade(Ref<Graphic> graphic, Color to, float seconds);

  bool interactable = true;
  ButtonColors colors;
  Transient<bool> pressed;
  // Kept so that ShowState can stop the running fade before it shows another colour.
  RoutineHandle fading;
};
