/*
 * Builds the four animated pages of the tutorial: moving, castling, capturing en passant and
 * checkmate. Each page makes a BoardLesson from a caption and the length of its scene, puts pieces
 * on it, and lets one of them be played to a square. Squares are {x, y}, with White's first row at
 * y = 0. The scenes are cut down to the pieces they need, so files don't match those of a real
 * board.
 */
#include "Games/Separate/66_CHESS2/ChessTexts.h"
#include "Games/Separate/66_CHESS2/Game.h"
#include "Games/Separate/66_CHESS2/View/Chess2Piece.h"
#include "toolkit/board/BoardLesson.h"

namespace Chess {
namespace {

// In seconds: when the hand begins its move, when the piece has arrived, and when the scene begins anew.
constexpr float BEGIN = 1, ARRIVED = BEGIN + BoardLesson::MOVE_SECONDS, END = ARRIVED + 1.6f;

// White is drawn in red and Black in blue, as the captions say. The returned actor lets the caller
// add a movement or pass the piece on to Play.
Actor& Put(const BoardLesson& lesson, Piece piece, Vec2Int square) {
  return lesson.Add(PictureOf(piece), square, piece.IsSameSide(WHITE) ? Look::RED.piece : Look::BLUE.piece);
}

void AddMovePage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, ChessTexts::MOVE, END);
  for (int x : {1, 2, 3}) Put(lesson, Piece::WhitePawn, {x, 1});
  Put(lesson, Piece::WhiteBishop, {3, 0});
  // From {2, 0} the knight has these four squares, and it jumps over the pawns in front of it to
  // reach two of them.
  lesson.Play(BEGIN, Put(lesson, Piece::WhiteKnight, {2, 0}), {2, 0}, {{3, 2}, {1, 2}, {0, 1}, {4, 1}});
}

void AddCastlingPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, ChessTexts::CASTLE, END);
  for (int x : {1, 2, 3, 4, 5}) Put(lesson, Piece::WhitePawn, {x, 1});
  Put(lesson, Piece::WhiteQueen, {1, 0});
  // The king goes from x = 2 to x = 4, and the rook from x = 5 to x = 3, the square the king
  // passed over. It sets off 0.3 seconds before the king arrives, so that it visibly follows.
  Put(lesson, Piece::WhiteRook, {5, 0}).Move(ARRIVED - 0.3f, lesson.PlaceOf({3, 0}));
  lesson.Play(BEGIN, Put(lesson, Piece::WhiteKing, {2, 0}), {2, 0}, {{4, 0}, {3, 0}});
}

void AddEnPassantPage(SceneObject& tutorial) {
  // The scene is 0.4 seconds longer because the blue pawn has to advance before the player's pawn
  // can answer.
  BoardLesson lesson(tutorial, ChessTexts::EN_PASSANT_RULE, END + 0.4f);
  for (int x : {0, 5}) Put(lesson, Piece::BlackPawn, {x, 3});
  // The pawn runs from {3, 3} to {3, 1}, beside the red one, and is taken shortly before the red
  // pawn reaches {3, 2}, the square it skipped.
  BoardLesson::Take(ARRIVED + 0.3f, Put(lesson, Piece::BlackPawn, {3, 3}).Move(0.6f, lesson.PlaceOf({3, 1})));
  lesson.Play(BEGIN + 0.4f, Put(lesson, Piece::WhitePawn, {2, 1}), {2, 1}, {{3, 2}, {2, 2}});
}

void AddMatePage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, ChessTexts::MATE, END);
  lesson.Add("art/chess/check-glow", {4, 3}).Appear(ARRIVED);
  Put(lesson, Piece::BlackKing, {4, 3});
  // These pawns block the king's way forward, and the rook on {1, 3} covers the row he stands on,
  // so he has no square left.
  for (int x : {3, 4, 5}) Put(lesson, Piece::BlackPawn, {x, 2});
  lesson.Play(BEGIN, Put(lesson, Piece::WhiteRook, {1, 0}), {1, 0}, {{1, 3}, {1, 2}, {1, 1}});
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddMovePage(tutorial);
  AddCastlingPage(tutorial);
  AddEnPassantPage(tutorial);
  AddMatePage(tutorial);
}

}  // namespace Chess
