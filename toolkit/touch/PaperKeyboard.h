#pragma once

#include "toolkit/touch/Keyboard.h"

// ---- For scene builders ----

// Adds a cardboard keyboard, 723 wide and 316 high, in the middle of its place. `addKey` adds the behaviour of each
// key.
Keyboard& AddPaperKeyboard(SceneObject& parent, const Placement& placement, KeyBase& (*addKey)(SceneObject&));

// A keyboard whose keys have a game's own class.
template <class KeyType>
Keyboard& AddPaperKeyboard(SceneObject& parent, const Placement& placement) {
  return AddPaperKeyboard(parent, placement, [](SceneObject& key) -> KeyBase& { return key.Add<KeyType>(); });
}
