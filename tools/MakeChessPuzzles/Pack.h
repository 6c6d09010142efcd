#pragma once

#include <filesystem>

// Reads every "solved*.txt" in `solved`, leaves out what is there twice, gives the rest ratings and themes and writes
// the files of the puzzle store into `data`.
void PackPuzzles(const std::filesystem::path& solved, const std::filesystem::path& data);
