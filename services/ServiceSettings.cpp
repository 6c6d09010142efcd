/*
 * Reads the settings of the services from a file named by an environment variable, and blanks the
 * entries that can't be used. Get does this once and keeps the result for the whole run. A file
 * that can't be read or parsed is logged and gives the default settings.
 */
#include "services/ServiceSettings.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/Files.h"
#include "foundation/Log.h"

namespace {

constexpr std::string_view ADS[] = {"on", "fail", "timeout", "close-early", "no-reward"};

}  // namespace

ServiceSettings& ServiceSettings::Get() {
  static ServiceSettings settings = [] {
    const char* file = std::getenv("VELLUMO_SERVICES");
    return file && *file ? Read(file) : ServiceSettings();
  }();
  return settings;
}

ServiceSettings ServiceSettings::Read(const std::filesystem::path& file) {
  try {
    if (auto text = ReadFile(file)) return FromJson<ServiceSettings>(*text).Checked();
    Log::Error("Cannot open the settings of the services: " + file.string());
  } catch (...) {
    Log::CurrentException();
  }
  return {};
}

ServiceSettings ServiceSettings::Checked() const {
  ServiceSettings checked = *this;
  if (!ads.empty() && !std::ranges::count(ADS, ads)) {
    Log::Error("The settings of the services know no ads \"" + ads + "\", so there are none");
    checked.ads.clear();
  }
  // Pointers to members let one loop check and clear all four addresses. Only remoteConfig may
  // also be a file path, recognized by the missing "://".
  for (auto address : {&ServiceSettings::metrics, &ServiceSettings::analytics, &ServiceSettings::crashReports,
                       &ServiceSettings::remoteConfig}) {
    std::string& url = checked.*address;
    bool isFile = address == &ServiceSettings::remoteConfig && url.find("://") == url.npos;
    if (url.empty() || isFile || IsPrivateAddress(url)) continue;
    Log::Error("This service is not used, as its address doesn't begin with https://: " + url);
    url.clear();
  }
  return checked;
}

bool IsPrivateAddress(std::string_view url) {
  if (url.starts_with("https://")) return true;
  // This device itself, for tests and tools.
  for (std::string_view host : {"http://127.0.0.1", "http://localhost", "http://[::1]"}) {
    if (!url.starts_with(host)) continue;
    std::string_view rest = url.substr(host.size());
    // The host must end here, so a longer name that only begins with localhost is refused. An '@'
    // would turn what precedes it into a login, with the real host after it.
    if (rest.empty() || rest[0] == ':' || rest[0] == '/') return rest.find('@') == rest.npos;
  }
  return false;
}
