/*
 * Carries out the app's requests to the device and the network. Network requests run as coroutines
 * that wait for the exchange and then answer through callbacks; those for the connection share one
 * list and one running check. Device queries that throw are logged and give a fallback such as
 * false or -1. Addresses of store pages are recognised first, so that an installed app can be
 * launched instead.
 */
#include "foundation/ApplicationUtil.h"

#include <algorithm>
#include <regex>
#include <set>
#include <utility>
#include <vector>

#include "engine/base/Culture.h"
#include "engine/base/HttpClient.h"
#include "engine/base/Platform.h"
#include "engine/base/Text.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"

namespace {

constexpr float INTERNET_CONNECTION_CHECK_INTERVAL = 10;

// The state of the check is used on the main thread only, so it needs no lock.
double nextInternetConnectionCheckAt = 0;
RoutineHandle checkInternetConnection;
std::vector<std::function<void(bool)>> checkInternetConnectionCallbacks;

// An exception is logged and goes no further, so the callbacks after this one still get their
// answer.
template <class Answer>
void CallGuarded(const std::function<void(Answer)>& callback, const Answer& answer) {
  try {
    callback(answer);
  } catch (...) {
    Log::CurrentException();
  }
}

std::string PingUrl() {
  std::string url = ApplicationUtil::pingUrl ? ApplicationUtil::pingUrl() : "";
  return url.empty() ? std::string(BuildSettings::PING_URL) : url;
}

Routine CheckInternet() {
  // After an answer at 100 seconds the next check is due at 110, so a request at 104 waits for 6
  // seconds. Callbacks that arrive meanwhile join the same check.
  double wait = nextInternetConnectionCheckAt - Clock::Get().RealTime();
  if (wait > 0) co_await Seconds(float(wait));

  bool isReachable = false;
  // Without any address nothing is sent, and the callbacks hear that the internet can't be
  // reached.
  if (std::string url = PingUrl(); !url.empty()) {
    auto exchange = HttpClient::Get().Send({.url = url, .method = "HEAD"});
    co_await Until([&] { return exchange->IsDone(); });
    isReachable = exchange->status == 200;
  }
  // Requests from now on, even from the callbacks, wait for the next check.
  auto callbacks = std::exchange(checkInternetConnectionCallbacks, {});
  // Cleared before the callbacks run: one that asks again must start a new check, as this one no
  // longer looks at the list.
  checkInternetConnection = {};
  nextInternetConnectionCheckAt = Clock::Get().RealTime() + INTERNET_CONNECTION_CHECK_INTERVAL;
  for (const auto& callback : callbacks) CallGuarded(callback, isReachable);
}

// The answer must start with a word of two letters, as the sign-in page of a public network may answer instead.
std::optional<std::string> ParseCountryCode(const HttpExchange& exchange) {
  // Unlike std::isalpha, this doesn't depend on the locale and accepts negative chars.
  auto isLetter = [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); };
  std::string_view answer = Trim(exchange.body);
  auto wordEnd = std::ranges::find_if_not(answer, isLetter);
  // "DE" and "de, Germany" pass, while "USA" has three letters and "<html>" starts with none.
  if (exchange.status != 200 || wordEnd - answer.begin() != 2) return std::nullopt;
  return std::string(answer.substr(0, 2));
}

// The parameters are taken by value, as the coroutine goes on after its caller has returned and
// references could dangle.
Routine DetectCountry(std::function<void(std::optional<std::string>)> callback, std::string url) {
  std::optional<std::string> code;
  if (!url.empty()) {
    auto exchange = HttpClient::Get().Send({.url = url});
    co_await Until([&] { return exchange->IsDone(); });
    code = ParseCountryCode(*exchange);
  }
  CallGuarded(callback, code);
}

// The app to whose store page an address leads.
std::optional<std::string> StoreAppId(const std::string& url) {
  static const std::regex FORM("(market://|https?://[^/]+/store/apps/)details\\?id=([\\w.]+)");
  std::smatch match;
  if (!std::regex_match(url, match, FORM)) return std::nullopt;
  return match[2].str();
}

}  // namespace

void ApplicationUtil::CheckInternetConnection(std::function<void(bool)> callback) {
  ThreadUtil::RunOnMainThread([callback = std::move(callback)] {
    // Added before looking for a running check, so that one which is still waiting answers this
    // callback too.
    checkInternetConnectionCallbacks.push_back(callback);
    if (checkInternetConnection.IsRunning()) return;
    checkInternetConnection = ThreadUtil::StartCoroutine(CheckInternet());
  });
}

void ApplicationUtil::DetectCountryCode(std::function<void(std::optional<std::string>)> callback, std::string url) {
  ThreadUtil::StartCoroutine(DetectCountry(std::move(callback), std::move(url)));
}

bool ApplicationUtil::IsAndroidAirplaneModeOn() {
  try {
    return Platform::Get().IsAirplaneModeOn();
  } catch (...) {
    Log::CurrentException();
    return false;
  }
}

int ApplicationUtil::GetAndroidSDKVersion() {
  try {
    return Platform::Get().ApiLevel();
  } catch (...) {
    Log::CurrentException();
    return -1;
  }
}

void ApplicationUtil::OpenURL(const std::string& url) {
  // If the app can't be launched, the address is opened after all.
  if (auto bundleId = StoreAppId(url); bundleId && OpenAndroidApplicationIfInstalled(*bundleId)) {
    Log::Info("AndroidURLOpener OpenURL opened matched bundleId as activity: " + *bundleId);
    return;
  }
  Platform::Get().OpenUrl(url);
}

bool ApplicationUtil::OpenAndroidApplicationIfInstalled(const std::string& bundleId) {
  if (bundleId == BuildSettings::PACKAGE_ID) return false;
  try {
    return Platform::Get().LaunchApp(bundleId);
  } catch (...) {
    Log::CurrentException();
    return false;
  }
}

void ApplicationUtil::RequestStoreReview() {
  std::string url = "market://details?id=" + std::string(BuildSettings::PACKAGE_ID);
  Log::Info("AndroidURLOpener RequestStoreReview " + url);
  OpenURL(url);
}

void ApplicationUtil::SafeQuit() { Platform::Get().MoveToBackground(); }

int MemoryInfo::freeMemoryMB() {
  try {
    // Shifting by 20 bits divides by 1,048,576. It comes before the cast, as the number of bytes
    // may not fit into an int: 3 GiB become 3072.
    return int(Platform::Get().FreeMemoryBytes() >> 20);
  } catch (...) {
    Log::CurrentException();
    return -1;
  }
}

const Culture& CultureInfoUtil::GetCultureInfo(std::string_view language) {
  // Only the first two letters count, so "de-AT" gets de-DE.
  for (const char* tag : {"fr-FR", "de-DE", "it", "es-ES", "en-US"}) {
    if (std::string_view(tag).substr(0, 2) == language.substr(0, 2)) return *Culture::Find(tag);
  }
  static std::set<std::string> unsupported;
  // The set remembers each unsupported language, so it is logged only the first time.
  if (unsupported.emplace(language).second) {
    Log::Info("Unsupported language: " + std::string(language) + " - falling back to en-US");
  }
  return *Culture::Find("en-US");
}

void CultureInfoUtil::ApplyLanguage(std::string_view language) {
  const Culture& before = Culture::Current();
  const Culture& culture = GetCultureInfo(language);
  if (before.tag == culture.tag) return;
  Culture::SetCurrent(culture);
  Log::Info("Applied CultureInfo " + std::string(culture.englishName) + " (was: " + std::string(before.englishName) +
            ")");
}
