/*
 * Runs a game of checkers on screen. A tap or the computer's routine leads to MuoviPezzo, which
 * plays the move in the game, repeats it on the grid of visible pieces, and then either continues
 * the chain or ends the turn. FineTurno finishes the game or schedules CambiaTurno, which starts
 * the next turn. The game decides what is legal, while the grid only mirrors its board, so both
 * must change together.
 */
#include "Games/Separate/Checkers/ControllerDama.h"

#include <algorithm>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/Checkers/CheckersTexts.h"
#include "toolkit/scene/Haptic.h"

namespace Dama {
namespace {

// In seconds.
constexpr float SLIDE = 0.4f, PUNCH = 0.15f, APPEAR_STEP = 0.03f;
constexpr float BEFORE_COMPUTER = 1, BETWEEN_JUMPS = 0.8f, BEFORE_NEXT_TURN = 0.8f, BEFORE_END = 1;
constexpr float HINT = 5;
// How long a player may wait in the middle of a chain before a reminder, and the minimum time between two reminders.
constexpr int MS_BEFORE_REMINDER = 4500, MS_BETWEEN_REMINDERS = 11000;

}  // namespace

void ControllerDama::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  haveToTakeToast = CreateSmartToast("mustTake", CheckersTexts::MUST_TAKE, {.seconds = HINT});
  haveToKeepTakingToast = CreateSmartToast("keepTaking", CheckersTexts::KEEP_TAKING, {.seconds = HINT});
  InitAbSettings({.variants = {6, 6, 8, 8}, .deprecated = {0, 1}});
  GameView& view = GameView::Present();
  view.PlaceUIExitAtTop();
  if (isVsComputer) {
    view.ShowBannerAd();
    view.PlaceUIScoreAtTop();
  } else {
    view.PlaceUIScoreAtBottom();
    game.SetPlayerToMove(view.GetNextStartingPlayer() == Player::RED ? CheckersGame::RED : CheckersGame::BLUE);
  }
  ShowScores();
}

void ControllerDama::Initialize() {
  LevelControllerExt::Initialize();
  GeneraPezzi();
}

void ControllerDama::GeneraPezzi() {
  for (auto [piece, x, y] : game.Board()) {
    if (piece.player == 0) continue;
    PezzoDama& pezzo = Instantiate(*pieceTemplate, &board->Object());
    pezzo.SetPicture(piece.isQueen ? king : man);
    // Pieces appear in a wave from the corner: a1 at once, h8 after 14 * 0.03 = 0.42 seconds.
    pezzo.Appear(board->PlaceOf({x, y}), piece.player == CheckersGame::RED ? coloreRosso : coloreBlu,
                 APPEAR_STEP * float(x + y));
    scacchiera.Set(x, y, pezzo);
  }
  CambiaTurno();
}

// ---- Turns ----

void ControllerDama::CambiaTurno() {
  // Becomes 1 during setup and 2 when the first move has been followed by a change of turn. From
  // then on GameHasDoneSomething is true.
  ++numeroTurno;
  GameView::Present().ChangeTurn(Turno());
  IniziaTurno();
}

void ControllerDama::IniziaTurno() {
  ShowMustCapture();
  SetCanTap(!IsComputer(Turno()));
  if (IsComputer(Turno())) Start(ComputerMoveCo(BEFORE_COMPUTER));
}

Routine ControllerDama::ComputerMoveCo(float delay) {
  co_await LetThePlayerFollow(delay);
  AbVariants variants;
  for (int i = 0; i < int(variants.size()); ++i) variants[i] = TryGetAbSetting(i);
  // In a chain the piece is already chosen, so the selection sound comes only before the first
  // jump.
  if (!game.Chain()) PlayAudio(effects->suonoSelezionato);
  MuoviPezzo(game.ChooseComputerMove(
      {.cleverness = GetCleverness(difficultySetting, variants), .eyeForKings = difficultyCalculated()},
      Random::Get()));
}

void ControllerDama::FineTurno(Player mover) {
  // The game has already passed the turn, so an empty list means that the opponent can't move and
  // the mover has won.
  if (game.ListaPezziEligible().empty()) return GameFinished(mover, BEFORE_END);
  // The handle is kept so that an early tap can stop the wait.
  nextTurn = DoAfterDelay(BEFORE_NEXT_TURN, [self = Ref(this)] { self->CambiaTurno(); });
}

// ---- The player's taps ----

void ControllerDama::OnRelease(Tocco& touch) {
  // A tap starts the player's turn early, once the last piece has arrived.
  if (nextTurn.IsRunning() && !IsComputer(Turno()) && timeSinceLastMove.Ms() >= int(1000 * SLIDE)) {
    // Without this the scheduled change would run as well, and the same turn would be started and
    // counted twice.
    nextTurn.Stop();
    CambiaTurno();
  }
  std::optional<Vec2Int> square = board->SquareAt(touch.positionWorld);
  if (!canTap() || !square) return;
  // A swipe selects the piece on which it started.
  std::optional<Vec2Int> begun = board->SquareAt(touch.initialPositionWorld);
  if (begun && begun != pezzoSelezionato && scacchiera.Get(*begun)) square = begun;
  if (IsTarget(*square)) {
    if (game.Chain()) haveToKeepTakingToast->OnCorrectEvent();
    MuoviPezzo({*pezzoSelezionato, *square});
  } else if (!game.Chain()) {
    SelezionaPezzo(*square);
  } else {
    haveToKeepTakingToast->OnConfusedInputEvent();
  }
}

// False as long as nothing is selected, which is what makes it safe to read pezzoSelezionato after
// a positive answer.
bool ControllerDama::IsTarget(Vec2Int square) const {
  return pezzoSelezionato && std::ranges::count(game.PrendiCaselleInCuiPuoMuoversi(*pezzoSelezionato), square) > 0;
}

void ControllerDama::SelezionaPezzo(Vec2Int square) {
  // Empty squares, pieces of the other side and pieces that may not move now all end up here. The
  // explanation needs a piece on the square, so a tap on an empty one just clears the selection.
  if (game.PrendiCaselleInCuiPuoMuoversi(square).empty()) {
    if (scacchiera.Get(square) && game.MustCapture()) ExplainMustTake();
    return ShowSelection({});
  }
  if (game.MustCapture()) haveToTakeToast->OnCorrectEvent();
  PlayAudio(effects->suonoSelezionato);
  scacchiera.Get(square)->Punch(PUNCH);
  ShowSelection(square);
}

void ControllerDama::ExplainMustTake() {
  std::vector<Vec2Int> eligible = game.ListaPezziEligible();
  for (Vec2Int square : eligible) scacchiera.Get(square)->Punch(2 * PUNCH);
  const StringaTradotta& text = eligible.size() == 1 ? CheckersTexts::MUST_TAKE_IT : CheckersTexts::MUST_TAKE;
  haveToTakeToast->OnConfusedInputEvent({.textOverride = text.GetStringaTradotta()});
}

void ControllerDama::OnFrame() {
  // Only a person in the middle of a chain is reminded. After a reminder the timer starts again,
  // but the next one must also wait until more than 11 seconds have passed since the toast was
  // last shown.
  if (!game.Chain() || !canTap() || timeSinceLastMove.Ms() <= MS_BEFORE_REMINDER) return;
  if (haveToKeepTakingToast->toast.LastShowMsOrMax() <= MS_BETWEEN_REMINDERS) return;
  haveToKeepTakingToast->OnConfusedInputEvent();
  timeSinceLastMove.Reset();
}

// ---- Moves ----

void ControllerDama::MuoviPezzo(const Move& move) {
  // The mover must be read before Play, which may pass the turn to the other side. The same goes
  // for wasKing, as the piece then leaves its square.
  Player mover = Turno();
  // Taps stay blocked until the next turn starts, or until the end of this method if a person must
  // capture again.
  SetCanTap(false);
  ShowSelection({});
  RimuoviSegnaliniObbligatori();
  bool wasKing = game.Board().Get(move.from).isQueen;
  game.Play(move);
  timeSinceLastMove.Reset();

  Ref<PezzoDama> pezzo = scacchiera.Get(move.from);
  scacchiera.Set(move.from, nullptr);
  scacchiera.Set(move.to, pezzo);
  pezzo->SlideTo(board->PlaceOf(move.to), SLIDE, CurvaAnimazione::Logaritmica());
  PlayAudio(effects->suonoMosso, {.randomPitch = 0.03f, .channel = 3});
  if (move.IsCapture()) Capture(move.Middle());
  if (!wasKing && game.Board().Get(move.to).isQueen) {
    // The man is crowned once it has arrived.
    DoAfterDelay(SLIDE, [self = Ref(this), pezzo] { self->Crown(*pezzo); });
  }

  if (!game.Chain()) {
    FineTurno(mover);
  } else if (IsComputer(mover)) {
    // Each jump of the computer is a new run of the routine, which asks the game for the next move
    // when its wait is over.
    Start(ComputerMoveCo(BETWEEN_JUMPS));
  } else {
    ShowMustCapture();
    ShowSelection(move.to);
    SetCanTap(true);
  }
}

void ControllerDama::Crown(PezzoDama& pezzo) {
  PlayAudio(effects->suonoPromosso);
  pezzo.SetPicture(king);
}

void ControllerDama::Capture(Vec2Int square) {
  Ref<PezzoDama> pezzo = scacchiera.Get(square);
  // The square is free at once, while the piece itself lives on until its vanishing animation is
  // over.
  scacchiera.Set(square, nullptr);
  effects->Burst(*pezzo);
  pezzo->Vanish();
  pezzo->Object().DestroyAfter(BoardPiece::VANISH_SECONDS);
  PlayAudio(effects->suonoMangiato, {.channel = 3});
  Haptic::LightFeedback();
  ShowScores();
}

// ---- What is shown ----

void ControllerDama::ShowSelection(std::optional<Vec2Int> square) {
  pezzoSelezionato = square;
  selection->SetActive(square.has_value());
  if (!square) return EvidenziaCaselle({});
  selection->SetLocalPosition(board->PlaceOf(*square));
  EvidenziaCaselle(game.PrendiCaselleInCuiPuoMuoversi(*square));
}

void ControllerDama::EvidenziaCaselle(const std::vector<Vec2Int>& squares) {
  // Markers without a square are hidden, so with two targets the first two are placed and the
  // other two switched off.
  for (std::size_t i = 0; i < evidenziatori.size(); ++i) {
    evidenziatori[i]->SetActive(i < squares.size());
    if (i < squares.size()) evidenziatori[i]->SetLocalPosition(board->PlaceOf(squares[i]));
  }
}

void ControllerDama::ShowMustCapture() {
  if (!game.MustCapture()) return;
  for (Vec2Int square : game.ListaPezziEligible()) scacchiera.Get(square)->selettore->SetActive(true);
}

void ControllerDama::RimuoviSegnaliniObbligatori() {
  for (auto [pezzo, x, y] : scacchiera) {
    if (pezzo) pezzo->selettore->SetActive(false);
  }
}

void ControllerDama::ShowScores() const {
  GameView::Present().UpdateScore(Player::RED, game.CountPieces(CheckersGame::RED));
  GameView::Present().UpdateScore(Player::BLUE, game.CountPieces(CheckersGame::BLUE));
}

}  // namespace Dama
