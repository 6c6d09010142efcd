#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "engine/base/Clock.h"

namespace FileUtil {

// Loads the resource that was made from this file, without white space at both ends; nothing if there is none. For data
// that refers to other data by file name. Throws if the name has no extension.
std::optional<std::string> LoadTextFile(const std::string& fileName);

// The latest time at which a file in the folder or its subfolders was changed; NEVER if there are no files.
UtcTime GetLastWriteTimeUtcOfAnyFile(const std::filesystem::path& folder);

}  // namespace FileUtil
