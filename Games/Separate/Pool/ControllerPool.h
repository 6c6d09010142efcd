#pragma once

#include "BrenvikFramework/input/BTouchable.h"
#include "Games/Separate/Pool/Billiard.h"
#include "shell/match/LevelController.h"
#include "toolkit/scene/BoardCamera.h"

namespace EightBall {

// Plays pool: sets up the balls, lets people or the computer shoot, and evaluates each shot when all balls are at rest.
class ControllerPool : public LevelController {
 public:
  // ---- Set in the scene; lengths are in world units ----

  // The table with everything on it, and the parent of the balls.
  Ref<SceneObject> containerTavollo, containerPalline;
  Ref<BilliardWhite> billiardWhite;
  Ref<Billiard> billiardBlack;
  // One for each player, in the order of BilliardType.
  std::vector<Ref<Billiard>> billiardTemplates;
  float billiardDiameter = 1;
  // Positions are relative to the parent of the balls.
  BilliardLayout layoutFor2Players, layoutFor3Players, layoutFor4Players;
  // The number of their own balls that players must pocket before the black one.
  int scoreToCompleteFor2Players = 0, scoreToCompleteFor3Players = 0, scoreToCompleteFor4Players = 0;
  Ref<Cue> cue;
  Ref<BoardCamera> telecamera;
  // The layers that can be hit by a raycast from the white ball.
  LayerMask layerMaskTraiettoria = ALL_LAYERS;
  Clip suonoPallaInBuca, strokeSound;

  // The square of the speed below which a ball counts as resting.
  float sogliaFermo = 0.05f;
  // The white ball's speed for each unit of the drag, and the maximum drag.
  float potenzaLancio = 1, potenzaMassima = 1;
  // A ball must be faster than this to fall into a pocket.
  float velocitaMassimaPerEntrareInBuca = 0;

  // ---- The state of the match ----

  Player currentPlayerTurn = Player::RED;
  int numberOfPlayers = 2;
  int numberOfMoves = 0;
  // Includes the pocketed ones.
  std::vector<Ref<Billiard>> billiards;

  int ScoreToComplete() const;
  Routine OnStartPlayerSelected(Player player);
  // Whether a person can shoot now.
  bool CanAim() const;
  void ShootBilliardWhite(Vec2 drag);
  Vec2 FindBilliardTargetForCPU() const;

  // The finger pulls the cue back like a slingshot.
  void OnDrag(Tocco& finger);
  void OnKeep(Tocco& finger);
  void OnRelease(Tocco& finger);
  void OnCancel();

  // Only the loudest hit in each physics step is heard. Otherwise a break would be many times as loud as any other
  // sound.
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
  // The positions of the blue balls that are not pocketed, starting with the nearest to the white ball.
  std::vector<Vec2> GetBlueBilliardsCloserToWhiteBilliard() const;

  void AwaitShot();
  Vec2 DragOf(const Tocco& finger) const;
  Vec2 Capped(Vec2 drag) const;
  // How far from the white ball's centre its front gets before it touches something.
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
  // Relative to the parent of the balls.
  Vec3 billiardWhiteInitialPosition;
  bool isInputReady = false, isDragging = false;
  // Whether to check if all balls have come to rest. This only starts some time after the stroke.
  bool checkPlayOver = false;
};

}  // namespace EightBall
