/*
 * Hands out layer numbers as positions in one growing list. Unknown names are added only at its
 * end, so numbers already returned keep their meaning.
 */
#include "engine/core/Layers.h"

#include <algorithm>
#include <string>
#include <vector>

namespace {

std::vector<std::string>& Names() {
  static std::vector<std::string> names{"Default"};
  return names;
}

}  // namespace

bool HasLayer(std::string_view name) { return std::ranges::count(Names(), name) > 0; }

int Layer(std::string_view name) {
  std::vector<std::string>& names = Names();
  auto found = std::ranges::find(names, name);
  if (found == names.end()) found = names.insert(found, std::string(name));
  return int(found - names.begin());
}
