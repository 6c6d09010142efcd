#pragma once

#include "Games/Separate/Snake/Snake.h"
#include "engine/ui/RectPlace.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/tones/SoundAscender.h"
#include "toolkit/touch/SwipeDetector.h"

namespace Snake2 {

// Moves the snake in time, turns it as the player swipes, and keeps its length as the score.
class SnakeGame : public LevelControllerExt {
 public:
  // What a difficulty plays.
  struct Settings {
    float movesPerSecond = 2;
    // More cells on each side of the arena.
    int nSquaresAdjX = 0, nSquaresAdjY = 0;
    float avoidFoodOnEdgesProb = 0;
    int numFood = 1;
    // How many cells the camera sees to each side; 0 leaves it alone.
    float cameraSize = 0;
    int sizeIncreasePerEat = 2;
  };

  // ---- Set in the scene ----

  Settings easySettings, mediumSettings, hardSettings;
  // Cells on each side of the middle one, before a difficulty adds its own.
  int nSquaresAdjX = 0, nSquaresAdjY = 0;
  int initialSize = 3;
  // The time that the player gets to find the snake again after a question.
  float secondsAfterQuestion = 0.5f;

  Ref<Snake> snake;
  Ref<SwipeDetector> swipeDetector;
  Ref<GameScaler> camera;
  // Holds the cells, which the walls enclose.
  Ref<SceneObject> gridArea;
  Ref<Sprite> walls, food;
  // So far the walls' picture reaches beyond the cells.
  Borders wallThickness;
  Picture lightCell, darkCell;
  std::vector<Picture> foodPictures;
  // It stands so far above or below the middle of the screen: in the half where the head is not.
  Ref<RectPlace> pausedSign;
  float pausedSignY = 340;

  Ref<Particles> crashEffect, eatEffect;
  Clip eatSound, dieSound, turnSound;
  float turnSoundPitch = 1.5f, turnSoundVolume = 0.3f;
  // Who eats again within so many milliseconds hears a higher note, and grows by one more.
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
  // A step waits for a frame, so it takes a little longer than the speed says.
  float stepSeconds = 1;
  double restsUntil = 0;
  bool paused = false;
  bool gameFinished = false;
};

}  // namespace Snake2
