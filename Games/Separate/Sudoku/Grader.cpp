#include "Games/Separate/Sudoku/Grader.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <numeric>

namespace Sudoku {
namespace {

constexpr int SIZE = 9, CELLS = 81;
using Set = unsigned;  // a set of numbers, or of positions in a group; bit 0 is the first
constexpr Set ALL = 0b111111111;

using Group = std::array<std::uint8_t, SIZE>;
enum GroupKind { COLUMNS = 0, ROWS = 9, BOXES = 18, GROUPS = 27 };

constexpr std::array<Group, GROUPS> GROUP_CELLS = [] {
  std::array<Group, GROUPS> groups{};
  for (int i = 0; i < SIZE; ++i) {
    for (int k = 0; k < SIZE; ++k) {
      groups[COLUMNS + i][k] = std::uint8_t(i * 9 + k);
      groups[ROWS + i][k] = std::uint8_t(k * 9 + i);
      groups[BOXES + i][k] = std::uint8_t((i / 3 * 3 + k / 3) * 9 + i % 3 * 3 + k % 3);
    }
  }
  return groups;
}();

bool SeeEachOther(int a, int b) {
  return a != b && (a / 9 == b / 9 || a % 9 == b % 9 || (a / 27 == b / 27 && a % 9 / 3 == b % 9 / 3));
}

// All ways to choose `size` of nine elements.
std::vector<Set> Choices(int size) {
  std::vector<Set> choices;
  for (Set choice = 0; choice <= ALL; ++choice) {
    if (std::popcount(choice) == size) choices.push_back(choice);
  }
  return choices;
}
const std::array<std::vector<Set>, 4> CHOICES{Choices(0), Choices(1), Choices(2), Choices(3)};

// The numbers that are still possible in each cell. Each technique has a method that takes one step with it, or returns
// false if there is none.
class PencilMarks {
 public:
  explicit PencilMarks(const Grid& puzzle) : filled(puzzle) {
    marks.fill(ALL);
    for (int cell = 0; cell < CELLS; ++cell) {
      if (int number = puzzle[cell / 9][cell % 9]) Place(cell, number - 1);
    }
  }

  bool IsSolved() const { return placed == CELLS; }
  const Grid& Filled() const { return filled; }

  bool Apply(Technique technique) {
    switch (technique) {
      case Technique::HiddenSingleInBox:
        return HiddenSingle(BOXES, GROUPS);
      case Technique::HiddenSingleInLine:
        return HiddenSingle(COLUMNS, BOXES);
      case Technique::NakedSingle:
        return NakedSingle();
      case Technique::LockedCandidates:
        return LockedCandidates();
      case Technique::NakedPair:
        return NakedSubset(2);
      case Technique::HiddenPair:
        return HiddenSubset(2);
      case Technique::NakedTriple:
        return NakedSubset(3);
      case Technique::XWing:
        return XWing();
      case Technique::HiddenTriple:
        return HiddenSubset(3);
      case Technique::Trial:
        return false;
    }
    return false;
  }

 private:
  void Place(int cell, int number) {
    filled[cell / 9][cell % 9] = number + 1;
    marks[cell] = 0;
    ++placed;
    for (int other = 0; other < CELLS; ++other) {
      if (SeeEachOther(cell, other)) marks[other] &= ~(1 << number);
    }
  }

  bool Remove(int cell, Set numbers) {
    bool had = marks[cell] & numbers;
    marks[cell] &= ~numbers;
    return had;
  }

  // The possible positions of a number in a group.
  Set Places(const Group& group, int number) const {
    Set places = 0;
    for (int k = 0; k < SIZE; ++k) places |= (marks[group[k]] >> number & 1) << k;
    return places;
  }

  bool HiddenSingle(int firstGroup, int endGroup) {
    for (int g = firstGroup; g < endGroup; ++g) {
      for (int number = 0; number < SIZE; ++number) {
        Set places = Places(GROUP_CELLS[g], number);
        if (std::popcount(places) != 1) continue;
        Place(GROUP_CELLS[g][std::countr_zero(places)], number);
        return true;
      }
    }
    return false;
  }

  bool NakedSingle() {
    auto cell = std::ranges::find(marks, 1, [](Set numbers) { return std::popcount(numbers); });
    if (cell == marks.end()) return false;
    Place(int(cell - marks.begin()), std::countr_zero(*cell));
    return true;
  }

  // If all positions of a number in one group also belong to another group, the rest of that group can't contain it.
  bool LockedCandidates() {
    for (const Group& group : GROUP_CELLS) {
      for (int number = 0; number < SIZE; ++number) {
        Set places = Places(group, number);
        if (places == 0 || std::popcount(places) > 3) continue;
        for (const Group& other : GROUP_CELLS) {
          auto isInOther = [&](int cell) { return std::ranges::find(other, cell) != other.end(); };
          bool locked = &other != &group;
          for (int k = 0; k < SIZE; ++k) locked = locked && (!(places >> k & 1) || isInOther(group[k]));
          if (!locked) continue;
          bool changed = false;
          for (int cell : other) {
            if (std::ranges::find(group, cell) == group.end()) changed |= Remove(cell, 1 << number);
          }
          if (changed) return true;
        }
      }
    }
    return false;
  }

  // Finds `size` cells that can only contain `size` numbers. The other cells of the group can't contain these numbers.
  bool NakedSubset(int size) {
    for (const Group& group : GROUP_CELLS) {
      for (Set chosen : CHOICES[size]) {
        Set numbers = 0;
        bool open = true;
        for (int k = 0; k < SIZE; ++k) {
          if (!(chosen >> k & 1)) continue;
          numbers |= marks[group[k]];
          open = open && marks[group[k]] != 0;
        }
        if (!open || std::popcount(numbers) != size) continue;
        bool changed = false;
        for (int k = 0; k < SIZE; ++k) {
          if (!(chosen >> k & 1)) changed |= Remove(group[k], numbers);
        }
        if (changed) return true;
      }
    }
    return false;
  }

  // Finds `size` numbers that only have `size` positions. Other numbers can't be there.
  bool HiddenSubset(int size) {
    for (const Group& group : GROUP_CELLS) {
      std::array<Set, SIZE> places;
      for (int number = 0; number < SIZE; ++number) places[number] = Places(group, number);
      for (Set chosen : CHOICES[size]) {
        if (Set cells = Union(places, chosen); std::popcount(cells) == size) {
          bool changed = false;
          for (int k = 0; k < SIZE; ++k) {
            if (cells >> k & 1) changed |= Remove(group[k], ALL & ~chosen);
          }
          if (changed) return true;
        }
      }
    }
    return false;
  }

  // If a number is limited to the same two columns in two rows, these columns can't contain it in any other row. The
  // same is done with rows and columns exchanged.
  bool XWing() {
    for (int number = 0; number < SIZE; ++number) {
      for (GroupKind kind : {COLUMNS, ROWS}) {
        std::array<Set, SIZE> places;
        for (int i = 0; i < SIZE; ++i) places[i] = Places(GROUP_CELLS[kind + i], number);
        for (Set chosen : CHOICES[2]) {
          Set crossing = Union(places, chosen);
          if (std::popcount(crossing) != 2) continue;
          bool changed = false;
          for (int i = 0; i < SIZE; ++i) {
            for (int k = 0; k < SIZE; ++k) {
              if (!(chosen >> i & 1) && crossing >> k & 1) changed |= Remove(GROUP_CELLS[kind + i][k], 1 << number);
            }
          }
          if (changed) return true;
        }
      }
    }
    return false;
  }

  // The combined positions of the chosen elements; none if one of them has no position left.
  static Set Union(const std::array<Set, SIZE>& places, Set chosen) {
    Set all = 0;
    for (int i = 0; i < SIZE; ++i) {
      if (!(chosen >> i & 1)) continue;
      if (places[i] == 0) return 0;
      all |= places[i];
    }
    return all;
  }

  std::array<Set, CELLS> marks;  // empty for filled cells
  Grid filled;
  int placed = 0;
};

}  // namespace

Technique Grade::Hardest() const {
  for (int i = int(Technique::Trial); i > 0; --i) {
    if (steps[i] > 0) return Technique(i);
  }
  return Technique::HiddenSingleInBox;
}

int Grade::CountBeyondSingles() const {
  return std::accumulate(steps.begin() + int(Technique::LockedCandidates), steps.end(), 0);
}

std::optional<Difficulty> Grade::Suits() const {
  constexpr int NAKED_SINGLES_FOR_MEDIUM = 3, MOST_FOR_MEDIUM = 1, LEAST_FOR_HARD = 4, MOST_FOR_HARD = 12;
  Technique hardest = Hardest();
  int beyond = CountBeyondSingles();
  if (hardest == Technique::Trial || beyond > MOST_FOR_HARD) return {};
  if (hardest < Technique::NakedSingle) return Difficulty::Easy;
  if (hardest > Technique::NakedPair || beyond >= LEAST_FOR_HARD) return Difficulty::Hard;
  if (beyond > MOST_FOR_MEDIUM || (beyond == 0 && Count(Technique::NakedSingle) < NAKED_SINGLES_FOR_MEDIUM)) return {};
  return Difficulty::Medium;
}

Grade GradePuzzle(const Grid& puzzle) {
  PencilMarks marks(puzzle);
  Grade grade;
  while (!marks.IsSolved()) {
    int technique = 0;
    while (technique < int(Technique::Trial) && !marks.Apply(Technique(technique))) ++technique;
    ++grade.steps[technique];
    if (technique == int(Technique::Trial)) break;
  }
  grade.filled = marks.Filled();
  return grade;
}

}  // namespace Sudoku
