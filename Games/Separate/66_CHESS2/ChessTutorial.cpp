#include "Games/Separate/66_CHESS2/Game.h"
#include "Games/Separate/66_CHESS2/View/Chess2Piece.h"
#include "toolkit/board/BoardLesson.h"

namespace Chess {
namespace {

// In seconds: when the hand begins its move, when the piece has arrived, and when the scene begins anew.
constexpr float BEGIN = 1, ARRIVED = BEGIN + BoardLesson::MOVE_SECONDS, END = ARRIVED + 1.6f;

constexpr StringaTradotta MOVE{.english = "You play red. Tap a piece to see where it can go, or drag it there.",
                               .german = "Du spielst Rot. Tippe eine Figur an, um ihre Züge zu sehen, oder ziehe sie.",
                               .french = "Tu as les rouges. Touche une pièce pour voir ses coups, ou fais-la glisser.",
                               .italian = "Hai i rossi. Tocca un pezzo per vedere le sue mosse, oppure trascinalo.",
                               .spanish = "Llevas las rojas. Toca una pieza para ver sus jugadas, o arrástrala.",
                               .portuguese = "Tens as vermelhas. Toca numa peça para ver os lances, ou arrasta-a."};
constexpr StringaTradotta CASTLE{.english = "To castle, move your king two squares towards a rook.",
                                 .german = "Für die Rochade ziehst du den König zwei Felder zum Turm hin.",
                                 .french = "Pour roquer, déplace ton roi de deux cases vers une tour.",
                                 .italian = "Per arroccare, muovi il re di due case verso una torre.",
                                 .spanish = "Para enrocar, mueve el rey dos casillas hacia una torre.",
                                 .portuguese = "Para fazer o roque, move o rei duas casas na direção de uma torre."};
constexpr StringaTradotta EN_PASSANT_RULE{
    .english = "A pawn that rushes past yours can be captured in passing.",
    .german = "Einen Bauern, der an deinem vorbeieilt, kannst du en passant schlagen.",
    .french = "Un pion qui avance de deux cases à côté du tien se prend en passant.",
    .italian = "Un pedone che affianca il tuo con due passi si cattura en passant.",
    .spanish = "Un peón que avanza dos casillas junto al tuyo se captura al paso.",
    .portuguese = "Um peão que avança duas casas ao lado do teu captura-se en passant."};
constexpr StringaTradotta MATE{.english = "Trap the blue king! There is no draw: if you can't move, you lose.",
                               .german = "Fange den blauen König! Es gibt kein Remis: Wer nicht ziehen kann, verliert.",
                               .french = "Piège le roi bleu ! Il n'y a pas de nulle : qui ne peut plus jouer perd.",
                               .italian = "Intrappola il re blu! Non c'è patta: chi non può muovere perde.",
                               .spanish = "¡Atrapa al rey azul! No hay tablas: quien no puede mover pierde.",
                               .portuguese = "Encurrala o rei azul! Não há empate: quem não pode jogar perde."};

Actor& Put(const BoardLesson& lesson, Piece piece, Vec2Int square) {
  return lesson.Add(PictureOf(piece), square, piece.IsSameSide(WHITE) ? Look::RED.piece : Look::BLUE.piece);
}

void AddMovePage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, MOVE, END);
  for (int x : {1, 2, 3}) Put(lesson, Piece::WhitePawn, {x, 1});
  Put(lesson, Piece::WhiteBishop, {3, 0});
  lesson.Play(BEGIN, Put(lesson, Piece::WhiteKnight, {2, 0}), {2, 0}, {{3, 2}, {1, 2}, {0, 1}, {4, 1}});
}

void AddCastlingPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, CASTLE, END);
  for (int x : {1, 2, 3, 4, 5}) Put(lesson, Piece::WhitePawn, {x, 1});
  Put(lesson, Piece::WhiteQueen, {1, 0});
  Put(lesson, Piece::WhiteRook, {5, 0}).Move(ARRIVED - 0.3f, lesson.PlaceOf({3, 0}));
  lesson.Play(BEGIN, Put(lesson, Piece::WhiteKing, {2, 0}), {2, 0}, {{4, 0}, {3, 0}});
}

void AddEnPassantPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, EN_PASSANT_RULE, END + 0.4f);
  for (int x : {0, 5}) Put(lesson, Piece::BlackPawn, {x, 3});
  BoardLesson::Take(ARRIVED + 0.3f, Put(lesson, Piece::BlackPawn, {3, 3}).Move(0.6f, lesson.PlaceOf({3, 1})));
  lesson.Play(BEGIN + 0.4f, Put(lesson, Piece::WhitePawn, {2, 1}), {2, 1}, {{3, 2}, {2, 2}});
}

void AddMatePage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, MATE, END);
  lesson.Add("art/chess/check-glow", {4, 3}).Appear(ARRIVED);
  Put(lesson, Piece::BlackKing, {4, 3});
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
