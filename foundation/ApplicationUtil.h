#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/BuildSettings.h"

struct Culture;

// What the app asks of the device and the network. On the main thread, but for CheckInternetConnection.
class ApplicationUtil {
 public:
  // Calls back with whether the internet can be reached. All who wait at the same time share one request, and 10
  // seconds of game time lie between an answer and the next request. From any thread; answers come on the main thread.
  static void CheckInternetConnection(std::function<void(bool)> callback);
  // Gives the address to ask, as soon as the app's remote configuration knows one; empty for the one of the build
  // settings.
  static inline std::function<std::string()> pingUrl;

  // Calls back with the two letters of the user's country, as the server at the address sees it, or with nothing.
  static void DetectCountryCode(std::function<void(std::optional<std::string>)> callback,
                                std::string url = std::string(BuildSettings::COUNTRY_URL));

  static bool IsAndroidAirplaneModeOn();
  // -1 when the system doesn't tell.
  static int GetAndroidSDKVersion();

  // An address of an app in the store opens that app when it is installed, everything else opens outside of this app.
  static void OpenURL(const std::string& url);
  // False when it is not installed, and for this app itself, whose page in the store opens in its place.
  static bool OpenAndroidApplicationIfInstalled(const std::string& bundleId);
  // Opens this app's own page in the store.
  static void RequestStoreReview();
  // Puts the app aside, as quitting would lose what runs.
  static void SafeQuit();
};

struct MemoryInfo {
  // In MiB; -1 when the system doesn't tell.
  static int freeMemoryMB();
};

namespace CultureInfoUtil {

// For a language such as "de" or "de-AT"; English for those that the app doesn't speak.
const Culture& GetCultureInfo(std::string_view language);
// Numbers are written that way from now on. At its start the app itself chooses by the device's country
// (VellumoLoaderView::ApplyLanguage); this is for who lets the player choose.
void ApplyLanguage(std::string_view language);

}  // namespace CultureInfoUtil
