#pragma once

#include <optional>

#include "engine/input/Input.h"
#include "engine/ui/Graphic.h"

// What a finger would reach in the middle of the screen; a key is meant for the same. None when nothing is there.
SceneObject* TopmostInTheMiddle();

// Lets the keys reach whatever a finger could: Tab and the arrows move a ring from one button, slider or link to the
// next, and Enter presses it. A touch puts the ring away; Enter then presses the main button of what has come up.
//
// While a game is in front, the arrows and Enter are the game's until Tab calls the ring, and again after a letter.
class KeyboardFocus : public Graphic {
 public:
  // Where the ring can stand.
  struct Stop {
    Ref<SceneObject> object;
    // In the object's own space.
    Rect box;
    // Which link of a text it is; empty for all else.
    std::string link{};

    bool operator==(const Stop& other) const { return object.Get() == other.object.Get() && link == other.link; }
  };

  // Lies open for a touch exactly while a game is in front.
  static inline Ref<SceneObject> seenWhilePlaying;

  KeyboardFocus() { catchesTouches = false; }

  // None while the ring is away.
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

  // The player has used the keys since the last touch, so the ring follows from screen to screen.
  bool keysLead = false;
  std::optional<Stop> focus;
  double focusTime = 0;
  // Who has just started the app counts as somebody who types.
  double typeTime = 0;
  // Who comes back to a long list goes on where they were.
  std::optional<Stop> lastInList;
};
