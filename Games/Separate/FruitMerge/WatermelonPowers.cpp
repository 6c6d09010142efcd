/*
 * Lets the player undo drops and sweep away small fruits, and turns the game into text and back.
 * SerializeStateCore writes the board for both the undo history and the saved game, and
 * DeserializeStateCore restores it for both. Undo and sweep run as routines held in `helping`, and
 * exclude each other through doingUndo and sweeping, which are set before an advert and cleared at
 * the end or by StopHelping. Supplies and counters are kept outside the board text, so an undo
 * doesn't give them back.
 */
#include <fmt/format.h>

#include "Games/Separate/FruitMerge/WatermelonGame.h"
#include "foundation/ListExtensions.h"
#include "toolkit/scene/Haptic.h"

// Undoing a drop, sweeping away small fruits, and saving the game.
namespace Watermelon {
namespace {

constexpr std::size_t LONGEST_HISTORY = 20;
// The reason to block taps while an undo is animated.
constexpr int UNDO_CAN_TAP = 2;
// The sound of a swept fruit starts before the fruit shrinks. Then the fruit is deleted.
constexpr float SECONDS_OF_SOUND_AHEAD = 0.03f, SHRINK_SECONDS = 0.1f, DELETE_SECONDS = 0.11f;

}  // namespace

// ---- Undo ----

void WatermelonGame::AddToHistory() {
  // Runs before the fruit leaves the holder, so the text has it as the current fruit. The position
  // is kept for redo.
  fullHistory.push_back({.state = SerializeStateCore(), .dropX = lastDropFruitXPos});
  if (fullHistory.size() > LONGEST_HISTORY) fullHistory.erase(fullHistory.begin());
  futureHistory.clear();
  UpdateButtons();
}

void WatermelonGame::OnUndoButtonClick() {
  PrefixedLog log("OnUndoButtonClick()");
  if (doingUndo) return log.Warning("Doing undo already, so not doing undo!?!? (shouldn't be possible?)");
  if (sweeping) return log.Warning("Doing sweep already, so not doing undo!");
  if (!CanTakeInput()) return;
  if (fullHistory.empty()) {
    log.Warning("no history, so returning.");
    return undoNotPossibleToast->OnConfusedInputEvent(ConfusedInput::WithoutLimit());
  }
  undoNotPossibleToast->OnCorrectEvent();
  // Set before a possible advert, so that a second tap is turned away in the meantime. If the game
  // is restarted by then, StopHelping has cleared doingUndo and the first callback does nothing.
  // The last callback clears the flags again.
  doingUndo = box->isHelping = true;
  UseOrEarn([self = Ref(this)]() -> int& { return self->counters.numUndosRemaining; }, RewardedAdReason::Undo,
            [self = Ref(this)] {
              // A new game may have started since the ad.
              if (self->doingUndo) self->helping = self->Start(self->DoUndo());
            },
            [self = Ref(this)] { self->doingUndo = self->box->isHelping = false; });
}

// Restores the board before the last drop, and lets the fruit fly back to where it came from.
Routine WatermelonGame::DoUndo() {
  PrefixedLog("DoUndo() #UNDO_ISSUE").Info(fmt::format("numUndosRemaining before: {}", counters.numUndosRemaining));
  StateInf entry = ListExtensions::RemoveLast(fullHistory);
  if (box->tuning.limitUndosToOne) fullHistory.clear();
  // Read before the board is replaced. If no collision point is known, the flight starts at the
  // fruit that is now in the holder.
  Vec2 start = box->lastDropFruitCollisionPoint.value_or(currentFruit->Pos());
  // If the text can't be read, the board stays as it is and no undo is subtracted.
  if (DeserializeStateCore(entry.state)) {
    SetCanTapForIndex(UNDO_CAN_TAP, false);
    futureHistory.push_back(std::move(entry));
    ++counters.numUndos;
    --counters.numUndosRemaining;
    UpdateButtons();
    FlyBack(start);
    // Saved before the animation, so leaving the game during the flight doesn't lose the undo.
    SaveState();
    co_await Seconds(box->tuning.undoDuration);
    // The pile starts to move once the fruit is back in the holder, and taps are accepted from
    // then on.
    box->EnablePhysics();
    SetCanTapForIndex(UNDO_CAN_TAP, true);
  }
  doingUndo = box->isHelping = false;
  UpdateButtons();
}

void WatermelonGame::FlyBack(Vec2 start) {
  float seconds = box->tuning.undoDuration;
  SceneObject& fruit = currentFruit->Object();
  // Restoring the board has already put the fruit at its drop position, so this is read before the
  // fruit is moved to the start of the flight.
  Vec3 end = fruit.Position();
  fruit.SetPosition(start);
  currentFruit->SetAlpha(0);
  Sequence(fruit).MoveTo(fruit, end, seconds).At(0).Value(0, 1, seconds, [fruit = currentFruit](float alpha) {
    fruit->SetAlpha(alpha);
  });
  FadeInAimLine(seconds);
  PlayAudio(undoSound);
}

void WatermelonGame::OnRedoButtonClick() {
  if (futureHistory.empty()) {
    return PrefixedLog("OnRedoButtonClick()").Warning("no future history, so returning.");
  }
  // The last entry is the most recently undone drop, so several undos are redone in reverse order.
  if (CanTakeInput()) DropAt(futureHistory.back().dropX);
}

void WatermelonGame::StopHelping() {
  // A stopped routine doesn't reach its last lines, so the flags and the blocks on taps that it
  // would have cleared are cleared here.
  helping.Stop();
  doingUndo = sweeping = sweepIsPaid = box->isHelping = false;
  SetCanTapForIndex(UNDO_CAN_TAP, true);
  SetCanTap(true);
}

// Derives the look of the buttons from the history, the counters and gameIsFinished, so it has to
// be called after these change.
void WatermelonGame::UpdateButtons() {
  undoButton->Object().SetActive(showUndoButton);
  undoButton->SetNumber(counters.numUndosRemaining);
  undoButton->SetInactive(fullHistory.empty() || gameIsFinished);
  redoButton->SetInactive(futureHistory.empty());
  UpdateSweepButton();
}

void WatermelonGame::UpdateSweepButton(PowerButton::Change change) {
  sweepButton->SetNumber(persistentInfo.numSweepsRemaining, change);
  sweepButton->SetInactive(counters.numSweeps >= box->tuning.maxSweepsPerGame || gameIsFinished);
}

// ---- Sweep ----

void WatermelonGame::OnSweepSmallFruitsClick() {
  PrefixedLog log("OnSweepSmallFruitsClick()");
  if (sweeping) return log.Warning("Not doing anything, as already sweeping!");
  if (doingUndo) return log.Warning("Not doing anything, as an undo is under way!");
  if (gameIsFinished || box->IsFrozen()) return;
  const auto& balls = box->AllBalls();
  auto small = std::ranges::count_if(balls, [](const Ref<Fruit>& fruit) { return fruit->index < SMALL_KINDS; });
  bool hasLarge = std::ranges::any_of(balls, [](const Ref<Fruit>& fruit) { return fruit->index >= 8; });
  // One small fruit among five is not worth a sweep, unless one of the five is of kind 8 or above.
  // Two small ones among four are enough. With fewer than four fruits, a sweep is refused.
  if (small == 0 || balls.size() < 4 || (small == 1 && balls.size() <= 5 && !hasLarge)) {
    noPointSweepingToast->Show();
    return;
  }
  if (counters.numSweeps >= box->tuning.maxSweepsPerGame) {
    return sweepNotPossibleToast->OnConfusedInputEvent(ConfusedInput::WithoutLimit());
  }
  sweepNotPossibleToast->OnCorrectEvent();
  if (persistentInfo.numSweepsRemaining > 0) return SweepSmallFruits();

  SaveState();
  sweeping = box->isHelping = true;
  auto sweep = [self = Ref(this)] {
    // The game was restarted during the advert. The earned sweep stays in the supply, and the
    // button shows the new number.
    if (!self->sweeping) return self->UpdateSweepButton(PowerButton::Change::Celebrated);
    self->SetCanTap(false);
    self->PlayAudio(self->rewardedSweepSound, {}, 0.15f);
    // Nothing has been subtracted yet. If a restart stops this delay, the player keeps the sweep.
    self->helping = self->DoAfterDelay(0.9f, [self] { self->SweepSmallFruits(); });
  };
  // The reward is added to the supply, and SweepSmallFruits then subtracts it like any other
  // sweep.
  ShowRewardedAd(sweep, RewardedAdReason::RemoveObjects,
                 {.onEarned = [self = Ref(this)] { ++self->persistentInfo.numSweepsRemaining; },
                  .callbackDelay = 0.1f,
                  .callbackOnFail = [self = Ref(this)] { self->sweeping = self->box->isHelping = false; }});
}

void WatermelonGame::SweepSmallFruits() {
  SetCanTap(false);
  // sweepIsPaid and both counters change before SaveState, so the saved game lacks the small
  // fruits and has the sweep subtracted. Otherwise a player who leaves halfway could get one
  // without the other.
  sweeping = sweepIsPaid = box->isHelping = true;
  ++counters.numSweeps;
  --persistentInfo.numSweepsRemaining;
  UpdateSweepButton();
  SaveState();
  helping = Start(SweepSmallFruitsCo());
}

Ref<Fruit> WatermelonGame::SmallestFruit() const {
  Ref<Fruit> smallest;
  for (const Ref<Fruit>& fruit : box->AllBalls()) {
    // Starting from SMALL_KINDS leaves the result null if there is no small fruit, which ends the
    // sweep. Among equal kinds, the first one is taken.
    if (fruit->index < (smallest ? smallest->index : SMALL_KINDS)) smallest = fruit;
  }
  return smallest;
}

// Removes the small fruits one after the other, starting with the smallest kind. In the meantime, others may fall and
// merge.
Routine WatermelonGame::SweepSmallFruitsCo() {
  PrefixedLog log("SweepSmallFruitsCo");
  log.Info("doing sweep....");
  bool skipped = false;
  // Searches again for each fruit, because merges during the waits change what is in the box.
  while (Ref<Fruit> fruit = SmallestFruit()) {
    if (!skipped) {
      int ballId = fruit->ballId;
      PlayAudio(deleteFruitSound);
      co_await Seconds(SECONDS_OF_SOUND_AHEAD);
      // The fruit may have merged during the wait. A different ballId means that the object now
      // stands for another ball.
      skipped = fruit->deleted || fruit->ballId != ballId;
      if (skipped) {
        // It has been merged in the meantime. Its sound is used for the next one.
        log.Warning(fmt::format("fruit deleted already! (this is ok - can happen) (prevBallId:{}, f:{})", ballId,
                                fruit->ToString()));
        continue;
      }
    }
    skipped = false;
    Haptic::MediumFeedback();
    box->DoDeleteEffect(*fruit);
    fruit->StopTweens();
    // While it shrinks, the fruit should no longer push others or merge with them.
    fruit->DisablePhysics();
    Sequence(fruit->Object()).ScaleTo(fruit->Object(), {}, SHRINK_SECONDS);
    box->DidDropOrMerge();
    // Slightly longer than the 0.1 seconds of shrinking, so the fruit has vanished before it is
    // deleted.
    co_await Seconds(DELETE_SECONDS);
    box->DeleteFruit(*fruit);
    // Waits for the rest of the delay. If that is 0.2 seconds in total, 0.09 remain after the 0.11
    // above.
    co_await Seconds(box->tuning.sweepFruitsDelayPerFruit - DELETE_SECONDS);
  }
  if (box->AllBalls().empty()) log.Warning("no fruits left!?");
  box->ResetOutOfBoundsTimers();
  SetCanTap(true);
  sweeping = sweepIsPaid = box->isHelping = false;
  UpdateButtons();
}

// ---- Saved games ----

std::string WatermelonGame::SerializeStateCore() const {
  SavedBoard board;
  board.currentFruit = FruitBox::ToSaved(*currentFruit);
  for (const Ref<Fruit>& fruit : nextPreviewFruits) board.nextPreviewFruits.push_back(FruitBox::ToSaved(*fruit));
  // If the player leaves during a sweep, it is completed in the saved game.
  box->SaveTo(board, sweepIsPaid ? SMALL_KINDS : 0);
  board.numMoves = numMoves;
  board.score = int(GetScore());
  board.dropX = ClampedX(lastDropFruitXPos);
  return board.ToText();
}

bool WatermelonGame::DeserializeStateCore(const std::string& text) {
  std::optional<SavedBoard> board = SavedBoard::FromText(text);
  // Checked before anything is cleared, so damaged text leaves the current board untouched.
  if (!board) return false;
  if (currentFruit) ClearObjects();
  box->Load(*board);
  currentFruit = box->FromSaved(board->currentFruit);
  for (const SavedFruit& fruit : board->nextPreviewFruits) nextPreviewFruits.emplace_back(box->FromSaved(fruit));
  numMoves = board->numMoves;
  SetScore(board->score);
  // Needs the current fruit, as its size limits the position and sets the height of the holder.
  SetDropFruitPos(board->dropX);
  PositionNextPreviewFruits();
  return true;
}

void WatermelonGame::GameIsAboutToExit() {
  SaveState();
  // The board is still visible for a moment, but nothing may change that isn't saved.
  box->DisablePhysics();
}

std::string WatermelonGame::SerializeState() const {
  PrefixedLogWithTimer log("Watermelon.SerializeState()");
  SaveStateInf inf{.mainState = SerializeStateCore(), .extraState = counters.ToText()};
  std::size_t count = fullHistory.size();
  // Of a history A, B, C, this keeps C as prevState and B as prevPrevState. Right after loading,
  // at most two drops can be undone.
  if (count > 0) inf.prevState = fullHistory[count - 1];
  if (count > 1) inf.prevPrevState = fullHistory[count - 2];
  return ToJson(inf);
}

void WatermelonGame::SaveState() {
  // Without a current fruit there is no complete board to write.
  if (!stateLoader || !currentFruit) return;
  stateLoader->SaveState([this] { return SerializeState(); }, gameIsFinished, persistentInfo);
}

bool WatermelonGame::DeserializeState(const std::string& text) {
  auto inf = FromJson<SaveStateInf>(text);
  std::optional<SavedCounters> savedCounters = SavedCounters::FromText(inf.extraState);
  // The counters are read first but assigned after the board has been restored, so a failure in
  // either leaves both as they were.
  if (!savedCounters || !DeserializeStateCore(inf.mainState)) return false;
  counters = *savedCounters;
  // The older entry goes first, because undo takes the last one.
  if (inf.prevPrevState) fullHistory.push_back(*inf.prevPrevState);
  if (inf.prevState) fullHistory.push_back(*inf.prevState);
  return true;
}

bool WatermelonGame::LoadState() {
  return stateLoader->LoadState([this](const std::string& text) { return DeserializeState(text); }, persistentInfo);
}

}  // namespace Watermelon
