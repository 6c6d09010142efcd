#pragma once

#include "BrenvikFramework/AudioManager.h"
#include "Games/Separate/64_TAPMATCH/View/TileView.h"

namespace TapMatch {

// The board on the screen, where a tile is one unit wide: it shows the tiles of a level, says whether they may be
// touched, and lets the level end only when nothing moves any more.
class LevelView : public Component {
 public:
  // ---- Set in the scene ----

  // Holds the views of the tiles on the board.
  Ref<SceneObject> contentChild;
  // The canvas, the element that marks the place of the board, and the width of a tile in canvas units.
  Ref<SceneObject> uiCanvasGameObject, uiPositionGameObject;
  float canvasPixelsPerUnit = 100;
  // One child for each chapter.
  Ref<SceneObject> levelBackgrounds;
  // Holds the buttons of the powers, which the first levels don't have.
  Ref<SceneObject> powerButtons;
  SoundParameters tileSelectedSounds, layerFlyInAudioClip;

  // The level is won or lost.
  Event<> OnLevelFinished;
  // The level can be played from now on, although the last tiles may still be flying in.
  Event<> OnPlay;
  Event<> OnClear;

  // ---- While a level is on the board ----

  // Null while no level is on the board.
  Level* level = nullptr;
  // When there are any, only these can be selected.
  std::vector<Tile*> whitelistedTiles;

  // Shows or hides the board with everything on its canvas.
  void Show(bool visible);
  // The level must exist as long as it is on the board. Its tiles only appear with AddTileViewsCo.
  void Initialize(Level& newLevel, TileSetView& tiles);
  // Removes the level, even if tiles are still moving.
  void ClearLevel();
  // The layers fly in, one after the other, or are there at once.
  enum class Arrival { FlyIn, AtOnce };
  Routine AddTileViewsCo(Arrival arrival = Arrival::FlyIn);
  Routine PlayCo();
  // Continues a lost level.
  void Continue();
  void DeleteAllTileViews();

  void BlockInput() { ++inputBlockedCounter; }
  void UnblockInput();
  bool IsInputBlocked() const;

  // Must be used for every coroutine that moves tiles while the level is played. When the last of these coroutines has
  // ended, the view checks whether the level is won or lost.
  void StartFinishableCoroutine(Routine routine) { Start(FinishableCo(std::move(routine))); }

  void PlaySelectedSound() const { tileSelectedSounds.Play(); }
  // Null for a tile that isn't on the board.
  TileView* FindTileView(const Tile& tile) const;
  // In the local coordinates of `contentChild`. Higher layers are nearer. Within a layer, tiles further down or to the
  // right are nearer, and cover their neighbours' edges.
  Vec3 CalculateTileViewPosition(int x, int y, int layerIndex) const;
  // Converts a pixel of the screen to fine cells of the level.
  Vec2 GetLevelPositionFromScreenPosition(Vec2 pixel) const;

  // Done after the frame, when the canvas has the size in which it will be drawn.
  void OnAfterFrame() override { UpdateScaleAndPosition(); }
  void OnDestroy() override { Level::OnFinished.Remove(finishListener); }

 private:
  void CalculatePositionsOffset();
  void UpdateScaleAndPosition();
  void FlyIn(Tile& tile, Vec2 from);
  Routine FinishableCo(Routine routine);

  Ref<TileSetView> tileSetView;
  // The fine cell of a tile in the middle of the board.
  Vec2 middle;
  int finishListener = 0;
  int inputBlockedCounter = 0;
  int runningCoroutinesCount = 0;
};

}  // namespace TapMatch
