#pragma once

#include "Games/Separate/Snake/Snake.h"
#include "engine/ui/RectPlace.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/tones/SoundAscender.h"
#include "toolkit/touch/SwipeDetector.h"

namespace Snake2 {

// Moves the snake at regular intervals, and turns it when the player swipes. The score is its length.
class SnakeGame : public LevelControllerExt {
 public:
  // The values that depend on the difficulty.
  struct Settings {
    float movesPerSecond = 2;
    // Additional cells on each side of the arena.
    int nSquaresAdjX = 0, nSquaresAdjY = 0;
    float avoidFoodOnEdgesProb = 0;
    int numFood = 1;
    // Half the width that the camera shows, in cells. 0 leaves the camera as it is.
    float cameraSize = 0;
    int sizeIncreasePerEat = 2;
  };

  // ---- Set in the scene ----

  Settings easySettings, mediumSettings, hardSettings;
  // The number of cells on each side of the central one, without those added by the difficulty.
  int nSquaresAdjX = 0, nSquaresAdjY = 0;
  int initialSize = 3;
  // The time for the player to find the snake again after a question.
  float secondsAfterQuestion = 0.5f;

  Ref<Snake> snake;
  Ref<SwipeDetector> swipeDetector;
  Ref<GameScaler> camera;
  // The parent of the cells, which are enclosed by the walls.
  Ref<SceneObject> gridArea;
  Ref<Sprite> walls, food;
  // How far the picture of the walls extends beyond the cells, in cells.
  Borders wallThickness;
  Picture lightCell, darkCell;
  std::vector<Picture> foodPictures;
  // The sign in a paused game, and its distance from the screen's centre. It is shown in the half without the head.
  Ref<RectPlace> pausedSign;
  float pausedSignY = 340;

  Ref<Particles> crashEffect, eatEffect;
  Clip eatSound, dieSound, turnSound;
  float turnSoundPitch = 1.5f, turnSoundVolume = 0.3f;
  // If the snake eats again within this number of milliseconds, the note is higher, and the snake grows by one segment
  // more than the last time.
  int soundAscenderTimeThreshold = 1600;

  // ---- The game ----

  Arena arena;

  void OnPauseButtonClicked() { SetPaused(!paused); }

  bool GameHasDoneSomething() override { return GetScore() > initialSize; }
  bool CanRestart() override { return true; }
  void Restart() override { ResetState(); }
  void GameIsAboutToPause() override { SetPaused(true); }

  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  const Settings& GetSettings() const;
  float MovesPerSecond() const;
  void SetPaused(bool on);

  void ResetState();
  void LayOutArena();
  void ResetFood();
  void PlaceFood(int index, float delay);

  void ReadTurns();
  void MoveOne();
  void OnSnakeCollision();
  void Eat(int index);
  void Crash();

  Pool<Sprite> foodPool;
  std::vector<Ref<Sprite>> allFood;
  ParticleSystemPool eatEffectPool;
  SoundAscender soundAscender;

  double lastMovementTime = 0;
  // Steps coincide with frames, so this is slightly longer than the speed implies.
  float stepSeconds = 1;
  double restsUntil = 0;
  bool paused = false;
  bool gameFinished = false;
};

}  // namespace Snake2
