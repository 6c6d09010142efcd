/*
 * Builds the checkers scene: the board with its touch area, the effects, the marks and one piece
 * that serves as a template. Everything is handed to the ControllerDama on the root, which later
 * clones the template for each piece of the position.
 */
#include "Games/Separate/Checkers/Game.h"

#include "Games/Separate/Checkers/ControllerDama.h"

namespace Dama {
namespace {

// In canvas units: the frame's bar lies above the board, hints and the turn strip below it.
constexpr Borders AROUND_BOARD{.top = 170, .bottom = 290};

PezzoDama& AddPiece(SceneObject& board) {
  auto& piece = AddBoardPiece<PezzoDama>(board);
  Image& ring = AddImage(piece.sprite->Object(), "Ring", Filling(), "art/checkers/highlight", Look::PRIMARY);
  ring.order = LIFTED_PIECES;
  // The controller switches this ring on while the piece must capture, so it starts hidden.
  piece.selettore = ring.Object();
  piece.selettore->SetActive(false);
  return piece;
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<ControllerDama>();
  auto [board, touchable] = AddBoardTable(root, AROUND_BOARD, {});
  touchable.touchEvents.onRelease.Bind(&game, &ControllerDama::OnRelease);
  game.board = board;
  game.effects = AddBoardEffects(board.Object());
  game.selection = board.AddMark("art/chess/last-move", HIGHLIGHTS, Look::PRIMARY);
  // Four markers are enough, as a king has at most four diagonal directions.
  for (Ref<SceneObject>& marker : game.evidenziatori) marker = board.AddMark("art/chess/move-dot", MARKERS);

  game.pieceTemplate = AddPiece(board.Object());
  game.man = FindPicture("art/checkers/piece");
  game.king = FindPicture("art/checkers/piece-crowned");
  game.coloreRosso = Look::RED.piece;
  game.coloreBlu = Look::BLUE.piece;
}

}  // namespace Dama
