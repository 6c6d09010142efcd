#pragma once

#include <span>

namespace Minesweeper::Engine {

// These fill `mines` with different nodes, using the system's secure random generator, so that boards are
// unpredictable. They throw std::out_of_range if the random numbers are used up because too many nodes are taken.
void ScatterMines(std::span<int> mines, int nodeCount);
// Excludes the safe node and its neighbours.
void ScatterMines(std::span<int> mines, int nodeCount, int safeNodeIndex, int columnCount);
void ScatterMines(std::span<int> mines, int nodeCount, std::span<const int> ignore);
// The same, but it reads the random bytes in overlapping windows of eight numbers.
void VectorScatterMines(std::span<int> mines, int nodeCount, std::span<const int> ignore);

// A number from 0 to below `limit`, from the same generator.
int StrongRandomBelow(int limit);

}  // namespace Minesweeper::Engine
