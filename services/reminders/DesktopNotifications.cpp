#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <list>
#include <mutex>

#include "engine/base/Platform.h"
#include "foundation/Model.h"
#include "foundation/ThreadUtil.h"
#include "services/reminders/LocalNotificationsManager.h"

namespace {

struct Message {
  std::int64_t dueAt = 0;  // in seconds of UTC
  std::string title, text;

  JSON_MEMBERS(dueAt, title, text)
};

// The app's own clock belongs to the main thread.
std::int64_t Now() {
  return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

// Has a thread of its own, as no frame passes while the app is out of sight, just when people should be reminded.
class DesktopNotifications : public ILocalNotificationsService {
 public:
  // What the app had still to say when it was closed. What is overdue has become pointless: the app is open.
  DesktopNotifications() {
    for (Message& message :
         Model("notifications").TryGet<std::list<Message>>("waiting").value_or(std::list<Message>())) {
      if (message.dueAt > Now()) waiting->messages.push_back(std::move(message));
    }
  }

  bool permissionGranted() const override { return isGranted; }
  void AskForPermission() override {
    isGranted = true;
    ThreadUtil::Run("Notifications", [waiting = waiting](std::stop_token stop) { waiting->Deliver(stop); });
  }

  void CreateNotification(const NotificationDescriptor&, const std::string& title, const std::string& text,
                          int delaySeconds) override {
    Change([&](std::list<Message>& messages) { messages.push_back({Now() + delaySeconds, title, text}); });
  }
  void CancelAllNotifications() override {
    Change([](std::list<Message>& messages) { messages.clear(); });
  }
  // The desktop takes its messages away by itself, and doesn't tell who was called by one.
  void ClearAllNotifications() override {}
  std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() override { return std::nullopt; }

 private:
  struct Waiting {
    void Deliver(std::stop_token stop) {
      std::unique_lock lock(mutex);
      auto isDue = [](const Message& message) { return message.dueAt <= Now(); };
      while (!stop.stop_requested()) {
        for (const Message& message : messages) {
          if (isDue(message)) Platform::Get().Notify(message.title, message.text);
        }
        std::erase_if(messages, isDue);
        changed.wait_for(lock, stop, std::chrono::seconds(1), [&] { return std::ranges::any_of(messages, isDue); });
      }
    }

    std::mutex mutex;
    std::condition_variable_any changed;
    std::list<Message> messages;
  };

  template <class Action>
  void Change(Action action) {
    std::lock_guard lock(waiting->mutex);
    action(waiting->messages);
    Model("notifications").Set("waiting", waiting->messages);
    waiting->changed.notify_one();
  }

  std::shared_ptr<Waiting> waiting = std::make_shared<Waiting>();
  bool isGranted = false;
};

}  // namespace

std::unique_ptr<ILocalNotificationsService> ILocalNotificationsService::Desktop() {
  return std::make_unique<DesktopNotifications>();
}
