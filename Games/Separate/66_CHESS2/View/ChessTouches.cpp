#include <algorithm>

#include "BrenvikFramework/PlayAudio.h"
#include "Games/Separate/66_CHESS2/View/ChessSharedCore.h"

// How the board turns touches into a selected piece, a dragged piece and a move.

namespace Chess {
namespace {

// If the first of the waiting touches is older than this, they were not meant for the position after the opponent's
// move.
constexpr int OLDEST_PREMOVE_MS = 999;
constexpr float PUNCH_SECONDS = 0.3f;
constexpr Color FORBIDDEN = Look::ERROR_TEXT.WithAlpha(0.5f);
constexpr float FORBIDDEN_SCALE = 0.4f;

}  // namespace

// A double tap counts as a single one.
void ChessSharedCore::OnTap(Tocco& touch) {
  std::optional<Vec2Int> seen = board->SquareAt(touch.positionWorld);
  if (!seen) return;
  Vec2 place = board->PlaceOf(*seen);
  if (lastTap.IsDoubledAt(place, CheckeredBoard::SQUARE / 2)) {
    // The piece pulses again, to show that the tap was noticed.
    if (selected && PlaceOf(*selected) == place) pieces[*selected]->Punch(PUNCH_SECONDS);
    return;
  }
  lastTap.Set(place);
  HandleInput(touch.positionWorld, InputType::Tap);
}

// Ignores the end of a tap. It would otherwise become the first of the waiting touches, and make those after it seem
// too old.
void ChessSharedCore::OnRelease(Tocco& touch) {
  if (touch.hasDragged) HandleInput(touch.positionWorld, InputType::Release);
}

void ChessSharedCore::OnCancel() {
  premoves.clear();
  if (inDrag) DeselectPiece();
}

void ChessSharedCore::HandleInput(Vec3 worldPos, InputType type) {
  if (!CanTap()) {
    // A popup has interrupted the drag.
    if (inDrag) DeselectPiece();
    if (allowPreMoves) premoves.push_back({worldPos, type});
    return;
  }
  std::optional<Square> square;
  if (std::optional<Vec2Int> seen = board->SquareAt(worldPos)) square = ConvertXYToSquare(Seen(*seen));

  if (type == InputType::Tap || type == InputType::DragBegin) {
    if (square) Touch(*square, type);
  } else if (inDrag) {
    type == InputType::Drag ? DragTo(worldPos, square) : DropOn(square);
  }
}

void ChessSharedCore::Touch(Square square, InputType type) {
  if (FindMoveTo(square)) return DropOn(square);
  if (!pieces[square]) return DeselectPiece();
  if (pieces[square]->GetPlayer() != PlayerToMove()) {
    if (!selected) Game().OnWrongColorTapped();
    return;
  }

  if (!selected) Game().OnRightColorTapped();
  if (selected != square) {
    SelectPieceOnSquare(square);
  } else if (type == InputType::Tap) {
    Utils::PlayAudio(effects->suonoSelezionato, {.pitch = 0.7f, .volume = 0.25f});
    DeselectPiece();
  }
  inDrag = type == InputType::DragBegin;
  if (inDrag) pieces[square]->Hold();
}

void ChessSharedCore::DragTo(Vec3 worldPos, std::optional<Square> square) {
  Chess2Piece& piece = *pieces[*selected];
  piece.Object().SetLocalPosition(board->Object().ToLocal(worldPos).XY());
  const Chess2Move* move = FindMoveTo(square);
  if (move && move->isValid) {
    Highlight(HighlightsOf(piece)[1], *square);
  } else {
    HighlightsOf(piece)[1]->SetActive(false);
  }
}

void ChessSharedCore::DropOn(std::optional<Square> square) {
  inDrag = false;
  const Chess2Move* move = FindMoveTo(square);
  if (move && move->isValid) return Game().MoveSelectedPieceTo(*selected, *square);

  Chess2Piece& piece = *pieces[*selected];
  HighlightsOf(piece)[1]->SetActive(false);
  piece.Refuse(PlaceOf(*selected));
}

const Chess2Move* ChessSharedCore::FindMoveTo(std::optional<Square> square) const {
  auto move = std::ranges::find(possibleMoves, square.value_or(-1), &Chess2Move::square);
  return move == possibleMoves.end() ? nullptr : &*move;
}

void ChessSharedCore::SelectPieceOnSquare(Square square) {
  DeselectPiece();
  selected = square;
  Chess2Piece& piece = *pieces[square];
  Utils::PlayAudio(effects->suonoSelezionato, {.volume = 0.5f});
  piece.Punch(PUNCH_SECONDS);
  piece.SetLifted(true);
  Highlight(HighlightsOf(piece)[0], square);
  HighlightsOf(piece)[1]->SetActive(false);

  possibleMoves = chessEngine->GetPossibleMoves(square);
  for (const Chess2Move& move : possibleMoves) {
    Image& marker = *markers.emplace_back(poolMarkers.Instantiate());
    bool captures = bool(pieces[move.square]);
    marker.picture = FindPicture(!move.isValid ? "kit/icon-cross"
                                 : captures    ? "art/chess/capture-ring"
                                               : "art/chess/move-dot");
    marker.color = move.isValid ? Color() : FORBIDDEN;
    marker.order = move.isValid ? MARKERS : LIFTED_PIECES;
    marker.Object().SetLocalScale(move.isValid ? 1 : FORBIDDEN_SCALE);
    marker.Object().SetLocalPosition(PlaceOf(move.square));
  }
}

void ChessSharedCore::DeselectPiece() {
  if (!selected) return;
  Square square = *std::exchange(selected, std::nullopt);
  Chess2Piece& piece = *pieces[square];
  if (std::exchange(inDrag, false)) piece.PutDown(PlaceOf(square));
  piece.SetLifted(false);
  for (const Ref<SceneObject>& highlight : HighlightsOf(piece)) highlight->SetActive(false);
  for (const Ref<Image>& marker : std::exchange(markers, {})) poolMarkers.Destroy(*marker);
  possibleMoves.clear();
}

// Once a touch has made a move, those after it are dropped.
void ChessSharedCore::ReplayPremoves() {
  std::vector<PremoveInf> waiting = std::exchange(premoves, {});
  if (waiting.empty() || waiting.front().timer.Ms() > OLDEST_PREMOVE_MS) return;
  if (!CanTap()) Log::Info("MakeMove - canTap false");
  for (const PremoveInf& touch : waiting) {
    // The piece wasn't shown along the way of the finger, so only the last place counts, if the finger still holds it.
    bool isPast = touch.inputType == InputType::Drag && &touch != &waiting.back();
    if (!isPast) HandleInput(touch.touchWorldPos, touch.inputType);
  }
  premoves.clear();
}

}  // namespace Chess
