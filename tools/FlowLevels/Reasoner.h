#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "tools/FlowLevels/LineBoard.h"

// Solves a line puzzle as people do: first everything obvious, then by looking a little ahead, and by guessing only if
// nothing else helps. Assumes that the lines cover the whole board.
class Reasoner {
 public:
  explicit Reasoner(const DotBoard& board);

  // The thinking that is required to find `solution`: none for obvious steps, little for looking a short way ahead, and
  // much if looking ahead decides nothing.
  static double Effort(const LineBoard& solution);

  struct Nodes {
    std::uint32_t toSolution = 0, inAll = 0;
  };
  enum class Pruning { RuleOnly, AtLineEnds, LookAhead };
  // The size of the search tree, counted up to `limit`.
  static Nodes CountNodes(const DotBoard& board, Pruning pruning, std::uint32_t limit);

 private:
  enum Link : std::int8_t { UNKNOWN, JOINED, SEPARATE };
  struct Step {
    int link;
    Link value;
  };

  bool Decide(Step step);
  bool Settle(int cell);
  bool SettleAll();
  void Join(int a, int b);
  bool MayJoin(int a, int b) const;
  // Returns the number of cells that were examined until the step proved impossible, or 0 if it didn't.
  int StepsToContradiction(Step step) const;
  Step CheapestDeduction(int& cost) const;
  std::vector<int> OpenLinks() const;
  int LinkToGuess(Pruning pruning) const;
  bool LookAhead();
  void Search(Pruning pruning, std::uint32_t limit, Nodes& nodes, bool& solved) const;

  int Cell(int link) const { return link / 2; }
  int Beyond(int link) const { return link % 2 ? Cell(link) + width : Cell(link) + 1; }
  // The links to the right, down, left and up. The last two are -1 if there is no cell on that side.
  std::array<int, 4> LinksOf(int cell) const;

  int width, height;
  std::vector<Link> links;            // two for each cell: to the right and down
  std::vector<std::int8_t> missing;   // how many links each cell still needs
  std::vector<std::int8_t> colour;    // of the line that ends here, or NO_DOT
  std::vector<std::int8_t> otherEnd;  // of the line that ends here
  std::vector<int> unsettled;
  int looks = 0;
};
