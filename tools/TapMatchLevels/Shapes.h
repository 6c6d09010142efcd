#pragma once

#include <filesystem>
#include <string>
#include <vector>

// A shape, drawn as text.
struct Shape {
  std::string name;
  // From top to bottom, all of the same length; '#' is a tile.
  std::vector<std::string> rows;

  int Width() const { return int(rows[0].size()); }
  int Height() const { return int(rows.size()); }
  int Count() const;
  bool IsSymmetric() const;
  bool IsSmall() const { return name.starts_with("small "); }
};

// Reads the shapes from masks.txt, which explains its format.
std::vector<Shape> ReadShapes(const std::filesystem::path& file);
