/*
 * Chooses which icons a level uses, turns them into a shuffled list of triples and hands them out
 * tile by tile, lower tiles first. InitializeNextTile is the single step behind both entry points:
 * it tops up stackIconNumbers from the list, scores the icons there against the tiles whose turn
 * has come, and picks at random among the best pairs. Initialize has to run before Reshuffle,
 * because it sets the level and the stack size that Reshuffle goes on using. Icon 0 means undealt
 * throughout, so the order in which icons are cleared, counted and set matters.
 */
#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/Log.h"

namespace TapMatch {
namespace {

std::string ListText(const std::vector<int>& numbers) {
  std::string text = "[ ";
  for (int number : numbers) text += std::to_string(number) + " ";
  return text + "]";
}

int RemoveRandomItem(std::vector<int>& items, Random& random) {
  auto item = items.begin() + random.Below(int(items.size()));
  // The value is read before erase, which invalidates the iterator. Both callers check first that
  // the list isn't empty.
  int value = *item;
  items.erase(item);
  return value;
}

struct IconGroup {
  int icon;
  int count;
};

// In the order in which the icons first appear.
std::vector<IconGroup> GroupByIcon(const std::vector<Tile*>& tiles) {
  std::vector<IconGroup> groups;
  for (const Tile* tile : tiles) {
    // Icons 5, 8, 5 give {5, 2} and {8, 1}. Reshuffle relies on this order when it compares its
    // stack with the tray.
    auto group = std::ranges::find(groups, tile->iconNumber, &IconGroup::icon);
    if (group == groups.end()) {
      groups.push_back({tile->iconNumber, 1});
    } else {
      ++group->count;
    }
  }
  return groups;
}

}  // namespace

void LevelInitializer::Initialize(Level& newLevel) {
  level = &newLevel;
  cappedIconsCount = level->levelJson.iconsCount;
  if (tileSet.TotalIconsCount() < cappedIconsCount) {
    Log::Error(level->path + " requires " + std::to_string(cappedIconsCount) + " icons but tile set has only " +
               std::to_string(tileSet.TotalIconsCount()));
    cappedIconsCount = tileSet.TotalIconsCount();
  }
  maxStackSize = GetAdjustedMaxStackSize(level->levelJson.initializeStackSize);

  std::vector<Tile*> undealt;
  // Tiles with an icon from the level file never pass through InitializeNextTile, so what GetScore
  // reads from them has to be computed here.
  for (auto& layer : level->layers) {
    for (Tile* tile : layer->allTiles) {
      if (tile->iconNumber > 0) tile->ComputeBlockedIconNumbers();
    }
  }
  std::ranges::copy_if(level->allTiles, std::back_inserter(undealt), [](Tile* tile) { return tile->iconNumber == 0; });

  ResetState();
  InitializeIconNumbersToUse();
  // A remainder makes the dealing fail: 4 tiles give one triple, the fourth tile finds an empty
  // stack, and InitializeNextTile throws.
  InitializeIconNumbersPlaceOrder(int(undealt.size()) / 3);
  SetTilesToDeal(std::move(undealt));
  while (!tiles.empty()) InitializeNextTile(StackLimit::Tray);
  if (!stackIconNumbers.empty()) {
    throw std::logic_error("Stack isn't empty after initialize: " + ListText(stackIconNumbers));
  }
}

void LevelInitializer::Reshuffle() {
  ResetState();
  iconNumbersToUse.clear();
  iconNumbersPlaceOrder.clear();
  // The icons have to be counted before the loop below sets them to 0.
  AddIconsToPlaceOrder(level->allTiles);
  random.Shuffle(iconNumbersPlaceOrder);
  for (Tile* tile : level->allTiles) {
    tile->iconNumber = 0;
    tile->blockedIconNumbers.clear();
  }

  SetTilesToDeal(level->allTiles);
  while (HasIconsToDraw() || !stackIconNumbers.empty()) InitializeNextTile(StackLimit::Tray);

  // Each icon in the tray gets the tiles that are missing from its triple.
  std::vector<Tile*> inTray = level->stack.UnsolvedTiles();
  // These tiles are dealt last and so can be tapped first. With two 5s in the tray,
  // blockedStackCount becomes 2, three 5s are drawn, and one step leaves the two that stand for
  // the tray. The normal limit would be in the way: with one triple left it is at most 3, while
  // the stack may already hold icons of earlier groups.
  for (IconGroup group : GroupByIcon(inTray)) {
    iconNumbersPlaceOrder.push_back(group.icon);
    blockedStackCount += group.count;
    do {
      InitializeNextTile(StackLimit::None);
    } while (int(stackIconNumbers.size()) > blockedStackCount);
  }
  while (!tiles.empty()) InitializeNextTile(StackLimit::None);

  std::vector<int> trayIcons;
  for (const Tile* tile : inTray) trayIcons.push_back(tile->iconNumber);
  // The order counts too. LevelStack keeps equal icons side by side, so groups in the order of
  // first appearance give the same sequence as the slots.
  if (trayIcons != stackIconNumbers) {
    throw std::logic_error("Stack isn't same as before reshuffle: " + ListText(trayIcons) + " vs. " +
                           ListText(stackIconNumbers));
  }
}

// singleIconNumbers isn't touched, so Reshuffle goes on scoring with the set that Initialize made.
void LevelInitializer::ResetState() {
  stackIconNumbers.clear();
  blockedStackCount = 0;
  iconNumbersPlaceOrderIndex = 0;
  dealingOrder.clear();
}

// Puts the other icons in front and the mandatory ones behind them, because those at the back repeat.
void LevelInitializer::InitializeIconNumbersToUse() {
  iconNumbersToUse.clear();
  std::vector<int> candidates = tileSet.mandatoryIconNumbers;
  int count = RemoveAlreadyInitializedTiles(cappedIconsCount, candidates);
  while (int(iconNumbersToUse.size()) < count && !candidates.empty()) {
    iconNumbersToUse.push_back(RemoveRandomItem(candidates, random));
  }

  std::ranges::copy(tileSet.otherIconNumbers, std::back_inserter(candidates));
  count = RemoveAlreadyInitializedTiles(count, candidates);
  // More icons than the board has triples would be of no use, so 51 tiles with 20 wanted icons
  // give 17. The count may have dropped to 0 or below through icons from the file, and the undealt
  // tiles still need one to use.
  int target = std::min(std::max(count, 1), int(level->allTiles.size()) / 3);
  while (int(iconNumbersToUse.size()) < target) {
    if (candidates.empty()) {
      throw std::logic_error("Not enougth icons in tile set! Want: " + std::to_string(count) +
                             " has: " + std::to_string(tileSet.mandatoryIconNumbers.size()) + "+" +
                             std::to_string(tileSet.otherIconNumbers.size()));
    }
    iconNumbersToUse.insert(iconNumbersToUse.begin(), RemoveRandomItem(candidates, random));
  }
}

// Erasing the match makes an icon count once, however many tiles carry it: a limit of 9 and tiles
// with 7, 7 and 3, both candidates, give 7.
int LevelInitializer::RemoveAlreadyInitializedTiles(int iconsCount, std::vector<int>& candidates) const {
  for (const Tile* tile : level->allTiles) {
    auto candidate = std::ranges::find(candidates, tile->iconNumber);
    if (tile->iconNumber == 0 || candidate == candidates.end()) continue;
    candidates.erase(candidate);
    --iconsCount;
  }
  return iconsCount;
}

void LevelInitializer::InitializeIconNumbersPlaceOrder(int triples) {
  int count = int(iconNumbersToUse.size()), half = count / 2;
  // With 9 icons half is 4, so the first 3 are single, and 20 triples take the indices 0 to 8, 3
  // to 8 and 3 to 7. With fewer than 4 icons none is single.
  singleIconNumbers = {iconNumbersToUse.begin(), iconNumbersToUse.begin() + std::max(half - 1, 0)};

  iconNumbersPlaceOrder.clear();
  for (int i = 0; int(iconNumbersPlaceOrder.size()) < triples; ++i) {
    // All icons are used once, and then only those that aren't single are repeated.
    if (i == count) i = std::max(half - 1, 0);
    iconNumbersPlaceOrder.push_back(iconNumbersToUse[i]);
  }
  random.Shuffle(iconNumbersPlaceOrder);
}

void LevelInitializer::AddIconsToPlaceOrder(const std::vector<Tile*>& boardTiles) {
  for (IconGroup group : GroupByIcon(boardTiles)) {
    // The division leaves out tiles whose triple lies partly in the tray: of 7 board tiles with
    // icon 5 and 2 in the tray, 6 are covered here, and the last by the loop over the tray in
    // Reshuffle.
    iconNumbersPlaceOrder.insert(iconNumbersPlaceOrder.end(), group.count / 3, group.icon);
  }
}

void LevelInitializer::SetTilesToDeal(std::vector<Tile*> undealt) {
  tiles.clear();
  for (Tile* tile : undealt) tiles.push_back({tile, tile->GetTilesBelow()});
}

void LevelInitializer::DrawIcons(StackLimit stackLimit) {
  // This counts triples, not icons. With maxStackSize 7 and 10 triples left the limit is 7, so an
  // empty stack gets two triples, as a third would make 9. With 2 left the limit is 4, and a
  // triple is drawn only if at most one icon remains.
  int left = int(iconNumbersPlaceOrder.size()) - iconNumbersPlaceOrderIndex;
  // The start of the level is dealt last, and only a few triples should be open there.
  int limit = std::min(maxStackSize, left / 2 + 3);
  while (HasIconsToDraw() && (stackLimit == StackLimit::None || int(stackIconNumbers.size()) + 3 <= limit)) {
    stackIconNumbers.insert(stackIconNumbers.end(), 3, iconNumbersPlaceOrder[iconNumbersPlaceOrderIndex++]);
  }
}

void LevelInitializer::InitializeNextTile(StackLimit stackLimit) {
  DrawIcons(stackLimit);
  // This also catches an empty stack with nothing left to draw, where both numbers are 0.
  if (blockedStackCount >= int(stackIconNumbers.size())) {
    throw std::logic_error("All tiles are blocked: " + std::to_string(blockedStackCount));
  }

  std::vector<TilePlacement> best = GetBestPlacements();
  if (best.empty()) throw std::logic_error("tilePlacements empty in level " + level->path);

  auto [stackIndex, tileIndex] = random.Element(best);
  Tile* tile = tiles[tileIndex].tile;
  tile->iconNumber = stackIconNumbers[stackIndex];
  // GetScore reads the result when a tile above this one gets its turn.
  tile->ComputeBlockedIconNumbers();
  dealingOrder.push_back(tile);
  stackIconNumbers.erase(stackIconNumbers.begin() + stackIndex);
  tiles.erase(tiles.begin() + tileIndex);
}

// The indices of the tiles for which all tiles below them already have their icons.
std::vector<int> LevelInitializer::GetCandidates() const {
  std::vector<int> candidates;
  for (int i = 0; i < int(tiles.size()); ++i) {
    if (std::ranges::all_of(tiles[i].below, [](const Tile* tile) { return tile->iconNumber != 0; })) {
      candidates.push_back(i);
    }
  }
  return candidates;
}

std::vector<LevelInitializer::TilePlacement> LevelInitializer::GetBestPlacements() const {
  std::vector<int> candidates = GetCandidates();
  std::vector<TilePlacement> best;
  int bestScore = 0;
  std::vector<int> scores;
  // Starting behind the blocked icons keeps those of the tray from being placed. Each copy of an
  // icon adds its own entries, so in a tie three copies weigh three times as much as one.
  for (int stackIndex = blockedStackCount; stackIndex < int(stackIconNumbers.size()); ++stackIndex) {
    int icon = stackIconNumbers[stackIndex];
    // Equal icons lie side by side and score the same.
    if (stackIndex == blockedStackCount || icon != stackIconNumbers[stackIndex - 1]) {
      scores.clear();
      for (int tileIndex : candidates) scores.push_back(GetScore(tiles[tileIndex], icon));
    }
    for (std::size_t i = 0; i < candidates.size(); ++i) {
      // Scores can be negative, so the first one has to count whatever bestScore starts with.
      if (best.empty() || scores[i] > bestScore) {
        best.clear();
        bestScore = scores[i];
      }
      if (scores[i] == bestScore) best.push_back({stackIndex, candidates[i]});
    }
  }
  return best;
}

int LevelInitializer::CountInStack(int icon) const { return int(std::ranges::count(stackIconNumbers, icon)); }

int LevelInitializer::GetScore(const UndealtTile& undealt, int icon) const {
  int score = 0;
  if (singleIconNumbers.contains(icon)) {
    // If an icon has only one triple, two of its tiles lie deep and one near the top, so that the player has to keep a
    // slot for it.
    constexpr int byCount[] = {-300, 5, 300};
    int count = CountInStack(icon);
    if (count > 3) throw std::logic_error("Cannot happen! " + std::to_string(count));
    // The count includes the icon being placed, so it is at least 1. The first tile of the triple
    // gets 300, the second 5, and the last -300, which puts it off while other choices score
    // better.
    score += byCount[count - 1];
  }
  for (const Tile* below : undealt.below) {
    // A tile below with the same icon costs 150, or 100 if its blockedIconNumbers contain that
    // icon as well.
    if (below->iconNumber == icon) score -= 150;
    if (below->blockedIconNumbers.contains(icon)) score += 50;
  }
  // Keeps equal tiles of a layer apart.
  for (const Tile* other : undealt.tile->GetLayer()->allTiles) {
    if (other->iconNumber != icon) continue;
    // The two directions count separately, in fine cells: an equal tile 1 to the side and 6 up
    // costs 20, and one in the same column costs 40 however far away it is.
    score -= 20 * std::max(0, 2 - std::abs(other->X() - undealt.tile->X()));
    score -= 20 * std::max(0, 2 - std::abs(other->Y() - undealt.tile->Y()));
  }
  return score;
}

}  // namespace TapMatch
