#pragma once

#include <chrono>
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "BrenvikFramework/WeightedAverage.h"
#include "engine/core/Component.h"
#include "engine/input/Input.h"

struct SwipeOptions {
  // Accepts shorter swipes.
  bool lowerThreshold = false;
  // Directions that need longer swipes.
  std::optional<Vec2Int> incThreshForDir1{}, incThreshForDir2{};
  // Called when the finger is lifted after a movement between two directions.
  std::function<void()> onDiagonalSwipe{};
};

// Reads swipes of a finger, and the arrow keys, as steps to the right, left, up or down.
//
// The game calls GetSwipe in every frame in which it accepts touches. A touch that began in another frame was meant for
// something else, such as a question, and is ignored. If both thumbs are on the screen, the one that went down last
// swipes, and the other is ignored. The detector learns how its player steers: the more swipes there were lately, the
// less a short touch counts as a tap. Swipes in quick succession must be longer.
class SwipeDetector : public Component {
 public:
  enum class SwipeType {
    Swipe,
    Tap,         // a touch is a step as soon as it begins, in its direction from the middle of the screen
    SwipeOrTap,  // short touches count as taps
  };
  // The directions that taps can give while `tapControlsAlwaysLeadToChangeInDirection` is on.
  enum class AllowedPlanes { Horizontal, Vertical, Both };

  // In pixels of a screen whose shorter side has 1242, and in seconds.
  float swipeDistanceThreshold = 40;
  float swipeTimeThreshold = 0.3f;

  SwipeType swipeType = SwipeType::Swipe;
  bool detectSwipeOnlyAfterRelease = false;
  // If this is off, a finger can swipe repeatedly without being lifted.
  bool requireFingerUpBetweenSwipes = true;
  // Whether swipes must be longer while the finger is still down.
  bool beforeFingerUpIncreaseThresholdIfAllowing = false;
  float increaseThresholdAsNotTouchUpAmount = 1.25f;
  // Makes taps keep to the allowed planes. If only one is allowed, there is no dead zone between its two directions.
  bool tapControlsAlwaysLeadToChangeInDirection = true;

  // Where a finger was, and when, in real seconds.
  struct PosAndTime {
    Vec2 pos;
    double time = 0;

    bool operator==(const PosAndTime&) const = default;
    std::string ToString() const;
  };
  // "02:07:09.005", also in the afternoon.
  static std::string TimeToString(std::chrono::local_time<std::chrono::milliseconds> time);

  // Returns a step of length 1, where y points up, or zero if there was no swipe.
  Vec2Int GetSwipe(AllowedPlanes allowedPlanes = AllowedPlanes::Both, const SwipeOptions& options = {});

 private:
  // The movement from `fingerDown` to `fingerUp`. `horizontal` is its width relative to its height, `vertical` the
  // reverse.
  struct Way {
    Vec2 size;
    float horizontal, vertical;
  };

  void ReadKeys();
  void Begin(const PosAndTime& at);
  Vec2Int Read(const Touch& touch, AllowedPlanes allowedPlanes, const SwipeOptions& options);
  Vec2Int FindSwipe(bool isTouchEnd, const SwipeOptions& options);
  Vec2Int CheckSwipe(bool isTouchEnd, const SwipeOptions& options) const;
  float Threshold(bool isTouchEnd, bool lowerThreshold) const;
  Vec2Int CheckTap(AllowedPlanes allowedPlanes) const;
  bool IsStrayTap(Vec2Int direction, const SwipeOptions& options) const;
  Way GetWay() const;
  bool IsDiagonal() const;

  std::uint64_t askedInFrame = 0;
  // The finger that went down last, if GetSwipe was called then and in every frame since.
  std::optional<int> finger;
  // Several keys may go down in one frame, and each is a step of its own.
  std::deque<Vec2Int> keySteps;

  PosAndTime fingerDown, fingerUp;
  // The number of steps that this touch has given, by swipes or as a tap.
  int alreadySwipedN = 0;
  // The positions of this touch since its last swipe, if it may swipe several times.
  std::vector<PosAndTime> touchPositions;
  // The middle of the previous touch.
  std::optional<Vec2> previousTouch;
  // The times of the last two swipes.
  std::optional<double> previousSwipeTime, prevPrevSwipeTime;
  // The average of the latest touches, in which a swipe counts as 1 and a tap as 0.
  WeightedAverage recentSwipeRatio{0.82f, 0.5f, 16};
};
