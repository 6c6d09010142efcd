/*
 * Gets a JSON object from a file or web address and offers its members as texts. EnsureInitialized
 * loads the stored answer, which Fetch uses while it is fresh; otherwise FetchFromWeb asks the
 * server. Answers go through Take, which checks them and fills `fetched`. Value reads only
 * `active`, so new values stay unseen until Activate copies them there.
 */
#include "services/RemoteConfigService.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/HttpClient.h"
#include "foundation/Log.h"
#include "foundation/Model.h"
#include "foundation/ThreadUtil.h"
#include "services/ServiceSettings.h"

namespace {

constexpr int TOO_MANY_REQUESTS = 429;
constexpr int UNAVAILABLE = 503;
constexpr std::chrono::seconds CACHE_EXPIRATION{3600};

// The limits for an answer, in bytes and in levels of brackets. They keep a wrong one from slowing down or crashing the
// app. Real answers are far below both.
constexpr std::size_t LARGEST_ANSWER = 32 << 10;
constexpr int DEEPEST_NESTING = 8;

// Finds the deepest level of brackets without parsing. Brackets inside texts don't count, so {"a":
// [1, "["]} gives 2.
int Nesting(std::string_view json) {
  int depth = 0, deepest = 0;
  bool isText = false;
  for (std::size_t i = 0; i < json.size(); ++i) {
    char c = json[i];
    if (isText && c == '\\') {
      // Skips the escaped character, so that an escaped quote doesn't end the text.
      ++i;
    } else if (c == '"') {
      isText = !isText;
    } else if (!isText && (c == '[' || c == '{')) {
      deepest = std::max(deepest, ++depth);
    } else if (!isText && (c == ']' || c == '}')) {
      --depth;
    }
  }
  return deepest;
}

// The last answer of a server, which is not asked again as long as this one is fresh.
struct CachedAnswer {
  std::string url, text;
  std::int64_t arrivedAt = 0;  // in seconds of UTC

  JSON_MEMBERS(url, text, arrivedAt)

  static std::int64_t Now() { return Clock::Get().UtcNow().time_since_epoch().count(); }
  bool IsFreshFrom(const std::string& source) const {
    std::int64_t age = Now() - arrivedAt;
    // A negative age means that the clock was set back, and such an answer isn't fresh. One of
    // 3599 seconds is fresh, one of 3600 is not.
    return url == source && age >= 0 && age < CACHE_EXPIRATION.count();
  }
};

class WebRemoteConfig : public RemoteConfigService {
 public:
  void SetDefaults(Values defaults) override { active = std::move(defaults); }
  void EnsureInitialized() override {
    lastAnswer = Model("remoteConfig").TryGet<CachedAnswer>("cache").value_or(CachedAnswer());
  }

  void Fetch(std::function<void(Fetched)> callback) override {
    const std::string& source = ServiceSettings::Get().remoteConfig;
    // Without a source, the fetch succeeds with no values, as the default result is Success.
    if (source.empty()) {
      fetched.clear();
      callback({});
    } else if (source.find("://") == source.npos) {
      auto text = ReadFile(source);
      callback({text && Take(*text) ? Result::Success : Result::Error});
    } else if (lastAnswer.IsFreshFrom(source) && Take(lastAnswer.text)) {
      callback({});
    } else {
      ThreadUtil::StartCoroutine(FetchFromWeb(source, std::move(callback)));
    }
  }

  void Activate(std::function<void()> callback) override {
    active = fetched;
    callback();
  }
  std::optional<std::string> Value(std::string_view key) const override {
    auto value = active.find(key);
    return value == active.end() ? std::nullopt : std::optional(value->second);
  }

 private:
  static Routine FetchFromWeb(std::string url, std::function<void(Fetched)> callback);

  bool Take(const std::string& text) {
    if (text.size() > LARGEST_ANSWER || Nesting(text) > DEEPEST_NESTING) {
      Log::Warning("The remote configuration is too large");
      return false;
    }
    auto json = nlohmann::json::parse(text, nullptr, false);
    if (!json.is_object()) {
      Log::Warning("The remote configuration is no JSON object");
      return false;
    }
    // Cleared only after all checks, so a refused answer leaves the earlier values in place.
    fetched.clear();
    for (const auto& [key, value] : json.items()) {
      // A null counts as not set. Texts lose their quotes, and everything else stays JSON: 5
      // becomes "5", and an object its whole text.
      if (!value.is_null()) fetched[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    return true;
  }

  void Keep(const std::string& url, const std::string& text) {
    lastAnswer = {url, text, CachedAnswer::Now()};
    Model("remoteConfig").Set("cache", lastAnswer);
  }

  Values active, fetched;
  CachedAnswer lastAnswer;
};

WebRemoteConfig webConfig;

Routine WebRemoteConfig::FetchFromWeb(std::string url, std::function<void(Fetched)> callback) {
  // Only private addresses are allowed, as the values could otherwise be changed on the way.
  auto exchange = HttpClient::Get().Send({.url = url, .isAllowed = IsPrivateAddress, .largestAnswer = LARGEST_ANSWER});
  co_await Until([&] { return exchange->IsDone(); });
  // The server asks for a pause, so its waiting time is passed on to the caller.
  if (exchange->status == TOO_MANY_REQUESTS || exchange->status == UNAVAILABLE) {
    callback({Result::Throttled, exchange->retryAfterSeconds});
  } else if (exchange->status == 200 && webConfig.Take(exchange->body)) {
    // Only an answer that Take has accepted is stored, so a broken one is never reused for the
    // next hour.
    webConfig.Keep(url, exchange->body);
    callback({});
  } else {
    callback({Result::Error});
  }
}

}  // namespace

RemoteConfigService* RemoteConfigService::current = &webConfig;

RemoteConfigService& RemoteConfigService::Web() { return webConfig; }
