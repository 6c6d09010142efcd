#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// Where the app's makers put values that change the app without a new version of it.
class RemoteConfigService {
 public:
  virtual ~RemoteConfigService() = default;

  static RemoteConfigService& Get() { return *current; }
  // For phones and tests. The service must live until another one is set.
  static void Use(RemoteConfigService& service) { current = &service; }
  // The one of this computer, which is in use from the start: reads what the settings name. Without it there are no
  // values.
  static RemoteConfigService& Web();

  // ---- The steps to new values, in this order ----

  using Values = std::map<std::string, std::string, std::less<>>;
  // What holds until the makers' values are activated.
  virtual void SetDefaults(Values defaults) = 0;
  // Makes the service ready for Fetch, which need not wait for that.
  virtual void EnsureInitialized() = 0;

  enum class Result { Success, Error, Throttled, Impossible, Pending };
  struct Fetched {
    Result result = Result::Success;
    // When throttled: how long the service wants to be left alone.
    float retryAfterSeconds = 0;
  };
  // Answers on the main thread.
  virtual void Fetch(std::function<void(Fetched)> callback) = 0;
  // For a service that answers before it knows: what has become of the fetch that was pending.
  virtual Fetched LastFetch() const { return {Result::Error}; }
  // From the answer on, which comes on the main thread, the values are those that were fetched.
  virtual void Activate(std::function<void()> callback) = 0;

  // As text, also for numbers and whole JSON objects; nothing when the makers have not set it.
  virtual std::optional<std::string> Value(std::string_view key) const = 0;

 private:
  static RemoteConfigService* current;
};
