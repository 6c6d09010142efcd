#pragma once

#include <string_view>

// Settings that differ between builds and publishers. Fill in your own before publishing. With an empty address, the
// corresponding feature is off.
namespace BuildSettings {

inline constexpr std::string_view APP_VERSION = "1.0.0";
inline constexpr std::string_view PACKAGE_ID = "com.example.vellumo";

// The page that players share when they recommend the app.
inline constexpr std::string_view WEB_PAGE = "https://example.com/vellumo";
// Must answer any request with status 200. Used to check whether the internet can be reached.
inline constexpr std::string_view PING_URL = "";
// Must answer with the two-letter code of the caller's country.
inline constexpr std::string_view COUNTRY_URL = "";
// The address of an app in the iOS store, without the app's number at the end.
inline constexpr std::string_view APP_STORE_PREFIX = "";

// Whether the device has a store that opens addresses such as "market://details?id=com.example.vellumo".
inline constexpr bool HAS_STORE = false;

// Either a text that comes with the app, or the address of a web page.
inline constexpr std::string_view TERMS_PAGE = "app:terms";
inline constexpr std::string_view PRIVACY_PAGE = "app:privacy";

// The ad network's names for the app's ads: between two games, and for a reward.
inline constexpr std::string_view INTERSTITIAL_AD_UNIT = "";
inline constexpr std::string_view REWARDED_AD_UNIT = "";

}  // namespace BuildSettings
