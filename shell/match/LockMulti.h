#pragma once

#include <memory>
#include <utility>

#include "foundation/BitArray64.h"
#include "foundation/Enforce.h"

// Holds one lock of a LockMulti as long as it lives. Routines that take time take it along by value. It may outlive the
// object that it locks.
class ScopedLockMulti {
 public:
  ScopedLockMulti(std::shared_ptr<BitArray64> locks, int index) : myLock(std::move(locks)), index(index) {
    myLock->SetBit(index);
  }
  ScopedLockMulti(ScopedLockMulti&&) = default;
  ~ScopedLockMulti() { Dispose(); }

  // As often as one likes.
  void Dispose() {
    if (myLock) std::exchange(myLock, nullptr)->UnsetBit(index);
  }

  // Before its time; once only.
  void Unlock() {
    if (Enforce::NotNull(myLock, "Unlocked twice")) std::exchange(myLock, nullptr)->UnsetBit(index);
  }

 private:
  std::shared_ptr<BitArray64> myLock;
  int index;
};

// Up to 64 numbered reasons why something must wait: locked while there is any. Copies start unlocked.
class LockMulti {
 public:
  LockMulti() = default;
  LockMulti(const LockMulti&) {}
  LockMulti& operator=(const LockMulti&) = delete;

  bool Locked() const { return lockArr->AnyTrue(); }
  // For those who have only one reason: it is number 0.
  void SetLocked(bool on) { lockArr->Set(0, on); }
  int Count() const { return lockArr->NumSetBits(); }
  bool IsIndexLocked(int index) const { return (*lockArr)[index]; }
  // A lock is held or not, however often it was added.
  void AddLock(int index) { lockArr->SetBit(index); }
  void RemoveLock(int index) { lockArr->UnsetBit(index); }
  ScopedLockMulti GetScopedLock(int index) { return {lockArr, index}; }

 private:
  std::shared_ptr<BitArray64> lockArr = std::make_shared<BitArray64>();
};
