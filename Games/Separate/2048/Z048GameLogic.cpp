/*
 * Holds the rules of a move on plain numbers, and the search that decides where a new tile goes.
 * `PickNewTile` draws its random decisions first, then lists the empty cells through
 * `WeightPossibleNewTiles`, which tries the tile in each cell and rates the resulting board by
 * looking ahead. The ratings rest on `CalcGridQuality`, which scores the rows and columns in both
 * directions and adds a bonus for empty cells. The look-ahead works on copies of the board, so
 * only `DoMove` and `PlaceTile` change a board. The double look-ahead calls `PickNewTile` again,
 * but with settings that skip the rating, which is what ends the recursion.
 */
#include "Games/Separate/2048/Z048GameLogic.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/base/EnumNames.h"

namespace Z048 {
namespace {

using Line = std::array<int, SIZE>;

// The three scoring functions read a line cell by cell, and reward increasing numbers. They treat empty cells
// differently. Here an empty cell is a number like any other, namely 0.
int ScoreCell2(const Line& line) {
  // Since no cell is below -1, the first cell is never a drop. A drop costs the whole number
  // before it: 8 0 0 2 gives 8 - 8 + 0 + 2 = 2.
  int score = 0, previous = -1;
  for (int v : line) {
    score += v;
    if (v < previous) score -= previous;
    previous = v;
  }
  return score;
}

// Here an empty cell also counts as a drop to 0, but the next number is compared with the last one before the gap.
int ScoreCell3(const Line& line) {
  int score = 0, previous = -1;
  for (int v : line) {
    score += v;
    if (v < previous) score -= previous;
    // `previous` survives a gap, so each empty cell after a number costs that number again: 8 0 0
    // 2 gives 8 - 8 - 8 + 2 - 8 = -14.
    if (v != 0) previous = v;
  }
  return score;
}

// Here empty cells are skipped.
int ScoreCell4(const Line& line) {
  int score = 0, previous = -1;
  for (int v : line) {
    if (v == 0) continue;
    // The extra 1 rewards each tile, and an equal neighbour, also across a gap, adds another: 4 0
    // 4 0 gives 5 + 5 + 1 = 11. For 8 0 0 2 the result is 9 + 3 - 8 = 4.
    score += v + 1;
    if (v < previous) score -= previous;
    if (v == previous) ++score;
    previous = v;
  }
  return score;
}

int LineQuality(const Line& line) {
  Line back = line;
  std::ranges::reverse(back);
  int across = ScoreCell3(line), acrossBack = ScoreCell3(back);
  int tiles = ScoreCell4(line), tilesBack = ScoreCell4(back);
  return std::max(ScoreCell2(line), ScoreCell2(back)) + std::max(across, acrossBack) + std::max(tiles, tilesBack) +
         (across + acrossBack) / 2 + (tiles + tilesBack) / 2;
}

// Only a negative probability is replaced; 0 is kept and means that it doesn't happen.
float OrDefault(float probability, float otherwise) { return probability < 0 ? otherwise : probability; }

Line ColumnOf(const Board& board, int x) {
  Line column;
  std::ranges::transform(board, column.begin(), [x](const Line& row) { return row[x]; });
  return column;
}

// Combines the qualities of the boards after each possible move: the average, the best and the worst.
int Summary(const std::vector<int>& qualities) {
  // The list must not be empty, which both callers check. The result is a sum and not a mean: a
  // single possible move with quality 100 gives 300.
  double average = std::accumulate(qualities.begin(), qualities.end(), 0.0) / double(qualities.size());
  auto [min, max] = std::ranges::minmax(qualities);
  return int(average + max + min);
}

}  // namespace

NewTileSettings NewTileSettings::For(Difficulty difficulty, DifficultyAggressiveness aggressiveness) {
  // What a case doesn't set keeps the default from the header, and `Normal` keeps them all. With
  // `Medium`, only the probabilities of the numbers matter, because `GetJustRandom` is then true
  // anyway.
  NewTileSettings settings{.difficulty = difficulty};
  switch (aggressiveness) {
    case DifficultyAggressiveness::Low:
      settings.justRandomProb = 0.40f;
      settings.diffMoreExtremeProb = 0.25f;
      break;
    case DifficultyAggressiveness::Normal:
      break;
    case DifficultyAggressiveness::High:
      settings.justRandomProb = 0.20f;
      settings.diffXMoreExtremeProb = 0.5f;
      break;
    case DifficultyAggressiveness::ExtraHigh:
      settings.justRandomProb = 0.11f;
      settings.diffMoreExtremeProb = settings.diffXMoreExtremeProb = 0.75f;
      if (difficulty == Difficulty::Easy) settings.fourProb = 0.14f;
      if (difficulty == Difficulty::Hard) settings.fourProb = 0.20f;
      break;
  }
  return settings;
}

bool NewTileSettings::GetDiffMoreExtreme(Random& rand) const {
  return rand.NextDouble() < OrDefault(diffMoreExtremeProb, 0.5f);
}

bool NewTileSettings::GetDiffXMoreExtreme(Random& rand) const { return rand.NextDouble() < diffXMoreExtremeProb; }

int NewTileSettings::GetAValue(Random& rand) const {
  // One draw decides between all three numbers. With 0.05 for an 8 and 0.15 for a 4, a draw of
  // 0.03 gives 8, 0.1 gives 4 and 0.5 gives 2.
  double draw = rand.NextDouble();
  return draw < eightProb ? 8 : draw < eightProb + fourProb ? 4 : 2;
}

bool NewTileSettings::GetJustRandom(Random& rand) const {
  // `Medium` makes no draw here, so the random sequence advances by one step less than with the
  // other difficulties.
  return difficulty == Difficulty::Medium || rand.NextDouble() < OrDefault(justRandomProb, 0.29f);
}

std::string NewTileSettings::ToString() const {
  // Prints the stored probabilities, so a negative one shows up as it is and not as the default
  // that replaces it.
  return fmt::format("diff:{}, 4:{}, 8:{}, justRandom:{}, diffMoreX:{}, diffMoreXX:{}, doubleLookahead:{}",
                     EnumName(difficulty), fourProb, eightProb, justRandomProb, diffMoreExtremeProb,
                     diffXMoreExtremeProb, doubleLookahead ? "True" : "False");
}

// The rules of a move are implemented twice: here, and in Z048Game::Shift for the screen. This version is fast, for
// looking ahead.
MoveResult Z048GameLogic::DoMove(Vec2Int dir) {
  // Changes the board in place and packs each line in one pass. Moving 2 2 4 0 to the left gives 4
  // 4 0 0 and 4 points: the new 4 doesn't merge again, because `canMerge` is false until another
  // tile has stopped.
  MoveResult result;
  if (dir == Vec2Int{}) return result;
  bool alongX = dir.x != 0, isPositive = dir.x == 1 || dir.y == 1;
  for (int line = 0; line < SIZE; ++line) {
    // Counts from the end that the tiles move towards.
    auto cell = [&](int i) -> int& {
      int place = isPositive ? SIZE - 1 - i : i;
      return alongX ? values[line][place] : values[place][line];
    };
    int last = -1;  // where the last tile has stopped
    bool canMerge = false;
    for (int i = 0; i < SIZE; ++i) {
      int value = cell(i);
      if (value == 0) continue;
      // The cell is cleared before the tile is put down, because the tile may stop in this same
      // cell. Clearing it afterwards would delete a tile that doesn't move.
      cell(i) = 0;
      if (canMerge && cell(last) == value) {
        cell(last) = 2 * value;
        result.points += 2 * value;
        canMerge = false;
      } else {
        cell(++last) = value;
        canMerge = true;
      }
      // A merge always ends in an earlier cell, so this comparison covers both slides and merges.
      result.moved |= last != i;
    }
  }
  return result;
}

bool Z048GameLogic::IsBoardFull() const {
  return std::ranges::all_of(values, [](const Line& row) { return std::ranges::find(row, 0) == row.end(); });
}

bool Z048GameLogic::IsAnyMovePossible() const {
  // From here on there are no zeros, so two equal neighbours are always tiles that can merge. The
  // swapped indices check the rows and columns in the same loop.
  if (!IsBoardFull()) return true;
  for (int i = 0; i < SIZE; ++i) {
    for (int k = 1; k < SIZE; ++k) {
      if (values[i][k] == values[i][k - 1] || values[k][i] == values[k - 1][i]) return true;
    }
  }
  return false;
}

int Z048GameLogic::CalcGridQuality() const {
  constexpr int EMPTY_CELL = 38;
  int quality = 0, emptyCells = 0;
  for (int i = 0; i < SIZE; ++i) {
    quality += LineQuality(values[i]);
    quality += LineQuality(ColumnOf(values, i));
    emptyCells += int(std::ranges::count(values[i], 0));
  }
  quality += EMPTY_CELL * emptyCells;
  // A lost board counts half, so that the search tells it from a full board on which something can
  // still merge.
  return emptyCells == 0 && !IsAnyMovePossible() ? quality / 2 : quality;
}

int Z048GameLogic::CalcGridQualityWithLookAhead() const {
  std::vector<int> qualities;
  for (Vec2Int dir : allDirections) {
    Z048GameLogic moved = *this;
    if (moved.DoMove(dir).moved) qualities.push_back(moved.CalcGridQuality());
  }
  // If nothing can move, the plain quality is returned. It isn't tripled as in `Summary`, which
  // sets a lost board further apart from the others.
  return qualities.empty() ? CalcGridQuality() : Summary(qualities);
}

int Z048GameLogic::CalcGridQualityWithLookAhead2(Random& rand, float fourProb, float eightProb) const {
  constexpr int TRIALS = 8;
  // `Medium` makes `PickNewTile` choose a cell without rating any. Another difficulty could lead
  // back into this method.
  const NewTileSettings anywhere{.difficulty = Difficulty::Medium, .fourProb = fourProb, .eightProb = eightProb};
  std::vector<int> qualities;
  for (Vec2Int dir : allDirections) {
    Z048GameLogic moved = *this;
    if (!moved.DoMove(dir).moved) continue;
    // The board before the new tile counts like two trials, hence the division by `TRIALS + 2`.
    // With a quality of 100 and trials that average 90, the result is (200 + 720) / 10 = 92.
    double sum = 2 * moved.CalcGridQuality();
    for (int trial = 0; trial < TRIALS; ++trial) {
      Z048GameLogic next = moved;
      // A move that changed something leaves at least one empty cell, as `PickNewTile` requires.
      next.PlaceTile(moved.PickNewTile(anywhere, rand));
      sum += next.CalcGridQuality();
    }
    qualities.push_back(int(sum / (TRIALS + 2)));
  }
  return qualities.empty() ? CalcGridQuality() : Summary(qualities);
}

std::vector<NewTileInf> Z048GameLogic::WeightPossibleNewTiles(const NewTileSettings& settings, int value,
                                                              bool skipWeighting, Random& rand) const {
  std::vector<NewTileInf> tiles;
  for (int y = 0; y < SIZE; ++y) {
    for (int x = 0; x < SIZE; ++x) {
      if (values[y][x] == 0) tiles.push_back({x, y, value});
    }
  }
  // `Desirability` then stays -1, and the costly look-ahead is saved.
  if (skipWeighting) return tiles;
  for (NewTileInf& tile : tiles) {
    Z048GameLogic with = *this;
    with.PlaceTile(tile);
    tile.Desirability = settings.doubleLookahead
                            ? with.CalcGridQualityWithLookAhead2(rand, settings.fourProb, settings.eightProb)
                            : with.CalcGridQualityWithLookAhead();
  }
  return tiles;
}

NewTileInf Z048GameLogic::PickNewTile(const NewTileSettings& settings, Random& rand) const {
  // All draws are made up front, even if `justRandom` makes the first two irrelevant. Their order
  // determines which tile a given random sequence leads to.
  bool moreExtreme = settings.GetDiffMoreExtreme(rand);
  bool xMoreExtreme = settings.GetDiffXMoreExtreme(rand);
  int value = settings.GetAValue(rand);
  bool justRandom = settings.GetJustRandom(rand);
  std::vector<NewTileInf> tiles = WeightPossibleNewTiles(settings, value, justRandom, rand);
  if (justRandom) return rand.Element(tiles);

  // The best cells come first. Equal ones stay in row order, so the same draws pick the same cell.
  std::ranges::stable_sort(tiles, std::greater(), &NewTileInf::Desirability);
  int count = int(tiles.size());
  if (count < 2) return tiles.front();
  auto all = float(count);
  if (settings.difficulty == Difficulty::Easy) {
    if (count == 2) return tiles.front();
    // Of 12 cells, the choice is among the first 6, 4 or 3.
    float best = xMoreExtreme ? all * 0.25f : moreExtreme ? all / 3.0f : all * 0.5f;
    return tiles[rand.Range(0, int(std::floor(best)))];
  }
  if (count == 2) return tiles.back();
  // Of 12 cells, the choice starts at index 6, 8 or 9. The limit to `count - 1` is needed for
  // small counts: with 3 cells, the worst quarter would start at 2.25, rounded up to 3, which is
  // past the end.
  float firstOfWorst = xMoreExtreme ? 3 * all * 0.25f : moreExtreme ? 2 * all / 3.0f : all * 0.5f;
  return tiles[rand.Range(std::min(int(std::ceil(firstOfWorst)), count - 1), count)];
}

std::string Z048GameLogic::ToString() const {
  std::string text;
  for (const Line& row : values) {
    if (!text.empty()) text += ',';
    text += fmt::format("{{{}}}", fmt::join(row, ","));
  }
  return text;
}

}  // namespace Z048
