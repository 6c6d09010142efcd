#include "services/RemoteConfigService.h"

#include <map>
#include <nlohmann/json.hpp>

#include "engine/base/Files.h"
#include "engine/base/HttpClient.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "services/ServiceSettings.h"

namespace {

constexpr int TOO_MANY_REQUESTS = 429;

class WebRemoteConfig : public RemoteConfigService {
 public:
  void Fetch(std::function<void(Fetched)> callback) override {
    const std::string& source = ServiceSettings::Get().remoteConfig;
    if (source.empty()) {
      values.clear();
      callback({});
    } else if (source.find("://") != source.npos) {
      ThreadUtil::StartCoroutine(FetchFromWeb(source, std::move(callback)));
    } else {
      auto text = ReadFile(source);
      callback({text && Take(*text) ? Result::Success : Result::Error});
    }
  }

  std::optional<std::string> Value(std::string_view key) const override {
    auto value = values.find(key);
    return value == values.end() ? std::nullopt : std::optional(value->second);
  }

 private:
  static Routine FetchFromWeb(std::string url, std::function<void(Fetched)> callback);

  bool Take(const std::string& text) {
    auto json = nlohmann::json::parse(text, nullptr, false);
    if (!json.is_object()) {
      Log::Warning("The remote configuration is no JSON object");
      return false;
    }
    values.clear();
    for (const auto& [key, value] : json.items()) {
      values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    return true;
  }

  std::map<std::string, std::string, std::less<>> values;
};

WebRemoteConfig web;

Routine WebRemoteConfig::FetchFromWeb(std::string url, std::function<void(Fetched)> callback) {
  auto exchange = HttpClient::Get().Send({.url = url});
  co_await Until([&] { return exchange->IsDone(); });
  bool isTaken = exchange->status == 200 && web.Take(exchange->body);
  callback({isTaken ? Result::Success : exchange->status == TOO_MANY_REQUESTS ? Result::Throttled : Result::Error});
}

}  // namespace

RemoteConfigService* RemoteConfigService::current = &web;

RemoteConfigService& RemoteConfigService::Web() { return web; }
