#pragma once

#include <set>
#include <string>
#include <vector>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/core/SceneObject.h"

// Reminds people to play again some hours after they have last been here. It stands in the menu's scene.
//
// As long as the app runs, all reminders are made anew now and then, so that they count from the last moment of play.
class TalquinNotificationsView : public Component {
 public:
  // "Notification_24" comes after 24 hours.
  struct Reminder {
    std::string name;
    StringaTradotta text;
  };
  std::vector<Reminder> notifications = DefaultReminders();
  static std::vector<Reminder> DefaultReminders();

  struct NotificationSchedule {
    std::string key;
    // In seconds from now.
    int delay;
    std::string text;
  };
  // Leaves out those with another name, which is logged.
  std::vector<NotificationSchedule> notificationSchedules() const;

  void OnFirstFrame() override { InitOnEnterGame(); }
  void OnPause(bool paused) override;

 private:
  void InitOnEnterGame();
  static Routine Schedule(Ref<TalquinNotificationsView> self);
  static Routine TrackClick(Ref<TalquinNotificationsView> self);
  void Rebuild();

  RoutineHandle scheduler, clickTracking;
  // In real seconds since the start.
  double nextScheduleAt = 0;
  int incrementalId = 0;
  std::set<int> trackedIds;
};
