#pragma once

#include <string_view>

// The number that stands for a name in SceneObject::layer, the same for the whole run. "Default" is 0.
int Layer(std::string_view name);
// Whether that name has been asked for before.
bool HasLayer(std::string_view name);
