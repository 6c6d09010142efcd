/*
 * Shows one Level at a time and ties its end to the animations. Initialize comes first, then
 * AddTileViewsCo creates the views and PlayCo sets the level running; ClearLevel must precede the
 * next Initialize. Coroutines passed to StartFinishableCoroutine are counted, and the level is
 * checked for its end when the count returns to zero. Positions are converted between fine cells
 * and board units around a shared middle, in both directions.
 */
#include "Games/Separate/64_TAPMATCH/View/LevelView.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "Games/Separate/64_TAPMATCH/Power.h"
#include "engine/draw/Camera.h"
#include "foundation/Waiting.h"
#include "toolkit/look/Motion.h"
#include "toolkit/scene/GameObjectUtil.h"

namespace TapMatch {
namespace {

// A layer starts about every 0.1 s, so the next one sets off before the last has landed.
constexpr float FLY_IN_SECONDS = 0.3f, SECONDS_BETWEEN_LAYERS = FLY_IN_SECONDS * 0.33f;
// The directions from which the layers come, in turn.
constexpr std::array<Vec2, 4> SIDES{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};

}  // namespace

void LevelView::Show(bool visible) {
  Object().SetActive(visible);
  uiCanvasGameObject->SetActive(visible);
}

void LevelView::Initialize(Level& newLevel, TileSetView& tiles) {
  if (level) throw std::logic_error("level already active!");
  level = &newLevel;
  tileSetView = tiles;
  // The event is shared by all levels, hence the comparison with the one on the board.
  finishListener = Level::OnFinished.Add([this](const Level* finished) {
    if (finished == level) OnLevelFinished();
  });

  // Has to be done before any view is placed, because CalculateTileViewPosition subtracts the
  // middle.
  CalculatePositionsOffset();
  std::string chapter = ChapterName(std::max(1, LevelLoader::Configs().GetChapterNumber(level->path)));
  for (const auto& background : levelBackgrounds->Children()) background->SetActive(background->name == chapter);
  powerButtons->SetActive(level->number == 0 || level->number >= int(TutorialLevel::BackPower));
  UpdateScaleAndPosition();
}

// Centres the level on the board, wherever its file puts the tiles.
void LevelView::CalculatePositionsOffset() {
  // minmax needs at least one element; without tiles, the middle keeps its value.
  if (level->allTiles.empty()) return;
  auto [left, right] = std::ranges::minmax(level->allTiles, {}, &Tile::X);
  auto [bottom, top] = std::ranges::minmax(level->allTiles, {}, &Tile::Y);
  // Averaging the outermost corners is enough: with X from 2 to 8 the middle is 5, and a tile at 5
  // gets the local x 0.
  middle = Vec2{float(left->X() + right->X()), float(bottom->Y() + top->Y())} / 2;
}

void LevelView::ClearLevel() {
  StopRoutines();
  Level::OnFinished.Remove(finishListener);
  OnPlay.RemoveAdded();
  level = nullptr;
  whitelistedTiles.clear();
  // Stopped coroutines never reach their own decrements, so both counts are reset here.
  inputBlockedCounter = runningCoroutinesCount = 0;
  DeleteAllTileViews();
  powerButtons->SetActive(false);
  OnClear();
}

void LevelView::UpdateScaleAndPosition() {
  // With a canvas scale of 0.01 and 100 canvas units per tile, the board's scale is 1.
  float scaleRatio = uiCanvasGameObject->LocalScale().x * canvasPixelsPerUnit;
  if (Object().LocalScale().x != scaleRatio) Object().SetLocalScale({scaleRatio, scaleRatio, 1});
  if (Object().Position() != uiPositionGameObject->Position()) Object().SetPosition(uiPositionGameObject->Position());
}

Routine LevelView::AddTileViewsCo(Arrival arrival) {
  for (Tile* tile : level->allTiles) {
    TileView& view = tileSetView->InstantiateTileView(tile->iconNumber, *contentChild);
    view.Initialize(*this, *tile);
    if (arrival == Arrival::AtOnce) {
      tile->TriggerUpdated();
      continue;
    }
    view.performUpdate = false;
    view.Object().SetActive(false);
  }
  if (arrival == Arrival::AtOnce) co_return;
  co_await NextFrame();

  // Half the canvas plus half the board, in tile widths, so that a whole layer starts beyond the
  // edge.
  Vec2 offScreen = (PlaceOf(*uiCanvasGameObject).Size() / canvasPixelsPerUnit + Vec2{Level::WIDTH, Level::HEIGHT}) / 2;
  for (const auto& layer : level->layers) {
    layerFlyInAudioClip.Play();
    // The sides repeat after four layers: layer 5 gives 5 % 4 = 1 and comes from the right.
    for (Tile* tile : layer->allTiles) FlyIn(*tile, offScreen * SIDES[layer->index % SIDES.size()]);
    co_await Seconds(SECONDS_BETWEEN_LAYERS);
  }
}

void LevelView::FlyIn(Tile& tile, Vec2 from) {
  Ref<TileView> view = FindTileView(tile);
  SceneObject& object = view->Object();
  Vec3 target = object.LocalPosition();
  object.SetLocalPosition(target + from);
  object.SetActive(true);
  BrenvikTween::Muovi(object, target, FLY_IN_SECONDS)
      ->SetLocalCoordinate()
      ->SetCurvaAnimazione(Look::Out())
      ->SetOnComplete([view, &tile] {
        view->performUpdate = true;
        tile.TriggerUpdated();
      });
}

Routine LevelView::PlayCo() {
  if (level->state == Level::State::Running) {
    Log::Warning("LevelView: level already running!");
    co_return;
  }
  co_await NextFrame();
  // Set before OnPlay, so that listeners already find the level running.
  level->state = Level::State::Running;
  OnPlay();
}

void LevelView::Continue() {
  level->Continue();
  // Drops all blocks at once, so whoever still holds one must not call UnblockInput afterwards.
  inputBlockedCounter = 0;
}

void LevelView::DeleteAllTileViews() { GameObjectUtil::DeleteAllChildren(*contentChild); }

void LevelView::UnblockInput() {
  if (--inputBlockedCounter < 0) throw std::logic_error("UnblockInput called without BlockInput first!");
}

// A full tray blocks input without touching the counter.
bool LevelView::IsInputBlocked() const { return !level || inputBlockedCounter > 0 || level->stack.IsFull(); }

Routine LevelView::FinishableCo(Routine routine) {
  ++runningCoroutinesCount;
  Routine guarded = CoroutineUtil::Try(std::move(routine));
  co_await std::move(guarded);
  // If two flights overlap, the first to end leaves the count at 1, and only the second checks the
  // level.
  if (--runningCoroutinesCount == 0) level->CheckFinished();
}

TileView* LevelView::FindTileView(const Tile& tile) const {
  SceneObject* object = contentChild->Find(tile.name);
  return object ? object->Get<TileView>() : nullptr;
}

Vec3 LevelView::CalculateTileViewPosition(int x, int y, int layerIndex) const {
  // Layers are 1 apart and x - y shifts a tile by 0.05 per cell: layer 0 at (4, 2) gets -1.1,
  // layer 1 at (2, 4) gets -1.9. The layers stay in order as long as x - y differs by less than 20
  // between tiles.
  return {(Vec2{float(x), float(y)} - middle) / Level::TILE_SIZE, -float(layerIndex + 1) - 0.05f * float(x - y)};
}

Vec2 LevelView::GetLevelPositionFromScreenPosition(Vec2 pixel) const {
  Vec2 onBoard = contentChild->ToLocal(Camera::Main()->PixelToWorld(pixel)).XY();
  // The position of a tile is its lower left corner, one cell from its centre.
  return onBoard * Level::TILE_SIZE + middle + Vec2{1, 1};
}

}  // namespace TapMatch
