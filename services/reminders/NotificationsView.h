#pragma once

#include <set>
#include <string>
#include <vector>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/core/SceneObject.h"

// Reminds players of the app when they haven't used it for a day or more. It is part of the menu's scene.
//
// While the app is running, all reminders are regularly replaced, so that their hours count from the last moment of
// play.
class TalquinNotificationsView : public Component {
 public:
  // "Notification_24" is shown after 24 hours.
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
  // Reminders whose names have another form are left out, and logged.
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
