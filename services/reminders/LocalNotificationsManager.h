#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

// Identifies a reminder. It is stored with the reminder, and returned if that opens the app.
struct NotificationDescriptor {
  int id = 0;
  std::string key;

  bool operator==(const NotificationDescriptor&) const = default;
  std::string ToString() const { return std::to_string(id) + "/" + key; }
  std::string ToJsonString(bool includeId = true) const;
  // Empty if the text doesn't have the form of ToJsonString.
  static std::optional<NotificationDescriptor> FromJsonString(const std::string& dataString);
};

// Shows messages outside the app, at once or much later.
class ILocalNotificationsService {
 public:
  virtual ~ILocalNotificationsService() = default;

  // Creates the service for desktops. It shows messages while the app is running in the background.
  static std::unique_ptr<ILocalNotificationsService> Desktop();

  virtual bool permissionGranted() const = 0;
  virtual void AskForPermission() = 0;
  virtual void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                                  const std::string& text, int delaySeconds) = 0;
  // The descriptor of the message that has opened the app.
  virtual std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() = 0;
  // Removes the messages that are on the screen.
  virtual void ClearAllNotifications() = 0;
  // Cancels the messages that are still to come.
  virtual void CancelAllNotifications() = 0;
};

// Used where no messages can be shown: accepts everything and does nothing.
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

// Shows the app's messages. The user is asked for permission at most once per run.
class LocalNotificationsManager {
 public:
  using Maker = std::function<std::unique_ptr<ILocalNotificationsService>()>;

  LocalNotificationsManager() { Use(ILocalNotificationsService::Desktop); }
  static LocalNotificationsManager& instance();
  // For phones and tests. If the service can't be created, no messages are shown.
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
