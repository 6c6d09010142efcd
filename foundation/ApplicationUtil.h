#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/BuildSettings.h"

struct Culture;

// The app's requests to the device and the network. Main thread only, except for CheckInternetConnection.
class ApplicationUtil {
 public:
  // Calls back with whether the internet can be reached. All calls that are waiting share a request, and there are at
  // least 10 seconds between an answer and the next request. Can be called on any thread; the callback runs on the main
  // thread.
  static void CheckInternetConnection(std::function<void(bool)> callback);
  // Returns the address that CheckInternetConnection requests, from the remote configuration. If it is empty, the one
  // in the build settings is used.
  static inline std::function<std::string()> pingUrl;

  // Calls back with the two-letter code of the user's country according to the server at `url`, or with nothing.
  static void DetectCountryCode(std::function<void(std::optional<std::string>)> callback,
                                std::string url = std::string(BuildSettings::COUNTRY_URL));

  static bool IsAndroidAirplaneModeOn();
  // -1 if it is unknown.
  static int GetAndroidSDKVersion();

  // Opens an address outside this app. For the store page of an installed app, that app is opened instead.
  static void OpenURL(const std::string& url);
  // Returns false if it is not installed, and always for this app itself, so that OpenURL opens its page in the store.
  static bool OpenAndroidApplicationIfInstalled(const std::string& bundleId);
  // Opens this app's own page in the store.
  static void RequestStoreReview();
  // Minimises the app, as quitting would lose whatever is in progress.
  static void SafeQuit();
};

struct MemoryInfo {
  // In MiB; -1 if it is unknown.
  static int freeMemoryMB();
};

namespace CultureInfoUtil {

// For a language such as "de" or "de-AT". Only knows French, German, Italian and Spanish; all others get English.
const Culture& GetCultureInfo(std::string_view language);
// From now on, numbers are written as in this language. At the start, the app itself uses the device's country
// (VellumoLoaderView::ApplyLanguage); this is for apps that let the player choose.
void ApplyLanguage(std::string_view language);

}  // namespace CultureInfoUtil
