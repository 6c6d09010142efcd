#include "engine/core/Layers.h"

#include <algorithm>
#include <string>
#include <vector>

int Layer(std::string_view name) {
  static std::vector<std::string> names{"Default"};
  auto found = std::ranges::find(names, name);
  if (found == names.end()) found = names.insert(found, std::string(name));
  return int(found - names.begin());
}
