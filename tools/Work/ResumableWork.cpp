/*
 * Loads the finished pieces from the file, lets worker threads compute the remaining ones, and
 * appends each new result at once. The reader and KeepResult share one line format, so they must
 * change together.
 */
#include "tools/Work/ResumableWork.h"

#include <algorithm>
#include <atomic>
#include <fstream>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>

namespace {

// Later lines overwrite earlier ones for the same piece; pieces without a complete line stay
// empty.
std::vector<std::optional<std::string>> ReadResults(const std::filesystem::path& file, int pieces) {
  std::vector<std::optional<std::string>> results(pieces);
  std::ifstream stream(file);
  int piece;
  std::string text;
  while (stream >> piece && std::getline(stream >> std::ws, text)) {
    // A line without the end mark is incomplete, as the program was stopped while writing it.
    if (piece >= 0 && piece < pieces && text.ends_with(" .")) results[piece] = text.substr(0, text.size() - 2);
  }
  return results;
}

}  // namespace

std::vector<std::string> RunResumably(const std::filesystem::path& file, int pieces, int threads,
                                      const std::function<std::string(int piece)>& compute) {
  auto results = ReadResults(file, pieces);
  // Ends an incomplete line.
  if (!(std::ofstream(file, std::ios::app) << '\n')) throw std::runtime_error("Can't write " + file.string());
  std::mutex mutex;
  std::atomic<int> next = 0;
  {
    // The vector's end of scope joins the workers, so every result is set before they are
    // collected below.
    std::vector<std::jthread> workers;
    for (int i = 0; i < std::max(threads, 1); ++i) {
      workers.emplace_back([&] {
        // The atomic increment gives each index to one worker, so the unlocked check of its own
        // element doesn't race.
        for (int piece; (piece = next++) < pieces;) {
          if (results[piece]) continue;
          std::string text = compute(piece);
          // Taken after compute, so only the file appends are serialized.
          std::lock_guard lock(mutex);
          KeepResult(file, piece, text);
          results[piece] = std::move(text);
        }
      });
    }
  }
  std::vector<std::string> all;
  for (auto& result : results) all.push_back(std::move(*result));
  return all;
}

void KeepResult(const std::filesystem::path& file, int piece, const std::string& result) {
  // Piece 3 with "abc" becomes "3 abc .".
  std::ofstream(file, std::ios::app) << piece << ' ' << result << " .\n";
}
