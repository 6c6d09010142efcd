#include "Games/Separate/Pool/Game.h"

#include "Games/Separate/Pool/ControllerPool.h"
#include "engine/core/Layers.h"
#include "engine/draw/WorldText.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/SceneBuilding.h"

namespace EightBall {
namespace {

// Lengths are in units of the table's picture, and positions start at its upper left corner. UNIT is the number of
// these units in a world unit.
constexpr float UNIT = 33.7f;
constexpr Vec2 TABLE{660, 1210}, MIDDLE{330, 600};
constexpr Vec2 BLACK_SPOT{330, 350}, WHITE_SPOT{330, 850};
constexpr float BALL = 36, BALL_SCALE = 1.3f, DOT = 7;
// The number of units of a ball's own pictures in a world unit, before the ball is scaled. In these pictures, the disc
// has a diameter of 60 units.
constexpr float BALL_UNIT = 60 / BALL * UNIT * BALL_SCALE;
// The triangle of balls around the black one points down. The balls are slightly apart, as a break would otherwise pass
// through them as if they were one block.
constexpr int ROWS = 5, BLACK_ROW = 2;
constexpr float BETWEEN_BALLS = BALL * 1.02f;
// A finger that goes down within this distance from the white ball can aim.
constexpr float REACH = 420;

// The cushions at the top and on the upper left; the others are their mirror images. They extend far beyond their
// visible part.
constexpr std::array<Vec2, 6> END_CUSHION{{{542, 100}, {118, 100}, {58, 40}, {58, -60}, {602, -60}, {602, 40}}};
constexpr std::array<Vec2, 6> SIDE_CUSHION{{{80, 138}, {80, 564}, {58, 574}, {-60, 574}, {-60, 78}, {20, 78}}};
constexpr Vec2 CORNER_POCKET{68, 88}, SIDE_POCKET{56, 600};
// The radius of a pocket's mouth. A ball falls when it touches the mouth. Balls that roll along the cushion pass the
// side pockets.
constexpr float CORNER_MOUTH = 40, SIDE_MOUTH = 24;
// The length of the area behind a mouth that also catches balls, as they may pass the mouth within one physics step.
constexpr float THROAT = 100;

// Enough for a break that scatters the balls over the whole table.
constexpr float SPEED_PER_DRAG = 10, LONGEST_DRAG = 10;
constexpr PhysicsMaterial SURFACE{.friction = 0, .bounciness = 0.92f, .slowestBounce = 0.1f};
// How quickly balls lose speed. The black one is also the heaviest: if it rolled like the others, it would end every
// second game by chance.
constexpr float WHITE_DRAG = 0.5f, ROLLING_DRAG = 0.8f, BLACK_DRAG = 2, BLACK_MASS = 3;
// The range of the computer's strength. It aims at balls, not at pockets, so it pockets more when it shoots harder.
// Above 0.7, that hardly makes a difference.
constexpr Vec2 EASY{0.15f, 0.35f}, MEDIUM{0.45f, 0.6f}, HARD{0.95f, 1};

// Effects are below the balls, so that they don't hide a falling one.
enum Order { TABLE_PICTURE, SHADOWS, AIM, EFFECTS, BALLS, FIGURES, HIGHLIGHTS, CUE };

Vec2 InWorld(Vec2 place) { return Vec2{place.x - MIDDLE.x, MIDDLE.y - place.y} / UNIT; }

Collider2D& AddSolid(SceneObject& object, Shape2D shape) {
  auto& collider = object.Add<Collider2D>(std::move(shape));
  *collider.material = SURFACE;
  return collider;
}

// ---- The table ----

void AddCushion(SceneObject& table, std::span<const Vec2> outline, Vec2 mirror) {
  std::vector<Vec2> corners;
  for (Vec2 corner : outline) corners.push_back(InWorld(corner) * mirror);
  AddSolid(table.AddChild("Cushion"), Shape2D::Polygon(std::move(corners)));
}

void AddPocket(ControllerPool& game, Vec2 place, Vec2 outward, float radius) {
  SceneObject& object = game.containerTavollo->AddChild("Pocket");
  object.SetLocalPosition(place);
  auto& pocket = object.Add<BilliardPocket>();
  pocket.controllerPool = game;
  pocket.mouth = object.Add<Collider2D>(Shape2D::Capsule({}, outward.Normalized() * (THROAT / UNIT), radius / UNIT));
  pocket.mouth->isTrigger = true;
  pocket.pocketGoalParticle = AddWaitingEffect(object, "Goal", Effects::Pop({}), EFFECTS);
  pocket.pocketGoalParticle->Object().SetLocalScale(100 / UNIT);
  pocket.pocketRingParticle = AddWaitingEffect(pocket.pocketGoalParticle->Object(), "Ring", Effects::Ring({}), EFFECTS);
}

void AddTable(SceneObject& root, ControllerPool& game) {
  AddSprite(root, "Picture", "art/pool/table", {.unit = UNIT, .order = TABLE_PICTURE, .place = InWorld(TABLE / 2)});
  SceneObject& table = root.AddChild("Table");
  game.containerTavollo = table;
  for (float x : {1.f, -1.f}) {
    AddPocket(game, InWorld(SIDE_POCKET) * x, {-x, 0}, SIDE_MOUTH);
    for (float y : {1.f, -1.f}) {
      AddPocket(game, InWorld(CORNER_POCKET) * Vec2{x, y}, {-x, y}, CORNER_MOUTH);
      AddCushion(table, SIDE_CUSHION, {x, y});
    }
    AddCushion(table, END_CUSHION, {1, x});
  }
}

// ---- Balls ----

template <class Ball = Billiard>
Ball& AddBall(SceneObject& parent, ControllerPool& game, BilliardType type, const char* picture, Color color) {
  SceneObject& object = parent.AddChild("Ball");
  object.SetLocalScale(BALL_SCALE);
  auto& ball = object.Add<Ball>();
  ball.controllerPool = game;
  ball.type = type;
  ball.color = color;
  ball.collider = AddSolid(object, Shape2D::Circle(BALL / 2 / UNIT / BALL_SCALE));
  ball.rigidbody = object.Add<Body2D>();
  ball.rigidbody->gravityScale = 0;
  ball.rigidbody->linearDrag = ROLLING_DRAG;
  ball.rigidbody->isBullet = true;

  SpriteStyle shadow{.unit = BALL_UNIT, .order = SHADOWS, .place = {0, -3 / UNIT / BALL_SCALE}};
  ball.shadow = AddSprite(object, "Shadow", "art/pool/ball-shadow", shadow).Object();
  SpriteStyle face{.unit = BALL_UNIT, .color = OwnerOf(type) ? color : Color(), .order = BALLS};
  ball.face = AddSprite(object, "Face", picture, face).Object();
  SpriteStyle highlight{.unit = BALL_UNIT, .order = HIGHLIGHTS};
  ball.highlight = AddSprite(object, "Highlight", "art/pool/ball-light", highlight).Object();

  ball.billiardSound = FindClip("Pool/sounds/click");
  ball.cushionSound = FindClip("Pool/sounds/cushion");
  return ball;
}

void AddTouchArea(SceneObject& white, ControllerPool& game) {
  SceneObject& area = white.AddChild("TouchArea");
  area.layer = Layer("PoolTouch");
  area.Add<Collider2D>(Shape2D::Circle(REACH / UNIT / BALL_SCALE)).isTrigger = true;
  auto& touchable = area.Add<Touchable>();
  touchable.layerMask = LayerMask(1) << area.layer;
  touchable.maximumTouchesAllowed = 1;
  touchable.touchEvents.onDrag.Bind(&game, &ControllerPool::OnDrag);
  touchable.touchEvents.onKeep.Bind(&game, &ControllerPool::OnKeep);
  touchable.touchEvents.onRelease.Bind(&game, &ControllerPool::OnRelease);
  touchable.touchEvents.onCancel.Bind(&game, &ControllerPool::OnCancel);
}

void AddWhiteBall(ControllerPool& game) {
  auto& white =
      AddBall<BilliardWhite>(*game.containerPalline, game, BilliardType::WHITE, "art/pool/ball-cue", Look::CARD);
  white.Object().layer = Layer("PoolWhite");
  white.rollingDrag = WHITE_DRAG;
  SpriteStyle marker{.size = {8, 8}, .color = Look::CARD.WithAlpha(0.6f), .order = AIM};
  white._inputFeedback = AddSprite(white.Object(), "Marker", "art/shared/ring", marker).Object();
  white._inputFeedback->SetLocalScale(0);
  AddTouchArea(white.Object(), game);
  game.billiardWhite = white;
}

void AddBlackBall(ControllerPool& game) {
  Billiard& black = AddBall(*game.containerPalline, game, BilliardType::BLACK, "art/pool/ball-black", Look::INK);
  black.rigidbody->linearDrag = BLACK_DRAG;
  black.rigidbody->mass = BLACK_MASS;
  auto& figure = black.face->AddChild("Figure").Add<WorldText>("8", TextStyle{.size = 32, .weight = FontWeight::Bold});
  figure.order = FIGURES;
  auto& turner = black.Object().Add<PallaOtto>();
  turner.myRigidbody = black.rigidbody;
  turner.scritta = figure.Object();
  game.billiardBlack = black;
}

void AddBalls(SceneObject& root, ControllerPool& game) {
  game.containerPalline = game.containerTavollo->AddChild("Balls");
  game.billiardDiameter = BALL / UNIT;
  AddWhiteBall(game);
  AddBlackBall(game);
  SceneObject& templates = AddTemplates(root);
  for (Color color : {Look::RED.piece, Look::BLUE.piece, Look::MORE_PLAYERS[0], Look::MORE_PLAYERS[1]}) {
    auto type = BilliardType(templates.ChildCount());
    game.billiardTemplates.emplace_back(AddBall(templates, game, type, "art/pool/ball-solid", color));
  }
}

// Returns the places for this many balls, and for the white and the black one.
std::vector<BilliardLayoutPosition> Triangle(int billiards) {
  std::vector<BilliardLayoutPosition> places{{InWorld(WHITE_SPOT), BilliardType::WHITE},
                                             {InWorld(BLACK_SPOT), BilliardType::BLACK}};
  for (int row = 0; row < ROWS; ++row) {
    for (int i = 0; i <= row && int(places.size()) < billiards + 2; ++i) {
      Vec2 place{float(i) - float(row) / 2, float(BLACK_ROW - row) * std::numbers::sqrt3_v<float> / 2};
      if (place != Vec2{}) places.push_back({InWorld(BLACK_SPOT + place * BETWEEN_BALLS)});
    }
  }
  return places;
}

void SetLayouts(ControllerPool& game) {
  game.layoutFor2Players = {._layoutPositions = Triangle(14), ._numberOfRedBilliards = 7, ._numberOfBlueBilliards = 7};
  game.layoutFor3Players = {._layoutPositions = Triangle(12),
                            ._numberOfRedBilliards = 4,
                            ._numberOfBlueBilliards = 4,
                            ._numberOfGreenBilliards = 4};
  game.layoutFor4Players = {._layoutPositions = Triangle(12),
                            ._numberOfRedBilliards = 3,
                            ._numberOfBlueBilliards = 3,
                            ._numberOfGreenBilliards = 3,
                            ._numberOfYellowBilliards = 3};
  game.scoreToCompleteFor2Players = 7;
  game.scoreToCompleteFor3Players = 4;
  game.scoreToCompleteFor4Players = 3;
}

Cue& AddCue(SceneObject& root) {
  constexpr int DOTS = 68;  // from corner to corner
  SceneObject& object = root.AddChild("Cue");
  auto& cue = object.Add<Cue>();
  cue.inputLine =
      AddSprite(object, "Stick", "art/pool/cue", {.unit = UNIT, .color = Color().WithAlpha(0), .order = CUE});
  cue.inputLine->pivot = {0.5f, 1 - 8 / 720.f};
  for (int i = 0; i < DOTS; ++i) {
    Sprite& dot = AddSprite(object, "Dot", "art/shared/circle",
                            {.size = Vec2{DOT, DOT} / UNIT, .color = Look::CARD, .order = AIM});
    dot.Object().SetActive(false);
    cue.trajectoryLine.emplace_back(dot);
  }
  return cue;
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<ControllerPool>();
  game.telecamera = AddBoardCamera(root, TABLE / UNIT);
  AddTable(root, game);
  AddBalls(root, game);
  SetLayouts(game);
  game.cue = AddCue(root);
  game.layerMaskTraiettoria = LayerMask(1) << Layer("Default");
  game.potenzaLancio = SPEED_PER_DRAG;
  game.potenzaMassima = LONGEST_DRAG;
  game.difficultyInvervalEasy = EASY;
  game.difficultyInvervalMedium = MEDIUM;
  game.difficultyInvervalHard = HARD;
  game.suonoPallaInBuca = FindClip("Pool/sounds/pocket");
  game.strokeSound = FindClip("Pool/sounds/stroke");
}

}  // namespace EightBall
