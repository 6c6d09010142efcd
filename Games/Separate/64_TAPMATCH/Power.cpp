/*
 * Counts the uses that the player has of three powers and picks the tiles that one of them pulls.
 * Each power keeps two stored counters, one of gains and one of uses, and their difference is what
 * is left. FindAll builds the powers once, each loading its counters, and the other functions work
 * on these shared objects. Whatever changes a counter here also saves it.
 */
#include "Games/Separate/64_TAPMATCH/Power.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"

namespace TapMatch {
namespace {

constexpr const char* INCREASED_COUNT_PREF = "increasedCount";
constexpr const char* USED_COUNT_PREF = "usedCount";
constexpr int INITIAL_AMOUNT = 0;

// How many of the powers are granted, from the first on.
int GrantedCount(Difficulty difficulty) {
  switch (difficulty) {
    case Difficulty::Easy:
      return 3;
    case Difficulty::Medium:
      return 2;
    case Difficulty::Hard:
      return 1;
    default:
      return 0;
  }
}

}  // namespace

Power::Power(std::string shortType, TutorialLevel unlockLevel)
    : ModelBase("TapMatch.Power", std::move(shortType)), unlockLevelNumber(int(unlockLevel)) {
  Power::Load();
}

std::span<Power> Power::FindAll() {
  // The order must match Power::Type, which is used as the index, and it decides who is granted
  // first: Medium reaches back and complete, but not reshuffle.
  static std::array powers{Power("back", TutorialLevel::BackPower), Power("complete", TutorialLevel::CompletePower),
                           Power("reshuffle", TutorialLevel::ReshufflePower)};
  return powers;
}

Power& Power::FindByShortType(std::string_view shortType) {
  auto power = std::ranges::find(FindAll(), shortType, [](const Power& each) { return *each.storageId; });
  if (power == FindAll().end()) throw std::out_of_range(std::string(shortType) + " was not intialized!");
  return *power;
}

void Power::GrantFor(Difficulty difficulty) {
  for (int i = 0; Power & power : FindAll()) {
    bool isGranted = i++ < GrantedCount(difficulty);
    // Moves only the gains, so the count of uses survives. With 5 gained and 3 used, a granted
    // power keeps its 2; with 3 and 3 it gets 4 gained, so one use. One that is not granted gets
    // 3, so none.
    power.increasedCount = power.usedCount + (isGranted ? std::max(power.Amount(), 1) : 0);
    power.Save();
  }
}

bool Power::IsLocked() const { return TapMatchUser::Instance().CurrentLevelNumberUncapped() < unlockLevelNumber; }

void Power::Increase() {
  ++increasedCount;
  Save();
}

void Power::Use(Cost cost) {
  if (cost == Cost::Free) {
    // Raising both counters records the use and leaves the amount as it was.
    ++increasedCount;
  } else if (Amount() <= 0) {
    throw std::logic_error("Not enough " + *storageId + ": " + std::to_string(Amount()));
  }
  ++usedCount;
  Save();
}

void Power::Load() {
  // Even damaged values must not overflow when they are increased or subtracted.
  constexpr int MOST = 1'000'000'000;
  // The counters are clamped apart, so 0 gained and 4 used still give -4. Use refuses that, and
  // GrantFor lifts a granted power to 1.
  increasedCount = std::clamp(GetPrefInt(INCREASED_COUNT_PREF, INITIAL_AMOUNT), 0, MOST);
  usedCount = std::clamp(GetPrefInt(USED_COUNT_PREF, 0), 0, MOST);
}

void Power::Save() {
  SetPrefInt(INCREASED_COUNT_PREF, increasedCount);
  SetPrefInt(USED_COUNT_PREF, usedCount);
  ModelBase::Save();
}

std::vector<Tile*> TilesToComplete(const Level& level, Random& random) {
  std::vector<Tile*> inTray = level.stack.UnsolvedTiles();
  auto groupSize = [&](const Tile* tile) { return std::ranges::count(inTray, tile->iconNumber, &Tile::iconNumber); };

  std::vector<Tile*> candidates = inTray.empty() ? level.accessibleTiles : inTray;
  // The maximum below needs at least one candidate.
  if (candidates.empty()) return {};
  // With an empty tray this is 0, and every accessible tile stays a candidate.
  auto largest = groupSize(std::ranges::max(candidates, {}, groupSize));
  std::erase_if(candidates, [&](const Tile* tile) { return groupSize(tile) < largest; });
  int icon = random.Element(candidates)->iconNumber;

  std::vector<Tile*> tiles = level.allTiles;
  std::erase_if(tiles, [&](const Tile* tile) { return tile->stacking || tile->iconNumber != icon; });
  std::ranges::stable_sort(tiles, std::greater{},
                           [](const Tile* tile) { return std::pair(tile->IsAccessible(), tile->GetLayer()->index); });
  // Two alike in the tray leave 1 tile to pull, a single one leaves 2, an empty tray 3. The
  // minimum keeps resize from adding null pointers when fewer tiles remain.
  tiles.resize(std::min(tiles.size(), std::size_t(3 - largest)));
  std::ranges::stable_sort(tiles, {}, &Tile::X);
  return tiles;
}

}  // namespace TapMatch
