/*
 * Carries cards with the finger and decides at the end whether the touch was a tap, a drop or a
 * cancelled one. The constructor records where and when the touch began, Follow moves the cards in
 * each frame, and LetGo compares the end with the start. Both LetGo and the destructor run Open,
 * which sends back the cards that are still held.
 */
#include "toolkit/cards/table/Hand.h"

#include "engine/input/Input.h"

namespace {

// A touch that stays below both limits is a tap. So is a slower one that hardly moves.
constexpr float TAP_SECONDS = 0.2f, TAP_PIXELS = 50;
// Measured on the table, unlike TAP_PIXELS, so it grows with the screen.
constexpr float SLOW_TAP_SECONDS = 0.6f, SLOW_TAP_REACH = CardTable::WIDTH * 40 / 750;

}  // namespace

// `count` must be from 1 to the size of the pile, since the first card taken supplies the place.
// The place has to be initialised before the grab offset, which keeps the card from jumping to the
// finger.
Hand::Hand(CardTable& table, Pile& pile, int count, float spacing)
    : table(table),
      cards(pile.cards.end() - count, pile.cards.end()),
      spacing(spacing),
      place(cards.front()->Place()),
      grabOffset(place - table.Finger()),
      clickTime(Clock::Get().Time()),
      clickPosition(Input::Get().Primary().position),
      clickPlace(table.Finger()) {
  Input::Get().Hold(Input::Get().Primary().finger);
}

bool Hand::Follow() {
  place = table->Finger() + grabOffset;
  for (int i = 0; i < int(cards.size()); ++i) {
    cards[i]->Hold(place - Vec2{0, spacing * float(i)}, CardTable::HELD_ORDER + i);
  }
  return Input::Get().Primary().isHeld;
}

Hand::Release Hand::LetGo() {
  Open();
  const Input& input = Input::Get();
  if (input.TouchesWereCancelled()) return Release::Cancelled;
  double seconds = Clock::Get().Time() - clickTime;
  bool isShort = seconds < TAP_SECONDS && (input.Primary().position - clickPosition).Length() < TAP_PIXELS;
  bool isSlow = seconds < SLOW_TAP_SECONDS && (table->Finger() - clickPlace).Length() < SLOW_TAP_REACH;
  if (!isShort && !isSlow) return Release::Drop;
  table->lastTap.Set(table->Finger());
  return Release::Tap;
}

void Hand::Open() {
  // The game is being closed.
  if (!table || !table->Object().IsActive()) return;
  table->Highlight(nullptr);
  for (const Ref<Card>& card : cards) {
    if (card && card->IsHeld()) card->FlyBack(++table->flightOrder);
  }
}
