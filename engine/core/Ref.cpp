#include "engine/core/Ref.h"

#include <memory>

namespace {

// Never destroyed, as objects in static variables may still release their slots while the program exits.
template <class T>
T& Immortal() {
  static T* value = std::make_unique<T>().release();
  return *value;
}

struct FreeSlots {
  std::vector<std::uint32_t> list;
};

}  // namespace

std::vector<Referable::Slot>& Referable::Slots() {
  auto& slots = Immortal<std::vector<Slot>>();
  if (slots.empty()) slots.resize(1);  // slot 0 belongs to nobody: empty Refs point to it
  return slots;
}

std::uint32_t Referable::TakeSlot(Referable* owner) {
  std::vector<Slot>& slots = Slots();
  auto& free = Immortal<FreeSlots>().list;
  if (free.empty()) {
    slots.push_back({owner, 0});
    return std::uint32_t(slots.size() - 1);
  }
  std::uint32_t slot = free.back();
  free.pop_back();
  slots[slot].owner = owner;
  return slot;
}

Referable::Referable() : slot(TakeSlot(this)) {}

Referable::Referable(const Referable& other) {
  std::uint32_t reserved = TreeCopy::IsRunning() ? TreeCopy::Find(other.slot) : other.slot;
  if (reserved == other.slot) {
    slot = TakeSlot(this);
  } else {
    slot = reserved;
    Slots()[slot].owner = this;
  }
}

Referable::~Referable() { Forget(); }

void Referable::Forget() {
  if (!slot) return;
  Slots()[slot].owner = nullptr;
  ++Slots()[slot].generation;
  Immortal<FreeSlots>().list.push_back(slot);
  slot = 0;
}
