/*
 * Keeps a grid covered by lines and changes it in small random steps. TryChange picks one kind of
 * step, and each step checks its conditions before it alters anything, so a failed try leaves the
 * board as it was. `lines` and `lineAt` hold the same assignment from two sides and must change
 * together; Claim restores `lineAt` for a line whose cells or index are new.
 */
#include "tools/FlowLevels/LineBoard.h"

#include <algorithm>
#include <numeric>

namespace {

constexpr int OUTSIDE = -1;

}  // namespace

LineBoard::LineBoard(int width, int height) : width(width), height(height), lines(height), lineAt(width * height) {
  for (int y = 0; y < height; y++) {
    lines[y].resize(width);
    std::iota(lines[y].begin(), lines[y].end(), y * width);
    Claim(y);
  }
}

DotBoard LineBoard::Dots() const {
  DotBoard board{width, height, std::vector<int>(width * height, DotBoard::NO_DOT)};
  for (int line = 0; line < int(lines.size()); line++) {
    // The index of a line is its colour, so colours can change when TryJoin moves a line.
    board.dots[lines[line].front()] = board.dots[lines[line].back()] = line;
  }
  return board;
}

bool LineBoard::TryChange(Random& random, int wanted) {
  int surplus = int(lines.size()) - wanted;
  // Even with a surplus, three of four tries on average are steals, which reshape the lines and so
  // open up new places to join.
  if (surplus > 0 && random.Below(4) == 0) return TryJoin(random);
  if (surplus < 0 && random.Below(4) == 0) return TrySplit(random);
  return TrySteal(random);
}

// Extends a line at one of its ends by a cell from the end of a neighbouring line.
bool LineBoard::TrySteal(Random& random) {
  int taker = random.Below(int(lines.size()));
  int end = random.Below(2) ? lines[taker].front() : lines[taker].back();
  int cell = RandomNeighbour(end, random);
  if (cell == OUTSIDE) return false;
  int giver = lineAt[cell];
  if (giver == taker || int(lines[giver].size()) <= SHORTEST) return false;
  if (cell != lines[giver].front() && cell != lines[giver].back()) return false;
  // The one contact is the taker's end. With a second one, the taker would touch itself.
  if (TouchingCells(cell, taker) != 1) return false;

  TurnSoThatEndIsLast(lines[giver], cell);
  lines[giver].pop_back();
  TurnSoThatEndIsLast(lines[taker], end);
  lines[taker].push_back(cell);
  lineAt[cell] = taker;
  return true;
}

bool LineBoard::TryJoin(Random& random) {
  int kept = random.Below(int(lines.size()));
  int end = random.Below(2) ? lines[kept].front() : lines[kept].back();
  int cell = RandomNeighbour(end, random);
  if (cell == OUTSIDE) return false;
  int joined = lineAt[cell];
  if (joined == kept || (cell != lines[joined].front() && cell != lines[joined].back())) return false;
  int touching = 0;
  // Counts the contacts between both lines; only the one between `end` and `cell` may exist.
  for (int other : lines[joined]) touching += TouchingCells(other, kept);
  if (touching != 1) return false;

  TurnSoThatEndIsLast(lines[kept], end);
  TurnSoThatEndIsLast(lines[joined], cell);
  // `cell` is last in the joined line, so that line is added backwards: 0 1 2 and 5 4 3 become 0 1
  // 2 3 4 5.
  lines[kept].insert(lines[kept].end(), lines[joined].rbegin(), lines[joined].rend());
  // The last line fills the gap, so no other index shifts. If that was the kept line, its index
  // has to follow: with four lines, joining 1 to 3 leaves the result at 1.
  std::swap(lines[joined], lines.back());
  if (joined < int(lines.size()) - 1) Claim(joined);
  if (kept == int(lines.size()) - 1) kept = joined;
  lines.pop_back();
  Claim(kept);
  return true;
}

bool LineBoard::TrySplit(Random& random) {
  int line = random.Below(int(lines.size()));
  int length = int(lines[line].size());
  // Both parts need SHORTEST cells, so 6 is the least that can be cut.
  if (length < 2 * SHORTEST) return false;
  int first = random.Range(SHORTEST, length - SHORTEST + 1);
  lines.emplace_back(lines[line].begin() + first, lines[line].end());
  // Looked up by index again, as adding a line may have moved the vector's elements.
  lines[line].resize(first);
  Claim(int(lines.size()) - 1);
  return true;
}

int LineBoard::RandomNeighbour(int cell, Random& random) const {
  switch (random.Below(4)) {
    case 0:
      // The test of the column prevents a step into another row: with a width of 5, cell 5 has no
      // left neighbour, although cell 4 exists.
      return cell % width > 0 ? cell - 1 : OUTSIDE;
    case 1:
      return cell % width < width - 1 ? cell + 1 : OUTSIDE;
    case 2:
      return cell >= width ? cell - width : OUTSIDE;
    default:
      return cell + width < width * height ? cell + width : OUTSIDE;
  }
}

// The number of neighbours of the cell that belong to the line.
int LineBoard::TouchingCells(int cell, int line) const {
  int count = 0;
  if (cell % width > 0) count += lineAt[cell - 1] == line;
  if (cell % width < width - 1) count += lineAt[cell + 1] == line;
  if (cell >= width) count += lineAt[cell - width] == line;
  if (cell + width < width * height) count += lineAt[cell + width] == line;
  return count;
}

void LineBoard::TurnSoThatEndIsLast(Line& line, int end) const {
  // `end` must be one of the two ends, as turning the line can't bring any other cell to the back.
  if (line.back() != end) std::reverse(line.begin(), line.end());
}

void LineBoard::Claim(int line) {
  for (int cell : lines[line]) lineAt[cell] = line;
}
