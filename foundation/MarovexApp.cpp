#include "foundation/MarovexApp.h"

#include <algorithm>

#include "foundation/BuildSettings.h"

namespace {

// Replace these with your own apps before publishing.
constexpr MarovexApp APPS[] = {
    {"vellumo", "1000000001", "com.example.vellumo", BuildSettings::PACKAGE_ID},
    {"lanternpairs", "1000000002", "com.example.lanternpairs", "com.example.lanternpairs"},
    {"inkwords", "1000000003", "com.example.inkwords", "com.example.inkwords"},
    {"pebblepath", "1000000004", "com.example.pebblepath", "com.example.pebblepath"},
};

const MarovexApp* FindBy(std::string_view MarovexApp::*field, std::string_view text) {
  auto app = std::ranges::find(APPS, text, field);
  return app == std::end(APPS) ? nullptr : app;
}

}  // namespace

std::span<const MarovexApp> MarovexApp::FindAll() { return APPS; }
const MarovexApp* MarovexApp::Find(std::string_view id) { return FindBy(&MarovexApp::id, id); }
const MarovexApp* MarovexApp::FindByAppStoreId(std::string_view id) { return FindBy(&MarovexApp::appStoreId, id); }
const MarovexApp* MarovexApp::FindByAppStoreBundleId(std::string_view id) {
  return FindBy(&MarovexApp::appStoreBundleId, id);
}

std::string MarovexApp::GetPlayStoreURL() const { return "market://details?id=" + std::string(playStoreBundleId); }
std::string MarovexApp::GetAppStoreURL() const {
  return std::string(BuildSettings::APP_STORE_PREFIX) + std::string(appStoreId);
}
