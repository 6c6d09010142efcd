/*
 * Runs a match in a circle: ExecuteTurnChange opens a turn, a lifted finger or the computer
 * supplies a line, and OnLineTouchedThisTurn draws it for either of them. The board decides which
 * boxes close, and _currentPlayerTurn decides whose colour, sound and points they get, so it may
 * change only after a move is fully drawn. A line that closes nothing passes the turn, while one
 * that closes a box leads through the chain back to the same player. Taps are off from the start
 * of a move until AskForLine.
 */
#include "Games/Separate/DotsAndBoxes/DotsBoxesController.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/Sequence.h"
#include "shell/match/OnlineTurns.h"
#include "toolkit/scene/Haptic.h"

namespace DotsBoxes {
namespace {

// In seconds.
constexpr float LINE_APPEARS = 0.15f, BOX_APPEARS = 0.3f, LINE_FADES = 0.25f;
constexpr float HINTED = 0.45f;  // opacity
// A line grows from its centre. If it is already highlighted under the finger, it is pressed onto the card instead.
constexpr Vec3 SHORT{0.2f, 1, 1}, THICK{1, 1.5f, 1};
// How far a finger may be from a line's centre, along the line and across it, relative to the pitch. Farther away, it
// is on a dot or in the centre of a box, and means no line. A highlighted line stays highlighted within DRAWN_REACH,
// too.
constexpr Vec2 REACH{0.42f, 0.38f}, DRAWN_REACH{0.65f, 0.3f};

// Overshoots full size slightly before settling. The full colour also replaces the paler one of a
// highlight.
void Appear(Image& image, Color color, Vec3 fromScale, float seconds) {
  SceneObject& object = image.Object();
  image.color = color;
  object.SetActive(true);
  object.SetLocalScale(fromScale);
  Sequence(object).ScaleTo(object, {1, 1}, seconds, Ease::OutBack);
}

}  // namespace

void DotsBoxesController::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  SetCanTap(false);
  _gameCPU = ComputerForDifficulty();
  OnlineTurns::Prepare(*this);
  UpdateScoreUI();
}

void DotsBoxesController::Initialize() {
  LevelControllerExt::Initialize();
  // Against the computer the person always starts, as BLUE is the computer's side.
  Start(ExecuteTurnChange(isVsComputer ? Player::RED : GameView::Present().GetNextStartingPlayer()));
}

void DotsBoxesController::TurnTimerCompleted() {
  // Pending routines could still draw lines or change the turn after the result, so they are
  // stopped first.
  StopRoutines();
  GameFinished(PlayerMethods::Invert(_currentPlayerTurn), _victoryScreenDelay);
}

// ---- The finger ----

void DotsBoxesController::OnHold(Tocco& touch) {
  std::optional<int> line = FreeLineUnder(touch);
  if (line) touch.Hold();
  Hint(line);
}

void DotsBoxesController::OnRelease(Tocco& touch) {
  std::optional<int> line = FreeLineUnder(touch);
  Hint(line);
  // Forgets the line without hiding it: it stays visible for LineIsCompleted, and the next
  // highlight won't switch it off.
  hinted.reset();
  if (!line) return;
  Haptic::LightFeedback();
  Start(OnLineTouchedThisTurn(*line));
}

std::optional<int> DotsBoxesController::FreeLineUnder(const Tocco& touch) const {
  if (!canTap() || !touch.isOnGameObject) return std::nullopt;
  auto away = [&](int line) {
    Vec2 place = _lines[line]->Object().ToLocal(touch.positionWorld).XY() / PITCH;
    return Vec2{std::abs(place.x), std::abs(place.y)};
  };
  // A finger that draws a line from dot to dot ends slightly beyond it.
  if (hinted && away(*hinted).x < DRAWN_REACH.x && away(*hinted).y < DRAWN_REACH.y) return hinted;
  for (int line = 0; line < DotsBoard::LINES; ++line) {
    // The sum cuts each line's zone to a diamond, and the diamonds of neighbouring lines don't
    // overlap, so at most one line fits. A finger 0.3 along and 0.25 across gives 0.55 and belongs
    // to the neighbour, from whose centre it is 0.25 along and 0.2 across.
    auto [along, across] = away(line);
    if (!board.IsCompleted(line) && along < REACH.x && across < REACH.y && along + across < 0.5f) return line;
  }
  return std::nullopt;
}

void DotsBoxesController::Hint(std::optional<int> line) {
  if (line == hinted) return;
  if (hinted) _lines[*hinted]->Object().SetActive(false);
  hinted = line;
  if (!line) return;
  _lines[*line]->color = Mover().color.WithAlpha(HINTED);
  _lines[*line]->Object().SetActive(true);
}

// ---- Lines and boxes ----

Routine DotsBoxesController::OnLineTouchedThisTurn(int line) {
  SetCanTap(false);
  OnlineTurns::Stop(*this);
  // Runs before the new line is drawn, so that only earlier moves fade and the new one keeps its
  // player's colour.
  ChangeLinesToStatic();
  PlayAudio(_lineCompletedSFX, {.pitch = Mover().soundPitch, .randomPitch = 0.03f});
  int closed = LineIsCompleted(line);
  // The last free line of a board always closes a box, so a full board never gets to the turn
  // change.
  if (closed > 0) {
    co_await ExecuteAutoplay(line, closed);
  } else {
    co_await Seconds(_turnChangeDelay);
    co_await ExecuteTurnChange(PlayerMethods::Invert(_currentPlayerTurn));
  }
}

Routine DotsBoxesController::ExecuteAutoplay(int line, int closed) {
  co_await Seconds(float(closed) * _delayBetweenPlays);
  std::vector<int> chain = board.ChainAfter(line);
  for (int next : chain) {
    co_await Seconds(_delayBetweenPlays);
    LineIsCompleted(next);
  }
  OnAutoPlayCompleted();
}

void DotsBoxesController::OnAutoPlayCompleted() {
  if (gameWon()) return;
  // OnLineTouchedThisTurn has stopped the online turn, so it is started again for the same player.
  OnlineTurns::Start(*this, _currentPlayerTurn);
  AskForLine();
}

int DotsBoxesController::LineIsCompleted(int line) {
  // Whether the line is highlighted must be read before Appear makes it active.
  Appear(*_lines[line], Mover().color, _lines[line]->Object().IsActive() ? THICK : SHORT, LINE_APPEARS);
  std::vector<int> closed = board.Draw(line);
  for (int box : closed) OnBoxCompletedThisTurn(box);
  // Comes after the boxes are scored, as the winner depends on the final score.
  CheckForEndgame();
  return int(closed.size());
}

void DotsBoxesController::OnBoxCompletedThisTurn(int box) {
  Appear(*_boxes[box], Mover().color, {0, 0, 1}, BOX_APPEARS);
  PlayAudio(_boxCompletedSFX, {.pitch = Mover().soundPitch});
  IncreasePlayerScore(_currentPlayerTurn, 1, {.callVictoryCallbackAutomatically = false});
}

void DotsBoxesController::ChangeLinesToStatic() {
  for (int line = 0; line < DotsBoard::LINES; ++line) {
    Drawable& sprite = *_lines[line];
    if (!board.IsCompleted(line) || sprite.color == _lineStaticColor) continue;
    BrenvikTween::Colore(sprite, _lineStaticColor, LINE_FADES)->SetCancellaTweenSimili();
  }
}

void DotsBoxesController::CheckForEndgame() {
  // A tie can't occur: the 25 boxes give a point each, so the closest result is 13 to 12.
  if (board.IsFull()) GameFinished(GetDifferenceInScores() < 0 ? Player::BLUE : Player::RED, _victoryScreenDelay);
}

void DotsBoxesController::UpdateScoreUI() const {
  if (playingOnlineMode()) return;
  GameView::Present().PlaceUIScoreAtBottom();
  GameView::Present().PlaceUIExitAtTop();
}

// ---- Turns ----

Routine DotsBoxesController::ExecuteTurnChange(Player player) {
  SetCanTap(false);
  _currentPlayerTurn = player;
  GameView::Present().ChangeTurn(player);
  OnlineTurns::Start(*this, player);
  if (!IsComputersTurn()) co_await Seconds(_turnEnableInputDelay);
  AskForLine();
}

void DotsBoxesController::AskForLine() {
  SetCanTap(!IsComputersTurn());
  if (IsComputersTurn()) Start(StartPlayRoutine());
}

Routine DotsBoxesController::StartPlayRoutine() {
  co_await LetThePlayerFollow(playingOnlineMode()
                                  ? Random::Get().Range(_delayToStartTurnOnOnline.x, _delayToStartTurnOnOnline.y)
                                  : _delayToStartTurn.GetValue(difficultySetting));
  Start(OnLineTouchedThisTurn(_gameCPU.SelectBoxToPlay(board, Random::Get())));
}

DotsBoxesCPU DotsBoxesController::ComputerForDifficulty() const {
  auto chance = [&](const DifficultyValue& offline, Vec2 online) {
    if (!playingOnlineMode()) return offline.GetValue(difficultySetting);
    // With a range from 0.75 to 1, a calculated difficulty of 0.5 gives a chance of 0.875.
    return Lerp(online.x, online.y, std::clamp(difficultyCalculated(), 0.f, 1.f));
  };
  return {chance(_findThreeLinerPercentage, _findThreeLinerPercentageOnOnline),
          chance(_avoidTwoLinerPercentage, _avoidTwoLinerPercentageOnOnline)};
}

}  // namespace DotsBoxes
