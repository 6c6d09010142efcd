/*
 * Tests the puzzle at two levels. The SlidingBoard tests call the rules directly and compare the
 * grid as letters. The screen tests start the app, open a game through the fixture and touch the
 * screen at places calculated from the current gap, then check the move count, the pictures or the
 * final message.
 */
#include "Games/Separate/SlidingPuzzle/Game.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleGameController.h"
#include "shell/playtest/GameTest.h"
#include "shell/popups/PopupManager.h"

namespace SlidingPuzzle {
namespace {

// A letter for each piece, row by row, with a dot for the gap.
std::string Letters(const SlidingBoard& board) {
  std::string letters;
  // The gap has the highest piece number, so counting up to and including it visits each cell
  // once.
  for (int cell = 0; cell <= board.GhostPiece(); ++cell) {
    int piece = board.PieceAt(board.HomeOf(cell));
    letters += piece == board.GhostPiece() ? '.' : char('a' + piece);
  }
  return letters;
}

TEST(SlidingBoard, PiecesInLineWithTheGapMoveTogetherAndOthersStay) {
  SlidingBoard board({4, 3});
  EXPECT_TRUE(board.Slide(0).empty());
  EXPECT_TRUE(board.Slide(board.GhostPiece()).empty());
  // The pieces come back with the one nearest to the gap first. The gap then takes the place of
  // the tapped piece, at the start of the last row.
  EXPECT_EQ(board.Slide(8), (std::vector{10, 9, 8}));
  EXPECT_EQ(Letters(board), "abcdefgh.ijk");
  EXPECT_FALSE(board.IsSolved());
  board.Slide(0);
  EXPECT_EQ(Letters(board), ".bcdafgheijk");
  // Tapping the piece that now lies where the gap was before undoes a slide, so these two calls
  // reverse the two above, last one first.
  board.Slide(4);
  board.Slide(10);
  EXPECT_TRUE(board.IsSolved());
}

TEST(SlidingBoard, AShuffleMovesNeighboursOnlyAndSeldomUndoesItself) {
  SlidingBoard board({5, 5});
  Random random(1);
  int undone = 0;
  for (int move = 0, last = -1; move < 1000; ++move) {
    Vec2Int gap = board.PositionInGrid(board.GhostPiece());
    int piece = board.ShuffleOnce(random);
    Vec2Int way = board.PositionInGrid(board.GhostPiece()) - gap;
    ASSERT_EQ(std::abs(way.x) + std::abs(way.y), 1);
    // Moving the same piece twice in a row puts it back. A uniform choice among the two to four
    // neighbours would do so in at least a quarter of the moves on average, far above the limit of
    // 50 in 1000.
    undone += std::exchange(last, piece) == piece;
  }
  EXPECT_LT(undone, 50);
}

class SlidingPuzzleScreen : public GameTest {
 protected:
  SlidingPuzzleScreen() { StartToMenu({Describe()}); }

  // Returns in the game's first frame.
  void Open(Difficulty difficulty) {
    Start("SlidingPuzzle", difficulty);
    // Waits until the controller exists and has pieces; the limit ends the loop if the game never
    // opens. A game that is still open would end it at once, so tests leave the old one before
    // they open another.
    for (int frame = 0; frame < 1000 && !(game && game->GameHolder->ChildCount() > 0); ++frame) {
      app.Frame();
      game = World::Get().FindFirst<SlidingPuzzleGameController>();
    }
  }
  Vec2Int Gap() const { return game->Board().PositionInGrid(game->Board().GhostPiece()); }
  Vec2 OnScreen(Vec2Int cell) const {
    // The height is negative because y points down on the screen.
    return Vec2{375, 924} + PlaceOfCell(cell, game->Board().GameField(), {640, -632});
  }
  // The cell at this distance from the gap, continuing on the other side of the board if necessary.
  Vec2 FromGap(int x, int y) const { return OnScreen({(Gap().x + x) % 3, (Gap().y + y) % 3}); }
  static std::int64_t Moves() { return LevelController::GetPlayerScore(Player::RED); }

  Ref<SlidingPuzzleGameController> game;
};

TEST_F(SlidingPuzzleScreen, TheShufflePlayedBackwardsWinsAtEveryDifficulty) {
  for (int side = 3; Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    // The shuffle makes at most one move per frame, so short frames give it time for many moves.
    app.frameSeconds = 0.008;
    Open(difficulty);
    ASSERT_EQ(game->Board().GameField(), (Vec2Int{side, side}));
    // Records each cell that the gap visits, beginning with its home at the bottom right. The
    // barrier is active for as long as the shuffle lasts.
    std::vector<Vec2Int> way{{side - 1, side - 1}};
    for (; game->InvisibleBarrier->IsActive(); app.Frame()) {
      if (Gap() != way.back()) way.push_back(Gap());
    }

    app.frameSeconds = 0.05;
    int taps = 0;
    // The last entry is where the gap is now, so it is dropped first. After a way of {2, 2}, {2,
    // 1}, {1, 1}, the taps go to {2, 1} and then {2, 2}.
    for (way.pop_back(); !way.empty() && !game->Board().IsSolved(); way.pop_back(), ++taps) {
      driver.Tap(OnScreen(way.back()));
      // Lets the slide finish, as taps during it do not count. The longest one takes about 640 / 3
      // / 1600 = 0.13 seconds.
      driver.Wait(0.15);
    }
    EXPECT_GT(taps, 20);
    EXPECT_EQ(Moves(), taps);
    driver.Expect("Well done!");
    driver.Tap("Home");
    driver.Wait(3);
    PopupManager::instance->CloseAllPopups();
    ++side;
  }
}

TEST_F(SlidingPuzzleScreen, NoPictureComesTwiceInARow) {
  Picture last;
  // With eight easy pictures, a plain random choice would repeat itself within 20 rounds about
  // nine times out of ten.
  for (int round = 0; round < 20; ++round) {
    Open(Difficulty::Easy);
    Picture picture = game->ImageReference->picture;
    EXPECT_FALSE(picture == std::exchange(last, picture)) << round;
    driver.Wait(1);
    driver.Tap("Close");
    driver.Wait(2);
  }
}

TEST_F(SlidingPuzzleScreen, OnlyOneFingerOnAPieceInLineWithTheGapMakesAMove) {
  Open(Difficulty::Easy);
  driver.Wait(1);
  for (int cell = 0; cell < 3; ++cell) driver.Tap(OnScreen({cell, cell}));
  EXPECT_EQ(Moves(), 0) << "it is still being shuffled";
  driver.Wait(2);
  // The gap itself and a piece diagonal to it: neither can slide.
  driver.Tap(FromGap(0, 0));
  driver.Tap(FromGap(1, 1));
  // The first finger rests above the board, so the second one must not move its piece although
  // that is in line with the gap.
  driver.Press(1, {375, 300});
  driver.Press(2, FromGap(1, 0));
  for (int finger : {1, 2}) driver.Release(finger);
  EXPECT_EQ(Moves(), 0);

  driver.Press(1, FromGap(1, 0));
  driver.Release(1);
  driver.Press(1, FromGap(0, 1));
  EXPECT_EQ(Moves(), 1) << "the first piece still slides";
  driver.Release(1);

  driver.Tap("Close");
  driver.Wait(0.5);
  driver.Tap(FromGap(0, 2) + Vec2{0, 100});
  EXPECT_EQ(Moves(), 1) << "behind the question";
}

}  // namespace
}  // namespace SlidingPuzzle
