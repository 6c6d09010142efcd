/*
 * Tests the board rules, the deduction passes, the generator, the hints and the random helpers.
 * Most positions are drawn as text: Position turns a drawing into nodes, the engine works on them
 * through Board(), and Drawn() turns the result back into text. Expected moves are often compared
 * in order, so a change to the order of the deduction fails here even if the moves are still
 * right. The generator tests use random boards and therefore check properties instead of fixed
 * layouts.
 */
#include "Games/Separate/Minesweeper/Engine/Engine.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "Games/Separate/Minesweeper/Engine/Deduction.h"
#include "Games/Separate/Minesweeper/Engine/Scatter.h"
#include "Games/Separate/Minesweeper/Engine/Strategies.h"

namespace Minesweeper::Engine {
namespace {

using testing::ElementsAre;

bool IsOneOf(char c, std::string_view characters) { return characters.find(c) != characters.npos; }

// A position drawn as text. Hidden squares: '.' safe, 'm' mine; with a flag: 'f' on a mine, 'w' on a safe square.
// Everything else is open, and 'M' an open mine.
struct Position {
  // The first line sets the width, so all lines must have the same length.
  explicit Position(std::vector<std::string> lines) : columns(int(lines[0].size())) {
    std::string text;
    for (const std::string& line : lines) text += line;
    nodes.resize(text.size());
    std::vector<int> mines;
    for (int i = 0; i < int(text.size()); ++i) {
      // Only the mines are read from the drawing. Digits merely mean that a square is open, and
      // LayMines calculates the real numbers: the middle of "m1m" holds 2.
      if (IsOneOf(text[i], "mfM")) mines.push_back(i);
    }
    // The mines must be laid before the states are set, because LayMines hides every node.
    LayMines(Board(), mines);
    for (int i = 0; i < int(text.size()); ++i) {
      nodes[i].State = IsOneOf(text[i], ".m")   ? NodeState::Hidden
                       : IsOneOf(text[i], "fw") ? NodeState::Flagged
                                                : NodeState::Revealed;
    }
  }

  // A view of `nodes`, so turns that are played on it change this position.
  Matrix<Node> Board() { return {nodes, columns}; }
  int Rows() const { return int(nodes.size()) / columns; }
  // Rows are separated by '/', and open squares show their calculated number, so a drawing with a
  // wrong digit doesn't come back unchanged.
  std::string Drawn() const {
    std::string text;
    for (const Node& node : nodes) {
      if (node.Index > 0 && node.Index % columns == 0) text += '/';
      text += node.State == NodeState::Hidden    ? (node.HasMine ? 'm' : '.')
              : node.State == NodeState::Flagged ? (node.HasMine ? 'f' : 'w')
              : node.HasMine                     ? 'M'
                                                 : char('0' + node.MineCount);
    }
    return text;
  }

  std::vector<Node> nodes;
  int columns;
};

// Runs a single pass without playing its moves. They are copied out because the memory of
// `buffers` ends with this function.
std::vector<Turn> Turns(Position position, Pass pass) {
  BufferKeeper buffers(int(position.nodes.size()), MineCount(position.nodes));
  CalculateTurns(position.Board(), buffers, pass);
  return {buffers.Turns.begin(), buffers.Turns.end()};
}

// The eight places run row by row from the upper left to the lower right, and a place outside the
// board holds -1. Corner 0 of a 3 by 3 board has its neighbours 1, 3 and 4 in places 4, 6 and 7,
// counted from 0. In a single column, only places 1 and 6 are filled.
TEST(MinesweeperBoard, NeighboursHaveFixedPlaces) {
  EXPECT_THAT(AdjacentNodeIndexes(9, 4, 3), ElementsAre(0, 1, 2, 3, 5, 6, 7, 8));
  EXPECT_THAT(AdjacentNodeIndexes(9, 0, 3), ElementsAre(-1, -1, -1, -1, 1, -1, 3, 4));
  EXPECT_THAT(AdjacentNodeIndexes(9, 8, 3), ElementsAre(4, 5, -1, 7, -1, -1, -1, -1));
  EXPECT_THAT(AdjacentNodeIndexes(3, 1, 3), ElementsAre(-1, -1, -1, 0, 2, -1, -1, -1));
  EXPECT_THAT(AdjacentNodeIndexes(3, 1, 1), ElementsAre(-1, 0, -1, -1, -1, -1, 2, -1));
  EXPECT_TRUE(AreNodesAdjacent(9, 3, 4, 8));
  EXPECT_FALSE(AreNodesAdjacent(9, 3, 2, 3)) << "the end of a row and the start of the next";
}

TEST(MinesweeperBoard, TurnsChangeTheBoard) {
  struct Case {
    const char* what;
    std::vector<std::string> before;
    Turn turn;
    const char* after;
  };
  // ComputeBoard doesn't check whether a turn is allowed. The last case chords a 1 without any
  // flag: this opens nodes 0 and 2, and the mine at 0 then uncovers the one at 3 as well.
  for (const Case& c : {
           Case{"a number opens alone", {"m..", "..."}, {1, NodeOperation::Reveal}, "m1./..."},
           Case{"an empty square opens its area up to the numbers", {"m...."}, {4, NodeOperation::Reveal}, "m1000"},
           Case{"the area stops at a flag", {"m..w.."}, {5, NodeOperation::Reveal}, "m..w00"},
           Case{"the area runs through open squares", {"..0..m"}, {0, NodeOperation::Reveal}, "00001m"},
           Case{"a mine shows all mines without a flag", {"m.f.m"}, {0, NodeOperation::Reveal}, "M.f.M"},
           Case{"a flag on a safe square is opened over", {"mw"}, {1, NodeOperation::Reveal}, "m1"},
           Case{"a flag", {"m."}, {0, NodeOperation::Flag}, "f."},
           Case{"no flag", {"f."}, {0, NodeOperation::RemoveFlag}, "m."},
           Case{"a chord opens around a number", {"f1.", "..."}, {1, NodeOperation::Chord}, "f10/110"},
           Case{"a chord beside a mine without a flag", {"m1.m"}, {1, NodeOperation::Chord}, "M11M"},
       }) {
    Position position(c.before);
    ComputeBoard(position.Board(), c.turn);
    EXPECT_EQ(position.Drawn(), c.after) << c.what;
  }
}

// Only the safe nodes decide whether a board is completed: "m10" is completed although its mine
// has no flag, while "ff." has all its mines flagged and still a hidden safe node. One mine and
// two flags leave -1 flags, so the number of available flags can be negative.
TEST(MinesweeperBoard, StatusTellsHowTheGameStands) {
  EXPECT_EQ(Status({}), BoardStatus::Completed);
  EXPECT_EQ(Status(Position({"m1."}).nodes), BoardStatus::Pending);
  EXPECT_EQ(Status(Position({"m10"}).nodes), BoardStatus::Completed);
  EXPECT_EQ(Status(Position({"M10"}).nodes), BoardStatus::Failed);
  EXPECT_EQ(FlagsAvailable(Position({"mww"}).nodes), -1);
  EXPECT_FALSE(AllMinesFlagged(Position({"fm."}).nodes));
  EXPECT_TRUE(AllMinesFlagged(Position({"ff."}).nodes));
}

TEST(MinesweeperBoard, ForbiddenTurnsSayWhy) {
  struct Case {
    std::vector<std::string> board;
    Turn turn;
    const char* message;  // empty if the turn is allowed
  };
  using enum NodeOperation;
  // Extra rows such as "...." keep a safe node hidden, because the board would otherwise count as
  // completed and refuse turns for that reason. The last case shows that a node which already has
  // a flag may be flagged again while flags are left.
  for (const Case& c : {
           Case{{"m10"}, {0, Flag}, "Turns are not allowed if board status is completed/failed"},
           Case{{"m1."}, {3, Reveal}, "Turn has index outside the matrix"},
           Case{{"f1."}, {2, Flag}, "No more flags available"},
           Case{{"m1."}, {1, Reveal}, ""},
           Case{{"m100", "...."}, {3, Chord}, "May only chord a node that has adjacent mines"},
           Case{{"m1."}, {1, Chord}, "May only chord a node when adjacent mine count equals adjacent node flag count"},
           Case{{"f1", "11", ".."}, {1, Chord}, "May only chord a node that has hidden adjacent nodes"},
           Case{{"f1."}, {1, Chord}, ""},
           Case{{"m1."}, {1, Flag}, "Only chord/reveal operations are allowed on revealed nodes"},
           Case{{"m1."}, {2, RemoveFlag}, "Impossible to remove flag from un-flagged node"},
           Case{{"m1."}, {2, Chord}, "May only chord a revealed node"},
           Case{{"fm."}, {0, Flag}, ""},
       }) {
    // Stays empty if nothing is thrown, which is what the allowed turns expect.
    std::string message;
    Position position(c.board);
    try {
      EnsureValidBoardConfiguration(position.Board(), c.turn);
    } catch (const InvalidGameStateException& e) {
      message = e.what();
    }
    EXPECT_EQ(message, c.message) << position.Drawn() << " " << c.turn.ToString();
  }
}

// A node is hidden unless a state is given. In the text of a matrix, a tab follows each element,
// including the last one of a row.
TEST(MinesweeperBoard, NodesAndTurnsHaveTexts) {
  EXPECT_EQ((Node{4, false, 1}.NewNodeCtor()), "new Node(4, false, 1, NodeState.Hidden),");
  EXPECT_EQ((Node{4, true, 0, NodeState::Flagged}.ToString()), "Index: 4, HasMine: True, State: Flagged, MineCount: 0");
  EXPECT_EQ((Turn{7, NodeOperation::RemoveFlag}.ToString()), "NodeIndex: 7, Operation: RemoveFlag");
  EXPECT_EQ((Turn{7, NodeOperation::Flag}.NewTurnCtor()), "new Turn(7, NodeOperation.Flag),");
  std::vector<float> elements{1, 0, 2.5f, 1};
  EXPECT_EQ((Matrix<float>(elements, 2).ToString()), "1\t0\t\n2.5\t1\t\n");
}

TEST(MinesweeperDeduction, FindsTheCertainMovesInOrder) {
  using enum NodeOperation;
  // Neither simple rule applies here, so this needs elimination. With a, b and c for the upper
  // nodes, the equations are a + b = 1, a + b + c = 2 and b + c = 1. The first two give c = 1,
  // then b = 0 and a = 1.
  EXPECT_THAT(Turns(Position({"m.m", "121"}), Pass::Local), ElementsAre(Turn{0, Flag}, Turn{1, Reveal}, Turn{2, Flag}));
  EXPECT_THAT(Turns(Position({"f1."}), Pass::Local), ElementsAre(Turn{2, Reveal}));
  EXPECT_THAT(Turns(Position({"m1m"}), Pass::Local), ElementsAre(Turn{0, Flag}, Turn{2, Flag}));
  // Without an open number there are no equations, and even a global pass returns at once.
  EXPECT_THAT(Turns(Position({"...", ".m."}), Pass::Global), ElementsAre());
  // Nothing is certain next to the number, but it already accounts for all mines.
  Position farAway({"m1...", "..1.."});
  // Hides node 7 again, so the 1 at node 1 is the only equation of the local pass: one mine among
  // nodes 0, 2, 5, 6 and 7. The global pass adds that all nine hidden nodes hold one mine. The
  // difference of the two equations leaves no mine for nodes 3, 4, 8 and 9.
  farAway.nodes[2].State = farAway.nodes[7].State = NodeState::Hidden;
  EXPECT_THAT(Turns(farAway, Pass::Local), ElementsAre());
  EXPECT_THAT(Turns(farAway, Pass::Global),
              ElementsAre(Turn{3, Reveal}, Turn{4, Reveal}, Turn{8, Reveal}, Turn{9, Reveal}));
}

TEST(MinesweeperDeduction, EliminationReachesIntoTheLastColumn) {
  // With a single column, the search for a pivot starts in the last one. 3 is divided by itself,
  // and 0 has no pivot and must stay as it is, without a division by zero.
  for (auto [before, after] : {std::pair(3.0f, 1.0f), std::pair(0.0f, 0.0f)}) {
    std::vector matrix{before};
    GaussEliminate({matrix, 1});
    EXPECT_EQ(matrix[0], after);
  }
  // The first row starts with 0, so the rows are swapped first. Then 0 2 4 is halved to 0 1 2, and
  // subtracting it from 1 1 3 leaves 1 0 1.
  std::vector<float> matrix{0, 2, 4, 1, 1, 3};
  GaussEliminate({matrix, 3});
  EXPECT_THAT(matrix, ElementsAre(1, 0, 1, 0, 1, 2));
}

struct Size {
  int rows, columns, mines;
};
// The third is the densest, with 19 mines on 90 nodes, and the last is the largest, with 150
// nodes.
constexpr Size DIFFICULTIES[] = {{9, 8, 8}, {10, 9, 14}, {10, 9, 19}, {15, 10, 19}};

TEST(MinesweeperGeneration, BoardsKeepTheirPromisesAndHintsSolveThem) {
  for (auto [rows, columns, mines] : DIFFICULTIES) {
    // Three corners, the inner node diagonally next to the first corner, and a node in the middle
    // row, so the safe area is cut off by the border in different ways.
    for (int first : {0, columns - 1, columns + 1, rows * columns / 2, rows * columns - 1}) {
      std::vector<Node> nodes = GenerateSolvableBoard(rows, columns, mines, first);
      // The generator returns an empty vector if it gives up, which would fail here.
      ASSERT_EQ(int(nodes.size()), rows * columns);
      ASSERT_EQ(MineCount(nodes), mines);
      EXPECT_EQ(Status(nodes), BoardStatus::Completed);
      EXPECT_TRUE(AllMinesFlagged(nodes));
      EXPECT_FALSE(nodes[first].HasMine);
      EXPECT_EQ(nodes[first].MineCount, 0);

      Matrix<Node> board(nodes, columns);
      // The board comes back solved. Hiding everything and repeating the first dig gives the
      // position in which the player starts.
      for (Node& node : nodes) node.State = NodeState::Hidden;
      ComputeBoard(board, {first, NodeOperation::Reveal});
      // This solves a copy, so `nodes` is still unsolved for the hints below.
      EXPECT_TRUE(IsBoardSolvable(rows, columns, mines, nodes));
      while (Status(nodes) == BoardStatus::Pending) {
        std::optional<Turn> hint = NextMoveForBoard(rows, columns, mines, nodes);
        ASSERT_TRUE(hint) << Log(nodes);
        ASSERT_EQ(nodes[hint->NodeIndex].HasMine, hint->Operation == NodeOperation::Flag) << Log(nodes);
        // Together with the check above, this guarantees progress: each hint decides a hidden node
        // correctly, so the loop must end.
        ASSERT_EQ(nodes[hint->NodeIndex].State, NodeState::Hidden);
        ComputeBoard(board, *hint);
      }
      EXPECT_EQ(Status(nodes), BoardStatus::Completed);
    }
  }
}

TEST(MinesweeperHints, FindMovesThatThePassesMiss) {
  Position position({"00112f33.", "001f33ffm", "00112f33.", "01111111.", "01f10002m",  //
                     "01121213m", "0013f3f2.", "112ff42..", "m.4m..m..", "..mm..m.."});
  // Both passes must come back empty, or the hint below wouldn't come from ProveTurn.
  ASSERT_THAT(Turns(position, Pass::Local), ElementsAre());
  ASSERT_THAT(Turns(position, Pass::Global), ElementsAre());
  std::optional<Turn> hint = NextMoveForBoard(position.Rows(), position.columns, 19, position.nodes);
  ASSERT_TRUE(hint);
  // Any correct move will do, so the test doesn't depend on the order in which ProveTurn tries the
  // nodes.
  EXPECT_EQ(position.nodes[hint->NodeIndex].HasMine, hint->Operation == NodeOperation::Flag) << hint->ToString();

  // There is no number next to the last hidden node, but all mines are found.
  EXPECT_EQ(NextMoveForBoard(1, 3, 1, Position({"1f."}).nodes), (Turn{2, NodeOperation::Reveal}));

  // Either of the two hidden nodes may be the mine.
  EXPECT_EQ(NextMoveForBoard(2, 2, 1, Position({"m.", "11"}).nodes), std::nullopt);
}

TEST(MinesweeperGeneration, TheSmallestAndTheFullestBoards) {
  std::vector<Node> empty = GenerateSolvableBoard(3, 3, 0, 4);
  EXPECT_EQ(std::ranges::count(empty, NodeState::Revealed, &Node::State), 9);
  // A dig in the corner keeps nodes 0, 1, 3 and 4 free, so the five mines fill all the others and
  // only one layout exists.
  std::vector<Node> full = GenerateSolvableBoard(3, 3, 5, 0);
  EXPECT_EQ(FlaggedNodesCount(full), 5);
  // A dig in the centre makes all nine nodes safe. No place is left for the mine, and the draws go
  // on until the random numbers run out.
  EXPECT_THROW(GenerateSolvableBoard(3, 3, 1, 4), std::out_of_range);
  EXPECT_THROW(GenerateSolvableBoard(3, 3, 1, 9), std::out_of_range);
  EXPECT_THROW(NextMoveForBoard(3, 3, 1, {}), std::out_of_range);
}

TEST(MinesweeperGeneration, AMineBehindMinesNeedsAGuess) {
  Position corner({"mm...", "mm...", ".....", ".....", "....."});
  // This opens all 21 safe nodes. The local pass then flags nodes 1, 5 and 6, after which no open
  // number has a hidden neighbour. Both passes now return without looking at the number of mines,
  // so node 0 stays hidden.
  ComputeBoard(corner.Board(), {24, NodeOperation::Reveal});
  EXPECT_FALSE(IsBoardSolvable(5, 5, 4, corner.nodes));
  EXPECT_EQ(NextMoveForBoard(2, 2, 1, Position({"m.", ".."}).nodes), std::nullopt);
}

TEST(MinesweeperGeneration, MinesAreScatteredOverAllFreeNodes) {
  std::vector<int> ignore{0, 5}, seen(10);
  // The two versions take turns. 600 mines on eight free nodes make about 75 for each, so a node
  // that is never hit points to an error in the drawing.
  for (int i = 0; i < 200; ++i) {
    std::vector<int> mines(3);
    (i % 2 ? ScatterMines(mines, 10, ignore) : VectorScatterMines(mines, 10, ignore));
    std::ranges::sort(mines);
    // In a sorted list, equal mines would be neighbours.
    ASSERT_EQ(std::ranges::adjacent_find(mines), mines.end());
    // `at` throws if a mine lies outside the ten nodes.
    for (int mine : mines) ++seen.at(mine);
  }
  for (int i = 0; i < 10; ++i) EXPECT_EQ(seen[i] > 0, i != 0 && i != 5) << i;
}

TEST(MinesweeperStrategies, WorkWithoutDeduction) {
  Position position({"M1.", "11."});
  // Nodes 2 and 5 are the only hidden ones. The open mine doesn't matter to these strategies.
  EXPECT_EQ(NodeStrategies::RevealFirstHiddenNode(position.nodes), (Turn{2, NodeOperation::Reveal}));
  EXPECT_THAT(NodeStrategies::RevealRandomHiddenNode(position.nodes).NodeIndex, testing::AnyOf(2, 5));
  EXPECT_ANY_THROW(NodeStrategies::RevealFirstHiddenNode(Position({"00"}).nodes));
  // 44 is 101100 in binary, and 12 is 1100, its two lowest set bits. It has only three set bits,
  // and with 5 the whole number comes back.
  EXPECT_EQ(ProbabilitySolver::GetVectorSolution(44, 2), 12u);
  EXPECT_EQ(ProbabilitySolver::GetVectorSolution(44, 5), 44u);
  EXPECT_ANY_THROW(ProbabilitySolver::ComputeTurn(Position({"m."}).Board()));
}

}  // namespace
}  // namespace Minesweeper::Engine
