#pragma once

#include <memory>
#include <utility>

#include "foundation/Enforce.h"

// A lock of a LockCounted, which is released when this is destroyed. It may outlive the object that it locks.
class ScopedLockCounted {
 public:
  // The lock must have been added already.
  explicit ScopedLockCounted(std::shared_ptr<int> lockCounter) : myLock(std::move(lockCounter)) {}
  ScopedLockCounted(ScopedLockCounted&&) = default;
  ~ScopedLockCounted() {
    if (myLock) Unlock();
  }

  // Releases it early. Only call this once.
  void Unlock() {
    if (Enforce::NotNull(myLock, "Unlocked twice")) Remove(*std::exchange(myLock, nullptr));
  }

 private:
  friend class LockCounted;
  static void Remove(int& lockCounter) {
    if (Enforce::GreaterThan(lockCounter, 0, "Nothing is locked")) --lockCounter;
  }

  std::shared_ptr<int> myLock;
};

// Locked as long as there is at least one lock. Unlike those of a LockMulti, locks have no numbers, and each one
// counts. Copies start unlocked.
class LockCounted {
 public:
  // With Unlocked, it is an error if there are locks already.
  enum class Before { Anything, Unlocked };

  LockCounted() = default;
  LockCounted(const LockCounted&) {}
  LockCounted& operator=(const LockCounted&) = delete;

  bool Locked() const { return Count() > 0; }
  int Count() const { return *lockCounter; }
  void AddLock(Before before = Before::Anything) {
    if (before == Before::Unlocked) Enforce::Equal(0, Count(), "Locked already");
    ++*lockCounter;
  }
  void RemoveLock() { ScopedLockCounted::Remove(*lockCounter); }
  ScopedLockCounted GetScopedLock(Before before = Before::Anything) {
    AddLock(before);
    return ScopedLockCounted(lockCounter);
  }

 private:
  std::shared_ptr<int> lockCounter = std::make_shared<int>(0);
};
