#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// The files that come with the app, found below one folder by a path without extension, such as "93_FREECELL/levels".
namespace Resources {

// Reads a .txt, .json or .bytes file, or decompresses a .br file. Returns nothing if there is no such file.
std::optional<std::string> Load(std::string_view path);
// The same for data assets: binary records in a Brotli stream, with the extension .asset.
std::optional<std::string> LoadAsset(std::string_view path);

// Unless another folder is set, it is "data", next to the program or in a folder above it.
std::filesystem::path Folder();
void SetFolder(std::filesystem::path folder);

}  // namespace Resources
