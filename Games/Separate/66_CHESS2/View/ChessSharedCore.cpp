/*
 * Shows a chess game on the board and keeps `pieces`, with one slot for each square, in step with
 * the engine's position. A move goes to the engine, which calls back CapturePiece and MakeMove.
 * These change the slots at once, while MoveCo waits for the slides, then promotes, updates the
 * highlights and changes the turn. The computer's move takes the same path after ComputerMoveCo
 * has waited for the choice frame by frame. Init must come first, as it creates the engine and the
 * pools.
 */
#include "Games/Separate/66_CHESS2/View/ChessSharedCore.h"

#include <algorithm>
#include <cmath>

#include "BrenvikFramework/PlayAudio.h"
#include "shell/match/LevelController.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/VFXManager.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/scene/Haptic.h"

namespace Chess {
namespace {

// In seconds.
constexpr float SLIDE = 0.3f, SETTLE = 0.1f, SLIDE_BACK = 0.25f, APPEAR_STEP = 0.015f, BEFORE_DEATH = 0.1f;
// How long each frame waits for the search to end.
constexpr std::chrono::milliseconds WAIT_FOR_SEARCH{4};
// The minimum time from the player's move to the computer's answer, in seconds.
constexpr float BEFORE_ANSWER = 0.7f;

constexpr float TREMOLO_VOLUME = 0.5f, TREMOLO_FADE = 1;
// The glow turns once in 360 / 18 = 20 seconds, while its scale swings between 0.95 and 1.05 about
// every 1.26 seconds (2 pi / 5).
constexpr float CHECK_DEGREES_PER_SECOND = 18, CHECK_PULSE = 0.05f, CHECK_PULSE_SPEED = 5;
// The size of the rays around a capture, in squares.
constexpr float HIT = 0.35f;

// Steps along files plus steps along ranks: from a1 to c2 it is 2 + 1 = 3.
int Distance(Square a, Square b) { return std::abs(FileOf(a) - FileOf(b)) + std::abs(RankOf(a) - RankOf(b)); }

}  // namespace

void ChessSharedCore::Init(std::optional<OpeningDatabase> openingMoves) {
  chessEngine = std::make_shared<ChessEngine>(static_cast<ChessControllerI&>(*this), std::move(openingMoves));
  poolPieces = Pool(*this, *pieceTemplate, &board->Object());
  poolMarkers = Pool(*this, *markerTemplate, &board->Object());
}

// For Black the board is turned by half: e2, which is (4, 1), is seen at (3, 6). Doing it twice
// gives the original square, so it converts both ways.
Vec2Int ChessSharedCore::Seen(Vec2Int square) const { return perspective == WHITE ? square : Vec2Int{7, 7} - square; }

// ---- The position ----

void ChessSharedCore::StopEverything() {
  // The routines have to stop before the position is replaced, or they would play a move or change
  // the turn in the new one.
  thinking.Stop();
  moving.Stop();
  promotePieceBeforeNextTurn.reset();
  premoves.clear();
  DeselectPiece();
  ResetHighlights();
}

void ChessSharedCore::Clear() {
  StopEverything();
  ShowCheck({});
  // All slots are emptied before the pieces go back to the pool, so no slot refers to a piece that
  // may be reused.
  for (const Ref<Chess2Piece>& piece : std::exchange(pieces, {})) {
    if (piece) Remove(*piece);
  }
}

// Reuses the pieces that are already there. When e4xd5 is taken back, the white pawn slides from
// d5 to e4, and only the black pawn on d5 is generated anew.
void ChessSharedCore::SetBoardPieces(const BoardState& position) {
  StopEverything();
  chessEngine->board.RestoreState(position);
  // Every wrong slot is emptied before any piece looks for a new place. Otherwise a square still
  // held by another misplaced piece would seem to be taken.
  std::vector<std::pair<Square, Ref<Chess2Piece>>> misplaced;
  for (Square square = 0; square < 64; ++square) {
    Ref<Chess2Piece>& piece = pieces[square];
    if (piece && piece->GetPiece() != position.squareToPiece[square]) {
      misplaced.emplace_back(square, std::exchange(piece, nullptr));
    }
  }
  for (const auto& [square, piece] : misplaced) SlideToNearestPlace(*piece, square);
  for (Square square : SquaresOf(Position().GetOccupied())) {
    if (!pieces[square]) GeneratePiece(square);
  }
  UpdateInCheckAnimation();
}

// Slides the piece to the nearest square that still lacks such a piece, or removes it if there is none.
void ChessSharedCore::SlideToNearestPlace(Chess2Piece& piece, Square from) {
  std::optional<Square> nearest;
  for (Square square : SquaresOf(Position().PiecesOf(piece.GetPiece()))) {
    // Of two squares at the same distance, the one found first is kept.
    if (!pieces[square] && (!nearest || Distance(from, square) < Distance(from, *nearest))) nearest = square;
  }
  if (!nearest) return Remove(piece);
  pieces[*nearest] = piece;
  piece.SlideTo(PlaceOf(*nearest), SLIDE_BACK, Look::Out());
}

void ChessSharedCore::GeneratePiece(Square square) {
  Piece piece = Position().squareToPiece[square];
  pieces[square] = poolPieces.Instantiate();
  // The delay grows from 0 on a1 to 14 * 0.015 = 0.21 seconds on h8, so the pieces appear in a
  // diagonal wave.
  pieces[square]->Initialize(piece, PlaceOf(square), piece.IsSameSide(WHITE) ? redPieceColor : bluePieceColor,
                             APPEAR_STEP * float(FileOf(square) + RankOf(square)));
}

void ChessSharedCore::Remove(Chess2Piece& piece) {
  piece.Vanish();
  // The delay lets the vanishing finish before the pool takes the piece back.
  poolPieces.Destroy(piece, BoardPiece::VANISH_SECONDS);
}

void ChessSharedCore::UpdateInCheckAnimation() {
  Side side = Position().sideToMove;
  if (!Position().IsInCheck(side)) return ShowCheck({});
  ShowCheck(LowestSquare(Position().PiecesOf(Piece::WhiteKing.Of(side))));
}

void ChessSharedCore::ShowCheck(std::optional<Square> king) {
  avvertimentoScacco->SetActive(king.has_value());
  if (king) avvertimentoScacco->SetLocalPosition(PlaceOf(*king));
  if (!audioTremolo) return;
  // A checkmate has no sound, as the game is over.
  float volume = king && Position().HaveAnyMoves() ? TREMOLO_VOLUME : 0;
  BrenvikTween::Audio(*audioTremolo, volume, TREMOLO_FADE)->SetCancellaTweenSimili();
}

void ChessSharedCore::OnFrame() {
  if (!avvertimentoScacco->IsActive()) return;
  double time = Clock::Get().Time();
  // The remainder is taken in double, before the cast. A large time would lose its fine steps as a
  // float, and the turning would jerk.
  avvertimentoScacco->SetLocalAngle(float(std::fmod(time * CHECK_DEGREES_PER_SECOND, 360)));
  avvertimentoScacco->SetLocalScale(1 + CHECK_PULSE * float(std::sin(time * CHECK_PULSE_SPEED)));
}

void ChessSharedCore::FlipPieces(Player player) {
  for (const Ref<Chess2Piece>& piece : pieces) {
    if (piece) piece->Flip(player);
  }
}

// ---- Moves ----

bool ChessSharedCore::PlayMove(Square from, Square to) { return chessEngine->MakeUserMove(from, to); }

void ChessSharedCore::MakeCPUMove(float handicap, Difficulty difficulty) {
  Game().setCanTap(false);
  thinking = Start(ComputerMoveCo(handicap, difficulty));
}

Routine ChessSharedCore::ComputerMoveCo(float handicap, Difficulty difficulty) {
  double turnBegan = Clock::Get().Time();
  std::future<MoveCode> choice = chessEngine->ChooseCPUMove(handicap, difficulty);
  while (choice.wait_for(WAIT_FOR_SEARCH) != std::future_status::ready) co_await NextFrame();
  // Only the rest of the minimum time is requested: after a search of 0.2 seconds, 0.5 remain.
  co_await LevelController::LetThePlayerFollow(BEFORE_ANSWER - float(Clock::Get().Time() - turnBegan));
  MoveCode move = NO_MOVE;
  try {
    // Rethrows an exception from the search. `move` then stays NO_MOVE, so DoMove refuses it and
    // the user gets the turn instead of a game that hangs.
    move = choice.get();
  } catch (...) {
    Log::CurrentException();
  }
  // After a successful move the turn isn't changed here, because MoveCo does that once the pieces
  // have stopped.
  if (chessEngine->DoMove(move)) {
    Utils::PlayAudio(effects->suonoSelezionato, {.volume = 0.5f});
  } else {
    Game().ChangeTurn(true);
  }
}

// The slot is emptied at once, since MakeMove follows and expects its target to be free. The
// routine keeps the captured piece until it is removed.
void ChessSharedCore::CapturePiece(Square square) { Start(DieCo(std::exchange(pieces[square], nullptr))); }

Routine ChessSharedCore::DieCo(Ref<Chess2Piece> piece) {
  co_await Seconds(BEFORE_DEATH);
  effects->Burst(*piece);
  VFXManager::Instance()->Esplosione(TipoImpatto::RadialePiccolo, piece->Object().Position(), {0, 0, 1}, {0, 1, 0},
                                     Look::INK, HIT * board->SquareInWorld(), BURSTS);
  Remove(*piece);
  Utils::PlayAudio(effects->suonoMangiato);
  Haptic::LightFeedback();
  Game().OnDoDie();
}

void ChessSharedCore::MakeMove(Square from, Square to) {
  DeselectPiece();
  if (!Enforce::NotNull(pieces[from], "No piece at fromSquare!")) return;
  Enforce::True(!pieces[to], "There's a piece at toSquare!");
  lastMove = {from, to};
  pieces[to] = std::exchange(pieces[from], nullptr);
  // A piece that was dragged is already on its new square.
  bool wasDragged = (pieces[to]->Object().LocalPosition().XY() - PlaceOf(to)).Length() < CheckeredBoard::SQUARE * 0.9f;
  // Neighbouring squares are one whole square apart, so with the limit of 0.9 a piece that still
  // stands on its old square gets the long slide.
  pieces[to]->SlideTo(PlaceOf(to), wasDragged ? SETTLE : SLIDE, Look::Out());
  // Castling counts as one move, although two pieces move.
  if (!IsMoving()) moving = Start(MoveCo(from, to));
}

// Expects MakeMove to have put the piece into pieces[to] already, as its side decides which
// highlights are used and who is next.
Routine ChessSharedCore::MoveCo(Square from, Square to) {
  Game().setCanTap(false);
  ShowCheck({});
  bool isOpponentMove = IsOpponent(*pieces[to]);
  ResetHighlights();
  Highlight(HighlightsOf(*pieces[to])[0], from);
  if (!isOpponentMove) Highlight(playerMoveHighlights[1], to);
  // Looks at all pieces and not just the one on `to`, so that a castling rook is waited for too.
  auto isSliding = [](const Ref<Chess2Piece>& piece) { return piece && piece->IsSliding(); };
  while (std::ranges::any_of(pieces, isSliding)) co_await NextFrame();

  // The engine reports a promotion after the move, so the pawn becomes a queen only when it has
  // arrived. The exchange clears the square, or the next move would promote again.
  if (std::optional<Square> square = std::exchange(promotePieceBeforeNextTurn, std::nullopt)) {
    Utils::PlayAudio(effects->suonoPromosso);
    pieces[*square]->Promote();
  }
  Utils::PlayAudio(effects->suonoMosso, {.randomPitch = 0.1f});
  HighlightMove(from, to);
  UpdateInCheckAnimation();
  // Reset before ChangeTurn, which may start the next move.
  moving = {};
  Game().ChangeTurn(isOpponentMove);
  // Premoves need the user's turn, so they are replayed only after ChangeTurn.
  if (isOpponentMove) ReplayPremoves();
}

// ---- Highlights ----

const ChessSharedCore::MoveHighlights& ChessSharedCore::HighlightsOf(const Chess2Piece& piece) const {
  return IsOpponent(piece) ? opponentMoveHighlights : playerMoveHighlights;
}

void ChessSharedCore::Highlight(const Ref<SceneObject>& highlight, Square square) const {
  highlight->SetLocalPosition(PlaceOf(square));
  highlight->SetActive(true);
}

// The piece on `to` decides the colour set, so the slots must have been updated before. Entry 0
// marks the start and entry 1 the target.
void ChessSharedCore::HighlightMove(Square from, Square to) {
  if (!Enforce::NotNull(pieces[to], "HighlightMove - no piece has moved there")) return;
  Highlight(HighlightsOf(*pieces[to])[0], from);
  Highlight(HighlightsOf(*pieces[to])[1], to);
}

void ChessSharedCore::ShowHint(Square square) {
  if (!pieces[square]) {
    return Log::Error("HighlightSquare - No piece at square " + ConvertSquareToAlgebraic(square) + "!?");
  }
  SceneObject& picture = pieces[square]->sprite->Object();
  // Ends animations still running on the picture, so that repeated hints don't overlap.
  Sequence::KillAllWithin(picture);
  AnimUtils::Bulge(picture);
  Highlight(hintHighlight, square);
}

void ChessSharedCore::ResetHighlights() {
  // The arrays are copied here, but their references lead to the same objects, so hiding them
  // works.
  for (const MoveHighlights& highlights : {opponentMoveHighlights, playerMoveHighlights}) {
    for (const Ref<SceneObject>& highlight : highlights) highlight->SetActive(false);
  }
  hintHighlight->SetActive(false);
}

}  // namespace Chess
