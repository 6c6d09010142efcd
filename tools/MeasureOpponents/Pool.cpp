#include <algorithm>
#include <cmath>
#include <limits>

#include "Games/Separate/Pool/ControllerPool.h"
#include "Games/Separate/Pool/Game.h"
#include "tools/MeasureOpponents/Match.h"
#include "tools/MeasureOpponents/RunningGame.h"

namespace {

using EightBall::Billiard, EightBall::BilliardType;

// Aims at pockets, as people do, with a small error. Every other time, beginners just aim at the nearest ball.
class PoolPlayer {
 public:
  PoolPlayer(EightBall::ControllerPool& game, Strength strength) : game(game), strength(strength) {}

  Vec2 ChooseDrag() {
    Stroke best;
    for (const Ref<Billiard>& ball : game.billiards) {
      for (const auto* pocket : game.containerTavollo->GetAllInChildren<EightBall::BilliardPocket>()) {
        Stroke stroke = IsDue(*ball) ? Into(pocket->Object().Position().XY(), *ball) : Stroke();
        if (stroke.difficulty < best.difficulty) best = stroke;
      }
    }
    bool overlooksIt = strength == Strength::Beginner && Random::Get().Below(2) == 0;
    Vec2 drag = std::isinf(best.difficulty) || overlooksIt ? AtTheNearest() : best.drag;
    float error = Random::Get().Range(-1.f, 1.f) * LargestError();
    return (Quaternion::AroundZ(error) * Vec3(drag)).XY();
  }

 private:
  struct Stroke {
    Vec2 drag{};
    // It increases with the distances that the balls have to roll, and if they don't meet centrally.
    float difficulty = std::numeric_limits<float>::infinity();
  };

  // In degrees.
  float LargestError() const { return strength == Strength::Beginner ? 6 : strength == Strength::Average ? 3.5f : 1; }

  bool IsDue(const Billiard& ball) const {
    bool isBlackDue = LevelController::GetPlayerScore(Player::RED) >= game.ScoreToComplete();
    return !ball.isScored && ball.type == (isBlackDue ? BilliardType::BLACK : BilliardType::RED);
  }

  // Whether a ball could roll from `from` to `to` without touching any other ball than `target`.
  bool IsFree(Vec2 from, Vec2 to, const Billiard& target) const {
    Vec2 way = to - from;
    return std::ranges::none_of(game.billiards, [&](const Ref<Billiard>& ball) {
      if (ball == &target || ball == game.billiardWhite || ball->isScored) return false;
      float along = std::clamp((ball->position() - from).Dot(way) / way.LengthSquared(), 0.f, 1.f);
      return (ball->position() - from - way * along).Length() < game.billiardDiameter;
    });
  }

  Stroke Into(Vec2 pocket, const Billiard& ball) const {
    constexpr float THINNEST_HIT = 0.35f, FLATTEST_INTO_SIDE = 0.6f;
    Vec2 white = game.billiardWhite->position(), target = ball.position(), toPocket = pocket - target;
    Vec2 meeting = target - toPocket.Normalized() * game.billiardDiameter, way = meeting - white;
    float fullness = way.Normalized().Dot(toPocket.Normalized());
    bool isSidePocket = std::abs(pocket.y) < 1;
    if (fullness < THINNEST_HIT) return {};
    if (isSidePocket && std::abs(toPocket.Normalized().x) < FLATTEST_INTO_SIDE) return {};
    if (!IsFree(white, meeting, ball) || !IsFree(target, pocket, ball)) return {};
    return {way.Normalized() * Force(way.Length(), ball, toPocket.Length(), fullness),
            way.Length() * toPocket.Length() / fullness};
  }

  // The break uses the full force; later strokes only move the ball.
  Vec2 AtTheNearest() {
    constexpr float SOME_WAY = 8, FAR = 1000;
    Vec2 white = game.billiardWhite->position();
    auto distance = [&](const Ref<Billiard>& ball) {
      float hidden = IsFree(white, ball->position(), *ball) ? 0 : FAR;
      return IsDue(*ball) ? (ball->position() - white).Length() + hidden : 2 * FAR;
    };
    const Billiard& nearest = **std::ranges::min_element(game.billiards, {}, distance);
    Vec2 way = nearest.position() - white;
    bool isBreak = !std::exchange(hasBroken, true);
    return way.Normalized() * (isBreak ? game.potenzaMassima : Force(way.Length(), nearest, SOME_WAY, 1));
  }

  // The force with which the white ball rolls as far as `way`, and then sends the other ball as far as `ballsWay`.
  float Force(float way, const Billiard& ball, float ballsWay, float fullness) const {
    constexpr float SPEED_AT_END = 4, MORE_THAN_NEEDED = 1.2f;
    float handedOver = fullness * (1 + ball.collider->material->bounciness) / (1 + ball.rigidbody->mass);
    float speed = (SPEED_AT_END + ballsWay * ball.rigidbody->linearDrag) / handedOver;
    speed += way * game.billiardWhite->rollingDrag;
    return std::min(speed * MORE_THAN_NEEDED / game.potenzaLancio, game.potenzaMassima);
  }

  EightBall::ControllerPool& game;
  Strength strength;
  bool hasBroken = false;
};

}  // namespace

Tally PlayPool(Difficulty difficulty, Strength strength, int games) {
  Tally tally;
  for (int i = 0; i < games; ++i) {
    RunningGame<EightBall::ControllerPool> running(EightBall::Describe(), difficulty);
    PoolPlayer player(*running, strength);
    while (!running->gameWon()) {
      if (running->CanAim()) running->ShootBilliardWhite(player.ChooseDrag());
      running.Frame(0.1);
    }
    ++(LevelController::GetDifferenceInScores() > 0 ? tally.player : tally.computer);
  }
  return tally;
}
