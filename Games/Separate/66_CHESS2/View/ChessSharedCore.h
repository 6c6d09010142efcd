#pragma once

#include "Games/Separate/66_CHESS2/View/Chess2Piece.h"
#include "Games/Separate/66_CHESS2/View/ChessEngine.h"
#include "engine/sound/AudioSource.h"
#include "foundation/Timers.h"
#include "toolkit/board/CheckeredBoard.h"
#include "toolkit/touch/LastTap.h"

namespace Chess {

// The game that is played on the board. It must be a component of the board's object or of one of its parents.
class ChessGameI {
 public:
  virtual bool getCanTap() const = 0;
  virtual void setCanTap(bool on) = 0;
  // The user has chosen a legal move, which the game must pass to PlayMove.
  virtual void MoveSelectedPieceTo(Square from, Square to) = 0;
  // All pieces of a move have arrived.
  virtual void ChangeTurn(bool wasOpponentMove) = 0;
  // A captured piece has left the board.
  virtual void OnDoDie() {}
  // The user has touched a piece while none was selected.
  virtual void OnWrongColorTapped() {}
  virtual void OnRightColorTapped() {}

 protected:
  ~ChessGameI() = default;
};

// The chess board on the screen: it shows the engine's position and every move made in it, and lets the user move by
// taps or by dragging. The side at its lower edge is the player's, the other one the opponent's.
class ChessSharedCore : public Component, ChessControllerI {
 public:
  // ---- Set in the scene ----

  Ref<CheckeredBoard> board;
  Ref<BoardEffects> effects;
  Ref<Chess2Piece> pieceTemplate;
  Color redPieceColor, bluePieceColor;
  Ref<Image> markerTemplate;
  // For the squares where a move begins and ends.
  using MoveHighlights = std::array<Ref<SceneObject>, 2>;
  MoveHighlights opponentMoveHighlights, playerMoveHighlights;
  Ref<SceneObject> hintHighlight;
  // The effect behind a king in check, and the sound that plays meanwhile, if there is one.
  Ref<SceneObject> avvertimentoScacco;
  Ref<AudioSource> audioTremolo;
  // Whether touches during the opponent's move take effect after it.
  bool allowPreMoves = true;

  // ---- The position ----

  void Init(std::optional<OpeningDatabase> openingMoves = {});
  const Board& Position() const { return chessEngine->board; }
  Player PlayerToMove() const { return PlayerOf(Position().sideToMove); }
  // Stops everything, including the computer's move, and shows a position. Pieces slide to their new squares if
  // possible; others appear or disappear.
  void SetBoardPieces(const BoardState& position);
  // Removes all pieces.
  void Clear();
  // Sets the side at the lower edge, for the pieces that are placed next.
  void UpdatePerspective(Side side) { perspective = side; }
  // Turns all pieces towards this player, for two people who sit opposite each other.
  void FlipPieces(Player player);

  // ---- Moves ----

  // Returns false if the move is not allowed.
  bool PlayMove(Square from, Square to);
  // `handicap` runs from 0, the best move, to 1, the worst.
  void MakeCPUMove(float handicap, Difficulty difficulty);
  bool IsMoving() const { return moving.IsRunning(); }
  // Whether a piece is moving, or the computer is choosing its move.
  bool IsBusy() const { return IsMoving() || thinking.IsRunning(); }
  // To continue after this, the pieces must be laid out again with SetBoardPieces.
  void StopEverything();
  // After castling, this is the rook's move.
  std::optional<std::pair<Square, Square>> lastMove;

  // ---- Highlights ----

  // Highlights a move that was made, with the marks of the side whose piece is now on `to`.
  void HighlightMove(Square from, Square to);
  void ShowHint(Square square);

  // ---- Touches ----

  void OnTap(Tocco& touch);
  // Uses the initial position, as a quick finger has already left the piece when the drag is recognised.
  void OnDragBegin(Tocco& touch) { HandleInput(touch.initialPositionWorld, InputType::DragBegin); }
  void OnDrag(Tocco& touch) { HandleInput(touch.positionWorld, InputType::Drag); }
  void OnRelease(Tocco& touch);
  void OnCancel();
  // Whether no piece is moving or being dragged, and the game accepts taps.
  bool OkToTapButtons() const { return CanTap() && !inDrag; }
  void DeselectPiece();

  void OnFrame() override;

 private:
  enum class InputType { Release, DragBegin, Drag, Tap };
  // A touch that came while the board accepted none.
  struct PremoveInf {
    Vec3 touchWorldPos;
    InputType inputType;
    Timer timer = Timer();
  };

  ChessGameI& Game() const { return *Object().GetInParents<ChessGameI>(); }
  // Converts a file and a rank to a square as seen on the screen, and back.
  Vec2Int Seen(Vec2Int square) const;
  Vec2 PlaceOf(Square square) const { return board->PlaceOf(Seen(ConvertSquareToXY(square))); }
  bool IsOpponent(const Chess2Piece& piece) const { return !piece.GetPiece().IsSameSide(perspective); }
  const MoveHighlights& HighlightsOf(const Chess2Piece& piece) const;
  void Highlight(const Ref<SceneObject>& highlight, Square square) const;
  void ResetHighlights();
  void SlideToNearestPlace(Chess2Piece& piece, Square from);
  void GeneratePiece(Square square);
  void Remove(Chess2Piece& piece);
  void UpdateInCheckAnimation();
  void ShowCheck(std::optional<Square> king);

  void CapturePiece(Square square) override;
  void MakeMove(Square from, Square to) override;
  void PromotePiece(Square square) override { promotePieceBeforeNextTurn = square; }
  Routine DieCo(Ref<Chess2Piece> piece);
  Routine MoveCo(Square from, Square to);
  Routine ComputerMoveCo(float handicap, Difficulty difficulty);

  // Touches are handled in ChessTouches.cpp.
  bool CanTap() const { return chessEngine && Game().getCanTap() && !IsMoving(); }
  void HandleInput(Vec3 worldPos, InputType type);
  void Touch(Square square, InputType type);
  void DragTo(Vec3 worldPos, std::optional<Square> square);
  void DropOn(std::optional<Square> square);
  void SelectPieceOnSquare(Square square);
  const Chess2Move* FindMoveTo(std::optional<Square> square) const;
  void ReplayPremoves();

  std::shared_ptr<ChessEngine> chessEngine;
  std::array<Ref<Chess2Piece>, 64> pieces;
  Pool<Chess2Piece> poolPieces;
  Side perspective = WHITE;
  RoutineHandle moving, thinking;
  std::optional<Square> promotePieceBeforeNextTurn;

  std::optional<Square> selected;
  std::vector<Chess2Move> possibleMoves;
  Pool<Image> poolMarkers;
  std::vector<Ref<Image>> markers;
  bool inDrag = false;
  // The place of the last tap is the centre of the tapped square.
  LastTap lastTap;
  std::vector<PremoveInf> premoves;
};

}  // namespace Chess
