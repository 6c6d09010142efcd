#include <fmt/format.h>

#include "Games/Separate/FruitMerge/Game.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Watermelon {
namespace {

constexpr float FLOOR = -160;

constexpr StringaTradotta AIM{.english = "Slide your finger to aim, and let go to drop the fruit.",
                              .german = "Ziele mit dem Finger und lass los, dann fällt die Frucht.",
                              .french = "Vise en glissant le doigt, puis lâche pour laisser tomber le fruit.",
                              .italian = "Scorri il dito per mirare e lascialo per far cadere il frutto.",
                              .spanish = "Desliza el dedo para apuntar y suéltalo para dejar caer la fruta.",
                              .portuguese = "Desliza o dedo para apontar e solta-o para largar a fruta."};
constexpr StringaTradotta MERGE{.english = "Two equal fruits that touch become a bigger one.",
                                .german = "Zwei gleiche Früchte, die sich berühren, werden eine größere.",
                                .french = "Deux fruits pareils qui se touchent en font un plus gros.",
                                .italian = "Due frutti uguali che si toccano ne fanno uno più grande.",
                                .spanish = "Dos frutas iguales que se tocan forman una más grande.",
                                .portuguese = "Duas frutas iguais que se tocam tornam-se uma maior."};
constexpr StringaTradotta KEEP_BELOW{.english = "Don’t let the pile rise above the red line!",
                                     .german = "Lass den Haufen nicht über die rote Linie wachsen!",
                                     .french = "Ne laisse pas le tas dépasser la ligne rouge !",
                                     .italian = "Non lasciare che il mucchio superi la linea rossa!",
                                     .spanish = "¡No dejes que el montón pase de la línea roja!",
                                     .portuguese = "Não deixes o monte passar da linha vermelha!"};

Actor& AddFruit(SceneObject& stage, int kind, float size, Vec2 place) {
  return Act(
      AddImage(stage, "Fruit", At(CENTER, place, {size, size}), fmt::format("art/fruit-merge/fruit-{:02}", kind)));
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  SceneObject& aim = AddTutorialPage(tutorial, AIM, 3);
  AddFruit(aim, 4, 130, {-40, FLOOR + 65});
  AddFruit(aim, 3, 104, {-140, 130}).Move(0.6f, {110, 130}, 0.6f).Move(1.6f, {110, FLOOR + 52}, 0.35f);
  AddHand(aim, {-140, 40}).Drag(0.6f, {110, 40}, 0.6f).Fade(1.6f, 0, 0.25f);

  SceneObject& merge = AddTutorialPage(tutorial, MERGE, 2.8f);
  AddFruit(merge, 3, 104, {0, FLOOR + 52}).Fade(1.2f, 0, 0.05f);
  AddFruit(merge, 3, 104, {0, 130}).Move(0.8f, {0, FLOOR + 150}, 0.35f).Fade(1.2f, 0, 0.05f);
  AddFruit(merge, 4, 130, {0, FLOOR + 65}).Appear(1.2f);

  SceneObject& keep = AddTutorialPage(tutorial, KEEP_BELOW, 3);
  for (int i = -5; i <= 5; ++i) {
    AddImage(keep, "Line", At(CENTER, {float(i) * 46, 90}, {48, 16}), "art/fruit-merge/top-line");
  }
  AddFruit(keep, 7, 190, {-90, FLOOR + 95});
  AddFruit(keep, 6, 160, {84, FLOOR + 80});
  AddFruit(keep, 4, 120, {10, 30});
  AddFruit(keep, 3, 100, {120, 180}).Move(0.8f, {98, 42}, 0.35f);
}

}  // namespace Watermelon
