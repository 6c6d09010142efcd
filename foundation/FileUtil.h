#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "engine/base/Clock.h"

namespace FileUtil {

// The resource that was made of this file, without the blanks around it; nothing when there is none. For data that
// names other data by its file name. Throws when the name has no extension.
std::optional<std::string> LoadTextFile(const std::string& fileName);

// Of all files in the folder and below it; NEVER when there are none.
UtcTime GetLastWriteTimeUtcOfAnyFile(const std::filesystem::path& folder);

}  // namespace FileUtil
