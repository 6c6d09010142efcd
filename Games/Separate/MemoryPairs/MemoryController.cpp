#include "Games/Separate/MemoryPairs/MemoryController.h"

#include "BrenvikFramework/PlayAudio.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"
#include "foundation/ForDifficulty.h"
#include "toolkit/scene/Haptic.h"

namespace Memory {
namespace {

// Gives the background time to change to the first player's colour.
constexpr float SECONDS_BEFORE_FIRST_TURN = 1;
constexpr float SECONDS_BETWEEN_BOT_CARDS = 1, SECONDS_AFTER_PAIR = 1;

}  // namespace

void MemoryController::OnFirstFrame() {
  LevelController::OnFirstFrame();
  Start(StartGameRoutine());
}

Routine MemoryController::StartGameRoutine() {
  MemoryBot bot(GetDifficultyInterval());
  co_await DealRoutine();
  co_await Until([&] { return inited; });
  turn = isVsComputer ? Player::RED : GameView::Present().GetNextStartingPlayer();
  GameView::Present().ChangeTurn(turn);
  SetCanTap(false);
  co_await Seconds(SECONDS_BEFORE_FIRST_TURN);

  while (!onTable.empty()) {
    co_await ChooseCardsRoutine(bot);
    Pair pair{chosenCards[0], chosenCards[1]};
    bot.AddAllCards(pair, onTable);
    if (cards[pair[0]]->GetIconName() != cards[pair[1]]->GetIconName()) {
      co_await Seconds(timeLookingFlippedCards);
      PassTurn(pair);
      co_await Seconds(timeToAllowTapAfterYourTurn);
      continue;
    }
    co_await Seconds(timeBetweenFlipAndFly);
    bot.RemoveAll(pair);
    Score(pair);
    co_await Seconds(onTable.empty() ? cards[0]->timeToGoMiddle + cards[0]->timeToLeaveScreen : SECONDS_AFTER_PAIR);
  }
  GameFinished();
}

Routine MemoryController::DealRoutine() {
  // Waits until the camera has the right size.
  co_await NextFrame();
  Random& random = Random::Get();
  const Layout& layout = ForDifficulty(difficultySetting, layouts[0], layouts[1], layouts[2]);
  table->SetLocalScale(layout.distance);
  onTable = DealCards(layout.columns * layout.rows, int(pictures.size()), random);
  float startDistance = cardsStartInMiddle ? 0 : OffScreenDistance();

  for (int id = 0; id < int(onTable.size()); ++id) {
    Vec2 place{float(id % layout.columns) - float(layout.columns - 1) / 2,
               float(layout.rows - 1) / 2 - float(id / layout.columns)};
    // For two people, who sit opposite each other, about half of the cards are upside down.
    float upsideDown = !isVsComputer && random.Below(2) == 0 ? 180 : 0;
    cards[id]->SetPicture(pictures[onTable[id]]);
    // The pictures are first needed when a card is turned over, which should not be delayed.
    pictures[onTable[id]].picture.Prefetch();
    // The angle is computed on a separate line, as compilers differ in the order in which they evaluate arguments.
    float angle = random.Range(-maxCardAngle, maxCardAngle) + upsideDown;
    cards[id]->JoinTable(random.InsideUnitCircle().Normalized() * startDistance, place, angle);
    Utils::PlayAudio(cardFlyAudio, {.randomPitch = 0.06f, .volume = 0.6f});
    co_await Seconds(timeBetweenCards);
  }
}

float MemoryController::OffScreenDistance() const {
  return (Camera::Main()->ViewSize() / 2).Length() / table->LocalScale().x + 2;
}

Routine MemoryController::ChooseCardsRoutine(const MemoryBot& bot) {
  chosenCards.clear();
  if (isVsComputer && turn == Player::BLUE) {
    Pair pair = bot.GetBotCards(onTable, Random::Get());
    co_await LetThePlayerFollow(delayForBotToFlipCards);
    TurnUp(pair[0]);
    co_await Seconds(SECONDS_BETWEEN_BOT_CARDS);
    TurnUp(pair[1]);
  } else {
    SetCanTap(true);
    co_await Until([&] { return chosenCards.size() == 2; });
    SetCanTap(false);
  }
}

void MemoryController::OnFrame() {
  const PrimaryPointer& pointer = Input::Get().Primary();
  if (!canTap() || !pointer.wentDown || chosenCards.size() >= 2) return;
  if (EventSystem::Get().IsOverUI("UI", pointer.position)) return;
  Vec2 place = table->ToLocal(Camera::Main()->PixelToWorld(pointer.position)).XY();
  for (auto [id, picture] : onTable) {
    if (!cards[id]->Contains(place) || !cards[id]->CanBeTurned()) continue;
    Haptic::LightFeedback();
    return TurnUp(id);
  }
}

void MemoryController::TurnUp(int id) {
  hasBegun = true;
  chosenCards.push_back(id);
  cards[id]->Show();
  PlayCardFlipAudio();
}

void MemoryController::PlayCardFlipAudio() const { Utils::PlayAudio(cardFlipAudio, {.randomPitch = 0.03f}); }

// The two cards meet in the centre, facing the player who found them, and then leave on that player's side.
void MemoryController::Score(Pair pair) {
  bool isRed = turn == Player::RED;
  Utils::PlayAudio(scoreAudio, {.pitch = isRed ? 1 : COMPUTER_PITCH});
  Utils::PlayAudio(cardFlyAfterScoreAudio);
  IncreasePlayerScore(turn, 1, {.callVictoryCallbackAutomatically = false});

  bool isFirstLeft = cards[pair[0]]->Place().x < cards[pair[1]]->Place().x;
  for (int id : pair) {
    MemoryCard& card = *cards[id];
    float side = (id == pair[0]) == isFirstLeft ? -1 : 1;
    card.LeaveTable({side * card.scaleAfterMatch / 2, 0}, {0, isRed ? -OffScreenDistance() : OffScreenDistance()},
                    isRed ? 0 : 180);
    onTable.erase(id);
  }
}

void MemoryController::PassTurn(Pair pair) {
  PlayCardFlipAudio();
  for (int id : pair) cards[id]->Hide();
  turn = PlayerMethods::Invert(turn);
  GameView::Present().ChangeTurn(turn);
}

}  // namespace Memory
