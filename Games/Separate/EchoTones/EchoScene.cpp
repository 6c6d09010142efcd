/*
 * Builds the game's objects under the root: the game component, its tone generators, a heading and
 * three sets of tiles, one for each settings object. The game component is created first, because
 * the later steps store their objects in its fields and bind the tiles' buttons to it. Each button
 * passes on its tile's number, which is also the tile's index in the settings.
 */
#include "Games/Separate/EchoTones/EchoScene.h"
#include "Games/Separate/EchoTones/Game.h"

#include "Games/Separate/EchoTones/EchoGame.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace EchoTones {
namespace {

// In canvas units. The tiles and the heading are placed relative to the centre of the area below the frame's bar.
constexpr float BAR = 120;
constexpr float TILE = 310, TILE_SPACING = 330, TILES_Y = -40;
// With three rows, the tiles reach up to -40 + 330 + 155 = 445. The heading is 64 high, so its
// lower edge at 453 just clears them.
constexpr float HEADING_Y = 485;
constexpr int EASY_TILES = 4, MEDIUM_TILES = 6, HARD_TILES = 6;

Tile& AddTile(SceneObject& layout, EchoGame& game, int n, int count) {
  SceneObject& object = AddElement(layout, "Tile" + std::to_string(n + 1),
                                   At(CENTER, PlaceOfTile(n, count) * TILE_SPACING, {TILE, TILE}));
  auto& tile = object.Add<Tile>();
  tile.color = TILE_COLORS.at(n);
  tile.image = AddImage(object, "Pad", Filling(), "art/echo-tones/pad", tile.color);
  tile.restPicture = tile.image->picture;
  tile.litPicture = FindPicture("art/echo-tones/pad-pressed");
  auto& button = object.Add<BButton>();
  button.callback.onPress.Bind(&game, &EchoGame::ButtonPressed, n);
  button.callback.onRelease.Bind(&game, &EchoGame::ButtonReleased, n);
  return tile;
}

void AddLayout(SceneObject& area, EchoGame& game, EchoGame::Settings& settings, int count) {
  settings.layout = AddElement(area, "Tiles", At(CENTER, {0, TILES_Y}, {}));
  for (int n = 0; n < count; ++n) settings.tiles.emplace_back(AddTile(*settings.layout, game, n, count));
  // The layouts share one place, so each starts hidden.
  settings.layout->SetActive(false);
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<EchoGame>();
  game.oscillators = root.AddChild("Tones").Add<AudioGenerators>();
  SceneObject& area = AddElement(AddSafeArea(AddCanvas(root, "Canvas").Object()), "Middle", Filling({.top = BAR}));
  game.scoreTextHeading = AddLabel(area, "Heading", At(CENTER, {0, HEADING_Y}, {600, 64}), "", Look::FIGURE);
  AddLayout(area, game, game.easySettings, EASY_TILES);
  AddLayout(area, game, game.mediumSettings, MEDIUM_TILES);
  AddLayout(area, game, game.hardSettings, HARD_TILES);
}

}  // namespace EchoTones
