#pragma once

#include "services/SharedTracking.h"
#include "services/TrackingExtraInfo.h"

// A game that was played, or is played, as it is reported.
struct TrackedLevel {
  std::string levelName;
  std::string difficulty;
  int levelNumber = 0;
  // Seconds in which the app was not put aside: since the game began, and since it was last reported.
  float playTime = 0, playTime2 = 0;
};

enum class LevelEventType { LevelBegin, LevelQuit, LevelFinish, LevelResume };

// Where the course of the games is reported. Nobody here knows who listens; what nobody listens to is lost.
class Tracking : TrackingBase {
 public:
  static inline Multicast<TrackedLevel, TrackingExtraInfo> OnLevelBegin, OnLevelFinished, OnLevelQuit, OnLevelSuspend;
  static inline Multicast<LevelEventType, int, std::string, TrackingExtraInfo> OnLevelEvent;
  static inline Multicast<TrackedLevel, bool, std::string> OnRewardedAd;

  static void TrackLevelBegin(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelBegin, level, extraInfo);
  }
  // At its end; a game that was left before is a quit one.
  static void TrackLevelFinished(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelFinished, level, extraInfo);
  }
  static void TrackLevelQuit(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelQuit, level, extraInfo);
  }
  // The app was put aside meanwhile.
  static void TrackLevelSuspend(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelSuspend, level, extraInfo);
  }
  // For games that lead from level to level without an end.
  static void TrackLevelEvent(LevelEventType type, int level, const std::string& difficulty,
                              const TrackingExtraInfo& extraInfo) {
    Track(OnLevelEvent, type, level, difficulty, extraInfo);
  }
  static void TrackRewardedAd(const TrackedLevel& level, bool showedHouseAd, const std::string& reason) {
    Track(OnRewardedAd, level, showedHouseAd, reason);
  }
};
