/*
 * Takes tiles into the tray in two steps. PerformStacked first changes the level's data, then
 * starts one coroutine per tile that flies its view over. The coroutine of the tile that completes
 * a triple also waits for the others to land, lets all of them vanish and closes the gap. Flights
 * overlap, so they share two things: the order of the stack's entries, from which places are
 * computed afresh, and Tile::stacking, which marks views that FlyCo is steering.
 */
#include "Games/Separate/64_TAPMATCH/View/LevelStackController.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "foundation/Waiting.h"
#include "toolkit/look/Motion.h"

namespace TapMatch {
namespace {

// Ten tile widths' worth of time, 0.35 s, whatever the real distance, so that tiles sent by one
// power land together.
constexpr float POWER_FLIGHT_SECONDS = LevelStackController::DISTANCE_DURATION_FACTOR * 10;
constexpr float EFFECT_SECONDS = 2;
// In front of all layers.
constexpr Vec3 LIFT{0, 0, -10};

}  // namespace

TileView* LevelStackView::GetTileView(const Tile& tile) const {
  SceneObject* object = itemHolderChild->Find(tile.name);
  return object ? object->Get<TileView>() : nullptr;
}

void LevelStackController::PerformStacked(Tile& stackedTile, Sender sender) {
  auto whenFull = sender == Sender::Power ? LevelStack::WhenFull::Accept : LevelStack::WhenFull::Refuse;
  std::vector<Tile*> solved = levelView->level->MoveToStack(stackedTile, whenFull);
  if (levelView->level->IsWon()) LastTileTaken();
  levelView->StartFinishableCoroutine(StackCo(&stackedTile, sender, std::move(solved)));
}

void LevelStackController::UpdateTilePositions() {
  // Tiles in flight are skipped because FlyCo steers them, but they still advance the index, which
  // keeps their places free.
  for (int index = 0; const LevelStack::Entry& entry : Stack().entries) {
    Vec3 position = PlaceInTray(index++);
    if (!entry.tile->stacking) stackView->GetTileView(*entry.tile)->MoveToSlotPosition(position);
  }
}

Vec3 LevelStackController::PlaceInTray(int index) const {
  constexpr int LAST_SLOT = LevelStack::SIZE - 1;
  // Up to SIZE entries, each index falls exactly on its slot. With SIZE + 1 entries the divisor
  // grows from SIZE - 1 to SIZE, so the gaps shrink and the last tile still lies on the last slot.
  int last = std::max(int(Stack().entries.size()) - 1, LAST_SLOT);
  return Lerp(stackView->GetSlotPosition(0), stackView->GetSlotPosition(LAST_SLOT), float(index) / float(last));
}

Routine LevelStackController::StackCo(Tile* tile, Sender sender, std::vector<Tile*> solved) {
  // Must come before FlyCo, which moves the view away from the board, where FindTileView looks for
  // it.
  if (!solved.empty() && sender == Sender::Player) {
    ShowEffect(*tilesSolvedAnimationPrefab, levelView->FindTileView(*tile)->Object().Position());
  }
  co_await FlyCo(tile, sender);
  if (solved.empty()) co_return;

  // A tile that was tapped earlier may arrive later, if it has farther to go.
  co_await Until([&] { return std::ranges::none_of(solved, &Tile::stacking); });
  solveTileAudioClip.Play();
  ParallelCoroutine solving;
  // These need no count of their own, since StackCo is itself counted until they have ended.
  for (Tile* each : solved) solving.Add(levelView->Start(SolveCo(each)));
  co_await solving.WaitForAll();
  TilesSolved();
  UpdateTilePositions();
}

Routine LevelStackController::FlyCo(Tile* tile, Sender sender) {
  tile->stacking = true;
  Ref<TileView> view = levelView->FindTileView(*tile);
  SceneObject& object = view->Object();
  view->TakeOff();
  view->Play(TILE_FLY);
  object.SetLocalPosition(object.LocalPosition() + LIFT);
  object.SetParent(stackView->itemHolderChild.Get());
  // The tile is already an entry of the stack, so the landed ones make room for it now.
  UpdateTilePositions();

  auto slotPosition = [&] { return PlaceInTray(Stack().IndexOf(*tile)); };
  float distance = (slotPosition() - object.Position()).XY().Length();
  float duration = sender == Sender::Power ? POWER_FLIGHT_SECONDS : distance * DISTANCE_DURATION_FACTOR;
  double end = Clock::Get().Time() + duration;
  BrenvikTween::MuoviY(object, slotPosition().y, duration)->SetCurvaAnimazione(Look::InOut());

  // The tile aims again whenever others come or go and its place in the tray moves. If this happens late, the tile
  // slides the rest of the way.
  std::optional<float> aimedAt;
  TweenPtr sideways;
  while (Clock::Get().Time() < end) {
    // An empty aimedAt differs from every x, so the first pass always starts a tween.
    if (float x = slotPosition().x; std::exchange(aimedAt, x) != x) {
      if (sideways) BrenvikTween::Cancella(sideways);
      float shortest = std::abs(x - object.Position().x) * DISTANCE_DURATION_FACTOR;
      // With 0.05 s left and 4 units to go, the tween gets 0.14 s instead of rushing, and is cut
      // off when the flight ends.
      sideways = BrenvikTween::MuoviX(object, x, std::max(float(end - Clock::Get().Time()), shortest));
    }
    co_await NextFrame();
  }

  BrenvikTween::Cancella(&object);
  // Height and depth snap to the slot, but x stays where the tile got to. UpdateTilePositions
  // moves it on, which only works once stacking is false.
  object.SetPosition({object.Position().x, slotPosition().y, slotPosition().z});
  tile->stacking = false;
  UpdateTilePositions();
}

Routine LevelStackController::SolveCo(Tile* tile) {
  Ref<TileView> view = stackView->GetTileView(*tile);
  Routine vanishing = AnimatorUtil::PlayUntilFinishedCo(view->animator, BASE_LAYER, TILE_SOLVE);
  co_await std::move(vanishing);
  ShowEffect(*tileVanishPrefab, view->Object().Position());
  // Nothing is awaited between destroying the view and removing the entry, so UpdateTilePositions
  // never meets an entry without a view.
  view->Object().Destroy();
  Stack().Remove(*tile);
}

void LevelStackController::ShowEffect(const SceneObject& effect, Vec3 position) const {
  InstantiateAt(effect, position, &levelView->Object()).DestroyAfter(EFFECT_SECONDS);
}

}  // namespace TapMatch
