/*
 * Moves the stones by physics and turns their arrivals into counts, score, light and sound.
 * AddBall and ClearBalls decide which hole a stone belongs to; the stone then steers itself there
 * in its physics steps. In each frame the hole compares the number of arrived stones with the
 * previous one and changes the text and the score by the difference, so these follow what is seen
 * rather than what has already been decided.
 */
#include "Games/Separate/Mancala/Hole.h"

#include "Games/Separate/Mancala/MancalaController.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics2D.h"

namespace Mancala {
namespace {

constexpr int RAISED_ORDER = 5;
// After this time a stone counts as arrived, even if others keep it away from its hole.
constexpr float LONGEST_WAY_SECONDS = 1.8f;
constexpr float LETTING_GO_SECONDS = 0.8f;
// The greatest acceleration, per physics step, of a stone that others have pushed aside. If it returned at full speed,
// the stones would tremble.
constexpr float SPEEDING_UP = 1;
// SPEEDING_UP only applies within this distance from the centre, as the stone would otherwise stay on the rim.
constexpr float FARTHEST_REST = 1.1f;
constexpr float INVITATION_OPACITY = 0.4f, INVITATION_SECONDS = 0.2f;

}  // namespace

// ---- Ball ----

void Ball::OnFirstFrame() {
  Physics2D::Get().SetLayersCollide(defaultLayer, mancalaLayer, false);
  bonusSpeed = coeffs.z * Random::Get().Range(0.f, 0.2f);
}

void Ball::SetCurrentHole(Hole* hole) {
  currentHole = hole;
  hasArrived = false;
  secondsOnItsWay = 0;
}

void Ball::SetRoom(float share) { Object().Get<Collider2D>()->SetShapes({Shape2D::Circle(share)}); }

bool Ball::IsCloseToHole() const { return (currentHole->Place() - Place()).Length() < currentHole->collisionRadius; }

void Ball::OnPhysicsStep() {
  bool liesInPit = currentHole && !currentHole->isMancala() && IsCloseToHole();
  Object().layer = liesInPit ? defaultLayer : mancalaLayer;
  sprite->order = restingOrder + (liesInPit ? 0 : RAISED_ORDER);
  // Without a hole the stone must stand still, since MancalaController::Lift sets its position
  // directly.
  if (!currentHole) {
    myRigidbody2D->velocity = {};
    return;
  }
  GoToCenter();
  secondsOnItsWay += PHYSICS_STEP;
  // Once set, this stays true until SetCurrentHole, so a stone that is pushed out again isn't
  // counted twice.
  hasArrived = hasArrived || currentHole->myCollider2D->Contains(Place()) || secondsOnItsWay > LONGEST_WAY_SECONDS;
}

void Ball::GoToCenter() {
  Vec2 way = currentHole->GetClosestPoint(Place()) - Place();
  float t = std::min(way.Length() / currentHole->radius, 1.f);
  // With y = 5, the factor is 1 at the radius, about 0.76 at half of it and 0.01 at a tenth. At
  // the centre the exponent would divide by zero, hence the test.
  float brake = t > 0 ? std::pow(t, 1 / (t * coeffs.y)) : 0;
  float speed = coeffs.x * (coeffs.z + bonusSpeed) * brake * currentHole->Pull();
  Vec2& velocity = myRigidbody2D->velocity;
  if (hasArrived && way.Length() < FARTHEST_REST) {
    // Only speed towards the centre counts: a stone that is being pushed away starts again from 0
    // and gains at most SPEEDING_UP per step.
    speed = std::min(speed, std::max(velocity.Dot(way.Normalized()), 0.f) + SPEEDING_UP);
  }
  velocity = way.Normalized() * speed;
}

// ---- Hole ----

void Hole::OnFirstFrame() {
  if (isMancala()) return;
  if (mancalaController->isVsComputer) {
    if (mancalaController->difficultySetting == Difficulty::Easy) KeepThreeBalls();
  } else if (player() == Player::BLUE) {
    countText->Object().SetLocalAngle(270);
  }
}

void Hole::KeepThreeBalls() {
  constexpr float ROOT_OF_3 = std::numbers::sqrt3_v<float>;
  constexpr std::array<Vec2, 3> TRIANGLE{{{0, 2 / ROOT_OF_3}, {-1, -ROOT_OF_3}, {1, -ROOT_OF_3}}};
  // The size is read before its stone is destroyed. The pit must start with at least four stones,
  // as three are placed below.
  float size = balls.back()->Object().LocalScale().x;
  balls.back()->Object().DestroyNow();
  balls.pop_back();
  for (std::size_t i = 0; i < TRIANGLE.size(); ++i) balls[i]->Object().SetPosition(Place() + TRIANGLE[i] * size);
}

float Hole::Pull() const {
  // Full strength lasts 1.8 seconds after the last stone was added, then fades: 0.5 at 2.2
  // seconds, 0 from 2.6 on.
  return std::clamp(1 - (secondsSinceLastBall - LONGEST_WAY_SECONDS) / LETTING_GO_SECONDS, 0.f, 1.f);
}

void Hole::AddBall(Ball& ball) {
  secondsSinceLastBall = 0;
  balls.emplace_back(ball);
  ball.SetCurrentHole(this);
  // 28 stones in a pit with a capacity of 7 get sqrt(7 / 28) = 0.5, half their radius. All are set
  // anew, because the share depends on the number of stones.
  float room = std::min(std::sqrt(float(capacity) / float(balls.size())), 1.f);
  for (const Ref<Ball>& each : balls) each->SetRoom(room);
}

std::vector<Ref<Ball>> Hole::ClearBalls() {
  for (const Ref<Ball>& ball : balls) ball->SetCurrentHole(nullptr);
  return std::exchange(balls, {});
}

void Hole::GiveBallsTo(Hole& other) {
  for (const Ref<Ball>& ball : ClearBalls()) other.AddBall(*ball);
}

void Hole::OnClick(PointerEvent&) {
  if (mancalaController->CanSelect(*this)) mancalaController->SelectHole(*this);
}

void Hole::OnFrame() {
  CountBalls();
  ShowBorder();
}

void Hole::CountBalls() {
  int count = int(std::ranges::count_if(balls, [](const Ref<Ball>& ball) { return ball->IsInsideHole(); }));
  int arrivals = count - std::exchange(ballsInsideCount, count);
  if (arrivals == 0) return;
  countText->block.text = std::to_string(count);
  // Fewer stones only change the text: a pit that is emptied causes no flash or sound here.
  if (arrivals < 0) return;
  // The score is the number of stones that have reached the store.
  if (isMancala()) {
    mancalaController->IncreasePlayerScore(player(), arrivals, {.callVictoryCallbackAutomatically = false});
  }
  CatchBall();
}

void Hole::CatchBall() {
  Flash();
  mancalaController->PlayCatchSound(*this);
}

void Hole::ShowBorder() {
  float seconds = Clock::Get().DeltaTime();
  float change = seconds / INVITATION_SECONDS;
  invitation = std::clamp(invitation + (mancalaController->CanSelect(*this) ? change : -change), 0.f, 1.f);
  // A flash starts fully opaque and fades to the invitation's level, which sinks to 0 while the
  // hole can't be chosen.
  border->color.a = Lerp(1, INVITATION_OPACITY * invitation, enterBallCurve.Evaluate(currentTime));
  currentTime = std::min(1.f, currentTime + seconds / timeToResetColor);
}

}  // namespace Mancala
