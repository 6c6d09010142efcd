/*
 * Holds the rules of 2248 as numbers on a grid, where 0 is an empty cell. Blocks pass CanJoin one
 * by one, Merge turns the chain into one block, and RefillBoard closes the gaps. AreWeStuck and
 * CheckForNewHigh then judge the full board. If the new high raises minBlockNumber,
 * RemoveBlocksBelowMinimum makes gaps for another refill. ToState and Resume carry a game over to
 * the next session.
 */
#include "Games/Separate/2248/Z248Game.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "foundation/Enforce.h"
#include "foundation/ForDifficulty.h"
#include "foundation/Log.h"
#include "foundation/NumberExtensions.h"

namespace Z248 {
namespace {

constexpr auto VALUE = [](const Grid2D<double>::CellInf& block) { return block.cell; };

bool IsPowerOf2(double value) {
  int exponent;
  // frexp gives a fraction from 0.5 up to 1, which is exactly 0.5 for powers of two: 8 is 0.5 *
  // 16, but 6 is 0.75 * 8.
  return value >= 2 && std::isfinite(value) && std::frexp(value, &exponent) == 0.5;
}

bool Fits(const StateForDiff& state, const Grid2D<double>& board) {
  Grid2D<bool> taken(board.Width(), board.Height());
  for (const BlockInf& block : state.blocks) {
    if (!board.IsValid(block.x, block.y) || taken.Get(block.x, block.y) || !IsPowerOf2(block.value)) return false;
    taken.Set(block.x, block.y, true);
  }
  // A minimum of 2 or less needs no check, as Resume raises it to at least 2.
  return std::isfinite(state.score) && (state.minBlockNumber <= 2 || IsPowerOf2(state.minBlockNumber));
}

}  // namespace

Settings GetSettings(Difficulty difficulty) { return {.rows = ForDifficulty(difficulty, 7, 6, 5), .columns = 5}; }

std::optional<Z248Game> Z248Game::Resume(const StateForDiff& state, const Settings& settings) {
  if (state.gameIsFinished) return {};
  if (!Enforce::NotEmpty(state.blocks, "gameIsFinished was false, but no blocks in stored state!")) return {};
  Z248Game game(settings);
  if (!Fits(state, game.board)) {
    Log::Error("A saved game of 2248 doesn't fit the board and is dropped: " + ToJson(state));
    return {};
  }
  game.score = state.score;
  for (const BlockInf& block : state.blocks) game.board.Set(block.x, block.y, block.value);
  // The player may have left after a new highest number, but before the blocks that are now too small were removed.
  game.highestBlockNumber = std::ranges::max(state.blocks, {}, &BlockInf::value).value;
  // A game saved with a 4096 and a minimum of 2 gets a minimum of 4, and its 2s are removed. The
  // next refill closes the gaps.
  game.minBlockNumber = std::max(state.minBlockNumber, MinimumFor(game.highestBlockNumber, 2));
  game.RemoveBlocksBelowMinimum();
  return game;
}

bool Z248Game::CanJoin(const std::vector<Vec2Int>& chain, Vec2Int block) const {
  // Refuses empty cells and those outside the board, so that Get is valid below.
  if (board.GetOrDefault(block) == 0) return false;
  if (chain.empty()) return true;
  if (std::ranges::find(chain, block) != chain.end()) return false;
  double value = board.Get(block), last = board.Get(chain.back());
  Vec2Int step = block - chain.back();
  if (std::abs(step.x) > 1 || std::abs(step.y) > 1) return false;
  // A chain must start with two equal numbers before it may double: 2, 2, 4, 4, 8 is allowed, but
  // 2, 4 isn't.
  return value == last || (value == 2 * last && chain.size() > 1);
}

double Z248Game::GetNewTileValue(const std::vector<Vec2Int>& chain) const {
  double sum = 0;
  for (Vec2Int block : chain) sum += board.Get(block);
  return IntExtensions::NextPowerOf2(sum);
}

BlockInf Z248Game::Merge(const std::vector<Vec2Int>& chain) {
  // Has to be read before the cells are cleared.
  double value = GetNewTileValue(chain);
  for (Vec2Int block : chain) board.Set(block, 0);
  board.Set(chain.back(), value);
  score += value;
  return {value, chain.back().x, chain.back().y};
}

Refill Z248Game::RefillBoard(Random& random) {
  Refill refill;
  std::vector<double> created;
  for (int x = 0; x < board.Width(); ++x) {
    // Goes up from the bottom and moves each block to the lowest free row. What remains from
    // lowestFree up to row 0 is empty and gets new numbers, the lowest first.
    int lowestFree = board.Height() - 1;
    for (int y = board.Height() - 1; y >= 0; --y) {
      if (board.Get(x, y) == 0) continue;
      if (y != lowestFree) {
        refill.falls.push_back({x, y, lowestFree});
        board.Set(x, lowestFree, board.Get(x, y));
        board.Set(x, y, 0);
      }
      --lowestFree;
    }
    for (int y = lowestFree; y >= 0; --y) {
      board.Set(x, y, DrawNewValue(created, random));
      refill.newBlocks.push_back({board.Get(x, y), x, y});
    }
  }
  // The numbers of the first refill are the starting point, so they don't count as a new high.
  if (std::exchange(isFirstRefill, false)) highestBlockNumber = (*std::ranges::max_element(board, {}, VALUE)).cell;
  return refill;
}

// Draws a number and, with a small chance, replaces it with the minimum. If the result has already come up often in
// this refill, half of the time this chance is drawn again, but not the number.
double Z248Game::DrawNewValue(std::vector<double>& created, Random& random) const {
  constexpr float MINIMUM_CHANCE = 0.06f;
  constexpr int HIGHEST_STEP = 6;
  // With a minimum of 2, the steps from 0 to 6 give 2 to 128.
  double step = std::ldexp(minBlockNumber, random.Range(0, HIGHEST_STEP + 1));
  auto draw = [&] { return random.Value() < MINIMUM_CHANCE ? minBlockNumber : step; };

  double value = draw();
  // On a board of 5 by 7 cells, a number has come up often after more than 5 times, and the
  // minimum after more than 6.
  float often = float(board.Width() * board.Height()) / 7 + (value == minBlockNumber ? 1 : 0);
  if (float(std::ranges::count(created, value)) > often && random.Value() < 0.5f) value = draw();
  created.push_back(value);
  return value;
}

std::optional<NewHigh> Z248Game::CheckForNewHigh() {
  auto [value, x, y] = *std::ranges::max_element(board, {}, VALUE);
  if (value <= highestBlockNumber) return {};
  Log::Info(fmt::format("New 'high' - {}!", value));
  // MinimumWith compares with the old highestBlockNumber, so that may only change afterwards,
  // within the check below.
  double oldMinimum = std::exchange(minBlockNumber, MinimumWith(value));
  Enforce::GreaterThanOrEqual(value / std::exchange(highestBlockNumber, value), 2);
  bool minimumRose = minBlockNumber > oldMinimum;
  if (minimumRose) {
    Log::Info(fmt::format("minBlockNumber increased! [newHigh:{}, minBlockNum:{}, prevMinBlockNum:{}]", value,
                          minBlockNumber, oldMinimum));
  }
  return NewHigh{{value, x, y}, minimumRose};
}

double Z248Game::MinimumWith(double highest) const {
  if (highest <= highestBlockNumber) return minBlockNumber;
  // The minimum grows by the same factor as the highest number: 512 after 256 doubles it.
  if (eliminateEveryNewHigh) return highest / highestBlockNumber * minBlockNumber;
  return MinimumFor(highest, minBlockNumber);
}

std::vector<BlockInf> Z248Game::RemoveBlocksBelowMinimum() {
  std::vector<BlockInf> removed;
  for (auto [value, x, y] : board) {
    if (value == 0 || value >= minBlockNumber) continue;
    removed.push_back({value, x, y});
    board.Set(x, y, 0);
  }
  return removed;
}

void Z248Game::MultiplyAllBlocksBy(double factor) {
  // highestBlockNumber stays as it is, so the next CheckForNewHigh notices the larger numbers.
  for (auto [value, x, y] : board) board.Set(x, y, value * factor);
}

bool Z248Game::AreWeStuck() const {
  // A new high may not have been handled yet. Blocks below the minimum that it brings will be
  // removed, which makes room for new ones, so the game can go on.
  double minimum = MinimumWith((*std::ranges::max_element(board, {}, VALUE)).cell);
  return std::ranges::none_of(board, [&](const auto& block) {
    // Looking for equal neighbours is enough, as each chain has to start with such a pair.
    return block.cell < minimum || std::ranges::any_of(board.AllNeighbours(block.x, block.y),
                                                       [&](const auto& other) { return other.cell == block.cell; });
  });
}

StateForDiff Z248Game::ToState() const {
  StateForDiff state;
  for (auto [value, x, y] : board) {
    if (value != 0) state.blocks.push_back({value, x, y});
  }
  // The default state has no blocks, so Resume refuses it.
  if (state.blocks.empty() || AreWeStuck()) return {};
  state.score = score;
  state.minBlockNumber = minBlockNumber;
  state.gameIsFinished = false;
  return state;
}

double MinimumFor(double newHigh, double oldMinimum) {
  constexpr double LAST_THRESHOLD = 524288;
  if (newHigh < 4096) return oldMinimum;
  if (newHigh < 32768) return 4;
  if (newHigh < 131072) return 8;
  if (newHigh < 262144) return 16;
  if (newHigh < LAST_THRESHOLD) return 32;
  double minimum = 64;
  // The minimum doubles each time the threshold grows by 2.4. 1048576 is below 1258291.2 and keeps
  // 64, while 2097152 is above it and gets 128.
  for (double threshold = LAST_THRESHOLD; threshold < newHigh;) {
    threshold *= 2.4;
    if (newHigh >= threshold) minimum *= 2;
  }
  return minimum;
}

}  // namespace Z248
