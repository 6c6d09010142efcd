#pragma once

#include <filesystem>

// Reads every "games_*.txt" in `mined`, leaves out what is not sound or not new, gives the rest ratings and themes and
// writes the files of the puzzle store into `data`.
void PackPuzzles(const std::filesystem::path& mined, const std::filesystem::path& data);
