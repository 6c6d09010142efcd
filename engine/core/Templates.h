#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/SceneObject.h"

// Objects to copy, found by name: games, popups, effects, pieces. Each is built by a function when it is first asked
// for, and stays outside the world, so that nothing in it runs.
namespace Templates {

using Builder = std::function<void(SceneObject&)>;

void Register(std::string name, Builder build);
// Whether one is registered under that name. Does not build it.
bool Has(std::string_view name);
// Null if nobody registered the name.
SceneObject* Find(std::string_view name);
// Destroys all that were built; they are built again when they are asked for.
void Unload();

}  // namespace Templates
