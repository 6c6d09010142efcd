/*
 * Checks the rules of the board, the saved form of a game and the gifts of hints without any
 * scene. The helpers at the top act on plain Cells as a player would: they generate a board for a
 * first dig, open a square and let the opening spread, or toggle a flag. The random generators
 * made here have fixed seeds, and exact text sizes and one stored text pin down the saved layout.
 */
#include "Games/Separate/Minesweeper/StateForDiff.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Games/Separate/Minesweeper/Engine/Engine.h"

namespace Minesweeper {
namespace {

Cells Generated(const Settings& settings, Vec2Int firstMove) {
  Cells board = FreshBoard(settings.width, settings.height);
  // Squares are counted row by row: (2, 3) on a board 8 wide is 2 + 3 * 8 = 26. The generator
  // takes the height before the width.
  int first = firstMove.x + firstMove.y * settings.width;
  ApplyNodes(board, Engine::GenerateSolvableBoard(settings.height, settings.width, settings.mineCount, first));
  return board;
}

void Open(Cells& board, Vec2Int position) {
  Cell cell = board.Get(position);
  cell.revealed = true;
  board.Set(position, cell);
  FinishOpenings(board);
}

void ToggleFlag(Cells& board, Vec2Int position) {
  Cell cell = board.Get(position);
  cell.flagged = !cell.flagged;
  board.Set(position, cell);
}

// Follows the hints from the first dig to the win. A wrong flag has to be dealt with before
// anything else, and after that a hint must say "flag" exactly when its square holds a mine.
TEST(MinesweeperCells, HintsLeadThroughEveryGame) {
  Random random(3);
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard, Difficulty::Online}) {
    Settings settings = GetSettings(difficulty);
    Cells board = Generated(settings, {2, 3});
    EXPECT_EQ(CountMines(board), settings.mineCount);
    Open(board, {2, 3});
    Vec2Int wrongFlag;
    for (const auto& [cell, x, y] : board) {
      // Ends with the last closed number square, where a flag is wrong for certain.
      if (!cell.revealed && cell.type == Cell::Type::Number) wrongFlag = {x, y};
    }
    ToggleFlag(board, wrongFlag);
    std::optional<Hint> hint = FindHint(board, settings.mineCount, random);
    EXPECT_EQ(hint->square, wrongFlag);
    EXPECT_EQ(hint->operation, Engine::NodeOperation::RemoveFlag);
    ToggleFlag(board, wrongFlag);

    while (!IsWon(board)) {
      hint = FindHint(board, settings.mineCount, random);
      ASSERT_TRUE(hint);
      bool isMine = board.Get(hint->square).type == Cell::Type::Mine;
      // Stops the test before the line below could open a mine.
      ASSERT_EQ(isMine, hint->operation == Engine::NodeOperation::Flag);
      isMine ? ToggleFlag(board, hint->square) : Open(board, hint->square);
    }
  }
}

TEST(MinesweeperCells, AHalfOpenedAreaOpensToItsNumbers) {
  Cells board = FreshBoard(4, 3);
  std::vector<Engine::Node> nodes(12);
  std::vector<int> mines{3};
  Engine::LayMines({nodes, 4}, mines);
  ApplyNodes(board, nodes);
  // The flag stands on an empty square in the middle of the area. Opening has to pass through it
  // and take it off, which the count of zero flags shows.
  ToggleFlag(board, {1, 1});
  Open(board, {0, 0});
  EXPECT_TRUE(IsWon(board));
  EXPECT_EQ(CountFlags(board), 0);
  EXPECT_FALSE(board.Get(3, 0).revealed);
}

TEST(MinesweeperState, ComesBackAsItWasSaved) {
  StateForDiff state(GetSettings(Difficulty::Online));
  state.StartFreshBoard(GetSettings(Difficulty::Online));
  // The first dig is in the top right corner, so the largest coordinates of the biggest board go
  // through the text.
  state.boardState = Generated(GetSettings(Difficulty::Online), {9, 14});
  Open(*state.boardState, {9, 14});
  ToggleFlag(*state.boardState, {0, 0});
  state.moveN = 1;
  state.firstMove = {9, 14};
  // Too large for 32 bits, so a narrower type on the way through JSON would be noticed.
  state.timeSoFarOnThisPuzzleMs = 5'000'000'000;
  state.AddResult(true);
  // 12 bits for the size and 150 * 21 for the squares make 3162 bits, at 6 bits a character.
  EXPECT_EQ(state.AllCells64()->size(), 527u);

  std::string text = ToJson(state);
  auto loaded = FromJson<StateForDiff>(text);
  EXPECT_EQ(loaded.boardState, state.boardState);
  EXPECT_EQ(ToJson(loaded), text);
  EXPECT_TRUE(text.starts_with(R"({"numHintsRemaining":1,"gameIsFinished":false,"moveN":1,)")) << text;
  EXPECT_NE(text.find(R"("currentExtraHintEvery":4,"firstMove":{"x":9,"y":14},"AllCells64":")"), text.npos) << text;
  EXPECT_TRUE(text.ends_with(R"("totalSuccesses":1,"totalFails":0,"PercentSuccess":100.0,"PercentSuccessStr":"100%"})"))
      << text;
}

// Players have saved boards in this form.
TEST(MinesweeperState, StoredFormStays) {
  StateForDiff state;
  state.boardState = FreshBoard(2, 2);
  state.boardState->Set(0, 0, {{0, 0}, Cell::Type::Number, 3, true});
  state.boardState->Set(1, 0, {{1, 0}, Cell::Type::Mine, 0, false, true});
  state.boardState->Set(0, 1, {{0, 1}, Cell::Type::Mine, 0, false, false, true});
  std::string text = "CCAAPJAQQABCMIIA";
  EXPECT_EQ(state.AllCells64(), text);
  StateForDiff read;
  read.SetAllCells64(text);
  EXPECT_EQ(read.boardState, state.boardState);
}

TEST(MinesweeperState, DamagedBoardsAreRefused) {
  StateForDiff state(GetSettings(Difficulty::Easy));
  state.StartFreshBoard(GetSettings(Difficulty::Easy));
  std::string text = *state.AllCells64();
  EXPECT_EQ(text.size(), 254u);
  EXPECT_ANY_THROW(state.SetAllCells64(text.substr(0, 200)));
  // StartFreshBoard had set this to false, so it is the refused text that turned it on.
  EXPECT_TRUE(state.gameIsFinished);
  // A board of 8 x 9 whose first square claims to be at (9, 0).
  std::string outside = text;
  outside[2] = 'J';
  EXPECT_ANY_THROW(state.SetAllCells64(outside));
  state.SetAllCells64("");
  EXPECT_FALSE(state.boardState);
  EXPECT_FALSE(FromJson<StateForDiff>(R"({"AllCells64":null})").boardState);
}

// The first gift takes four wins and each later one five. The 20th win only starts the count for
// the next, so four gifts join the one hint from the start.
TEST(MinesweeperState, HintsAreGivenAfterFourWinsThenAfterEveryFive) {
  Settings settings = GetSettings(Difficulty::Medium);
  StateForDiff state(settings);
  std::vector<int> gifts;
  for (int win = 1; win <= 20; ++win) {
    if (state.GrantHintAfterWin(settings)) gifts.push_back(win);
  }
  EXPECT_EQ(gifts, (std::vector{4, 9, 14, 19}));
  EXPECT_EQ(state.numHintsRemaining, 1 + 4);
}

TEST(MinesweeperState, MinesByChanceNeverShareASquare) {
  Random random(1);
  Cells board = FreshBoard(4, 5);
  // The board has 20 squares. After two rounds of eight only four are free, so the third call has
  // to fill those and stop instead of looking for eight.
  for (int expected : {8, 16, 20}) {
    GenerateMines(board, 8, random);
    EXPECT_EQ(CountMines(board), expected);
  }
}

}  // namespace
}  // namespace Minesweeper
