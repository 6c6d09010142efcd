#include "engine/workers/Workers.h"

#ifdef __SANITIZE_THREAD__

#include <atomic>
#include <future>
#include <vector>

// The thread sanitizer can't see how the library hands work over, and would report every round as a race. With plain
// threads it sees what the rounds really share.
void Workers::ForEach(int rounds, const std::function<void(int)>& round) {
  std::atomic<int> next = 0;
  std::vector<std::future<void>> threads(Count());
  for (std::future<void>& thread : threads) {
    thread = std::async(std::launch::async, [&] {
      for (int i = next++; i < rounds; i = next++) round(i);
    });
  }
  for (std::future<void>& thread : threads) thread.get();
}

#else

#include <tbb/parallel_for.h>

void Workers::ForEach(int rounds, const std::function<void(int)>& round) {
  arena.execute([&] { tbb::parallel_for(0, rounds, round, tbb::simple_partitioner()); });
}

#endif
