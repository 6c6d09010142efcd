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

// Plays the block puzzle: lets the player drag pieces from the tray to the board, shows what that does, and keeps the
// game until no piece fits.
class BlockPuzzleController : public LevelControllerExt {
  // The base classes have something else of this name.
  using Slot = BlockPuzzle::Slot;

 public:
  // In units of the world. The board has a narrow edge around its cells.
  static constexpr float BOARD_SIZE = Board::SIZE * CELL + 0.16f, TRAY_HEIGHT = 1.5f;

  // ---- Set in the scene ----

  Ref<SceneObject> board;
  std::array<std::array<Ref<Slot>, Board::SIZE>, Board::SIZE> slots;  // of each row, the lowest first
  Ref<SceneObject> tray;
  std::array<Ref<SceneObject>, BlockGame::TRAY> trayPlaces;
  Ref<Piece> piecePrefab;
  Ref<Particles> solveParticle;
  Ref<PaperNote> note;
  // Tells how hard the game was once it is over.
  Ref<PaperNote> difficultyElement;
  Ref<ScoreController> scoreController;
  Clip pickPieceSound, dropPieceSound, returnPieceSound;
  Clip normalScoreSound, comboScoreSound, streakScoreSound, gameOverSound;

  const auto& GetSlots() const { return slots; }
  // From the middle of the board.
  static Vec2 PlaceOf(Vec2Int cell) { return (Vec2{float(cell.x), float(cell.y)} - Vec2{MIDDLE, MIDDLE}) * CELL; }

  // Ends the game at once: as a win when the score panel has seen more than the best of the day beaten.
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

  // Until the finger is lifted that went down here.
  Routine DragCo(int place, Vec2 start);
  // The cell under a point of the world, or the one at the edge when the point lies just beside the board.
  std::optional<Vec2Int> GetClosestSlot(Vec3 position) const;
  // Shows what a drop there would do. Whether the piece fits.
  bool CheckPiece(Vec2Int slot, int place);
  void TotalClear();
  void Place(int place, Vec2Int target);
  void OnConfusedInputEnd();

  // The completed lines vanish in a wave that starts at the placed piece.
  Routine ScoreAnimation(Placement placement);
  // What a move that has completed something is told with. Without a text there is only the sound.
  struct ScoreInformation {
    std::string text{};
    Color color{};
    float size = 1;
    Clip audioClip{};
    PlayOptions sound{};
  };
  ScoreInformation GetScoreMessageColorSound(bool combo) const;
  void Streak(Vec3 piecePosition, bool combo);
  // The game is over when none of the pieces fits.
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
  // No piece fits, and the player has no other chance yet. There is nothing to come back to.
  bool gameIsFinished = false;
  float bannerHeight = 0;
  std::shared_ptr<SmartToast> needToDragToast;
};

}  // namespace BlockPuzzle
