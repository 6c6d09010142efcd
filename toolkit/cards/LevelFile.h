#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/BinaryReader.h"
#include "engine/base/Resources.h"
#include "foundation/Enforce.h"
#include "foundation/Log.h"

// The file about a solitaire's numbered deals. It contains their count, one value for each deal, and then the data that
// the game adds.

// Loads the file with Levels::Read. If it is missing or damaged, logs this and returns nullopt.
template <class Levels>
std::optional<Levels> LoadLevelFile(const std::string& name) {
  try {
    std::optional<std::string> bytes = Resources::Load(name);
    if (Enforce::NotNull(bytes, name)) return Levels::Read(std::move(*bytes));
  } catch (const std::exception&) {
    Log::CurrentException();
  }
  return {};
}

// Reads the count and the values.
inline std::vector<std::uint16_t> ReadLevelValues(BinaryReader& reader) {
  // A damaged count must not lead to reading more than the file contains.
  auto count = reader.Read<std::int32_t>();
  if (count < 0 || std::size_t(count) > reader.Remaining() / 2) throw std::out_of_range("Not a file of levels");
  std::vector<std::uint16_t> values;
  for (int i = 0; i < count; ++i) values.push_back(reader.Read<std::uint16_t>());
  return values;
}
