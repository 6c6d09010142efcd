#include "Games/Separate/93_FREECELL/SavedDeal.h"

#include <set>

#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"
#include "foundation/Enforce.h"
#include "foundation/Log.h"

namespace Freecell {
namespace {

// The widths of the fields in bits. They are part of what players have stored.
constexpr int PILE_TYPE = 2, PILE_INDEX = 4, CARD_COUNT = 6, NUMBER = 4, SUIT = 2, HISTORY = 18, COUNTER = 30,
              PLAY_TIME = 60, LEVEL = 18;
constexpr int MAX_HISTORY = 10'000;

void Write(Base64Writer& writer, PileId pile) {
  writer.Add(int(pile.type), PILE_TYPE);
  writer.Add(pile.index, PILE_INDEX);
}

template <class Cards>
void WriteCards(Base64Writer& writer, const Cards& cards) {
  writer.Add(std::distance(cards.begin(), cards.end()), CARD_COUNT);
  for (CardInfo card : cards) {
    writer.Add(card.number, NUMBER);
    writer.Add(int(card.suit), SUIT);
  }
}

PileId ReadPile(Base64Reader& reader) {
  auto type = PileType(reader.ReadInt(PILE_TYPE));
  return {type, reader.ReadInt(PILE_INDEX)};
}

// None when a number is no card's.
std::optional<std::vector<CardInfo>> ReadCards(Base64Reader& reader) {
  std::vector<CardInfo> cards(reader.ReadInt(CARD_COUNT));
  bool areCards = true;
  for (CardInfo& card : cards) {
    card.number = std::uint8_t(reader.ReadInt(NUMBER));
    card.suit = Suit(reader.ReadInt(SUIT));
    areCards &= Enforce::InRange(card.number, 1, KING + 1, "saved Freecell card");
  }
  if (!areCards) return {};
  return cards;
}

bool FillPiles(Base64Reader& reader, Table& table) {
  std::set<int> seen;
  for (PileId pile : table.Piles()) {
    if (ReadPile(reader) != pile) {
      Log::Error("DeserializeCards - Pile mismatch");
      return false;
    }
    auto cards = ReadCards(reader);
    if (!cards) return false;
    for (CardInfo card : *cards) {
      if (!seen.insert(card.GetHashCode()).second) {
        Log::Error("Multiple instances of card " + card.ToString() + " found on load!?");
        return false;
      }
      if (pile.type == PileType::Foundation && !Enforce::True(table.CanPlaceHere(card, pile), "saved foundation")) {
        return false;
      }
      table[pile].Add(card);
    }
  }
  // A table without any card would count as won.
  return Enforce::False(seen.empty(), "saved Freecell table without cards");
}

std::optional<std::vector<Move>> ReadHistory(Base64Reader& reader, const Table& table) {
  int count = reader.ReadInt(HISTORY);
  if (!Enforce::InRange(count, 0, MAX_HISTORY, "saved Freecell history")) return {};
  auto piles = table.Piles();
  auto exists = [&](PileId pile) { return std::ranges::find(piles, pile) != piles.end(); };
  std::vector<Move> moves;
  for (int i = 0; i < count; ++i) {
    auto cards = ReadCards(reader);
    PileId source = ReadPile(reader), destination = ReadPile(reader);
    if (!cards || !exists(source) || !exists(destination) || source == destination) return {};
    moves.push_back({std::move(*cards), source, destination});
  }
  return moves;
}

}  // namespace

std::string SavedDeal::Serialize() const {
  Base64Writer writer;
  for (PileId pile : table.Piles()) {
    Write(writer, pile);
    WriteCards(writer, table[pile]);
  }
  writer.Add(lastMoves.size(), HISTORY);
  for (const Move& move : lastMoves) {
    WriteCards(writer, move.movedCards);
    Write(writer, move.sourcePile);
    Write(writer, move.destinationPile);
  }
  writer.Add(haveUnlockedExtraFreePile);
  writer.Add(numMoves, COUNTER);
  writer.Add(numUndos, COUNTER);
  writer.Add(playTimeMs, PLAY_TIME);
  writer.Add(loadedLevel + 1, LEVEL);
  writer.Add(loadedLevelWasFullyRandom);
  return writer.OutputToString();
}

std::optional<SavedDeal> SavedDeal::Deserialize(const std::string& text, int freeCellCount) {
  Base64Reader reader(text);
  SavedDeal deal{.table = Table(freeCellCount)};
  if (!FillPiles(reader, deal.table)) return {};
  auto history = ReadHistory(reader, deal.table);
  if (!history) return {};
  deal.lastMoves = std::move(*history);
  deal.haveUnlockedExtraFreePile = reader.ReadBool();
  deal.numMoves = reader.ReadInt(COUNTER);
  deal.numUndos = reader.ReadInt(COUNTER);
  deal.playTimeMs = reader.ReadLong(PLAY_TIME);
  deal.loadedLevel = reader.ReadInt(LEVEL) - 1;
  deal.loadedLevelWasFullyRandom = reader.ReadBool();
  return deal;
}

}  // namespace Freecell
