#include "Games/Separate/Minesweeper/Game.h"

#include "BrenvikFramework/input/BTouchable.h"
#include "Games/Separate/Minesweeper/Minesweeper.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Minesweeper {
namespace {

// In world units. The board's position and scale depend on the difficulty; the second value is the width of a square at
// scale 1.
constexpr float SEEN_WIDTH = 5.2f;
constexpr float UNSCALED_SQUARE = 0.0073f;
constexpr float CARD_MARGIN = 0.07f, CARD_SCALE = 0.6f;
// Leaves room for the longest hint between the frame's buttons and the board.
constexpr float TOP_OF_BOARD = 2.26f, COUNTER_Y = 2.8f;
// Wider screens show more at the sides.
constexpr float WIDEST_ASPECT = 0.5625f;
constexpr Vec2 LARGEST_BOARD{10, 15};
// How far a finger may move when digging or flagging, relative to the screen.
constexpr float FINGER_WOBBLE = 0.05f;

constexpr Color COVER = Hex(0x8FD284), SOIL = Hex(0xDCC9A3);
enum Order { CARD_ORDER, GROUND_ORDER, COVERS, PUFFS, SIGNS, EFFECTS };

template <class Layer>
Layer& AddLayer(SceneObject& parent, const char* name, Order order) {
  auto& layer = parent.AddChild(name).Add<Layer>();
  layer.order = order;
  return layer;
}

Board& AddBoard(SceneObject& root, Minesweeper& game) {
  SceneObject& grid = root.AddChild("Grid");
  grid.SetLocalScale(UNSCALED_SQUARE);
  SceneObject& object = grid.AddChild("Board");
  auto& board = object.Add<Board>();
  board.tilemap = object.Add<Tilemap>();
  board.tilemap->order = GROUND_ORDER;
  board.covers = AddLayer<Tilemap>(object, "Covers", COVERS);
  board.signs = AddLayer<Tilemap>(object, "Signs", SIGNS);
  board.numbers = AddLayer<Numbers>(object, "Numbers", SIGNS);
  board.card = AddSprite(root, "Card", "kit/card", {.color = Look::CARD, .order = CARD_ORDER});
  board.card->picture = board.card->picture.Scaled(CARD_SCALE);
  board.cardMargin = CARD_MARGIN;
  board.tileEmpty = {FindPicture("art/mines/open-a"), FindPicture("art/mines/open-b")};
  board.tileUnknown = {FindPicture("art/mines/covered-a"), FindPicture("art/mines/covered-b")};
  board.tileFlag = FindPicture("art/mines/flag");
  board.tileMine = FindPicture("art/mines/mine");
  board.tileExploded = FindPicture("art/mines/mine-exploded");

  object.Add<Collider2D>(Shape2D::Box(LARGEST_BOARD, LARGEST_BOARD / 2)).isTrigger = true;
  auto& touchable = object.Add<BTouchable>();
  // Every press that is not a long press is a tap.
  touchable.tapTimeThreshold = touchable.longPressTimeThreshold;
  touchable.dragDistanceThreshold = FINGER_WOBBLE;
  touchable.touchEvents.onTap.Bind(&game, &Minesweeper::OnTap);
  touchable.touchEvents.onLongPress.Bind(&game, &Minesweeper::OnLongTap);
  return board;
}

// Adds the number of mines without a flag.
WorldText& AddCounter(SceneObject& root) {
  SceneObject& counter = root.AddChild("MinesRemaining");
  counter.SetLocalPosition({0, COUNTER_Y, 0});
  AddSprite(counter, "Picture", "art/mines/flag", {.size = {0.6f, 0.6f}, .place = {-0.26f, 0}});
  SceneObject& number = counter.AddChild("Number");
  number.SetLocalPosition({0.46f, 0, 0});
  auto& text = number.Add<WorldText>("", Look::Left(Look::FIGURE));
  text.size = {0.8f, 0.6f};
  return text;
}

void AddEffects(SceneObject& root, Minesweeper& game) {
  SceneObject& templates = AddTemplates(root);
  ParticleStyle scraps = Effects::Pop(COVER);
  scraps.burst = 5;
  scraps.size = {0.08f, 0.18f};
  game.digEffect = AddParticles(templates, "Dig", scraps, EFFECTS);
  // The flag appears out of this cloud.
  game.setFlagEffect = AddParticles(templates, "SetFlag", Effects::Puff(), PUFFS);
  ParticleStyle bang = Effects::Pop(Look::PRIMARY);
  bang.colors = {Look::PRIMARY, Look::RED.piece, SOIL};
  bang.burst = 22;
  game.explodeEffect = AddParticles(templates, "Explode", bang, EFFECTS);
  game.hintEffect = AddParticles(templates, "Hint", Effects::Sparkle(), EFFECTS);
}

void AddButtons(SceneObject& root, Minesweeper& game) {
  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  BButton& shovel = AddRoundButton(area, "Dig", At(BOTTOM, {-150, 84}, {92, 92}), "shovel");
  shovel.callback.onTap.Bind(&game, &Minesweeper::OnShovelTapped);
  game.shovelButton = shovel.Object().Get<PaperButton>();
  BButton& flag = AddRoundButton(area, "Flag", At(BOTTOM, {0, 84}, {92, 92}), "flag");
  flag.callback.onTap.Bind(&game, &Minesweeper::OnFlagTapped);
  game.flagButton = flag.Object().Get<PaperButton>();
  game.flagButtonColorWhenFlagging = game.shovelButtonColorWhenNotFlagging = Look::PRIMARY;
  game.hintButton = AddPowerButton(area, "Hint", At(BOTTOM, {150, 84}, {92, 92}), "hint");
  game.hintButton->button->callback.onTap.Bind(&game, &Minesweeper::OnHintClick);
}

}  // namespace

void Build(SceneObject& root) {
  AddGameCamera(root, SEEN_WIDTH, WIDEST_ASPECT);

  auto& game = root.Add<Minesweeper>();
  game.hintsHoldTheGame = true;
  game.board = AddBoard(root, game);
  game.minesRemainingText = AddCounter(root);
  // Hints are shown above the board, as they may refer to any square.
  game.toastsAbove = root.AddChild("AboveBoard");
  game.toastsAbove->SetLocalPosition({0, TOP_OF_BOARD, 0});
  AddEffects(root, game);
  AddButtons(root, game);
  game.flagSound = FindClip("Minesweeper/sounds/flag");
  game.clearSound = FindClip("Minesweeper/sounds/clear");
  game.numberSound = FindClip("Minesweeper/sounds/number");
  game.mineSound = FindClip("Minesweeper/sounds/mine");
  game.winSound = FindClip("Minesweeper/sounds/win");
}

}  // namespace Minesweeper
