#pragma once

#include <cstdint>
#include <span>

#include "Games/Separate/Minesweeper/Engine/Board.h"

// Moves without deduction. The game doesn't play them.
namespace Minesweeper::Engine {

namespace NodeStrategies {
// Throws when no node is hidden.
Turn RevealFirstHiddenNode(std::span<const Node> nodes);
// Some node must be hidden.
Turn RevealRandomHiddenNode(std::span<const Node> nodes);
}  // namespace NodeStrategies

// The beginning of a solver that would weigh chances where nothing is certain, with hidden nodes as bits of a word.
namespace ProbabilitySolver {
// Checks that the position has something to weigh, and throws when not. It doesn't choose yet.
Turn ComputeTurn(Matrix<Node> board);
bool IsBitSet(std::uint64_t b, int pos);
// The lowest `bits` set bits of `vector`: the first way to place that many mines.
std::uint64_t GetVectorSolution(std::uint64_t vector, int bits);
}  // namespace ProbabilitySolver

}  // namespace Minesweeper::Engine
