#include "services/RemoteConfigService.h"

#include <algorithm>
#include <map>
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

// The makers' values are far below both. Whatever else answers must not slow the app down, or bring it down.
constexpr std::size_t LARGEST_ANSWER = 32 << 10;
constexpr int DEEPEST_NESTING = 8;

int Nesting(std::string_view json) {
  int depth = 0, deepest = 0;
  bool isText = false;
  for (std::size_t i = 0; i < json.size(); ++i) {
    char c = json[i];
    if (isText && c == '\\') {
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

// What a server has answered last. It is not asked again while that is fresh.
struct CachedAnswer {
  std::string url, text;
  std::int64_t arrivedAt = 0;  // in seconds of UTC

  JSON_MEMBERS(url, text, arrivedAt)

  static std::int64_t Now() { return Clock::Get().UtcNow().time_since_epoch().count(); }
  static void Keep(std::string url, std::string text) {
    Model("remoteConfig").Set("cache", CachedAnswer{std::move(url), std::move(text), Now()});
  }
  static std::optional<std::string> FreshFrom(const std::string& url) {
    auto cached = Model("remoteConfig").TryGet<CachedAnswer>("cache");
    if (!cached || cached->url != url) return std::nullopt;
    std::int64_t age = Now() - cached->arrivedAt;
    return age >= 0 && age < CACHE_EXPIRATION.count() ? std::optional(cached->text) : std::nullopt;
  }
};

class WebRemoteConfig : public RemoteConfigService {
 public:
  void Fetch(std::function<void(Fetched)> callback) override {
    const std::string& source = ServiceSettings::Get().remoteConfig;
    if (source.empty()) {
      values.clear();
      callback({});
    } else if (source.find("://") == source.npos) {
      auto text = ReadFile(source);
      callback({text && Take(*text) ? Result::Success : Result::Error});
    } else if (auto text = CachedAnswer::FreshFrom(source); text && Take(*text)) {
      callback({});
    } else {
      ThreadUtil::StartCoroutine(FetchFromWeb(source, std::move(callback)));
    }
  }

  std::optional<std::string> Value(std::string_view key) const override {
    auto value = values.find(key);
    return value == values.end() ? std::nullopt : std::optional(value->second);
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
    values.clear();
    for (const auto& [key, value] : json.items()) {
      if (!value.is_null()) values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    return true;
  }

  std::map<std::string, std::string, std::less<>> values;
};

WebRemoteConfig webConfig;

Routine WebRemoteConfig::FetchFromWeb(std::string url, std::function<void(Fetched)> callback) {
  // Anybody on the way to another address could change the values.
  auto exchange = HttpClient::Get().Send({.url = url, .isAllowed = IsPrivateAddress, .largestAnswer = LARGEST_ANSWER});
  co_await Until([&] { return exchange->IsDone(); });
  if (exchange->status == TOO_MANY_REQUESTS || exchange->status == UNAVAILABLE) {
    callback({Result::Throttled, exchange->retryAfterSeconds});
  } else if (exchange->status == 200 && webConfig.Take(exchange->body)) {
    CachedAnswer::Keep(url, exchange->body);
    callback({});
  } else {
    callback({Result::Error});
  }
}

}  // namespace

RemoteConfigService* RemoteConfigService::current = &webConfig;

RemoteConfigService& RemoteConfigService::Web() { return webConfig; }
