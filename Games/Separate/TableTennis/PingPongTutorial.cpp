#include "Games/Separate/TableTennis/Game.h"
#include "Games/Separate/TableTennis/PingPongScene.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace PingPong {
namespace {

constexpr Vec2 SMALL_TABLE{222, 370}, PADDLE{56, 70}, BALL{20, 20};
constexpr float BASELINE = 145;
// The hand comes from the side, where the stage has room for it.
constexpr Vec2 GRIP{12, -4};
constexpr float HAND_ANGLE = 85;

constexpr StringaTradotta RETURN{
    .english = "Drag your bat to the ball once it has bounced. Seven points win.",
    .german = "Zieh den Schläger zum Ball, wenn er aufgesprungen ist. Sieben Punkte gewinnen.",
    .french = "Glisse ta raquette vers la balle après son rebond. Sept points pour gagner.",
    .italian = "Porta la racchetta sulla pallina dopo il rimbalzo. Si vince a sette punti.",
    .spanish = "Lleva tu pala a la bola después del bote. Gana quien llegue a siete.",
    .portuguese = "Leva a raquete à bola depois do ressalto. Ganha quem fizer sete pontos."};
constexpr StringaTradotta SMASH{
    .english = "Swing forward for speed, and sideways to aim and bend the ball.",
    .german = "Schwung nach vorn gibt Tempo, zur Seite Richtung und Drall.",
    .french = "Frappe vers l’avant pour la vitesse, de côté pour viser et donner de l’effet.",
    .italian = "Spingi in avanti per la velocità, di lato per mirare e dare effetto.",
    .spanish = "Golpea hacia delante para dar velocidad y de lado para apuntar con efecto.",
    .portuguese = "Bate para a frente para dar velocidade, e de lado para apontar com efeito."};

struct Cast {
  Actor &blue, &red, &ball, &hand;
};

Actor& AddFigure(SceneObject& stage, const std::string& picture, Vec2 place, Vec2 size, Vec2 pivot = CENTER) {
  return Act(
      AddImage(stage, picture, {.pivot = pivot, .position = place, .size = size}, "art/table-tennis/" + picture));
}

// The computer is about to serve.
Cast AddMatch(SceneObject& stage) {
  AddFigure(stage, "table", {}, SMALL_TABLE, TABLE_PIVOT);
  Cast cast{AddFigure(stage, "paddle-blue", {-40, BASELINE}, PADDLE, BLUE_PIVOT),
            AddFigure(stage, "paddle-red", {-30, -BASELINE}, PADDLE, RED_PIVOT),
            AddFigure(stage, "ball", {-40, BASELINE - 25}, BALL), AddHand(stage, Vec2{-30, -BASELINE} + GRIP)};
  cast.hand.Object().SetLocalAngle(HAND_ANGLE);
  return cast;
}

void Swing(Cast& cast, float at, Vec2 to, float seconds) {
  cast.red.Move(at, to, seconds);
  cast.hand.Move(at, to + GRIP, seconds);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  Cast rally = AddMatch(AddTutorialPage(tutorial, RETURN, 3.2f));
  rally.ball.Move(0.5f, {60, 25 - BASELINE}, 1).Move(1.5f, {10, BASELINE - 25}, 1);
  Swing(rally, 0.7f, {60, -BASELINE}, 0.6f);
  rally.blue.Move(1.7f, {10, BASELINE}, 0.6f);

  Cast smash = AddMatch(AddTutorialPage(tutorial, SMASH, 3));
  smash.ball.Move(0.5f, {-10, -95}, 1).Move(1.5f, {105, 185}, 0.5f).Fade(2, 0);
  Swing(smash, 1.35f, {10, -80}, 0.3f);
  smash.blue.Move(1.7f, {20, BASELINE}, 0.6f);
}

}  // namespace PingPong
