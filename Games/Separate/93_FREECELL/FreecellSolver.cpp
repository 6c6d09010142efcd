/*
 * Searches for a winning list of player moves, always expanding the position that looks best so
 * far. Solve keeps each new position in one vector with the index of its parent, so a win is read
 * back along the parents. Fingerprint filters out positions already seen, UsefulMoves proposes the
 * next moves and Disorder ranks the results. Play adds the automatic moves after each player move;
 * Solve and IsWonBy both rely on it, so a solution replays exactly as it was found.
 */
#include "Games/Separate/93_FREECELL/FreecellSolver.h"

#include <algorithm>
#include <queue>
#include <unordered_set>

namespace Freecell {
namespace {

std::uint64_t Mix(std::uint64_t bits) {
  bits = (bits ^ bits >> 32) * 0xd6e8feb86659fd93;
  return bits ^ bits >> 32;
}

// A hash that is the same for positions that only differ in the order of their cascades or free cells.
std::uint64_t Fingerprint(const Table& table) {
  // A sum doesn't depend on the order of its terms, while the multiplication per card makes the
  // order within a cascade count. Foundations can be left out, as they hold exactly the cards that
  // are missing elsewhere.
  std::uint64_t sum = 0;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    std::uint64_t column = 1;
    for (CardInfo card : table.Cascade(i)) column = (column + card.GetHashCode()) * 0x9e3779b97f4a7c15;
    sum += Mix(column);
  }
  for (int i = 0; i < table.FreeCellCount(); ++i) {
    if (!table.FreeCell(i).IsEmpty()) sum += Mix(table.FreeCell(i).Top().GetHashCode());
  }
  return sum;
}

// An estimate of how many cards are still in the way. The lower it is, the closer the win.
float Disorder(const Table& table) {
  float disorder = 0;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    const CardPile& pile = table.Cascade(i);
    // Starts above the king, so that the bottom card never counts as lying on a lower one. With 5,
    // 9, 3, 4 from the bottom up, the 9 and the 4 count.
    int lowest = KING + 1;
    for (int k = 0; k < pile.Count(); ++k) {
      // A card on top of a lower one has to be moved before the lower one can go up.
      if (pile[k].number > lowest) disorder += 1;
      lowest = std::min<int>(lowest, pile[k].number);
      if (k > 0 && !CanFollow(pile[k], pile[k - 1])) disorder += 0.7f;
      // It is worth digging for the next card of a foundation.
      if (pile[k].number == table.FoundationNumber(pile[k].suit) + 1) disorder += 0.6f * float(pile.Count() - k - 1);
    }
    disorder += float(pile.Count());
    if (pile.IsEmpty()) disorder -= 1.5f;
  }
  // A card costs 2 in a free cell but only 1 for its presence in a cascade, so parking has to pay
  // off elsewhere.
  for (int i = 0; i < table.FreeCellCount(); ++i) disorder += table.FreeCell(i).IsEmpty() ? 0 : 2.f;
  return disorder;
}

void AddMoves(const Table& table, PileId source, int count, std::vector<CardMove>& moves) {
  const CardPile& pile = table[source];
  // The lowest of the moved cards decides where they fit: with 7 cards and a count of 3 it is the
  // one at index 4. The pile must hold at least `count` cards.
  CardInfo card = pile[pile.Count() - count];
  bool hasTriedEmpty = false;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    PileId cascade{PileType::Cascade, i};
    bool isEmpty = table.Cascade(i).IsEmpty();
    // Moving a whole column to an empty cascade gains nothing, and all empty cascades are equivalent.
    if (isEmpty && (hasTriedEmpty || (source.type == PileType::Cascade && count == pile.Count()))) continue;
    if (cascade == source || !table.CanPlaceHere(card, cascade) || count > table.LongestRun(cascade)) continue;
    hasTriedEmpty |= isEmpty;
    moves.push_back({source, cascade, count});
  }
  if (count > 1) return;
  PileId foundation{PileType::Foundation, int(card.suit)};
  if (table.CanPlaceHere(card, foundation)) moves.push_back({source, foundation});
  if (source.type == PileType::FreeCell) return;
  for (int i = 0; i < table.FreeCellCount(); ++i) {
    if (!table.CanPlaceHere(card, {PileType::FreeCell, i})) continue;
    moves.push_back({source, {PileType::FreeCell, i}});
    return;
  }
}

std::vector<CardMove> UsefulMoves(const Table& table) {
  std::vector<CardMove> moves;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    // RunLength is 0 for an empty cascade, so AddMoves never gets an empty pile.
    for (int count = table.RunLength(i); count > 0; --count) AddMoves(table, {PileType::Cascade, i}, count, moves);
  }
  for (int i = 0; i < table.FreeCellCount(); ++i) {
    if (!table.FreeCell(i).IsEmpty()) AddMoves(table, {PileType::FreeCell, i}, 1, moves);
  }
  return moves;
}

struct Position {
  Table table;
  int parent;
  CardMove move;
};

std::vector<CardMove> MovesTo(const std::vector<Position>& positions, int index) {
  std::vector<CardMove> moves;
  // The start has the parent -1 and no move of its own, so the walk ends before adding one.
  for (; positions[index].parent >= 0; index = positions[index].parent) moves.push_back(positions[index].move);
  std::ranges::reverse(moves);
  return moves;
}

}  // namespace

Solver::Result Solver::Solve(const Table& start, const Options& options, Random& random) {
  std::vector<Position> positions{{start, -1, {}}};
  for (const CardMove& move : start.PlanAutomaticMoves()) positions[0].table.Apply(move);
  // The explicit empty vector means "won without a move"; plain braces, as at the end of this
  // method, would mean that no win was found.
  if (positions[0].table.IsWon()) return {std::vector<CardMove>{}, 1};

  std::unordered_set<std::uint64_t> seen{Fingerprint(positions[0].table)};
  std::priority_queue<std::pair<float, int>> open;
  open.push({0, 0});
  while (!open.empty() && int(positions.size()) < options.maxPositions) {
    int parent = open.top().second;
    open.pop();
    for (const CardMove& move : UsefulMoves(positions[parent].table)) {
      // Works on a copy reached by index, since push_back below may reallocate the positions and
      // invalidate references into them.
      Table table = positions[parent].table;
      Play(table, move);
      if (!seen.insert(Fingerprint(table)).second) continue;
      positions.push_back({table, parent, move});
      int index = int(positions.size()) - 1;
      if (table.IsWon()) return {MovesTo(positions, index), index};
      float worth = -Disorder(table);
      if (options.misjudgement > 0) worth += random.Range(-options.misjudgement, options.misjudgement);
      open.push({worth, index});
    }
  }
  return {{}, int(positions.size())};
}

Solver::Result Solver::SolveStubbornly(const Table& start, int attempts, Random& random) {
  Result total;
  for (int attempt = 0; attempt < attempts && !total.moves; ++attempt) {
    // The limit doubles every four attempts and then stays: 20'000 for attempts 0 to 3, 40'000 for
    // 4 to 7, up to 320'000 from 16 on. Attempt 0 has no random errors.
    Result result = Solve(start, {20'000 << std::min(attempt / 4, 4), float(attempt)}, random);
    total = {result.moves, total.positionsSeen + result.positionsSeen};
  }
  return total;
}

void Play(Table& table, const CardMove& move) {
  table.Apply(move);
  for (const CardMove& automatic : table.PlanAutomaticMoves()) table.Apply(automatic);
}

bool IsWonBy(Table table, const std::vector<CardMove>& moves) {
  for (const CardMove& automatic : table.PlanAutomaticMoves()) table.Apply(automatic);
  for (const CardMove& move : moves) {
    const CardPile& source = table[move.source];
    // Has to come before the card is looked up below, as a bad count would index outside the pile.
    if (move.count < 1 || move.count > source.Count()) return false;
    if (move.count > 1) {
      bool isCascadeMove = move.source.type == PileType::Cascade && move.destination.type == PileType::Cascade;
      if (!isCascadeMove || move.count > table.RunLength(move.source.index)) return false;
      if (move.count > table.LongestRun(move.destination)) return false;
    }
    if (!table.CanPlaceHere(source[source.Count() - move.count], move.destination)) return false;
    Play(table, move);
  }
  return table.IsWon();
}

}  // namespace Freecell
