/*
 * Builds the board in code and wires its parts together. Build makes the controller first, then
 * the holes in sowing order, so that holes[i] is the hole with index i as the rules expect, and
 * puts four stones into each pit. Measures are in picture units and are divided by UNIT on their
 * way into the world. PlaceOfHole and StonePicture work from a number alone and need no scene.
 */
#include "Games/Separate/Mancala/MancalaScene.h"
#include "Games/Separate/Mancala/Game.h"

#include "Games/Separate/Mancala/MancalaController.h"
#include "engine/core/Layers.h"
#include "engine/physics/Collider2D.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"
#include "toolkit/scene/BoardCamera.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Mancala {
namespace {

// All lengths are in units of the board's picture, and UNIT is the number of these in one world unit.
constexpr float UNIT = 40;
constexpr Vec2 BOARD{520, 1170};
// The pit rows run from 357 down to 357 - 5 * 140 = -343, so each store's centre lies 136 beyond
// the nearest row.
constexpr float COLUMN_X = 102, TOP_ROW_Y = 357, ROW = 140, TOP_STORE_Y = 493, BOTTOM_STORE_Y = -479;
constexpr float STORE_HALF_LINE = 112, COUNT_X = 202, PIT_RING = 138;
// Slightly larger than the visible hole, to make it easier to tap.
constexpr float HOLE_RADIUS = 68;
constexpr float BRAKING_RADIUS = 110, COLLISION_RADIUS = 84;
constexpr float STONE_RADIUS = 16, STONE_PICTURE = 42;
constexpr int PIT_CAPACITY = 7, STORE_CAPACITY = 16;
constexpr Vec3 STEERING{1, 5, 17};

constexpr float LIFT_SECONDS = 0.28f, SECONDS_BETWEEN_STONES = 0.17f, FLASH_SECONDS = 0.7f, THINKING_SECONDS = 0.9f;
constexpr int SEARCH_DEPTH = 8;

// Ball::OnPhysicsStep raises moving stones by 5, from 2 to 7, so the effects must stay above that.
enum Order { BOARD_PICTURE, BORDERS, STONES, EFFECTS = 20 };

// A straight line between two values.
AnimationCurve Slope(float from, float to) { return {{0, from, to - from, to - from}, {1, to, to - from, to - from}}; }

// On easy, medium and hard, the best of five moves is chosen about three times in ten, seven times in ten, and nearly
// always.
void SetStrengths(MancalaController& game) {
  // Of five moves, the best needs a curve value of 0.8: on easy that is a lot above 0.8 / 1.2 =
  // 0.67. Medium starts at 0.4 * 5 = 2 and so never takes the two worst, and hard starts at index
  // 3, the second best.
  game.easyCurve = Slope(0, 1.2f);
  game.mediumCurve = Slope(0.4f, 1.8f);
  game.hardCurve = Slope(0.75f, 3);
  game.maxDepth = SEARCH_DEPTH;
  game.timeToPlay = THINKING_SECONDS;
}

Ball& AddBall(SceneObject& stones, Hole& hole, Vec2 offset) {
  Sprite& sprite = AddSprite(stones, "Stone", StonePicture(stones.ChildCount()),
                             {.size = Vec2{STONE_PICTURE, STONE_PICTURE} / STONE_RADIUS,
                              .order = STONES,
                              .place = hole.Place() + offset / UNIT});
  SceneObject& object = sprite.Object();
  // Makes one local unit a stone's radius, so the circle of 1 fits the stone, and the share in
  // Ball::SetRoom is a fraction of it.
  object.SetLocalScale(STONE_RADIUS / UNIT);
  object.Add<Collider2D>(Shape2D::Circle(1)).material->friction = 0;

  auto& ball = object.Add<Ball>();
  ball.myRigidbody2D = object.Add<Body2D>();
  ball.myRigidbody2D->gravityScale = 0;
  ball.sprite = sprite;
  ball.restingOrder = STONES;
  // Set directly rather than by SetCurrentHole, so the stone counts as arrived from the start.
  ball.currentHole = hole;
  ball.defaultLayer = Layer("Default");
  ball.mancalaLayer = Layer("Mancala");
  ball.coeffs = STEERING;
  return ball;
}

Particles& AddEffect(SceneObject& hole, const char* name, ParticleStyle style) {
  Particles& effect = AddWaitingEffect(hole, name, std::move(style), EFFECTS);
  effect.Object().SetLocalScale(100 / UNIT);
  return effect;
}

Hole& AddHole(SceneObject& root, int index) {
  SceneObject& object = root.AddChild("Hole" + std::to_string(index));
  Vec2 place = PlaceOfHole(index);
  object.SetLocalPosition(place / UNIT);
  auto& hole = object.Add<Hole>();
  hole.index = index;

  Vec2 toEnd{hole.isMancala() ? STORE_HALF_LINE / UNIT : 0, 0};
  hole.left = hole.Place() - toEnd;
  hole.right = hole.Place() + toEnd;
  hole.myCollider2D = object.Add<Collider2D>(hole.isMancala() ? Shape2D::Capsule(-toEnd, toEnd, HOLE_RADIUS / UNIT)
                                                              : Shape2D::Circle(HOLE_RADIUS / UNIT));
  hole.myCollider2D->isTrigger = true;
  hole.radius = BRAKING_RADIUS / UNIT;
  hole.collisionRadius = COLLISION_RADIUS / UNIT;
  hole.capacity = hole.isMancala() ? STORE_CAPACITY : PIT_CAPACITY;

  bool isRed = hole.player() == Player::RED;
  hole.countText = object.AddChild("Count").Add<WorldText>("0", TextStyle{.size = 34, .weight = FontWeight::Bold});
  hole.countText->order = BORDERS;
  // The text is a child of the hole, so the hole's x is taken off: RED's pits get (-202 + 102) /
  // 40 = -2.5, and the counts of pits and store line up.
  hole.countText->Object().SetLocalPosition({((isRed ? -COUNT_X : COUNT_X) - place.x) / UNIT, 0});
  hole.countText->Object().SetLocalScale(100 / UNIT);

  SpriteStyle border{.unit = UNIT, .color = (isRed ? Look::RED : Look::BLUE).piece.WithAlpha(0), .order = BORDERS};
  if (!hole.isMancala()) border.size = Vec2{PIT_RING, PIT_RING} / UNIT;
  hole.border =
      AddSprite(object, "Border", hole.isMancala() ? "art/mancala/ring-store" : "art/mancala/ring-hollow", border);
  hole.enterBallCurve = Look::InOut();
  hole.timeToResetColor = FLASH_SECONDS;
  // Only the effect for the hole's own kind is set, so CollectEffect must be called on stores and
  // CaptureEffect on pits.
  if (hole.isMancala()) {
    hole.collectParticle = AddEffect(object, "Collect", Effects::Sparkle());
  } else {
    // The opponent's colour, as stones captured from this pit go to the other player.
    hole.captureParticle = AddEffect(object, "Capture", Effects::Pop((isRed ? Look::BLUE : Look::RED).piece));
  }
  return hole;
}

}  // namespace

void Build(SceneObject& root) {
  AddBoardCamera(root, BOARD / UNIT);
  AddSprite(root, "Board", "art/mancala/board", {.unit = UNIT, .order = BOARD_PICTURE});

  auto& game = root.Add<MancalaController>();
  SceneObject& stones = root.AddChild("Stones");
  for (int index = 0; index < HOLE_COUNT; ++index) {
    Hole& hole = AddHole(root, index);
    hole.mancalaController = game;
    game.holes[index] = hole;
    if (hole.isMancala()) continue;
    for (int i = 0; i < 4; ++i) {
      // The four stones lie 24 units from the centre and so about 24 * sqrt(2) = 34 apart, just
      // more than their diameter of 32. The 37 degrees per hole turn the pattern of each pit
      // differently.
      Vec3 offset = Quaternion::AroundZ(float(90 * i + 37 * index)) * Vec3{STONE_RADIUS * 1.5f, 0};
      hole.balls.emplace_back(AddBall(stones, hole, offset.XY()));
    }
  }

  game.moveToCenterCurve = Look::Out();
  game.moveToCenterDuration = LIFT_SECONDS;
  game.delayBetweenBalls = SECONDS_BETWEEN_STONES;
  SetStrengths(game);

  game.clickOnHoleSound = FindClip("Mancala/sounds/lift");
  game.ballDropOnHoleSound = FindClip("Mancala/sounds/pit");
  game.ballDropOnMancalaSound = FindClip("Mancala/sounds/store");
  game.lastBallDropOnMancalaSound = FindClip("Mancala/sounds/again");
  game.captureSound = FindClip("Mancala/sounds/capture");
}

// RED sows down the left side, BLUE up the right one.
Vec2 PlaceOfHole(int hole) {
  bool isRed = OwnerOf(hole) == Player::RED;
  if (IsStore(hole)) return {0, isRed ? BOTTOM_STORE_Y : TOP_STORE_Y};
  // GetOpposite puts facing pits on the same row: hole 12 is level with 0 at 357, and hole 7 with
  // 5 at -343.
  return {isRed ? -COLUMN_X : COLUMN_X, TOP_ROW_Y - ROW * float(isRed ? hole : GetOpposite(hole))};
}

std::string StonePicture(int number) {
  constexpr std::array COLORS{"purple", "yellow", "teal", "pink", "green"};
  return std::string("art/mancala/stone-") + COLORS[number % COLORS.size()];
}

}  // namespace Mancala
