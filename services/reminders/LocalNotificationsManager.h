#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

// Tells reminders apart. It goes out with a reminder, and comes back when that one opens the app.
struct NotificationDescriptor {
  int id = 0;
  std::string key;

  bool operator==(const NotificationDescriptor&) const = default;
  std::string ToString() const { return std::to_string(id) + "/" + key; }
  std::string ToJsonString(bool includeId = true) const;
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

// For where no message can be shown: agrees to everything and does nothing.
class DummyLocalNotificationsService : public ILocalNotificationsService {
 public:
  bool permissionGranted() const override { return isGranted; }
  void AskForPermission() override { isGranted = true; }
  void CreateNotification(const NotificationDescriptor&, const std::string&, const std::string&, int) override {}
  std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() override { return std::nullopt; }
  void ClearAllNotifications() override {}
  void CancelAllNotifications() override {}

 private:
  bool isGranted = false;
};

// Through this the app shows messages. The user is asked once in a run whether he wants them.
class LocalNotificationsManager {
 public:
  using Maker = std::function<std::unique_ptr<ILocalNotificationsService>()>;

  LocalNotificationsManager() { Use(ILocalNotificationsService::Desktop); }
  static LocalNotificationsManager& instance();
  // For phones and tests. Where the service can't be made, the app does without messages.
  void Use(const Maker& make);

  bool permissionGranted() const { return localNotificationsService->permissionGranted(); }
  void AskForPermission();
  void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title, const std::string& text,
                          int delaySeconds);
  std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() {
    return localNotificationsService->GetNotificationDescriptorOnEnterGame();
  }
  void ClearAllNotifications() { localNotificationsService->ClearAllNotifications(); }
  void CancelAllNotifications() { localNotificationsService->CancelAllNotifications(); }

 private:
  std::unique_ptr<ILocalNotificationsService> localNotificationsService;
  bool askedForPermission = false;
};
