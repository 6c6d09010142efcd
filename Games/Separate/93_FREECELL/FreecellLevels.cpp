#include "Games/Separate/93_FREECELL/FreecellLevels.h"

#include <algorithm>
#include <fstream>
#include <numeric>

#include "Games/Separate/93_FREECELL/FreecellDeal.h"
#include "Games/Separate/93_FREECELL/FreecellTable.h"

namespace Freecell {
namespace {

bool HasOpenAce(int level) {
  auto deal = DealOfLevel(level);
  return std::any_of(deal.end() - Table::CASCADE_COUNT, deal.end(), [](CardInfo card) { return card.number == 1; });
}

}  // namespace

std::string LevelInf::ToString() const {
  return "[idx:" + std::to_string(index) + ", diff:" + std::to_string(diff) +
         ", aceX:" + (aceExposed ? "True" : "False") + "]";
}

std::optional<FreecellLevels> FreecellLevels::Read(std::span<const std::uint8_t> bytes) {
  constexpr std::size_t header = 4;
  if (bytes.size() < header) return {};
  std::uint32_t count = bytes[0] | bytes[1] << 8 | bytes[2] << 16 | std::uint32_t(bytes[3]) << 24;
  if (count > (bytes.size() - header) / 2) return {};

  FreecellLevels result;
  for (std::uint32_t i = 0; i < count; ++i) {
    std::size_t at = header + 2 * i;
    result.levels.push_back(std::uint16_t(bytes[at] | bytes[at + 1] << 8));
  }
  result.aceExposed.assign(bytes.begin() + header + 2 * count, bytes.end());
  return result;
}

FreecellLevels FreecellLevels::FromGrades(std::span<const double> grades) {
  std::vector<int> order(grades.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](int level) { return grades[level]; });

  FreecellLevels result;
  result.levels.resize(grades.size());
  result.aceExposed.resize(std::max<std::size_t>((grades.size() + 7) / 8, 1));
  for (std::size_t rank = 0; rank < order.size(); ++rank) {
    result.levels[order[rank]] = std::uint16_t(rank * 0xffff / std::max<std::size_t>(order.size() - 1, 1));
  }
  for (int level = 0; level < result.Count(); ++level) {
    if (HasOpenAce(level)) result.aceExposed[level / 8] |= std::uint8_t(1 << level % 8);
  }
  return result;
}

bool FreecellLevels::IsAnyAceExposedAtStart(int level) const {
  return aceExposed.at(std::size_t(level) / 8) >> level % 8 & 1;
}

std::vector<LevelInf> FreecellLevels::Ordered() const {
  std::vector<LevelInf> ordered;
  for (int level = 0; level < Count(); ++level) {
    ordered.push_back({level, levels[level], IsAnyAceExposedAtStart(level)});
  }
  std::ranges::stable_sort(ordered, {}, &LevelInf::diff);
  return ordered;
}

std::vector<std::uint8_t> FreecellLevels::Bytes() const {
  std::vector<std::uint8_t> bytes;
  for (int shift = 0; shift < 32; shift += 8) bytes.push_back(std::uint8_t(levels.size() >> shift));
  for (std::uint16_t difficulty : levels) {
    bytes.push_back(std::uint8_t(difficulty));
    bytes.push_back(std::uint8_t(difficulty >> 8));
  }
  bytes.insert(bytes.end(), aceExposed.begin(), aceExposed.end());
  return bytes;
}

void FreecellLevels::Save(const std::filesystem::path& file) const {
  auto bytes = Bytes();
  std::ofstream(file, std::ios::binary)
      .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
}

}  // namespace Freecell
