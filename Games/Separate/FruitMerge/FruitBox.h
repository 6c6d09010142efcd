#pragma once

#include <array>

#include "BrenvikFramework/WeightedAverage.h"
#include "Games/Separate/FruitMerge/Fruit.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace Watermelon {

// The box and all fruits in and above it. It makes them, lets them fall, joins equal ones that touch, moves apart what
// has sunk into each other, and tells when one has stood above the line for too long.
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
  // Nobody loses meanwhile.
  bool isHelping = false;
  // Two fruits of that kind have become one; whether that one is larger than any before.
  Event<int, bool> onMerge;
  Event<> onFull;

  void SetUp();
  // Gives the surfaces their friction.
  void ApplyTuning();

  // ---- The box ----

  float MinX() const { return leftWall->Bounds().Max().x; }
  float MaxX() const { return rightWall->Bounds().x; }
  float BottomY() const { return bottomWall->Bounds().Max().y; }
  float OutOfBoundsTopY() const { return settings.outOfBoundsTopY + tuning.outOfBoundsOffset; }
  float InitialFruitPosY() const { return OutOfBoundsTopY() + tuning.initialFruitPosYOff; }
  // The nearest place at which a fruit of that radius is within the walls and above the bottom.
  Vec2 GetClampedPos(Vec2 pos, float radius) const;

  // ---- Fruits ----

  // In the order in which they fell.
  const std::vector<Ref<Fruit>>& AllBalls() const { return allBalls; }
  float GetFruitSize(int kind) const { return fruitSizes.at(kind); }
  Fruit& CreateFruit(Vec2 position, int kind);
  float PreviewSize(int kind) const;
  // Gives it its full size and its weight, which is larger for one that falls.
  enum class Weight { Normal, Falling };
  void SetFruitScale(Fruit& fruit, Weight weight) const;
  void DestroyFruit(Fruit& fruit);
  void DeleteFruit(Fruit& fruit);
  void DoDeleteEffect(const Fruit& fruit);
  // Lets a fruit fall that hung above the box.
  void Drop(Fruit& fruit);
  void DidDropOrMerge();
  void ResetOutOfBoundsTimers();

  // All fruits in the box go on as they were, or stand still.
  void EnablePhysics();
  void DisablePhysics();
  bool IsFrozen() const { return physicsDisabled; }
  void Clear();
  void RestartNumbering() { ballN = 0; }

  // ---- Saved games ----

  static SavedFruit ToSaved(const Fruit& fruit);
  Fruit& FromSaved(const SavedFruit& saved);
  // Everything that belongs to the box, without the fruits below this kind.
  void SaveTo(SavedBoard& board, int smallestKind) const;
  // The fruits stand still until physics is enabled.
  void Load(const SavedBoard& board);

  std::optional<Vec2> lastDropFruitCollisionPoint;

  // How restless the pile is, for runs that test the tuning.
  struct Diagnostics {
    int jumpingCount = 0, mediumOverlappingCount = 0, largeOverlappingCount = 0;
    int timesMadeLowerBallsHeavier = 0;
    // Fruits that were pushed because one below them was.
    int chainPushCount = 0;

    void CountOverlap(float depth, float large) {
      mediumOverlappingCount += depth > large - 0.05f;
      largeOverlappingCount += depth > large;
    }
  };
  Diagnostics diagnostics;
  // Nothing jumps, sinks or is pushed any more.
  bool HasSettledSince(const Diagnostics& before, float secondsWaited) const;
  // The game is about to end.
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
  // `kind` says what sort of overlaps to look for. Gives how many fruits it moved.
  int PushAwayNeighbours(Fruit& fruit, const Overlap& kind, int canChainPush, const Fruit* sourceFruit = nullptr);
  bool PushAwayFromWall(Fruit& fruit);
  static void MoveFruit(Fruit& fruit, Vec2 way);
  void TemporarilyMakeLowerBallsHeavier();
  void RestoreWeights();

  void CheckAllOutOfBounds();
  // Whether to warn of it.
  bool CheckOutOfBounds(Fruit& fruit, float uncountedSeconds);
  void ShowWarning(Fruit& fruit, bool on);
  bool IsGameOver(const Fruit& fruit) const;

  std::vector<Ref<Fruit>> allBalls;
  // Those made by a merge, while they still make room for themselves.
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
