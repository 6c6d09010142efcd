#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <list>
#include <mutex>
#include <vector>

#include "engine/app/App.h"
#include "engine/base/Platform.h"
#include "engine/base/Resources.h"
#include "foundation/ThreadUtil.h"
#include "services/reminders/LocalNotificationsManager.h"

namespace {

struct Message {
  std::chrono::system_clock::time_point dueAt;
  Notice notice;
  // Returned when the user clicks the message.
  std::string data;

  bool IsDue() const { return dueAt <= std::chrono::system_clock::now(); }
};

// Has a thread of its own, as there are no frames while the app is paused, which is when it must show the messages.
class DesktopNotifications : public ILocalNotificationsService {
 public:
  ~DesktopNotifications() override { ClearAllNotifications(); }

  bool permissionGranted() const override { return isGranted; }
  void AskForPermission() override {
    isGranted = true;
    ThreadUtil::Run("Notifications", [post = post](std::stop_token stop) { Deliver(post, stop); });
  }

  void CreateNotification(const NotificationDescriptor& descriptor, const std::string& title, const std::string& text,
                          int delaySeconds) override {
    Notice notice{.app = "Vellumo",
                  .title = title,
                  .text = text,
                  .smallIcon = Resources::Folder() / "notification_icon_small.png",
                  .largeIcon = Resources::Folder() / "notification_icon_large.png"};
    std::lock_guard lock(post->mutex);
    // Not the app's own clock: only the main thread may read that, and it may be driven by hand, which stops it while
    // the app is paused.
    auto dueAt = std::chrono::system_clock::now() + std::chrono::seconds(delaySeconds);
    post->waiting.push_back({dueAt, std::move(notice), descriptor.ToJsonString()});
    post->changed.notify_one();
  }
  void CancelAllNotifications() override {
    std::lock_guard lock(post->mutex);
    post->waiting.clear();
  }
  void ClearAllNotifications() override {
    std::lock_guard lock(post->mutex);
    post->shown.clear();
  }
  std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() override {
    std::lock_guard lock(post->mutex);
    return NotificationDescriptor::FromJsonString(post->chosen);
  }

 private:
  struct Post {
    std::mutex mutex;
    std::condition_variable_any changed;
    std::list<Message> waiting;
    // Destroying one of these removes its message from the screen.
    std::vector<std::shared_ptr<void>> shown;
    // The data of the last message that the user clicked.
    std::string chosen;
  };

  static void Deliver(const std::shared_ptr<Post>& post, const std::stop_token& stop) {
    std::unique_lock lock(post->mutex);
    while (!stop.stop_requested()) {
      // Messages that are due while the app is in use are dropped.
      auto due = TakeDue(post->waiting);
      if (due && ThreadUtil::isApplicationPaused) post->shown.push_back(Show(post, *due));
      post->changed.wait_for(lock, stop, std::chrono::seconds(1),
                             [&] { return std::ranges::any_of(post->waiting, &Message::IsDue); });
    }
  }

  // If several messages are due, as after the computer has slept, returns only the last one.
  static std::optional<Message> TakeDue(std::list<Message>& waiting) {
    std::optional<Message> last;
    std::erase_if(waiting, [&](const Message& message) {
      bool isDue = message.IsDue();
      if (isDue && (!last || message.dueAt >= last->dueAt)) last = message;
      return isDue;
    });
    return last;
  }

  static std::shared_ptr<void> Show(const std::weak_ptr<Post>& post, const Message& message) {
    return Platform::Get().Notify(message.notice, [post, data = message.data] {
      auto alive = post.lock();
      if (!alive) return;
      std::lock_guard lock(alive->mutex);
      alive->chosen = data;
      App::ComeForward();
    });
  }

  std::shared_ptr<Post> post = std::make_shared<Post>();
  bool isGranted = false;
};

}  // namespace

std::unique_ptr<ILocalNotificationsService> ILocalNotificationsService::Desktop() {
  return std::make_unique<DesktopNotifications>();
}
