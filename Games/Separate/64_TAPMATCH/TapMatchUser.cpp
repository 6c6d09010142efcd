/*
 * Keeps the player's progress in three places. Whether a level was ever lost is stored under this
 * model's own prefs, the level number belongs to the GameUser of this game, and the counts per
 * level live in a static map until the program ends. Levels are found through the capped number,
 * which LevelProgress also uses to know how far to look.
 */
#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"

#include <algorithm>
#include <map>

#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "foundation/GameUser.h"

namespace TapMatch {
namespace {

constexpr const char* HAS_EVER_LOST_PREF = "hasEverLost";

}  // namespace

TapMatchUser& TapMatchUser::Instance() {
  static TapMatchUser instance;
  return instance;
}

// The short type is left empty as there is one user, so the keys have no part for it, unlike those
// of a Power.
TapMatchUser::TapMatchUser() : ModelBase("TapMatch.TapMatchUser", {}) { TapMatchUser::Load(); }

void TapMatchUser::Load() {
  ModelBase::Load();
  hasEverLost = GetPrefBool(HAS_EVER_LOST_PREF, false);
}

void TapMatchUser::Save() {
  SetPrefBool(HAS_EVER_LOST_PREF, hasEverLost);
  ModelBase::Save();
}

// Looked up on each call and not cached, so a replaced GameUser is noticed.
int TapMatchUser::CurrentLevelNumberUncapped() const { return GameUser::FindOrInitialize(GAME_ID).levelNumber; }

int TapMatchUser::CurrentLevelNumberCapped() const { return Chapter::CappedLevelNumber(CurrentLevelNumberUncapped()); }

int TapMatchUser::CurrentChapterNumber() const {
  const LevelConfigs& configs = LevelLoader::Configs();
  return configs.GetChapterNumber(configs.GetLevelPath(CurrentLevelNumberCapped()));
}

void TapMatchUser::IncreaseLevelNumber() { GameUser::FindOrInitialize(GAME_ID).IncreaseLevelNumber(); }

LevelProgress& LevelProgress::FindOrInitializeByLevelNumber(int levelNumber) {
  static std::map<int, LevelProgress> progressByLevelNumber;
  // A new level starts with zero counts. References into a map stay valid when others are added,
  // so callers may keep them.
  LevelProgress& progress = progressByLevelNumber[levelNumber];
  // Set on every call, as assigning an empty progress resets the number too.
  progress.levelNumber = levelNumber;
  return progress;
}

std::vector<LevelProgress*> LevelProgress::FindAll() {
  std::vector<LevelProgress*> all;
  int last = TapMatchUser::Instance().CurrentLevelNumberCapped();
  // Creates the entries that are missing, so levels not yet played appear with zero counts.
  for (int number = 1; number <= last; ++number) all.push_back(&FindOrInitializeByLevelNumber(number));
  return all;
}

bool LevelProgress::HasLostBefore() {
  return std::ranges::any_of(FindAll(), [](const LevelProgress* progress) { return progress->lostCount > 0; });
}

void LevelProgress::LevelFinished(const Level& level) {
  ++playedCount;
  // Any reason other than Success counts as a loss.
  ++(level.finishReason == Level::FinishReason::Success ? solvedCount : lostCount);
}

}  // namespace TapMatch
