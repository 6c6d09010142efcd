#include "Games/Separate/Checkers/Game.h"
#include "toolkit/board/BoardLesson.h"

namespace Dama {
namespace {

constexpr auto MAN = "art/checkers/piece", KING = "art/checkers/piece-crowned";
// In seconds: when the hand begins its first and its second move, and when both are over.
constexpr float FIRST = 0.7f, SECOND = FIRST + BoardLesson::MOVE_SECONDS + 0.6f;
constexpr float END = SECOND + BoardLesson::MOVE_SECONDS + 1.2f;

constexpr StringaTradotta STEP{.english = "Move your pieces forward, one dark square at a time.",
                               .german = "Ziehe deine Steine vorwärts, immer ein dunkles Feld weit.",
                               .french = "Avance tes pions d'une case foncée à la fois.",
                               .italian = "Muovi le pedine in avanti, una casella scura alla volta.",
                               .spanish = "Avanza tus fichas casilla a casilla, siempre por las oscuras.",
                               .portuguese = "Avança as tuas peças, uma casa escura de cada vez."};
constexpr StringaTradotta JUMP{.english = "Jump over a piece to capture it. If you can capture, you must!",
                               .german = "Springe über einen Stein, um ihn zu schlagen. Wer schlagen kann, muss!",
                               .french = "Saute un pion pour le prendre. La prise est obligatoire !",
                               .italian = "Salta una pedina per catturarla. La presa è obbligatoria!",
                               .spanish = "Salta una ficha para comerla. ¡Si puedes comer, debes hacerlo!",
                               .portuguese = "Salta uma peça para a comer. Se podes comer, tens de o fazer!"};
constexpr StringaTradotta CROWN{.english = "On the far row a piece is crowned: now it may go back, too.",
                                .german = "In der letzten Reihe wird ein Stein zur Dame: Sie darf auch rückwärts.",
                                .french = "Sur la dernière rangée, un pion devient dame : elle va aussi en arrière.",
                                .italian = "Sull'ultima riga la pedina diventa dama e può andare anche all'indietro.",
                                .spanish = "En la última fila la ficha se corona y también puede ir hacia atrás.",
                                .portuguese = "Na última linha a peça passa a dama e também pode andar para trás."};

void AddStepPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, STEP, END);
  Actor& answer = lesson.Add(MAN, {5, 3}, Look::BLUE.piece);
  lesson.Add(MAN, {3, 3}, Look::BLUE.piece);
  lesson.Add(MAN, {0, 0}, Look::RED.piece);
  lesson.Add(MAN, {4, 0}, Look::RED.piece);
  lesson.Play(FIRST, lesson.Add(MAN, {2, 0}, Look::RED.piece), {2, 0}, {{1, 1}, {3, 1}});
  answer.Move(SECOND, lesson.PlaceOf({4, 2}));
}

void AddJumpPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, JUMP, SECOND + 1);
  lesson.Add(MAN, {5, 3}, Look::BLUE.piece);
  lesson.Add(MAN, {4, 0}, Look::RED.piece);
  BoardLesson::Take(FIRST + BoardLesson::MOVE_SECONDS - 0.15f, lesson.Add(MAN, {1, 1}, Look::BLUE.piece));
  lesson.Play(FIRST, lesson.Add(MAN, {0, 0}, Look::RED.piece), {0, 0}, {{2, 2}});
}

void AddCrownPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, CROWN, END);
  lesson.Add(MAN, {1, 1}, Look::BLUE.piece);
  Actor& man = lesson.Add(MAN, {2, 2}, Look::RED.piece);
  Actor& king = lesson.Add(KING, {3, 3}, Look::RED.piece).Appear(FIRST + BoardLesson::MOVE_SECONDS);
  lesson.Play(FIRST, man, {2, 2}, {{3, 3}, {1, 3}});
  man.Fade(FIRST + BoardLesson::MOVE_SECONDS + 0.1f, 0, 0.1f);
  lesson.Play(SECOND, king, {3, 3}, {{4, 2}, {2, 2}});
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddStepPage(tutorial);
  AddJumpPage(tutorial);
  AddCrownPage(tutorial);
}

}  // namespace Dama
