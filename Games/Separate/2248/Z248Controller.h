#pragma once

#include "Games/Separate/2248/Block.h"
#include "Games/Separate/2248/Z248Game.h"
#include "foundation/GameState.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/touch/LineSequencer.h"

namespace Z248 {

using BlockSequencer = LineSequencer<Block>;

// Plays 2248: lets the finger join blocks, shows what becomes of them, and keeps the game until it is over.
class Z248Controller : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  // The board, around its own middle.
  Ref<SceneObject> grid;
  Ref<Block> blockTemplate;
  Ref<BlockSequencer> blockSequencer;
  // What the chain would become; stands above the board.
  Ref<SceneObject> topPreview;
  Ref<Block> topBlock;
  Ref<SceneObject> effects;
  Ref<Particles> newHighNumber, eliminationEffect, mergedBlockEffect, clearEffect;
  Clip pianoSound, newHighSound, eliminationSound, stuckSound;
  // Shows the undos that are left. No difficulty grants any yet, so it stays hidden.
  Ref<PowerButton> undoButton;
  // Between the middles of two blocks.
  float cellSize = 146;
  float fallTimePerSq = 0.16f;

  // By a power of two; for those who want to see the late game at once.
  void MultiplyAllBlocksBy(double factor);

  void OnFirstFrame() override;
  void OnFrame() override;

  bool GameHasDoneSomething() override { return game && game->Score() > 0; }
  bool CanRestart() override { return true; }
  void Restart() override;
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }

 private:
  using Chain = std::vector<Vec2Int>;

  void CreateHints();
  void Begin(Z248Game newGame);

  void ReadTouches();
  Chain GetChain() const;
  bool IsTouching(const Block& block, Vec2 point, float unit) const;
  void OnSelected(Block& block);
  void OnDeselected(bool isTouchEnd);
  void OnTouchEnded();
  void DropChain();
  void UpdatePreview();
  void UpdateBorders();
  void CheckToastMetrics(const Chain& chain);
  void PlayNote(int step);

  void Merge(const Chain& chain);
  // Fills the board after a pause, and again as long as small numbers disappear.
  Routine SpawnBlocksCo(float pause);
  // Gives the seconds until all lie still.
  float ShowRefill(const Refill& refill);
  void CelebrateNewHigh(const BlockInf& block);
  void RemoveSmallBlocks();

  Block& CreateBlock(const BlockInf& block);
  void RemoveBlock(Vec2Int cell);
  // Rows count from the top; between two of them a block is falling.
  Vec3 PlaceOf(int column, float row) const;
  void SaveState();

  std::optional<Z248Game> game;
  std::optional<GameState<StateForDiff>> gameState;
  Grid2D<Ref<Block>> blocks;
  Pool<Block> blocksPool;
  ParticleSystemPool newHighPool, eliminationPool, mergedBlockEffectPool, clearEffectPool;
  // Blocks are on their way, and the finger has to wait.
  RoutineHandle spawning;
  int numDiagonalConnectionsMadeThisSession = 0;
  std::shared_ptr<SmartToast> dragToast, canSwipeDiagonallyToast, canDoubleNumberToast;
};

}  // namespace Z248
