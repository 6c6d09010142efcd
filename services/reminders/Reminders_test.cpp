/*
 * Tests the reminders from the view down to the notices on the platform. The view is tested with a
 * fake service that writes down its calls, while Pass moves the app's time on. The desktop service
 * has a thread that reads the system clock, so its test really has to wait. The rest covers a
 * service that can't be created and the JSON form of descriptors.
 */
#include "engine/base/Platform.h"
#include "services/ServicesTest.h"
#include "services/reminders/LocalNotificationsManager.h"
#include "services/reminders/NotificationsView.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class FakeNotifications : public ILocalNotificationsService {
 public:
  // The manager owns the fake, so the calls go to a list that belongs to the test, where they can
  // be read.
  explicit FakeNotifications(std::vector<std::string>& calls) : calls(calls) {}
  bool permissionGranted() const override { return isGranted; }
  void AskForPermission() override { isGranted = true; }
  void CreateNotification(const NotificationDescriptor& descriptor, const std::string&, const std::string&,
                          int delaySeconds) override {
    calls.push_back(descriptor.ToString() + " " + std::to_string(delaySeconds));
  }
  std::optional<NotificationDescriptor> GetNotificationDescriptorOnEnterGame() override {
    // Reports the same click on every call, as a service may do, to show that the view tracks it
    // once.
    return NotificationDescriptor::FromJsonString(R"({"key":"hours_24","id":2})");
  }
  void ClearAllNotifications() override {}
  void CancelAllNotifications() override { calls.push_back("cancel"); }

  std::vector<std::string>& calls;
  bool isGranted = false;
};

}  // namespace

TEST_F(ServicesTest, RemindersCountFromTheLastMomentOfPlay) {
  std::vector<std::string> calls;
  LocalNotificationsManager& manager = LocalNotificationsManager::instance();
  manager.Use([&] { return std::make_unique<FakeNotifications>(calls); });
  int clicks = 0;
  int subscription = SharedTracking::OnNotificationClick.Add([&](const std::string&) { ++clicks; });
  SharedTracking::Initialize({});

  auto& view = World::Get().AddObject("reminders").Add<TalquinNotificationsView>();
  // The leading zero must vanish from the key, and the second name lacks the prefix, so a single
  // reminder is expected.
  view.notifications = {{.name = "Notification_024", .text = InEveryLanguage("Play")},
                        {.name = "Reminder_24", .text = InEveryLanguage("Never")}};
  Pass(100, 1);
  EXPECT_THAT(calls, IsEmpty());  // there is no permission yet
  manager.AskForPermission();
  // The 10 seconds of initial delay are long over, so the first rebuild follows as soon as the
  // permission is noticed.
  Pass(1, 1);
  EXPECT_THAT(calls, ElementsAre("cancel", "1/hours_24 86400"));

  // Resuming restarts both routines, but the next rebuild stays 600 seconds after the first one.
  World::Get().SetPaused(true);
  World::Get().SetPaused(false);
  Pass(500, 0.3);
  EXPECT_EQ(calls.size(), 2);
  // Now 700 seconds have passed, more than the interval of 600 and the 60 that the next poll may
  // take. The second rebuild continues with id 2.
  Pass(200, 0.3);
  EXPECT_EQ(calls.back(), "2/hours_24 86400");
  EXPECT_EQ(clicks, 1);
  SharedTracking::OnNotificationClick.Remove(subscription);
}

TEST_F(ServicesTest, MessagesComeWhenTheyAreDueAndTellWhoWasCalled) {
  FakePlatform platform;
  LocalNotificationsManager& manager = LocalNotificationsManager::instance();
  manager.CreateNotification({1, "a"}, "Vellumo", "too early", 0);
  EXPECT_EQ(store.lines.back(), "W Never asked for permission!");
  manager.AskForPermission();
  // Comes before the messages are created, as those that fall due while the app is in use are
  // dropped.
  World::Get().SetPaused(true);
  // Several messages are due together, as after the computer has slept.
  for (const char* text : {"first", "second", "third"}) manager.CreateNotification({1, "a"}, "Vellumo", text, 1);
  // Due in an hour, so it must neither be shown nor be swept away with the others.
  manager.CreateNotification({2, "b"}, "Vellumo", "later", 3600);
  // Another thread shows the messages.
  for (int i = 0; i < 5000 && platform.Notices().empty(); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  ASSERT_EQ(platform.Notices().size(), 1);
  FakePlatform::ShownNotice shown = platform.Notices()[0];
  // TakeDue removes the due messages and returns the one with the latest time. If times are equal,
  // the one created last wins.
  EXPECT_EQ(shown.notice.text, "third");
  EXPECT_TRUE(std::filesystem::exists(shown.notice.smallIcon));
  EXPECT_EQ(manager.GetNotificationDescriptorOnEnterGame(), std::nullopt);
  shown.tap();
  EXPECT_EQ(manager.GetNotificationDescriptorOnEnterGame()->ToString(), "1/a");
  EXPECT_FALSE(shown.isShown.expired());
  manager.ClearAllNotifications();
  // The service held the notice's owning pointer, and letting go of it takes the message off the
  // screen.
  EXPECT_TRUE(shown.isShown.expired());

  // No messages are shown while the app is in use.
  World::Get().SetPaused(false);
  manager.CreateNotification({3, "a"}, "Vellumo", "now", 0);
  // Gives the thread, which the new message wakes, time to take it and drop it.
  std::this_thread::sleep_for(std::chrono::milliseconds(200));
  EXPECT_EQ(platform.Notices().size(), 1);
  World::Get().Clear();  // ends the thread
}

TEST_F(ServicesTest, TheAppDoesWithoutMessagesThatCannotBeShown) {
  LocalNotificationsManager& manager = LocalNotificationsManager::instance();
  manager.Use([]() -> std::unique_ptr<ILocalNotificationsService> { throw std::runtime_error("no service"); });
  manager.AskForPermission();
  // The dummy grants permission like a real service, so callers need no special case.
  EXPECT_TRUE(manager.permissionGranted());
  manager.CreateNotification({1, "a"}, "Vellumo", "never", 0);
  EXPECT_EQ(manager.GetNotificationDescriptorOnEnterGame(), std::nullopt);
}

TEST(NotificationDescriptorTest, ReadsOnlyItsOwnTexts) {
  EXPECT_EQ(NotificationDescriptor({3, "hours_24"}).ToJsonString(), R"({"key":"hours_24","id":3})");
  // The id is optional in the text and becomes 0 if it is left out.
  EXPECT_EQ(NotificationDescriptor::FromJsonString(NotificationDescriptor{3, "a"}.ToJsonString(false))->id, 0);
  // Among these are a value that isn't an object, a missing key, an id that isn't an integer and a
  // key that isn't a string.
  for (const char* text : {"", "[]", "{}", R"({"id":1})", R"({"key":"a","id":"x"})", R"({"key":5})"}) {
    EXPECT_FALSE(NotificationDescriptor::FromJsonString(text)) << text;
  }
}
