/*
 * Keeps a difficulty and an ace bit for each deal, and converts them to and from the bytes of the
 * level file. FromGrades computes both from scratch, while Read takes them from the file. The
 * sorted list is derived from them on first use and then kept.
 */
#include "Games/Separate/93_FREECELL/FreecellLevels.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

#include "Games/Separate/93_FREECELL/FreecellDeal.h"
#include "Games/Separate/93_FREECELL/FreecellTable.h"
#include "foundation/TextForm.h"
#include "toolkit/cards/LevelFile.h"

namespace Freecell {
namespace {

bool HasOpenAce(int level) {
  auto deal = DealOfLevel(level);
  return std::any_of(deal.end() - Table::CASCADE_COUNT, deal.end(), [](CardInfo card) { return card.number == 1; });
}

}  // namespace

std::string LevelInf::ToString() const {
  return fmt::format("[idx:{}, diff:{}, aceX:{}]", index, diff, TextForm(aceExposed));
}

std::optional<FreecellLevels> FreecellLevels::Load() { return LoadLevelFile<FreecellLevels>("93_FREECELL/levels"); }

FreecellLevels FreecellLevels::Read(std::string bytes) {
  BinaryReader reader(std::move(bytes));
  FreecellLevels result;
  result.levels = ReadLevelValues(reader);
  // The length is not checked here, so a short section is noticed only when at() throws for a
  // level beyond it.
  result.aceExposed = reader.ReadBytes(reader.Remaining());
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
    // Ranks are spread over the whole range: three deals get 0, 32767 and 65535. The max avoids a
    // division by zero for a single deal.
    result.levels[order[rank]] = std::uint16_t(rank * 0xffff / std::max<std::size_t>(order.size() - 1, 1));
  }
  for (int level = 0; level < result.Count(); ++level) {
    // Deal 10, for example, is bit 2 of byte 1.
    if (HasOpenAce(level)) result.aceExposed[level / 8] |= char(1 << level % 8);
  }
  return result;
}

bool FreecellLevels::IsAnyAceExposedAtStart(int level) const {
  return aceExposed.at(std::size_t(level) / 8) >> level % 8 & 1;
}

const std::vector<LevelInf>& FreecellLevels::LevelsOrdered() const {
  if (!levelsOrdered.empty()) return levelsOrdered;
  // The list is built separately, so if Describe throws, no partial list is kept for the next
  // call.
  std::vector<LevelInf> ordered;
  for (int level = 0; level < Count(); ++level) ordered.push_back(Describe(level));
  std::ranges::stable_sort(ordered, {}, &LevelInf::diff);
  return levelsOrdered = std::move(ordered);
}

std::string FreecellLevels::Bytes() const {
  BinaryWriter writer;
  writer.Write<std::int32_t>(Count());
  for (std::uint16_t difficulty : levels) writer.Write<std::uint16_t>(difficulty);
  // The ace bits must come last, as Read takes all the remaining bytes for them.
  writer.WriteBytes(aceExposed);
  return writer.Bytes();
}

}  // namespace Freecell
