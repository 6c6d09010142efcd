/*
 * Runs a round of the game from set-up to the end screen: it turns touches into drops, keeps the
 * queue of next fruits filled and fades whatever the holder would cover. A touch goes through
 * ReadTouches to SetDropFruitPos and, on release, to DropFruit, which records the board for undo,
 * hands the fruit to the box and fetches the next one. That fruit is on its way while isArriving
 * is set, until its animation or an early touch calls FinishArrival. The box reports merges and
 * the end of the game through callbacks. Much of the code needs currentFruit, which is null
 * between ClearObjects and the creation or loading of a new board.
 */
#include "Games/Separate/FruitMerge/WatermelonGame.h"

#include "Games/Separate/FruitMerge/FruitMergeTexts.h"
#include "engine/base/EnumNames.h"
#include "engine/ui/Canvas.h"
#include "foundation/ListExtensions.h"
#include "shell/match/MatchTexts.h"
#include "toolkit/scene/Haptic.h"
#include "toolkit/touch/TouchExtensions.h"

namespace Watermelon {
namespace {

constexpr float SECONDS_BEFORE_END = 3;
constexpr float NEW_HIGH_SOUND_DELAY = 0.12f, NEW_BALL_SOUND_DELAY = 0.25f;
constexpr float SHUFFLE_SECONDS = 0.2f;
// In world units: how close the holder must be for a button to start fading, and for it to be invisible.
constexpr float FADES_FROM = 3.6f, HIDDEN_FROM = 2.6f, BUTTON_FADE_SECONDS = 0.15f;
// How close the holder's centre must be to the card with the next fruits for the holder to start fading, and for it to
// be invisible.
constexpr float HOLDER_FADES_FROM = 1.6f, HOLDER_HIDDEN_FROM = 0.9f;
// How far the holder's head reaches above the centre of the largest fruit that it can hold.
constexpr float HOLDER_REACHES = 4.1f;
// After a drop, the line reappears shortly after the next fruit.
constexpr float SECONDS_BEFORE_LINE = 0.05f, LINE_FADE_SECONDS = 0.25f;
// During this many moves at the beginning of a game, new fruits are only of the four smallest kinds.
constexpr int EASY_MOVES = 4;

// Rises linearly from 0 at hiddenFrom to 1 at fadesFrom, and stays at these values outside that
// range. With 2.6 and 3.6, a distance of 3.1 gives 0.5. The two limits must differ, as their
// difference is the divisor.
float OpacityAt(float distance, float hiddenFrom, float fadesFrom) {
  return std::clamp((distance - hiddenFrom) / (fadesFrom - hiddenFrom), 0.f, 1.f);
}

}  // namespace

void WatermelonGame::OnFirstFrame() {
  PrefixedLogWithTimer log("Fruit Merge start", {.logTimeTakenAsInfo = true});
  LevelControllerExt::OnFirstFrame();
  Canvas::FitAll();
  GameFrame::waitBeforeSetNotShowing = 1.2f;
  CreateHints();
  box->SetUp();
  InitAbSettings({.variants = AbRanges(), .deprecated = DeprecatedAbSettings()});
  // Sizes and queue length have to be in place before LoadState or Restart below, which create and
  // position fruits.
  ApplyAbSettingsAndUpdateUI();
  box->onMerge.Add([self = Ref(this)](int kind, bool isNewHigh) { self->OnMerge(kind, isNewHigh); });
  box->onFull.Add([self = Ref(this)] { self->OnBoxIsFull(); });
  ActivateRestartButton();

  // The difficulty is part of the key, so each difficulty has a saved game of its own. Until the
  // loader exists, SaveState does nothing.
  stateLoader.emplace("watermelon_" + EnumName(difficultySetting));
  if (!LoadState()) {
    Restart();
  } else if (numMoves == 0) {
    // No fruit has been dropped yet, so there is nothing to ask the player about. For a game with
    // moves, OnResumeYes enables the physics.
    box->EnablePhysics();
  } else {
    OnDidLoad();
  }
  UpdateButtons();
}

void WatermelonGame::CreateHints() {
  sweepNotPossibleToast = CreateSmartToast("sweepNotPossible", FruitMergeTexts::NO_MORE_SWEEPS, {.seconds = 5});
  undoNotPossibleToast = CreateSmartToast("undoNotPossible", MatchTexts::NO_UNDO, {.seconds = 5});
  sweepSuggestToast =
      CreateSmartToast("sweepSuggest", FruitMergeTexts::TRY_SWEEPING, {.seconds = 9, .extendHeight = 20});
  sweepSuggestToast->PointAt(&sweepButton->Object(), PointDir::UpLeft);
  noPointSweepingToast =
      CreateToast("noPointSweeping", FruitMergeTexts::SWEEP_LATER, {.seconds = 9, .extendHeight = 20});
}

void WatermelonGame::ApplyAbSettings() {
  Variants variants = [this](int setting) { return TryGetAbSetting(setting); };
  // Starts again from the usual tuning, so that calling this twice doesn't apply the variants on
  // top of each other.
  box->tuning = usualTuning;
  box->settings = GetSettings(difficultySetting);
  box->tuning.ApplyAbSettings(variants, difficultySetting, box->settings);
  // Fruit sizes are given for a model box and are scaled by width. If the box is 10 wide and the
  // model 5, the scale is 2, and a model size of 1.2 becomes 2.4.
  float scale = (box->MaxX() - box->MinX()) / box->tuning.modelGameArea.x;
  for (int kind = 0; kind < KIND_COUNT; ++kind) {
    box->fruitSizes[kind] = scale * box->tuning.GetModelFruitSize(kind, difficultySetting, variants);
  }
  box->ApplyTuning();
}

void WatermelonGame::ApplyAbSettingsAndUpdateUI() {
  // Comes first, as the choice of panel and the height of the line depend on the settings of the
  // box.
  ApplyAbSettings();
  ScaleNextPreviewParent();
  SetTopLinePos();
  UpdateButtons();
}

// Shows the panel that fits the number of next fruits.
void WatermelonGame::ScaleNextPreviewParent() {
  for (const Ref<SceneObject>& panel : nextPreviewFruitParents) panel->SetActive(panel == &PreviewPanel());
}

void WatermelonGame::SetTopLinePos() {
  Vec3 line = lineShowingTop->Position();
  lineShowingTop->SetPosition({line.x, box->OutOfBoundsTopY(), line.z});
}

void WatermelonGame::Restart() {
  // Otherwise the end screen of the previous game could still appear during the new one.
  ending.Stop();
  justDropped.Stop();
  StopHelping();
  ClearObjects();
  box->RestartNumbering();
  fullHistory.clear();
  futureHistory.clear();
  // Has to be 0 before InitNewGame, because DrawKind picks the kinds by the number of moves.
  numMoves = 0;
  SetScore(0);
  // Undos and the number of sweeps used belong to one game and go back to their defaults. The
  // supply of sweeps is in persistentInfo and carries over.
  counters = {.timeSoFarOnThisGame = PauseFreeTimer()};
  InitNewGame();
  SaveState();
  sweepSuggestToast->OnLevelStartForStuckConsideration();
}

void WatermelonGame::InitNewGame() {
  currentFruit = box->CreateFruit({0, box->InitialFruitPosY()}, DrawKind());
  CreateNextPreviewFruit();
  // Places the next fruits without an animation.
  PositionNextPreviewFruits();
  SetDropFruitPos(0);
  UpdateButtons();
}

void WatermelonGame::ClearObjects() {
  if (currentFruit) box->DestroyFruit(*currentFruit);
  // The exchange empties the queue before its fruits are destroyed, so the member doesn't hold on
  // to destroyed fruits.
  for (const Ref<Fruit>& fruit : std::exchange(nextPreviewFruits, {})) box->DestroyFruit(*fruit);
  currentFruit = nullptr;
  isArriving = false;
  Sequence::KillAllWithin(*holder);
  Sequence::KillAllWithin(verticalDottedLine->Object());
  // The fade may have been stopped halfway, which would leave the line partly transparent in the
  // next game.
  verticalDottedLine->Alpha = 1;
  box->Clear();
  gameIsFinished = false;
  boardFull->SetActive(false);
}

void WatermelonGame::OnResumeYes() {
  LevelControllerExt::OnResumeYes();
  box->EnablePhysics();
}

void WatermelonGame::FillTrackingInf(TrackingExtraInfo& inf) {
  inf.Set("num_moves", numMoves);
  inf.Set("num_undos", counters.numUndos);
  inf.Set("num_hints_used", counters.numSweeps);
  // Without a running timer, the play time is reported as 0.
  inf.Set("play_time_total", counters.timeSoFarOnThisGame ? counters.timeSoFarOnThisGame->Seconds() : 0);
}

void WatermelonGame::OnMerge(int kind, bool isNewHigh) {
  IncreaseScore(MergeScore(kind));
  PlayAudio(mergeSound);
  if (isNewHigh) PlayAudio(newHighSound, {}, NEW_HIGH_SOUND_DELAY);
}

void WatermelonGame::OnBoxIsFull() {
  Log::Info("#END_CHECK - game over!");
  // Set before saving, because SaveState passes it on, and before UpdateButtons, which disables
  // undo and sweep by it.
  gameIsFinished = true;
  SaveState();
  boardFull->SetActive(true);
  UpdateButtons();
  PlayAudio(fullSound);
  Haptic::HeavyFeedback();
  // Restart can cancel the end screen through this handle during these seconds.
  ending = DoAfterDelay(SECONDS_BEFORE_END,
                        [self = Ref(this)] { self->GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER); });
}

// ---- Every frame ----

void WatermelonGame::OnFrame() {
  if (!currentFruit) return;
  PrefixedLogWithTimer log("Fruits frame");
  // Touches come first: a drop replaces currentFruit and aiming moves the holder, and the fading
  // and the line below should use the new values.
  ReadTouches();
  MakeWayForHolder();
  if (CanTakeInput() && !ToastIsShowing()) ConsiderSuggestingSweep();
  // The line is hidden while the fruits are frozen, as it would run through them. In an undo, it already fades in.
  verticalDottedLine->Object().SetActive(!box->IsFrozen() || doingUndo);
  verticalDottedLine->DoUpdate(currentFruit->dotColor, currentFruit->Pos().x, box->InitialFruitPosY(),
                               verticalDottedLineEndY);
}

// Places the next fruits on their card. If the window size has changed, the card only has its new position after the
// frame.
void WatermelonGame::OnAfterFrame() {
  // PositionNextPreviewFruits stores the new centre, so this runs once per change of place. It
  // also stops animations of the queue.
  if (currentFruit && previewPlace != PlaceOf(PreviewPanel()).WorldCenter()) PositionNextPreviewFruits();
}

// An arriving fruit doesn't block input, as a touch then ends the arrival early. After a drop,
// justDropped runs for minTimeBetweenMoves.
bool WatermelonGame::CanTakeInput() const {
  return !gameIsFinished && !justDropped.IsRunning() && canTap() && !box->IsFrozen();
}

void WatermelonGame::ReadTouches() {
  for (const Touch& touch : Input::Get().Touches()) {
    if (touch.finger != 0) continue;
    Vec3 place = mainCamera->PixelToWorld({touch.position, 0});
    bool isOnBoard = place.y <= CloseButtonWorldPosBottomY() &&
                     !TouchExtensions::IsOver(touch, {undoButton->Object(), redoButton->Object(), sweepButton->Object(),
                                                      reportIssueButton->Object()});
    // A finger may go down before the next fruit is there, but not on a popup, a hint or a button.
    if (touch.phase == TouchPhase::Began) {
      // Decided when the finger goes down and kept until it is lifted. A press that starts on a
      // button and slides onto the board therefore drops nothing.
      ignoringTouch = !isOnBoard || !canTap() || gameIsFinished || ToastIsShowing();
    }
    if (!ignoringTouch && isOnBoard && CanTakeInput() && !ToastIsShowing()) {
      // Ends the arrival before the fruit is moved, or its animation would keep pulling it away
      // from the finger.
      FinishArrival();
      SetDropFruitPos(place.x);
      Input::Get().Hold(touch.finger);
      // The fruit falls where the finger is lifted. If that is over a button or during the wait
      // after a drop, it stays in the holder.
      if (touch.phase == TouchPhase::Ended) DropFruit();
    }
    if (touch.IsOver()) ignoringTouch = true;
  }
}

// Suggests sweeping when small fruits fill the box, as not everybody notices that this is possible.
void WatermelonGame::ConsiderSuggestingSweep() {
  const auto& balls = box->AllBalls();
  if (persistentInfo.numSweepsRemaining == 0 || !stuckCheckTimer.Finished() || balls.size() <= 10 ||
      counters.numSweeps >= box->tuning.maxSweepsPerGame) {
    return;
  }
  // Reset before the checks below, so that the fruits are not counted again in the next frame if
  // these checks fail.
  stuckCheckTimer.Reset();
  float top = box->BottomY();
  int small = 0;
  for (const Ref<Fruit>& fruit : balls) {
    top = std::max(top, fruit->Top());
    small += fruit->index < SMALL_KINDS;
  }
  if (top <= 4 || small <= 10) return;
  // Is 1 from 20 small fruits and a height of 6.5 on. With 15 small fruits and a height of 5.5, it
  // is 1 - 0.3 - 0.2 = 0.5. Near the lower limits of both it can fall slightly below 0.
  float stuckness = 1 - 0.06f * float(std::max(0, 20 - small)) - 0.2f * std::max(0.f, 6.5f - top);
  sweepSuggestToast->OnTickForStuckConsideration(stuckness);
}

// ---- Aiming and dropping ----

float WatermelonGame::ClampedX(float xPos) const {
  // Half the size keeps the whole fruit between the walls, so a larger fruit has a smaller range.
  // Needs a current fruit.
  return box->GetClampedPos({xPos, 0}, box->GetFruitSize(currentFruit->index) / 2).x;
}

void WatermelonGame::SetDropFruitPos(float xPos) {
  // Stored without clamping, so that FetchNextFruit can clamp it again for the size of the next
  // fruit.
  lastDropFruitXPos = xPos;
  currentFruit->Object().SetPosition({ClampedX(xPos), box->InitialFruitPosY(), 0});
  holder->SetPosition(PlaceForHolder(currentFruit->Pos().x));
  ShowHands();
}

Vec3 WatermelonGame::PlaceForHolder(float xPos) const {
  float size = box->GetFruitSize(currentFruit->index);
  // The hands sit a little above the fruit's centre. A fruit of size 2 puts the holder 0.6 + 1.63
  // = 2.23 above the drop height, with the default holderHeight.
  return {xPos, box->InitialFruitPosY() + size * 0.3f + holderHeight, 0};
}

void WatermelonGame::ShowHands() {
  closedHands->SetActive(!isArriving);
  openHands->SetActive(isArriving);
}

void WatermelonGame::MakeWayForHolder() {
  // The next fruits must stay visible, and the holder should not be half hidden behind them.
  Vec3 card = PlaceOf(PreviewPanel().Child(0)).WorldCorners()[0];
  // If the card is this far above the drop height, the holder fits underneath and needn't fade
  // because of it.
  bool isBelow = card.y - box->InitialFruitPosY() > HOLDER_REACHES;
  // The distance has a sign: once the holder is past the card's corner, it is negative and the
  // opacity is 0.
  float opacity = isBelow ? 1 : OpacityAt(card.x - holder->Position().x, HOLDER_HIDDEN_FROM, HOLDER_FADES_FROM);
  // Limits the change per frame, so a full fade takes 0.15 seconds. A frame of 0.03 seconds
  // changes the opacity by at most 0.2.
  float step = Clock::Get().DeltaTime() / BUTTON_FADE_SECONDS;
  for (const Ref<CanvasGroup>& button : besideHolder) {
    float distance = std::abs(PlaceOf(button->Object()).WorldCenter().x - holder->Position().x);
    float beside = OpacityAt(distance, HIDDEN_FROM, FADES_FROM);
    // Buttons make way only while the player aims with a fruit that has arrived. Otherwise they
    // return to full opacity.
    button->opacity += std::clamp((ignoringTouch || isArriving ? 1 : beside) - button->opacity, -step, step);
    // The holder should not be behind a button either, which can happen after an undo.
    opacity = std::min(opacity, 1 - button->opacity * (1 - beside));
  }
  // Both pairs of hands get the value, so that ShowHands can swap them without a jump in opacity.
  for (const Ref<SceneObject>& hands : {closedHands, openHands}) hands->Get<Sprite>()->color.a = opacity;
}

void WatermelonGame::DropFruit() {
  // Has to come before the drop, as undo needs the board with this fruit still in the holder.
  AddToHistory();
  box->Drop(*currentFruit);
  // The callback is empty because just the running time of the handle matters, which CanTakeInput
  // checks.
  justDropped = DoAfterDelay(box->tuning.minTimeBetweenMoves, [] {});
  PlayAudio(ballDropSound, {.volume = 0.7f});
  PlayAudio(newBallSound, {.volume = 0.7f}, NEW_BALL_SOUND_DELAY);
  sweepSuggestToast->OnCorrectInputForStuckConsideration();
  // Draws a new kind while numMoves doesn't include this drop yet. Swapping this with the
  // increment would change when the fifth kind can first appear.
  FetchNextFruit();
  ++numMoves;
  SaveState();
}

void WatermelonGame::FetchNextFruit() {
  const Tuning& tuning = box->tuning;
  currentFruit = ListExtensions::RemoveFirst(nextPreviewFruits);
  // The fruit may still be growing or moving up in the queue, which would compete with the
  // animation below.
  currentFruit->StopTweens();
  currentFruit->SetInQueue(false);
  CreateNextPreviewFruit();

  isArriving = true;
  ShowHands();
  Sequence::KillAllWithin(verticalDottedLine->Object());
  verticalDottedLine->Alpha = 0;
  SceneObject& next = currentFruit->Object();
  float size = box->GetFruitSize(currentFruit->index);
  // Without recentring, the next fruit goes to where the last one was aimed, as far as its own
  // size allows.
  Vec3 place{tuning.recenterAfterEachDrop ? 0 : ClampedX(lastDropFruitXPos), box->InitialFruitPosY(), 0};
  float seconds = tuning.previewToDropPointMoveTime;
  currentFruit->SetAlpha(0);
  // Position and size change together, while the fruit fades in during the last part. With 0.5
  // seconds and showMovingToDropPointFrom at 0.4, it is invisible for 0.2 seconds and fades in
  // over 0.3.
  Sequence(next)
      .MoveTo(next, place, seconds)
      .At(0)
      .ScaleTo(next, {size, size}, seconds)
      .At(seconds * tuning.showMovingToDropPointFrom)
      .Value(0, 1, seconds * (1 - tuning.showMovingToDropPointFrom),
             [fruit = currentFruit](float alpha) { fruit->SetAlpha(alpha); })
      .Wait(SECONDS_BEFORE_LINE)
      .Call([self = Ref(this)] { self->FinishArrival(); });
  // The hands stay where they are for a moment after the drop.
  Sequence(*holder).Wait(seconds * 0.3f).MoveTo(*holder, PlaceForHolder(place.x), seconds * 0.7f);
}

void WatermelonGame::FinishArrival() {
  // Both the end of the animation and a touch call this, the latter in each frame of aiming. The
  // exchange lets just the first call through.
  if (!std::exchange(isArriving, false)) return;
  currentFruit->StopTweens();
  Sequence::KillAllWithin(*holder);
  currentFruit->SetAlpha(1);
  box->SetFruitScale(*currentFruit, FruitBox::Weight::Normal);
  // Keeps the x that the fruit has reached, but puts it at the drop height at once. As isArriving
  // is now false, this also shows the closed hands.
  SetDropFruitPos(currentFruit->Pos().x);
  FadeInAimLine(LINE_FADE_SECONDS);
}

void WatermelonGame::FadeInAimLine(float seconds) {
  verticalDottedLine->Alpha = 0;
  Sequence(verticalDottedLine->Object()).Value(0, 1, seconds, [line = verticalDottedLine](float alpha) {
    line->Alpha = alpha;
  });
}

// ---- The queue ----

int WatermelonGame::DrawKind() const { return Random::Get().Below(numMoves <= EASY_MOVES ? 4 : 5); }

void WatermelonGame::CreateNextPreviewFruit() {
  const Tuning& tuning = box->tuning;
  // Adds one fruit after a drop, and the whole queue at the start of a game.
  while (int(nextPreviewFruits.size()) < box->settings.numPreviewFruits) {
    nextPreviewFruits.emplace_back(box->CreateFruit({}, DrawKind()));
    nextPreviewFruits.back()->SetInQueue(true);
  }
  for (std::size_t i = 0; i < nextPreviewFruits.size(); ++i) {
    SceneObject& fruit = nextPreviewFruits[i]->Object();
    Vec3 place = GetPositionForNextPreviewFruit(int(i));
    // The fruits that were already waiting slide to their new places. The last one is new and
    // grows from nothing at its place.
    if (&fruit != &nextPreviewFruits.back()->Object()) {
      Sequence(fruit).Wait(tuning.shufflePreviewFruitDelay).MoveTo(fruit, place, SHUFFLE_SECONDS);
      continue;
    }
    float size = box->PreviewSize(nextPreviewFruits[i]->index);
    fruit.SetPosition(place);
    fruit.SetLocalScale(0);
    Sequence(fruit).Wait(tuning.newPreviewFruitDelay).ScaleTo(fruit, {size, size}, tuning.newPreviewFruitScaleInTime);
  }
}

Vec3 WatermelonGame::GetPositionForNextPreviewFruit(int i) const {
  Vec3 centre = PlaceOf(PreviewPanel()).WorldCenter();
  // Centres the row on the card. Three fruits get -1, 0 and 1 times the spacing, two get -0.5 and
  // 0.5, and a single one gets 0. The queue must be complete before this is called.
  float place = float(i) - float(nextPreviewFruits.size() - 1) / 2;
  return {centre.x + place * box->tuning.previewFruitSpacing, centre.y, 0};
}

void WatermelonGame::PositionNextPreviewFruits() {
  previewPlace = PlaceOf(PreviewPanel()).WorldCenter();
  for (std::size_t i = 0; i < nextPreviewFruits.size(); ++i) {
    Fruit& fruit = *nextPreviewFruits[i];
    // A running animation would move the fruit away from the place set here.
    fruit.StopTweens();
    fruit.SetInQueue(true);
    fruit.Object().SetLocalScale(box->PreviewSize(fruit.index));
    fruit.Object().SetPosition(GetPositionForNextPreviewFruit(int(i)));
  }
}

}  // namespace Watermelon
