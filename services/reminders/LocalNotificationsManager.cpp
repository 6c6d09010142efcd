#include "services/reminders/LocalNotificationsManager.h"

#include <nlohmann/json.hpp>

#include "foundation/Container.h"
#include "foundation/Log.h"

std::string NotificationDescriptor::ToJsonString() const {
  return nlohmann::ordered_json{{"key", key}, {"id", id}}.dump();
}

std::optional<NotificationDescriptor> NotificationDescriptor::FromJsonString(const std::string& dataString) {
  auto json = nlohmann::json::parse(dataString, nullptr, false);
  if (!json.is_object() || !json.contains("key") || !json["key"].is_string()) return std::nullopt;
  if (json.contains("id") && !json["id"].is_number_integer()) return std::nullopt;
  return NotificationDescriptor{json.value("id", 0), json["key"]};
}

LocalNotificationsManager& LocalNotificationsManager::instance() {
  return Container::instance().GetOrMake<LocalNotificationsManager>();
}

void LocalNotificationsManager::AskForPermission() {
  if (!std::exchange(askedForPermission, true)) service->AskForPermission();
}

void LocalNotificationsManager::CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                                                   const std::string& text, int delaySeconds) {
  if (!askedForPermission) return Log::Warning("Never asked for permission!");
  service->CreateNotification(descriptor, title, text, delaySeconds);
}
