#pragma once

#include <filesystem>

// Reads every "solved*.txt" in `solved`, removes duplicates, adds ratings and themes, and writes the puzzle files of
// the game to `data`.
void PackPuzzles(const std::filesystem::path& solved, const std::filesystem::path& data);
