/*
 * Plays short games on one 5x5 level and compares the lines that are left with the expected ones.
 * Draw makes the calls a finger causes, StepTo, AfterJoining and at last Finish, so the tests name
 * only the tiles where the finger stops. Most of the drawings overlap on purpose, because cutting,
 * continuing and replacing lines need something on the board already. The later tests send such
 * boards through StateForDiff and back, as text, and feed it damaged text. The last one needs no
 * board and counts solved levels only.
 */
#include "Games/Separate/92_FLOW/FlowBoard.h"

#include <gmock/gmock.h>

#include "Games/Separate/92_FLOW/FlowState.h"

namespace Flow {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

// Each letter stands for a colour. Dots are capitals, the lines between them small letters.
FlowLevel LevelOf(const std::vector<std::string>& rows) {
  // Builds the numbers that a real level has in its cells: 'C' becomes 2, a dot, and 'c' becomes 2
  // + 64 = 66, a tile between the dots. The width comes from the first row, so the other rows must
  // be at least as long.
  FlowLevel level;
  level.grid = Grid2D<int>(int(rows[0].size()), int(rows.size()));
  for (auto [old, x, y] : level.grid) {
    char letter = rows[y][x];
    int colour = letter >= 'a' ? letter - 'a' : letter - 'A';
    level.grid.Set(x, y, letter >= 'a' ? colour + FlowLevel::PATH : colour);
    // The highest letter decides, so a level up to E has five colours. Reading a stored level
    // refuses colours from nPieces on, so the tests with StateForDiff depend on this number.
    level.nPieces = std::max(level.nPieces, colour + 1);
  }
  return level;
}

// GoogleTest makes a new object for each test, so each begins with an empty board and with the
// same seed. The seed makes the choice of hints repeatable.
class FlowBoard : public testing::Test {
 protected:
  // Draws like a finger that stops at each of these tiles.
  bool Draw(const std::vector<Vec2Int>& stops) {
    Board::Drag drag;
    for (Vec2Int stop : stops) {
      // The step must be asked for before the tile joins, because it is judged from the present
      // end of the drag. A refusal is reported but doesn't stop the drawing, so a failed test may
      // show later errors that follow from the first.
      Board::Step step = board.StepTo(drag, stop);
      EXPECT_EQ(step.refusal, Board::Refusal::None) << stop.x << " " << stop.y;
      // The tiles passed over come before the stop, or the drag would no longer be a chain of
      // neighbours.
      drag.insert(drag.end(), step.between.begin(), step.between.end());
      drag.push_back(stop);
      // The result replaces the drag, since it is longer than before when the drawing has begun in
      // the middle of a line.
      drag = board.AfterJoining(drag);
    }
    return board.Finish(drag);
  }

  // In the solution A, B and E have three tiles between their dots, C has four and D two. The
  // tests of hints rest on these lengths.
  Board board{LevelOf({"AaaaA",  //
                       "BbbbB",  //
                       "CDddD",  //
                       "cEeee",  //
                       "cccCE"})};
  Random random{1};
};

TEST_F(FlowBoard, KnowsWhereAFingerMayGo) {
  using enum Board::Refusal;
  // This line occupies (1, 0), which the cases below need: it makes a fast move from (4, 0) to (0,
  // 0) fail, while one to (2, 0) passes over (3, 0) only.
  ASSERT_FALSE(Draw({{0, 1}, {1, 1}, {1, 0}}));  // B goes up into the first row
  struct Case {
    Board::Drag drag;
    Vec2Int tile;
    Board::Refusal refusal;
    std::vector<Vec2Int> between;
  };
  // Diagonal moves have two possible corners. From (4, 0) to (3, 1), one corner is the dot of B at
  // (4, 1), so the way through (3, 0) is clear. From (3, 0) to (2, 1) both are free, and the board
  // doesn't choose between them.
  for (const Case& c : std::vector<Case>{
           {{}, {2, 2}, NotThere, {}},                                // begins on a free tile
           {{}, {1, 1}, None, {}},                                    // begins on a line
           {{{4, 0}}, {3, 0}, None, {}},                              // to the next tile
           {{{4, 0}}, {2, 0}, None, {{3, 0}}},                        // quickly over a free tile
           {{{4, 0}}, {0, 0}, NotThere, {}},                          // quickly over another line
           {{{4, 0}}, {4, 1}, WrongColour, {}},                       // onto a dot of another colour
           {{{4, 0}, {3, 0}}, {4, 1}, WrongColour, {}},               // round a corner onto a dot of another colour
           {{{4, 0}}, {3, 1}, None, {{3, 0}}},                        // round the corner that has no dot
           {{{4, 0}, {3, 0}}, {2, 1}, NotThere, {}},                  // both corners are free
           {{{4, 0}, {3, 0}, {2, 0}}, {4, 0}, None, {}},              // back along the drag
           {{{1, 2}, {2, 2}, {3, 2}, {4, 2}}, {4, 3}, NotThere, {}},  // beyond the second dot
       }) {
    Board::Step step = board.StepTo(c.drag, c.tile);
    EXPECT_EQ(step.refusal, c.refusal) << c.tile.x << " " << c.tile.y;
    EXPECT_EQ(step.between, c.between) << c.tile.x << " " << c.tile.y;
  }
}

TEST_F(FlowBoard, LinesAreCutWhereOthersCross) {
  Draw({{0, 1}, {3, 1}});
  EXPECT_THAT(board.Lines().at(0).tiles, SizeIs(5)) << "The dot beside the end belongs to it";
  // A now takes (2, 1) from B, which loses this tile and all after it, including the closing dot.
  // The first two tiles of B stay, and so does its place in the list.
  Draw({{0, 0}, {2, 0}, {2, 1}});
  EXPECT_THAT(board.Lines().at(0).tiles, ElementsAre(Vec2Int{0, 1}, Vec2Int{1, 1}));
}

TEST_F(FlowBoard, LinesGoOnFromWhereTheyAreTouched) {
  Draw({{0, 0}, {2, 0}, {2, 2}});
  // The drag starts on the fourth tile of A. The tiles up to there are kept, the old end at (2, 2)
  // is dropped, and (3, 1) is added.
  Draw({{2, 1}, {3, 1}});
  EXPECT_THAT(board.Lines(), SizeIs(1));
  EXPECT_THAT(board.Lines().at(0).tiles,
              ElementsAre(Vec2Int{0, 0}, Vec2Int{1, 0}, Vec2Int{2, 0}, Vec2Int{2, 1}, Vec2Int{3, 1}));
  Draw({{0, 0}});
  EXPECT_THAT(board.Lines().at(0).tiles, SizeIs(1)) << "A dot begins anew";
}

TEST_F(FlowBoard, HintsSolveTheLevel) {
  // A leaves its row and covers two tiles of B. D is then joined correctly, so four of the five
  // colours still need a hint.
  Draw({{0, 0}, {1, 0}, {1, 1}, {2, 1}});  // wrong
  Draw({{1, 2}, {4, 2}});
  for (int hints = 0; hints < 4; hints++) {
    EXPECT_FALSE(board.IsSolved());
    auto hint = board.FindHint(random);
    ASSERT_TRUE(hint);
    EXPECT_TRUE(board.IsJoined(hint->tiles));
    board.PlaceHint(*hint);
    // The tile after the first dot now belongs to a hint, so a drag can't even begin there.
    EXPECT_EQ(board.StepTo({}, hint->tiles[1]).refusal, Board::Refusal::NotThere);
  }
  EXPECT_TRUE(board.IsSolved());
  EXPECT_FALSE(board.FindHint(random));
}

TEST_F(FlowBoard, HintsPreferLongFreeLines) {
  // A hint begins on a dot, which tells its colour. Finding it leaves the board as it is, so the
  // lambda can be called again after more drawing.
  auto colourOfHint = [this] { return board.ColourOf(board.FindHint(random)->tiles[0]); };
  EXPECT_EQ(colourOfHint(), 2) << "C has four tiles between its dots, the others have fewer";
  // These drawings join C and E, and leave B with one of its three tiles covered. Open are A, B
  // and D, and D is the shortest.
  Draw({{0, 2}, {0, 4}, {3, 4}});
  Draw({{1, 3}, {4, 3}});
  Draw({{0, 1}, {1, 1}});
  EXPECT_EQ(colourOfHint(), 0) << "A is as long as B, and free";
}

TEST_F(FlowBoard, HintsTakeTheShortCutOfASolutionThatTouchesItself) {
  // All nine cells have the same colour, so a walk from dot to dot could also go round the edge,
  // with five tiles instead of three.
  Board touching{LevelOf({"aAa",  //
                          "aaa",  //
                          "aAa"})};
  EXPECT_THAT(touching.FindHint(random)->tiles, ElementsAre(Vec2Int{1, 0}, Vec2Int{1, 1}, Vec2Int{1, 2}));
}

TEST_F(FlowBoard, IsStoredWithItsLines) {
  StateForDiff state{Settings{}};
  state.level = 12;
  Draw({{0, 0}, {1, 0}});
  // The hint adds a line with cameFromHint set. Line compares this mark too, so the test fails if
  // it gets lost in the text.
  board.PlaceHint(*board.FindHint(random));
  state.board = board;
  StateForDiff read;
  ASSERT_TRUE(read.DeserializeState(state.SerializeState()));
  EXPECT_EQ(read.level, 12);
  EXPECT_EQ(read.board.Lines(), board.Lines());
  EXPECT_EQ(read.board.Level().grid, board.Level().grid);
}

// The saved games of players contain boards in this form.
TEST_F(FlowBoard, StoredFormStays) {
  StateForDiff state;
  state.level = 12;
  state.numHintsRemaining = 2;
  state.timeSoFarOnThisPuzzleMs = 5000;
  state.hintsUsed = 1;
  state.numSolvedSinceLastHintGift = 3;
  state.currentExtraHintEvery = 5;
  state.board = Board(board.Level(), {{{{0, 0}, {1, 0}}}});
  std::string text = R"({"level":12,"numHintsRemaining":2,"timeSoFarOnThisPuzzleMs":5000,"hintsUsed":1,)"
                     R"("numSolvedSinceLastHintGift":3,"currentExtraHintEvery":5,"lines_base64":"BEAgAA",)"
                     R"("currentLevel_base64":"AAAAAAAAAAUUFAABEQAEQQBFUACMwQDNgQEQEREJkQCJAB"})";
  EXPECT_EQ(state.SerializeState(), text);
  StateForDiff read;
  // Reading the text and writing it again covers both directions. A change made to the writer and
  // the reader alike would still fail against the fixed text.
  ASSERT_TRUE(read.DeserializeState(text));
  EXPECT_EQ(read.SerializeState(), text);
}

TEST_F(FlowBoard, RefusesDamagedStates) {
  StateForDiff state;
  state.board = board;
  std::string text = state.SerializeState();
  std::string empty = R"("lines_base64":"A")";
  // If the text lacked this part, find would return npos and replace would throw, so the test
  // stops here with a clearer message.
  ASSERT_THAT(text, testing::HasSubstr(empty));
  // Each call starts from a fresh copy of the intact text. Only the lines differ, so a refusal is
  // due to them and not to the level.
  auto with = [&](const std::string& lines) {
    return std::string(text).replace(text.find(empty), empty.size(), R"("lines_base64":")" + lines + '"');
  };
  StateForDiff read;
  EXPECT_TRUE(read.DeserializeState(with("BEAgAA")));
  EXPECT_FALSE(read.DeserializeState(with("")));        // not even the number of lines
  EXPECT_FALSE(read.DeserializeState(with("BEAgPA")));  // a tile outside the board
  EXPECT_FALSE(read.DeserializeState(with("BEIgAA")));  // begins between the dots
  // This state has never been given a level, so its grid is smaller than UnpackLevel accepts.
  EXPECT_FALSE(read.DeserializeState(StateForDiff().SerializeState()));
  EXPECT_THAT(read.board.Lines(), SizeIs(1)) << "What was there must stay";
}

// The distance between gifts grows from 4 to 5 to 6 and then stays at the maximum, which gives 4,
// 9, 15 and 21. Four gifts and the two hints at the start make 6.
TEST(FlowState, GivesHintsMoreAndMoreSeldom) {
  Settings settings;
  StateForDiff state(settings);
  std::vector<int> gifts;
  for (int solved = 1; solved <= 21; solved++) {
    if (state.CountSolvedLevel(settings)) gifts.push_back(solved);
  }
  EXPECT_THAT(gifts, ElementsAre(4, 9, 15, 21));
  EXPECT_EQ(state.numHintsRemaining, 6);
}

}  // namespace
}  // namespace Flow
