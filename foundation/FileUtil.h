#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "engine/base/Clock.h"

namespace FileUtil {

// Loads the resource that was made from this file, without white space at both ends; nothing if there is none. For data
// that refers to other data by file name. Throws if the name has no extension.
std::optional<std::string> LoadTextFile(const std::string& fileName);

// The latest time of all files in the folder and its subfolders; NEVER if there are none.
UtcTime GetLastWriteTimeUtcOfAnyFile(const std::filesystem::path& folder);

}  // namespace FileUtil
