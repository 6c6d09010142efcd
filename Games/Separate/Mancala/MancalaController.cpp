/*
 * Runs a match as a chain of coroutines over the visible stones. ChangeTurn or BotMove opens a
 * move; a tap or the finished search leads to SelectHole, then TransferBalls lifts and sows the
 * stones, and ApplyRuleAfterMove captures, ends the game or opens the next move. Tapping is locked
 * from SelectHole until BotMove opens a person's move, so a tap can't start a second move
 * meanwhile. The holes' lists of stones are the board itself: GetBoard counts them for the rules
 * and the search.
 */
#include "Games/Separate/Mancala/MancalaController.h"

#include <fmt/format.h>

#include "BrenvikFramework/PlayAudio.h"
#include "engine/base/Random.h"
#include "foundation/ForDifficulty.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"

namespace Mancala {
namespace {

constexpr float SECONDS_AFTER_SOWING = 0.3f, SECONDS_AFTER_CAPTURE = 0.6f, SECONDS_BEFORE_END = 2;
constexpr float RESTING_SPEED = 0.02f;

}  // namespace

void MancalaController::OnFirstFrame() {
  LevelController::OnFirstFrame();
  currentPlayer = GameView::Present().GetNextStartingPlayer();
}

void MancalaController::Initialize() {
  LevelController::Initialize();
  ChangeTurn(currentPlayer);
}

Bot::Board MancalaController::GetBoard() const {
  Bot::Board board;
  // Stones still on their way count for their new hole, but those in the hand of TransferBalls are
  // in no list.
  for (const Ref<Hole>& hole : holes) board[hole->index] = int(hole->balls.size());
  return board;
}

// ---- Turns ----

void MancalaController::ChangeTurn(Player player) {
  currentPlayer = player;
  GameView::Present().ChangeTurn(player);
  BotMove();
}

void MancalaController::BotMove() {
  bool isComputersTurn = isVsComputer && currentPlayer == Player::BLUE;
  SetCanTap(!isComputersTurn);
  if (isComputersTurn) Start(BotRoutine());
}

const AnimationCurve& MancalaController::CurveOf(Difficulty difficulty) const {
  return ForDifficulty(difficulty, easyCurve, mediumCurve, hardCurve);
}

Routine MancalaController::BotRoutine() {
  // The search runs during the pause in which the computer seems to think; get() below blocks if
  // it isn't finished by then.
  std::future<std::vector<Bot::RatedMove>> moves = StartSearch();
  float lot = Random::Get().Value();
  co_await LetThePlayerFollow(timeToPlay);
  // The result is normally ready by now. Waiting for it frame by frame would make the game depend on the speed of the
  // machine, even with the same seed.
  std::vector<Bot::RatedMove> mixed = Bot::MixEqualMoves(moves.get(), GetBoard(), Random::Get());
  SelectHole(*holes[Bot::ChoosePit(mixed, CurveOf(difficultySetting), lot)]);
}

std::future<std::vector<Bot::RatedMove>> MancalaController::StartSearch() const {
  using namespace std::chrono;
  // Board and depth are copied into the lambda, so the search doesn't read the scene while the
  // main thread changes it.
  return ThreadUtil::Compute("Mancala", [board = GetBoard(), depth = maxDepth](std::stop_token) {
    // The app's clock can't be used here, as it belongs to the main thread.
    auto start = steady_clock::now();
    std::vector<Bot::RatedMove> moves = Bot::MiniMax(board, depth);
    auto ms = duration_cast<milliseconds>(steady_clock::now() - start).count();
    Log::Info(fmt::format("Mancala generation took {} ms", ms));
    if (ms > 1000) Log::Slowness(fmt::format("Mancala generation took more than {} seconds!", ms / 1000));
    return moves;
  });
}

// ---- A move, with the visible stones. Changes of the rules must be made in Bot as well. ----

bool MancalaController::CanSelect(const Hole& hole) const {
  return canTap() && Bot::InSameSide(hole.index, currentPlayer) && !hole.balls.empty();
}

void MancalaController::SelectHole(Hole& pit) {
  hasBegun = true;
  SetCanTap(false);
  Play(clickOnHoleSound);
  pit.Flash();
  Start(TransferBalls(pit.index));
}

Routine MancalaController::TransferBalls(int pit) {
  std::vector<Ref<Ball>> hand = holes[pit]->ClearBalls();
  Routine lift = Lift(hand, holes[pit]->Place().x);
  co_await std::move(lift);

  // The targets are fixed before sowing, so the last hole doesn't depend on which stone arrives
  // first. The pit must not have been empty, as back() is used below.
  std::vector<Ref<Hole>> targets = GetNextHoles(pit, hand.size(), currentPlayer);
  for (const Ref<Hole>& target : targets) {
    auto nearest = std::ranges::min_element(
        hand, {}, [&](const Ref<Ball>& ball) { return (ball->Place() - target->Place()).LengthSquared(); });
    target->AddBall(**nearest);
    hand.erase(nearest);
    co_await Seconds(delayBetweenBalls);
  }
  co_await Until([this] { return AllBallsArrived(); });
  co_await Seconds(SECONDS_AFTER_SOWING);
  co_await ApplyRuleAfterMove(targets.back()->index);
}

std::vector<Ref<Hole>> MancalaController::GetNextHoles(int pit, std::size_t count, Player player) const {
  std::vector<Ref<Hole>> next;
  for (int hole = NextHole(pit, player); next.size() < count; hole = NextHole(hole, player)) {
    next.push_back(holes[hole]);
  }
  return next;
}

// The stones keep their arrangement. Those nearest to the centre of the board arrive first.
Routine MancalaController::Lift(std::vector<Ref<Ball>> hand, float fromX) {
  std::vector<Vec2> begins;
  for (const Ref<Ball>& ball : hand) begins.push_back(ball->Place());
  float nearest = std::ranges::min(begins, {}, &Vec2::Length).Length();
  // The lower limit avoids a division by zero when all stones are equally far away, for example if
  // there is only one.
  float range = std::max(std::ranges::max(begins, {}, &Vec2::Length).Length() - nearest, 0.001f);

  for (float time = 0; time < moveToCenterDuration;) {
    time += Clock::Get().DeltaTime();
    for (std::size_t i = 0; i < hand.size(); ++i) {
      // With a total of 0.28 seconds, the nearest stone takes 0.196 and the farthest all of it.
      float duration = moveToCenterDuration * Lerp(0.7f, 1.f, (begins[i].Length() - nearest) / range);
      hand[i]->Object().SetPosition(begins[i] - Vec2{fromX * moveToCenterCurve.Evaluate(time / duration), 0});
    }
    co_await NextFrame();
  }
}

Routine MancalaController::ApplyRuleAfterMove(int lastHole) {
  // The capture comes first because it can empty a side and so end the game. The end is tested
  // before the extra move, as a player without stones couldn't make one.
  if (Bot::Captures(GetBoard(), lastHole, currentPlayer)) co_await CaptureOppositeHoleRoutine(lastHole);

  if (CheckGameOver()) {
    co_await GameOver();
  } else if (lastHole == StoreOf(currentPlayer)) {
    Play(lastBallDropOnMancalaSound);
    holes[lastHole]->CollectEffect();
    // The same player goes on, so the turn isn't announced again; BotMove unlocks tapping or
    // starts the computer.
    BotMove();
  } else {
    ChangeTurn(PlayerMethods::Invert(currentPlayer));
  }
}

Routine MancalaController::CaptureOppositeHoleRoutine(int pit) {
  Hole &own = *holes[pit], &opposite = *holes[GetOpposite(pit)];
  Play(captureSound);
  opposite.CaptureEffect();
  // front() exists because Captures requires exactly one stone here. It must come to rest before
  // it is taken away again.
  co_await Until([&] { return own.balls.front()->myRigidbody2D->velocity.Length() < RESTING_SPEED; });
  own.GiveBallsTo(GetMancala(currentPlayer));
  opposite.GiveBallsTo(GetMancala(currentPlayer));
  co_await Until([this] { return AllBallsArrived(); });
  co_await Seconds(SECONDS_AFTER_CAPTURE);
}

Routine MancalaController::GameOver() {
  GameView::Present().EndTurns();
  for (const Ref<Hole>& hole : holes) {
    if (!hole->isMancala()) hole->GiveBallsTo(GetMancala(hole->player()));
  }
  co_await Seconds(SECONDS_BEFORE_END);
  // The stores add to the score as stones arrive, so the game must not finish before the last one
  // is there.
  co_await Until([this] { return AllBallsArrived(); });
  GameFinished();
}

// ---- Stones that arrive ----

bool MancalaController::AllBallsArrived() const {
  // Empty holes pass. Stones in a hand aren't looked at, so this only tells something once all
  // have been given to a hole.
  return std::ranges::all_of(holes, [](const Ref<Hole>& hole) {
    return std::ranges::all_of(hole->balls, [](const Ref<Ball>& ball) { return ball->IsInsideHole(); });
  });
}

void MancalaController::PlayCatchSound(const Hole& hole) {
  double now = Clock::Get().Time();
  // A skipped sound doesn't move the time: with a gap of 0.05 seconds, of stones at 0, 0.03 and
  // 0.06 the first and third are heard.
  if (now - lastTimeSoundPlayed < delayBetweenCatchSounds) return;
  lastTimeSoundPlayed = now;
  Play(hole.isMancala() ? ballDropOnMancalaSound : ballDropOnHoleSound);
}

void MancalaController::Play(const Clip& sound) const {
  Utils::PlayAudio(sound, {.pitch = currentPlayer == Player::BLUE ? COMPUTER_PITCH : 1, .randomPitch = 0.03f});
}

}  // namespace Mancala
