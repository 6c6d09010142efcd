#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesScene.h"
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesTexts.h"
#include "Games/Separate/81_CHESSPUZZLE/Game.h"
#include "toolkit/board/BoardLesson.h"

namespace ChessPuzzles {
namespace {

using Chess::Piece;

// In seconds: when the hand begins its move, when the piece has arrived, and when the scene begins anew.
constexpr float BEGIN = 1.6f, ARRIVED = BEGIN + BoardLesson::MOVE_SECONDS, END = ARRIVED + 1.6f;
// When the mistake or the hint is shown, before the hand moves.
constexpr float FIRST = 0.6f;

Actor& Put(const BoardLesson& lesson, Piece piece, Vec2Int square) {
  return lesson.Add(Chess::PictureOf(piece), square, piece.IsSameSide(Chess::WHITE) ? COLORS.white : COLORS.black);
}

// A rook leaves the last rank unguarded.
void AddMistakePage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, ChessPuzzlesTexts::FIND, END, COLORS.squares);
  lesson.Add("art/chess/check-glow", {5, 3}, COLORS.check).Appear(ARRIVED);
  Put(lesson, Piece::BlackKing, {5, 3});
  for (int x : {4, 5}) Put(lesson, Piece::BlackPawn, {x, 2});
  Put(lesson, Piece::BlackRook, {0, 3}).Move(FIRST, lesson.PlaceOf({0, 1}));
  lesson.Play(BEGIN, Put(lesson, Piece::WhiteRook, {2, 0}), {2, 0}, {{2, 3}, {2, 2}, {2, 1}});
}

// A knight attacks king and queen at once.
void AddHintPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, ChessPuzzlesTexts::HELP, END, COLORS.squares);
  lesson.Add("art/chess/last-move", {1, 0}, Look::SUCCESS).Appear(FIRST).Fade(ARRIVED - 0.3f, 0);
  lesson.Add("art/chess/check-glow", {4, 3}, COLORS.check).Appear(ARRIVED);
  Put(lesson, Piece::BlackKing, {4, 3});
  Put(lesson, Piece::BlackQueen, {0, 3});
  for (int x : {4, 5}) Put(lesson, Piece::BlackPawn, {x, 2});
  Actor& knight = Put(lesson, Piece::WhiteKnight, {1, 0}).Scale(FIRST, 1.4f).Scale(FIRST + 0.4f, 1);
  lesson.Play(BEGIN, knight, {1, 0}, {{2, 2}, {0, 2}, {3, 1}});
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddMistakePage(tutorial);
  AddHintPage(tutorial);
}

}  // namespace ChessPuzzles
