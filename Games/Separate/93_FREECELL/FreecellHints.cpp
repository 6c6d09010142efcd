/*
 * Feeds the toasts that explain the rules. Mistakes reach them as confused events, together with
 * callbacks that make the cards or piles in question glow, and successful moves reach them as
 * correct events. The undo hint works differently: it is regularly given a measure of how little
 * free space the table has.
 */
#include "Games/Separate/93_FREECELL/FreecellHints.h"

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/93_FREECELL/FreecellTexts.h"

namespace Freecell {
namespace {

constexpr float SECONDS_OF_GLOWING_RUN = 7;

// Makes piles or cards glow while the hint is shown.
template <class Things>
ConfusedInput Glowing(const Things& things) {
  // The list is copied into both callbacks, because they may run after the caller's span is gone.
  // The glow is thus removed from the same things that received it.
  auto glow = [things = std::vector(things.begin(), things.end())](bool on) {
    for (const auto& thing : things) {
      if (thing) thing->HighlightBorder(on);
    }
  };
  return {.onChoseToShow = [glow] { glow(true); }, .onHide = [glow] { glow(false); }};
}

}  // namespace

Hints::Hints(LevelControllerExt& level, const Setting& setting)
    : level(level),
      targetPiles(setting.targetPiles.begin(), setting.targetPiles.end()),
      freePiles(setting.freePiles.begin(), setting.freePiles.end()) {
  std::string cells = freePiles.size() > 5
                          ? ""
                          : (freePiles.size() == 4 ? FreecellTexts::FOUR : FreecellTexts::FIVE).GetStringaTradotta();
  std::string note =
      (setting.limitsDragsOnMedium ? FreecellTexts::NOT_ON_EASY : FreecellTexts::ONLY_ON_HARD).GetStringaTradotta();
  onlyAcesToast = level.CreateSmartToast("onlyAces", FreecellTexts::ONLY_ACES, {.seconds = 10, .extendHeight = 40});
  onlyOneCardInFreePileToast =
      level.CreateSmartToast("onlyOneCardInFreePile", FreecellTexts::ONLY_ONE_CARD.Format(cells), {.seconds = 6});
  allFreePilesFullToast = level.CreateSmartToast("allFreeFull", FreecellTexts::ALL_FULL.Format(cells), {.seconds = 5});
  pileTooBigToast = level.CreateSmartToast("pileTooBig", FreecellTexts::TOO_BIG.Format(note),
                                           {.seconds = 10, .extendHeight = 100, .yOffset = -50});
  basicLogicToast = level.CreateSmartToast("basicLogic", FreecellTexts::BASIC_LOGIC,
                                           {.seconds = 10, .extendHeight = 90, .yOffset = -50});
  pileNotInOrderToast = level.CreateSmartToast("pileNotInOrderToast", FreecellTexts::NOT_IN_ORDER,
                                               {.seconds = 10, .extendHeight = 80, .yOffset = -50});
  freeCellLockedToast =
      level.CreateSmartToast("freeCellLockedToast", FreecellTexts::CELL_LOCKED, {.seconds = 10, .extendHeight = 60});
  // There must be at least one free pile here, as back() is undefined for an empty vector.
  freeCellLockedToast->PointAt(&freePiles.back()->Object(), PointDir::UpLeft);
  // The bubble is high enough to leave room for the finger between it and the button.
  undoToast =
      level.CreateSmartToast("undoToast", FreecellTexts::TRY_UNDO, {.seconds = 10, .extendHeight = 50, .yOffset = 70});
  undoToast->PointAt(setting.undoButton.Get(), PointDir::DownRight);
  unlockedFreePileToast =
      level.CreateToast("unlockedFreePileToast", FreecellTexts::UNLOCKED, {.seconds = 3, .extendHeight = 20});
}

void Hints::OnMistake(Mistake mistake) {
  switch (mistake) {
    case Mistake::NotForFoundation:
      return onlyAcesToast->OnConfusedInputEvent(Glowing(targetPiles));
    case Mistake::OneCardPerCell:
      return onlyOneCardInFreePileToast->OnConfusedInputEvent(Glowing(freePiles));
    case Mistake::CellIsLocked:
      return freeCellLockedToast->OnConfusedInputEvent(Glowing(std::span(freePiles).last(1)));
    case Mistake::AllCellsFull:
      return allFreePilesFullToast->OnConfusedInputEvent(Glowing(freePiles));
    case Mistake::DoesNotFollow:
      return basicLogicToast->CallOnConfusedAfter(1);
    case Mistake::TooManyCards:
      // No cards are passed, so this hint is shown without a glow.
      return OnTriedToDragTooManyCards();
  }
}

// Players learn the limit on the number of cards later than the other rules, so it is explained more often.
void Hints::OnTriedToDragTooManyCards(std::span<const Ref<Card>> run) {
  ConfusedInput input = GlowingForAWhile(run);
  input.allowFinalCaseAfterCorrectEvents = true;
  input.limitForSecondCase = 5;
  input.limitForSecondCasePerGame = 3;
  pileTooBigToast->OnConfusedInputEvent(input);
}

void Hints::OnRunOutOfOrder(std::span<const Ref<Card>> run) {
  pileNotInOrderToast->OnConfusedInputEvent(GlowingForAWhile(run));
}

// The cards don't glow for as long as the hint is shown, as they may be moved before that.
ConfusedInput Hints::GlowingForAWhile(std::span<const Ref<Card>> run) const {
  ConfusedInput input = Glowing(run);
  // Both the timer and the end of the hint call this, and the flag shared by all copies lets only
  // the first call act. If the hint closes after 4 seconds, the glow ends then and the timer does
  // nothing at 7. If it stays for 10 seconds, the timer ends the glow at 7 and the later call does
  // nothing. Otherwise the second call could remove a newer glow from the same cards.
  auto hide = [hide = input.onHide, isOver = std::make_shared<bool>(false)] {
    if (!std::exchange(*isOver, true)) hide();
  };
  input.onHide = hide;
  input.onChoseToShow = [show = input.onChoseToShow, hide, level = level] {
    show();
    level->DoAfterDelay(SECONDS_OF_GLOWING_RUN, hide);
  };
  return input;
}

void Hints::OnMove(PileType destination) {
  // A move to any pile counts for these two hints, while the others count only moves to the type
  // of pile that their rule is about.
  undoToast->OnCorrectInputForStuckConsideration();
  allFreePilesFullToast->OnCorrectEvent();
  switch (destination) {
    case PileType::Cascade:
      pileTooBigToast->OnCorrectEvent();
      basicLogicToast->OnCorrectEvent();
      return pileNotInOrderToast->OnCorrectEvent();
    case PileType::FreeCell:
      onlyOneCardInFreePileToast->OnCorrectEvent();
      return freeCellLockedToast->OnCorrectEvent();
    case PileType::Foundation:
      return onlyAcesToast->OnCorrectEvent();
  }
}

void Hints::CheckIfStuck(const Table& table, int numUndos) {
  if (!stuckCheckTimer.Finished()) return;
  stuckCheckTimer.Reset();
  // Stuckness is at most 1, so a single undo brings the value down to -4 or less, even on a table
  // without any space.
  undoToast->OnTickForStuckConsideration(Stuckness(table) - (numUndos == 0 ? 0 : 5));
}

// The result is positive only when there is no space at all, since a single free cell already
// gives 1 - sqrt(1.35), about -0.16, and a single empty cascade about -0.41. The square root makes
// each further space count for less.
float Stuckness(const Table& table) {
  float room = 0;
  for (int i = 0; i < table.FreeCellCount(); ++i) room += table.CanPlaceHere({}, {PileType::FreeCell, i}) ? 1.35f : 0;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) room += table.Cascade(i).IsEmpty() ? 2.f : 0;
  return 1 - std::sqrt(room);
}

}  // namespace Freecell
