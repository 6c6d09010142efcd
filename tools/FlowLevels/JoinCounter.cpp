#include "tools/FlowLevels/JoinCounter.h"

#include <algorithm>

namespace {

// The possible values at a position of the border. A line with both ends on the border appears as a pair of brackets,
// which are always nested, as lines never cross. A line that started at a dot appears as that dot's colour.
enum End : std::uint64_t { NONE = 0, OPENING = 1, CLOSING = 2, FIRST_COLOUR = 3 };

constexpr std::size_t MOST_BORDERS = 60000;

std::uint64_t At(std::uint64_t border, int place) { return border >> place * 4 & 15; }
std::uint64_t With(std::uint64_t border, int place, std::uint64_t end) { return border | end << place * 4; }

// The position of the matching bracket.
int Partner(std::uint64_t border, int place) {
  int step = At(border, place) == OPENING ? 1 : -1;
  int depth = 0;
  for (int at = place;; at += step) {
    if (At(border, at) == OPENING) depth++;
    if (At(border, at) == CLOSING) depth--;
    if (depth == 0) return at;
  }
}

std::uint64_t Replaced(std::uint64_t border, int place, std::uint64_t end) {
  return With(border & ~(std::uint64_t(15) << place * 4), place, end);
}

}  // namespace

std::uint32_t JoinCounter::Count(const DotBoard& board, std::uint32_t most) {
  limit = most;
  layer.assign(1, {0, 1});
  for (int y = 0; y < board.height; y++) {
    for (int x = 0; x < board.width; x++) {
      canGoRight = x + 1 < board.width;
      canGoDown = y + 1 < board.height;
      StartLayer();
      for (const Entry& entry : layer) Visit(entry, x, board.dots[y * board.width + x]);
      std::swap(layer, next);
      if (layer.size() > MOST_BORDERS) return limit;
    }
    // The position for a line from the left moves from the right edge back to the left one.
    for (Entry& entry : layer) entry.border <<= 4;
  }
  return layer.empty() ? 0 : layer[0].ways;
}

// Before the call, position x of the border is the line from the left, and position x + 1 the one from above.
// Afterwards, position x is the line going down, and position x + 1 the one going right.
void JoinCounter::Visit(const Entry& entry, int x, int dot) {
  std::uint64_t left = At(entry.border, x), above = At(entry.border, x + 1);
  Border rest = entry.border & ~(std::uint64_t(255) << x * 4);
  std::uint64_t arriving = left | above;
  bool both = left && above;

  if (dot != DotBoard::NO_DOT) {
    std::uint64_t colour = FIRST_COLOUR + dot;
    if (both) return;
    if (!arriving) return Continue(rest, x, colour, entry.ways);
    if (arriving == colour) return Add(rest, entry.ways);
    if (arriving >= FIRST_COLOUR) return;
    return Add(Replaced(rest, Partner(entry.border, left ? x : x + 1), colour), entry.ways);
  }
  if (!arriving) {
    Add(rest, entry.ways);
    if (canGoRight && canGoDown) Add(With(With(rest, x, OPENING), x + 1, CLOSING), entry.ways);
    return;
  }
  if (!both) return Continue(rest, x, arriving, entry.ways);

  bool leftIsColour = left >= FIRST_COLOUR, aboveIsColour = above >= FIRST_COLOUR;
  if (leftIsColour && aboveIsColour) {
    if (left == above) Add(rest, entry.ways);
  } else if (leftIsColour) {
    Add(Replaced(rest, Partner(entry.border, x + 1), left), entry.ways);
  } else if (aboveIsColour) {
    Add(Replaced(rest, Partner(entry.border, x), above), entry.ways);
  } else if (left == OPENING && above == OPENING) {
    Add(Replaced(rest, Partner(entry.border, x + 1), OPENING), entry.ways);
  } else if (left == CLOSING && above == CLOSING) {
    Add(Replaced(rest, Partner(entry.border, x), CLOSING), entry.ways);
  } else if (left == CLOSING) {
    Add(rest, entry.ways);
  }
  // An opening bracket from the left and a closing one from above are the two ends of one line, and would form a loop.
}

void JoinCounter::Continue(Border border, int x, std::uint64_t end, std::uint32_t ways) {
  if (canGoDown) Add(With(border, x, end), ways);
  if (canGoRight) Add(With(border, x + 1, end), ways);
}

void JoinCounter::StartLayer() {
  next.clear();
  layerNumber++;
}

void JoinCounter::Add(Border border, std::uint32_t ways) {
  std::size_t mask = slots.size() - 1;
  for (std::size_t at = (border * 0x9e3779b97f4a7c15) >> 40 & mask;; at = (at + 1) & mask) {
    Slot& slot = slots[at];
    if (slot.layer != layerNumber) {
      // Count will give up if the table is full.
      if (next.size() > MOST_BORDERS) return;
      slot = {layerNumber, std::uint32_t(next.size())};
      next.push_back({border, ways});
      return;
    }
    Entry& known = next[slot.index];
    if (known.border == border) {
      known.ways = std::min(limit, known.ways + ways);
      return;
    }
  }
}
