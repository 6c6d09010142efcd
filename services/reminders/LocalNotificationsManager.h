#pragma once

#include <memory>
#include <optional>
#include <string>

// Tells reminders apart. It goes out with a reminder, and comes back when that one opens the app.
struct NotificationDescriptor {
  int id = 0;
  std::string key;

  bool operator==(const NotificationDescriptor&) const = default;
  std::string ToString() const { return std::to_string(id) + "/" + key; }
  std::string ToJsonString() const;
  // Nothing when the text is none of ours.
  static std::optional<NotificationDescriptor> FromJsonString(const std::string& dataString);
};

// Shows messages outside of the app, also much later.
class ILocalNotificationsService {
 public:
  virtual ~ILocalNotificationsService() = default;

  // The one of this computer: shows messages as long as the app runs, be it out of sight. Makes one for each caller.
  static std::unique_ptr<ILocalNotificationsService> Desktop();

  virtual bool permissionGranted() const = 0;
  virtual void AskForPermission() = 0;
  virtual void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                                  const std::string& text, int delaySeconds) = 0;
  // Of the message that has opened the app.
  virtual std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() = 0;
  // Removes those that are shown.
  virtual void ClearAllNotifications() = 0;
  // Forgets those that are still to come.
  virtual void CancelAllNotifications() = 0;
};

// Through this the app shows messages. The user is asked once in a run whether he wants them.
class LocalNotificationsManager {
 public:
  LocalNotificationsManager() : service(ILocalNotificationsService::Desktop()) {}
  static LocalNotificationsManager& instance();
  // For phones and tests.
  void Use(std::unique_ptr<ILocalNotificationsService> newService) { service = std::move(newService); }

  bool permissionGranted() const { return service->permissionGranted(); }
  void AskForPermission();
  void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title, const std::string& text,
                          int delaySeconds);
  std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() {
    return service->GetNotificationDescriptorOnEnterGame();
  }
  void ClearAllNotifications() { service->ClearAllNotifications(); }
  void CancelAllNotifications() { service->CancelAllNotifications(); }

 private:
  std::unique_ptr<ILocalNotificationsService> service;
  bool askedForPermission = false;
};
