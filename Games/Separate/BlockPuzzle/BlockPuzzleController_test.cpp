/*
 * Plays the block puzzle with simulated touches and frames, and checks it mostly by reading back
 * the saved game. A test builds a position with SavedGame, and OpenWith stores it before the
 * screen opens, because the controller looks for a saved game in its first frame. Take and Drag
 * then move a finger in pixels, and Saved reads what the controller has stored since. Frames have
 * to run between an input and its check, since dragging, vanishing lines and the game over are
 * routines that take time.
 */
#include "Games/Separate/BlockPuzzle/BlockPuzzleController.h"
#include "Games/Separate/BlockPuzzle/Game.h"

#include "foundation/Base64Writer.h"
#include "shell/playtest/FakeFrameTest.h"

namespace BlockPuzzle {
namespace {

using enum ScoreController::ScoreType;

// A saved game with 120 points.
std::string SavedGame(const std::function<bool(Vec2Int)>& isFree, const std::vector<Shape>& pieces) {
  // The order and bit widths must be those that BlockGame::DeserializeState reads.
  Base64Writer writer;
  writer.Add(120, 32);
  writer.Add(0, 8);
  // Column by column: cell 10 is x = 1, y = 1.
  for (int cell = 0; cell < 81; ++cell) writer.Add(isFree({cell / 9, cell % 9}), 2);
  writer.Add(pieces.size(), 4);
  for (const Shape& piece : pieces) {
    writer.Add(piece.size(), 5);
    for (Vec2Int offset : piece) {
      // Offsets can be negative. Shifted by 5, those from -5 to 10 fit into four bits.
      writer.Add(offset.x + 5, 4);
      writer.Add(offset.y + 5, 4);
    }
  }
  writer.Add(0, 30);
  writer.Add(0, 30);
  return writer.OutputToString();
}

const Shape DOT{{0, 0}}, PAIR{{0, 0}, {1, 0}};

// Every other cell is filled, and there is only a piece of two cells left.
std::string StuckGame() {
  // 9x + y is odd exactly when x + y is, so the free cells form a chequerboard: (0, 0) is filled,
  // (1, 0) is free. No two free cells share a side, as PAIR would need.
  return SavedGame([](Vec2Int cell) { return (cell.x * 9 + cell.y) % 2 == 1; }, {PAIR});
}
// The lowest row is filled except for its right end, and everything above it is free.
std::string GameBeforeALine() {
  return SavedGame([](Vec2Int cell) { return cell.y > 0 || cell.x == 8; }, {DOT, PAIR, DOT});
}

class BlockPuzzleScreen : public FakeFrameTest<BlockPuzzleController> {
 protected:
  BlockPuzzleScreen() : FakeFrameTest(Describe(), Difficulty::Medium) {}

  void OpenWith(const std::string& saved) {
    // The key must match the one the controller builds from the difficulty, which the constructor
    // sets to Medium. The false marks the game as unfinished, so it can be resumed.
    StateLoader("blockPuzzle_Medium").SaveState([&] { return saved; }, false);
    Open();
  }
  static Vec2 PixelAt(Vec3 point) { return Camera::Main()->WorldToPixel(point).XY(); }
  // Picks up a piece of the tray, and returns the pixel to which the finger must move to bring its pivot over the cell.
  Vec2 Take(int place, Vec2Int cell) const {
    Vec3 start = game->trayPlaces[place]->Position();
    Input::Get().Press(1, PixelAt(start));
    Frames(3);
    // The finger is still at the start, so the pivot shows how far the piece is held from it. This
    // distance is final only when the piece is fully lifted, hence the frames before.
    Vec3 pivot = game->trayPlaces[place]->GetInChildren<Piece>()->PivotPosition();
    return PixelAt(start + game->GetSlots()[cell.y][cell.x]->Object().Position() - pivot);
  }
  // Drags a piece to a cell and drops it there. `look` is called just before it is dropped.
  void Drag(
      int place, Vec2Int cell, const std::function<void(const Piece&)>& look = [](const Piece&) {}) const {
    Vec2 end = Take(place, cell);
    Input::Get().Move(1, end);
    // DragCo must see the new position before the landing is marked. A successful drop destroys
    // the piece, so `look` has to come first.
    Frame();
    look(*game->trayPlaces[place]->GetInChildren<Piece>());
    Input::Get().Release(1, end);
    Frames(5);
  }
  // Empty if there is no game to resume, as after a game over.
  static std::optional<BlockGame> Saved() {
    std::optional<BlockGame> saved;
    StateLoader("blockPuzzle_Medium").LoadState([&](const std::string& text) {
      saved = BlockGame::DeserializeState(text, Difficulty::Medium, {});
      return true;
    });
    return saved;
  }
};

TEST_F(BlockPuzzleScreen, ADroppedPieceScoresAndClearsItsLine) {
  OpenWith(GameBeforeALine());
  Frames(5);
  EXPECT_EQ(std::ranges::count(frame.calls, "ShowResumePopup"), 1);
  Drag(1, {3, 4}, [](const Piece& pair) { EXPECT_EQ(pair.GetNonHighlightedTilesCount(), 2); });
  EXPECT_EQ(game->GetScore(), 122);
  EXPECT_FALSE(Saved()->GetBoard().Get(4, 4).isFree);
  EXPECT_EQ(Saved()->PiecesLeft(), 2);

  Drag(0, {8, 0}, [](const Piece& dot) { EXPECT_EQ(dot.GetHighlightedTilesCount(), 1) << "it completes the row"; });
  // The wave takes 0.12 s plus 0.045 s per ring, and canTap() is false until it ends.
  Frames(10);
  // Nine cleared cells give 0.25 · 81 + 9 = 29.25, cut to 29. The dot itself adds nothing on top.
  EXPECT_EQ(game->GetScore(), 122 + 29);
  EXPECT_TRUE(Saved()->GetBoard().Get(0, 0).isFree);
  EXPECT_EQ(Saved()->streak, 1);
  EXPECT_TRUE(game->canTap());

  // After the last piece there are three new ones.
  Drag(2, {0, 8});
  EXPECT_EQ(Saved()->PiecesLeft(), 3);
  EXPECT_EQ(Saved()->streak, 0);
}

TEST_F(BlockPuzzleScreen, WhoReachesForAPieceWhileALineVanishesGetsIt) {
  OpenWith(GameBeforeALine());
  Frames(5);
  Drag(0, {8, 0});
  ASSERT_FALSE(game->canTap());
  const SceneObject& place = *game->trayPlaces[1];
  Vec2 pixel = PixelAt(place.Position());
  Input::Get().Press(1, pixel);
  Frames(2, 0.05);
  Input::Get().Move(1, pixel + Vec2{0, 100});
  // The piece is chosen by where the touch began, not by where the finger is now. The 15 frames
  // last 0.75 s, less than the LONGEST_WAIT of 1 s.
  Frames(13, 0.05);
  EXPECT_GT(place.GetInChildren<Piece>()->Object().LocalPosition().y, 0);
}

TEST_F(BlockPuzzleScreen, APieceCanBeDroppedInFullSwing) {
  OpenWith(GameBeforeALine());
  Frames(5);
  // Without a move or a frame in between, the finger arrives and lifts at once. DragCo accepts
  // this last position because it is too far from the start for a tap.
  Input::Get().Release(1, Take(1, {3, 4}));
  Frames(5);
  EXPECT_FALSE(Saved()->GetBoard().Get(4, 4).isFree);
}

TEST_F(BlockPuzzleScreen, APieceThatIsOnlyTappedOrFlickedBackStaysInTheTray) {
  // On an empty board a mistaken drop would succeed and so be noticed.
  OpenWith(SavedGame([](Vec2Int) { return true; }, {DOT, PAIR, DOT}));
  game->OnBannerHeightChanged(175);  // moves the tray close to the board
  Frames(5);
  Vec3 tray = game->trayPlaces[1]->Position();
  Input::Get().Press(1, PixelAt(tray));
  // 0.5 is more than STILL_REACH (0.2) but less than TAP_REACH (0.6), so this is still a tap and
  // drops nothing.
  Input::Get().Release(1, PixelAt(tray + Vec3{0, 0.5f, 0}));
  Frames(5);
  ASSERT_EQ(Saved()->PiecesLeft(), 3) << "the finger has slipped";

  // A piece that is gripped at its upper edge is lifted onto the board.
  Vec2 edge = PixelAt(tray + Vec3{0, 0.8f, 0});
  // 0.8 is just within the TOUCH_RADIUS of 0.86.
  Input::Get().Press(1, edge);
  Frames(5);
  Input::Get().Release(1, edge);
  Frames(5);
  ASSERT_EQ(Saved()->PiecesLeft(), 3) << "the finger has not moved";

  Input::Get().Move(1, Take(1, {3, 4}));
  Frame();
  // The piece was over a free cell one frame ago, but the place of the release decides.
  Input::Get().Release(1, PixelAt(tray));
  Frames(5);
  EXPECT_EQ(Saved()->PiecesLeft(), 3);
}

TEST_F(BlockPuzzleScreen, APieceGoesBackFromWhereItDoesNotFit) {
  OpenWith(GameBeforeALine());
  Frames(5);
  Drag(0, {2, 0});
  // The second cell of the pair would be at x = 9, outside the board.
  Drag(1, {8, 3});
  EXPECT_EQ(Saved()->score, 120);
  EXPECT_EQ(Saved()->PiecesLeft(), 3);
  for (const Ref<SceneObject>& place : game->trayPlaces) {
    const Piece& piece = *place->GetInChildren<Piece>();
    EXPECT_EQ(piece.Object().LocalPosition(), Vec3()) << piece.ToString();
  }
}

TEST_F(BlockPuzzleScreen, APieceStaysUnderAMouseAndComesUpAboveAFinger) {
  OpenWith(GameBeforeALine());
  Frames(5);
  Vec3 place = game->trayPlaces[0]->Position();
  Vec2 pixel = PixelAt(place);
  auto heightInHand = [&](std::int64_t source) {
    Input::Get().Press(source, pixel);
    Frames(3);
    float height = game->trayPlaces[0]->GetInChildren<Piece>()->Object().Position().y - place.y;
    // Released where it was pressed, this is a tap, so the piece is back in the tray for the next
    // measurement.
    Input::Get().Release(source, pixel);
    Frames(5);
    return height;
  };
  EXPECT_NEAR(heightInHand(Input::MOUSE), 0, 0.01);
  EXPECT_GT(heightInHand(1), 0.8);
}

TEST_F(BlockPuzzleScreen, APieceStaysInTheHandWhenABannerLiftsTheTray) {
  OpenWith(GameBeforeALine());
  Frames(5);
  Take(0, {8, 0});
  const SceneObject& tray = *game->trayPlaces[0];
  const SceneObject& piece = tray.GetInChildren<Piece>()->Object();
  float inHand = piece.Position().y, below = tray.Position().y;
  game->OnBannerHeightChanged(100);
  // AdjustBackground moves the tray after the frame and shifts a held piece back by the same
  // distance.
  Frame();
  EXPECT_GT(tray.Position().y, below + 0.1f);
  EXPECT_NEAR(piece.Position().y, inHand, 0.01);
}

TEST_F(BlockPuzzleScreen, AnExtraLifeBringsPiecesThatFit) {
  OpenWith(StuckGame());
  // The game is saved as finished as soon as no piece fits, before the extra life is offered 2.5 s
  // later. Taking it makes the game resumable again.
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
  // Must cover 1 + 1.5 s until the offer and 1.3 + 0.3 s for the note, 4.1 s in all.
  Frames(45);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_GAME_OVER);
  EXPECT_EQ(game->note->Object().Get<DrawGroup>()->opacity, 0) << "the note has made room for the end screen";
  EXPECT_FALSE(Saved());
}

TEST_F(BlockPuzzleScreen, APraiseGoesWithoutATrace) {
  Open();
  // The second round shows that a note that has been hidden can be shown again.
  for (int time = 0; time < 2; ++time) {
    game->note->Show("Great!", {}, {}, 1, 0.1f);
    Frame();
    EXPECT_TRUE(game->note->Object().IsActive());
    Frames(20);
    EXPECT_FALSE(game->note->Object().IsActive());
  }
}

TEST_F(BlockPuzzleScreen, TheEndDoesNotReachTheNextGame) {
  frame.givesExtraLife = false;
  OpenWith(StuckGame());
  Frames(15);
  game->DoRestart();
  // Long enough for the end of the lost game to arrive if Restart had not stopped its routines.
  Frames(40);
  EXPECT_EQ(frame.ended, std::nullopt);
  ASSERT_TRUE(Saved());
  EXPECT_EQ(Saved()->score, 0);
}

TEST_F(BlockPuzzleScreen, TheScorePanelChasesOneBestAfterTheOther) {
  auto& bests = TemporalHighscores::FindOrInitialize(frame.id, int(frame.difficulty));
  bests.TrackScore(300);
  // Together with the 10 days below, the 300 points are 50 days old and outside the 30 days, while
  // the 120 points are inside them but older than a week.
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
  // 4 · 29 + 4 = 120 only equals the best of the 30 days, so the panel moves on with the next
  // point, at 121.
  panel.AddScore(4, 9, 4);
  EXPECT_EQ(shown(), "30 days 120");
  EXPECT_EQ(panel.HasNewRecord()->scoreType, WEEKLY);
  panel.AddScore(0, 0, 1);
  EXPECT_EQ(shown(), "All time 300");
  // 121 + 180 = 301 beats the last best, so from here the panel shows the player's own score.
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
