/*
 * Records how puzzles went, in two places. StateForDiff holds the running values of one
 * difficulty, while StateShared gathers the full history and the statistics by theme. StateShared
 * loads itself in its constructor; Add changes only memory, so new results are lost unless Save
 * follows. The history is packed as Base64 text, and the reading function must use the same
 * fields, widths and order as the writing one.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleProgress.h"

#include <fmt/format.h>

#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"
#include "foundation/Enforce.h"
#include "foundation/ForDifficulty.h"
#include "foundation/Timers.h"
#include "toolkit/HintGifts.h"

namespace ChessPuzzles {

namespace {

// The number of bits for each value in the packed history.
constexpr int COUNT_BITS = 30, ID_BITS = 30, RESULTS_BITS = 24, TIME_BITS = 41, HINTS_BITS = 6;

}  // namespace

std::string PuzzleResult::ToString() const {
  return fmt::format("[timeTaken:{0}ms succ:{1}, hints:{2}]", timeTakenMs, succeeded, hintsUsed);
}

std::string RecentPuzzleInf::ToString() const {
  return fmt::format("[puzzle:{0} timeTaken:{1}ms succ:{2}, hints:{3}]", puzzle ? puzzle->ToString() : "", timeTakenMs,
                     succeeded, hintsUsed);
}

const Settings& SettingsByDifficulty::GetSettings(Difficulty difficulty) const {
  return ForDifficulty(difficulty, easySettings, mediumSettings, hardSettings);
}

void StateForDiff::AddRecentPuzzle(const PuzzleCompact& finished, const PuzzleResult& result) {
  recentPuzzles.push_back({finished, result.timeTakenMs, result.succeeded, result.hintsUsed});
  // With 21 entries this removes just the first. The size check must come first, because a shorter
  // list has no position 20 entries before its end.
  if (recentPuzzles.size() > MOST_RECENT_PUZZLES)
    recentPuzzles.erase(recentPuzzles.begin(), recentPuzzles.end() - MOST_RECENT_PUZZLES);
}

void StateForDiff::CountCleanSolve(const Settings& settings) {
  ++level;
  ++currentStreak;
  CountTowardsHint(*this, settings);
}

// The flag is raised by the first call, so further calls in the same turn change nothing. The
// count for this puzzle rises even if no hints remain, whereas the remaining number stops at 0.
void StateForDiff::TakeHint() {
  if (std::exchange(gotHintThisTurn, true)) return;
  if (numHintsRemaining > 0) --numHintsRemaining;
  ++numHintsUsedThisPuzzle;
}

void ThemeStats::Add(const PuzzleResult& result, int targetTime) {
  float time = float(result.timeTakenMs);
  // Each hint makes the time half as long again, plus 10 ms: with two hints, 30000 ms becomes
  // 45010 and then 67525.
  for (int hint = 0; hint < result.hintsUsed; ++hint) time = time * 1.5f + 10;
  // The cap of 4 applies to the time alone. The 0.5 for each hint comes on top, so a very slow
  // solve with two hints adds 5.
  totalTime += std::min(4.f, time / float(targetTime)) + 0.5f * float(result.hintsUsed);
  ++count;
  if (!result.succeeded) ++nFails;
}

StateShared::StateShared() {
  PrefixedLogWithTimer log("StateShared");
  std::string packed = model.GetString("allSolvedPuzzles64");
  auto solved = DeserializeAllSolvedPuzzles(packed);
  if (!solved) {
    // An empty text is normal for a new player and isn't worth an error.
    if (!packed.empty()) Log::Error("Error deserializing allSolvedPuzzles");
    // Older versions stored the history under another key, without packing it.
    solved = model.TryGet<SolvedPuzzles>("allSolvedPuzzles");
  }
  allSolvedPuzzles = std::move(solved).value_or(SolvedPuzzles());
  themeStats = model.TryGet<std::array<ThemeStats, 64>>("themeStats").value_or(std::array<ThemeStats, 64>());
}

void StateShared::Add(const PuzzleCompact& puzzle, const PuzzleResult& result, int targetTime) {
  allSolvedPuzzles[puzzle.id].push_back(result);
  // Bit n of the mask stands for entry n of themeStats, so one result counts towards several
  // themes.
  for (int theme = 0; theme < 64; ++theme)
    if (puzzle.themes >> theme & 1) themeStats[theme].Add(result, targetTime);
}

void StateShared::Save() {
  model.SetString("allSolvedPuzzles64", SerializeAllSolvedPuzzles(allSolvedPuzzles));
  model.Set("themeStats", themeStats);
  model.Save();
}

std::string StateShared::SerializeAllSolvedPuzzles(const SolvedPuzzles& puzzles) {
  Base64Writer writer;
  writer.Add(puzzles.size(), COUNT_BITS);
  for (const auto& [id, results] : puzzles) {
    writer.Add(id, ID_BITS);
    writer.Add(results.size(), RESULTS_BITS);
    for (const PuzzleResult& result : results) {
      writer.Add(result.timeTakenMs, TIME_BITS);
      writer.Add(result.succeeded);
      writer.Add(result.hintsUsed, HINTS_BITS);
    }
  }
  return writer.OutputToString();
}

std::optional<StateShared::SolvedPuzzles> StateShared::DeserializeAllSolvedPuzzles(const std::string& text) {
  constexpr int MOST_PUZZLES = 100'000'000;
  if (text.empty()) return {};
  SolvedPuzzles puzzles;
  // Declared outside the try block so that the error message can tell how far the reading got.
  int numRead = 0;
  try {
    Base64Reader reader(text);
    int count = reader.ReadInt(COUNT_BITS);
    if (count > MOST_PUZZLES) {
      Log::Error(fmt::format("DeserializeAllSolvedPuzzles - nPuzzles way too high: {0}", count));
      return {};
    }
    for (; numRead < count; ++numRead) {
      auto& results = puzzles[reader.ReadUInt(ID_BITS)];
      // If an id occurs twice in the text, the later results replace the earlier ones.
      results.clear();
      for (int left = reader.ReadInt(RESULTS_BITS); left > 0; --left) {
        // Braces make sure that the values are read in the order in which they were written.
        results.push_back(PuzzleResult{reader.ReadLong(TIME_BITS), reader.ReadBool(), reader.ReadInt(HINTS_BITS)});
      }
    }
    return puzzles;
  } catch (...) {
    Log::CurrentException();
    Log::Error(
        fmt::format("DeserializeAllSolvedPuzzles - Error deserializing allSolvedPuzzles - "
                    "numRead before failing:{0}",
                    numRead));
    // The puzzles read so far are dropped, so a partial history isn't taken for a whole one.
    return {};
  }
}

}  // namespace ChessPuzzles
