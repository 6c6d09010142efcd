/*
 * Keeps the pending reminders fresh while the app runs, and reports the one that the player
 * clicked. Each entry into the app, at the first frame or on resuming, restarts two routines.
 * TrackClick looks once for a clicked reminder, while Schedule waits for permission and then calls
 * Rebuild at intervals. The time of the next rebuild is kept in the view, so it outlives the
 * routine that set it.
 */
#include "services/reminders/NotificationsView.h"

#include <algorithm>

#include "engine/base/Culture.h"
#include "foundation/Log.h"
#include "services/SharedTracking.h"
#include "services/reminders/LocalNotificationsManager.h"
#include "services/reminders/RemindersTexts.h"

namespace {

constexpr double SCHEDULE_INTERVAL = 600;
constexpr double INITIAL_SCHEDULE_DELAY = 10;
// Both are only checked this often, so the reminders are first scheduled about a minute after the start.
constexpr float POLL_SECONDS = SCHEDULE_INTERVAL / 10;
constexpr float SECONDS_TO_WAIT_FOR_TRACKING = 60;

constexpr const char* APP_NAME = "Vellumo";

}  // namespace

std::vector<TalquinNotificationsView::Reminder> TalquinNotificationsView::DefaultReminders() {
  return {
      {.name = "Notification_24", .text = RemindersTexts::AFTER_A_DAY},
      {.name = "Notification_48", .text = RemindersTexts::AFTER_TWO_DAYS},
      {.name = "Notification_72", .text = RemindersTexts::AFTER_THREE_DAYS},
      {.name = "Notification_120", .text = RemindersTexts::AFTER_FIVE_DAYS},
      {.name = "Notification_168", .text = RemindersTexts::AFTER_A_WEEK},
      {.name = "Notification_336", .text = RemindersTexts::AFTER_TWO_WEEKS},
  };
}

std::vector<TalquinNotificationsView::NotificationSchedule> TalquinNotificationsView::notificationSchedules() const {
  constexpr std::string_view PREFIX = "Notification_";
  std::vector<NotificationSchedule> schedules;
  for (const auto& [name, text] : notifications) {
    // The prefix is checked first, as substr throws if the name is shorter than it.
    auto hours = name.starts_with(PREFIX) ? ParseInteger(std::string_view(name).substr(PREFIX.size())) : std::nullopt;
    if (!hours || *hours < 0) {
      Log::Error("Invalid notification name: " + name);
      continue;
    }
    // The key is made from the number and not from the name, so "Notification_024" gives
    // "hours_24" and 24 * 3600 = 86400 seconds.
    schedules.push_back({"hours_" + std::to_string(*hours), int(*hours) * 3600, text.GetStringaTradotta()});
  }
  return schedules;
}

void TalquinNotificationsView::OnPause(bool paused) {
  if (!paused) InitOnEnterGame();
}

void TalquinNotificationsView::InitOnEnterGame() {
  Log::Info("NotificationsView InitOnEnterGame");
  clickTracking.Stop();
  clickTracking = Start(TrackClick(this));
  scheduler.Stop();
  // A time that is still ahead is kept, so short breaks don't cause extra rebuilds. If the last
  // rebuild at 100 set 700, resuming at 200 leaves 700, but resuming at 900 gives 910.
  nextScheduleAt = std::max(nextScheduleAt, Clock::Get().RealTime() + INITIAL_SCHEDULE_DELAY);
  scheduler = Start(Schedule(this));
}

Routine TalquinNotificationsView::Schedule(Ref<TalquinNotificationsView> self) {
  co_await Until([] { return LocalNotificationsManager::instance().permissionGranted(); });
  for (;;) {
    if (Clock::Get().RealTime() >= self->nextScheduleAt) {
      Log::Info("Scheduling notifications");
      // Set before Rebuild, so that a rebuild that throws is tried again after the full interval
      // and not at the next poll.
      self->nextScheduleAt = Clock::Get().RealTime() + SCHEDULE_INTERVAL;
      try {
        self->Rebuild();
      } catch (...) {
        Log::CurrentException();
      }
    }
    co_await Seconds(POLL_SECONDS);
  }
}

// Done in a single frame, as a player who left the app in the middle would not be reminded.
void TalquinNotificationsView::Rebuild() {
  Log::Info("Get LocalNotificationsManager");
  LocalNotificationsManager& manager = LocalNotificationsManager::instance();
  Log::Info("Cancel All Notifications");
  // Must come before the new ones are created, as a service may simply add them to those that
  // wait, and the old ones would then come too.
  manager.CancelAllNotifications();
  Log::Info("Clear All Notifications");
  manager.ClearAllNotifications();
  for (const NotificationSchedule& schedule : notificationSchedules()) {
    // The ids go on rising from one rebuild to the next, so TrackClick can tell a new click from
    // one it has seen.
    NotificationDescriptor descriptor{++incrementalId, schedule.key};
    Log::Info("Create Notification " + schedule.key);
    try {
      manager.CreateNotification(descriptor, APP_NAME, schedule.text, schedule.delay);
    } catch (...) {
      Log::CurrentException();
    }
  }
}

Routine TalquinNotificationsView::TrackClick(Ref<TalquinNotificationsView> self) {
  auto descriptor = LocalNotificationsManager::instance().GetNotificationDescriptorOnEnterGame();
  // The service may return the same descriptor on each resume. insert reports false for a known
  // id, so the click is counted once.
  if (!descriptor || !self->trackedIds.insert(descriptor->id).second) co_return;
  Log::Info("Clicked on notification " + descriptor->ToString());
  co_await SharedTracking::WaitForInitializedCo(SECONDS_TO_WAIT_FOR_TRACKING);
  if (SharedTracking::initialized()) SharedTracking::TrackNotificationClick(descriptor->key);
}
