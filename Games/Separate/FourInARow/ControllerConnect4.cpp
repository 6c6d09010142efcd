/*
 * Runs a match: it turns touches into a floating pin and a column, plays the moves on the board
 * and shows them with falling pins. OnHold picks the column and PinRelease starts PlayTurn, which
 * disables the input, drops the pin and, against the computer, begins the search while the pin
 * falls. Once it has landed, the turn passes on, and either PlayColumnAi answers or the input
 * returns. `_board` is updated as soon as a pin is dropped, so the end of the game is known before
 * the pin lands, whereas `_currentTurn` changes after the landing.
 */
#include "Games/Separate/FourInARow/ControllerConnect4.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/Sequence.h"
#include "foundation/ThreadUtil.h"
#include "shell/match/OnlineTurns.h"
#include "toolkit/scene/Haptic.h"

namespace Connect4 {
namespace {

// In seconds.
constexpr float APPEAR = 0.2f, COMPUTER_PONDERS = 0.4f, COMPUTER_SLIDES = 0.4f;
constexpr float BEFORE_END_SCREEN = 1, WIPE = 0.3f, WIPE_STEP = 0.015f;
constexpr float HIGHLIGHTED = 0.5f;  // opacity
constexpr int MIDDLE_COLUMN = Connect4Board::Columns / 2;
// How fast a pin glides to its position: the distance shrinks to e^-30 in a second.
constexpr float GLIDE = 30;

void PopUp(SceneObject& object) {
  object.SetActive(true);
  object.SetLocalScale(0);
  Sequence(object).ScaleTo(object, {1, 1}, APPEAR, Ease::OutBack);
}

}  // namespace

// Row 0 is the top one. With 7 columns, 6 rows and cells of 128, {0, 0} gives (-384, 320) and {6,
// 5} gives (384, -320).
Vec2 MiddleOf(Vec2Int cell) {
  return Vec2{float(2 * cell.x + 1 - Connect4Board::Columns), float(Connect4Board::Rows - 1 - 2 * cell.y)} * (CELL / 2);
}

void ControllerConnect4::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  if (isVsComputer) ShowBannerAd();
  StartGame();
  OnlineTurns::Prepare(*this);
  if (playingOnlineMode()) return;
  GameView::Present().ShowUIScore(false);
  GameView::Present().PlaceUIExitAtTop();
}

void ControllerConnect4::StartGame() {
  // The routines of a turn in progress hold on to pins that are destroyed next, so they must end
  // first.
  StopRoutines();
  while (pins->ChildCount() > 0) pins->Child(0).DestroyNow();
  _board = {};
  // The computer moves only in answer to PlayTurn, so the player, red, has to begin against it.
  _currentTurn = isVsComputer ? Player::RED : GameView::Present().GetNextStartingPlayer();
  ShowFloatingPiece();
}

void ControllerConnect4::Initialize() {
  LevelControllerExt::Initialize();
  Start(ChangeCameraColorAndShowTurnAnimation());
}

// The player whose time is up loses. Stopping the routines keeps a pending turn change from
// enabling the input again.
void ControllerConnect4::TurnTimerCompleted() {
  StopRoutines();
  SetInputEnabled(false);
  GameFinished(PlayerMethods::Invert(_currentTurn), _delayBeforeWinnerAnimation);
}

// ---- The pin under the finger ----

void ControllerConnect4::OnHold(Tocco& touch) {
  if (!canTap()) return;
  bool isOnBoard = InputBoard->Box().Contains(InputBoard->Object().ToLocal(touch.positionWorld).XY());
  // Leaving the board clears the column, so that a release out there drops nothing.
  if (!touch.isOnGameObject || !isOnBoard) return ResetFloatingPiece();
  touch.Hold();

  float left = MiddleOf({0, 0}).x;
  float x = std::clamp(pins->ToLocal(touch.positionWorld).x, left, -left);
  // Must precede Highlight, which sets `_lastHighlightedCol`: an empty one marks the first frame
  // of a hold, in which the pin begins to glide.
  MoveFloatingPiece(x, _lastHighlightedCol ? Way::Follow : Way::Glide);
  // For x = 100, (100 + 384) / 128 = 3.78 gives column 4; the clamping keeps the result from 0 to
  // 6.
  Highlight(int(std::nearbyint((x - left) / CELL)));
}

void ControllerConnect4::PinRelease() {
  std::optional<int> column = _lastHighlightedCol;
  float x = _floatingPiece->Object().LocalPosition().x;
  ResetFloatingPiece();
  if (!column || !canTap()) return;
  if (_board.ColumnFree(*column)) Start(PlayTurn(*column, x));
}

void ControllerConnect4::OnFrame() {
  if (!canTap() && _lastHighlightedCol) ResetFloatingPiece();
  // The exponential makes the glide independent of the frame rate: at 60 frames a second, each
  // frame keeps e^-0.5, about 61 %, of the distance.
  floatingLag *= std::exp(-GLIDE * Clock::Get().DeltaTime());
  MoveFloatingPiece(floatingX, Way::Follow);
}

void ControllerConnect4::MoveFloatingPiece(float x, Way way) {
  SceneObject& piece = _floatingPiece->Object();
  // The lag is chosen so that the pin doesn't jump: at 0 with a target of -384, it becomes 384,
  // and OnFrame shrinks it. A hidden pin gets none and stands at its target at once.
  if (way == Way::Glide) floatingLag = piece.IsActive() ? piece.LocalPosition().x - x : 0;
  floatingX = x;
  piece.SetLocalPosition({x + floatingLag, _pieceStartPosition});
}

void ControllerConnect4::ShowFloatingPiece() {
  _floatingPiece->color = (_currentTurn == Player::RED ? _rPiece : _bPiece)->Object().Get<Image>()->color;
  ResetFloatingPiece();
  PopUp(_floatingPiece->Object());
}

void ControllerConnect4::ResetFloatingPiece() {
  Highlight({});
  MoveFloatingPiece(MiddleOf({MIDDLE_COLUMN, 0}).x, Way::Glide);
}

void ControllerConnect4::Highlight(std::optional<int> column) {
  if (column == _lastHighlightedCol) return;
  auto fade = [&](int index, float opacity) {
    Drawable& highlight = *_BoardBackgroudHighlights[index];
    BrenvikTween::Alpha(highlight, opacity, _highlightTime)->SetCancellaTweenSimili();
  };
  if (_lastHighlightedCol) fade(*_lastHighlightedCol, 0);
  _lastHighlightedCol = column;
  if (!column) return;
  fade(*column, HIGHLIGHTED);
  PlayAudio(_highlightingColumnSoundEffect, {.volume = 0.5f, .channel = 3});
}

void ControllerConnect4::SetInputEnabled(bool on) {
  SetCanTap(on);
  on ? ShowFloatingPiece() : _floatingPiece->Object().SetActive(false);
}

// ---- Turns ----

Routine ControllerConnect4::PlayTurn(int column, float x) {
  SetInputEnabled(false);
  OnlineTurns::Stop(*this);
  Connect4Pin& pin = PlacePin(x);
  Drop(pin, column);
  if (_board.CheckGameEnd()) {
    co_await EndGame();
    co_return;
  }

  // The computer thinks while the pin falls.
  std::future<int> answer = isVsComputer ? StartSearch() : std::future<int>();
  co_await SetInputActiveAfterPinHitBottom(pin);
  if (isVsComputer) Start(PlayColumnAi(std::move(answer)));
}

std::future<int> ControllerConnect4::StartSearch() const {
  // The task gets copies of the board, the depth and a seed that is drawn here, so the search uses
  // neither the controller nor the shared random generator.
  return ThreadUtil::Compute("PlayMinMaxAi", [board = _board, depth = Ai::Depth(GetDifficultyInterval().y),
                                              seed = Random::Get().NextBits()](std::stop_token stop) {
    Random random(seed);
    return Ai::PlayMinMaxAi(board, depth, random, stop);
  });
}

Routine ControllerConnect4::PlayColumnAi(std::future<int> answer) {
  if (playingOnlineMode()) co_await Seconds(Random::Get().Range(_delayToStartTurnForAI.x, _delayToStartTurnForAI.y));
  co_await Seconds(COMPUTER_PONDERS);
  Connect4Pin& pin = PlacePin(MiddleOf({MIDDLE_COLUMN, 0}).x);
  PopUp(pin.Object());
  co_await Seconds(APPEAR);
  // Polls without waiting, as a blocking get() would hold up the frames during a long search.
  co_await Until([&] { return answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
  co_await LetThePlayerFollow(0);

  int column = answer.get();
  Sequence slide(pin.Object());
  slide.MoveLocallyTo(pin.Object(), {MiddleOf({column, 0}).x, _pieceStartPosition}, COMPUTER_SLIDES, Ease::InOutQuad);
  co_await Until([&] { return !slide.IsRunning(); });
  Drop(pin, column);
  if (_board.CheckGameEnd()) {
    co_await Until([&] { return pin.HasCollided; });
    co_await Seconds(_waitAfterPinHitsTheBottom);
    co_await EndGame();
  } else {
    Start(SetInputActiveAfterPinHitBottom(pin));
  }
}

Connect4Pin& ControllerConnect4::PlacePin(float x) {
  Connect4Pin& pin = Instantiate(_currentTurn == Player::RED ? *_rPiece : *_bPiece, pins.Get());
  pin.Object().SetLocalPosition({x, _pieceStartPosition});
  return pin;
}

void ControllerConnect4::Drop(Connect4Pin& pin, int column) {
  bool isRed = _currentTurn == Player::RED;
  // Comes before Fall, because TopRow has to name the cell that this coin has just taken.
  _board.DropCoin(isRed ? RED : BLUE, column);
  pin.Start(pin.Fall(MiddleOf({column, _board.TopRow(column)}), [sound = _pinHittingBottomSoundEffect, isRed] {
    Utils::PlayAudio(sound, {.pitch = isRed ? 1 : COMPUTER_PITCH, .volume = 0.5f, .channel = 3});
    if (isRed) Haptic::LightFeedback();
  }));
}

Routine ControllerConnect4::SetInputActiveAfterPinHitBottom(Ref<Connect4Pin> pin) {
  co_await Until([&] { return pin->HasCollided; });
  co_await Seconds(_waitAfterPinHitsTheBottom);
  _currentTurn = PlayerMethods::Invert(_currentTurn);
  Start(ChangeCameraColorAndShowTurnAnimation());
  // The input stays off in the computer's turn; it returns when this routine runs again after the
  // computer's pin.
  if (isVsComputer && _currentTurn == Player::BLUE) co_return;
  co_await Seconds(_delayForEnablingInputAfterTurnAnimation);
  SetInputEnabled(true);
}

Routine ControllerConnect4::ChangeCameraColorAndShowTurnAnimation() {
  OnlineTurns::Start(*this, _currentTurn);
  co_await Seconds(_changeTurnAnimationDuration);
  // A move that ends the game may have been made during the wait.
  if (!_board.CheckGameEnd()) GameView::Present().ChangeTurn(_currentTurn);
}

// ---- The end ----

Routine ControllerConnect4::EndGame() {
  OnlineTurns::Stop(*this);
  GameView::Present().EndTurns();
  co_await Seconds(_delayBeforeWinnerAnimation);
  if (didShutdown()) co_return;
  if (_board.Winner()) {
    std::array<Vec2Int, 2> ends = _board.ReturnWinnerPins();
    _winnerLine->Grow(MiddleOf(ends[0]), MiddleOf(ends[1]));
    GameFinished(_board.Winner() == RED ? Player::RED : Player::BLUE, BEFORE_END_SCREEN);
  } else {
    PlayWipeAnimation();
    scores().Reset();
    GameFinished(BEFORE_END_SCREEN);
  }
}

// On a full board, the last of the 42 pins starts to shrink at 41 * 0.015 = 0.615 s and is gone at
// 0.915 s, within BEFORE_END_SCREEN.
void ControllerConnect4::PlayWipeAnimation() {
  for (int i = 0; i < pins->ChildCount(); ++i) {
    SceneObject& pin = pins->Child(i);
    Sequence(pin).Wait(WIPE_STEP * float(i)).ScaleTo(pin, {0, 0}, WIPE, Ease::InQuad);
  }
}

}  // namespace Connect4
