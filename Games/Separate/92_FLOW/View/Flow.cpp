/*
 * Turns touches into lines on the board and keeps the saved progress in step with the chosen
 * difficulty. Play hands the touches to the sequencer, which asks IsTouching whether a tile may
 * join and reports back through OnSelected, OnDeselected and OnTouchEnded. While the finger is
 * down, the drag lives in the sequencer; FinishDrag then gives it to state.board. The grid is
 * redrawn from the board and the drag together. OpenDifficulty loads the level last, as that needs
 * both the level list and the state.
 */
#include "Games/Separate/92_FLOW/View/Flow.h"

#include <fmt/format.h>

#include "Games/Separate/92_FLOW/FlowTexts.h"
#include "engine/base/EnumNames.h"
#include "foundation/ForDifficulty.h"
#include "toolkit/LevelCycle.h"
#include "toolkit/scene/Haptic.h"

namespace Flow {
namespace {

constexpr auto DRAG_TOAST = "dragFinger", WRONG_COLOUR_TOAST = "wrongColor";
constexpr float TOAST_SECONDS = 6;

// Margins around a tile, as fractions of its size. A free neighbour joins the line as soon as the finger is close to it
// and has left the last tile. To go back, and even more to cut another line, the finger must be farther away from the
// last tile.
constexpr float LEAVING = 0.1f, DRAWING_IN = 0.2f, GOING_BACK = 0.27f, CUTTING = 0.4f;

constexpr int LONGEST_TAP_MS = 150;
// The reactions to a finger that stays on a dot of another colour.
constexpr int MS_BEFORE_PULSE = 850, MS_BETWEEN_PULSES = 2500, MS_BEFORE_TOAST = 1000;

// These are positions in the variants list that goes to InitAbSettings, so the order must match
// it: OLD_CURVE has 4 variants, ALT_EASY 3 and CURVE 5.
enum AbIndex { OLD_CURVE, ALT_EASY, CURVE };

Vec3 GetCenterPos(const Tile& tile) { return {tile.Object().Position().XY(), 0}; }

}  // namespace

void Flow::OnFirstFrame() {
  LevelSeries::OnFirstFrame();
  scoreEffectPool = ParticleSystemPool(*this, *scoreEffect, effects.Get());
  InitAbSettings({.variants = {4, 3, 5}, .deprecated = {OLD_CURVE}});
  dragToast = CreateSmartToast(DRAG_TOAST, FlowTexts::HOW_TO_DRAG, {.seconds = TOAST_SECONDS});
  hintToast = CreateSmartToast("hint", FlowTexts::NEED_HELP, {.seconds = TOAST_SECONDS});
  hintToast->PointAt(&hintButton->Object());
  dotDifferentColorToast = CreateSmartToast(WRONG_COLOUR_TOAST, FlowTexts::SAME_COLOUR, {.seconds = TOAST_SECONDS});
  // Must follow the lines above: choosing the levels reads the A/B settings, and LoadLevel uses
  // hintToast.
  OpenDifficulty();
}

// ---- Levels ----

const Settings& Flow::GetSettings() const {
  return ForDifficulty(difficultySetting, easySettings, mediumSettings, hardSettings);
}

void Flow::OpenDifficulty() {
  LoadLevelSet();
  LoadState();
  LoadLevel(Level::SavedOrNew);
}

int Flow::DifficultyCurve() { return packChoice.DifficultyCurve(TryGetAbSetting(OLD_CURVE), TryGetAbSetting(CURVE)); }

void Flow::LoadLevelSet() {
  PrefixedLogWithTimer log("LoadLevelSet");
  std::optional<int> altEasy = FlowPackChoice::AltEasySet(TryGetAbSetting(ALT_EASY));
  levels = FlowLevel::LoadLevels(difficultySetting, DifficultyCurve(), altEasy.has_value(), altEasy.value_or(0));
}

void Flow::LoadState() {
  // Progress is kept apart for each difficulty, under a key such as "flow_Easy".
  stateLoader.emplace("flow_" + EnumName(difficultySetting));
  bool isLoaded = stateLoader->LoadState([this](const std::string& text) {
    // Colour numbers index the grid's paints, so a level that needs more colours than there are is
    // refused. With 12 paints, nPieces may be 12 but not 13.
    return state.DeserializeState(text) && state.board.Level().nPieces <= int(grid->colors.size());
  });
  // A save refused for its colours has already been read into state, so the whole state is
  // replaced.
  if (!isLoaded) state = StateForDiff(GetSettings());
}

void Flow::LoadLevel(Level which) {
  PrefixedLogWithTimer log("LoadLevel(#LOAD)");
  // A drag holds tiles of the old board, so it must not survive into the new one.
  sequencer->Reset();
  hintToast->OnLevelStartForStuckConsideration();
  // A fresh state has a level without pieces. SavedOrNew then has nothing to resume and begins a
  // new level.
  bool isNew = which == Level::New || state.board.Level().nPieces == 0;
  if (isNew) state.BeginLevel(LevelOfNumber(levels, state.level, "level#"));
  grid->LoadLevel(state.board);
  OnLevelLoaded(isNew ? Loaded::New : Loaded::Resumed);
}

void Flow::StoreProgress() {
  stateLoader->SaveState([this] { return state.SerializeState(); }, false);
}

void Flow::DescribeLevel(TrackingExtraInfo& inf) {
  inf.Set("game", std::string("flow"));
  inf.Set("level_id", state.board.Level().id);
  inf.Set("level_n", state.level);
  GetAbSettings()->AddToExtraInf(inf);
}

void Flow::OnReportIssueClick() {
  Log::Info(fmt::format("Flow feedback info: Level:{}\n{}", state.level, state.board.Level().ToString()));
}

void Flow::ResetProgress() {
  Log::Info(fmt::format("Resetting user progress for diff:{}, diffCurve:{}!", EnumName(difficultySetting),
                        DifficultyCurve()));
  stateLoader->ClearState();
  state = StateForDiff(GetSettings());
  LoadLevelSet();
  LoadLevel(Level::New);
}

// ---- Drawing ----

void Flow::Play() {
  if (stuckCheckTimer.Finished()) {
    stuckCheckTimer.Reset();
    hintToast->OnTickForStuckConsideration(state.StucknessFactor());
  }
  if (CheckForDifficultyChange()) {
    // The level being left is saved and reported first, because OpenDifficulty replaces both
    // stateLoader and state.
    SaveState();
    TrackLevelQuit();
    OpenDifficulty();
  }
  if (TouchIsForButton() || Input::Get().Touches().empty()) return;
  sequencer->CheckTouches(grid->AllTiles(), 999,
                          {.isTouching = [this](Tile& tile, Vec2 point, float) { return IsTouching(tile, point); },
                           .onSelected = [this](Tile&) { OnSelected(); },
                           .onDeselected = [this](Tile&, bool isTouchEnd) { OnDeselected(isTouchEnd); },
                           .getCenterPos = GetCenterPos,
                           .onTouchEnded = [this] { OnTouchEnded(); },
                           .onDeselectedMultiple = [this](const auto&, bool isTouchEnd) { OnDeselected(isTouchEnd); }});
  UpdateFingerCircle();
}

Board::Drag Flow::GetDrag() const {
  Board::Drag drag;
  for (const Ref<Tile>& tile : sequencer->selectedObjs) drag.push_back(tile->gridPos);
  return drag;
}

void Flow::SetDrag(const Board::Drag& drag) {
  sequencer->Reset();
  for (Vec2Int tile : drag) sequencer->AddObjectToLine(grid->GetTile(tile), GetCenterPos);
}

bool Flow::IsTouching(const Tile& tile, Vec2 point) {
  // The widest margin is tested first: on a tile of 160 units, 0.2 reaches 32 units beyond each
  // side. A solved board takes no more tiles.
  if (!tile.IsTouching(point, DRAWING_IN) || IsSolved()) return false;
  Board::Drag drag = GetDrag();
  Board::Step step = state.board.StepTo(drag, tile.gridPos);
  // A drag starts with the finger on the tile itself, without a margin. This return must stay
  // above drag.back(), which needs a tile.
  if (drag.empty()) return tile.IsTouching(point) && step.refusal == Board::Refusal::None;

  const Tile& last = grid->GetTile(drag.back());
  Vec2Int way = tile.gridPos - last.gridPos;
  bool isInDrag = std::ranges::count(drag, tile.gridPos) > 0, isTaken = state.board.GetLineForTile(tile.gridPos);
  // The lengths of the step add up to 1 for a neighbour across an edge, as {0, -1}, and to 2 for a
  // diagonal one. Tiles that don't draw the line in must have the finger on them.
  bool drawsIn = !isTaken && !isInDrag && std::abs(way.x) + std::abs(way.y) == 1 && !last.IsTouching(point, LEAVING);
  if (!drawsIn && !tile.IsTouching(point)) return false;

  // Has to come before the general refusal below, which would return without telling the player
  // why.
  if (step.refusal == Board::Refusal::WrongColour) OnWrongColour(drag[0]);
  if (step.refusal != Board::Refusal::None) return false;
  if (touchingWrongColorDotTimer) touchingWrongColorDotTimer->Reset();
  // The finger must be 64 units beyond the edge of the last tile to cut a line, which is 16 units
  // short of the next tile's centre. To go back in the drag, 43.2 units are enough.
  if (isTaken && last.IsTouching(point, CUTTING)) return false;
  if (isInDrag && &tile != &last && last.IsTouching(point, GOING_BACK)) return false;
  for (Vec2Int passed : step.between) sequencer->AddObjectToLine(grid->GetTile(passed), GetCenterPos);
  return true;
}

// For a finger that stays on the dot and is checked each frame, the other dot pulses just after
// 850 ms, and the toast hears of it just after 1000 ms, which restarts the first timer. The next
// pulse needs both 2500 ms since the last one and 850 ms on the restarted timer, so it comes at
// about 3850 ms.
void Flow::OnWrongColour(Vec2Int start) {
  if (!touchingWrongColorDotTimer) touchingWrongColorDotTimer.emplace();
  if (touchingWrongColorDotTimer->Ms() <= MS_BEFORE_PULSE) return;
  if (!lastBulgeOtherTimer || lastBulgeOtherTimer->Ms() > MS_BETWEEN_PULSES) {
    lastBulgeOtherTimer.emplace();
    BulgeOther(start);
  }
  if (touchingWrongColorDotTimer->Ms() <= MS_BEFORE_TOAST) return;
  dotDifferentColorToast->OnConfusedInputEvent();
  touchingWrongColorDotTimer->Reset();
}

void Flow::OnSelected() {
  Haptic::TrulyLightFeedback();
  Board::Drag drag = state.board.AfterJoining(GetDrag());
  // The board may answer with another drag than the one selected, for example one that starts at
  // the dot after a line was taken up in the middle. The sequencer must have it before the next
  // tile is judged.
  SetDrag(drag);
  if (drag.size() == 1) BulgeOther(drag[0]);
  grid->UpdateLines(state.board, drag);
  PlayNote(int(drag.size()) - 1);
}

void Flow::OnDeselected(bool isTouchEnd) {
  // At the end of a touch the line isn't being drawn back, and OnTouchEnded deals with it.
  if (isTouchEnd) return;
  grid->UpdateLines(state.board, GetDrag());
  PlayNote(int(sequencer->selectedObjs.size()) - 1);
}

void Flow::OnTouchEnded() {
  const auto& touching = sequencer->timeSinceLastTouchBeginTimer;
  // More than one tile counts as a line, and a single tile touched for less than 150 ms as a
  // confused tap. A longer press on one tile counts as neither.
  if (sequencer->selectedObjs.size() > 1) {
    dragToast->OnCorrectEvent();
    hintToast->OnCorrectInputForStuckConsideration();
  } else if (touching && touching->Ms() < LONGEST_TAP_MS) {
    dragToast->OnConfusedInputEvent();
  }
  FinishDrag();
}

// Keeps what has been drawn as a line, as the line that it has replaced is already gone.
void Flow::BreakOffDrag() {
  FinishDrag();
  // FinishDrag reads the selection, so the sequencer is emptied after it.
  sequencer->Reset();
  fingerCircle->Object().SetActive(false);
}

void Flow::FinishDrag() {
  if (sequencer->selectedObjs.empty()) return;
  bool isComplete = state.board.Finish(GetDrag());
  grid->UpdateLines(state.board, {});
  // Relies on Finish putting the new line at the end of the board's lines.
  if (isComplete) AnimateLineComplete(state.board.Lines().back());
  CheckForCompletion();
}

void Flow::UpdateFingerCircle() {
  SceneObject& circle = fingerCircle->Object();
  const Touch* touch = sequencer->DraggingTouch();
  if (!touch) return circle.SetActive(false);
  Vec2 point = Camera::Main()->PixelToWorld({touch->position, Camera::Main()->nearDistance}).XY();
  circle.SetActive(grid->IsTouching(point));
  if (!circle.IsActiveSelf()) return;
  circle.SetPosition({point, circle.Position().z});
  // The first tile is the dot that the line starts from, so its circle has the colour of the line.
  fingerCircle->color = sequencer->selectedObjs.front()->circle->color.WithAlpha(0.5f);
}

// ---- Hints and effects ----

// The hint is added to the board at once, so that a second tap gets another line.
bool Flow::PlaceARandomHint() {
  std::optional<Line> hint = state.board.FindHint();
  if (!hint) {
    Log::Error(IsSolved() ? "PlaceARandomHint - No candidates found to give a hint!?"
                          : "PlaceARandomHint - Too many repeats trying to give a hint!?");
    return false;
  }
  state.board.PlaceHint(*hint);
  AnimateLineComplete(*hint);
  for (Vec2Int dot : {hint->tiles.front(), hint->tiles.back()}) grid->GetTile(dot).ShowInnerCircle(0.4f, 0.2f);
  // The board and the drag are read when the delay is over, so what the player has drawn meanwhile
  // is shown too.
  DoAfterDelay(0.1f, [self = Ref(this)] { self->grid->UpdateLines(self->state.board, self->GetDrag()); });
  return true;
}

void Flow::AnimateLineComplete(const Line& line) {
  if (LastShownToastKey() == WRONG_COLOUR_TOAST) {
    DoAfterDelay(0.7f, [self = Ref(this)] {
      // Asks again after the delay, as another toast may have come up by then and should stay.
      if (self->LastShownToastKey() == WRONG_COLOUR_TOAST || self->LastShownToastKey() == DRAG_TOAST) HideToast();
    });
  }
  dotDifferentColorToast->OnCorrectEvent();
  PlayChord();
  for (Vec2Int dot : {line.tiles.back(), line.tiles.front()}) {
    Image& circle = *grid->GetTile(dot).circle;
    Bulge(circle);
    scoreEffectPool.PlayEffect(circle.Object().Position(), 5).color = circle.color;
  }
  Haptic::MediumFeedback();
}

void Flow::BulgeOther(Vec2Int dot) {
  const Grid2D<int>& cells = state.board.Level().grid;
  for (auto [cell, x, y] : cells) {
    // The two dots of a colour have the same value, while path cells have FlowLevel::PATH added.
    // For colour 2, just the other dot matches 2.
    if (cell == cells.Get(dot) && Vec2Int{x, y} != dot) Bulge(*grid->GetTile(x, y).circle);
  }
}

void Flow::Celebrate() {
  DoAfterDelay(0.2f, Haptic::HeavyFeedback);
  grid->BulgeAllLinesAndDots();
}

void Flow::PlayChord() {
  // These are the notes of the first, third and fifth tile of a line, as OnSelected plays step 0
  // for the first.
  for (int step : {0, 2, 4}) PlayNote(step);
}

}  // namespace Flow
