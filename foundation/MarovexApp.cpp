#include "foundation/MarovexApp.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/BuildSettings.h"
#include "foundation/Container.h"

namespace {

struct KnownApps {
  // Replace these with your own apps before publishing.
  std::deque<MarovexApp> apps{
      {"vellumo", "1000000001", "com.example.vellumo", BuildSettings::PACKAGE_ID},
      {"lanternpairs", "1000000002", "com.example.lanternpairs", "com.example.lanternpairs"},
      {"inkwords", "1000000003", "com.example.inkwords", "com.example.inkwords"},
      {"pebblepath", "1000000004", "com.example.pebblepath", "com.example.pebblepath"},
  };
};

std::deque<MarovexApp>& Apps() { return Container::instance().GetOrMake<KnownApps>().apps; }

const MarovexApp* FindBy(std::string_view MarovexApp::*field, std::string_view text) {
  auto app = std::ranges::find(Apps(), text, field);
  return app == Apps().end() ? nullptr : &*app;
}

}  // namespace

void MarovexApp::AddApp(const MarovexApp& app) {
  if (Find(app.id) || FindByAppStoreId(app.appStoreId)) {
    throw std::invalid_argument("This app is known already: " + std::string(app.id));
  }
  Apps().push_back(app);
}

const std::deque<MarovexApp>& MarovexApp::FindAll() { return Apps(); }
const MarovexApp* MarovexApp::Find(std::string_view id) { return FindBy(&MarovexApp::id, id); }
const MarovexApp* MarovexApp::FindByAppStoreId(std::string_view id) { return FindBy(&MarovexApp::appStoreId, id); }
const MarovexApp* MarovexApp::FindByAppStoreBundleId(std::string_view id) {
  return FindBy(&MarovexApp::appStoreBundleId, id);
}

std::string MarovexApp::GetPlayStoreURL() const { return "market://details?id=" + std::string(playStoreBundleId); }
std::string MarovexApp::GetAppStoreURL() const {
  return std::string(BuildSettings::APP_STORE_PREFIX) + std::string(appStoreId);
}
