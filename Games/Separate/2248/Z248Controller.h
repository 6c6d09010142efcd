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

// Plays 2248: lets the finger join blocks, shows the result, and saves the game until it is over.
class Z248Controller : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  // The board. Its origin is in its centre.
  Ref<SceneObject> grid;
  Ref<Block> blockTemplate;
  Ref<BlockSequencer> blockSequencer;
  // Shows above the board what the chain would become.
  Ref<SceneObject> topPreview;
  Ref<Block> topBlock;
  Ref<SceneObject> effects;
  Ref<Particles> newHighNumber, eliminationEffect, mergedBlockEffect, clearEffect;
  Clip pianoSound, newHighSound, eliminationSound, stuckSound;
  // Shows the undos that are left. The scene hides it, as no difficulty grants any yet.
  Ref<PowerButton> undoButton;
  // The distance between the centres of neighbouring blocks, in canvas units.
  float cellSize = 146;
  float fallTimePerSq = 0.16f;

  // For developers who want to see a late stage of the game. The factor must be a power of two.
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
  // Fills the board after a pause, and repeats this as long as small numbers are removed.
  Routine SpawnBlocksCo(float pause);
  // Returns the seconds until the last block has landed.
  float ShowRefill(const Refill& refill);
  void CelebrateNewHigh(const BlockInf& block);
  void RemoveSmallBlocks();

  Block& CreateBlock(const BlockInf& block);
  void RemoveBlock(Vec2Int cell);
  // Rows are counted from the top. New blocks fall from row -1, above the board.
  Vec3 PlaceOf(int column, float row) const;
  void SaveState();

  std::optional<Z248Game> game;
  std::optional<GameState<StateForDiff>> gameState;
  Grid2D<Ref<Block>> blocks;
  Pool<Block> blocksPool;
  ParticleSystemPool newHighPool, eliminationPool, mergedBlockEffectPool, clearEffectPool;
  // Runs while blocks are moving. Touches only take effect when it has ended.
  RoutineHandle spawning;
  int numDiagonalConnectionsMadeThisSession = 0;
  std::shared_ptr<SmartToast> dragToast, canSwipeDiagonallyToast, canDoubleNumberToast;
};

}  // namespace Z248
