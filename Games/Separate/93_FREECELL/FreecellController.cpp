/*
 * Runs a deal from its choice or resumption to its booked result. The table inside `deal` holds
 * the truth: a move or an undo changes the table first, and then ShowDeal lays the visible cards
 * out to match and SaveState stores the result. Automatic moves come in passes of a single
 * routine, which starts after dealing, after a resume and after landings, and whose plan keeps the
 * piles that it needs locked for the player. A win is booked as soon as the table is decided,
 * while the celebration waits until all cards are up.
 */
#include "Games/Separate/93_FREECELL/FreecellController.h"

#include <fmt/format.h>

#include "Games/Separate/93_FREECELL/FreecellDeal.h"
#include "Games/Separate/93_FREECELL/FreecellLevelChoice.h"
#include "foundation/ListExtensions.h"
#include "toolkit/cards/Deck.h"
#include "toolkit/cards/PlayedDeals.h"
#include "toolkit/scene/Haptic.h"

namespace Freecell {
namespace {

constexpr const char* MODEL = "freecell";
// The number of the reason for blocking taps while the cards are dealt.
constexpr int DEALING = 2;
constexpr int DRAG_LIMIT_SETTING = 4;
// A game that is abandoned after at most this many moves doesn't count towards a losing run.
constexpr int MOST_MOVES_OF_A_GLANCE = 5;

constexpr float SECONDS_BEFORE_RESUME_POPUP = 0.3f, SECONDS_BEFORE_FIRST_AUTO_MOVE = 0.6f;
// In seconds. Automatic moves follow each other faster and faster.
constexpr float FIRST_PAUSE = 0.4f, PAUSE_STEP = 0.025f, SHORTEST_PAUSE = 0.14f;
constexpr float LONGEST_WAIT_FOR_UNDO = 4;

// Added to the number of the deal in reports.
constexpr int WITHOUT_DRAG_LIMIT = 10'000, FULLY_RANDOM = 100'000;

}  // namespace

// ---- A deal begins ----

void FreecellController::OnFirstFrame() {
  PrefixedLogWithTimer log("FreecellController");
  LevelControllerExt::OnFirstFrame();
  stateLoader.emplace("freecell_" + EnumName(difficultySetting));
  log.CheckElapsedTime("10. loaded state done");
  SetupPiles();
  log.CheckElapsedTime("20. SetupPiles done.");
  InitAbSettings({.variants = {3, 2, 5, 3, 2, 4, 3}, .deprecated = {DRAG_LIMIT_SETTING}});
  bool limitsDragsOnMedium = difficultySetting == Difficulty::Medium && ApplyDragPileSizeLimit();
  hintsOfThisGame.emplace(*this, Hints::Setting{targetPiles, freePiles, undoButton->Object(), limitsDragsOnMedium});
  ActivateRestartButton();
  UpdateUndoButton();
}

void FreecellController::SetupPiles() {
  // With the bonus cell this makes six cells on Easy and five otherwise, without it five and four.
  std::size_t count = 4 + (difficultySetting == Difficulty::Easy) + addOneLockedFreePile;
  for (; freePiles.size() > count; freePiles.pop_back()) freePiles.back()->Object().SetActive(false);
  // Brings the middle between the first and the last remaining cell to x = 0. If they are at -5
  // and 3, the shift is 1 and they end up at -4 and 4.
  Vec2 shift{-(freePiles.front()->Place().x + freePiles.back()->Place().x) / 2, 0};
  for (const Ref<Pile>& pile : freePiles) pile->Object().SetLocalPosition(pile->Place() + shift);
  // Which cell is the last one depends on the difficulty, so the padlock is attached only after
  // the surplus cells are gone.
  bonusLock->Object().SetParent(&freePiles.back()->Object(), Keep::LocalPlace);
  bonusLock->SetLockedRequiringRV(addOneLockedFreePile);
}

void FreecellController::Initialize() {
  LevelControllerExt::Initialize();
  if (!LoadState()) deal = LoadRandomLevel();
  LookUpLoadedLevel();
  Start(InitCardsRoutine());
}

void FreecellController::Restart() {
  if (!deal) return;
  StopRoutines();
  // The routine that worked through this plan has just been stopped. Moves left in it would keep
  // their piles locked in the next deal, as IsLocked looks at them.
  plannedMoves.clear();
  // A finished game has already been booked as a win and must not count as a failure as well.
  if (!gameIsFinished) {
    PlayedDeals played(MODEL);
    // The two counts have different thresholds: a game left after 3 moves lowers the percentage of
    // successes but doesn't lengthen the losing run, while one left after 6 moves does both.
    if (deal->numMoves > MOST_MOVES_OF_A_GLANCE) played.UpdateLevelsSinceSuccess(played.LevelsSinceSuccess() + 1);
    if (GameHasDoneSomething()) UpdateStats(false);
  }
  deal = LoadRandomLevel();
  LookUpLoadedLevel();
  Start(InitCardsRoutine());
}

void FreecellController::LoadLevelsIfNecessary() {
  if (!levels) levels = FreecellLevels::Load();
}

SavedDeal FreecellController::LoadRandomLevel() {
  PrefixedLogWithTimer log("LoadRandomLevel(" + EnumName(difficultySetting) + ") #LOAD");
  PlayedDeals played(MODEL);
  Freecell::Player player{.difficulty = difficultySetting,
                          .solvedDeals = statistics.totalSuccesses,
                          .levelsSinceSuccess = played.LevelsSinceSuccess(),
                          .isFirstTimePlayingEver = played.IsFirstTimePlayingEver(),
                          .recentLevels = played.RecentLevels(),
                          .forceLoadExtraEasy = forceLoadExtraEasy,
                          .forceLoadExtraHard = forceLoadExtraHard};
  for (int i = 0; i < int(player.abSettings.size()); ++i) player.abSettings[i] = TryGetAbSetting(i);
  // The request is cleared as it is read, so the deal after this one is chosen normally again.
  if (std::exchange(forceLoadLevelNToLoad, false)) player.levelNToLoad = levelNToLoad;

  std::optional<LevelChoice> choice;
  try {
    LoadLevelsIfNecessary();
    if (levels) choice = ChooseLevel(*levels, player, Random::Get());
  } catch (const std::exception&) {
    Log::CurrentException();
  }
  int cells = int(freePiles.size());
  // If the levels can't be loaded or none can be chosen, the player still gets a game, from a
  // shuffled deck and without a level number.
  if (!Enforce::True(choice.has_value(), "levels null!?")) return {.table = Table(ShuffledDeck(Random::Get()), cells)};
  if (!played.Remember(choice->level)) {
    Log::Error("Recent levels already contains levelN:" + std::to_string(choice->level) + "!");
  }
  return {.table = Table(DealOfLevel(choice->level), cells),
          .loadedLevel = choice->level,
          .loadedLevelWasFullyRandom = choice->wasFullyRandom};
}

void FreecellController::LookUpLoadedLevel() {
  int level = deal->loadedLevel;
  if (level < 0) return;
  LoadLevelsIfNecessary();
  // The number can come from a saved game, so it is checked against the level file. A failure here
  // only costs the information about the level, and the deal is played all the same.
  if (!levels || !Enforce::InRange(level, 0, levels->Count(), "saved Freecell level")) return;
  try {
    LevelInf loaded = levels->Describe(level);
    loadedLevelDiff = loaded.diff;
    loadedLevelAceExposed = loaded.aceExposed;
    Log::Info("Freecell deal " + loaded.ToString());
  } catch (const std::exception&) {
    Log::CurrentException();
  }
}

// Lays out a new or saved deal.
Routine FreecellController::InitCardsRoutine() {
  // Taps stay blocked until the last line of this routine, so the player can't touch cards that
  // are still being dealt.
  SetCanTapForIndex(DEALING, false);
  gameIsFinished = false;
  // Has to come before SaveState, which writes the timer's value back into the deal and would
  // otherwise replace the saved playing time.
  puzzleTimer.SetMs(deal->playTimeMs);
  // The lock is worked out anew from what was unlocked in this deal, so a bonus cell that was
  // opened stays open after a resume and is locked again in the next deal.
  deal->table.isBonusCellLocked = addOneLockedFreePile && !deal->haveUnlockedExtraFreePile;
  bonusLock->SetLockedRequiringRV(table().isBonusCellLocked);
  // Saving before the cards fly means that quitting during the animation keeps this deal.
  SaveState();

  std::vector<CardInfo> dealt;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    dealt.insert(dealt.end(), table().Cascade(i).begin(), table().Cascade(i).end());
  }
  Vec2 deck = cardTable->PlaceOf(undoButton->Object());
  // The old cards disappear behind the question or the end screen. The new ones are dealt when that has faded.
  cardTable->PrepareDeal({}, deck);
  co_await Until([] { return !isInterrupted(); });
  cardTable->PrepareDeal(dealt, deck);
  ShowDeal();
  co_await cardTable->DealRoutine(int(dealt.size()));
  hints().OnLevelStart();

  // A saved deal may already be decided, with only automatic moves left. Booking it here sets
  // gameIsFinished, so the player isn't asked whether to resume and the remaining cards go up at
  // once.
  BookWinOnceDecided();
  if (GameHasDoneSomething() && !gameIsFinished) {
    co_await Seconds(SECONDS_BEFORE_RESUME_POPUP);
    // No automatic moves are started on this path. They wait for OnResumeYes, so nothing moves
    // behind the question.
    OnDidLoad();
  } else {
    CheckAutoMoves(SECONDS_BEFORE_FIRST_AUTO_MOVE);
  }
  SetCanTapForIndex(DEALING, true);
}

void FreecellController::OnResumeYes() {
  LevelControllerExt::OnResumeYes();
  CheckAutoMoves(SECONDS_BEFORE_FIRST_AUTO_MOVE);
}

// Easy has no limit and Hard always has it. On Medium it applies only if the setting is 1.
bool FreecellController::ApplyDragPileSizeLimit() const {
  if (difficultySetting == Difficulty::Easy) return false;
  return difficultySetting == Difficulty::Hard || TryGetAbSetting(DRAG_LIMIT_SETTING) == 1;
}

bool FreecellController::DraggingTooManyCards(const Table& table, int nCards, std::optional<PileId> destPile) const {
  return ApplyDragPileSizeLimit() && nCards > table.LongestRun(destPile);
}

// ---- What is seen ----

Pile& FreecellController::PileOf(PileId id) const {
  if (id.type == PileType::FreeCell) return *freePiles[id.index];
  return id.type == PileType::Cascade ? *gamePiles[id.index] : *targetPiles[id.index];
}

bool FreecellController::IsLocked(PileId pile) const {
  auto needsIt = [&](const CardMove& move) { return move.source == pile || move.destination == pile; };
  // A pile also counts as locked if a move that is still planned takes from it or puts on it, even
  // though no card there is moving yet. Otherwise the player could change it and make the plan
  // impossible.
  return PileOf(pile).IsLocked() || std::ranges::any_of(plannedMoves, needsIt);
}

// Cascades that would reach the undo button are compressed.
float FreecellController::GetVerticalDistanceForStackSize(int numCards) const {
  float distance = CardTable::VerticalDistance(verticalDistance);
  // Counts one distance per card, although n cards have only n - 1 gaps, and three quarters of a
  // card instead of half of one. The excess is the margin above the button.
  float bottom = gamePiles[0]->Place().y - distance * float(numCards) - 0.75f * cardTable->CardSize().y;
  float overreach = HeightOfUndoButton() - bottom;
  if (overreach <= 0 || numCards < 2) return distance;
  // Shared among the gaps: if 4 cards reach 0.6 too far, each of the 3 gaps shrinks by 0.2. A
  // single card has no gap, and the check above keeps it from dividing by zero.
  float shrink = overreach / float(numCards - 1);
  Log::Info(fmt::format(
      "GetVerticalDistanceForStackSize - Pile is too large - will shrink - overreach:{}, sizeAdj:{}, newYOff:{}!",
      overreach, shrink, distance - shrink));
  return distance - shrink;
}

void FreecellController::ShowDeal() {
  heightOfUndoButton = HeightOfUndoButton();
  for (int suit = 0; suit < SUIT_COUNT; ++suit) cardTable->Stack(*targetPiles[suit], table().Foundation(Suit(suit)));
  for (int i = 0; i < table().FreeCellCount(); ++i) cardTable->Stack(*freePiles[i], table().FreeCell(i));
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    float distance = GetVerticalDistanceForStackSize(table().Cascade(i).Count());
    cardTable->Lay(*gamePiles[i], table().Cascade(i), [&](int k) {
      return CardTable::Spot{{0, -distance * float(k)}};
    });
  }
  UpdateUndoButton();
}

// ---- Moves ----

// Makes a move of the player or an automatic one.
void FreecellController::MoveCards(const CardMove& move) {
  const CardPile& source = table()[move.source];
  // Recorded before the table changes, while the cards are still at the end of their source.
  // Automatic moves come through here too, so each can be undone by itself, but numMoves isn't
  // raised here.
  deal->lastMoves.push_back({{source.end() - move.count, source.end()}, move.source, move.destination});
  deal->table.Apply(move);
  ScoreLanding(move.source.type, move.destination.type);
  hints().OnMove(move.destination.type);
  ShowDeal();
  SaveState();
  PlayMoveSound(move.destination);
}

// With 10 points per card, a card that lands on a foundation or in a free cell adds 10, and one
// that goes from a foundation to a cascade takes 10. A card that goes from a free cell to a
// cascade changes nothing. An undo passes the two piles the other way round.
void FreecellController::ScoreLanding(PileType source, PileType destination) {
  if (destination != PileType::Cascade) {
    AddToScore(reachTargetPile);
  } else if (source == PileType::Foundation) {
    AddToScore(-reachTargetPile);
  }
}

void FreecellController::AddToScore(int value) {
  if (value == 0) return;
  score = std::max(0, score + value);
  GameView::Present().UpdateScoreSingle(score);
}

void FreecellController::PlayMoveSound(PileId pile) {
  // Needs ShowDeal to have run, as the last card of the pile must be the one that was just moved
  // there.
  bool isFar = PileOf(pile).cards.back()->HasFarToGo();
  PlayAudio(isFar ? cardTable->moveCardSound : cardTable->smallMoveCardSound);
  Haptic::LightFeedback();
}

Routine FreecellController::LandRoutine(PileId pile) {
  // The card is remembered at the start, so the routine keeps watching the same one even if others
  // land on top of it.
  const Card& card = *PileOf(pile).cards.back();
  co_await Until([&] { return !card.IsLanding(); });
  if (pile.type == PileType::Foundation) {
    cardTable->PlayMoveToTarget(card.info);
    Haptic::MediumFeedback();
  }
  // A landing can free a pile that an earlier pass had to leave out. While a pass is running this
  // call does nothing, as that pass plans again by itself.
  CheckAutoMoves(0);
}

void FreecellController::CheckAutoMoves(float delayIfFindMoves) {
  if (!autoMoves.IsRunning()) autoMoves = Start(CheckAutoMovesRoutine(delayIfFindMoves));
}

// While automatic moves are being made, the player can continue with the piles that they don't need.
Routine FreecellController::CheckAutoMovesRoutine(float delayIfFindMoves) {
  float waitTime = FIRST_PAUSE;
  for (;;) {
    // The old plan is always used up here, so only piles with busy cards count as locked. Planning
    // is repeated after each batch until nothing more is found.
    plannedMoves = table().PlanAutomaticMoves([&](PileId pile) { return IsLocked(pile); });
    if (plannedMoves.empty()) break;
    // The delay is set to 0 as it is used, so it comes only before the first move of the pass. The
    // planned piles are already locked during it.
    if (delayIfFindMoves > 0) co_await Seconds(std::exchange(delayIfFindMoves, 0));
    while (!plannedMoves.empty()) {
      CardMove move = ListExtensions::RemoveFirst(plannedMoves);
      MoveCards(move);
      Start(LandRoutine(move.destination));
      co_await Seconds(waitTime);
      // The pauses are 0.4, 0.375, 0.35 seconds and so on down to 0.15 for the eleventh, and 0.14
      // from the twelfth on.
      waitTime = std::max(waitTime - PAUSE_STEP, SHORTEST_PAUSE);
    }
  }
  if (!table().IsWon()) co_return;
  cardTable->CelebrateWin();
  Haptic::HeavyFeedback();
  co_await Seconds(winAnimationDelay);
  GameFinishedSingle(GameFinishedState::SINGLE_WIN);
}

void FreecellController::BookWinOnceDecided() {
  // The first condition makes sure that a win is counted once, however often this is called for
  // the same deal.
  if (gameIsFinished || !table().IsDecided()) return;
  // Has to be set before the calls below: UpdateUndoButton switches the button off because of it,
  // and SaveState passes it on.
  gameIsFinished = true;
  SetCanTap(false);
  BookResult(GameFinishedState::SINGLE_WIN);
  UpdateUndoButton();
  PlayedDeals(MODEL).UpdateLevelsSinceSuccess(0);
  UpdateStats(true);
  SaveState();
}

// ---- Undo ----

void FreecellController::OnUndoButtonClick() {
  if (!canTap() || autoMoves.IsRunning() || drag.IsRunning() || deal->lastMoves.empty()) return;
  if (ToastIsShowing() && !hints().IsUndoHint(LastShownToastKey())) return;
  if (unlimitedUndos) return DoUndo();
  UseOrEarn([self = Ref(this)]() -> int& { return self->numUndosRemaining; }, RewardedAdReason::Undo,
            [self = Ref(this)] { self->DoUndo(); });
}

// Waits until all cards are at rest, so that quick taps undo one move after the other. No automatic moves follow, as
// they might redo the move.
Routine FreecellController::DoUndoRoutine() {
  bool isCalm =
      co_await UntilOrAfter(LONGEST_WAIT_FOR_UNDO, [&] { return !cardTable->IsLocked() && !autoMoves.IsRunning(); });
  // Checked again because things may have changed during the wait: the win may have been booked,
  // or an earlier tap may have used the last undo.
  if (gameIsFinished || (!unlimitedUndos && numUndosRemaining == 0)) co_return;
  if (deal->lastMoves.empty()) {
    Log::Warning("lastMoves empty - this can happen if the user spam tapped undo...");
    co_return;
  }
  // A copy, since the entry is removed from the history below but its piles are still needed after
  // that.
  Move last = deal->lastMoves.back();
  if (!isCalm) {
    Log::Warning("sourcePile and/or destPile still locked after waiting 4s for them to be unlocked!? - lastMove:" +
                 last.ToString());
    co_return;
  }
  const CardPile& pile = table()[last.destinationPile];
  int count = int(last.movedCards.size());
  // The moved cards can only be missing from the pile if the saved game was damaged.
  if (count == 0 || count > pile.Count() || !std::equal(pile.end() - count, pile.end(), last.movedCards.begin())) {
    Log::Error("Not ok to undo, as grabbed cards don't match (lastMove:" + last.ToString() +
               ") - will try to return the grabbed cards, and return move to undo history!");
    co_return;
  }
  deal->lastMoves.pop_back();
  // The table gets the move as it was made, with the original source first, and reverses it
  // itself.
  deal->table.Undo({last.sourcePile, last.destinationPile, count});
  ++deal->numUndos;
  // Reached only once the move has been taken back. With unlimited undos the number simply stops
  // at 0.
  numUndosRemaining = std::max(0, numUndosRemaining - 1);
  ScoreLanding(last.destinationPile.type, last.sourcePile.type);
  hints().OnMove(last.sourcePile.type);
  PlayAudio(cardTable->undoSound);
  Haptic::LightFeedback();
  ShowDeal();
  SaveState();
}

void FreecellController::UpdateUndoButton() {
  undoButton->SetInactive(gameIsFinished || !deal || deal->lastMoves.empty());
  unlimitedUndos ? undoButton->HideNumberAndAd() : undoButton->SetNumber(numUndosRemaining);
}

// ---- What outlives the game ----

bool FreecellController::LoadState() {
  auto read = [&](const std::string& text) {
    // The number of cells depends on the difficulty, so SetupPiles must have removed the surplus
    // ones before a saved deal is read.
    deal = SavedDeal::DeserializeState(text, int(freePiles.size()));
    return deal.has_value();
  };
  return stateLoader->LoadState(read, statistics);
}

void FreecellController::SaveState() {
  // The saved deal hasn't been loaded yet.
  if (!deal) return;
  deal->playTimeMs = puzzleTimer.Ms();
  stateLoader->SaveState([this] { return deal->SerializeState(); }, gameIsFinished, statistics);
}

void FreecellController::UpdateStats(bool succeeded) {
  statistics.AddResult(succeeded);
  stateLoader->SaveJustExtraInfo(statistics);
  ReportStatistics(
      {{"Boards solved", statistics.totalSuccesses}, {"Percentage success", statistics.ShownPercentage()}});
}

void FreecellController::FillTrackingInf(TrackingExtraInfo& inf) {
  if (!deal) return;
  // Level numbers must stay below 10,000, so that the two additions can be told apart from them.
  // Level 42 is reported as 10042 without the drag limit, and as 100042 if it was fully random and
  // the limit applied.
  Enforce::InRange(deal->loadedLevel, -1, WITHOUT_DRAG_LIMIT - 1, "deck_id");
  inf.Set("deck_id", deal->loadedLevel + (ApplyDragPileSizeLimit() ? 0 : WITHOUT_DRAG_LIMIT) +
                         (deal->loadedLevelWasFullyRandom ? FULLY_RANDOM : 0));
  inf.Set("num_moves", deal->numMoves);
  inf.Set("num_undos", deal->numUndos);
  inf.Set("play_time_total", puzzleTimer.Seconds());
  inf.Set("num_hints_used", int(deal->haveUnlockedExtraFreePile));
}

}  // namespace Freecell
