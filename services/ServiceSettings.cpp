#include "services/ServiceSettings.h"

#include <cstdlib>

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "foundation/Log.h"

ServiceSettings& ServiceSettings::Get() {
  static ServiceSettings settings = [] {
    const char* file = std::getenv("VELLUMO_SERVICES");
    return file && *file ? Read(file) : ServiceSettings();
  }();
  return settings;
}

ServiceSettings ServiceSettings::Read(const std::filesystem::path& file) {
  try {
    if (auto text = ReadFile(file)) return FromJson<ServiceSettings>(*text);
    Log::Error("Cannot open the settings of the services: " + file.string());
  } catch (...) {
    Log::CurrentException();
  }
  return {};
}

bool IsPrivateAddress(std::string_view url) {
  if (url.starts_with("https://")) return true;
  // This device itself, for tests and tools.
  for (std::string_view host : {"http://127.0.0.1", "http://localhost", "http://[::1]"}) {
    if (!url.starts_with(host)) continue;
    std::string_view rest = url.substr(host.size());
    if (rest.empty() || rest[0] == ':' || rest[0] == '/') return rest.find('@') == rest.npos;
  }
  return false;
}
