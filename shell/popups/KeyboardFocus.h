#pragma once

#include <optional>

#include "engine/input/Input.h"
#include "engine/ui/Graphic.h"

// The object that a finger would hit in the centre of the screen; null if there is none. Keys are meant for the same
// object.
SceneObject* TopmostInTheMiddle();

// Makes everything accessible by keyboard: Tab and the arrow keys move a ring from one button, slider or link to the
// next, and Enter presses it. A touch hides the ring; Enter then presses the main button of the popup in front.
//
// While a game is in front, the arrow keys and Enter belong to the game until Tab shows the ring, and again after a
// letter.
class KeyboardFocus : public Graphic {
 public:
  // An element on which the ring can be.
  struct Stop {
    Ref<SceneObject> object;
    // In the object's own space.
    Rect box;
    // The id of the link in a text; empty for everything else.
    std::string link{};

    bool operator==(const Stop& other) const { return object.Get() == other.object.Get() && link == other.link; }
  };

  // An object that is uncovered exactly while a game is in front.
  static inline Ref<SceneObject> seenWhilePlaying;

  KeyboardFocus() { catchesTouches = false; }

  // Null while the ring is hidden.
  SceneObject* Focused() const { return focus ? focus->object.Get() : nullptr; }

  void OnFrame() override;
  void Draw(Painter& painter) const override;

 private:
  void OnKey(Key key);
  void FocusFirstChoice();
  void FocusNext();
  void FocusTowards(Vec2 direction);
  void Focus(const Stop& stop);
  void Press() const;

  // Whether the player has used the keys since the last touch, so that the ring follows from screen to screen.
  bool keysLead = false;
  std::optional<Stop> focus;
  double focusTime = 0;
  // When the last letter was typed, in real seconds since the start of the app. Initially 0, as a player who has just
  // started the app may still be typing.
  double typeTime = 0;
  // Players who return to a long list continue where they were.
  std::optional<Stop> lastInList;
};
