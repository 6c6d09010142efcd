#pragma once

#include <filesystem>
#include <vector>

#include "tools/FlowLevels/PuzzleSearch.h"

// All puzzles from which the packs are made, without duplicates. First, it searches for those that are missing in the
// folder, which takes about a quarter of an hour for the whole pool.
std::vector<Puzzle> LoadPuzzlePool(const std::filesystem::path& folder, int threads);
