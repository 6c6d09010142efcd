// Shows the app's buttons in all their states, to look at and to try: ./tool paperkit

#include "engine/app/App.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "foundation/ThreadUtil.h"
#include "toolkit/look/PaperButton.h"

namespace {

// Sets up sounds, a camera and a canvas, and puts the buttons on it in rows from the top down.
// Tapping them triggers nothing further here, since no action is bound to them.
void Build() {
  ThreadUtil::Initialize();
  World::Get().AddObject("Sounds").Add<AudioManager>();
  World::Get().LoadScene("PaperKit", [](SceneObject& scene) {
    SceneObject& camera = scene.AddChild("Camera");
    camera.Add<Camera>();
    camera.SetLocalPosition({0, 0, -10});
    SceneObject& canvas = AddCanvas(scene, "Canvas").Object();

    AddPaperButton(canvas, "Play", At(TOP, {0, -150}, {382, 104}), "Play");
    // The two centres are 340 apart and each button is 300 wide, which leaves a gap of 40.
    AddPaperButton(canvas, "Later", At(TOP, {-170, -300}, {300, 80}), "Later", Look::SAND);
    AddPaperButton(canvas, "Give up", At(TOP, {170, -300}, {300, 80}), "Give up", Look::HARD);
    AddPaperButton(canvas, "Extra life", At(TOP, {0, -450}, {420, 104}), "Extra life", Look::EASY, "ad");
    // Switched off after it is made, to show the inactive state.
    AddPaperButton(canvas, "Asleep", At(TOP, {0, -600}, {382, 104}), "Asleep").active = false;
    // The centres in this row are 120 apart, so the buttons that are 84 wide have gaps of 36.
    AddRoundButton(canvas, "Close", At(TOP, {-200, -750}, {92, 92}), "close");
    AddRoundButton(canvas, "Help", At(TOP, {-80, -750}, {84, 84}), "help", Look::SAND);
    AddRoundButton(canvas, "Restart", At(TOP, {40, -750}, {84, 84}), "restart");
    AddRoundButton(canvas, "Statistics", At(TOP, {160, -750}, {84, 84}), "statistics").active = false;
  });
}

}  // namespace

int main(int argumentCount, char** arguments) { return RunApp(argumentCount, arguments, Build); }
