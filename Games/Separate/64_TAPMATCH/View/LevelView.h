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
  // The board stands at this place of the canvas, and a tile is so many of its units wide.
  Ref<SceneObject> uiCanvasGameObject, uiPositionGameObject;
  float canvasPixelsPerUnit = 100;
  // One child for each chapter.
  Ref<SceneObject> levelBackgrounds;
  // Holds the buttons of the powers, which the first levels don't have.
  Ref<SceneObject> powerButtons;
  SoundParameters tileSelectedSounds, layerFlyInAudioClip;

  // The level is won or lost.
  Event<> OnLevelFinished;
  // The tiles lie there, and may be touched from now on.
  Event<> OnPlay;
  Event<> OnClear;

  // ---- While a level is on the board ----

  // None before Initialize.
  Level* level = nullptr;
  // When there are any, only these can be selected.
  std::vector<Tile*> whitelistedTiles;

  // With all that lies on its canvas.
  void Show(bool visible);
  // The level must live as long as it is on the board. Its tiles are not seen yet.
  void Initialize(Level& newLevel, TileSetView& tiles);
  // Makes room for another level, whatever still moves.
  void ClearLevel();
  // The layers fly in, one after the other, or are there at once.
  enum class Arrival { FlyIn, AtOnce };
  Routine AddTileViewsCo(Arrival arrival = Arrival::FlyIn);
  Routine PlayCo();
  // A lost level goes on.
  void Continue();
  void DeleteAllTileViews();

  void BlockInput() { ++inputBlockedCounter; }
  void UnblockInput();
  bool IsInputBlocked() const;

  // For everything that moves tiles: whether the level is won or lost is asked when the last of these has ended.
  void StartFinishableCoroutine(Routine routine) { Start(FinishableCo(std::move(routine))); }

  void PlaySelectedSound() const { tileSelectedSounds.Play(); }
  // None for a tile that is not on the board.
  TileView* FindTileView(const Tile& tile) const;
  // In the space of `contentChild`. Higher layers are nearer, and so are lower rows, which cover their neighbours'
  // edges.
  Vec3 CalculateTileViewPosition(int x, int y, int layerIndex) const;
  // The fine cells of the level at a pixel of the screen.
  Vec2 GetLevelPositionFromScreenPosition(Vec2 pixel) const;

  // By then the canvas has the size in which it will be drawn.
  void OnAfterFrame() override { UpdateScaleAndPosition(); }
  void OnDestroy() override { Level::OnFinished.Remove(finishListener); }

 private:
  void CalculatePositionsOffset();
  void UpdateScaleAndPosition();
  void FlyIn(Tile& tile, Vec2 from);
  Routine FinishableCo(Routine routine);

  Ref<TileSetView> tileSetView;
  // The fine cell whose tile would lie in the middle of the board.
  Vec2 middle;
  int finishListener = 0;
  int inputBlockedCounter = 0;
  int runningCoroutinesCount = 0;
};

}  // namespace TapMatch
