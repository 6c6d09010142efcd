/*
 * Checks the Sudoku logic at three levels: packed puzzles with their generator and grader, the
 * moves and saved text of a game, and the walks over the board. Generated grids come from fixed
 * seeds, and their known solution is what the solver and the grader are compared with. The tests
 * of play share a fixture with a fresh Hard game, in which a cell has to be selected before a
 * value is entered. Grids and boards run along y within each x, and 0 marks an empty cell.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "Games/Separate/Sudoku/Grader.h"
#include "Games/Separate/Sudoku/HoleGenerator.h"
#include "Games/Separate/Sudoku/SudokuGame.h"

namespace Sudoku {
namespace {

using testing::ElementsAre;

int CountHoles(const Grid& grid) {
  int holes = 0;
  for (const auto& column : grid) holes += int(std::ranges::count(column, 0));
  return holes;
}

SudokuPuzzle Pack(const Grid& solution, const Grid& puzzle) {
  return {SudokuList::GridToBits(solution), SudokuList::BinarizeGivens(puzzle)};
}

// The members are initialized in this order and each needs the ones above it, so reordering them
// breaks the setup. The fixed seed gives every test the same puzzle.
struct SudokuGameTest : testing::Test {
  Random random{5};
  Grid solution = HoleGenerator::RandomSolvedGrid(random);
  Grid puzzle = HoleGenerator::FastClearance(solution, 50, random);
  SudokuGame game = SudokuGame::FromPuzzle(Pack(solution, puzzle), Difficulty::Hard, random);

  // Returns the empty cell with index n in board order. Since n only counts down at empty cells,
  // {-1, -1} means that there are at most n of them. Indexes shift as soon as a hole is filled.
  Vec2Int Hole(int n = 0) const {
    for (int i = 0; i < 81; ++i) {
      if (game.board[i].value == 0 && n-- == 0) return {i / 9, i % 9};
    }
    return {-1, -1};
  }
  int Right(Vec2Int cell) const { return game.At(cell).correctValue; }
  // Gives a number from 1 to 9 that is never the right one: 4 becomes 5, and 9 wraps around to 1.
  int Wrong(Vec2Int cell) const { return Right(cell) % 9 + 1; }
};

TEST(SudokuPuzzles, PackedFormHasTheStatedBits) {
  Grid grid{};
  grid[0][0] = 9;
  grid[0][7] = 8;
  grid[0][8] = 7;
  grid[8][8] = 5;
  auto bits = SudokuList::GridToBits(grid);
  // Eight cells share a word, with four bits each and the first cell lowest: the 9 fills bits 0 to
  // 3 and the 8 fills bits 28 to 31. Cell 8 thus opens word 1, and cell 80 opens word 10.
  EXPECT_EQ(std::uint32_t(bits[0]), 0x80000009u);
  EXPECT_EQ(bits[1], 7);
  EXPECT_EQ(bits[10], 5);
  auto givens = SudokuList::BinarizeGivens(grid);
  // One bit per cell, 32 to a word: cell 80 is bit 16 of word 2, as 80 = 2 * 32 + 16.
  EXPECT_THAT(givens, ElementsAre(1 | 1 << 7 | 1 << 8, 0, 1 << 16));
  EXPECT_EQ(SudokuList::BitsToGrid(bits), grid);
}

TEST(SudokuPuzzles, HolesLeaveOneSolution) {
  // An empty grid has far more solutions, so 2 stands for "more than one": the count stops there.
  EXPECT_EQ(HoleGenerator::CountSolutions(Grid{}), 2);
  Random random(1);
  for (int i = 0; i < 20; ++i) {
    Grid solution = HoleGenerator::RandomSolvedGrid(random);
    ASSERT_EQ(HoleGenerator::CountSolutions(solution), 1);
    Grid puzzle = HoleGenerator::FastClearance(solution, 60, random);
    // 60 is what is asked for, not a guarantee, as the puzzle must keep its single solution.
    EXPECT_GE(CountHoles(puzzle), 45);
    EXPECT_EQ(HoleGenerator::CountSolutions(puzzle), 1);
    SudokuPuzzle packed = Pack(solution, puzzle);
    EXPECT_EQ(SudokuList::ApplyGivens(SudokuList::BitsToGrid(packed.solution), packed.given), puzzle);
    // Both cells are in the same box and the same x, which stay valid, but each of the two lines
    // across now holds a number twice. A full grid must therefore be checked too, not just counted
    // as solved.
    std::swap(solution[0][0], solution[0][1]);
    EXPECT_EQ(HoleGenerator::CountSolutions(solution), 0);
  }
}

TEST(SudokuPuzzles, EveryStepOfTheGraderIsRight) {
  Random random(2);
  std::set<Technique> seen;
  for (int i = 0; i < 3000; ++i) {
    Grid solution = HoleGenerator::RandomSolvedGrid(random);
    Grade grade = GradePuzzle(HoleGenerator::FastClearance(solution, 60, random));
    seen.insert(grade.Hardest());
    for (int x = 0; x < 9; ++x) {
      for (int y = 0; y < 9; ++y) ASSERT_TRUE(grade.filled[x][y] == 0 || grade.filled[x][y] == solution[x][y]);
    }
    // Trial means that the grader got stuck, so it must go together with cells left empty, and no
    // other technique may.
    EXPECT_EQ(grade.Hardest() == Technique::Trial, CountHoles(grade.filled) > 0);
  }
  EXPECT_GE(seen.size(), 8u);
}

TEST(SudokuPuzzles, TheGamesPuzzlesAskForTheThinkingOfTheirDifficulty) {
  Random random(3);
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    SudokuList list = SudokuList::Load(difficulty);
    EXPECT_GE(list.puzzles.size(), 6000u);
    for (std::size_t i = 0; i < list.puzzles.size(); i += 10) {
      const SudokuPuzzle& packed = list.puzzles[i];
      Grid solution = SudokuList::BitsToGrid(packed.solution);
      Grid puzzle = SudokuList::ApplyGivens(solution, packed.given);
      ASSERT_EQ(HoleGenerator::CountSolutions(puzzle), 1);
      Grade grade = GradePuzzle(puzzle);
      ASSERT_EQ(grade.Suits(), difficulty);
      ASSERT_EQ(grade.filled, solution);
    }
  }
}

TEST_F(SudokuGameTest, EasierGamesStartWithMore) {
  SudokuPuzzle packed = Pack(solution, puzzle);
  // Each call draws from the fixture's random numbers again, so the loop below tries different
  // added givens for the same puzzle.
  auto holes = [&](Difficulty difficulty) { return SudokuGame::FromPuzzle(packed, difficulty, random).CellsLeft(); };
  for (int i = 0; i < 20; ++i) {
    EXPECT_LE(holes(Difficulty::Easy), CountHoles(puzzle) - 3);
    EXPECT_EQ(holes(Difficulty::Online), CountHoles(puzzle));
  }
  Grid grid = puzzle;
  // Asking for 81 givens is more than there are holes, so just the holes get filled and reported.
  EXPECT_EQ(int(AddGivens(grid, solution, 81, random).size()), CountHoles(puzzle));
  EXPECT_EQ(grid, solution);
}

TEST_F(SudokuGameTest, WrongValuesCostLivesThatUndoDoesNotReturn) {
  Vec2Int cell = Hole();
  EXPECT_EQ(game.SetValue(1), SudokuGame::Entry::Refused);
  game.Select(cell);
  EXPECT_EQ(game.SetValue(Wrong(cell)), SudokuGame::Entry::Wrong);
  EXPECT_EQ(game.SetValue(Wrong(cell)), SudokuGame::Entry::Refused) << "it stands there already";
  // The next number after the wrong one is wrong as well: if 8 is right, 9 and then 1 are entered.
  EXPECT_EQ(game.SetValue(Wrong(cell) % 9 + 1), SudokuGame::Entry::Wrong);
  EXPECT_EQ(game.lives, 0);
  EXPECT_TRUE(game.StateOf(cell).isWrong);
  // Two of the four entries were refused and left no move behind, so the third Undo finds nothing.
  EXPECT_TRUE(game.Undo() && game.Undo());
  EXPECT_FALSE(game.Undo());
  EXPECT_EQ(game.At(cell).value, 0);
  EXPECT_EQ(game.lives, 0);
  EXPECT_EQ(game.SetValue(Right(cell)), SudokuGame::Entry::Correct);
  EXPECT_EQ(game.SetValue(Right(cell)), SudokuGame::Entry::Refused);
}

TEST_F(SudokuGameTest, NotesReplaceNumbersAndGoWhereTheNumberIsPlaced) {
  Vec2Int cell = Hole();
  game.Select(cell);
  game.SetValue(Wrong(cell));
  game.isInNotesMode = true;
  EXPECT_EQ(game.SetValue(Right(cell)), SudokuGame::Entry::Note);
  EXPECT_EQ(game.At(cell).value, 0);
  EXPECT_TRUE(game.At(cell).HasNote(Right(cell)));
  EXPECT_EQ(game.lives, 1);
  // Selecting the same cell again keeps the notes mode, while moving to another cell, as below,
  // ends it.
  game.Select(cell);
  EXPECT_TRUE(game.isInNotesMode);

  Vec2Int related{-1, -1};
  // Hole(0) is the cell itself, which is empty again. The loop only ends at a related hole, so the
  // fixture's puzzle must have one.
  for (int n = 1; related.x < 0; ++n) {
    if (IsRelated(Hole(n), cell)) related = Hole(n);
  }
  game.Select(related);
  EXPECT_FALSE(game.isInNotesMode);
  game.isInNotesMode = true;
  // Two notes, so that the test can tell the removal of the placed number from a clearing of all
  // notes.
  game.SetValue(Right(cell));
  game.SetValue(Wrong(cell));
  game.Select(cell);
  game.Hint();
  EXPECT_FALSE(game.At(related).HasNote(Right(cell)));
  EXPECT_TRUE(game.At(related).HasNote(Wrong(cell)));
  std::vector<int> available = game.GetAvailableNotesValues(related);
  EXPECT_EQ(std::ranges::count(available, Right(cell)), 0);
}

TEST_F(SudokuGameTest, FinishedGroupsSparkleInRings) {
  // Hole(1) exists while at least two cells are empty, so exactly one is left for the checks
  // below.
  while (Hole(1).x >= 0) {
    game.Select(Hole());
    game.Hint();
  }
  Vec2Int last = Hole();
  EXPECT_EQ(game.GetEmptyCellCountInRow(last), 1);
  EXPECT_EQ(game.GetEmptyCellCountInColumn(last), 1);
  EXPECT_EQ(game.GetEmptyCellCountIn3x3(last), 1);
  // This cell is 4 or 5 away in y, as 7 becomes 2, so neither its box nor its line of equal y
  // contains the last hole.
  EXPECT_TRUE(game.CompletedRings({8 - last.x, (last.y + 4) % 9}).size() > 0);
  EXPECT_TRUE(game.CompletedRings(last).empty());
  game.Select(last);
  game.Hint();
  EXPECT_TRUE(game.IsSolved());
  EXPECT_THAT(game.AvailableNumbers(), testing::Each(false));
  auto rings = game.CompletedRings(last);
  EXPECT_THAT(rings[0], ElementsAre(last));
  std::size_t cells = 0;
  for (const auto& ring : rings) cells += ring.size();
  // The cell, 8 others in each of its two lines, and the 4 cells of its box that are in neither
  // line: 1 + 8 + 8 + 4.
  EXPECT_EQ(cells, 21u);
}

TEST_F(SudokuGameTest, ComesBackAsItWasSaved) {
  // The sum is in bits, for a game without moves. A character holds 6 bits, and the 5 rounds up:
  // 1496 bits need 250 characters.
  EXPECT_EQ(game.SerializeState().size(), (3 + 1 + 10 + 8 + 81 * 18 + 16 + 5) / 6u);
  game.Select(Hole());
  game.isInNotesMode = true;
  game.SetValue(2);
  game.SetValue(7);
  // Going to another cell ends the notes mode, so the next entry is a number and costs a life.
  game.Select(Hole(3));
  game.SetValue(Wrong(Hole(3)));
  std::string text = game.SerializeState();
  SudokuGame loaded = SudokuGame::DeserializeState(text);
  EXPECT_EQ(loaded.board, game.board);
  EXPECT_EQ(loaded.moves, game.moves);
  EXPECT_EQ(loaded.selectedCell, game.selectedCell);
  EXPECT_EQ(loaded.lives, 1);
  EXPECT_EQ(loaded.SerializeState(), text);
  EXPECT_ANY_THROW(SudokuGame::DeserializeState(text.substr(0, text.size() - 5)));
}

// Players have saved games in this form.
TEST(SudokuGame, StoredFormStays) {
  SudokuGame stored;
  stored.selectedCell = {7, 3};
  stored.isInNotesMode = true;
  stored.lives = 1;
  for (int x = 0; x < 9; ++x) {
    // Builds a valid solution: each line is shifted by 3, and by 1 more after every third. x = 0
    // starts with 1, x = 1 with 4, and x = 3 with 2.
    for (int y = 0; y < 9; ++y) stored.At({x, y}).SetAsGiven((3 * x + x / 3 + y) % 9 + 1);
  }
  for (Vec2Int hole : {Vec2Int{0, 1}, Vec2Int{2, 0}, Vec2Int{7, 3}}) stored.At(hole).SetAsHole();
  stored.moves.push_back({});
  // The move holds the board as it was before the entries below, so the two differ in the saved
  // text.
  std::ranges::copy(stored.board, stored.moves[0].begin());
  stored.At({0, 1}).SetValue(5);
  stored.At({7, 3}).SetNote(2);
  stored.At({7, 3}).SetNote(7);
  std::string text =
      "ZAkpIEgYEkoEm4EoIFkoEm4EoIFhQEjAEoIFhQEjgElwEiYEkoEm4EoIFhoEm4EoIFhQEjgEoIFhQEjgElwEnYEkoEm4EoIFhQEm"
      "4EoAEhQEjgElIFhQEjgElwEnAzMiioEiamihoCqqiysC7uiDxCMzikoCqqiysC7uiDxCMziMiiQkCZmiBOCAxCMziMiiQkCZmiho"
      "CqqiysCTkCZmihoCqqiysC7uiDxCMziMiioqiysC7uiDxCMziMiiQkCZmihoCCxCMziMiiQkCZmihoCqqiysC7uibmihoCqqiysC"
      "7uiDxCMziMiiQkCxsC7uiDxCESlwioIEpQmpYIqgqqoysIjoIEpQmpYIqgqqoMrwur4QsAPYA";
  EXPECT_EQ(stored.SerializeState(), text);
  SudokuGame back = SudokuGame::DeserializeState(text);
  EXPECT_EQ(back.board, stored.board);
  EXPECT_EQ(back.moves, stored.moves);
  EXPECT_EQ(back.SerializeState(), text);
}

TEST_F(SudokuGameTest, DamagedGamesAreRefused) {
  std::string text = game.SerializeState();
  // If a single character is damaged, the game is either rejected or still has valid numbers in all cells.
  for (std::size_t i = 0; i < text.size(); ++i) {
    std::string damaged = text;
    // The replacement always differs from the original character, so every round really tests a
    // damaged text.
    damaged[i] = damaged[i] == '/' ? 'A' : '/';
    try {
      SudokuGame loaded = SudokuGame::DeserializeState(damaged);
      for (const Square& square : loaded.board) {
        ASSERT_TRUE(square.value <= 9 && square.correctValue >= 1 && square.correctValue <= 9);
      }
    } catch (const std::exception&) {
    }
  }
}

TEST_F(SudokuGameTest, OnlySoManyMovesAreKept) {
  game.Select(Hole());
  game.isInNotesMode = true;
  for (int i = 0; i < 1030; ++i) game.SetValue(1);
  // Repeating a note counts as a move, unlike repeating a number, so 1030 entries exceed the
  // limit. 1023 is the largest number that fits in ten bits.
  EXPECT_EQ(game.moves.size(), 1023u);
  EXPECT_EQ(SudokuGame::DeserializeState(game.SerializeState()).moves.size(), 1023u);
}

TEST(SudokuWalks, VisitEveryCellOnce) {
  for (const auto& walk : {SnakeWalk(), SpiralWalk()}) {
    ASSERT_EQ(walk.size(), 81u);
    for (std::size_t i = 1; i < walk.size(); ++i) {
      Vec2Int step = walk[i] - walk[i - 1];
      // A squared distance of 1 means neighbours that share a side; a diagonal step would give 2.
      EXPECT_EQ(step.x * step.x + step.y * step.y, 1);
    }
    std::set<std::pair<int, int>> seen;
    for (Vec2Int cell : walk) seen.insert({cell.x, cell.y});
    EXPECT_EQ(seen.size(), 81u);
  }
  EXPECT_EQ(SpiralWalk().back(), (Vec2Int{8, 8}));
}

}  // namespace
}  // namespace Sudoku
