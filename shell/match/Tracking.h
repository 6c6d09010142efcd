#pragma once

#include "services/SharedTracking.h"
#include "services/TrackingExtraInfo.h"

// The information that is reported about a current or finished game.
struct TrackedLevel {
  std::string levelName;
  std::string difficulty;
  int levelNumber = 0;
  // In seconds, without pauses of the app: since the game started, and since the last report.
  float playTime = 0, playTime2 = 0;
};

enum class LevelEventType { LevelBegin, LevelQuit, LevelFinish, LevelResume };

// Receives reports about the games and passes them to listeners. Without listeners, the reports are dropped.
class Tracking : TrackingBase {
 public:
  static inline Multicast<TrackedLevel, TrackingExtraInfo> OnLevelBegin, OnLevelFinished, OnLevelQuit, OnLevelSuspend;
  static inline Multicast<LevelEventType, int, std::string, TrackingExtraInfo> OnLevelEvent;
  static inline Multicast<TrackedLevel, bool, std::string> OnRewardedAd;

  static void TrackLevelBegin(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelBegin, level, extraInfo);
  }
  // At the end of a game. If the player leaves before, it counts as quit instead.
  static void TrackLevelFinished(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelFinished, level, extraInfo);
  }
  static void TrackLevelQuit(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelQuit, level, extraInfo);
  }
  // The app was paused during the game.
  static void TrackLevelSuspend(const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
    Track(OnLevelSuspend, level, extraInfo);
  }
  // For games with an endless series of levels.
  static void TrackLevelEvent(LevelEventType type, int level, const std::string& difficulty,
                              const TrackingExtraInfo& extraInfo) {
    Track(OnLevelEvent, type, level, difficulty, extraInfo);
  }
  static void TrackRewardedAd(const TrackedLevel& level, bool showedHouseAd, const std::string& reason) {
    Track(OnRewardedAd, level, showedHouseAd, reason);
  }
};
