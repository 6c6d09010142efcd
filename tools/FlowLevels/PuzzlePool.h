#pragma once

#include <filesystem>
#include <vector>

#include "tools/FlowLevels/PuzzleSearch.h"

// All puzzles that packs are made of, no two of them alike. What is still missing in the folder is searched first,
// which takes some minutes for the whole pool.
std::vector<Puzzle> LoadPuzzlePool(const std::filesystem::path& folder, int threads);
