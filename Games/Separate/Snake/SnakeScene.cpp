/*
 * Assembles the game's scene in code. Build puts a SnakeGame on the root, gives it the settings of
 * the three difficulties, and fills its references with the objects that it creates here. The
 * helpers before it create the snake, an effect and the paused sign, and return what Build then
 * stores in the game. The segment, the food and the effects go under a separate object for
 * templates, while head and tail belong to the snake itself. Sizes on the field are in cells,
 * those on the sign in units of its canvas.
 */
#include "Games/Separate/Snake/Game.h"

#include "Games/Separate/Snake/SnakeGame.h"
#include "Games/Separate/Snake/SnakeTexts.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Snake2 {
namespace {

// 11 x 15 cells, without those added by the difficulty.
constexpr Vec2Int REACH{5, 7};
// Shows 2 * 6.1 = 12.2 cells across for an arena of 11, which leaves 0.6 on each side, enough for
// the 0.45 of WALL. If the arena gets wider, cameraSize must grow too, or the walls leave the
// picture.
constexpr SnakeGame::Settings EASY{
    .movesPerSecond = 4, .avoidFoodOnEdgesProb = 1, .numFood = 2, .cameraSize = 6.1f, .sizeIncreasePerEat = 1};
constexpr SnakeGame::Settings MEDIUM{.movesPerSecond = 6,
                                     .nSquaresAdjX = 1,
                                     .nSquaresAdjY = 1,
                                     .avoidFoodOnEdgesProb = 0.7f,
                                     .numFood = 2,
                                     .cameraSize = 7.15f};
// Keeps the defaults for the rest: one piece of food, which may lie on the edge, and two segments
// per meal. The arena has 2 * (5 + 2) + 1 = 15 by 2 * (7 + 3) + 1 = 21 cells.
constexpr SnakeGame::Settings HARD{.movesPerSecond = 8.5f, .nSquaresAdjX = 2, .nSquaresAdjY = 3, .cameraSize = 8.2f};

// On wider screens the arena doesn't get any larger, as it would reach the bar.
constexpr float WIDEST_ASPECT = 0.61f;
// In cells. Centres the arena in the area below the bar.
constexpr float CAMERA_Y = 1.1f;
constexpr float PIECE = 1.6f, FOOD = 1.2f, NECK = 0.3f;
// The scale of the cardboard below the cells, which makes it as thick as for other boards; and how far its picture,
// which includes the shadow, extends beyond the cells.
constexpr float SHEET_SCALE = 1.75f;
constexpr Borders WALL{.left = 0.45f, .top = 0.34f, .right = 0.45f, .bottom = 0.62f};
// Effects are below the snake, as players must be able to see its head.
enum Order { WALLS = -1, FOOD_ORDER = 1, EFFECTS, HEAD = 500, SIGN };

Snake& AddSnake(SceneObject& root, SceneObject& templates) {
  SceneObject& object = root.AddChild("Snake");
  auto& snake = object.Add<Snake>();
  snake.baseSnakeSortingOrderValue = HEAD - 1;
  snake.smootheningAmount = 1;
  SpriteStyle piece{.size = {PIECE, PIECE}, .order = HEAD};
  snake.head = AddSprite(object, "Head", "art/snake/head", piece).Object();
  snake.tail = AddSprite(object, "Tail", "art/snake/tail", piece);
  snake.segmentTemplate = AddSprite(templates, "Segment", "art/snake/segment", piece);
  // A child of the head, so that it moves and turns with it. Its order is one lower, which puts it
  // under the head.
  AddSprite(*snake.head, "Neck", "art/snake/segment", {.size = {PIECE, PIECE}, .order = HEAD - 1, .place = {0, -NECK}});
  return snake;
}

Particles& AddEffect(SceneObject& templates, const char* name, const ParticleStyle& style, float scale) {
  Particles& effect = AddParticles(templates, name, style, EFFECTS);
  effect.Object().SetLocalScale(scale);
  return effect;
}

RectPlace& AddPausedSign(SceneObject& root, SnakeGame& game) {
  Canvas& canvas = AddCanvas(root, "Paused");
  canvas.order = SIGN;
  SceneObject& card = AddImage(canvas.Object(), "Card", At(CENTER, {}, {420, 260}), "kit/card", Look::CARD).Object();
  AddLabel(card, "Title", Across(1, -62, 64), SnakeTexts::PAUSED.GetStringaTradotta(), Look::TITLE);
  // Calls the same toggle as a tap on pause. This resumes the game, as the card belongs to the
  // paused state.
  AddPaperButton(card, "GoOn", At(BOTTOM, {0, 88}, {348, 104}), SnakeTexts::GO_ON.GetStringaTradotta(), Look::PRIMARY,
                 "play")
      .callback.onTap.Bind(&game, &SnakeGame::OnPauseButtonClicked);
  // A game doesn't begin paused, so the card is hidden at first.
  card.SetActive(false);
  return *card.Get<RectPlace>();
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<SnakeGame>();
  game.easySettings = EASY;
  game.mediumSettings = MEDIUM;
  game.hardSettings = HARD;
  game.nSquaresAdjX = REACH.x;
  game.nSquaresAdjY = REACH.y;

  SceneObject& camera = AddGameCamera(root, 2 * EASY.cameraSize, WIDEST_ASPECT).Object();
  // Moving the camera up shifts the arena down on the screen. The offset is added to the position,
  // so the other axes keep what AddGameCamera chose.
  camera.SetLocalPosition(camera.LocalPosition() + Vec3{0, CAMERA_Y});
  game.camera = camera.Get<GameScaler>();
  game.swipeDetector = root.Add<SwipeDetector>();
  // Lets one finger steer through several turns without being lifted.
  game.swipeDetector->requireFingerUpBetweenSwipes = false;

  game.walls = AddSprite(root, "Walls", "art/chess/frame", {.order = WALLS});
  game.walls->Object().SetLocalScale(SHEET_SCALE);
  game.wallThickness = WALL;
  // Gets no cells here, as their number depends on the difficulty.
  game.gridArea = root.AddChild("Cells");
  game.lightCell = FindPicture("art/snake/field-light");
  game.darkCell = FindPicture("art/snake/field-dark");

  SceneObject& templates = AddTemplates(root);
  game.snake = AddSnake(root, templates);
  game.food = AddSprite(templates, "Food", "art/snake/food-apple", {.size = {FOOD, FOOD}, .order = FOOD_ORDER});
  for (std::string fruit : {"apple", "pear", "plum"})
    game.foodPictures.push_back(FindPicture("art/snake/food-" + fruit));
  game.eatEffect = AddEffect(templates, "Crumbs", Effects::Pop(), 1.5f);
  game.crashEffect = AddEffect(templates, "Stars", Effects::Sparkle(), 2);
  game.pausedSign = AddPausedSign(root, game);

  game.eatSound = FindClip("Snake/sounds/eat");
  game.dieSound = FindClip("Snake/sounds/crash");
  game.turnSound = FindClip("Snake/sounds/turn");
}

}  // namespace Snake2
