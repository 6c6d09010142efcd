#pragma once

#include "Games/Separate/BlockPuzzle/BlockGame.h"
#include "Games/Separate/BlockPuzzle/PaperNote.h"
#include "Games/Separate/BlockPuzzle/Piece.h"
#include "Games/Separate/BlockPuzzle/ScoreController.h"
#include "Games/Separate/BlockPuzzle/Slot.h"
#include "foundation/StateLoader.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace BlockPuzzle {

// Plays the block puzzle: lets the player drag pieces from the tray to the board, shows the result, and saves the game
// until no piece fits.
class BlockPuzzleController : public LevelControllerExt {
  // The base classes have another member with this name.
  using Slot = BlockPuzzle::Slot;

 public:
  // In world units. The board has a narrow edge around its cells.
  static constexpr float BOARD_SIZE = Board::SIZE * CELL + 0.16f, TRAY_HEIGHT = 1.5f;

  // ---- Set in the scene ----

  Ref<SceneObject> board;
  std::array<std::array<Ref<Slot>, Board::SIZE>, Board::SIZE> slots;  // by row, starting with the lowest
  Ref<SceneObject> tray;
  std::array<Ref<SceneObject>, BlockGame::TRAY> trayPlaces;
  Ref<Piece> piecePrefab;
  Ref<Particles> solveParticle;
  Ref<PaperNote> note;
  // Shows the difficulty when the game is over.
  Ref<PaperNote> difficultyElement;
  Ref<ScoreController> scoreController;
  Clip pickPieceSound, dropPieceSound, returnPieceSound;
  Clip normalScoreSound, comboScoreSound, streakScoreSound, gameOverSound;

  const auto& GetSlots() const { return slots; }
  // Relative to the centre of the board.
  static Vec2 PlaceOf(Vec2Int cell) { return (Vec2{float(cell.x), float(cell.y)} - Vec2{MIDDLE, MIDDLE}) * CELL; }

  // Ends the game at once. It counts as a win if the score is at least a new best of the week.
  void ReturnToMenu();

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnAfterFrame() override { AdjustBackground(); }

  bool GameHasDoneSomething() override;
  bool CanRestart() override { return true; }
  void Restart() override;
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }
  void FillTrackingInf(TrackingExtraInfo& inf) override;
  void OnBannerHeightChanged(float height) override { bannerHeight = height; }

 private:
  static constexpr float MIDDLE = (Board::SIZE - 1) / 2.f;

  Shares GetShares() const;
  bool LoadState();
  void SaveState();
  void Begin(BlockGame newGame, const std::string& colors = "");
  void AdjustBackground();

  // Lets a piece follow the finger that went down at `start`, until the finger goes up.
  Routine DragCo(int place, Vec2 start);
  // The cell at a point in the world, or the nearest one at the edge if the point is just beside the board.
  std::optional<Vec2Int> GetClosestSlot(Vec3 position) const;
  // Shows what a drop there would do. Returns whether the piece fits.
  bool CheckPiece(Vec2Int slot, int place);
  void TotalClear();
  void Place(int place, Vec2Int target);
  void OnConfusedInputEnd();

  // The completed lines vanish in a wave that starts at the placed piece.
  Routine ScoreAnimation(Placement placement);
  // How a move that has completed something is announced. Without a text there is only the sound.
  struct ScoreInformation {
    std::string text{};
    Color color{};
    float size = 1;
    Clip audioClip{};
    PlayOptions sound{};
  };
  ScoreInformation GetScoreMessageColorSound(bool combo) const;
  void Streak(Vec3 piecePosition, bool combo);
  // Ends the game if none of the pieces fit.
  void TryGameOver();
  Routine TryGameOverRoutine();
  void TakeExtraLife();
  void EndGame();

  void SpawnPieces();
  void RemovePieces();
  void UpdatePiecesAvailability();
  Slot& At(Vec2Int cell) const { return *slots[cell.y][cell.x]; }

  std::optional<BlockGame> game;
  std::optional<StateLoader> stateLoader;
  std::array<Ref<Piece>, BlockGame::TRAY> alivePieces;
  RoutineHandle drag;
  ParticleSystemPool popPool;
  // No piece fits, and the player has not earned another chance yet, so there is nothing to resume.
  bool gameIsFinished = false;
  float bannerHeight = 0;
  std::shared_ptr<SmartToast> needToDragToast;
};

}  // namespace BlockPuzzle
