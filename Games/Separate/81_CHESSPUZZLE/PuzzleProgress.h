#pragma once

#include <array>
#include <map>
#include <optional>
#include <vector>

#include "Games/Separate/81_CHESSPUZZLE/PuzzleCompact.h"
#include "foundation/Difficulty.h"
#include "foundation/Model.h"

namespace ChessPuzzles {

// How one puzzle went.
struct PuzzleResult {
  std::int64_t timeTakenMs = 0;
  bool succeeded = false;
  int hintsUsed = 0;

  bool operator==(const PuzzleResult&) const = default;
  std::string ToString() const;
  JSON_MEMBERS(timeTakenMs, succeeded, hintsUsed)
};

struct RecentPuzzleInf {
  std::optional<PuzzleCompact> puzzle;
  std::int64_t timeTakenMs = 0;
  bool succeeded = false;
  int hintsUsed = 0;

  std::string ToString() const;
  JSON_MEMBERS(puzzle, timeTakenMs, succeeded, hintsUsed)
};

// What a player begins with, and how many solved puzzles earn a free hint: at first, and later at most.
struct Settings {
  int startElo = 0;
  int startNumHints = 0;
  int extraHintEveryInitial = 5;
  int extraHintEveryMax = 6;
};

struct SettingsByDifficulty {
  Settings easySettings{.startElo = 400, .startNumHints = 3};
  Settings mediumSettings{.startElo = 700, .startNumHints = 2};
  Settings hardSettings{.startElo = 1000, .startNumHints = 1};

  const Settings& GetSettings(Difficulty difficulty) const;
};

// The player's progress on one difficulty; stored by GameState under the game name "chess_puzz".
struct StateForDiff {
  static constexpr std::size_t MOST_RECENT_PUZZLES = 20;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings)
      : userRating(settings.startElo),
        currentExtraHintEvery(settings.extraHintEveryInitial),
        numHintsRemaining(settings.startNumHints) {}

  int level = 1;
  double userRating = 0;
  int totalNumPuzzlesDone = 0;
  int currentExtraHintEvery = 0;  // puzzles to solve for the next free hint
  int numSolvedSinceLastHintGift = 0;
  bool haveStoppedExplainingPuzzles = false;
  int moveN = 0;  // the number of moves that have been made
  bool failedAlready = false;
  bool finishedAlready = false;
  int numHintsUsedThisPuzzle = 0;
  int numHintsRemaining = 0;
  bool gotHintThisTurn = false;
  int currentStreak = 0;
  std::vector<RecentPuzzleInf> recentPuzzles;  // oldest first
  std::optional<PuzzleCompact> puzzle;
  std::int64_t timeSoFarOnThisPuzzleMs = 0;

  void AddRecentPuzzle(const PuzzleCompact& finished, const PuzzleResult& result);
  // Called for a puzzle that was solved without a mistake. Raises the level and the streak, and now and then grants a
  // free hint.
  void CountCleanSolve(const Settings& settings);
  // Whether the last puzzle has brought a free hint.
  bool HasEarnedHint() const { return finishedAlready && !failedAlready && numSolvedSinceLastHintGift == 0; }
  // Uses up a hint, but only the first time in each turn.
  void TakeHint();

  JSON_MEMBERS(level, userRating, totalNumPuzzlesDone, currentExtraHintEvery, numSolvedSinceLastHintGift,
               haveStoppedExplainingPuzzles, moveN, failedAlready, finishedAlready, numHintsUsedThisPuzzle,
               numHintsRemaining, gotHintThisTurn, currentStreak, recentPuzzles, puzzle, timeSoFarOnThisPuzzleMs)
};

// How hard the player finds the puzzles with one theme.
struct ThemeStats {
  double totalTime = 0;  // in multiples of the expected time
  int count = 0;
  int nFails = 0;

  float AverageTime() const { return float((totalTime + 6 * nFails) / count); }
  void Add(const PuzzleResult& result, int targetTime);

  JSON_MEMBERS(totalTime, count, nFails)
};

// Every result of every puzzle that the player ever finished, on all difficulties.
class StateShared {
 public:
  using SolvedPuzzles = std::map<std::uint32_t, std::vector<PuzzleResult>>;

  StateShared();

  void Add(const PuzzleCompact& puzzle, const PuzzleResult& result, int targetTime);
  void Save();

  static std::string SerializeAllSolvedPuzzles(const SolvedPuzzles& puzzles);
  // Returns nothing if the text is empty or damaged.
  static std::optional<SolvedPuzzles> DeserializeAllSolvedPuzzles(const std::string& text);

  SolvedPuzzles allSolvedPuzzles;  // by puzzle id
  std::array<ThemeStats, 64> themeStats{};

 private:
  Model model{"chess_puzz_shared"};
};

}  // namespace ChessPuzzles
