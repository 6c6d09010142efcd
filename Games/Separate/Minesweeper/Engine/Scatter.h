#pragma once

#include <span>

namespace Minesweeper::Engine {

// Fill `mines` with different nodes, drawn by the system's strong random generator, so that nobody can foretell a
// board. They throw std::out_of_range when so many nodes are taken that the drawn numbers don't suffice.
void ScatterMines(std::span<int> mines, int nodeCount);
// Keeps the safe node and its neighbours free.
void ScatterMines(std::span<int> mines, int nodeCount, int safeNodeIndex, int columnCount);
void ScatterMines(std::span<int> mines, int nodeCount, std::span<const int> ignore);
// The same, reading the random bytes in overlapping windows of eight numbers.
void VectorScatterMines(std::span<int> mines, int nodeCount, std::span<const int> ignore);

// A number from 0 up to but without `limit`, from the same generator.
int StrongRandomBelow(int limit);

}  // namespace Minesweeper::Engine
