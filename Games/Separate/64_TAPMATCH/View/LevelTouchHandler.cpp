#include "Games/Separate/64_TAPMATCH/View/LevelTouchHandler.h"

#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"
#include "foundation/Log.h"

namespace TapMatch {
namespace {

// How far beside a tile a finger may land, in fine cells.
constexpr float ALLOWED_ERROR = 0.6f;
// Two quick taps that are closer together than this, in fine cells, are a double tap. Taps on two tiles are farther
// apart, as they are aimed at the centres.
constexpr float DOUBLE_TAP_REACH = 0.5f;

float DistanceOutside(float place, int tileStart) {
  return std::max({0.f, float(tileStart) - place, place - float(tileStart + Level::TILE_SIZE)});
}

}  // namespace

void LevelTouchHandler::OnFrame() {
  if (levelView->IsInputBlocked()) {
    while (!touches.empty()) OnCancelled(touches.begin()->first);
    return;
  }
  for (const Touch& touch : Input::Get().Touches()) {
    if (touch.phase == TouchPhase::Began) OnStart(touch.finger, touch.position);
    if (touch.phase == TouchPhase::Ended) OnReleased(touch.finger, touch.position);
    if (touch.phase == TouchPhase::Cancelled) OnCancelled(touch.finger);
  }
}

void LevelTouchHandler::OnStart(int finger, Vec2 pixel) {
  if (touches.contains(finger)) {
    Log::Warning("touch already exists for fingerId " + std::to_string(finger) + " cancelling");
    OnCancelled(finger);
  }
  // The second half of a double tap was meant for the tile that is gone, not for the one below.
  if (lastTap.IsDoubledAt(levelView->GetLevelPositionFromScreenPosition(pixel), DOUBLE_TAP_REACH)) return;
  Tile* tile = FindClosestAccessibleTile(pixel);
  const std::vector<Tile*>& allowed = levelView->whitelistedTiles;
  if (!tile || (!allowed.empty() && std::ranges::count(allowed, tile) == 0)) return;

  std::erase_if(touches, [&](const auto& other) { return other.second == tile; });
  touches[finger] = tile;
  Input::Get().Hold(finger);
  levelView->FindTileView(*tile)->Play(TILE_ACTIVE);
  levelView->PlaySelectedSound();
}

void LevelTouchHandler::OnReleased(int finger, Vec2 pixel) {
  if (!touches.contains(finger)) return;
  Tile* tile = touches[finger];
  if (FindClosestAccessibleTile(pixel) != tile) return OnCancelled(finger);
  if (levelView->level->stack.IsFull()) {
    Log::Info("LevelStack is full - ignoreing click");
    return OnCancelled(finger);
  }
  touches.erase(finger);
  lastTap.Set(levelView->GetLevelPositionFromScreenPosition(pixel));
  stackController->PerformStacked(*tile, LevelStackController::Sender::Player);
}

void LevelTouchHandler::OnCancelled(int finger) {
  auto touch = touches.extract(finger);
  if (!touch) return;
  if (TileView* view = levelView->FindTileView(*touch.mapped())) view->Play(TILE_INACTIVE);
}

Tile* LevelTouchHandler::FindClosestAccessibleTile(Vec2 pixel) const {
  const std::vector<Tile*>& tiles = levelView->level->accessibleTiles;
  if (tiles.empty() || !EventSystem::Get().ObjectsUnder(pixel).empty()) return nullptr;
  Vec2 place = levelView->GetLevelPositionFromScreenPosition(pixel);
  auto distance = [&](const Tile* tile) {
    return DistanceOutside(place.x, tile->X()) + DistanceOutside(place.y, tile->Y());
  };
  Tile* closest = std::ranges::min(tiles, {}, distance);
  return distance(closest) < ALLOWED_ERROR ? closest : nullptr;
}

}  // namespace TapMatch
