/*
 * Holds the tiles, score and undo step of one game, apart from how they are shown. Shift works out
 * a whole move at once and returns it as slides, merged tiles and the new tile, which the
 * controller then animates. The same record is kept with the earlier tiles and score, so that Undo
 * can restore them and hand the move back to be played in reverse. ToState and Resume carry a game
 * over to a later session, but without that undo step.
 */
#include "Games/Separate/2048/Z048Game.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <utility>

#include "engine/base/EnumNames.h"
#include "foundation/Enforce.h"
#include "foundation/ForDifficulty.h"
#include "foundation/Log.h"

namespace Z048 {
namespace {

// The product comes before the shift: 16 cells would give 2 << 16 = 131072.
constexpr int HIGHEST_TILE = 2 << SIZE * SIZE;  // the highest number that is possible on the board

// The list must not be empty, as there would be no maximum.
int HighestTile(const std::vector<BlockInf>& blocks) { return std::ranges::max(blocks, {}, &BlockInf::value).value; }

bool IsInside(Vec2Int cell) { return cell.x >= 0 && cell.x < SIZE && cell.y >= 0 && cell.y < SIZE; }

bool IsPossible(const std::vector<BlockInf>& blocks) {
  Board board{};
  for (const BlockInf& block : blocks) {
    // Has to come first, as the cell is used as an index below.
    if (!IsInside({block.x, block.y})) return false;
    if (block.value < 2 || block.value > HIGHEST_TILE || !std::has_single_bit(unsigned(block.value))) return false;
    // A number that was already there means that two tiles share a cell.
    if (std::exchange(board[block.y][block.x], block.value) != 0) return false;
  }
  return true;
}

}  // namespace

Z048Game::Z048Game(const NewTileSettings& settings, Random& random)
    : numUndosRemaining(ForDifficulty(settings.difficulty, 2, 1, 0)), settings(settings) {
  SpawnBlocks(2, random);
  previousHigh = HighestTile(blocks);
}

std::optional<Z048Game> Z048Game::Resume(const StateForDiff& state, const NewTileSettings& settings) {
  if (state.gameIsFinished) return {};
  if (!Enforce::NotEmpty(state.blocks, "gameIsFinished was false, but no blocks in stored state!")) return {};
  if (!IsPossible(state.blocks)) {
    Log::Error("A saved game of 2048 has impossible tiles and is dropped: " + ToJson(state));
    return {};
  }
  Z048Game game;
  game.settings = settings;
  game.blocks = state.blocks;
  game.score = state.score;
  game.previousHigh = state.previousHigh;
  game.numUndosRemaining = state.numUndosRemaining;
  return game;
}

Z048GameLogic Z048Game::CreateGameLogic() const {
  Board board{};
  for (const BlockInf& block : blocks) board[block.y][block.x] = block.value;
  return Z048GameLogic(board);
}

// Follows the same rules as Z048GameLogic::DoMove, but also records which tile goes where.
std::optional<Move> Z048Game::Shift(Vec2Int direction, Random& random) {
  Move move;
  // These are copies, so the game is untouched if the move turns out to change nothing.
  std::vector<BlockInf> moving = blocks, arrived;
  // The tiles nearest to the wall come first.
  std::ranges::stable_sort(moving, std::greater(),
                           [&](const BlockInf& b) { return b.x * direction.x + b.y * direction.y; });
  for (const BlockInf& block : moving) {
    Vec2Int from{block.x, block.y}, to = from;
    bool merges = false;
    for (Vec2Int next = from + direction; IsInside(next); next += direction) {
      auto standsThere = [next](const BlockInf& b) { return b.x == next.x && b.y == next.y; };
      auto other = std::ranges::find_if(arrived, standsThere);
      // A tile merges only once per move. With 2 2 2 and a free cell swiped to the right, the
      // first tile reaches the wall, the second merges with it into 4, and the third stops beside
      // them: 2 4, not a further merge.
      merges = other != arrived.end() && other->value == block.value && std::ranges::none_of(move.merged, standsThere);
      if (other != arrived.end() && !merges) break;
      to = next;
      if (merges) break;
    }
    if (merges) {
      move.merged.push_back({2 * block.value, to.x, to.y});
      move.points += 2 * block.value;
    } else {
      arrived.push_back({block.value, to.x, to.y});
    }
    if (to != from) move.slides.push_back({from, to, merges});
  }
  // Nothing moved, so no tile is added and the previous undo step survives.
  if (move.slides.empty()) return {};

  Before before{blocks, score, {}};
  // The tile that was merged into is still in the list and would share its cell with the result.
  std::erase_if(arrived, [&](const BlockInf& b) {
    return std::ranges::any_of(move.merged, [&](const BlockInf& m) { return m.x == b.x && m.y == b.y; });
  });
  blocks = std::move(arrived);
  blocks.insert(blocks.end(), move.merged.begin(), move.merged.end());
  score += move.points;
  // There is room for it: a slide needs a free cell, and a merge makes one.
  SpawnBlocks(1, random);
  move.spawned.push_back(blocks.back());

  // Undo leaves previousHigh as it is, so a number that is reached again after an undo is not
  // reported twice.
  auto higher = std::ranges::find_if(blocks, [&](const BlockInf& b) { return b.value > previousHigh; });
  if (higher != blocks.end()) {
    move.newHigh = *higher;
    previousHigh = higher->value;
  }
  // Copied only now that the new tile and newHigh are filled in.
  before.move = move;
  beforeLastMove = std::move(before);
  return move;
}

void Z048Game::SpawnBlocks(int amount, Random& random) {
  PrefixedLog("SpawnBlocks").Info(fmt::format("amount:{}, diff:{}", amount, EnumName(settings.difficulty)));
  for (int i = 0; i < amount; ++i) {
    // The board is rebuilt for each tile, so that the second can't land on the first.
    NewTileInf tile = CreateGameLogic().PickNewTile(settings, random);
    blocks.push_back({tile.V, tile.X, tile.Y});
  }
}

Move Z048Game::Undo() {
  // Call this only if there is a move to undo. Taking it out means that just one move can be
  // undone in a row.
  Before before = *std::exchange(beforeLastMove, std::nullopt);
  blocks = before.blocks;
  score = before.score;
  numUndosRemaining = std::max(0, numUndosRemaining - 1);
  return before.move;
}

StateForDiff Z048Game::ToState() const {
  // A finished game keeps only its remaining undos; Resume refuses it, and a new game begins.
  if (IsOver()) return {0, {}, true, 2, numUndosRemaining};
  return {score, blocks, false, previousHigh, numUndosRemaining};
}

}  // namespace Z048
