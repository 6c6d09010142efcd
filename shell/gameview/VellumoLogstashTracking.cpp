/*
 * Forwards game events to the metrics service whose settings the constructor hands to the base
 * class. Initialize lets the base class set itself up, then registers one listener per event; each
 * builds its fields from GetFields, adds what the event carries and passes the result to Track.
 */
#include "shell/gameview/VellumoLogstashTracking.h"

#include "services/ServiceSettings.h"
#include "shell/match/Tracking.h"

VellumoLogstashTracking::VellumoLogstashTracking() : SharedLogstashTracking(ServiceSettings::Get().metrics) {}

void VellumoLogstashTracking::Initialize() {
  SharedLogstashTracking::Initialize();

  // Which fields of a game an event includes. Those added by the game itself come last, and replace others.
  enum Has { NUMBER = 1, TIMES = 2 };
  auto listen = [this](auto& event, std::string action, int has) {
    // The inner function runs long after Initialize has returned, so it keeps its own copies of
    // action and has; a reference to either would dangle.
    Listen(event, [this, action, has](const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
      TrackingExtraInfo fields = GetFields(action);
      fields.Set("level_name", level.levelName);
      if (has & NUMBER) fields.Set("level_number", level.levelNumber);
      fields.Set("difficulty", level.difficulty);
      if (has & TIMES) {
        fields.Set("play_time", level.playTime);
        fields.Set("play_time2", level.playTime2);
      }
      fields.SetAll(extraInfo);
      Track(std::move(fields));
    });
  };
  listen(Tracking::OnLevelBegin, "level_begin", NUMBER);
  listen(Tracking::OnLevelQuit, "level_quit", NUMBER | TIMES);
  // A suspended level is reported with its times but without level_number.
  listen(Tracking::OnLevelSuspend, "level_suspend", TIMES);
  listen(Tracking::OnLevelFinished, "level_finished", NUMBER | TIMES);

  // These events bring a bare level and difficulty, not a TrackedLevel, so the number goes out as
  // "level" and the action is the name of the enum value.
  Listen(Tracking::OnLevelEvent,
         [this](LevelEventType type, int level, const std::string& difficulty, const TrackingExtraInfo& extraInfo) {
           TrackingExtraInfo fields = GetFields(EnumName(type));
           fields.Set("level", level);
           fields.Set("difficulty", difficulty);
           fields.SetAll(extraInfo);
           Track(std::move(fields));
         });
  Listen(Tracking::OnRewardedAd, [this](const TrackedLevel& level, bool houseAd, const std::string& reason) {
    TrackingExtraInfo fields = GetFields("rewarded_ad_show");
    fields.Set("level_name", level.levelName);
    fields.Set("difficulty", level.difficulty);
    fields.Set("play_time", level.playTime);
    fields.Set("house_ad", houseAd);
    fields.Set("reason", reason);
    Track(std::move(fields));
  });
}
