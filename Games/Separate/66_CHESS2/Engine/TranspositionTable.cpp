#include "Games/Separate/66_CHESS2/Engine/TranspositionTable.h"

#include <atomic>
#include <new>

#ifdef __linux__
#include <sys/mman.h>
#include <unistd.h>
#endif

namespace Chess {

static std::atomic_ref<std::uint64_t> Shared(std::uint64_t& word) { return std::atomic_ref(word); }

// calloc gets pages that the system fills with zeros when they are first touched, so a table that nobody uses costs
// neither time nor memory.
TranspositionTable::TranspositionTable() : entries(static_cast<Entry*>(std::calloc(TABLE_SIZE, sizeof(Entry)))) {
  if (!entries) throw std::bad_alloc();
#ifdef __linux__
  // The search accesses entries all over the table. With small pages it would mostly wait for the system.
  auto page = std::size_t(sysconf(_SC_PAGESIZE));
  void* start = entries.get();
  std::size_t size = TABLE_SIZE * sizeof(Entry);
  if (std::align(page, size - page, start, size)) madvise(start, size, MADV_HUGEPAGE);
#endif
}

void TranspositionTable::Add(std::uint64_t zobristHash, TranspositionEntryData data) {
  Entry& entry = entries[zobristHash % TABLE_SIZE];
  Shared(entry.key).store(zobristHash ^ data.Word(), std::memory_order_relaxed);
  Shared(entry.data).store(data.Word(), std::memory_order_relaxed);
}

TranspositionEntryData TranspositionTable::Retrieve(std::uint64_t zobristHash) const {
  Entry& entry = entries[zobristHash % TABLE_SIZE];
  std::uint64_t key = Shared(entry.key).load(std::memory_order_relaxed);
  std::uint64_t data = Shared(entry.data).load(std::memory_order_relaxed);
  return TranspositionEntryData((key ^ data) == zobristHash ? data : 0);
}

}  // namespace Chess
