/*
 * Shows how little a game needs: Build puts a controller and a button into the scene and binds
 * them, the controller counts the taps, and Describe hands Build to the app.
 */
#include "Games/Separate/Sample/Game.h"

#include "engine/ui/Canvas.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/look/PaperButton.h"

namespace Sample {
namespace {

constexpr int TAPS_TO_WIN = 3;

class SampleController : public LevelControllerExt {
 public:
  void OnTap() {
    if (!canTap()) return;
    IncreaseScore(1);
    // Equality is enough, as each accepted tap adds exactly one.
    if (GetScore() == TAPS_TO_WIN) GameOverSuccess();
  }
};

void Build(SceneObject& root) {
  auto& game = root.Add<SampleController>();
  SceneObject& canvas = AddCanvas(root, "Canvas").Object();
  BButton& button = AddPaperButton(canvas, "Button", At(CENTER, {}, {320, 104}), "Tap me");
  button.callback.onTap.Bind(&game, &SampleController::OnTap);
}

}  // namespace

GameInfo Describe() {
  return {.id = "Sample",
          .picture = "sample",
          .title = InEveryLanguage("Three Taps"),
          .gameColor = Look::PRIMARY,
          .build = Build};
}

}  // namespace Sample
