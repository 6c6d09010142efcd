#pragma once

#include <string_view>

// What differs between builds and between makers: fill in your own before publishing. An empty address switches off
// what would ask it.
namespace BuildSettings {

inline constexpr std::string_view APP_VERSION = "1.0.0";
inline constexpr std::string_view PACKAGE_ID = "com.example.vellumo";

// What players share when they tell others of the app.
inline constexpr std::string_view WEB_PAGE = "https://example.com/vellumo";
// Answers any request with status 200 when the internet can be reached.
inline constexpr std::string_view PING_URL = "";
// Answers with the two letters of the caller's country.
inline constexpr std::string_view COUNTRY_URL = "";
// The start of an app's address in the store of iOS, which ends in the app's number.
inline constexpr std::string_view APP_STORE_PREFIX = "";

// Whether the device has a store that opens addresses such as "market://details?id=com.example.vellumo".
inline constexpr bool HAS_STORE = false;

// What players can read: a text that comes with the app, or the address of a web page.
inline constexpr std::string_view TERMS_PAGE = "app:terms";
inline constexpr std::string_view PRIVACY_PAGE = "app:privacy";

// What the ad network calls the places of the app's ads: between two games, and for a reward.
inline constexpr std::string_view INTERSTITIAL_AD_UNIT = "";
inline constexpr std::string_view REWARDED_AD_UNIT = "";

}  // namespace BuildSettings
