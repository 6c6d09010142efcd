#pragma once

#include "BrenvikFramework/input/BTouchable.h"
#include "Games/Separate/Pool/Billiard.h"
#include "shell/match/LevelController.h"
#include "toolkit/scene/BoardCamera.h"

namespace EightBall {

// Plays pool: sets up the balls, lets the finger or the computer shoot, and judges each shot when all balls rest.
class ControllerPool : public LevelController {
 public:
  // ---- Set in the scene; lengths are units of the world ----

  // The table with all that lies on it, and the parent of the balls.
  Ref<SceneObject> containerTavollo, containerPalline;
  Ref<BilliardWhite> billiardWhite;
  Ref<Billiard> billiardBlack;
  // One for each player, as BilliardType counts them.
  std::vector<Ref<Billiard>> billiardTemplates;
  float billiardDiameter = 1;
  // Their places are those of the balls' parent.
  BilliardLayout layoutFor2Players, layoutFor3Players, layoutFor4Players;
  // How many balls of their own players must pocket before the black one.
  int scoreToCompleteFor2Players = 0, scoreToCompleteFor3Players = 0, scoreToCompleteFor4Players = 0;
  Ref<Cue> cue;
  Ref<BoardCamera> telecamera;
  // What a line of sight from the white ball can meet.
  LayerMask layerMaskTraiettoria = ALL_LAYERS;
  Clip suonoPallaInBuca, strokeSound;

  // The square of the speed below which a ball rests.
  float sogliaFermo = 0.05f;
  // The white ball's speed for each unit of the drag, and the longest drag that counts.
  float potenzaLancio = 1, potenzaMassima = 1;
  // A ball must be faster than this to fall into a pocket.
  float velocitaMassimaPerEntrareInBuca = 0;

  // ---- The state of the match ----

  Player currentPlayerTurn = Player::RED;
  int numberOfPlayers = 2;
  int numberOfMoves = 0;
  // Pocketed ones, too.
  std::vector<Ref<Billiard>> billiards;

  int ScoreToComplete() const;
  Routine OnStartPlayerSelected(Player player);
  // A person may shoot.
  bool CanAim() const;
  void ShootBilliardWhite(Vec2 drag);
  Vec2 FindBilliardTargetForCPU() const;

  // The finger draws the cue back like a sling.
  void OnDrag(Tocco& finger);
  void OnKeep(Tocco& finger);
  void OnRelease(Tocco& finger);
  void OnCancel();

  // Of all that meet in one step, only the loudest are heard: a break would be many times as loud as any other sound.
  void HearHit(const Clip& sound, float volume);
  void OnFirstBilliardHit(const Billiard& ball);
  void BilliardInPocket(Billiard& ball, Vec2 pocket);

  bool GameHasDoneSomething() override { return numberOfMoves > 0; }
  void OnFirstFrame() override;
  void OnPhysicsStep() override;

 private:
  void ConfigureBilliards();
  const BilliardLayout& Layout() const;
  bool cpuIsPlaying() const { return isVsComputer && currentPlayerTurn == Player::BLUE; }
  bool MayPlayBlack() const;
  // The places of those that are not pocketed, the nearest to the white ball first.
  std::vector<Vec2> GetBlueBilliardsCloserToWhiteBilliard() const;

  void AwaitShot();
  Vec2 DragOf(const Tocco& finger) const;
  Vec2 Capped(Vec2 drag) const;
  // How far the front of the white ball gets before it touches something.
  float FreeWay(Vec2 direction) const;
  void EndDrag();
  Routine CpuMoveStarted();

  void BilliardIncreaseScore(Player player);
  void BilliardBlackInPocket();
  void BilliardBlackLostGame();
  void StopBilliards();
  void PlayerMoveStarted();
  void PlayerMoveCompleted();
  void ChangeTurn();
  void ResetBilliardWhite();

  struct Hit {
    Clip sound;
    float volume = 0;
  };

  Hit strongestHit;
  Shot shot;
  // On the table.
  Vec3 billiardWhiteInitialPosition;
  bool isInputReady = false, isDragging = false;
  // The balls are rolling, and have been for long enough to look whether they still do.
  bool checkPlayOver = false;
};

}  // namespace EightBall
