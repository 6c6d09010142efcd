// Measures how often the computer wins against simple players of three strengths, at each difficulty.
//
//   measure_opponents [GAMES] [NAME...]
//
// GAMES is the number of games for each combination, by default 20. NAME is a game from the table below; without one,
// all are measured.

#include <fmt/format.h>

#include <charconv>
#include <cstdio>
#include <string_view>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Random.h"
#include "tools/MeasureOpponents/Match.h"

namespace {

struct Game {
  std::string_view name;
  Tally (*play)(Difficulty, Strength, int games);
};
constexpr Game GAMES[] = {{"chess", PlayChess},
                          {"checkers", PlayCheckers},
                          {"four_in_a_row", PlayFourInARow},
                          {"mancala", PlayMancala},
                          {"memory_pairs", PlayMemoryPairs},
                          {"pool", PlayPool},
                          {"table_tennis", PlayTableTennis}};

void Print(std::string_view text) {
  std::fwrite(text.data(), 1, text.size(), stdout);
  std::fflush(stdout);
}

// The app logs every search. Here, only errors are shown.
void HearOnlyFaults() {
  if (!std::freopen("/dev/null", "w", stderr)) return;
  EngineLog::Subscribe([](const EngineLog::Entry& entry) {
    if (entry.IsFault()) Print("\n" + entry.text + "\n");
  });
}

void Measure(const Game& game, int games) {
  Print(fmt::format("| {:<13} |", game.name));
  for (Strength strength : {Strength::Beginner, Strength::Average, Strength::Good}) {
    for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
      Random::Get().Seed(1);
      int won = game.play(difficulty, strength, games).computer;
      Print(fmt::format("{}{:3}", difficulty == Difficulty::Easy ? " " : " / ", 100 * won / games));
    }
    Print(" % |");
  }
  Print("\n");
}

}  // namespace

int main(int argumentCount, char** arguments) {
  int games = 20;
  std::vector<std::string_view> names(arguments + 1, arguments + argumentCount);
  if (!names.empty() && std::from_chars(names[0].begin(), names[0].end(), games).ptr == names[0].end()) {
    names.erase(names.begin());
  }
  auto isGame = [](std::string_view name) { return std::ranges::count(GAMES, name, &Game::name) > 0; };
  if (games < 1 || !std::ranges::all_of(names, isGame)) {
    std::fputs("usage: measure_opponents [GAMES] [NAME...]\n", stderr);
    return 2;
  }

  HearOnlyFaults();
  Clock::Get().DriveByHand(NEVER);
  Print(fmt::format("How often the computer wins on Easy / Medium / Hard, in {} games each\n\n", games));
  Print("| game          | beginner          | average           | good              |\n|---|---|---|---|\n");
  for (const Game& game : GAMES) {
    if (names.empty() || std::ranges::count(names, game.name) > 0) Measure(game, games);
  }
  return EngineLog::FaultCount() > 0;
}
