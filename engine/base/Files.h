#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Reads and writes whole files at once.

// Returns nothing if the file can't be opened. Throws if reading fails.
std::optional<std::string> ReadFile(const std::filesystem::path& path);
// Replaces the file and creates its folder if necessary. Throws on failure.
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

// A single Brotli stream. Decompressing throws if it is damaged.
std::string CompressBrotli(std::string_view bytes);
std::string DecompressBrotli(std::string_view stream);
