/*
 * Turns touches and arrow keys into steps to the right, left, up or down. GetSwipe is meant to be
 * asked in every frame: it passes each touch to Read, which looks for a swipe first and, when the
 * finger is lifted, for a tap. In tap mode the answer comes as soon as the finger goes down. The
 * thresholds depend on what happened before: recent swipes make further ones harder for a moment,
 * and the share of swipes among recent gestures shifts the limits between swipe and tap.
 */
#include "toolkit/touch/SwipeDetector.h"

#include <fmt/format.h>

#include "engine/draw/Screen.h"
#include "foundation/Log.h"
#include "foundation/TextForm.h"

namespace {

// Thresholds are in pixels of a screen whose shorter side has this length. On a screen 621 pixels
// wide, all distances are doubled.
constexpr float SHORTER_SIDE = 1242;

constexpr Vec2Int RIGHT_STEP{1, 0}, LEFT_STEP{-1, 0}, UP_STEP{0, 1}, DOWN_STEP{0, -1};
constexpr std::pair<Key, Vec2Int> ARROWS[]{
    {Key::Right, RIGHT_STEP}, {Key::Left, LEFT_STEP}, {Key::Up, UP_STEP}, {Key::Down, DOWN_STEP}};

// Real time, which never goes back, unlike the time of day.
double Now() { return Clock::Get().RealTime(); }

float PixelRatio() {
  Vec2 screen = Screen::Get().Size();
  return SHORTER_SIDE / std::min(screen.x, screen.y);
}

// Converts pixels of the real screen to those of the thresholds.
Vec2 ToVirtual(Vec2 position) {
  Vec2 screen = Screen::Get().Size();
  float ratio = PixelRatio();
  auto check = [&](char axis, char side, float Vec2::*along) {
    // A place beyond the edge is only logged. It is still converted and used.
    if (position.*along <= screen.*along) return;
    Log::Warning(
        fmt::format("{0} out of bounds!? t.pos:{2}, ti.pos:{3}, screen{1}:{4}, virtualScreen{1}:{5}, ratio:{6}", axis,
                    side, TextForm(position), TextForm(position * ratio), TextForm(screen.*along),
                    TextForm(screen.*along * ratio), TextForm(ratio)));
  };
  check('x', 'W', &Vec2::x);
  check('y', 'H', &Vec2::y);
  return position * ratio;
}

// A swipe must be more than `ratio` times longer than wide. The less straight it is, the longer it must be:
// `lengthFactor` times the normal threshold.
struct Straightness {
  float ratio;
  float lengthFactor;
};
// The factors rise as the ratios fall, so the first row that a ratio exceeds sets the length. With
// a threshold of 100, a ratio of 2 needs more than 114, and a ratio of 1.35 or less is never
// enough.
constexpr Straightness STRAIGHTNESS[]{{2.3f, 1},      {2.1f, 1.07f}, {1.85f, 1.14f}, {1.6f, 1.24f},
                                      {1.45f, 1.32f}, {1.4f, 1.47f}, {1.35f, 1.7f}};

bool IsStraightEnough(float length, float ratio, float threshold, bool hasSwiped) {
  // Further swipes of the same touch are judged more strictly. A ratio of 2 counts as 1.925, and
  // its factor of 1.14 becomes 1.173.
  if (hasSwiped && ratio > 1) ratio = (ratio - 1) * 0.95f + 0.975f;
  return std::ranges::any_of(STRAIGHTNESS, [&](const Straightness& s) {
    float factor = hasSwiped && s.lengthFactor > 1 ? (s.lengthFactor - 1) * 1.2f + 1.005f : s.lengthFactor;
    return ratio > s.ratio && length > threshold * factor;
  });
}

}  // namespace

std::string SwipeDetector::PosAndTime::ToString() const {
  return "PosAndTime { pos = " + TextForm(pos) + ", time = " + TextForm(time) + " }";
}

std::string SwipeDetector::TimeToString(std::chrono::local_time<std::chrono::milliseconds> time) {
  // Leaves only the time since midnight. The hours are those of a 12-hour clock without a.m. or
  // p.m., so 15:04 gives 03:04 and midnight gives 12:00.
  std::chrono::hh_mm_ss clock(time - std::chrono::floor<std::chrono::days>(time));
  return fmt::format("{:02}:{:02}:{:02}.{:03}", std::chrono::make12(clock.hours()).count(), clock.minutes().count(),
                     clock.seconds().count(), clock.subseconds().count());
}

Vec2Int SwipeDetector::GetSwipe(AllowedPlanes allowedPlanes, const SwipeOptions& options) {
  std::uint64_t frame = Clock::Get().Frame();
  // True if at least one frame passed without a call, such as 10 + 1 < 12. The finger is forgotten
  // then, so a touch that began earlier can't give a swipe until a finger goes down anew.
  if (std::exchange(askedInFrame, frame) + 1 < frame) {
    finger.reset();
    keySteps.clear();
  }
  ReadKeys();
  Vec2Int swipe;
  for (const Touch& touch : Input::Get().Touches()) {
    Vec2Int direction = Read(touch, allowedPlanes, options);
    if (direction == Vec2Int{}) continue;
    ++alreadySwipedN;
    swipe = direction;
  }
  // Swipes go first. Key steps wait in the queue and leave it one per call, so two arrows pressed
  // in the same frame give two steps in a row.
  if (swipe != Vec2Int{} || keySteps.empty()) return swipe;
  Vec2Int step = keySteps.front();
  keySteps.pop_front();
  return step;
}

void SwipeDetector::ReadKeys() {
  for (Key key : Input::Get().KeysDown()) {
    for (auto [arrow, step] : ARROWS) {
      if (key == arrow) keySteps.push_back(step);
    }
  }
}

void SwipeDetector::Begin(const PosAndTime& at) {
  // Has to be done before the next line overwrites both places of the touch before.
  previousTouch = (fingerDown.pos + fingerUp.pos) / 2;
  fingerDown = fingerUp = at;
  alreadySwipedN = 0;
  touchPositions.clear();
}

Vec2Int SwipeDetector::Read(const Touch& touch, AllowedPlanes allowedPlanes, const SwipeOptions& options) {
  PosAndTime at{ToVirtual(touch.position), Now()};
  if (touch.phase == TouchPhase::Began) {
    // The newest finger takes over, and the movements of an earlier one are ignored from now on.
    finger = touch.finger;
    Begin(at);
    return swipeType == SwipeType::Tap ? CheckTap(allowedPlanes) : Vec2Int{};
  }
  bool isTouchEnd = touch.phase == TouchPhase::Ended;
  bool isRead = isTouchEnd || (touch.phase == TouchPhase::Moved && !detectSwipeOnlyAfterRelease);
  if (touch.finger != finger || swipeType == SwipeType::Tap || !isRead) return {};

  fingerUp = at;
  if (Vec2Int direction = FindSwipe(isTouchEnd, options); direction != Vec2Int{}) {
    recentSwipeRatio.Add(1);
    // Otherwise the movement that has just counted could give a second swipe.
    touchPositions.clear();
    prevPrevSwipeTime = previousSwipeTime;
    previousSwipeTime = fingerUp.time;
    return direction;
  }
  // Lifting the finger after a swipe is not a tap.
  if (!isTouchEnd || alreadySwipedN > 0) return {};
  if (options.onDiagonalSwipe && IsDiagonal()) options.onDiagonalSwipe();

  Vec2Int direction = CheckTap(allowedPlanes);
  if (direction == Vec2Int{}) return {};
  // Must be asked before the tap is added, which changes the average it reads. Even a stray tap is
  // added, so a player who changes from swiping to tapping is soon understood.
  bool isStray = IsStrayTap(direction, options);
  recentSwipeRatio.Add(0);
  return isStray ? Vec2Int{} : direction;
}

// If a finger may swipe several times, its movement is also measured from where it was a moment ago.
Vec2Int SwipeDetector::FindSwipe(bool isTouchEnd, const SwipeOptions& options) {
  if (!requireFingerUpBetweenSwipes) {
    PosAndTime firstDown = fingerDown;
    // Goes from the newest place to the oldest, so the loop can stop at the first one that is too
    // old. CheckSwipe measures from `fingerDown`, which is therefore replaced for each try and
    // restored if none succeeds.
    for (auto passed = touchPositions.rbegin(); passed != touchPositions.rend(); ++passed) {
      if (fingerUp.time - passed->time > swipeTimeThreshold) break;
      fingerDown = *passed;
      if (Vec2Int direction = CheckSwipe(isTouchEnd, options); direction != Vec2Int{}) return direction;
    }
    fingerDown = firstDown;
    touchPositions.push_back(fingerUp);
  }
  // The place where the finger went down counts only until the first swipe of the touch.
  return alreadySwipedN == 0 ? CheckSwipe(isTouchEnd, options) : Vec2Int{};
}

Vec2Int SwipeDetector::CheckSwipe(bool isTouchEnd, const SwipeOptions& options) const {
  if (fingerUp.time - fingerDown.time > swipeTimeThreshold) return {};
  Way way = GetWay();
  Vec2Int horizontal = way.size.x > 0 ? RIGHT_STEP : LEFT_STEP;
  Vec2Int vertical = way.size.y > 0 ? UP_STEP : DOWN_STEP;

  float threshold = Threshold(isTouchEnd, options.lowerThreshold);
  // The direction is guessed with a low ratio, before it is known whether the movement is a swipe,
  // because the threshold depends on it.
  Vec2Int likely = way.horizontal > 1.1f ? horizontal : way.vertical > 1.1f ? vertical : Vec2Int{};
  if (likely == options.incThreshForDir1 || likely == options.incThreshForDir2) threshold *= 1.36f;

  bool hasSwiped = alreadySwipedN > 0;
  if (IsStraightEnough(std::abs(way.size.x), way.horizontal, threshold, hasSwiped)) return horizontal;
  if (IsStraightEnough(std::abs(way.size.y), way.vertical, threshold, hasSwiped)) return vertical;
  return {};
}

float SwipeDetector::Threshold(bool isTouchEnd, bool lowerThreshold) const {
  float threshold = swipeDistanceThreshold * 1.04f;
  // Costs nothing if all recent gestures were swipes, and 20% more length if all were taps.
  if (swipeType == SwipeType::SwipeOrTap) threshold *= 1 + 0.2f * (1 - recentSwipeRatio.Average());
  if (alreadySwipedN > 0) threshold *= 1.25f;
  if (beforeFingerUpIncreaseThresholdIfAllowing && !isTouchEnd) threshold *= increaseThresholdAsNotTouchUpAmount;
  if (lowerThreshold) threshold *= 0.67f;
  if (!previousSwipeTime) return threshold;

  // Right after a swipe the finger is still moving, and not always on purpose.
  auto last = float(fingerUp.time - *previousSwipeTime);
  // From the third swipe of a touch on, these factors multiply with the one below. If the last
  // swipe was 0.07 seconds ago and the last but one 0.3, they are 1.459, 1.31 and 1.24, together
  // about 2.37.
  if (prevPrevSwipeTime && alreadySwipedN >= 2) {
    auto lastButOne = float(fingerUp.time - *prevPrevSwipeTime);
    if (last < 0.25f && lastButOne < 0.5f) threshold *= 1 + (0.25f - last) * 2.55f;
    if (last < 0.17f && lastButOne < 0.3333f) threshold *= 1.02f + (0.17f - last) * 2.9f;
  }
  if (last < 0.17f) threshold *= 1 + (0.17f - last) * 2.4f;
  return threshold;
}

SwipeDetector::Way SwipeDetector::GetWay() const {
  Vec2 size = fingerUp.pos - fingerDown.pos;
  // A movement exactly along one axis would divide by zero, and gets a ratio above all limits
  // instead. For a movement of (30, -10) the ratios are 3 and 0.33.
  auto ratio = [](float a, float b) { return b == 0 ? 10000 : std::abs(a / b); };
  return {size, ratio(size.x, size.y), ratio(size.y, size.x)};
}

// Slow movements count as well, but only if they are longer than those of a finger that slips while it taps or rests.
bool SwipeDetector::IsDiagonal() const {
  Way way = GetWay();
  // With (100, 90) the larger ratio is 1.11, which is diagonal. With (100, 80) it is 1.25, which
  // is not.
  return way.size.Length() > swipeDistanceThreshold && way.horizontal < 1.2f && way.vertical < 1.2f;
}

Vec2Int SwipeDetector::CheckTap(AllowedPlanes allowedPlanes) const {
  if (swipeType == SwipeType::Swipe) return {};
  // A touch right after a swipe more likely belongs to that swipe.
  if (previousSwipeTime && fingerUp.time - *previousSwipeTime < 0.15) return {};
  if (swipeType == SwipeType::SwipeOrTap) {
    // The more a player taps, the more a tap may slip and last: from 0.9 times the swipe distance
    // and 0.25 seconds up to 1.3 times and 0.4 seconds.
    float tapRatio = 1 - recentSwipeRatio.Average();
    float longestWay = swipeDistanceThreshold * (0.9f + 0.4f * tapRatio);
    float longestTime = 0.25f * (1 + 0.6f * tapRatio);
    Vec2 way = GetWay().size;
    if (std::abs(way.x) >= longestWay || std::abs(way.y) >= longestWay) return {};
    if (fingerUp.time - fingerDown.time >= longestTime) return {};
  }

  // The place where the finger went down counts twice.
  Vec2 screen = Screen::Get().Size() * PixelRatio();
  Vec2 place = (fingerDown.pos * 2 + fingerUp.pos) / 3 - screen / 2;
  Vec2Int horizontal = place.x < 0 ? LEFT_STEP : RIGHT_STEP;
  Vec2Int vertical = place.y < 0 ? DOWN_STEP : UP_STEP;
  // With a single plane, each tap gives a direction, even one in the middle of the screen.
  if (tapControlsAlwaysLeadToChangeInDirection) {
    if (allowedPlanes == AllowedPlanes::Vertical) return vertical;
    if (allowedPlanes == AllowedPlanes::Horizontal) return horizontal;
  }
  // The longer side is divided by the mean of both, so its distances weigh more than as a share of
  // that side. On 1242 x 2688 the mean is 1965: a tap 200 to the right and 250 up gives 0.161 and
  // 0.127, so it means right. Below 0.1 on both axes it is too central to tell.
  float mean = (screen.x + screen.y) / 2;
  bool isPortrait = screen.x < screen.y;
  float x = std::abs(place.x) / (isPortrait ? screen.x : mean);
  float y = std::abs(place.y) / (isPortrait ? mean : screen.y);
  if (x < 0.1f && y < 0.1f) return {};
  return x > y ? horizontal : vertical;
}

// If a player nearly always swipes, a short touch is not meant as a tap when it is near the previous touch, or gives a
// direction that needs longer swipes.
bool SwipeDetector::IsStrayTap(Vec2Int direction, const SwipeOptions& options) const {
  float swipes = recentSwipeRatio.Average();
  if (swipes > 0.85f && (direction == options.incThreshForDir1 || direction == options.incThreshForDir2)) return true;
  if (swipes <= 0.88f || !previousTouch) return false;

  struct Reach {
    float swipes, distance;
  };
  // Both columns fall together, so the first row that is exceeded decides. A share of 0.95 leads
  // to 110, which is about 147 pixels before the factor of 0.75 below.
  static constexpr Reach REACHES[]{{0.98f, 140}, {0.97f, 130}, {0.955f, 120}, {0.94f, 110},
                                   {0.92f, 100}, {0.9f, 90},   {0, 80}};
  float distance = 0.75f * (fingerUp.pos - *previousTouch).Length();
  return std::ranges::any_of(REACHES, [&](const Reach& r) { return swipes > r.swipes && distance < r.distance; });
}
