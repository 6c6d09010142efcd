/*
 * Runs a match of tic-tac-toe as a cycle of turns. A tap or the computer's routine ends in
 * RiempiCella, which places the mark and then finishes the match, clears a full grid or passes the
 * turn. `turno` names the player who is moving and changes only in CambiaTurno, so everything done
 * for a mark still sees its owner. Tapping is switched off with each mark and on again when a
 * person's turn begins.
 */
#include "Games/Separate/TicTacToe/ControllerTris.h"

#include "BrenvikFramework/PlayAudio.h"
#include "BrenvikFramework/Sequence.h"
#include "foundation/Waiting.h"
#include "shell/match/OnlineTurns.h"
#include "toolkit/scene/Haptic.h"

namespace Tris {
namespace {

// In seconds.
constexpr float MARK_APPEARS = 0.25f, BEFORE_TURN_IS_SHOWN = 0.3f;
// Both waits count from the moment the grid is full. The next turn thus starts at 1.1 seconds,
// while the spin lasts from 0.5 to 1.5.
constexpr float BEFORE_SPIN = 0.5f, SPIN = 1, BEFORE_NEXT_GRID = 1.1f;
constexpr float BEFORE_END = 1, BEFORE_END_BY_TIME = 1.5f;
// The delay before a person can move is shorter than the computer's by this factor.
constexpr float PERSON_IS_QUICKER = 2.5f;
// How far the winning line extends beyond the centres of its outer cells, relative to their distance.
constexpr float OVERSHOOT = 0.13f;

}  // namespace

void ControllerTris::OnFirstFrame() {
  LevelController::OnFirstFrame();
  OnlineTurns::Prepare(*this);
  if (isVsComputer) GameView::Present().ShowBannerAd();
  DrawBotDifficulty();
}

void ControllerTris::Initialize() {
  LevelController::Initialize();
  turno = GameView::Present().GetNextStartingPlayer();
  GameView::Present().ChangeTurn(turno);
  OnlineTurns::Start(*this, turno);
  // Needs `turno` from above, as cpuIsPlaying reads it.
  if (cpuIsPlaying()) Start(TurnoCPU());
}

void ControllerTris::TurnTimerCompleted() {
  // A computer move that is still waiting would otherwise put a mark into a finished match.
  StopRoutines();
  GameFinished(PlayerMethods::Invert(turno), BEFORE_END_BY_TIME);
}

// ---- Marks ----

void ControllerTris::OnRelease(Tocco& touch) {
  if (!canTap()) return;
  std::optional<int> cell = CellAt(touch.positionWorld);
  // The first test matters: two touches outside the grid give two empty results, which are equal.
  if (cell && cell == CellAt(touch.initialPositionWorld)) RiempiCella(*cell);
}

std::optional<int> ControllerTris::CellAt(Vec3 worldPoint) const {
  for (int cell = 0; cell < Griglia::CELLS; ++cell) {
    const RectPlace& place = *posizioniGriglia[cell];
    // The point is converted to the cell's own coordinates, as its box is given in those.
    if (place.Box().Contains(place.Object().ToLocal(worldPoint).XY())) return cell;
  }
  return std::nullopt;
}

void ControllerTris::RiempiCella(int numeroCella) {
  if (griglia.celle[numeroCella] != TipoTris::VUOTO) return;
  bool isRed = turno == Player::RED;
  TipoTris tipo = isRed ? TipoTris::X : TipoTris::O;
  // Closes the grid to taps at once, so that a quick second tap can't place another mark in the
  // same turn.
  SetCanTap(false);
  OnlineTurns::Stop(*this);
  griglia.celle[numeroCella] = tipo;

  SceneObject& segno = Instantiate(isRed ? *pool_X : *pool_O, containerSegni.Get());
  listaSegni.emplace_back(segno);
  segno.SetLocalPosition(PlaceOfCell(numeroCella));
  segno.SetLocalScale(0);
  Sequence(segno).ScaleTo(segno, {1, 1}, MARK_APPEARS, Ease::OutBack);
  Utils::PlayAudio(suonoSegno, {.pitch = isRed ? 1 : COMPUTER_PITCH, .volume = 0.5f, .channel = 3});
  if (!cpuIsPlaying()) Haptic::LightFeedback();

  // The win is checked before the full grid, as the ninth mark can also complete a line.
  if (std::optional<Tripletta> line = griglia.ControllaSeVinto(tipo)) return VittoriaTris(*line);
  Start(griglia.IsGrigliaPiena() ? Resetta() : CambiaTurno());
}

void ControllerTris::VittoriaTris(const Tripletta& line) {
  IncreasePlayerScore(turno, 1, {.callVictoryCallbackAutomatically = false});
  Vec2 first = PlaceOfCell(line.front()), last = PlaceOfCell(line.back());
  // The winning mark appears before the line.
  Utils::DoAfterDelay(*this, MARK_APPEARS, [line = rigaBianca, first, last] {
    line->Grow(Lerp(first, last, -OVERSHOOT), Lerp(first, last, 1 + OVERSHOOT));
  });
  GameFinished(BEFORE_END);
}

Routine ControllerTris::Resetta() {
  GameView::Present().EndTurns();
  co_await Seconds(BEFORE_SPIN);
  // The cells are emptied at once, while the old marks are still shrinking on the screen.
  griglia = {};
  auto turn = [grid = trisTransform](float degrees) { grid->SetLocalAngle(degrees); };
  Sequence(*trisTransform).Value(0, 360, SPIN, turn, Ease::InOutCubic);
  for (const Ref<SceneObject>& segno : listaSegni) {
    Sequence(*segno).ScaleTo(*segno, {0, 0}, SPIN, Ease::InOutQuad);
    segno->DestroyAfter(SPIN);
  }
  // Only the references go; the marks destroy themselves after the spin. Until the next mark,
  // GameHasDoneSomething returns false.
  listaSegni.clear();
  co_await Seconds(BEFORE_NEXT_GRID - BEFORE_SPIN);
  co_await CambiaTurno();
}

// ---- Turns ----

Routine ControllerTris::CambiaTurno() {
  turno = PlayerMethods::Invert(turno);
  OnlineTurns::Start(*this, turno);
  // Started before the wait below, so the computer's delay overlaps with the showing of the turn.
  if (cpuIsPlaying()) Start(TurnoCPU());
  co_await Seconds(BEFORE_TURN_IS_SHOWN);
  GameView::Present().ChangeTurn(turno);
  if (cpuIsPlaying()) co_return;
  // With a `tempoAttesa` of 1, a person can tap after 1 / 2.5 = 0.4 seconds in all, of which 0.3
  // have passed.
  co_await Seconds(tempoAttesa / PERSON_IS_QUICKER - BEFORE_TURN_IS_SHOWN);
  SetCanTap(true);
}

Routine ControllerTris::TurnoCPU() {
  SetCanTap(false);
  co_await LetThePlayerFollow(playingOnlineMode() ? Random::Get().Range(turnDelayRange.x, turnDelayRange.y)
                                                  : tempoAttesa);
  // Offline the strength is drawn anew for each move; online the one from the first frame stays.
  if (!playingOnlineMode()) DrawBotDifficulty();
  RiempiCella(griglia.ChooseComputerCell(botDifficulty, Random::Get()));
}

void ControllerTris::DrawBotDifficulty() {
  Vec2 interval = GetDifficultyInterval();
  botDifficulty = Random::Get().Range(interval.x, interval.y);
}

}  // namespace Tris
