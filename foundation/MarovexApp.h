#pragma once

#include <deque>
#include <string>
#include <string_view>

// An app of the same publisher, for opening its page in the store.
struct MarovexApp {
  std::string_view id;
  std::string_view appStoreId;
  std::string_view appStoreBundleId;
  std::string_view playStoreBundleId;

  // Its texts must be valid for the whole run. Throws if its id or its id in the store is already taken.
  static void AddApp(const MarovexApp& app);
  static const std::deque<MarovexApp>& FindAll();
  // Null if there is none.
  static const MarovexApp* Find(std::string_view id);
  static const MarovexApp* FindByAppStoreId(std::string_view appStoreId);
  static const MarovexApp* FindByAppStoreBundleId(std::string_view appStoreBundleId);

  std::string GetPlayStoreURL() const;
  std::string GetAppStoreURL() const;
};
