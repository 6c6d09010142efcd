/*
 * Fills three tutorial pages with small looping scenes made of pictures: aiming and dropping a
 * fruit, two equal fruits merging, and a pile that stays below the line. Each actor gets its own
 * timed steps, so the timing of one page has to match across its actors.
 */
#include <fmt/format.h>

#include "Games/Separate/FruitMerge/FruitMergeTexts.h"
#include "Games/Separate/FruitMerge/Game.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Watermelon {
namespace {

// Resting fruits are placed at FLOOR plus half their size, such as 65 for a size of 130.
constexpr float FLOOR = -160;

Actor& AddFruit(SceneObject& stage, int kind, float size, Vec2 place) {
  return Act(
      AddImage(stage, "Fruit", At(CENTER, place, {size, size}), fmt::format("art/fruit-merge/fruit-{:02}", kind)));
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  SceneObject& aim = AddTutorialPage(tutorial, FruitMergeTexts::AIM, 3);
  AddFruit(aim, 4, 130, {-40, FLOOR + 65});
  AddFruit(aim, 3, 104, {-140, 130}).Move(0.6f, {110, 130}, 0.6f).Move(1.6f, {110, FLOOR + 52}, 0.35f);
  AddHand(aim, {-140, 40}).Drag(0.6f, {110, 40}, 0.6f).Fade(1.6f, 0, 0.25f);

  SceneObject& merge = AddTutorialPage(tutorial, FruitMergeTexts::MERGE, 2.8f);
  // The lower fruit stays visible until the larger one covers it.
  AddFruit(merge, 3, 104, {0, FLOOR + 52}).Fade(1.3f, 0, 0.05f);
  // The fall ends at 0.8 + 0.35 = 1.15, just before the larger fruit appears at 1.2. It stops 98
  // above the lower fruit, slightly less than the size of 104, so the two visibly touch.
  AddFruit(merge, 3, 104, {0, 130}).Move(0.8f, {0, FLOOR + 150}, 0.35f).Fade(1.2f, 0, 0.05f);
  AddFruit(merge, 4, 130, {0, FLOOR + 65}).Appear(1.2f);

  SceneObject& keep = AddTutorialPage(tutorial, FruitMergeTexts::KEEP_BELOW, 3);
  // Eleven dashes from -230 to 230. Each is 48 wide at a spacing of 46, so neighbouring pictures
  // overlap by 2.
  for (int i = -5; i <= 5; ++i) {
    AddImage(keep, "Line", At(CENTER, {float(i) * 46, 90}, {48, 16}), "art/fruit-merge/top-line");
  }
  AddFruit(keep, 7, 190, {-90, FLOOR + 95});
  AddFruit(keep, 6, 160, {84, FLOOR + 80});
  AddFruit(keep, 4, 120, {10, 30});
  AddFruit(keep, 3, 100, {120, 180}).Move(0.8f, {98, 42}, 0.35f);
}

}  // namespace Watermelon
