#include "Games/Separate/TicTacToe/Game.h"

#include "Games/Separate/TicTacToe/TrisScene.h"
#include "toolkit/board/GameTable.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Tris {
namespace {

constexpr float LESSON_SCALE = 0.52f;
constexpr Vec2 HAND_RESTS{215, -70};
// In seconds, from one mark to the next.
constexpr float BEAT = 0.8f;

constexpr StringaTradotta THREE{.english = "Tap a cell to place your X. Three in a row win.",
                                .german = "Tippe auf ein Feld, um dein X zu setzen. Drei in einer Reihe gewinnen.",
                                .french = "Touche une case pour y poser ton X. Trois à la suite gagnent.",
                                .italian = "Tocca una casella per mettere la tua X. Tre in fila vincono.",
                                .spanish = "Toca una casilla para poner tu X. Tres en línea ganan.",
                                .portuguese = "Toca numa casa para pôr o teu X. Três em linha ganham."};
constexpr StringaTradotta FULL{.english = "A full grid is cleared, and you play on until someone wins.",
                               .german = "Ein volles Gitter wird geleert. Es geht weiter, bis jemand gewinnt.",
                               .french = "Une grille pleine est vidée : on continue jusqu'à une victoire.",
                               .italian = "Una griglia piena si svuota: si continua finché qualcuno vince.",
                               .spanish = "Si la cuadrícula se llena, se vacía y se sigue hasta que alguien gane.",
                               .portuguese = "Uma grelha cheia é limpa e o jogo continua até alguém ganhar."};

// A page with a small grid and a hand.
struct Lesson {
  Lesson(SceneObject& tutorial, const StringaTradotta& text, float seconds)
      : stage(AddTutorialPage(tutorial, text, seconds)),
        grid(AddElement(stage, "Grid", {})),
        hand(AddHand(stage, HAND_RESTS)) {
    grid.SetLocalScale(LESSON_SCALE);
    AddBars(grid);
  }

  Actor& Add(TipoTris tipo, int cell) { return Act(AddMark(grid, tipo, MiddleOf(cell))); }
  Actor& Tap(float at, int cell) {
    hand.Move(at - 0.5f, MiddleOf(cell) * LESSON_SCALE).Tap(at - 0.15f).Move(at + 0.2f, HAND_RESTS);
    return Add(TipoTris::X, cell).Appear(at);
  }

  SceneObject &stage, &grid;
  Actor& hand;
};

void AddWinPage(SceneObject& tutorial) {
  Lesson lesson(tutorial, THREE, 7.5f * BEAT);
  lesson.Tap(BEAT, 4);
  lesson.Add(TipoTris::O, 1).Appear(2 * BEAT);
  lesson.Tap(3 * BEAT, 6);
  lesson.Add(TipoTris::O, 3).Appear(4 * BEAT);
  lesson.Tap(5 * BEAT, 2);
  WinningLine& line = AddWinningLine(lesson.grid, WINNING_LINE);
  line.Lay(MiddleOf(6) * 1.25f, MiddleOf(2) * 1.25f);
  Act(line).Appear(5.4f * BEAT);
}

void AddDrawPage(SceneObject& tutorial) {
  Lesson lesson(tutorial, FULL, 6 * BEAT);
  auto clear = [](Actor& mark) { mark.Scale(2.5f * BEAT, 0, BEAT); };
  for (int cell : {0, 2, 3, 7}) clear(lesson.Add(TipoTris::X, cell));
  for (int cell : {1, 4, 5, 6}) clear(lesson.Add(TipoTris::O, cell));
  clear(lesson.Tap(BEAT, 8));
  lesson.Add(TipoTris::O, Griglia::MIDDLE).Appear(4.2f * BEAT);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddWinPage(tutorial);
  AddDrawPage(tutorial);
}

}  // namespace Tris
