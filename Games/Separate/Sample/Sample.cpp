/*
 * Counts taps on a single button up to a win. RegisterScene stores the builder under the same id
 * that the returned description carries, which ties the two together.
 */
#include "Games/Separate/Sample/Sample.h"

#include "engine/ui/Canvas.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/look/PaperButton.h"

namespace Sample {
namespace {

constexpr int TAPS_TO_WIN = 3;

class Game : public LevelControllerExt {
 public:
  void OnTap() {
    // A tap that arrives while tapping is blocked must not count.
    if (!canTap()) return;
    IncreaseScore(1);
    if (GetScore() == TAPS_TO_WIN) GameOverSuccess();
  }
};

void Build(SceneObject& root) {
  auto& game = root.Add<Game>();
  SceneObject& canvas = AddCanvas(root, "Canvas").Object();
  AddPaperButton(canvas, "Button", At(CENTER, {}, {320, 104}), "Tap me").callback.onTap.Bind(&game, &Game::OnTap);
}

}  // namespace

GameInfo RegisterScene() {
  Templates::Register("Sample", Build);
  return {.id = "Sample", .title = {.english = "Three Taps"}, .gameColor = Look::PRIMARY};
}

}  // namespace Sample
