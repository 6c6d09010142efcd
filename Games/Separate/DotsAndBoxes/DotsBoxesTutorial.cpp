#include "Games/Separate/DotsAndBoxes/Game.h"

#include "Games/Separate/DotsAndBoxes/DotsBoxesScene.h"
#include "toolkit/board/GameTable.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace DotsBoxes {
namespace {

constexpr StringaTradotta DRAW{.english = "Take turns: tap between two dots to draw a line.",
                               .german = "Abwechselnd: Tippe zwischen zwei Punkte, um eine Linie zu ziehen.",
                               .french = "Chacun son tour : touche entre deux points pour tracer un trait.",
                               .italian = "A turno: tocca tra due punti per tracciare una linea.",
                               .spanish = "Por turnos: toca entre dos puntos para trazar una línea.",
                               .portuguese = "À vez: toca entre dois pontos para traçar uma linha."};
constexpr StringaTradotta CLOSE{
    .english = "The fourth side wins the box and all that can be closed after it. Then go again!",
    .german = "Die vierte Seite holt das Kästchen und alle, die dann folgen. Du bleibst dran!",
    .french = "Le quatrième côté gagne le carré et tous ceux qui suivent. Puis tu rejoues !",
    .italian = "Il quarto lato prende il quadrato e quelli che seguono. Poi giochi ancora!",
    .spanish = "El cuarto lado gana la caja y las que se cierren tras ella. ¡Y repites!",
    .portuguese = "O quarto lado ganha a caixa e as que se fecham a seguir. E jogas outra vez!"};

constexpr float LESSON_SCALE = 0.88f;
constexpr Vec2 HAND_RESTS{205, -95};

// A page with three by two boxes, and a hand.
struct Lesson {
  Lesson(SceneObject& tutorial, const StringaTradotta& text, float seconds)
      : stage(AddTutorialPage(tutorial, text, seconds)),
        board(AddElement(stage, "Board", {}), {3, 2}),
        hand(AddHand(stage, HAND_RESTS)) {
    stage.Find("Board")->SetLocalScale(LESSON_SCALE);
  }

  void Draw(float at, Vec2 line, Color color) const { Act(board.AddLine(line, color)).Appear(at); }
  void Tap(float at, Vec2 line) {
    hand.Move(at - 0.6f, board.PlaceOf(line) * LESSON_SCALE).Tap(at - 0.2f).Move(at + 0.15f, HAND_RESTS);
    Draw(at, line, Look::RED.piece);
  }
  void Close(float at, Vec2 box) const { Act(board.AddBox(box, Look::RED.piece)).Appear(at); }

  SceneObject& stage;
  BoardBuilder board;
  Actor& hand;
};

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  Lesson draw(tutorial, DRAW, 5);
  draw.Tap(1, {0.5f, 0});
  draw.Draw(1.9f, {2, 0.5f}, Look::BLUE.piece);
  draw.Tap(3, {1, 1.5f});
  draw.Draw(3.9f, {0, 1.5f}, Look::BLUE.piece);

  Lesson close(tutorial, CLOSE, 4.6f);
  for (Vec2 line : {Vec2{0, 0.5f}, {0.5f, 0}, {0.5f, 1}, {1.5f, 0}, {1.5f, 1}}) close.board.AddLine(line);
  close.Tap(1, {1, 0.5f});
  close.Close(1.1f, {0.5f, 0.5f});
  close.Draw(1.7f, {2, 0.5f}, Look::RED.piece);
  close.Close(1.8f, {1.5f, 0.5f});
  close.Tap(3.1f, {0.5f, 2});
}

}  // namespace DotsBoxes
