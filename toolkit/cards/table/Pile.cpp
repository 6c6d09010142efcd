/*
 * Answers questions about the cards of a pile and passes visual effects on to them. The table
 * changes the list of cards, so the marking methods remember which card they marked instead of
 * relying on the current top card.
 */
#include "toolkit/cards/table/Pile.h"

#include "toolkit/scene/AnimUtils.h"

namespace {

constexpr BulgeOptions PULSE{
    .delay = 0.4f, .timeMultiplier = 1.7f, .bulgeAmount = 1.03f, .pauseTimeMultiplier = 0.8f, .easeGrowPart = true};

}  // namespace

// In a pile of five, the third card from the bottom gives 3. A card that isn't found gives end
// minus end, which is 0.
int Pile::CountFrom(const Card& card) const { return int(cards.end() - std::find(cards.begin(), cards.end(), &card)); }

bool Pile::IsLocked() const {
  return std::ranges::any_of(cards, [](const Ref<Card>& card) { return card->IsHeld() || card->IsLanding(); });
}

bool Pile::IsNear(Vec2 place, Vec2 reach) const {
  Vec2 way = place - Place();
  return std::abs(way.x) <= reach.x && std::abs(way.y) <= reach.y;
}

// If several piles are within reach, the order of the span decides, not the distance.
const Pile* GetTouchedTargetPileIfAny(std::span<const Ref<Pile>> targetPiles, Vec2 place, Vec2 reach) {
  auto touched = std::ranges::find_if(targetPiles, [&](const Ref<Pile>& pile) { return pile->IsNear(place, reach); });
  return touched == targetPiles.end() ? nullptr : touched->Get();
}

void Pile::Shake(int count) const {
  for (const Ref<Card>& card : Top(count)) card->Shake();
}

void Pile::Highlight(bool on) {
  dropMark->Object().SetActive(on);
  // The previous card is cleared first, as another card may have become the top one since then. An
  // empty pile shows just the drop mark.
  if (highlightedCard) highlightedCard->Highlight(false);
  highlightedCard = on && !cards.empty() ? cards.back() : nullptr;
  if (highlightedCard) highlightedCard->Highlight(true);
}

void Pile::HighlightBorder(bool on) {
  Glow(*aura, on);
  if (on) AnimUtils::Bulge(aura->Object(), PULSE);
  // This card is remembered apart from the one in Highlight, so that a hint and a drag can end
  // independently.
  if (lastHighlightedCard) lastHighlightedCard->HighlightBorder(false);
  lastHighlightedCard = on && !cards.empty() ? cards.back() : nullptr;
  if (lastHighlightedCard) lastHighlightedCard->HighlightBorder(true);
}

void Pile::OnAfterFrame() {
  for (std::size_t i = 0; i < cards.size(); ++i) {
    // Only direct neighbours are compared, which keeps the work proportional to the number of
    // cards.
    bool isUnderNext = i + 1 < cards.size() && cards[i + 1]->Covers(*cards[i]);
    // When cards are turned over together, the lower ones fly on top.
    bool isUnderPrevious = i > 0 && cards[i - 1]->Covers(*cards[i]);
    cards[i]->SetCovered(isUnderNext || isUnderPrevious);
  }
}
