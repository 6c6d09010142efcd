/*
 * Decides at the start who moves the blue paddle, then keeps the resume delay full during
 * interruptions and counts it down to 0 afterwards.
 */
#include "Games/Separate/TableTennis/ControllerPingPong.h"

#include "Games/Separate/TableTennis/Racchetta.h"

namespace PingPong {

void ControllerPingPong::OnFirstFrame() {
  LevelController::OnFirstFrame();
  racchettaBlu->CPU = isVsComputer;
}

void ControllerPingPong::OnFrame() {
  secondsToWait = isInterrupted() ? secondsToResume : std::max(secondsToWait - Clock::Get().DeltaTime(), 0.f);
}

}  // namespace PingPong
