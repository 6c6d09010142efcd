/*
 * Plays the built scene with a simulated finger and checks the board, the saved state and the
 * reported events. Most tests use a level with one straight line in each row, which OpenWith saves
 * before the game opens, so that the game resumes it. Hold leaves finger 1 down for further moves,
 * and Draw also lifts it. The tests at the end check the tint and the stuckness without a scene.
 */
#include "Games/Separate/92_FLOW/Game.h"

#include "Games/Separate/92_FLOW/View/Flow.h"
#include "shell/playtest/LevelSeriesTest.h"

namespace Flow {
namespace {

using enum LevelEventType;
using testing::ElementsAre;
using Tiles = std::vector<Vec2Int>;

class FlowScreen : public LevelSeriesTest<Flow> {
 protected:
  FlowScreen() : LevelSeriesTest(Describe()) {}

  // Each row is the line of a colour.
  static FlowLevel Rows(int columns, int rows) {
    FlowLevel level{.grid = Grid2D<int>(columns, rows), .nPieces = rows};
    // With 5 columns, x % 4 is 0 at 0 and 4, so the dots are at both ends of a row, and the cells
    // between them are its path.
    for (auto [cell, x, y] : level.grid) level.grid.Set(x, y, x % (columns - 1) == 0 ? y : y + FlowLevel::PATH);
    return level;
  }
  void OpenRows(int rows = 5) { OpenWith(Rows(5, rows)); }
  void OpenWith(const FlowLevel& level) {
    StateForDiff state{Settings()};
    // Levels count from 0 here, so the screen says "Level 4". With three solved since the last
    // gift, solving this one brings the next hint.
    state.level = 3;
    state.numSolvedSinceLastHintGift = 3;
    state.BeginLevel(level);
    // The key must be the one that the game uses for Easy, and the save must be there before Open
    // reads it.
    StateLoader("flow_Easy").SaveState([&] { return state.SerializeState(); }, false);
    Open(Difficulty::Easy);
  }

  const Board& GetBoard() const { return game->State().board; }
  Tiles LineAt(Vec2Int tile) const {
    return GetBoard().GetLineForTile(tile) ? GetBoard().GetLineForTile(tile)->tiles : Tiles();
  }
  Vec2 Where(Vec2Int tile) const { return WhereIs(game->grid->GetTile(tile)); }
  void Hold(const Tiles& tiles) {
    std::vector<Vec2> places;
    for (Vec2Int tile : tiles) places.push_back(Where(tile));
    PressAlong(places);
  }
  void Draw(const Tiles& tiles) {
    Hold(tiles);
    driver.Release(1);
  }
};

TEST_F(FlowScreen, EachDifficultyIsPlayedFromItsPackToTheNextLevel) {
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    events.clear();
    Open(difficulty);
    while (std::optional<Line> line = GetBoard().FindHint()) {
      Draw(line->tiles);
      // Stops the test if a line doesn't stay, since the loop could otherwise be given the same
      // hint forever.
      ASSERT_EQ(LineAt(line->tiles[0]), line->tiles);
    }
    driver.Expect("Solved!");
    driver.Expect("Level 2");
    driver.Wait(2);
    EXPECT_TRUE(game->canTap());
    EXPECT_TRUE(GetBoard().Lines().empty());
    Close();
    EXPECT_THAT(events, ElementsAre(LevelBegin, LevelFinish, LevelBegin, LevelQuit));
  }
}

TEST_F(FlowScreen, TheNextBoardComesWhenTheOldOneHasFaded) {
  OpenRows();
  for (int y = 0; y < 5; ++y) Draw({{0, y}, {4, y}});
  const CanvasGroup& board = *game->grid->sheet->Object().Get<CanvasGroup>();
  float opacity = board.opacity;
  EXPECT_EQ(opacity, 1);
  // The board counts as solved until the next level replaces it, so the last value read is the
  // opacity just before the change.
  for (; GetBoard().IsSolved(); driver.Wait(0)) opacity = board.opacity;
  EXPECT_LT(opacity, 0.15f);
  driver.Wait(1);
  EXPECT_EQ(board.opacity, 1);
}

TEST_F(FlowScreen, AHintGivesWayToTheCelebration) {
  OpenRows();
  for (int y = 0; y < 4; ++y) Draw({{0, y}, {4, y}});
  const ToastHint& hint = *VellumoGameView::instance()->toastHint;
  // Taps that draw nothing count as confused input. Their number is limited, so that the test ends
  // even if no toast comes.
  for (int tap = 0; tap < 20 && !hint.CurrentlyShowing(); ++tap) driver.Tap(Where({0, 4}));
  ASSERT_TRUE(hint.CurrentlyShowing());
  Draw({{0, 4}, {4, 4}});
  EXPECT_FALSE(hint.CurrentlyShowing());
}

TEST_F(FlowScreen, ADotThatAQuickLineReachesShrinksSoftly) {
  OpenRows();
  // The dot at the far end pulses when the drag starts and again when the line is complete. A
  // quick line starts the second pulse during the first, and the size must not jump then.
  Draw({{0, 0}, {4, 0}});
  const SceneObject& dot = game->grid->GetTile(4, 0).circle->Object();
  for (int frame = 0; frame < 30; ++frame) {
    float before = dot.LocalScale().x;
    driver.Wait(0);
    EXPECT_LT(before - dot.LocalScale().x, 0.2f);
  }
}

TEST_F(FlowScreen, LinesSnapToTheirDotAndGiveWayOnlyToAFingerThatMeansIt) {
  OpenRows();
  // The finger stops one tile before the dot at {4, 1}, and the line still gets all five tiles.
  Draw({{0, 1}, {3, 1}});
  EXPECT_EQ(LineAt({0, 1}).size(), 5u);

  Hold({{0, 0}, {2, 0}});
  // At 0.8 of the way between the centres, the finger is 128 units from the last one and 48 beyond
  // its tile. Cutting takes 64.
  driver.Move(1, Lerp(Where({2, 0}), Where({2, 1}), 0.8f), 0.1);
  EXPECT_EQ(LineAt({0, 1}).size(), 5u) << "it has only strayed over the edge";
  driver.Move(1, Where({2, 1}), 0.1);
  driver.Release(1);
  // The cut line keeps the part from its dot up to the tile before the crossing.
  EXPECT_EQ(LineAt({0, 1}), (Tiles{{0, 1}, {1, 1}}));

  // The upper line has gone through {2, 0} down to {2, 1}. Taking it up at {2, 0} drops the tile
  // after it, and moving back to {1, 0} drops one more.
  Draw({{2, 0}, {1, 0}});
  EXPECT_EQ(LineAt({0, 0}), (Tiles{{0, 0}, {1, 0}})) << "taken over in the middle, and drawn back";
  Draw({{0, 2}, {0, 3}});
  EXPECT_EQ(LineAt({0, 2}).size(), 1u) << "a dot of another colour";
}

TEST_F(FlowScreen, ADiagonalBecomesStairsAtAnySpeed) {
  OpenWith(Rows(9, 9));
  for (double seconds : {1., 0.3, 0.1, 0.05, 0.}) {
    Hold({{0, 0}, {1, 0}});
    driver.Move(1, Where({7, 6}), seconds);
    driver.Release(1);
    // From {0, 0} to {7, 6} there are 7 steps across and 6 down, so with the first tile the stairs
    // have 14. A diagonal jump would give fewer, and a detour more.
    EXPECT_EQ(LineAt({0, 0}).size(), 14u) << seconds;
  }
}

TEST_F(FlowScreen, ASecondFingerAddsNothingToTheLine) {
  OpenRows();
  Hold({{0, 0}, {1, 0}});
  // The tap falls on another row while finger 1 still holds its line.
  driver.Tap(Where({1, 4}));
  driver.Release(1);
  EXPECT_EQ(LineAt({0, 0}), (Tiles{{0, 0}, {1, 0}}));
}

TEST_F(FlowScreen, AFingerLiftedWhileTapsAreBlockedLeavesItsLine) {
  OpenRows();
  Hold({{0, 0}, {2, 0}});
  game->SetCanTap(false);
  driver.Release(1);
  game->SetCanTap(true);
  Draw({{0, 1}, {4, 1}});
  // The first line must have been finished with its three tiles, and not carried over into the
  // next drag.
  EXPECT_EQ(LineAt({0, 0}).size(), 3u);
  EXPECT_EQ(LineAt({0, 1}).size(), 5u);
}

TEST_F(FlowScreen, QuickHintsGiveALineEachAndSolveTheLevelOnce) {
  OpenRows();
  for (int y = 0; y < 3; ++y) Draw({{0, y}, {4, y}});
  // Two rows are left for three clicks, so the last click must neither use a hint nor finish the
  // level again.
  for (int tap = 0; tap < 3; ++tap) game->OnHintClick();
  EXPECT_EQ(game->State().hintsUsed, 2);
  driver.Expect("Level 5");
  driver.Wait(4);
  EXPECT_THAT(events, ElementsAre(LevelResume, LevelFinish, LevelBegin));
  EXPECT_EQ(game->State().numHintsRemaining, 1) << "the gift for four levels";
}

TEST_F(FlowScreen, GoesOnWhereItWasClosedAlsoDuringTheCelebration) {
  OpenRows(4);
  Draw({{0, 0}, {2, 0}});
  driver.Tap("Hint");
  std::vector<Line> before = GetBoard().Lines();
  Close();
  Open(Difficulty::Easy);
  EXPECT_EQ(GetBoard().Lines(), before);

  for (int y = 0; y < 4; ++y) Draw({{0, y}, {4, y}});
  // Closes the game before the next level has come, so the solved board is what was saved. Opening
  // it again shows "Level 4" and then moves on.
  Close();
  events.clear();
  Open(Difficulty::Easy);
  EXPECT_TRUE(driver.Sees("Level 4"));
  driver.Expect("Level 5");
  EXPECT_EQ(game->State().numHintsRemaining, 2) << "one is left, and one is the gift for four levels";
  EXPECT_THAT(events, ElementsAre(LevelResume, LevelBegin)) << "it was reported as solved before";
}

TEST_F(FlowScreen, EachLineIsKeptAtOnceAndARemovedOneStaysAway) {
  OpenRows();
  // The first pass draws the whole row, 5 tiles. The second touches just the dot, which cuts the
  // line down to 1 tile.
  for (int end : {4, 0}) {
    Draw({{0, 0}, {end, 0}});
    StateForDiff saved{Settings()};
    // Reads the save with a loader of its own while the game is still open, which shows that
    // nothing waits for closing.
    StateLoader("flow_Easy").LoadState([&](const std::string& text) { return saved.DeserializeState(text); });
    EXPECT_EQ(LineAt({0, 0}).size(), end + 1u);
    EXPECT_EQ(saved.board.Lines(), GetBoard().Lines());
  }
}

TEST_F(FlowScreen, TestersCanReportALevelAndForgetTheirProgress) {
  OpenRows();
  game->reportIssueButton->Object().SetActive(true);
  driver.Tap("ReportIssue");
  Draw({{0, 0}, {4, 0}});
  game->ResetProgress();
  EXPECT_TRUE(driver.Sees("Level 1"));
  EXPECT_EQ(game->State().numHintsRemaining, Settings().startNumHints);
  EXPECT_EQ(game->State().numSolvedSinceLastHintGift, 0);
  EXPECT_TRUE(GetBoard().Lines().empty());
}

TEST_F(FlowScreen, ASavedLevelWithMoreColoursThanThereAreIsDropped) {
  FlowLevel level = Rows(5, 5);
  level.nPieces = 13;
  // Colour 12 is the thirteenth, one more than the grid has paints for.
  level.grid.Set(0, 0, 12);
  OpenWith(level);
  errors.Expect("DeserializeState returned false");
  // LevelBegin instead of LevelResume shows that a new level was started in place of the saved
  // one.
  EXPECT_THAT(events, ElementsAre(LevelBegin));
}

TEST(FlowTint, FollowsTheColourOfTheLine) {
  // White first moves 11% towards grey, to 0.945. The weighted sum of the line is 1.2, which gives
  // a tint of about 0.266, and so red becomes 0.945 - 0.745 * 0.266.
  Color tint = BackgroundForCompletedLine({0.2f, 0.4f, 0.8f, 1}, {1, 1, 1, 1});
  EXPECT_NEAR(tint.r, 0.7467f, 0.001f);
  EXPECT_NEAR(tint.b, 0.9064f, 0.001f);
}

TEST(FlowStuckness, RisesWithWrongLinesAndEndsWithAHint) {
  FlowLevel level{.grid = Grid2D<int>(3, 2), .nPieces = 2};
  for (auto [cell, x, y] : level.grid) level.grid.Set(x, y, x == 1 ? y + FlowLevel::PATH : y);
  StateForDiff state;
  state.BeginLevel(level);
  EXPECT_FLOAT_EQ(state.StucknessFactor(), 0.25f);
  // The line strays onto {1, 1}, a path cell of the other colour, and the factor rises by 0.5.
  // Drawn again within its own row, it brings the factor down to 0.
  state.board.Finish({{0, 0}, {1, 0}, {1, 1}});
  EXPECT_FLOAT_EQ(state.StucknessFactor(), 0.75f);
  state.board.Finish({{0, 0}, {1, 0}});
  EXPECT_FLOAT_EQ(state.StucknessFactor(), 0);
  state.hintsUsed = 1;
  EXPECT_FLOAT_EQ(state.StucknessFactor(), -5);
}

}  // namespace
}  // namespace Flow
