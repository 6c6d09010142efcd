#pragma once

#include <string_view>

// The number of the layer with this name, as used by SceneObject::layer. It stays the same for the whole run; "Default"
// is 0.
int Layer(std::string_view name);
// Whether there is a layer with this name: "Default", or one for which Layer was called before.
bool HasLayer(std::string_view name);
