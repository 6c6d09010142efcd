/*
 * Runs scripted games as coroutines that drop fruits through DropAt. They share the flag
 * doingVirtualPlaying, which is set at the start and cleared at the end; the performance test also
 * treats a cleared flag as an interruption. That test repeats the same drops to make runs
 * comparable, while the jiggle test drops at random and measures how long the pile takes to
 * settle.
 */
#include <fmt/format.h>

#include "Games/Separate/FruitMerge/WatermelonGame.h"

// Lets the game play itself, to watch the pile and to measure the speed.
namespace Watermelon {
namespace {

constexpr float FARTHEST_DROP = 7.5f;
// The pause before and after a game, and between the drops of a performance test, in seconds.
constexpr float PAUSE = 0.7f;
constexpr float SECONDS_TO_WATCH = 20;
constexpr float SETTLE_CHECK = 0.2f, USUAL_SETTLE_SECONDS = 4;

}  // namespace

void WatermelonGame::DropAt(float xPos) {
  FinishArrival();
  SetDropFruitPos(xPos);
  DropFruit();
}

void WatermelonGame::OnReportIssueButtonClick() const {
  std::string balls;
  for (const Ref<Fruit>& fruit : box->AllBalls()) balls += "\n  " + fruit->ToString();
  Log::Info("OnReportIssueButtonClick() - allBalls:" + balls);
  Log::Info("OnReportIssueButtonClick() - abSettings: " + GetAbSettings()->ToString());
  Log::Info("OnReportIssueButtonClick() - state: " + SerializeState());
}

void WatermelonGame::DOKillTest() {
  currentFruit->StopTweens();
  for (const Ref<Fruit>& fruit : box->AllBalls()) fruit->StopTweens();
}

void WatermelonGame::AutoDropBalls(int nToDrop) { Start(AutoDropBallsCo(nToDrop)); }

Routine WatermelonGame::AutoDropBallsCo(int nToDrop) {
  doingVirtualPlaying = true;
  for (int i = 0; i < nToDrop && HasToGoOn(); ++i) {
    DropAt(Random::Get().Range(-FARTHEST_DROP, FARTHEST_DROP));
    co_await Seconds(secondsBetweenDrops);
  }
  // The flag stays set during this pause, so the last fruit still falls as part of the automatic
  // play.
  co_await Seconds(PAUSE);
  doingVirtualPlaying = false;
}

void WatermelonGame::AutoPlayPerfTest(int nToDrop, int nRepeats) { Start(AutoPlayPerfTestCo(nToDrop, nRepeats)); }

Routine WatermelonGame::AutoPlayPerfTestCo(int nToDrop, int nRepeats) {
  PrefixedLog log("AutoPlayPerfTest()");
  log.Info(fmt::format("nToDrop:{}, nRepeats:{}", nToDrop, nRepeats));
  doingVirtualPlaying = true;
  // Takes the player's experiments out of the measurement, so that results don't depend on the
  // variants.
  GetAbSettings()->DisableAllSettings();
  ApplyAbSettingsAndUpdateUI();
  std::uint64_t firstFrame = Clock::Get().Frame();
  PauseFreeTimer timer;
  for (int repeat = 0; repeat < nRepeats && doingVirtualPlaying; ++repeat) {
    Restart();
    // Created anew with the same seed in each repeat, so every repeat gets the same sequence of
    // positions and pauses.
    Random random(0);
    int dropped = 0;
    for (; dropped < nToDrop && HasToGoOn(); ++dropped) {
      // Maps 0 to 1 onto the width of the box: 0.25 becomes -0.5 and thus a drop at -3.75.
      DropAt(float(random.NextDouble() * 2 - 1) * FARTHEST_DROP);
      co_await Seconds(PAUSE + 0.1f * float(random.NextDouble()));
    }
    if (gameIsFinished) {
      log.Error(fmt::format("Game finished during test after {} fruits dropped!", dropped));
      // Clearing the flag skips the watching below, makes the log say "Interrupted" and ends the
      // outer loop.
      doingVirtualPlaying = false;
    }
    // Waits in pieces of one second, so that an interruption is noticed soon and not only after
    // all 20.
    for (float seconds = 0; seconds < SECONDS_TO_WATCH && doingVirtualPlaying; ++seconds) co_await Seconds(1);
    // Frames and time both count from before the first repeat, so the logged rate is an average
    // over all repeats so far, pauses included.
    auto frames = float(Clock::Get().Frame() - firstFrame);
    std::string how = doingVirtualPlaying ? fmt::format("Done {} iteration(s)", repeat + 1)
                                          : fmt::format("Interrupted during iteration {}", repeat + 1);
    log.Info(fmt::format("{} - time taken:{}s, fps: {}", how, timer.Seconds(), frames / timer.Seconds()));
    co_await Seconds(PAUSE);
  }
  // The flag is still set only if nothing interrupted the test; it is cleared in either case.
  if (std::exchange(doingVirtualPlaying, false)) log.Info("All Done.");
}

void WatermelonGame::AutoPlayTillJiggle(int nRepeats, float valueForWeightIncrease, bool restartFirstRepeat) {
  Start(AutoPlayTillJiggleCo(nRepeats, valueForWeightIncrease, restartFirstRepeat));
}

Routine WatermelonGame::AutoPlayTillJiggleCo(int nRepeats, float valueForWeightIncrease, bool restartFirstRepeat) {
  doingVirtualPlaying = true;
  // The counters in the box keep running, so the log at the end shows the differences from this
  // copy.
  FruitBox::Diagnostics before = box->diagnostics;
  float reallyStuck = 0;
  for (int repeat = 0; repeat < nRepeats && HasToGoOn(); ++repeat) {
    bool restarts = repeat > 0 || restartFirstRepeat;
    if (restarts) {
      GetAbSettings()->ReRandomize();
      ApplyAbSettingsAndUpdateUI();
    }
    // Set after the new variants are applied, because Tuning::ApplyAbSettings can replace this
    // value. Zero or less leaves it alone.
    if (valueForWeightIncrease > 0) box->tuning.weightIncreasePower = valueForWeightIncrease;
    if (restarts) {
      Restart();
      co_await Seconds(PAUSE);
    }
    while (HasToGoOn() && !box->IsOverfull()) {
      DropAt(Random::Get().Range(-FARTHEST_DROP, FARTHEST_DROP));
      // About half of the drops wait just 0.05 seconds, the others up to 0.35.
      co_await Seconds(0.05f + (Random::Get().Value() < 0.5f ? Random::Get().Range(0.f, 0.3f) : 0));
      PauseFreeTimer stuck;
      co_await WaitTillSettledCo();
      // Only the time beyond the usual 4 seconds counts: settling in 6.5 seconds adds 2.5, and
      // settling in 3 adds nothing rather than taking something off.
      reallyStuck += std::max(0.f, stuck.Seconds() - USUAL_SETTLE_SECONDS);
    }
  }
  Log::Info(fmt::format("AutoPlayTillJiggle() - really stuck: {}s, chain pushes: {}, jumps: {}", reallyStuck,
                        box->diagnostics.chainPushCount - before.chainPushCount,
                        box->diagnostics.jumpingCount - before.jumpingCount));
  doingVirtualPlaying = false;
}

Routine WatermelonGame::WaitTillSettledCo() {
  PauseFreeTimer waited;
  FruitBox::Diagnostics before;
  do {
    // The copy is renewed before each wait, so HasSettledSince compares only the last 0.2 seconds,
    // while `waited` covers the whole time. The loop also ends when the box is overfull, as such a
    // pile may not come to rest.
    before = box->diagnostics;
    co_await Seconds(SETTLE_CHECK);
  } while (HasToGoOn() && !box->IsOverfull() && !box->HasSettledSince(before, waited.Seconds()));
}

}  // namespace Watermelon
