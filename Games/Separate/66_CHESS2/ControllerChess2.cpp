/*
 * Runs a game of chess from loading to result, with the board, the pieces and the computer's
 * search left to chessCore. MoveSelectedPieceTo stores the state for undo and plays the move.
 * ChangeTurn is where every turn begins, also after loading, restarting or an undo: it saves, then
 * ends the game, lets a person tap, or sets the computer to work. GetState and SetState convert
 * the game to and from the form used both for saving and for undo. OnFirstFrame has to run before
 * Initialize, because it creates the loaders that GeneratePieces reads from.
 */
#include "Games/Separate/66_CHESS2/ControllerChess2.h"

#include <fmt/format.h>

#include "foundation/ResourceLoading.h"

namespace Chess {
namespace {

constexpr float SECONDS_BEFORE_GAME_OVER = 1;

// Failing to load the book is logged but doesn't stop the game, as the engine can search for its
// moves instead.
std::optional<OpeningDatabase> LoadOpeningBook(Difficulty difficulty) {
  PrefixedLogWithTimer log("loadOpeningDb");
  try {
    return Utils::LoadScriptableAsset<OpeningDatabase>("66_CHESS2/openings_compact_" + EnumName(difficulty));
  } catch (...) {
    Log::CurrentException();
    return {};
  }
}

// Saved coordinates are checked before they are converted, so damaged ones cost only the highlight
// and not the whole game. A negative x means that no move was recorded.
std::optional<std::pair<Square, Square>> LastMoveOf(const StateInf& state) {
  Vec2Int from = state.lastMoveFrom, to = state.lastMoveTo;
  if (from.x < 0) return std::nullopt;
  for (int coordinate : {from.x, from.y, to.x, to.y}) {
    if (!Enforce::InRange(coordinate, 0, 8)) return std::nullopt;
  }
  if (!Enforce::True(from != to, "lastMove from+to are equal!?")) return std::nullopt;
  return std::pair(ConvertXYToSquare(from), ConvertXYToSquare(to));
}

}  // namespace

void ControllerChess2::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  chessCore->Init(LoadOpeningBook(difficultySetting));
  if (isVsComputer) {
    ShowBannerAd();
  } else {
    GameView::Present().PlaceUIScoreAtBottom();
  }
  GameView::Present().PlaceUIExitAtTop();
  ActivateRestartButton();
  ShowScores();
  // Each difficulty has its own saved game and its own undos, for example "chess2_Hard" and
  // "chess2_op_Hard".
  stateLoader.emplace("chess2_" + EnumName(difficultySetting));
  overallProgressStateLoader.emplace("chess2_op_" + EnumName(difficultySetting));
  hasSavedUndos = LoadOverallProgressState();
  UpdateUndoButton();
}

void ControllerChess2::Initialize() {
  LevelControllerExt::Initialize();
  GeneratePieces();
}

void ControllerChess2::GeneratePieces() {
  bool isLoaded = stateLoader->LoadState([&](const std::string& text) {
    SetState(FromJson<StateInf>(text));
    return true;
  });
  if (!isLoaded) return BeginNewGame();
  if (!hasSavedUndos) {
    Log::Warning(
        "We loaded state, but couldn't load overall progress state!? (must be first time running with new build");
  }
  // If the game was saved while the computer was to move, this starts its search again.
  ChangeTurn();
  OnDidLoad();
}

void ControllerChess2::Restart() {
  stateLoader->ClearState();
  // The routine waits a second before it shows the popup, so without this it could still open it
  // over the new game.
  gameOver.Stop();
  gameOverPopup->SetActive(false);
  chessCore->Clear();
  BeginNewGame();
}

void ControllerChess2::BeginNewGame() {
  Board start;
  // Against the computer White begins. Two people take turns at beginning.
  if (!isVsComputer && GameView::Present().GetNextStartingPlayer() == Player::BLUE) start.sideToMove = BLACK;
  SetState({.fenString = start.ToFenString()});
  prevStateForUndo.reset();
  UpdateUndoButton(undos.ConsiderGrantingUndo() ? PowerButton::Change::Celebrated : PowerButton::Change::Plain);
  ChangeTurn();
}

// ---- Turns ----

void ControllerChess2::ChangeTurn() {
  // The game is saved on every turn, as the app may end without warning, for example when the power fails.
  SaveAllState();
  if (!chessCore->Position().HaveAnyMoves()) {
    gameOver = Start(GameOverCo());
    return;
  }
  Player player = chessCore->PlayerToMove();
  GameView::Present().ChangeTurn(player);
  if (!isVsComputer) chessCore->FlipPieces(player);
  if (!isVsComputer || player == Player::RED) return SetCanTap(true);
  CalculateDifficulty(DifficultyCalculationType::Random);
  chessCore->MakeCPUMove(difficultyCalculatedInverse(), difficultySetting);
}

void ControllerChess2::MoveSelectedPieceTo(Square from, Square to) {
  // Taken before the counter rises, so that an undo brings back the old number of moves too. The
  // counter towards the next undo is not part of this state and keeps its value.
  prevStateForUndo = GetState();
  UpdateUndoButton();
  ++turnsCount;
  ++undos.numMovesSinceLastUndoGranted;
  chessCore->PlayMove(from, to);
}

Routine ControllerChess2::GameOverCo() {
  SetCanTap(false);
  // Without the close button, nobody can leave before the result counts. The popup ends the game with one tap.
  GameView::Present().ShowCloseButton(false);
  GameView::Present().EndTurns();
  // A finished game can't be taken back.
  prevStateForUndo.reset();
  UpdateUndoButton();
  co_await Seconds(SECONDS_BEFORE_GAME_OVER);
  bool isMate = chessCore->Position().IsCheckmated();
  checkmateTitle->SetActive(isMate);
  stalemateTitle->SetActive(!isMate);
  // The side to move is the one that is stuck, so it has lost.
  bool hasRedWon = chessCore->PlayerToMove() == Player::BLUE;
  // With two people the popup faces the player whose turn it is, as the pieces do.
  gameOverPopup->SetLocalAngle(!isVsComputer && hasRedWon ? 180 : 0);
  Appear(*gameOverPopup);
}

void ControllerChess2::GameOverHomePressed() {
  Disappear(*gameOverPopup);
  GameFinished(PlayerMethods::Invert(chessCore->PlayerToMove()));
}

int ControllerChess2::CountPieces(Side side) const {
  return std::popcount(chessCore->Position().GetBoardForSide(side));
}

void ControllerChess2::ShowScores() const {
  for (Side side : {WHITE, BLACK}) GameView::Present().UpdateScore(PlayerOf(side), CountPieces(side));
}

// ---- Undo ----

// A move can be taken back at once, without waiting for the computer's answer.
void ControllerChess2::OnUndoButtonClicked() {
  bool canCutShort = chessCore->IsBusy() && !isInterrupted();
  if (!prevStateForUndo || !(canCutShort || chessCore->OkToTapButtons())) return;
  // The computer stops, too, so that it doesn't move behind an advert.
  chessCore->StopEverything();
  UseOrEarn([self = Ref(this)]() -> int& { return self->undos.numUndosRemaining; }, RewardedAdReason::Undo,
            [self = Ref(this)] { self->DoUndo(); },
            [self = Ref(this)] {
              // Everything was stopped above, perhaps in the middle of a slide. Setting the
              // current state again puts the pieces on their squares, and ChangeTurn lets the
              // computer think anew.
              self->SetState(self->GetState());
              self->ChangeTurn();
            });
}

// Takes back the player's last move, and the computer's answer if there was one.
void ControllerChess2::DoUndo() {
  if (!Enforce::NotNull(prevStateForUndo)) return;
  // The stored state is emptied as it is used, so only one step back is possible until the next
  // move.
  SetState(*std::exchange(prevStateForUndo, std::nullopt));
  undos.numUndosRemaining = std::max(0, undos.numUndosRemaining - 1);
  PlayAudio(undoSound);
  UpdateUndoButton();
  ChangeTurn();
}

void ControllerChess2::UpdateUndoButton(PowerButton::Change change) {
  undoButton->SetInactive(!prevStateForUndo);
  undoButton->SetNumber(undos.numUndosRemaining, change);
}

// ---- Saving ----

StateInf ControllerChess2::GetState() const {
  StateInf state{chessCore->Position().ToFenString(), CountPieces(WHITE), CountPieces(BLACK), turnsCount};
  if (chessCore->lastMove) {
    auto [from, to] = *chessCore->lastMove;
    state.lastMoveFrom = ConvertSquareToXY(from);
    state.lastMoveTo = ConvertSquareToXY(to);
  }
  return state;
}

void ControllerChess2::SetState(const StateInf& state) {
  // A position that can't be read throws here, before anything else has changed.
  chessCore->SetBoardPieces(Board(state.fenString));
  ShowScores();
  turnsCount = state.numMoves;
  chessCore->lastMove = LastMoveOf(state);
  // The last move is marked only when it is Red's turn, that is, when the opponent made it.
  if (!chessCore->lastMove || chessCore->PlayerToMove() != Player::RED) return;
  auto [from, to] = *chessCore->lastMove;
  if (chessCore->Position().squareToPiece[to] != Piece::None) return chessCore->HighlightMove(from, to);
  Log::Error(fmt::format("DoPostLoad() - toSq or toSq.piece is null - toSq:{0} - so not highlighting.....",
                         ConvertSquareToAlgebraic(to)));
}

bool ControllerChess2::LoadOverallProgressState() {
  return overallProgressStateLoader->LoadState([&](const std::string& text) {
    undos = FromJson<OverallProgressStateInf>(text);
    return true;
  });
}

// A finished game is not kept.
void ControllerChess2::SaveState() {
  stateLoader->SaveState([&] { return ToJson(GetState()); }, !chessCore->Position().HaveAnyMoves());
}

void ControllerChess2::SaveOverallProgressState() {
  overallProgressStateLoader->SaveState([&] { return ToJson(undos); }, false);
}

void ControllerChess2::SaveAllState() {
  // Before Initialize, the board doesn't contain the saved game yet.
  if (!inited) return;
  SaveState();
  SaveOverallProgressState();
}

}  // namespace Chess
