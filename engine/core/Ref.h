#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

// The base class of everything that may be destroyed while others still refer to it. Each object owns a slot, whose
// generation increases when the object is destroyed. Older Refs are then empty, even after another object has got the
// slot. Main thread only.
class Referable {
 public:
  Referable();
  // While a tree is copied, the copy takes the slot that was reserved for it.
  Referable(const Referable& other);
  Referable& operator=(const Referable&) { return *this; }
  virtual ~Referable();

 protected:
  // From now on every Ref to this is empty.
  void Forget();
  bool IsForgotten() const { return slot == 0; }

 private:
  template <class T>
  friend class Ref;
  friend class TreeCopy;

  struct Slot {
    Referable* owner = nullptr;
    std::uint32_t generation = 0;
  };
  static std::vector<Slot>& Slots();
  static std::uint32_t TakeSlot(Referable* owner);

  std::uint32_t slot;
};

// Exists while a tree of objects is being copied, and maps the slots of the originals to those of their copies.
class TreeCopy {
 public:
  TreeCopy() { current = this; }
  ~TreeCopy() { current = nullptr; }
  TreeCopy(const TreeCopy&) = delete;

  static bool IsRunning() { return current; }
  void Reserve(const Referable& original) { slots[original.slot] = Referable::TakeSlot(nullptr); }

 private:
  template <class T>
  friend class Ref;
  friend class Referable;

  // The slot of the copy, or `slot` itself if its owner is not part of the tree.
  static std::uint32_t Find(std::uint32_t slot) {
    auto copy = current->slots.find(slot);
    return copy == current->slots.end() ? slot : copy->second;
  }

  static inline TreeCopy* current = nullptr;
  std::unordered_map<std::uint32_t, std::uint32_t> slots;
};

// A checked handle, which is empty once its target has been destroyed. When it is copied with a tree of objects, it
// points to the copy of its target if that is part of the tree, and otherwise still to the target.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) {
    if (target) Point(static_cast<const Referable*>(target)->slot);
  }
  Ref(T& target) : Ref(&target) {}
  Ref(const Ref& other) : slot(other.slot), generation(other.generation) {
    if (slot && TreeCopy::IsRunning() && other) Point(TreeCopy::Find(slot));
  }
  template <class Derived>
  requires(std::is_convertible_v<Derived*, T*> && !std::is_same_v<Derived, T>) Ref(const Ref<Derived>& other)
      : Ref(other.Get()) {}
  Ref& operator=(const Ref&) = default;

  T* Get() const {
    const Referable::Slot& s = Referable::Slots()[slot];
    return s.generation == generation ? static_cast<T*>(s.owner) : nullptr;
  }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Get() != nullptr; }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }

 private:
  void Point(std::uint32_t to) {
    slot = to;
    generation = Referable::Slots()[to].generation;
  }

  std::uint32_t slot = 0, generation = 0;
};

// A value that is not copied with a tree of objects: it starts empty in the copy. Meant for objects that are copied
// while in use, such as tiles and pieces. A game's controller doesn't need it, as it is copied from a template that has
// never run.
template <class T>
class Transient {
 public:
  Transient() = default;
  Transient(T value) : value(std::move(value)) {}
  Transient(const Transient& other) : value(TreeCopy::IsRunning() ? T{} : other.value) {}
  Transient(Transient&&) = default;
  Transient& operator=(const Transient&) = default;
  Transient& operator=(Transient&&) = default;

  T& operator*() { return value; }
  const T& operator*() const { return value; }
  T* operator->() { return &value; }
  const T* operator->() const { return &value; }

 private:
  T value{};
};
