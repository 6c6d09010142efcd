#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

// Everything that may vanish while others still point to it owns a slot. The slot's generation grows when its owner
// dies, so a Ref from before reads as none, also after the slot has been given to somebody else. Main thread only.
class Referable {
 public:
  Referable();
  // While a tree is copied, the copy takes the slot that was reserved for it.
  Referable(const Referable& other);
  Referable& operator=(const Referable&) { return *this; }
  virtual ~Referable();

 protected:
  // From here on every Ref to this reads as none.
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

// Is on while a tree of objects is copied: knows for each slot of the original the slot of its copy.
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

  // The slot of the copy of what owned `slot`, or `slot` itself when it lies outside the tree.
  static std::uint32_t Find(std::uint32_t slot) {
    auto copy = current->slots.find(slot);
    return copy == current->slots.end() ? slot : copy->second;
  }

  static inline TreeCopy* current = nullptr;
  std::unordered_map<std::uint32_t, std::uint32_t> slots;
};

// A checked handle: reads as none from the moment its target is destroyed. Copied with a tree of objects, it leads to
// the copy of its target when that is part of the tree, else still to the target.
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

// A value that copies of a tree of objects do not take over: they start with an empty one. For what is copied while it
// is in use, such as tiles and pieces. A game's controller needs none: it is copied from a template that has never run.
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
