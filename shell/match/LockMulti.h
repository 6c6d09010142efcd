#pragma once

#include <memory>
#include <utility>

#include "foundation/BitArray64.h"
#include "foundation/Enforce.h"

// Holds a lock of a LockMulti for as long as it exists. Pass it by value to routines that take time. It may outlive the
// object that it locks.
class ScopedLockMulti {
 public:
  ScopedLockMulti(std::shared_ptr<BitArray64> locks, int index) : myLock(std::move(locks)), index(index) {
    myLock->SetBit(index);
  }
  ScopedLockMulti(ScopedLockMulti&&) = default;
  ~ScopedLockMulti() { Dispose(); }

  // Can be called repeatedly.
  void Dispose() {
    if (myLock) std::exchange(myLock, nullptr)->UnsetBit(index);
  }

  // Releases it early. Only call this once.
  void Unlock() {
    if (Enforce::NotNull(myLock, "Unlocked twice")) std::exchange(myLock, nullptr)->UnsetBit(index);
  }

 private:
  std::shared_ptr<BitArray64> myLock;
  int index;
};

// Up to 64 numbered reasons why something must wait. Locked while there is at least one. Copies start unlocked.
class LockMulti {
 public:
  LockMulti() = default;
  LockMulti(const LockMulti&) {}
  LockMulti& operator=(const LockMulti&) = delete;

  bool Locked() const { return lockArr->AnyTrue(); }
  // For code with only one reason, which is number 0.
  void SetLocked(bool on) { lockArr->Set(0, on); }
  int Count() const { return lockArr->NumSetBits(); }
  bool IsIndexLocked(int index) const { return (*lockArr)[index]; }
  // Adding the same lock several times has no further effect.
  void AddLock(int index) { lockArr->SetBit(index); }
  void RemoveLock(int index) { lockArr->UnsetBit(index); }
  ScopedLockMulti GetScopedLock(int index) { return {lockArr, index}; }

 private:
  std::shared_ptr<BitArray64> lockArr = std::make_shared<BitArray64>();
};
