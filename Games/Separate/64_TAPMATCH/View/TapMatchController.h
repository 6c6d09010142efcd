#pragma once

#include "BrenvikFramework/BTransition.h"
#include "Games/Separate/64_TAPMATCH/View/PowerControllers.h"
#include "engine/ui/Graphic.h"
#include "shell/match/LevelController.h"

namespace TapMatch {

class TapMatchGameOver;

// Plays the level that the player has come to, until it is won or given up. The next one is a new game.
class TapMatchController : public LevelController {
 public:
  // ---- Set in the scene ----

  Ref<LevelView> levelView;
  Ref<TileSetsView> tileSetsView;
  Ref<Label> levelInfoValueText;
  Ref<TapMatchGameOver> gameOver;
  Ref<SceneObject> winEffect;
  SoundParameters winSound, fullSound;
  // The level is loaded, and its tiles are about to fly in.
  Event<> OnBeforePlay;

  void OnFirstFrame() override;
  void Initialize() override;
  bool GameHasDoneSomething() override { return lastPlayedLevel && !lastPlayedLevel->IsUntouched(); }

  // The score counts down the tiles that are still to be cleared.
  void UpdateScore();
  // Records the win at once, so that it also counts if the player leaves now.
  void OnLastTileTaken();
  void OnLevelFinished();
  Routine OfferToGoOnCo();

 private:
  Routine PlayLevelCo();

  std::shared_ptr<Level> lastPlayedLevel;
};

// The tray is full: the player may watch an ad to go on, or give up.
class TapMatchGameOver : public Component {
 public:
  Ref<Transizione> transizione;
  Ref<TapMatchController> controller;
  Ref<CompletePowerController> completePower;

  void Open();
  void Close() { Object().SetActive(false); }
  void SaveMePressed();
  void SaveMeRewarded(bool success);
  void ClosePressed();

 private:
  void Continue();
};

}  // namespace TapMatch
