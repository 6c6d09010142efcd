#include "Games/Separate/TableTennis/PingPongScene.h"
#include "Games/Separate/TableTennis/Game.h"

#include "Games/Separate/TableTennis/Pallina.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/SceneBuilding.h"

namespace PingPong {
namespace {

constexpr int SCORE_TO_WIN = 7;

// Canvas units per world unit. All lengths below are in world units.
constexpr float UNIT = 28;
constexpr Vec2 SEEN{750 / UNIT, 1334 / UNIT};
constexpr Vec3 CAMERA{0, 40, 1.6f};
constexpr Vec3 TABLE{480 / UNIT, 2, 840 / UNIT};
// The size of a paddle's collider, which hits the ball at any height above the table.
constexpr Vec3 BLADE{4, 10, 3};
constexpr float RING = 1.9f;
constexpr float PADDLE_START = 16.5f, CPU_REACH = 10.5f, LEAN = 2.5f;
constexpr Vec2 CPU_SPEED{0.16f, 0.24f};
// The strength of the computer, which makes a large difference in this range. On Hard, it beats a finger that only
// follows the ball, but players who swing and aim can win.
constexpr Vec2 MEDIUM{0.42f, 0.62f}, HARD{0.65f, 0.85f};

// Arcs end below the table, so that the ball hits it at an angle.
constexpr float FLOOR = -3;
constexpr float AIM = 9;
// The position of a ball that waits for the serve: its distance from the net, which is within the computer's reach, and
// its height.
constexpr float SERVE = 9.5f, SERVE_HEIGHT = 1.5f;
constexpr float WIDEST_SHOT = 10.5f, SPIN = 0.14f, BOUNCE = 18, SLOWEST_ARC = 0.7f;

enum Order { TABLE_ORDER, SHADOW, PADDLES };

Sprite& AddFigure(SceneObject& parent, const std::string& picture, float scale, Order order,
                  Vec2 pivot = {0.5f, 0.5f}) {
  Sprite& sprite = AddSprite(parent, picture, "art/table-tennis/" + picture, {.unit = UNIT / scale, .order = order});
  sprite.Object().SetLocalRotation(LyingFlat());
  sprite.pivot = pivot;
  return sprite;
}

// The collider extends upwards from height 0, or downwards for the table.
SceneObject& AddCollisore(SceneObject& root, const char* name, TipoCollisore tipo, Vec3 size) {
  SceneObject& object = root.AddChild(name);
  object.Add<Collider3D>(Collider3D::Box(size, {0, tipo == TipoCollisore::Tavolo ? -size.y / 2 : size.y / 2, 0}));
  object.Add<Collisore>(tipo);
  return object;
}

Racchetta& AddPaddle(SceneObject& root, Pallina& ball, Player player) {
  bool isRed = player == Player::RED;
  SceneObject& object =
      AddCollisore(root, "Paddle", isRed ? TipoCollisore::RacchettaSud : TipoCollisore::RacchettaNord, BLADE);
  object.SetLocalPosition({0, 0, isRed ? -PADDLE_START : PADDLE_START});
  auto& paddle = object.Add<Racchetta>();
  paddle.giocatore = player;
  paddle.controllerLivello = ball.controller;
  paddle.pallina = ball;
  paddle.figure =
      AddFigure(object, isRed ? "paddle-red" : "paddle-blue", 0.95f, PADDLES, isRed ? RED_PIVOT : BLUE_PIVOT).Object();
  paddle.lean = LEAN;
  paddle.intervalloVelocitaCPU = CPU_SPEED;
  paddle.velocitaCPU = CPU_SPEED.y;
  return paddle;
}

// A finger that goes down in this area controls the paddle while it stays there.
SceneObject& AddTouchArea(SceneObject& root, Racchetta& paddle, Vec3 middle) {
  SceneObject& area = root.AddChild("TouchArea");
  area.Add<Collider3D>(Collider3D::Box({SEEN.x * 4, 1, SEEN.y * 4}, middle));
  auto& touchable = area.Add<Touchable>();
  touchable.maximumTouchesAllowedOnThisTouchable = 1;
  touchable.touchEvents.onKeep.Bind(&paddle, &Racchetta::OnKeep);
  touchable.touchEvents.onRelease.Bind(&paddle, &Racchetta::OnRelease);
  touchable.touchEvents.onCancel.Bind(&paddle, &Racchetta::OnRelease);
  return area;
}

void SetFlight(Pallina& ball) {
  // Evens out the speed, as the ball would otherwise be fastest in the middle of an arc.
  ball.curvaAnimazione = {{.time = 0, .value = 0, .outTangent = 1.7f}, {.time = 1, .value = 1, .inTangent = 1.3f}};
  ball.puntoCentraleCampoNord = {0, FLOOR, AIM};
  ball.puntoCentraleCampoSud = {0, FLOOR, -AIM};
  ball.posizioneServizioNord = {0, SERVE_HEIGHT, SERVE};
  ball.posizioneServizioSud = {0, SERVE_HEIGHT, -SERVE};
  ball.tempoAnimazioneIniziale = SLOWEST_ARC;
  ball.modificatoreDirezione = WIDEST_SHOT;
  ball.modificatoreSpin = SPIN;
  ball.coefficienteRimbalzo = BOUNCE;
  ball.coordinataPavimento = FLOOR;
}

void AddLookOfBall(Pallina& ball) {
  ball.sprite = AddFigure(ball.Object(), "ball", 0.85f, PADDLES);
  ball.growthWithHeight = 0.1f;
  ball.impactSize = 0.8f;
  ball.trailRenderer = ball.sprite->Object().Add<Trail>();
  ball.trailRenderer->color = Look::CARD.WithAlpha(0.45f);
  ball.trailRenderer->thickness = 0.9f;
  ball.trailRenderer->seconds = 0.18f;

  SpriteStyle ring{.size = {RING, RING}, .color = Look::CARD.WithAlpha(0.6f), .order = SHADOW};
  ball.serveRing = AddSprite(ball.Object(), "ServeRing", "art/shared/ring", ring);
  ball.serveRing->Object().SetLocalRotation(LyingFlat());

  auto& shadow = AddFigure(ball.Object(), "ball-shadow", 0.85f, SHADOW).Object().Add<OmbraPallina>();
  shadow.target = ball.sprite->Object();
  shadow.offset = {0, 0, -0.4f};
  shadow.modificatoreAltezza = 0.55f;
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<ControllerPingPong>();
  game.scoreToWin = SCORE_TO_WIN;
  game.difficultyInvervalMedium = MEDIUM;
  game.difficultyInvervalHard = HARD;
  game.vincoloSX = -CPU_REACH;
  game.vincoloDX = CPU_REACH;

  SceneObject& camera = AddGameCamera(root, SEEN.x, SEEN.x / SEEN.y).Object();
  camera.SetLocalPosition(CAMERA);
  camera.SetLocalRotation(LyingFlat());
  AddFigure(AddCollisore(root, "Table", TipoCollisore::Tavolo, TABLE), "table", 1, TABLE_ORDER, TABLE_PIVOT);

  // The ball is added before the paddles, so that it is updated first and still finds their previous positions.
  auto& ball = root.AddChild("Ball").Add<Pallina>();
  ball.controller = game;
  SetFlight(ball);
  AddLookOfBall(ball);
  ball.suoniPallina = {FindClip("TableTennis/sounds/ping"), FindClip("TableTennis/sounds/pong")};
  ball.redPointSound = {.sound = {FindClip("TableTennis/sounds/point")}};
  ball.bluePointSound = {.sound = {FindClip("sounds/failure")}};

  ball.racchettaSud = AddPaddle(root, ball, Player::RED);
  game.racchettaBlu = ball.racchettaNord = AddPaddle(root, ball, Player::BLUE);
  // RED's touch area covers the whole screen. When a second person plays, the far half is covered by BLUE's, which is
  // above it.
  AddTouchArea(root, *ball.racchettaSud, {0, CAMERA.y / 2, 0});
  game.playerControlsOpponent = AddTouchArea(root, *ball.racchettaNord, {0, CAMERA.y / 2 + 2, SEEN.y * 2});
}

}  // namespace PingPong
