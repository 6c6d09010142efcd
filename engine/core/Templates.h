#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/SceneObject.h"

// Objects to copy from, by the names that the code asks for: games, popups, effects, pieces. Each is built by a
// function when it is first asked for, and stays outside the world, where no callback runs.
namespace Templates {

using Builder = std::function<void(SceneObject&)>;

void Register(std::string name, Builder build);
// Whether there is one of that name; does not build it.
bool Has(std::string_view name);
// None when nobody registered the name.
SceneObject* Find(std::string_view name);
// Lets go of all that were built; they are built again when they are asked for.
void Unload();

}  // namespace Templates
