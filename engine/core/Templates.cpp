/*
 * Maps each name to a builder and the object it made, which the table goes on owning, so a pointer
 * from Find dangles after Unload or after the same name is registered again.
 */
#include "engine/core/Templates.h"

#include <map>
#include <memory>

namespace {

struct Template {
  Templates::Builder build;
  std::unique_ptr<SceneObject> object;
};

// Never destroyed, as the templates may refer to static variables that are destroyed earlier.
std::map<std::string, Template, std::less<>>& All() {
  static auto* all = std::make_unique<std::map<std::string, Template, std::less<>>>().release();
  return *all;
}

}  // namespace

void Templates::Register(std::string name, Builder build) {
  All().insert_or_assign(std::move(name), Template{std::move(build), {}});
}

bool Templates::Has(std::string_view name) { return All().contains(name); }

void Templates::Unload() {
  for (auto& [name, entry] : All()) entry.object.reset();
}

SceneObject* Templates::Find(std::string_view name) {
  auto found = All().find(name);
  if (found == All().end()) return nullptr;
  Template& entry = found->second;
  if (!entry.object) {
    auto object = std::make_unique<SceneObject>(found->first);
    entry.build(*object);
    // Stored only once the builder has returned, so that a builder that throws leaves the entry
    // empty and the next Find builds again.
    entry.object = std::move(object);
  }
  return entry.object.get();
}
