/*
 * Reads shapes from a text file and answers simple questions about them. A blank line ends a
 * shape, and the next line that is not a comment names a new one.
 */
#include "tools/TapMatchLevels/Shapes.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

int Shape::Count() const {
  int count = 0;
  for (const std::string& row : rows) count += int(std::ranges::count(row, '#'));
  return count;
}

bool Shape::IsSymmetric() const {
  return std::ranges::all_of(rows,
                             [](const std::string& row) { return std::equal(row.begin(), row.end(), row.rbegin()); });
}

std::vector<Shape> ReadShapes(const std::filesystem::path& file) {
  std::vector<Shape> shapes;
  std::ifstream stream(file);
  if (!stream) throw std::runtime_error("Can't read " + file.string());
  bool isInShape = false, isHalf = false;
  for (std::string line; std::getline(stream, line);) {
    // This is also true for an empty line, so that case must be checked first.
    bool isRow = line.find_first_not_of("#.") == line.npos;
    if (line.empty()) {
      isInShape = false;
    } else if (isInShape && isRow) {
      // The last column is the middle and is not doubled: "##." becomes "##.##".
      if (isHalf) line.append(line.rbegin() + 1, line.rend());
      shapes.back().rows.push_back(line);
    } else if (!line.starts_with("# ")) {
      isHalf = line.ends_with(" |");
      shapes.push_back({isHalf ? line.substr(0, line.size() - 2) : line, {}});
      isInShape = true;
    }
  }
  return shapes;
}
