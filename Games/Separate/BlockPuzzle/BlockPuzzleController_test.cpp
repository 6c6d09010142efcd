#include "Games/Separate/BlockPuzzle/BlockPuzzleController.h"
#include "Games/Separate/BlockPuzzle/Game.h"

#include "foundation/Base64Writer.h"
#include "shell/playtest/FakeFrameTest.h"

namespace BlockPuzzle {
namespace {

using enum ScoreController::ScoreType;

// A saved game in which every other cell is filled and one piece of two cells is left.
std::string StuckGame() {
  Base64Writer writer;
  writer.Add(120, 32);
  writer.Add(0, 8);
  for (int cell = 0; cell < 81; ++cell) writer.Add(cell % 2, 2);
  writer.Add(1, 4);
  writer.Add(2, 5);
  for (int offset : {0, 0, 1, 0}) writer.Add(offset + 5, 4);
  writer.Add(0, 30);
  writer.Add(0, 30);
  return writer.OutputToString();
}

class BlockPuzzleScreen : public FakeFrameTest<BlockPuzzleController> {
 protected:
  BlockPuzzleScreen() : FakeFrameTest(Describe(), Difficulty::Medium) {}

  void OpenWith(const std::string& saved) {
    StateLoader("blockPuzzle_Medium").SaveState([&] { return saved; }, false);
    Open();
  }
  static std::optional<BlockGame> Saved() {
    std::optional<BlockGame> saved;
    StateLoader("blockPuzzle_Medium").LoadState([&](const std::string& text) {
      saved = BlockGame::DeserializeState(text, Difficulty::Medium, {});
      return true;
    });
    return saved;
  }
};

TEST_F(BlockPuzzleScreen, AnExtraLifeBringsPiecesThatFit) {
  OpenWith(StuckGame());
  EXPECT_FALSE(Saved());
  Frames(30);
  ASSERT_TRUE(Saved());
  EXPECT_EQ(Saved()->extraLivesUsed, 1);
  EXPECT_EQ(Saved()->score, 120);
  EXPECT_TRUE(Saved()->CanGoOn());
  EXPECT_EQ(frame.ended, std::nullopt);
}

TEST_F(BlockPuzzleScreen, EndsWithoutAnExtraLife) {
  frame.givesExtraLife = false;
  OpenWith(StuckGame());
  Frames(45);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_GAME_OVER);
  EXPECT_EQ(game->note->Object().Get<DrawGroup>()->opacity, 0) << "the note has made room for the end screen";
  EXPECT_FALSE(Saved());
}

TEST_F(BlockPuzzleScreen, TheEndDoesNotReachTheNextGame) {
  frame.givesExtraLife = false;
  OpenWith(StuckGame());
  Frames(15);
  game->DoRestart();
  Frames(40);
  EXPECT_EQ(frame.ended, std::nullopt);
  ASSERT_TRUE(Saved());
  EXPECT_EQ(Saved()->score, 0);
}

TEST_F(BlockPuzzleScreen, TheScorePanelChasesOneBestAfterTheOther) {
  auto& bests = TemporalHighscores::FindOrInitialize(frame.id, int(frame.difficulty));
  bests.TrackScore(300);
  Frame(40 * 24 * 3600);
  bests.TrackScore(120);
  Frame(10 * 24 * 3600);
  Open();
  ScoreController& panel = *game->scoreController;
  EXPECT_FALSE(panel.Object().IsActiveSelf());
  auto shown = [&] {
    Frames(25);
    return panel.CurrentBox().titleText->Text() + " " + panel.CurrentBox().scoreText->Text();
  };

  panel.Initialize();
  EXPECT_EQ(shown(), "30 days 120");
  EXPECT_EQ(panel.HasNewRecord(), nullptr);
  panel.AddScore(4, 9, 4);
  EXPECT_EQ(shown(), "30 days 120");
  EXPECT_EQ(panel.HasNewRecord()->scoreType, WEEKLY);
  panel.AddScore(0, 0, 1);
  EXPECT_EQ(shown(), "All time 300");
  panel.AddScore(0, 0, 180);
  EXPECT_EQ(shown(), "All time 301");
  EXPECT_EQ(panel.currentSettings().scoreType, NEWRECORD);
  panel.AddScore(1, 9, 0);
  EXPECT_EQ(shown(), "All time 330");
  EXPECT_EQ(game->GetScore(), 330);
  EXPECT_EQ(bests.GetAllTime(), 330);
  EXPECT_EQ(panel.HasNewRecord()->scoreType, ALLTIME);

  game->ReturnToMenu();
  Frames(2);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);
}

}  // namespace
}  // namespace BlockPuzzle
