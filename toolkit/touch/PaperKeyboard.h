#pragma once

#include "toolkit/touch/Keyboard.h"

// ---- For scene builders ----

// The rows and keys of a keyboard of cardboard, 723 wide and 316 high, around the middle of its place. `addKey` gives
// each key its behaviour.
Keyboard& AddPaperKeyboard(SceneObject& parent, const Placement& placement, KeyBase& (*addKey)(SceneObject&));

// A keyboard whose keys have a game's own class.
template <class KeyType>
Keyboard& AddPaperKeyboard(SceneObject& parent, const Placement& placement) {
  return AddPaperKeyboard(parent, placement, [](SceneObject& key) -> KeyBase& { return key.Add<KeyType>(); });
}
