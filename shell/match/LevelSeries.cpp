/*
 * Takes the player from level to level: touches go to the game's Play, and after a move
 * CheckForCompletion saves and looks whether the level is solved. If so, CompleteCo blocks taps,
 * celebrates and has the next level loaded, and OnLevelLoaded unblocks them. Restart, Track and
 * the hint counting need a record that is already loaded. Playing time lies partly in that record
 * and partly in puzzleTimer, and only the sum is complete.
 */
#include "shell/match/LevelSeries.h"

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "shell/match/MatchTexts.h"
#include "toolkit/look/Confetti.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/PaperButton.h"

namespace {

// One of the numbers 1 to 19, so a derived game must not use 2 for a reason of its own, or each
// would lift the other's block.
constexpr int CAN_TAP_LEVEL_SOLVED = 2;
// With secondsBeforePopup at 2, the sound comes 0.4 seconds after the start of CompleteCo, the
// card at 2, ClearBoard at 2.85, the next level at 3 and OnLevelComplete at 4.25.
constexpr float SECONDS_BEFORE_CELEBRATION = 0.4f, SECONDS_OF_POPUP = 1, SECONDS_TO_CLEAR = 0.15f,
                SECONDS_BEFORE_BREAK = 1.25f;
constexpr Vec2 POPUP{500, 464};
constexpr Placement REPORT_BUTTON = At(TOP_RIGHT, {-62, -220}, {84, 84});

bool IsOnButton(const Touch& touch) {
  std::vector<SceneObject*> objects = EventSystem::Get().ObjectsUnder(touch.position);
  return !objects.empty() && EventSystem::FindTapped(objects.front());
}

}  // namespace

void LevelSeries::OnFrame() {
  if (didShutdown() || !Progress()) return;
  auto touches = Input::Get().Touches();
  for (const Touch& touch : touches) {
    // Decided when a lone finger goes down and kept for the whole drag, so sliding onto or off a
    // button changes nothing.
    if (touch.phase == TouchPhase::Began && touches.size() == 1) touchIsForButton = IsOnButton(touch);
  }
  // Comes before BreakOffDrag, so that Play still sees the frame in which the finger is lifted.
  // Without touches, all_of is true, so BreakOffDrag also runs in idle frames.
  if (canTap()) Play();
  // While the finger stays down, a drag survives short periods in which taps are blocked.
  if (std::ranges::all_of(touches, &Touch::IsOver)) BreakOffDrag();
}

void LevelSeries::GameIsAboutToExit() {
  if (!Progress()) return;
  TrackLevelQuit();
  SaveState();
  StopRoutines();
  Sequence::KillAllWithin(Object());
}

void LevelSeries::Restart() {
  Progress()->level = 0;
  Progress()->numHintsRemaining = StartNumHints();
  LoadLevel(Level::New);
}

void LevelSeries::OnLevelLoaded(Loaded how) {
  // A celebration cut short by Restart must not go on to the next level. As it can no longer
  // finish, its block on taps is lifted here too.
  completing.Stop();
  SetCanTapForIndex(CAN_TAP_LEVEL_SOLVED, true);
  puzzleTimer.Reset();
  UpdateLevel(Progress()->level + 1);
  UpdateHintButton();
  if (how == Loaded::New) SaveState();
  how == Loaded::New ? TrackLevelStart() : TrackLevelResume();
  // The player left after solving this level, and before the next one appeared.
  if (IsSolved()) completing = Start(CompleteCo());
}

void LevelSeries::SaveState() {
  if (!Progress()) return;
  // Moves the time instead of copying it: 40000 ms in the record and 5000 on the timer become
  // 45000 and 0, so frequent saves count nothing twice.
  Progress()->timeSoFarOnThisPuzzleMs += puzzleTimer.GetMsAndReset();
  StoreProgress();
}

void LevelSeries::Track(LevelEventType type) {
  PrefixedLogWithTimer log("Track");
  const LevelProgress& progress = *Progress();
  TrackingExtraInfo inf;
  DescribeLevel(inf);
  if (type != LevelEventType::LevelBegin) {
    inf.Set("play_time_total", float(progress.timeSoFarOnThisPuzzleMs + puzzleTimer.Ms()) / 1000);
    inf.Set("hints_used", progress.hintsUsed);
  }
  Tracking::TrackLevelEvent(type, progress.level, EnumName(difficultySetting), inf);
}

// ---- Hints ----

void LevelSeries::OnHintClick() {
  if (!canTap() || !Progress()) return;
  BreakOffDrag();
  if (IsSolved()) return;
  dragToast->OnCorrectEvent();
  GiveOrEarnHint();
}

void LevelSeries::GiveHint() {
  // If no hint can be placed, the supply stays as it is. The counts change before
  // CheckForCompletion, which saves them and notices if the hint solved the level.
  if (PlaceARandomHint()) {
    ++Progress()->hintsUsed;
    Progress()->numHintsRemaining = std::max(0, Progress()->numHintsRemaining - 1);
  }
  UpdateHintButton();
  CheckForCompletion();
}

void LevelSeries::UpdateHintButton(PowerButton::Change change) {
  hintButton->SetNumber(std::max(0, Progress()->numHintsRemaining), change);
}

// ---- A solved level ----

void LevelSeries::CheckForCompletion() {
  if (completing.IsRunning()) return;
  // Saved after every move, so that no word, line or solved level is lost, however the app ends.
  SaveState();
  if (!IsSolved()) return;
  // Tracked here and not in CompleteCo, which OnLevelLoaded starts again for a level that was
  // solved before the player left.
  TrackLevelSuccess();
  completing = Start(CompleteCo());
}

Routine LevelSeries::CompleteCo() {
  SetCanTapForIndex(CAN_TAP_LEVEL_SOLVED, false);
  HideToast();
  popupWin->Deactivate();

  co_await Seconds(SECONDS_BEFORE_CELEBRATION);
  PlayAudio(winSound, {.pitch = 1.1f - 0.35f * Random::Get().Value()});
  confetti->Play();
  Celebrate();

  co_await Seconds(secondsBeforePopup - SECONDS_BEFORE_CELEBRATION);
  popupWin->Appear();
  co_await Seconds(SECONDS_OF_POPUP - SECONDS_TO_CLEAR);
  ClearBoard(SECONDS_TO_CLEAR);
  co_await Seconds(SECONDS_TO_CLEAR);
  OnWinPopupComplete();
}

void LevelSeries::OnWinPopupComplete() {
  popupWin->Disappear();
  // Runs apart from `completing`, so stopping that doesn't cancel it. The delay gives NextLevel
  // time to load and save first, as OnLevelComplete may reload the game.
  DoAfterDelay(SECONDS_BEFORE_BREAK, [self = Ref(this)] { self->OnLevelComplete(nullptr, 0); });
  NextLevel();
}

void LevelSeries::NextLevel() {
  if (CountSolvedLevel()) UpdateHintButton(PowerButton::Change::Celebrated);
  LoadLevel(Level::New);
}

// Call this before the first level is loaded, as OnLevelLoaded already sets the number on the hint
// button.
void AddLevelSeriesParts(SceneObject& safeArea, LevelSeries& game, const Placement& hintButton) {
  game.hintButton = AddPowerButton(safeArea, "Hint", hintButton, "hint");
  game.hintButton->SetInactive(false);
  game.hintButton->button->callback.onTap.Bind(&game, &LevelSeries::OnHintClick);

  game.reportIssueButton = AddRoundButton(safeArea, "ReportIssue", REPORT_BUTTON, "warning");
  game.reportIssueButton->callback.onTap.Bind(&game, &LevelSeries::OnReportIssueClick);
  game.reportIssueButton->Object().SetActive(false);

  SceneObject& win = AddElement(safeArea, "Win", Filling());
  win.Add<Canvas>().order = 10;
  SceneObject& card = AddImage(win, "Solved", At(CENTER, {0, 30}, POPUP), "kit/panel").Object();
  Image& well =
      AddImage(card, "Well", Filling({.left = 20, .top = 20, .right = 20, .bottom = 124}), "kit/round-24", Look::SUN);
  well.picture = well.picture.Scaled(1.33f);
  AddImage(well.Object(), "Picture", At(CENTER, {}, {}), "kit/pic-success");
  AddLabel(card, "Text", Across(0, 66, 64, 30), MatchTexts::SOLVED.GetStringaTradotta(), Look::TITLE);
  // Everything on the card fades with it.
  card.Add<CanvasGroup>();
  game.popupWin = card.Add<BTransition>();
  AnimationParameters in{.duration = 0.3f, .curve = Look::Back()}, out{.duration = 0.2f, .curve = Look::In()};
  game.popupWin->entryAnimation = {.scale = ScaleAnimation{{0.7f, 0.7f, 1}, in},
                                   .opacity = OpacityAnimation{0, {.duration = 0.15f}},
                                   .sound = {.sound = {FindClip("sounds/appear")}}};
  game.popupWin->exitAnimation = {.scale = ScaleAnimation{{0.94f, 0.94f, 1}, out},
                                  .opacity = OpacityAnimation{0, {.duration = out.duration}}};
  card.SetActive(false);

  // Belongs to `win` and not to the card, which is still inactive when the confetti starts.
  game.confetti = AddConfetti(win, At(CENTER, {}, {}));
  game.confetti->startsByItself = false;
  game.winSound = FindClip("sounds/solved");
}
