#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/BinaryReader.h"
#include "engine/base/Resources.h"
#include "foundation/Enforce.h"
#include "foundation/Log.h"

// What a solitaire ships about its numbered deals: how many there are, one value for each, and then whatever the game
// adds.

// Read by Levels::Read. None when the file is missing or damaged, which is logged.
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

// The first part.
inline std::vector<std::uint16_t> ReadLevelValues(BinaryReader& reader) {
  // A damaged number must not ask for more than the file holds.
  auto count = reader.Read<std::int32_t>();
  if (count < 0 || std::size_t(count) > reader.Remaining() / 2) throw std::out_of_range("Not a file of levels");
  std::vector<std::uint16_t> values;
  for (int i = 0; i < count; ++i) values.push_back(reader.Read<std::uint16_t>());
  return values;
}
