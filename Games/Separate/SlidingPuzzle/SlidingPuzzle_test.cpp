#include <gtest/gtest.h>

#include <map>
#include <set>

#include "Games/Separate/SlidingPuzzle/SlidingPuzzleGameController.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleScene.h"
#include "shell/gameview/GameCatalogue.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/startup/StartupTest.h"

namespace SlidingPuzzle {
namespace {

// Row by row, the gap as a dot.
std::string Letters(const SlidingBoard& board) {
  std::string letters;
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
  EXPECT_EQ(board.Slide(8), (std::vector{10, 9, 8}));
  EXPECT_EQ(Letters(board), "abcdefgh.ijk");
  EXPECT_FALSE(board.IsSolved());
  board.Slide(0);
  EXPECT_EQ(Letters(board), ".bcdafgheijk");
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
    undone += std::exchange(last, piece) == piece;
  }
  EXPECT_LT(undone, 50);
}

// The pieces to push, found by always going on from the board with the fewest pieces astray.
std::vector<int> Solution(const SlidingBoard& start) {
  std::multimap<int, std::pair<SlidingBoard, std::vector<int>>> open{{0, {start, {}}}};
  std::set<std::string> seen;
  while (true) {
    auto [board, moves] = open.extract(open.begin()).mapped();
    if (board.IsSolved()) return moves;
    for (int piece = 0; piece < board.GhostPiece(); ++piece) {
      auto next = std::pair(board, moves);
      if (next.first.Slide(piece).empty() || !seen.insert(Letters(next.first)).second) continue;
      next.second.push_back(piece);
      int astray = 0;
      for (int each = 0; each < board.GhostPiece(); ++each)
        astray += next.first.PositionInGrid(each) != board.HomeOf(each);
      open.emplace(astray, std::move(next));
    }
  }
}

// Plays the game in the real app, with a finger.
class SlidingPuzzleScreen : public testing::Test {
 protected:
  SlidingPuzzleScreen() {
    RegisterScene();
    StartToMenu(driver);
    VellumoGameView::instance()->difficulty = Difficulty::Easy;
    MainView::instance->StartGame(*std::ranges::find(GameCatalogue(), "SlidingPuzzle", &GameInfo::id));
    driver.Expect("Moves");
    driver.Wait(1);
    for (const auto& root : World::Get().Roots()) {
      if (auto* found = root->Get<SlidingPuzzleGameController>()) game = found;
    }
  }
  void TearDown() override {
    for (const std::string& line : store.lines) EXPECT_FALSE(line.starts_with("E ")) << line;
  }

  static Vec2 OnScreen(Vec2Int cell) { return {float(162 + 213 * cell.x), float(713 + 211 * cell.y)}; }
  // So many cells from the gap, around the edge if need be.
  Vec2 FromGap(int x, int y) const {
    Vec2Int gap = game->Board().PositionInGrid(game->Board().GhostPiece());
    return OnScreen({(gap.x + x) % 3, (gap.y + y) % 3});
  }
  static std::int64_t Moves() { return LevelController::GetPlayerScore(Player::RED); }

  TestStore store;
  NewModels models;
  App app{{.headless = true, .size = {375, 667}, .seed = 1}};
  Driver driver{app};
  Ref<SlidingPuzzleGameController> game;
};

TEST_F(SlidingPuzzleScreen, TheShuffledPictureIsPutTogetherAgain) {
  driver.Wait(2);
  std::vector<int> solution = Solution(game->Board());
  EXPECT_GT(solution.size(), 5u);
  for (int piece : solution) {
    driver.Tap(OnScreen(game->Board().PositionInGrid(piece)));
    driver.Wait(0.15);
  }
  driver.Expect("Well done!");
  EXPECT_EQ(Moves(), std::ssize(solution));
}

TEST_F(SlidingPuzzleScreen, OnlyOneFingerOnAPieceInLineWithTheGapMakesAMove) {
  for (int cell = 0; cell < 3; ++cell) driver.Tap(OnScreen({cell, cell}));
  EXPECT_EQ(Moves(), 0) << "it is still being shuffled";
  driver.Wait(2);
  driver.Tap(FromGap(0, 0));
  driver.Tap(FromGap(1, 1));
  driver.Press(1, {375, 300});
  driver.Press(2, FromGap(1, 0));
  for (int finger : {1, 2}) driver.Release(finger);
  driver.Tap("Close");
  driver.Wait(0.5);
  driver.Tap(FromGap(0, 2) + Vec2{0, 100});
  EXPECT_EQ(Moves(), 0);

  driver.PressKey(Key::Escape);
  driver.Wait(0.5);
  driver.Press(1, FromGap(1, 0));
  driver.Release(1);
  driver.Press(1, FromGap(0, 1));
  EXPECT_EQ(Moves(), 1) << "the first piece still slides";
}

}  // namespace
}  // namespace SlidingPuzzle
