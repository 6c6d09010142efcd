/*
 * Builds the objects of a chess board and connects them to a ChessSharedCore, which it returns.
 * The core gets the board, effects and templates first, then the marks for moves, hint and check,
 * and at last the touch events. Its Init still has to be called, as that creates the engine and
 * the pools from the two templates.
 */
#include "Games/Separate/66_CHESS2/View/ChessBoardScene.h"

namespace Chess {

ChessSharedCore& AddChessBoard(SceneObject& root, Borders around, const ChessColors& colors) {
  BoardTable table = AddBoardTable(root, around, colors.squares);
  CheckeredBoard& board = table.board;
  auto& core = board.Object().Add<ChessSharedCore>();
  core.board = board;
  core.effects = AddBoardEffects(board.Object());
  core.pieceTemplate = AddBoardPiece<Chess2Piece>(board.Object());
  core.redPieceColor = colors.white;
  core.bluePieceColor = colors.black;
  core.markerTemplate = board.AddOnSquare("Marker", {}, "art/chess/move-dot");
  core.markerTemplate->Object().SetParent(core.pieceTemplate->Object().Parent(), Keep::LocalPlace);

  // Pointers, so that the loop fills the core's own arrays. With copies the core's highlights
  // would stay empty.
  for (auto* highlights : {&core.opponentMoveHighlights, &core.playerMoveHighlights}) {
    for (auto& highlight : *highlights) highlight = board.AddMark("art/chess/last-move", HIGHLIGHTS, colors.lastMove);
  }
  core.hintHighlight = board.AddMark("art/chess/last-move", HIGHLIGHTS, Look::SUCCESS);
  core.avvertimentoScacco = board.AddMark("art/chess/check-glow", WARNINGS, colors.check);

  BTouchable::TouchEvents& events = table.touchable.touchEvents;
  events.onTap.Bind(&core, &ChessSharedCore::OnTap);
  events.onBeginDrag.Bind(&core, &ChessSharedCore::OnDragBegin);
  events.onDrag.Bind(&core, &ChessSharedCore::OnDrag);
  events.onRelease.Bind(&core, &ChessSharedCore::OnRelease);
  events.onCancel.Bind(&core, &ChessSharedCore::OnCancel);
  return core;
}

}  // namespace Chess
