// The app with a game that consists of buttons only, in place of all games: one button for each thing that the frame
// can do. Takes the app's own arguments:
//
//   frame_sample --headless --script tools/FrameSample/tour.txt

#include "engine/app/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "shell/match/GameCatalogue.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/startup/LoaderScene.h"
#include "toolkit/look/PaperButton.h"

namespace {

// In all actions, Player::RED is the person and Player::BLUE the computer.
class ButtonGame : public LevelControllerExt {
 public:
  void Initialize() override {
    LevelControllerExt::Initialize();
    ActivateRestartButton();
    if (gameLevel) UpdateLevel(level);
    // The mark is set if the last visit ended with points and without a win.
    if (Save().GetBool("unfinished")) OnDidLoad();
  }
  bool CanRestart() override { return true; }
  void Restart() override { SetScore(0); }
  void GameIsAboutToExit() override { Save().SetBool("unfinished", GetScore() > 0 && !gameWon()); }

  void Add10() { SetScore(GetScoreAsDouble() + 10); }
  // The added number also gets the score away from 0, where a mere factor would leave it: 0, 1234,
  // 13574.
  void AddMany() { SetScore(GetScoreAsDouble() * 10 + 1234); }
  void Win() { GameOverSuccess(); }
  void Lose() { GameOverFail(0, "Käfer"); }
  void End() { GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER); }
  void WinMatch() { GameFinished(Player::RED); }
  void LoseMatch() { GameFinished(Player::BLUE); }
  void YourTurn() { GameView::instance->ChangeTurn(Player::RED); }
  void ComputersTurn() { GameView::instance->ChangeTurn(Player::BLUE); }
  void Hint() {
    CreateToast("hint", "Draw a line between two dots. The fourth side wins the box.", {.seconds = 4})
        ->Show({.pointAt = Object()});
  }
  // The callback ignores the answer, so the score stays the same whatever the player chooses.
  void Life() {
    ShowExtraLifePopup([](bool) {});
  }
  // The number goes up when the callback runs, not at the tap. That may be after this method has
  // returned, hence the Ref instead of a bare pointer.
  void NextLevel() {
    OnLevelComplete([self = Ref(this)] { self->UpdateLevel(++self->level); }, 0);
  }

 private:
  // Initialize and GameIsAboutToExit must use the same name to find the same mark.
  static Model Save() { return Model("ButtonGame"); }

  // Isn't saved, so each new game begins at 27 again.
  int level = 27;
};

void BuildButtonGame(SceneObject& root) {
  SceneObject& page = AddElement(AddCanvas(root, "Canvas").Object(), "Page", At(CENTER, {}, {690, 690}));
  // Three cells and two gaps take 3 * 220 + 2 * 14 = 688 of the page's 690, so wider cells or gaps
  // need a wider page.
  page.Add<GridLayout>(GridSettings{.cell = {220, 80}, .spacing = {14, 30}});
  auto& game = page.Add<ButtonGame>();
  // Accepts methods of ButtonGame without parameters, and binds them to the one game on this page.
  auto add = [&](const char* text, void (ButtonGame::*action)()) {
    AddPaperButton(page, text, At(CENTER, {}, {220, 80}), text).callback.onTap.Bind(&game, action);
  };
  add("+10", &ButtonGame::Add10);
  add("x10", &ButtonGame::AddMany);
  add("Win", &ButtonGame::Win);
  add("Lose", &ButtonGame::Lose);
  add("End", &ButtonGame::End);
  add("Win match", &ButtonGame::WinMatch);
  add("Lose match", &ButtonGame::LoseMatch);
  add("My turn", &ButtonGame::YourTurn);
  add("Its turn", &ButtonGame::ComputersTurn);
  add("Show hint", &ButtonGame::Hint);
  add("Extra life", &ButtonGame::Life);
  add("Next level", &ButtonGame::NextLevel);
}

}  // namespace

int main(int argumentCount, char** arguments) {
  return RunApp(argumentCount, arguments, [] {
    // Every id in the catalogue gets the same builder, so this page appears whichever game is
    // opened. This is done before the loader scene is requested.
    for (const GameInfo& game : GameCatalogue()) Templates::Register(game.id, BuildButtonGame);
    World::Get().LoadScene("Loader", BuildLoaderScene);
  });
}
