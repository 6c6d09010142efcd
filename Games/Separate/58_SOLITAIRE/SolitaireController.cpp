/*
 * Turns touches into moves of a Game and shows the result. A move is applied to the Game first,
 * and ShowGame then lays the piles out anew from its table, so the screen follows the rules rather
 * than keeping a state of its own. A touch goes from OnFrame to TapStock or OnClick; OnClick
 * starts DragRoutine, which ends in MoveCards and EndOnceWon. InitCards creates the Game in
 * Initialize, and OnFirstFrame manages without it. While the drag handle is running, new touches
 * are ignored.
 */
#include "Games/Separate/58_SOLITAIRE/SolitaireController.h"

#include <fmt/format.h>

#include "Games/Separate/58_SOLITAIRE/SolitaireDeal.h"
#include "Games/Separate/58_SOLITAIRE/SolitaireLevels.h"
#include "Games/Separate/58_SOLITAIRE/SolitaireTexts.h"
#include "foundation/Enforce.h"
#include "toolkit/cards/Deck.h"
#include "toolkit/cards/PlayedDeals.h"
#include "toolkit/cards/table/Hand.h"

namespace Solitaire {
namespace {

constexpr const char* MODEL = "solitaire";
constexpr const char* EARNED_UNDOS = "earnedUndos";
// Games that are left with fewer moves than this don't count as failed.
constexpr int MOVES_OF_A_FAILED_GAME = 14;
constexpr float SECONDS_BETWEEN_LAST_CARDS = 0.1f, SECONDS_AFTER_LAST_CARD = 0.4f;
constexpr float HINT_SECONDS = 5;
constexpr PlayOptions VARIED{.randomPitch = 0.03f};
// The distance from the stock's centre, in card sizes, within which a touch draws cards. It includes touches just
// beside the stock.
constexpr float STOCK_REACH = 0.6f;
constexpr PileId STOCK{PileType::Stock};

CardTable::Spot FaceDown(int) { return {.isRevealed = false}; }

}  // namespace

void SolitaireController::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  GameView& view = GameView::Present();
  view.ShowUIScore(true);
  view.PlaceUIScoreAtBottom();
  view.PlaceUIExitAtBottom();
  view.ShowBannerAd();
  onlyAcesToast = CreateSmartToast("onlyAces", SolitaireTexts::ONLY_ACES, {.seconds = HINT_SECONDS});
  onlyKingsToast = CreateSmartToast("onlyKings", SolitaireTexts::ONLY_KINGS, {.seconds = HINT_SECONDS});
  InitAbSettings({.variants = {12, 3}});
  // The counter starts at 1 for the free undo, so two earned undos make it 3.
  numUndosRemaining += Model(MODEL).GetInt(EARNED_UNDOS);
  UpdateUndoButton();
  // The deck lies on the stock until it is dealt.
  cardTable->PrepareDeal({}, bigPile->Place());
  cardTable->Lay(*bigPile, FullDeck(), FaceDown);
}

void SolitaireController::Initialize() {
  LevelControllerExt::Initialize();
  InitCards();
}

void SolitaireController::InitCards() {
  game.emplace(LoadRandomLevel(), DrawCount(difficultySetting), points);
  std::vector<CardInfo> dealt;
  // Collected column by column, the order in which the deal takes them. With 1 to 7 cards in the
  // seven columns these are 28, and the other 24 stay on the stock.
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
    dealt.insert(dealt.end(), table().Column(i).begin(), table().Column(i).end());
  }
  cardTable->PrepareDeal(dealt, bigPile->Place());
  ShowGame();
  Start(cardTable->DealRoutine(int(dealt.size())));
}

// Falls back to a random shuffle if the levels can't be loaded or none is chosen. Then loadedLevel
// stays -1 and nothing is remembered.
std::vector<CardInfo> SolitaireController::LoadRandomLevel() {
  PrefixedLogWithTimer log("LoadRandomLevel(" + EnumName(difficultySetting) + ")");
  PlayedDeals played(MODEL);
  Solitaire::Player player{.difficulty = difficultySetting,
                           .levelsSinceSuccess = played.LevelsSinceSuccess(),
                           .recentLevels = played.RecentLevels(),
                           .leastRateVariant = TryGetAbSetting(0),
                           .helpVariant = TryGetAbSetting(1)};
  std::optional<SolitaireLevels> levels = SolitaireLevels::Load(difficultySetting);
  std::optional<int> level = levels ? ChooseLevel(*levels, player, Random::Get()) : std::nullopt;
  if (!Enforce::True(level.has_value(), "levels null!?")) return ShuffledDeck(Random::Get());
  loadedLevel = *level;
  loadedLevelSuccessRate = levels->SuccessRate(loadedLevel);
  Log::Info(fmt::format("Klondike deal {}, success rate {}", loadedLevel, loadedLevelSuccessRate));
  // Remembered before it is played, so a deal that the player abandons counts as recent too.
  played.Remember(loadedLevel);
  return ShuffleGreenFelt(loadedLevel);
}

// A won game has already set the count to 0 and must not raise it again. Taps on the stock are
// moves as well, and an undo takes none away, so 14 taps are enough to count as a failure.
void SolitaireController::GameIsAboutToExit() {
  if (!game || table().IsWon() || game->NumMoves() < MOVES_OF_A_FAILED_GAME) return;
  PlayedDeals played(MODEL);
  played.UpdateLevelsSinceSuccess(played.LevelsSinceSuccess() + 1);
}

// ---- What is seen ----

Pile& SolitaireController::PileOf(PileId id) const {
  // The stock's id stands for its drawn cards, the ones that can be played. The face-down pile has
  // no id and is addressed as bigPile.
  if (id.type == PileType::Stock) return *window;
  return id.type == PileType::Tableau ? *gamePiles[id.index] : *targetPiles[id.index];
}

void SolitaireController::ShowGame() {
  // Remembered so that OnFrame notices when the distance has changed since.
  distanceLaidOut = CardTable::VerticalDistance(verticalDistance);
  const CardPile& stock = table().Stock();
  int drawn = table().WindowEnd() + 1;
  std::vector<CardInfo> faceDown(stock.begin() + drawn, stock.end());
  // The next card to be drawn lies on top.
  std::ranges::reverse(faceDown);
  cardTable->Lay(*bigPile, faceDown, FaceDown);
  cardTable->Lay(*window, {stock.begin(), stock.begin() + drawn}, [&](int i) {
    // The top card gets slot 0 and the ones below it move left, until the oldest share the last
    // slot. With 5 drawn cards and a window of 3, the slots from bottom to top are 2, 2, 2, 1, 0.
    int slot = std::min(drawn - 1 - i, Table::WINDOW_SIZE - 1);
    return CardTable::Spot{{-windowDistance * float(slot), 0}};
  });

  for (int suit = 0; suit < SUIT_COUNT; ++suit) cardTable->Stack(*targetPiles[suit], table().Foundation(Suit(suit)));
  for (int column = 0; column < Table::COLUMN_COUNT; ++column) {
    int hidden = table().HiddenCount(column);
    cardTable->Lay(*gamePiles[column], table().Column(column), [&](int i) {
      // Hidden cards lie closer together than open ones. With 2 hidden cards, card 1 lies one
      // hidden distance down, card 2, the first open one, two hidden distances, and card 3 one
      // open distance further.
      float down = CardTable::HiddenDistance(hiddenDistance) * float(std::min(i, hidden)) +
                   CardTable::VerticalDistance(verticalDistance) * float(std::max(i - hidden, 0));
      return CardTable::Spot{{0, -down}, i >= hidden};
    });
  }

  // A won game gets all its points at once, as the app may be closed before the last cards have gone up.
  int score = table().IsWon() ? game->FinalScore() : game->Score();
  if (score != GetScore()) GameView::Present().UpdateScoreSingle(score);
  UpdateUndoButton();
}

// ---- The finger ----

void SolitaireController::OnFrame() {
  // Another finger may have opened a popup.
  if (!canTap()) return drag.Stop();
  // Waits for the end of a drag, so that held cards aren't laid out again under the finger. A drop
  // calls ShowGame anyway.
  if (distanceLaidOut != CardTable::VerticalDistance(verticalDistance) && !drag.IsRunning()) ShowGame();
  std::optional<Vec2> touch = cardTable->NewTouch();
  if (!touch || drag.IsRunning()) return;
  // Checked before the cards, so a touch near the stock never picks one up.
  if (bigPile->IsNear(*touch, cardTable->CardSize() * STOCK_REACH)) return TapStock();
  if (Card* card = cardTable->TouchedCard(*touch)) OnClick(*card);
}

// Cards can be drawn as fast as the player taps. But recycling the stock costs points, so it is only possible after the
// last card has been seen.
void SolitaireController::TapStock() {
  // Read before the game takes its turn, since drawing the last card or recycling changes the
  // answer.
  bool startsOver = table().IsEverythingDrawn();
  // Cards still on their way to the window hold up a recycling but not another draw.
  if (table().Stock().IsEmpty() || bigPile->IsLocked() || (startsOver && window->IsLocked())) return;
  PlayAudio(startsOver ? returnToBigPileSound : cardTable->flipCardSound, VARIED);
  game->TapStock();
  ShowGame();
}

void SolitaireController::OnClick(const Card& card) {
  if (!card.IsRevealed()) return;
  // The card doesn't tell its pile, so every pile is asked how many cards lie from this one to its
  // top. The third of five cards in a column gives 3, which may be lifted together. From the drawn
  // cards and the foundations only the top card can go.
  auto grabFrom = [&](PileId id) {
    int count = PileOf(id).CountFrom(card);
    bool mayGo = count == 1 || (count > 1 && id.type == PileType::Tableau);
    if (mayGo && !PileOf(id).IsLocked()) drag = Start(DragRoutine(id, count));
  };
  grabFrom(STOCK);
  for (int i = 0; i < SUIT_COUNT; ++i) grabFrom({PileType::Foundation, i});
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) grabFrom({PileType::Tableau, i});
}

Routine SolitaireController::DragRoutine(PileId source, int count) {
  // The lowest held card decides where the whole run fits.
  CardInfo card = PileOf(source).Top(count).front()->info;
  Hand hand(*cardTable, PileOf(source), count, CardTable::VerticalDistance(verticalDistance));
  while (hand.Follow()) {
    std::optional<PileId> over = GetAvailablePile(source, card, count, hand.Place()).pile;
    // No highlight appears over the source, as a drop there changes nothing.
    cardTable->Highlight(over && over != source ? &PileOf(*over) : nullptr);
    co_await NextFrame();
  }

  Drop drop;
  Hand::Release release = hand.LetGo();
  // Looked up again for the place of the release. If the cards were neither dropped nor tapped,
  // drop stays empty and they return to their source.
  if (release == Hand::Release::Drop) drop = GetAvailablePile(source, card, count, hand.Place());
  if (release == Hand::Release::Tap) {
    // A tap lets the game choose the destination. It passes over locked piles, so the tap may fail
    // although the rules would allow a move.
    drop.pile = game->GetFirstAvailablePosition(source, card, count, [&](PileId id) { return PileOf(id).IsLocked(); });
    if (!drop.pile) PileOf(source).Shake(count);
  }
  if (drop.hint) drop.hint->OnConfusedInputEvent();
  // Without a destination the source takes its place. The game ignores such a move, but MoveCards
  // still lays the cards back down and plays a sound.
  MoveCards({source, drop.pile.value_or(source), count});
  if (drop.pile) Start(LandRoutine(*drop.pile));
  EndOnceWon();
}

auto SolitaireController::GetAvailablePile(PileId source, CardInfo card, int count, Vec2 place) const -> Drop {
  Drop drop;
  if (count == 1) {
    // A single card may be dropped on any foundation and goes to that of its own suit, so the
    // player needn't aim at the right one.
    PileId own{PileType::Foundation, int(card.suit)};
    if (const Pile* touched = GetTouchedTargetPileIfAny(targetPiles, place, targetPileDistance)) {
      if (own == source || table().CanPlaceHere(card, own)) return {own};
      // If the card's own foundation is empty and refuses it, the card is no ace.
      if (PileOf(own).cards.empty() && touched->cards.empty()) drop.hint = onlyAcesToast.get();
    }
  }
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
    PileId id{PileType::Tableau, i};
    const Pile& column = PileOf(id);
    if (!columnReach.Holds(column, place)) continue;
    // The column from which the cards were taken is a possible destination if the card below them is open or, if there
    // is none, if they start with a king.
    bool fitsOwn = count < int(column.cards.size()) ? column.Top(count + 1).front()->IsRevealed() : card.number == KING;
    if (id == source ? fitsOwn : table().CanPlaceHere(card, id)) {
      // Held cards can reach two columns at once. The first that fits is kept until a second turns
      // up, and then the nearer one wins.
      if (!drop.pile) {
        drop.pile = id;
        continue;
      }
      return {ColumnReach::IsFirstNearer(PileOf(*drop.pile), column, place) ? *drop.pile : id};
    }
    if (column.cards.empty()) drop.hint = onlyKingsToast.get();
  }
  // A hint is dropped when there is a valid destination.
  return drop.pile ? Drop{drop.pile} : drop;
}

// ---- Moves ----

void SolitaireController::MoveCards(const CardMove& move) {
  bool isMove = move.source != move.destination;
  // The toasts must hear of the move before the game makes it: afterwards the destination is no
  // longer empty, and a move of a king to an empty column couldn't be told from others.
  if (isMove && move.destination.type == PileType::Foundation) onlyAcesToast->OnCorrectEvent();
  if (isMove && move.destination.type == PileType::Tableau && !table().TopCard(move.destination)) {
    onlyKingsToast->OnCorrectEvent();
  }
  game->MoveCards(move);
  ShowGame();
  // Asked after ShowGame, when the cards belong to the destination and have a new place to fly to.
  bool isFar = PileOf(move.destination).Top(move.count).front()->HasFarToGo();
  PlayAudio(isFar ? cardTable->moveCardSound : cardTable->smallMoveCardSound, VARIED);
  // After a return to the source, LastMove is still the move before or empty, so isMove has to be
  // tested first.
  if (isMove && game->LastMove()->revealedCard) PlayAudio(cardTable->flipCardSound, VARIED);
}

Routine SolitaireController::LandRoutine(PileId pile) {
  // Holds on to this card, as others may be laid on the pile while it is still flying.
  const Card& card = *PileOf(pile).cards.back();
  co_await Until([&] { return !card.IsLanding(); });
  if (pile.type == PileType::Foundation) cardTable->PlayMoveToTarget(card.info);
}

// Books the win while the last cards are still moving, so leaving during the animation can't lose
// it. ShowGame has set the final score by then.
void SolitaireController::EndOnceWon() {
  if (!table().IsWon()) return;
  SetCanTap(false);
  BookResult(GameFinishedState::SINGLE_WIN);
  PlayedDeals(MODEL).UpdateLevelsSinceSuccess(0);
  Start(EndRoutine());
}

Routine SolitaireController::EndRoutine() {
  co_await Until([&] { return !cardTable->IsLocked(); });
  cardTable->CelebrateWin();
  co_await Seconds(winAnimationDelay);
  // The displayed score stays the same here, since FinalScore counts the cards that are up
  // together with those still to come.
  while (std::optional<CardMove> move = game->NextFinishingMove()) {
    game->MoveCards(*move);
    ShowGame();
    Start(LandRoutine(move->destination));
    co_await Seconds(SECONDS_BETWEEN_LAST_CARDS);
  }
  co_await Seconds(SECONDS_AFTER_LAST_CARD);
  GameFinishedSingle(GameFinishedState::SINGLE_WIN);
}

// ---- Undo ----

void SolitaireController::OnUndoButtonClick() {
  // The table counts as locked while cards fly or are held, so an undo can't interfere with them.
  if (!canTap() || !game->LastMove() || cardTable->IsLocked()) return;
  // A recycled stock is a last move that can't be taken back.
  if (!game->CanUndo()) return Log::Warning("DoUndo() - Can't undo this");
  // The undo may have to wait for an advert, so the counter is passed as a function and read when
  // it is needed.
  UseOrEarn([self = Ref(this)]() -> int& { return self->numUndosRemaining; }, RewardedAdReason::Undo,
            [self = Ref(this)] { self->DoUndo(); });
}

void SolitaireController::DoUndo() {
  game->Undo();
  --numUndosRemaining;
  // The free undo is used first. Both values must change before SaveUndos combines them.
  hasFreeUndo = false;
  SaveUndos();
  PlayAudio(cardTable->undoSound);
  ShowGame();
}

// The free undo is not stored. With 2 earned undos the counter is 3 and 2 are saved; after the
// free one is used it is 2 and still 2 are saved.
void SolitaireController::SaveUndos() { Model(MODEL).SetInt(EARNED_UNDOS, numUndosRemaining - int(hasFreeUndo)); }

void SolitaireController::UpdateUndoButton() {
  // Also called before there is a game, hence the first test.
  undoButton->SetInactive(!game || table().IsWon() || !game->CanUndo());
  undoButton->SetNumber(numUndosRemaining);
}

}  // namespace Solitaire
