/*
 * Turns reminder descriptors into JSON and back, and passes the app's notification calls on to a
 * single replaceable service. Use chooses that service and falls back to the dummy if the maker
 * throws. Nothing is created until AskForPermission has been called on the manager.
 */
#include "services/reminders/LocalNotificationsManager.h"

#include <nlohmann/json.hpp>

#include "foundation/Container.h"
#include "foundation/Log.h"

std::string NotificationDescriptor::ToJsonString(bool includeId) const {
  nlohmann::ordered_json json;
  json["key"] = key;
  if (includeId) json["id"] = id;
  return json.dump();
}

std::optional<NotificationDescriptor> NotificationDescriptor::FromJsonString(const std::string& dataString) {
  // The false turns off exceptions, so malformed text gives a discarded value, which then fails
  // is_object.
  auto json = nlohmann::json::parse(dataString, nullptr, false);
  if (!json.is_object() || !json.contains("key") || !json["key"].is_string()) return std::nullopt;
  if (json.contains("id") && !json["id"].is_number_integer()) return std::nullopt;
  return NotificationDescriptor{json.value("id", 0), json["key"]};
}

LocalNotificationsManager& LocalNotificationsManager::instance() {
  return Container::instance().GetOrMake<LocalNotificationsManager>();
}

void LocalNotificationsManager::Use(const Maker& make) {
  try {
    localNotificationsService = make();
  } catch (...) {
    Log::CurrentException();
    localNotificationsService = std::make_unique<DummyLocalNotificationsService>();
  }
}

void LocalNotificationsManager::AskForPermission() {
  // exchange returns the old flag, so just the first call reaches the service. Use leaves the flag
  // alone, so a service has to be chosen before this call if it is to be asked.
  if (!std::exchange(askedForPermission, true)) localNotificationsService->AskForPermission();
}

void LocalNotificationsManager::CreateNotification(const NotificationDescriptor& descriptor, const std::string& title,
                                                   const std::string& text, int delaySeconds) {
  if (!askedForPermission) return Log::Warning("Never asked for permission!");
  localNotificationsService->CreateNotification(descriptor, title, text, delaySeconds);
}
