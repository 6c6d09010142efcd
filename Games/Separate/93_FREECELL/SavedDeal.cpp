/*
 * Turns a deal into a compact Base64 text and back. The text holds the piles in the order of
 * Table::Piles, then the undo history, then the counters and flags, with no names or separators
 * between them. Reading must therefore follow the order and widths of writing exactly. Piles are
 * restored before the history, because the history is checked against the piles that the table
 * has. Invalid content leads to an empty result, and the half-filled deal is dropped.
 */
#include "Games/Separate/93_FREECELL/SavedDeal.h"

#include <fmt/format.h>

#include <set>

#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"
#include "foundation/Enforce.h"
#include "foundation/Log.h"
#include "foundation/TextForm.h"

namespace Freecell {
namespace {

// The widths of the fields in bits. They must not change, as players have saved games in this form.
constexpr int PILE_TYPE = 2, PILE_INDEX = 4, CARD_COUNT = 6, NUMBER = 4, SUIT = 2, HISTORY = 18, COUNTER = 30,
              PLAY_TIME = 60, LEVEL = 18;
// This bound is exclusive when reading, so a saved history has at most 9,999 moves.
constexpr int MAX_HISTORY = 10'000;

void SerializePileIndex(Base64Writer& writer, PileId pile) {
  writer.Add(int(pile.type), PILE_TYPE);
  writer.Add(pile.index, PILE_INDEX);
}

// Serves both the piles of the table and the cards of a move. The count goes first, as the reader
// has no other sign of where the cards end; its six bits reach 63, enough for a pack of 52.
template <class Cards>
void SerializeCards(Base64Writer& writer, const Cards& cards) {
  writer.Add(std::distance(cards.begin(), cards.end()), CARD_COUNT);
  for (CardInfo card : cards) {
    writer.Add(card.number, NUMBER);
    writer.Add(int(card.suit), SUIT);
  }
}

PileId DeserializePileIndex(Base64Reader& reader) {
  auto type = PileType(reader.ReadInt(PILE_TYPE));
  return {type, reader.ReadInt(PILE_INDEX)};
}

// Returns nothing if one of the cards is invalid.
std::optional<std::vector<CardInfo>> DeserializeCards(Base64Reader& reader) {
  std::vector<CardInfo> cards(reader.ReadInt(CARD_COUNT));
  bool areCards = true;
  for (CardInfo& card : cards) {
    card.number = std::uint8_t(reader.ReadInt(NUMBER));
    card.suit = Suit(reader.ReadInt(SUIT));
    // Four bits can hold 0 to 15, so numbers outside 1 to 13 have to be refused here. The loop
    // still reads the remaining cards, which keeps the reader in step with the text.
    areCards &= Enforce::InRange(card.number, 1, KING + 1, "saved Freecell card");
  }
  if (!areCards) return {};
  return cards;
}

bool HaveDuplicateCards(const Table& table) {
  std::set<int> seen;
  for (PileId pile : table.Piles()) {
    for (CardInfo card : table[pile]) {
      // The insertion fails if the card was seen on any earlier pile, so duplicates are found
      // across the whole table.
      if (seen.insert(card.GetHashCode()).second) continue;
      Log::Error("Multiple instances of card " + card.ToString() + " found on load!?");
      return true;
    }
  }
  return false;
}

bool FillPiles(Base64Reader& reader, Table& table) {
  for (PileId pile : table.Piles()) {
    // The stored id is redundant, but it reveals a text that was written for another set of piles
    // before its cards end up in the wrong place.
    if (DeserializePileIndex(reader) != pile) {
      Log::Error("DeserializeCards - Pile mismatch");
      return false;
    }
    auto cards = DeserializeCards(reader);
    if (!cards) return false;
    for (CardInfo card : *cards) {
      // Cards are checked while the pile grows, so a foundation must be stored as ace, two, three
      // and so on. Cascades and cells take what was saved, since a dealt cascade follows no order.
      if (pile.type == PileType::Foundation && !Enforce::True(table.CanPlaceHere(card, pile), "saved foundation")) {
        return false;
      }
      table[pile].Add(card);
    }
  }
  auto hasCards = [&](PileId pile) { return !table[pile].IsEmpty(); };
  // A table without any card would count as won.
  return !HaveDuplicateCards(table) &&
         Enforce::True(std::ranges::any_of(table.Piles(), hasCards), "saved Freecell table without cards");
}

std::optional<std::vector<Move>> ReadHistory(Base64Reader& reader, const Table& table) {
  int count = reader.ReadInt(HISTORY);
  if (!Enforce::InRange(count, 0, MAX_HISTORY, "saved Freecell history")) return {};
  auto piles = table.Piles();
  auto exists = [&](PileId pile) { return std::ranges::find(piles, pile) != piles.end(); };
  std::vector<Move> moves;
  for (int i = 0; i < count; ++i) {
    auto cards = DeserializeCards(reader);
    PileId source = DeserializePileIndex(reader), destination = DeserializePileIndex(reader);
    // Undo needs two different piles that exist in this table. Whether the cards really lie on the
    // destination is not checked.
    if (!cards || !exists(source) || !exists(destination) || source == destination) return {};
    moves.push_back({std::move(*cards), source, destination});
  }
  return moves;
}

}  // namespace

std::string Move::ToString() const {
  return fmt::format("movedCards:{}, sourcePile:{}, destPile:{}", ListForm(movedCards), sourcePile.ToString(),
                     destinationPile.ToString());
}

std::string SavedDeal::SerializeState() const {
  Base64Writer writer;
  for (PileId pile : table.Piles()) {
    SerializePileIndex(writer, pile);
    SerializeCards(writer, table[pile]);
  }
  // The number of saved moves is limited. If there are more, the oldest ones are dropped.
  auto moves = std::span(lastMoves).last(std::min<std::size_t>(lastMoves.size(), MAX_HISTORY - 1));
  // The newest moves are at the end, so 10,005 moves lose their first six. The count written is
  // that of the kept moves, which ReadHistory relies on.
  writer.Add(moves.size(), HISTORY);
  for (const Move& move : moves) {
    SerializeCards(writer, move.movedCards);
    SerializePileIndex(writer, move.sourcePile);
    SerializePileIndex(writer, move.destinationPile);
  }
  writer.Add(haveUnlockedExtraFreePile);
  writer.Add(numMoves, COUNTER);
  writer.Add(numUndos, COUNTER);
  writer.Add(playTimeMs, PLAY_TIME);
  // Adding one turns the -1 of a deal without a number into 0, as the field has no room for a
  // sign; reading subtracts it again.
  writer.Add(loadedLevel + 1, LEVEL);
  writer.Add(loadedLevelWasFullyRandom);
  return writer.OutputToString();
}

std::optional<SavedDeal> SavedDeal::DeserializeState(const std::string& text, int freeCellCount) {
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
