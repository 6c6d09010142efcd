/*
 * Plays table tennis by moving a virtual finger frame by frame. MoveFinger stores the ball's
 * position, follows an older one, and returns where the finger is next; PlayTableTennis passes
 * that to the player's paddle and then advances the game by one frame. A swing, once chosen,
 * replaces the following until the finger has gone far enough forward.
 */
#include <deque>
#include <optional>

#include "Games/Separate/TableTennis/Game.h"
#include "Games/Separate/TableTennis/Pallina.h"
#include "engine/base/Random.h"
#include "tools/MeasureOpponents/Match.h"
#include "tools/MeasureOpponents/RunningGame.h"

namespace {

constexpr float FRAME = 1 / 60.f;

// Follows the ball with a finger, slightly late. Beginners only hold the paddle in its way. Others swing, and good
// players swing harder and away from the computer's paddle.
class TennisPlayer {
 public:
  explicit TennisPlayer(Strength strength) : strength(strength) {}

  // Returns the position of the finger in the next frame.
  Vec3 MoveFinger(const PingPong::Pallina& ball) {
    seen.push_back(ball.Object().Position());
    // The front of `seen` is what the player reacts to. For an average player, 0.12 s / FRAME is
    // 7.2, cut to 7, so the front is six frames older than the newest.
    if (seen.size() > std::size_t(SecondsLate() / FRAME)) seen.pop_front();
    // In a rally, a good player's step of 1 takes the finger from -16.5 past -7 in ten frames. It
    // then has to return to WAITING before the next swing.
    if (swing && finger.z > END_OF_SWING) swing.reset();
    if (!swing && finger.z <= WAITING && MustSwing(ball)) swing = ChooseSwing(ball);
    Vec3 way = Vec3{seen.front().x, 0, WAITING} - finger;
    return finger = finger + swing.value_or(way.Normalized() * std::min(way.Length(), FASTEST));
  }

 private:
  static constexpr float WAITING = -16.5f, REACH = -10, END_OF_SWING = -7;
  // In world units per frame.
  static constexpr float FASTEST = 0.8f;

  float SecondsLate() const {
    return strength == Strength::Beginner ? 0.2f : strength == Strength::Average ? 0.12f : 0.05f;
  }
  bool MustSwing(const PingPong::Pallina& ball) const {
    // Beginners swing too when it is their serve.
    if (ball.isServing) return ball.giocatoreCheServe == Player::RED;
    // The player stands at the low end of z, so a falling z means that the ball is coming.
    return strength != Strength::Beginner && seen.front().z < REACH && seen.back().z < seen.front().z;
  }
  Vec3 ChooseSwing(const PingPong::Pallina& ball) const {
    if (ball.isServing) return {0, 0, 0.5f};
    if (strength == Strength::Average) return {Random::Get().Range(-0.35f, 0.35f), 0, 0.5f};
    return {ball.racchettaNord->Object().Position().x > 0 ? -0.6f : 0.6f, 0, 1};
  }

  Strength strength;
  std::deque<Vec3> seen;
  Vec3 finger{0, 0, WAITING};
  std::optional<Vec3> swing;
};

}  // namespace

Tally PlayTableTennis(Difficulty difficulty, Strength strength, int games) {
  Tally tally;
  for (int i = 0; i < games; ++i) {
    RunningGame<PingPong::ControllerPingPong> running(PingPong::Describe(), difficulty);
    auto& ball = *running->Object().Root().GetInChildren<PingPong::Pallina>();
    TennisPlayer player(strength);
    while (!running->gameWon()) {
      Tocco touch = running.TouchAt(player.MoveFinger(ball));
      ball.racchettaSud->OnKeep(touch);
      running.Frame(FRAME);
    }
    ++(LevelController::GetDifferenceInScores() > 0 ? tally.player : tally.computer);
  }
  return tally;
}
