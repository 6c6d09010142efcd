#pragma once

#include <tbb/task_arena.h>

#include <functional>

// A number of threads that share the rounds of a loop among them.
class Workers {
 public:
  // One for each processor.
  Workers() = default;
  explicit Workers(int count) : arena(count) {}

  int Count() const { return arena.max_concurrency(); }

  // Calls `round` with 0 to `rounds` - 1 in any order, and returns when all are done. Each round is handed out alone,
  // so they may differ much in length. What a round throws comes out here, and rounds that have not begun may be left
  // out.
  void ForEach(int rounds, const std::function<void(int)>& round);

 private:
  tbb::task_arena arena;
};
