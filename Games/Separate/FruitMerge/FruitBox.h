#pragma once

#include <array>

#include "BrenvikFramework/WeightedAverage.h"
#include "Games/Separate/FruitMerge/Fruit.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace Watermelon {

// The box with all fruits in and above it. It creates and drops them, merges equal ones that touch, separates fruits
// that overlap, and reports when one has been above the line for too long.
class FruitBox : public Component {
 public:
  // ---- Set in the scene ----

  // One for each kind.
  std::vector<Ref<Fruit>> fruits;
  Ref<Collider2D> leftWall, rightWall, bottomWall;
  Ref<Sprite> outOfBoundsWarningCircle;
  std::shared_ptr<PhysicsMaterial> fruitPhysicsMaterial, wallPhysicsMaterial;

  // ---- Set by the game ----

  Tuning tuning;
  Settings settings;
  std::array<float, KIND_COUNT> fruitSizes{};
  // While this is set, the player can't lose.
  bool isHelping = false;
  // Raised when two fruits of this kind have merged. The second argument is whether the result is larger than all
  // results so far, and than any fruit from the queue. For the two largest kinds, it is always true.
  Event<int, bool> onMerge;
  Event<> onFull;

  void SetUp();
  // Sets the friction of the surfaces.
  void ApplyTuning();

  // ---- The box ----

  float MinX() const { return leftWall->Bounds().Max().x; }
  float MaxX() const { return rightWall->Bounds().x; }
  float BottomY() const { return bottomWall->Bounds().Max().y; }
  float OutOfBoundsTopY() const { return settings.outOfBoundsTopY + tuning.outOfBoundsOffset; }
  float InitialFruitPosY() const { return OutOfBoundsTopY() + tuning.initialFruitPosYOff; }
  // The nearest position at which a fruit with this radius is between the walls and above the bottom.
  Vec2 GetClampedPos(Vec2 pos, float radius) const;

  // ---- Fruits ----

  // In the order in which they were dropped, or created by a merge.
  const std::vector<Ref<Fruit>>& AllBalls() const { return allBalls; }
  float GetFruitSize(int kind) const { return fruitSizes.at(kind); }
  Fruit& CreateFruit(Vec2 position, int kind);
  float PreviewSize(int kind) const;
  // Sets its full size and its weight, which is larger while it falls.
  enum class Weight { Normal, Falling };
  void SetFruitScale(Fruit& fruit, Weight weight) const;
  void DestroyFruit(Fruit& fruit);
  void DeleteFruit(Fruit& fruit);
  void DoDeleteEffect(const Fruit& fruit);
  // Drops a fruit that is held above the box.
  void Drop(Fruit& fruit);
  void DidDropOrMerge();
  void ResetOutOfBoundsTimers();

  // Let all fruits in the box continue, or freeze them.
  void EnablePhysics();
  void DisablePhysics();
  bool IsFrozen() const { return physicsDisabled; }
  void Clear();
  void RestartNumbering() { ballN = 0; }

  // ---- Saved games ----

  static SavedFruit ToSaved(const Fruit& fruit);
  Fruit& FromSaved(const SavedFruit& saved);
  // Saves the state of the box, without fruits smaller than this kind.
  void SaveTo(SavedBoard& board, int smallestKind) const;
  // The fruits are frozen until physics is enabled.
  void Load(const SavedBoard& board);

  std::optional<Vec2> lastDropFruitCollisionPoint;

  // Measures how restless the pile is, for testing the tuning.
  struct Diagnostics {
    int jumpingCount = 0, mediumOverlappingCount = 0, largeOverlappingCount = 0;
    int timesMadeLowerBallsHeavier = 0;
    // How often a push was passed on to the neighbours of the pushed fruit.
    int chainPushCount = 0;

    void CountOverlap(float depth, float large) {
      mediumOverlappingCount += depth > large - 0.05f;
      largeOverlappingCount += depth > large;
    }
  };
  Diagnostics diagnostics;
  // Whether the pile has come to rest: no fruit was pushed just now, and since `before` none has jumped or overlapped
  // another one much.
  bool HasSettledSince(const Diagnostics& before, float secondsWaited) const;
  // Whether the game is about to end.
  bool IsOverfull() const;

  void OnPhysicsStep() override;

 private:
  void SetupCollider(Fruit& fruit) const;
  void SetupPhysics(Fruit& fruit) const;
  float CalcFruitWeight(int kind) const;
  void CheckFruitWeight(Fruit& fruit, float duration = 1);
  bool IsLastDropped(const Fruit& fruit) const { return fruit.ballId == lastDroppedFruitId; }

  void OnContact(Fruit& fruit, const Contact2D& contact);
  void Merge(Fruit& fruit, Fruit& twin);
  Vec2 MergePoint(const Fruit& fruit, const Fruit& twin) const;

  void SurveyMovement();
  bool SeparateAll();
  // `kind` specifies which overlaps to look for. Returns the number of fruits that were moved.
  int PushAwayNeighbours(Fruit& fruit, const Overlap& kind, int canChainPush, const Fruit* sourceFruit = nullptr);
  bool PushAwayFromWall(Fruit& fruit);
  static void MoveFruit(Fruit& fruit, Vec2 way);
  void TemporarilyMakeLowerBallsHeavier();
  void RestoreWeights();

  void CheckAllOutOfBounds();
  // Returns whether to show a warning.
  bool CheckOutOfBounds(Fruit& fruit, float uncountedSeconds);
  void ShowWarning(Fruit& fruit, bool on);
  bool IsGameOver(const Fruit& fruit) const;

  std::vector<Ref<Fruit>> allBalls;
  // Fruits created by a merge that are still pushing their neighbours away.
  std::vector<Ref<Fruit>> newlySpawnedFruits;
  std::vector<Pool<Fruit>> fruitPools;
  std::vector<ParticleSystemPool> mergeEffectPools;
  Pool<Sprite> outOfBoundsEffectPool;

  int ballN = 0;
  int lastDroppedFruitId = -1;
  int currentHighestIndex = 0;
  bool physicsDisabled = false;

  int updateN = 0;
  int jumpsInStep = 0;
  bool failedEnforceAlready = false;
  WeightedAverage avJiggles{0.9f};
  bool pushingDisabledTillNextDropOrMerge = false;
  bool madeLowerBallsHeavierSinceLastDropOrMerge = false;
  bool haveTemporarilyMadeLowerBallsHeavier = false;
  std::optional<PauseFreeTimer> timeSinceLastSpawn, timeSinceLastGameFinishCheck;
  PauseFreeTimer timeSinceLastDropOrMerge, timeSinceLastPush, timeSinceLastSomethingOutOfBounds, timeSinceLastShuffle,
      timeSinceNoShuffle, timeSinceLastPotentialJiggle;
};

}  // namespace Watermelon
