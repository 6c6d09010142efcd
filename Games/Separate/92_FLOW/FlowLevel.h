#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"
#include "toolkit/Grid2D.h"

// A level of the line puzzle together with its solution.
struct FlowLevel {
  // A cell with at least this value belongs to the line of colour `cell - PATH`. A lower one has a dot of colour
  // `cell`.
  static constexpr int PATH = 64;

  static bool IsDot(int cell) { return cell < PATH; }
  static int ColourOf(int cell) { return cell % PATH; }

  Grid2D<int> grid;
  std::uint32_t difficulty = 0;
  int nPieces = 0;  // the number of colours
  std::uint32_t id = 0;
  // How many nodes each of three solvers has searched: `nodes` until it found the solution, `totalNodes` until it knew
  // that there is no other. Each solver prunes more than the one before.
  std::array<std::uint32_t, 3> nodes{}, totalNodes{};
  bool isAlt = false;

  // For reports of a broken level: its numbers, then the solution with a letter for each cell.
  std::string ToString() const;

  // The levels of a difficulty in the order in which they are played. `difficultyCurve` goes from -2 to 3. The higher
  // it is, the sooner the levels get hard. Easy also has two alternative sets, 0 and 1. With `altEasy`, Easy loads the
  // set `altEasyN` instead.
  static std::vector<FlowLevel> LoadLevels(Difficulty diff, int difficultyCurve, bool altEasy = false,
                                           int altEasyN = 0);
  static std::string PackName(Difficulty diff, int difficultyCurve);
  static std::string AltPackName(int altEasyN);
  // The counterpart of LoadLevels, for the program that makes the packs. `path` has no extension.
  static void SaveLevels(const std::filesystem::path& path, const std::vector<FlowLevel>& levels);
};
