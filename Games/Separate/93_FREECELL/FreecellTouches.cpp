#include "Games/Separate/93_FREECELL/FreecellController.h"

#include <fmt/format.h>

#include "toolkit/cards/table/Hand.h"

// Touches: which cards a finger can pick up, and where they go when it releases them.

namespace Freecell {
namespace {

// How close a touch must come to the locked bonus cell to open it, relative to the reach of a foundation.
constexpr float BONUS_CELL_REACH = 0.77f;
// A card that is dropped this close to the end of a cascade, in world units, was meant for the cascade.
constexpr float MEANT_FOR_CASCADE = 1.2f;

}  // namespace

void FreecellController::OnFrame() {
  // Another finger may have opened a popup.
  if (!canTap()) return drag.Stop();
  if (heightOfUndoButton != HeightOfUndoButton() && !drag.IsRunning()) ShowDeal();
  if (std::optional<Vec2> touch = cardTable->NewTouch(); touch && !drag.IsRunning()) Touch(*touch);
  hints().CheckIfStuck(table(), deal->numUndos);
}

void FreecellController::Touch(Vec2 place) {
  if (table().isBonusCellLocked && freePiles.back()->IsNear(place, targetPileDistance * BONUS_CELL_REACH)) {
    return ShowRewardedAd([self = Ref(this)] { self->OpenBonusCell(); }, RewardedAdReason::UnlockBonusCell,
                          {.onEarned = [self = Ref(this)] { self->deal->haveUnlockedExtraFreePile = true; }});
  }
  const Card* card = cardTable->TouchedCard(place);
  // While a hint is shown, touches are meant for it. The hint about the bonus cell that was just opened is an
  // exception, as the player wants to use the cell right away.
  if (!card || (ToastIsShowing() && !hints().IsUnlockedHint(LastShownToastKey()))) return;
  for (PileId pile : table().Piles()) {
    if (PileOf(pile).CountFrom(*card) > 0 && !IsLocked(pile)) return Grab(pile, *card);
  }
}

void FreecellController::OpenBonusCell() {
  deal->table.isBonusCellLocked = false;
  bonusLock->Open();
  PlayAudio(unlockSound);
  hints().OnUnlocked();
}

void FreecellController::Grab(PileId source, const Card& card) {
  int count = source.type == PileType::Cascade ? PileOf(source).CountFrom(card) : 1;
  std::span<const Ref<Card>> run = PileOf(source).Top(count);
  bool triesAgain = std::exchange(lastCardThatTriedToGrab, card.info) == card.info;
  if (count > 1 && count > table().RunLength(source.index)) {
    if (triesAgain) hints().OnRunOutOfOrder(run);
  } else if (DraggingTooManyCards(table(), count)) {
    hints().OnTriedToDragTooManyCards(run);
  } else {
    drag = Start(DragRoutine(source, count));
    return;
  }
  PileOf(source).Shake(count);
  PlayMoveSound(source);
}

Routine FreecellController::DragRoutine(PileId source, int count) {
  Hand hand(*cardTable, PileOf(source), count, GetVerticalDistanceForStackSize(table()[source].Count()));
  while (hand.Follow()) {
    std::optional<PileId> over = GetAvailablePile(source, count, hand.Place()).pile;
    cardTable->Highlight(over && over != source ? &PileOf(*over) : nullptr);
    co_await NextFrame();
  }

  Drop drop;
  Hand::Release release = hand.LetGo();
  if (release == Hand::Release::Drop) drop = GetAvailablePile(source, count, hand.Place());
  if (release == Hand::Release::Tap) drop = GetFirstAvailablePosition(source, count);
  if (drop.mistake && drop.pile) {
    Log::Info(
        fmt::format("GetAvailablePile() - Resetting callIfEndDragWithThis (presumably was relating to "
                    "targetPile), as we're rather moving the card ({0}) to the freePile:{1}!",
                    PileOf(source).cards.back()->info.ToString(), drop.pile->ToString()));
  } else if (drop.mistake) {
    hints().OnMistake(*drop.mistake);
  }
  // The pile that the cards were taken from is locked, too, as they are on their way back there.
  if (!drop.pile || IsLocked(*drop.pile)) {
    if (release == Hand::Release::Tap) PileOf(source).Shake(count);
    ScoreLanding(source.type, source.type);
    PlayMoveSound(source);
    co_return;
  }
  ++deal->numMoves;
  MoveCards({source, *drop.pile, count});
  BookWinOnceDecided();
  Start(LandRoutine(*drop.pile));
}

auto FreecellController::GetFirstAvailablePosition(PileId source, int count) const -> Drop {
  DragLimit limit = ApplyDragPileSizeLimit() ? DragLimit::On : DragLimit::Off;
  if (auto pile = table().TapDestination(source, count, limit, [&](PileId id) { return IsLocked(id); })) return {pile};
  auto isEmpty = [](const Ref<Pile>& cell) { return cell->cards.empty(); };
  if (source.type == PileType::FreeCell || std::ranges::any_of(freePiles, isEmpty)) return {};
  return {.mistake = Mistake::AllCellsFull};
}

// The nearest cell comes first.
std::vector<PileId> FreecellController::GetTouchedFreePilesIfAny(Vec2 place) const {
  std::vector<PileId> cells;
  for (int i = 0; i < table().FreeCellCount(); ++i) {
    if (freePiles[i]->IsNear(place, freePileDistance)) cells.push_back({PileType::FreeCell, i});
  }
  std::ranges::stable_sort(cells, {}, [&](PileId cell) { return (PileOf(cell).Place() - place).Length(); });
  return cells;
}

// Foundations come first, then free cells, then cascades. If there are several mistakes, the last one counts.
auto FreecellController::GetAvailablePile(PileId source, int count, Vec2 place) const -> Drop {
  std::span<const Ref<Card>> cards = PileOf(source).Top(count);
  CardInfo card = cards.front()->info;
  Table rest = table();
  for (int i = 0; i < count; ++i) rest[source].RemoveTop();
  std::optional<Mistake> mistake;

  // A card that is dropped on any foundation goes to its own.
  if (GetTouchedTargetPileIfAny(targetPiles, place, targetPileDistance)) {
    PileId own{PileType::Foundation, int(card.suit)};
    if (count == 1 && rest.CanPlaceHere(card, own)) return {own};
    mistake = Mistake::NotForFoundation;
  }

  std::vector<PileId> cells = GetTouchedFreePilesIfAny(place);
  for (PileId cell : cells) {
    if (count == 1 && rest.CanPlaceHere(card, cell)) return {cell, mistake};
  }
  if (!cells.empty()) {
    bool isLocked = rest[cells.front()].IsEmpty() && !rest.CanPlaceHere(card, cells.front());
    mistake = isLocked ? Mistake::CellIsLocked : Mistake::OneCardPerCell;
  }

  Drop drop = GetAvailableCascade(rest, source, cards, place);
  return drop.pile || drop.mistake ? drop : Drop{.mistake = mistake};
}

// `rest` is the table without the held cards.
auto FreecellController::GetAvailableCascade(const Table& rest, PileId source, std::span<const Ref<Card>> cards,
                                             Vec2 place) const -> Drop {
  std::optional<PileId> found;
  std::optional<Mistake> mistake;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    PileId id{PileType::Cascade, i};
    const Pile& cascade = PileOf(id);
    if (!columnReach.Holds(cascade, place)) continue;
    if (!rest.CanPlaceHere(cards.front()->info, id)) {
      bool wasMeant = id != source && (cascade.cards.back()->Place() - place).Length() <= MEANT_FOR_CASCADE;
      if (wasMeant) mistake = Mistake::DoesNotFollow;
    } else if (DraggingTooManyCards(rest, int(cards.size()), id)) {
      mistake = Mistake::TooManyCards;
    } else if (found) {
      return {ColumnReach::IsFirstNearer(PileOf(*found), cascade, place) ? *found : id};
    } else {
      found = id;
    }
  }
  return found ? Drop{found} : Drop{.mistake = mistake};
}

}  // namespace Freecell
