/*
 * Carries out three powers, each within coroutines that LevelView counts, so the level isn't
 * checked for its end while they run. Taking back and completing change the stack first and
 * animate afterwards, while reshuffling fades the board out before dealing. The back power counts
 * its tiles in flight in returningCount; completing refuses to act and reshuffling waits until
 * that count is zero.
 */
#include "Games/Separate/64_TAPMATCH/View/PowerControllers.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "Games/Separate/64_TAPMATCH/Power.h"
#include "foundation/Log.h"
#include "toolkit/look/Motion.h"

namespace TapMatch {
namespace {

constexpr float SECONDS_BEFORE_CONTINUING = 0.5f;
// How long the board takes to fade out before a new deal.
constexpr float FADE_SECONDS = 0.15f;
// In front of all layers.
constexpr float RETURN_DEPTH = -12;

// If no new deal can be found, the old one stays.
void Reshuffle(Level& level) {
  std::vector<int> icons;
  for (const Tile* tile : level.allTiles) icons.push_back(tile->iconNumber);
  try {
    level.levelInitializer->Reshuffle();
  } catch (...) {
    Log::CurrentException();
    // Icons are put back by position, which relies on allTiles keeping its order.
    for (int i = 0; Tile * tile : level.allTiles) tile->iconNumber = icons[i++];
  }
}

}  // namespace

bool BackPowerController::PerformBack() {
  std::optional<LevelStack::Entry> entry = levelView->level->stack.RemoveLastEntry();
  if (!entry) return false;
  sound.Play();
  // The entry is already gone, so the remaining tiles close up while the removed one flies.
  stackController->UpdateTilePositions();
  levelView->StartFinishableCoroutine(ReturnCo(*entry));
  return true;
}

Routine BackPowerController::ReturnCo(LevelStack::Entry entry) {
  Tile& tile = *entry.tile;
  tile.stacking = true;
  ++returningCount;
  Ref<TileView> view = stackController->stackView->GetTileView(tile);
  SceneObject& object = view->Object();
  view->TakeOff();
  object.SetParent(levelView->contentChild.Get());

  // Read after the change of parent, so that both ends are in the board's local coordinates. A
  // distance of 8 takes 0.28 s.
  Vec2 from = object.LocalPosition().XY();
  Vec2 to = levelView->CalculateTileViewPosition(tile.X(), tile.Y(), entry.originalLayerIndex).XY();
  float duration = (to - from).Length() * LevelStackController::DISTANCE_DURATION_FACTOR;
  object.SetLocalPosition({from, RETURN_DEPTH});
  BrenvikTween::Muovi(object, Vec3{to, RETURN_DEPTH}, duration)
      ->SetLocalCoordinate()
      ->SetCurvaAnimazione(Look::InOut());
  co_await Seconds(duration);

  BrenvikTween::Cancella(&object);
  // Nothing is awaited from here on, so no other coroutine sees the count at zero before the tile
  // is back on its layer.
  --returningCount;
  tile.stacking = false;
  tile.PutBack(entry.originalLayerIndex);
  view->performUpdate = true;
  view->UpdatePosition();
  tile.TriggerUpdated();
}

bool CompletePowerController::PerformComplete() {
  if (back->IsReturning()) return false;
  std::vector<Tile*> tiles = TilesToComplete(*levelView->level);
  if (tiles.empty()) return false;
  sound.Play();
  for (Tile* tile : tiles) stackController->PerformStacked(*tile, LevelStackController::Sender::Power);
  return true;
}

Routine CompletePowerController::ContinueCo() {
  levelView->BlockInput();
  co_await Seconds(SECONDS_BEFORE_CONTINUING);
  PerformComplete();
  // This also lifts the block taken above, so no UnblockInput follows.
  levelView->Continue();
}

Routine ReshufflePowerController::ReshuffleCo() {
  levelView->BlockInput();
  // DeleteAllTileViews would otherwise destroy a returning view in mid-flight, as ReturnCo has
  // already moved it under contentChild.
  co_await Until([&] { return !back->IsReturning(); });
  sound.Play();
  co_await GameObjectUtil::CrossFadeAlphaCo(levelView->contentChild, 1, 0, FADE_SECONDS);
  // A view is instantiated for one icon number, so new icons need new views.
  levelView->DeleteAllTileViews();
  Reshuffle(*levelView->level);
  co_await levelView->AddTileViewsCo();
  levelView->UnblockInput();
}

}  // namespace TapMatch
