/*
 * Paints the backdrop behind a game and recolours it as the turn passes between players.
 * AddGameGround builds the layers once: a full-screen colour, a paper sheet inside the safe area
 * and two translucent hills. Show then picks which of them are visible for a given game, and
 * ShowTurn fades the back colour, relying on the flag that Show has set.
 */
#include "shell/gameview/GameGround.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace {

constexpr float BAR = 98;
constexpr float TURN_SECONDS = 0.3f;
// Distances from the top, relative to the height.
constexpr float NEAR_HILL = 0.79f, FAR_HILL = 0.62f;

}  // namespace

void GameGround::Show(const GameInfo& gameInfo) {
  showsTurns = gameInfo.ground == GroundKind::Turns;
  // A turn fade still running from the previous match would otherwise overwrite the colour set
  // next.
  BrenvikTween::Cancella(&back->Object());
  back->color = showsTurns ? Look::RED.ground : gameInfo.gameColor;
  sheet->Object().SetActive(!showsTurns);
  sheet->color = gameInfo.ground == GroundKind::CardTable ? Look::StrongTint(gameInfo.gameColor) : Look::PAPER;
  hills->SetActive(gameInfo.ground != GroundKind::Paper);
}

void GameGround::ShowTurn(Player player) {
  // Without this, a turn change would recolour the strip above the sheet in games that keep their
  // own colour there.
  if (!showsTurns) return;
  Color ground = player == Player::RED ? Look::RED.ground : Look::BLUE.ground;
  BrenvikTween::Colore(static_cast<Drawable&>(*back), ground, TURN_SECONDS)
      ->SetCurvaAnimazione(Look::Out())
      ->SetCancellaTweenSimili();
}

GameGround& AddGameGround(SceneObject& parent) {
  Canvas& canvas = AddCanvas(parent, "Ground");
  canvas.sortingLayer = SortingLayer::Below;
  canvas.catchesTouches = false;
  SceneObject& object = canvas.Object();
  auto& ground = object.Add<GameGround>();
  ground.back = AddBox(object, "Back", Filling(), Look::PAPER);
  SceneObject& safe = AddSafeArea(object);
  // Extends below the safe area, beyond the bottom of the screen.
  ground.sheet = AddSheet(safe, "Sheet", Filling({.top = BAR, .bottom = -200}), Look::PAPER);

  ground.hills = AddElement(object, "Hills", Filling());
  auto addHill = [&](float top, float darkness, bool isMirrored) {
    // Anchors count from the bottom, so the distance from the top is inverted: 0.62 makes a hill
    // fill the lowest 0.38 of the height.
    Placement placement{.anchorMin = {0, 0}, .anchorMax = {1, 1 - top}};
    Image& hill = AddImage(*ground.hills, "Hill", placement, "kit/sheet", Hex(0x000000, darkness));
    hill.flip.x = isMirrored;
  };
  addHill(FAR_HILL, 0.05f, false);
  addHill(NEAR_HILL, 0.04f, true);
  return ground;
}
