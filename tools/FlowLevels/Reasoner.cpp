/*
 * Solves a board by deciding for each pair of neighbouring cells whether a line links them. Decide
 * fixes one link and queues the cells that it affects; SettleAll works through that queue until
 * nothing more follows or a cell can't be filled. Whatever is only tried runs on a copy of the
 * whole object, so a failed trial is simply dropped. On top of this, Effort adds up the cost of
 * following one solution, and CountNodes measures a complete search with backtracking.
 */
#include "tools/FlowLevels/Reasoner.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr double GUESS = 10;  // the effort if looking ahead decides nothing

}  // namespace

// Every cell starts as a line of its own, with itself as the other end. Links across the right and
// bottom edges are closed at once, so that no open link leads off the board.
Reasoner::Reasoner(const DotBoard& board)
    : width(board.width),
      height(board.height),
      links(width * height * 2, UNKNOWN),
      missing(width * height, 2),
      colour(board.dots.begin(), board.dots.end()),
      otherEnd(width * height) {
  for (int cell = 0; cell < width * height; cell++) {
    otherEnd[cell] = std::int8_t(cell);
    if (colour[cell] != DotBoard::NO_DOT) missing[cell] = 1;
    if (cell % width == width - 1) links[cell * 2] = SEPARATE;
    if (cell / width == height - 1) links[cell * 2 + 1] = SEPARATE;
    unsettled.push_back(cell);
  }
}

std::array<int, 4> Reasoner::LinksOf(int cell) const {
  // With width 5, cell 7 has the links 14, 15, 12 and 5.
  return {cell * 2, cell * 2 + 1, cell % width ? (cell - 1) * 2 : -1, cell >= width ? (cell - width) * 2 + 1 : -1};
}

bool Reasoner::MayJoin(int a, int b) const {
  // This must come first: colour and otherEnd are kept up to date only at the ends of a line, and
  // a cell that needs no more links may lie inside it.
  if (!missing[a] || !missing[b]) return false;
  if (otherEnd[a] == b) return false;
  return colour[a] == DotBoard::NO_DOT || colour[b] == DotBoard::NO_DOT || colour[a] == colour[b];
}

void Reasoner::Join(int a, int b) {
  missing[a]--;
  missing[b]--;
  int endA = otherEnd[a], endB = otherEnd[b];
  // The larger value is the known colour, which requires that NO_DOT is below all colours.
  auto joined = std::max(colour[a], colour[b]);
  otherEnd[endA] = std::int8_t(endB);
  otherEnd[endB] = std::int8_t(endA);
  colour[endA] = colour[endB] = joined;
  // The far ends have a new partner or colour, which may exclude links next to them.
  unsettled.insert(unsettled.end(), {a, b, endA, endB});
}

bool Reasoner::Decide(Step step) {
  // A decided link never changes; a step is then only compared with it.
  if (links[step.link] != UNKNOWN) return links[step.link] == step.value;
  int a = Cell(step.link), b = Beyond(step.link);
  if (step.value == JOINED && !MayJoin(a, b)) return false;
  links[step.link] = step.value;
  if (step.value == JOINED) {
    Join(a, b);
  } else {
    unsettled.insert(unsettled.end(), {a, b});
  }
  return true;
}

// Draws all conclusions that are possible by looking at the cell. Returns false if the cell can't be filled any more.
bool Reasoner::Settle(int cell) {
  looks++;
  int open = 0;
  for (int link : LinksOf(cell)) {
    if (link < 0 || links[link] != UNKNOWN) continue;
    if (MayJoin(Cell(link), Beyond(link))) {
      open++;
    } else if (!Decide({link, SEPARATE})) {
      return false;
    }
  }
  if (open < missing[cell]) return false;
  if (open > missing[cell]) return true;
  // Exactly as many links are open as needed. A corner without a dot has two and needs both, but
  // joining the first can rule out the second if that would close a loop.
  for (int link : LinksOf(cell)) {
    if (link >= 0 && links[link] == UNKNOWN && !Decide({link, JOINED})) return false;
  }
  return true;
}

bool Reasoner::SettleAll() {
  // Goes by index because Settle appends to the list during the loop.
  for (std::size_t next = 0; next < unsettled.size(); next++) {
    if (!Settle(unsettled[next])) return false;
  }
  unsettled.clear();
  return true;
}

int Reasoner::StepsToContradiction(Step step) const {
  Reasoner trial = *this;
  // Starts at 1 so that a step which Decide refuses at once doesn't return 0, which means no
  // contradiction.
  trial.looks = 1;
  return trial.Decide(step) && trial.SettleAll() ? 0 : trial.looks;
}

std::vector<int> Reasoner::OpenLinks() const {
  std::vector<int> open;
  for (int link = 0; link < int(links.size()); link++) {
    if (links[link] == UNKNOWN) open.push_back(link);
  }
  return open;
}

Reasoner::Step Reasoner::CheapestDeduction(int& cost) const {
  Step best{-1, UNKNOWN};
  cost = std::numeric_limits<int>::max();
  for (int link : OpenLinks()) {
    for (Link wrong : {JOINED, SEPARATE}) {
      int steps = StepsToContradiction({link, wrong});
      if (steps == 0 || steps >= cost) continue;
      cost = steps;
      best = {link, wrong == JOINED ? SEPARATE : JOINED};
    }
  }
  return best;
}

double Reasoner::Effort(const LineBoard& solution) {
  std::vector<Link> truth(solution.Width() * solution.Height() * 2, SEPARATE);
  for (const LineBoard::Line& line : solution.Lines()) {
    for (std::size_t i = 1; i < line.size(); i++) {
      int low = std::min(line[i - 1], line[i]), high = std::max(line[i - 1], line[i]);
      // A link is stored with the lower cell: with width 5, cells 7 and 8 share link 14, and cells
      // 7 and 12 link 15.
      truth[low * 2 + (high - low == 1 ? 0 : 1)] = JOINED;
    }
  }

  Reasoner reasoner(solution.Dots());
  double effort = 0;
  for (;;) {
    // The result isn't needed, as deductions and guesses both agree with the given solution.
    reasoner.SettleAll();
    std::vector<int> open = reasoner.OpenLinks();
    if (open.empty()) return effort;
    int cost;
    Step step = reasoner.CheapestDeduction(cost);
    if (step.link >= 0) {
      // A contradiction after 7 looks adds 3. A guess costs as much as one after 1023.
      effort += std::log2(1 + cost);
    } else {
      effort += GUESS;
      step = {open[0], truth[open[0]]};
    }
    reasoner.Decide(step);
  }
}

int Reasoner::LinkToGuess(Pruning pruning) const {
  std::vector<int> open = OpenLinks();
  if (open.empty()) return -1;
  if (pruning == Pruning::RuleOnly) return open[0];
  auto startsAtLine = [this](int link) {
    return colour[Cell(link)] != DotBoard::NO_DOT || colour[Beyond(link)] != DotBoard::NO_DOT;
  };
  auto found = std::ranges::find_if(open, startsAtLine);
  return found == open.end() ? open[0] : *found;
}

// Decides every link for which one of the two values immediately leads to a contradiction.
bool Reasoner::LookAhead() {
  for (int link : OpenLinks()) {
    for (Link value : {JOINED, SEPARATE}) {
      // The list was made before the loop, so an earlier conclusion may have decided this link
      // already.
      if (links[link] != UNKNOWN || !StepsToContradiction({link, value})) continue;
      if (!Decide({link, value == JOINED ? SEPARATE : JOINED}) || !SettleAll()) return false;
    }
  }
  return true;
}

// The counters are shared by the whole recursion, while each call has its own board. After the
// first solution only inAll grows, so it covers the whole tree unless the limit cuts it off.
void Reasoner::Search(Pruning pruning, std::uint32_t limit, Nodes& nodes, bool& solved) const {
  if (nodes.inAll >= limit) return;
  nodes.inAll++;
  if (!solved) nodes.toSolution++;
  Reasoner here = *this;
  if (!here.SettleAll()) return;
  if (pruning == Pruning::LookAhead && !here.LookAhead()) return;
  int link = here.LinkToGuess(pruning);
  if (link < 0) {
    solved = true;
    return;
  }
  for (Link value : {JOINED, SEPARATE}) {
    Reasoner guess = here;
    if (guess.Decide({link, value})) guess.Search(pruning, limit, nodes, solved);
  }
}

Reasoner::Nodes Reasoner::CountNodes(const DotBoard& board, Pruning pruning, std::uint32_t limit) {
  Nodes nodes;
  bool solved = false;
  Reasoner(board).Search(pruning, limit, nodes, solved);
  return nodes;
}
