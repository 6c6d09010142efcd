#pragma once

#include <cstdint>
#include <span>

#include "Games/Separate/Minesweeper/Engine/Board.h"

// Moves without deduction, which the game doesn't use.
namespace Minesweeper::Engine {

namespace NodeStrategies {
// Throws if no node is hidden.
Turn RevealFirstHiddenNode(std::span<const Node> nodes);
// At least one node must be hidden.
Turn RevealRandomHiddenNode(std::span<const Node> nodes);
}  // namespace NodeStrategies

// The beginning of a solver for positions where nothing is certain, which would compare probabilities. Hidden nodes are
// bits of a word.
namespace ProbabilitySolver {
// Throws if no hidden node lies next to an open number, or more than 128 do. It doesn't choose a move yet.
Turn ComputeTurn(Matrix<Node> board);
bool IsBitSet(std::uint64_t b, int pos);
// The lowest `bits` set bits of `vector`, which are the first way to place that many mines.
std::uint64_t GetVectorSolution(std::uint64_t vector, int bits);
}  // namespace ProbabilitySolver

}  // namespace Minesweeper::Engine
