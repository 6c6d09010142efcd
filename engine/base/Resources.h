#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// The files that come with the app, found below one folder by a path without extension, such as "93_FREECELL/levels".
namespace Resources {

// The text or the bytes of a .txt, .json, .bytes or .br file; the last are decompressed. Nothing when there is none.
std::optional<std::string> Load(std::string_view path);
// The same for a data asset: binary records in a Brotli stream, with the extension .asset.
std::optional<std::string> LoadAsset(std::string_view path);

// "data", beside the program or in a folder above it, unless another is set.
std::filesystem::path Folder();
void SetFolder(std::filesystem::path folder);

}  // namespace Resources
