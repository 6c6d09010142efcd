#pragma once

#include <tbb/task_arena.h>

#include <functional>

// A pool of threads that share the rounds of a loop.
class Workers {
 public:
  // One thread for each processor.
  Workers() = default;
  explicit Workers(int count) : arena(count) {}

  int Count() const { return arena.max_concurrency(); }

  // Calls `round` with 0 to `rounds` - 1 in any order, and returns when all are done. Rounds are handed out one by one,
  // so they may differ widely in length. An exception of a round is rethrown here; rounds that have not started by then
  // may be skipped.
  void ForEach(int rounds, const std::function<void(int)>& round);

 private:
  tbb::task_arena arena;
};
