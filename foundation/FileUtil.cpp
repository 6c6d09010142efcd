#include "foundation/FileUtil.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Resources.h"
#include "engine/base/Text.h"

std::optional<std::string> FileUtil::LoadTextFile(const std::string& fileName) {
  std::size_t dot = fileName.rfind('.');
  if (dot == fileName.npos) throw std::invalid_argument("No extension: " + fileName);
  std::optional<std::string> text = Resources::Load(fileName.substr(0, dot));
  return text ? std::optional(std::string(Trim(*text))) : std::nullopt;
}

UtcTime FileUtil::GetLastWriteTimeUtcOfAnyFile(const std::filesystem::path& folder) {
  UtcTime latest = NEVER;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    auto written = std::chrono::file_clock::to_sys(entry.last_write_time());
    latest = std::max(latest, std::chrono::floor<std::chrono::seconds>(written));
  }
  return latest;
}
