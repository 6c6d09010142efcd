#pragma once

#include "Games/Separate/2048/Block.h"
#include "Games/Separate/2048/Z048Game.h"
#include "foundation/GameState.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/touch/SwipeDetector.h"

namespace Z048 {

// Plays 2048: turns swipes into moves, shows them, and saves the game until it is over. The only goal is the next
// higher number.
class Z048Controller : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  Ref<Block> blockTemplate;
  // The effect for a new highest number.
  Ref<Particles> newHighNumber;
  Ref<PowerButton> undoButton;
  Ref<SwipeDetector> swipeDetector;
  // The distance between the centres of neighbouring cells, in world units.
  float cellSize = 1;
  Clip slideSound, mergeSound, undoSound, newHighSound, stuckSound;
  // How much new tiles help or hurt players without an A/B variant.
  DifficultyAggressiveness difficultyAggressiveness = DifficultyAggressiveness::Normal;
  // For developers who want to watch the game play itself.
  bool playAutomaticallyRandomMoves = false;

  // Relative to the centre of the board.
  Vec2 PlaceOf(Vec2Int cell) const {
    constexpr float MIDDLE = (SIZE - 1) / 2.f;
    return Vec2{float(cell.x) - MIDDLE, float(cell.y) - MIDDLE} * cellSize;
  }

  // Called when the undo button is tapped.
  void UndoLastMove();

  void OnFirstFrame() override;
  void OnFrame() override;

  bool GameHasDoneSomething() override { return game && (game->CanUndo() || game->Score() > 0); }
  bool CanRestart() override { return true; }
  void Restart() override;
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }

 private:
  NewTileSettings GetNewTileSettings();
  enum class Appearance { AtOnce, Grows, Bulges };
  void Begin(Z048Game newGame, Appearance appearance);
  void ClearBlocksAndNodes();
  bool IsWaitingForInput() const;
  void ReadSwipe();

  Routine MakeNextMoves();
  Routine Shift(Vec2Int direction);
  Routine DoUndo();
  void CelebrateNewHigh(const BlockInf& tile);
  Routine ShowStarsCo(Ref<Block> block);

  Block& SpawnBlock(const BlockInf& tile, Appearance appearance);
  void RemoveBlock(Vec2Int cell);
  // The way of a tile across the board.
  struct Way {
    Ref<Block> block;
    Vec2Int from, to;
  };
  Routine Slide(std::vector<Way> ways);
  Ref<Block>& At(Vec2Int cell) { return cells[cell.y][cell.x]; }

  void UpdateUndoButton();
  void SaveState();

  std::optional<Z048Game> game;
  std::optional<GameState<StateForDiff>> gameState;
  std::array<std::array<Ref<Block>, SIZE>, SIZE> cells;
  Pool<Block> blockPool;
  ParticleSystemPool newHighPool;
  // Runs while tiles are moving, and plays the waiting swipes as well.
  RoutineHandle moving;
  std::vector<Vec2Int> nextMoves;
  // The last swipe of the current touch or key; zero if there is none yet.
  Vec2Int lastSwipe;
  // 1 when a game begins or is resumed, and one more after each move.
  int round = 0;
  bool reportedBadAbValue = false;
  std::shared_ptr<SmartToast> swipeToast, undoNotPossibleToast, notDiagonalSwipeToast;
};

}  // namespace Z048
