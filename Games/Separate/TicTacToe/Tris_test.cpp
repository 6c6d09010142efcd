/*
 * Tests the computer's choice of a cell directly on a Griglia, and the rules of play through the
 * running app with taps. Grids are written as short texts, which Grid turns into cells. TrisTest
 * opens the game and then swaps in such a grid, so a test can start one move before the end.
 */
#include <gmock/gmock.h>

#include "Games/Separate/TicTacToe/ControllerTris.h"
#include "Games/Separate/TicTacToe/Game.h"
#include "shell/playtest/GameTest.h"

namespace Tris {
namespace {

// The text contains the cells row by row, with a space between two rows.
Griglia Grid(std::string_view text) {
  Griglia griglia;
  for (int cell = 0; cell < Griglia::CELLS; ++cell) {
    // `cell / 3` skips the spaces: cell 5 is text[6]. The position in ".XO" becomes the enum
    // value, so this relies on empty, X and O being 0, 1 and 2.
    griglia.celle[cell] = TipoTris(std::string_view(".XO").find(text[cell + cell / 3]));
  }
  return griglia;
}

TEST(Griglia, TheComputerTakesTheMiddleThenWinsThenBlocks) {
  struct Case {
    const char* grid;
    float botDifficulty;
    int cell;
  };
  Random random(1);
  // A free middle is taken even at difficulty 0. In the third grid O could block at 2, but has to
  // win at 5. In the last one X threatens both 4 and 8, and 8 is expected.
  for (Case c : {Case{"... ... ...", 0, 4}, Case{"X.. ... ...", 0, 4}, Case{"XX. OO. X..", 1, 5},
                 Case{"XX. .O. ...", 1, 2}, Case{"OO. OXX .XX", 1, 2}, Case{"OOX ..X X..", 1, 8}}) {
    EXPECT_EQ(Grid(c.grid).ChooseComputerCell(c.botDifficulty, random), c.cell) << c.grid;
  }
}

// The middle is occupied here, since a free one would be chosen every time. The set sorts the
// cells and drops duplicates.
TEST(Griglia, ACarelessComputerPlaysAnyFreeCell) {
  Random random(1);
  std::set<int> cells;
  for (int i = 0; i < 100; ++i) cells.insert(Grid("XX. OO. X..").ChooseComputerCell(0, random));
  EXPECT_THAT(cells, testing::ElementsAre(2, 5, 7, 8));
}

class TrisTest : public GameTest {
 protected:
  // Only the cells are replaced. No marks are added to the scene for them.
  void Begin(std::string_view grid) {
    StartToMenu({Describe()});
    Open("TicTacToe", Difficulty::Hard);
    Game().griglia = Grid(grid);
  }
  static ControllerTris& Game() { return Find<ControllerTris>(); }
  static Vec2 Cell(int cell) { return Seen(Game().posizioniGriglia[cell]->Object().Position()); }
};

TEST_F(TrisTest, OnlyATapOnAFreeCellInThePlayersTurnCounts) {
  Begin("... ... ...");
  driver.Press(1, Cell(3));
  driver.Wait(0.2);
  Input::Get().CancelTouches();
  driver.Wait(0.2);
  EXPECT_EQ(Game().griglia.celle, Griglia().celle) << "the system took the finger away";
  driver.Drag(Cell(1), Cell(2));
  driver.Tap(Cell(0));
  driver.Tap(Cell(8));
  driver.Wait(2);
  driver.Tap(Cell(4));
  EXPECT_EQ(Game().griglia.celle, Grid("X.. .O. ...").celle);
  driver.Tap(Cell(8));
}

TEST_F(TrisTest, AQuestionCoversTheGrid) {
  StartToMenu({Describe()});
  Start("TicTacToe", Difficulty::Hard);
  driver.Wait(3);
  driver.Tap(Cell(4));
  driver.Wait(3);
  Griglia grid = Game().griglia;
  int free = int(std::ranges::find(grid.celle, TipoTris::VUOTO) - grid.celle.begin());
  // The finger goes down before the question opens and up while it is open. Neither that nor a new
  // tap may place a mark.
  driver.Press(1, Cell(free));
  driver.PressKey(Key::Escape);
  driver.Expect("Stay");
  driver.Release(1);
  driver.Wait(1);
  driver.Tap(Cell(free));
  driver.Tap("Stay");
  driver.Wait(1);
  EXPECT_EQ(Game().griglia.celle, grid.celle);
  driver.Tap(Cell(free));
  EXPECT_EQ(Game().griglia.celle[free], TipoTris::X);
}

TEST_F(TrisTest, ThreeInARowWinEvenWithTheLastCell) {
  // Cell 8 fills the grid and completes the diagonal 0, 4, 8, so the win has to be noticed before
  // the draw.
  Begin("XOX OXO OX.");
  driver.Tap(Cell(8));
  driver.Expect("You win!");
  driver.Expect("Cards");
}

TEST_F(TrisTest, TheComputerWinsToo) {
  // After the tap, O can win at 2 or at 6, and one X cannot block both.
  Begin("OO. O.X .XO");
  driver.Tap(Cell(4));
  driver.Expect("You lose");
}

TEST_F(TrisTest, AfterADrawTheComputerBeginsOnAnEmptyGrid) {
  Begin("XOX XOO OX.");
  driver.Tap(Cell(8));
  driver.Wait(3);
  EXPECT_EQ(Game().griglia.celle, Grid("... .O. ...").celle);
  // The marks of the full grid must be gone from the scene too, leaving just the computer's new O.
  EXPECT_EQ(Game().containerSegni->ChildCount(), 1);
  EXPECT_TRUE(Game().canTap());
  EXPECT_EQ(Game().GetPlayerScore(Player::RED) + Game().GetPlayerScore(Player::BLUE), 0);
}

}  // namespace
}  // namespace Tris
