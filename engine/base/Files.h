#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Whole files at once.

// Nothing when the file can't be opened; throws when reading it fails.
std::optional<std::string> ReadFile(const std::filesystem::path& path);
// Replaces the file, making its folder first. Throws when that fails.
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

// One Brotli stream. Damaged ones throw.
std::string CompressBrotli(std::string_view bytes);
std::string DecompressBrotli(std::string_view stream);
