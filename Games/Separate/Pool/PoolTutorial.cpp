#include "Games/Separate/Pool/Game.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace EightBall {
namespace {

// The stage shows the upper end of the table. Places are units of its picture, from its middle.
constexpr float TABLE_SCALE = 0.8f;
constexpr Vec2 TABLE_PLACE{0, -310};
constexpr Vec2 LEFT_POCKET{-262, 517}, RIGHT_POCKET{262, 517};
constexpr float BALL = 38, PULL = 90, BETWEEN_DOTS = 18;
// In seconds.
constexpr float PRESS = 0.4f, DRAW = 0.7f, STROKE = 1.6f, HIT = STROKE + 0.2f, ROLL = 0.5f, LOOK = 1.4f;

constexpr StringaTradotta SHOOT{
    .english = "Pull back from the white ball and let go. The further, the harder.",
    .german = "Ziehe von der weißen Kugel weg und lass los. Je weiter, desto fester.",
    .french = "Tire en arrière depuis la blanche et lâche. Plus loin, c'est plus fort.",
    .italian = "Tira indietro dalla palla bianca e lascia. Più tiri, più è forte.",
    .spanish = "Tira hacia atrás desde la bola blanca y suelta. Más lejos, más fuerte.",
    .portuguese = "Puxa para trás a partir da bola branca e larga. Mais longe, mais forte."};
constexpr StringaTradotta AGAIN{
    .english = "The red balls are yours. Hit one first and pocket it to shoot again.",
    .german = "Rot gehört dir. Triff zuerst eine rote und loche sie ein, dann bleibst du dran.",
    .french = "Les rouges sont à toi. Touches-en une d'abord et empoche-la pour rejouer.",
    .italian = "Le rosse sono tue. Colpiscine una per prima e imbucala per tirare ancora.",
    .spanish = "Las rojas son tuyas. Toca una primero y métela para volver a tirar.",
    .portuguese = "As vermelhas são tuas. Acerta primeiro numa e mete-a para jogares outra vez."};
constexpr StringaTradotta BLACK_LAST{.english = "Pocket the black ball last to win. Too early, and you lose!",
                                     .german = "Loche die schwarze zuletzt ein und gewinne. Zu früh, und du verlierst!",
                                     .french = "Empoche la noire en dernier pour gagner. Trop tôt, et tu perds !",
                                     .italian = "Imbuca la nera per ultima e vinci. Troppo presto, e hai perso!",
                                     .spanish = "Mete la negra al final para ganar. ¡Si entra antes, pierdes!",
                                     .portuguese = "Mete a preta no fim para ganhar. Se for antes, perdes!"};

struct Ball {
  Vec2 place;
  Color color{};
  const char* picture = "art/pool/ball-solid";
};

Actor& AddBall(SceneObject& table, const Ball& ball) {
  SceneObject& object = AddElement(table, "Ball", At(CENTER, ball.place, {BALL, BALL}));
  AddImage(object, "Shadow", At(CENTER, {0, -3}, Vec2{BALL, BALL} * 1.5f), "art/pool/ball-shadow");
  AddImage(object, "Face", Filling(), ball.picture, ball.color);
  AddImage(object, "Highlight", Filling(), "art/pool/ball-light");
  return Act(object);
}

// The hand shoots the first of the balls straight into a pocket.
void AddPage(SceneObject& tutorial, const StringaTradotta& text, Vec2 pocket, const std::vector<Ball>& balls) {
  constexpr float WAY = 150;
  SceneObject& stage = AddTutorialPage(tutorial, text, HIT + ROLL + LOOK);
  SceneObject& table = AddImage(stage, "Table", At(CENTER, TABLE_PLACE, {}), "art/pool/table").Object();
  table.SetLocalScale(TABLE_SCALE);
  Vec2 target = balls.front().place, forward = (pocket - target).Normalized();
  Vec2 white = target - forward * WAY, drawn = white - forward * PULL;

  for (float distance = BALL; distance < WAY - BALL / 2; distance += BETWEEN_DOTS) {
    Image& dot =
        AddImage(table, "Dot", At(CENTER, white + forward * distance, {7, 7}), "art/shared/circle", Look::CARD);
    Act(dot).Fade(0, 0, 0).Fade(PRESS + 0.3f, 1).Fade(STROKE, 0, 0.05f);
  }
  AddBall(table, balls.front()).Move(HIT - 0.1f, pocket, ROLL).Scale(HIT + ROLL - 0.1f, 0, 0.4f);
  for (std::size_t i = 1; i < balls.size(); ++i) AddBall(table, balls[i]);
  AddBall(table, {.place = white, .picture = "art/pool/ball-cue"}).Move(STROKE, target - forward * BALL, HIT - STROKE);

  Image& cue = AddImage(table, "Cue", {.pivot = {0.5f, 1}, .position = white - forward * BALL / 2}, "art/pool/cue");
  cue.Object().SetLocalAngle(forward.Angle() - 90);
  Act(cue).Fade(0, 0, 0).Fade(PRESS + 0.2f, 1).Fade(HIT, 0);
  Act(cue).Move(PRESS + 0.2f, Lerp(white, drawn, 0.7f), DRAW).Move(STROKE - 0.06f, white, 0.08f);

  auto onStage = [](Vec2 place) { return TABLE_PLACE + place * TABLE_SCALE; };
  AddHand(stage, onStage(white)).Drag(PRESS, onStage(drawn), DRAW).Fade(STROKE - 0.1f, 0);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  constexpr Color RED = Look::RED.piece, BLUE = Look::BLUE.piece;
  AddPage(tutorial, SHOOT, RIGHT_POCKET, {{{130, 440}, RED}, {{-150, 430}, BLUE}});
  AddPage(tutorial, AGAIN, LEFT_POCKET,
          {{{-130, 440}, RED}, {{-150, 300}, BLUE}, {{40, 450}, BLUE}, {{180, 400}, RED}});
  AddPage(tutorial, BLACK_LAST, RIGHT_POCKET,
          {{.place = {150, 445}, .picture = "art/pool/ball-black"}, {{-120, 440}, BLUE}, {{190, 260}, BLUE}});
}

}  // namespace EightBall
