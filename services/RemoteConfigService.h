#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// Delivers values with which the developers can change the app without releasing a new version.
class RemoteConfigService {
 public:
  virtual ~RemoteConfigService() = default;

  static RemoteConfigService& Get() { return *current; }
  // For phones and tests. The service must live until another one is set.
  static void Use(RemoteConfigService& service) { current = &service; }
  // The default service. It reads the values from the address or file in the settings. If there is none, there are no
  // values.
  static RemoteConfigService& Web();

  // ---- The steps to new values, in this order ----

  using Values = std::map<std::string, std::string, std::less<>>;
  // The values that are used until the fetched ones are activated.
  virtual void SetDefaults(Values defaults) = 0;
  // Prepares the service for Fetch, which doesn't have to wait for this to finish.
  virtual void EnsureInitialized() = 0;

  enum class Result { Success, Error, Throttled, Impossible, Pending };
  struct Fetched {
    Result result = Result::Success;
    // If throttled: how long to wait before the next request.
    float retryAfterSeconds = 0;
  };
  // Calls back on the main thread.
  virtual void Fetch(std::function<void(Fetched)> callback) = 0;
  // The current result of a fetch for which the service has answered Pending.
  virtual Fetched LastFetch() const { return {Result::Error}; }
  // Calls back on the main thread. From then on, the fetched values are used.
  virtual void Activate(std::function<void()> callback) = 0;

  // The value as a text, even if it is a number or a whole JSON object; nullopt if it isn't set.
  virtual std::optional<std::string> Value(std::string_view key) const = 0;

 private:
  static RemoteConfigService* current;
};
