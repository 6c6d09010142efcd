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
  // A shorter way is enough.
  bool lowerThreshold = false;
  // Directions that need a longer way.
  std::optional<Vec2Int> incThreshForDir1{}, incThreshForDir2{};
  // The finger was lifted after a way between two directions.
  std::function<void()> onDiagonalSwipe{};
};

// Reads swipes of a finger, and the arrow keys, as steps to the right, left, up or down.
//
// The game asks with GetSwipe in every frame in which fingers are meant for it: a touch that began while it did not ask
// was for something else, such as a question, and gives nothing. Who holds the device with both thumbs swipes with the
// one that went down last; the other means nothing any more. The detector learns how its player steers: the more
// swipes there were lately, the less a short touch counts as a tap, and swipes in quick succession must be clearer.
class SwipeDetector : public Component {
 public:
  enum class SwipeType {
    Swipe,
    Tap,         // a touch gives the direction in which it lies from the middle of the screen, at once
    SwipeOrTap,  // short touches count as taps
  };
  // What taps choose from.
  enum class AllowedPlanes { Horizontal, Vertical, Both };

  // In pixels of a screen whose shorter side has 1242, and in seconds.
  float swipeDistanceThreshold = 40;
  float swipeTimeThreshold = 0.3f;

  SwipeType swipeType = SwipeType::Swipe;
  bool detectSwipeOnlyAfterRelease = false;
  // Off, a finger that stays down can swipe again and again.
  bool requireFingerUpBetweenSwipes = true;
  // Swipes need a longer way while the finger is still down.
  bool beforeFingerUpIncreaseThresholdIfAllowing = false;
  float increaseThresholdAsNotTouchUpAmount = 1.25f;
  // With one plane allowed there is no dead zone between its two directions.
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

  // A step of length 1, y up, or none.
  Vec2Int GetSwipe(AllowedPlanes allowedPlanes = AllowedPlanes::Both, const SwipeOptions& options = {});

 private:
  // What its way from `fingerDown` to `fingerUp` looks like; ratios are how many times longer one side is.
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
  // The one that went down last, if the game asked then and ever since.
  std::optional<int> finger;
  // Several keys may go down in one frame, and each is a step of its own.
  std::deque<Vec2Int> keySteps;

  PosAndTime fingerDown, fingerUp;
  // Directions given during this touch.
  int alreadySwipedN = 0;
  // Of this touch since its last swipe, when it may swipe several times.
  std::vector<PosAndTime> touchPositions;
  // The middle of the touch before.
  std::optional<Vec2> previousTouch;
  // Of the last two swipes.
  std::optional<double> previousSwipeTime, prevPrevSwipeTime;
  // 1 for a swipe, 0 for a tap.
  WeightedAverage recentSwipeRatio{0.82f, 0.5f, 16};
};
