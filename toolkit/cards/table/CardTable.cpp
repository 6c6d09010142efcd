#include "toolkit/cards/table/CardTable.h"

#include "BrenvikFramework/PlayAudio.h"
#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"
#include "toolkit/cards/Deck.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/SceneBuilding.h"

namespace {

// A ratio of width to height. On wider screens, the camera still sees the same height, so that the longest column
// always fits.
constexpr float WIDEST_ASPECT = 0.7f;
constexpr float TALL_SCREEN = 9;
// The cut edge of the bar extends into this space.
constexpr float SPACE_BELOW_BAR = 0.46f;
constexpr Vec2 WIN_EFFECT_PLACE{0, -4};
constexpr float WIN_EFFECT_SCALE = 0.7f;

// In units of the world. A second tap that is closer than this to the first belongs to a double tap. Players who mean
// the next card aim at its middle instead.
constexpr float DOUBLE_TAP_REACH = 0.08f;

constexpr int DEALT_CARDS_PER_SOUND = 4;
// The notes from ace to king, in semitones relative to the clip: a pentatonic scale.
constexpr std::array<float, KING> NOTES{-5, -3, 0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};

bool IsScreenTall() { return 2 * Camera::MainView().halfHeight > TALL_SCREEN; }

}  // namespace

CardTable& CardTable::Build(SceneObject& root, float cardWidth, float moveDuration) {
  AddGameCamera(root, WIDTH, WIDEST_ASPECT);
  SceneObject& object = root.AddChild("Table");
  // Keeps flying cards below the frame's buttons and questions.
  object.Add<SortingGroup>().order = TABLE_ORDER;
  auto& table = object.Add<CardTable>();
  table.cardSize = CardArt::SIZE * (cardWidth / CardArt::SIZE.x);
  std::vector<CardInfo> deck = FullDeck();
  for (int i = 0; i < DECK_SIZE; ++i) {
    table.cardObjects[i] = AddCard(object, deck[i], cardWidth);
    table.cardObjects[i]->moveDuration = moveDuration;
  }

  table.winEffect = AddWaitingEffect(object, "Confetti", Effects::Confetti(), EFFECT_ORDER);
  table.winEffect->Object().SetLocalPosition(WIN_EFFECT_PLACE);
  table.winEffect->Object().SetLocalScale(WIN_EFFECT_SCALE);

  table.moveCardSound = FindClip("sounds/card-slide");
  table.smallMoveCardSound = FindClip("sounds/card-settle");
  table.flipCardSound = FindClip("sounds/card-flip");
  table.undoSound = FindClip("sounds/card-undo");
  table.moveToTargetSound = FindClip("sounds/card-note");
  table.winGameSound = FindClip("sounds/card-win");
  return table;
}

Pile& CardTable::AddPile(std::string name, Vec2 place, const std::optional<CardArt::Part>& background) {
  SceneObject& object = Object().AddChild(std::move(name));
  object.SetLocalPosition(place);
  object.SetLocalScale(cardSize.x / CardArt::SIZE.x * Sprite::UNITS_PER_WORLD_UNIT);
  object.Add<SortingGroup>().order = PILE_ORDER;
  auto& pile = object.Add<Pile>();
  pile.aura = CardArt::AddPart(object, CardArt::Aura());
  CardArt::Part mark = CardArt::Border();
  mark.color = Look::SUN;
  pile.dropMark = CardArt::AddPart(object, mark);
  pile.dropMark->Object().SetActive(false);
  if (background) CardArt::AddPart(object, *background);
  piles.emplace_back(pile);
  return pile;
}

void CardTable::AdjustYOffset(float barY) {
  Vec3 place{0, barY - SPACE_BELOW_BAR};
  if (place != Object().LocalPosition()) Object().SetLocalPosition(place);
}

float CardTable::VerticalDistance(float plain) { return (IsScreenTall() ? 1.1f : 1) * plain + 0.007f; }

float CardTable::HiddenDistance(float plain) { return (IsScreenTall() ? 1.075f : 1) * plain + 0.0025f; }

// ---- Cards ----

bool CardTable::IsLocked() const {
  return std::ranges::any_of(piles, [](const Ref<Pile>& pile) { return pile->IsLocked(); });
}

void CardTable::Lay(Pile& pile, std::span<const CardInfo> cards, const std::function<Spot(int)>& spotOf) {
  std::vector<Ref<Card>> laid;
  int count = int(cards.size()), firstOrder = flightOrder + 1;
  flightOrder += count;
  for (int i = 0; i < count; ++i) {
    Card& card = GetCard(cards[i]);
    Spot spot = spotOf(i);
    Card::Rest rest{pile.Place() + spot.offset, LYING_ORDER + i};
    // Cards that are turned face down together end up in reverse order. While they fly, the card that was on top stays
    // on top.
    bool turnsOver = card.IsRevealed() && !spot.isRevealed;
    card.Turn(spot.isRevealed);
    if (pile.CountFrom(card) > 0) {
      card.ShiftTo(rest);
    } else {
      card.FlyTo(rest, firstOrder + (turnsOver ? count - 1 - i : i));
    }
    laid.emplace_back(card);
  }
  pile.cards = std::move(laid);
}

void CardTable::PrepareDeal(std::span<const CardInfo> dealt, Vec2 from) {
  for (const Ref<Pile>& pile : piles) pile->cards.clear();
  for (const Ref<Card>& card : cardObjects) card->Enter(from, 0);
  for (std::size_t i = 0; i < dealt.size(); ++i) GetCard(dealt[i]).Enter(from, float(i) * Card::SECONDS_BETWEEN_DEALT);
}

Routine CardTable::DealRoutine(int cardCount) {
  for (int i = 0; i < cardCount; i += DEALT_CARDS_PER_SOUND) {
    Utils::PlayAudio(moveCardSound, {.randomPitch = 0.06f, .volume = 0.7f});
    co_await Seconds(DEALT_CARDS_PER_SOUND * Card::SECONDS_BETWEEN_DEALT);
  }
  co_await Until([&] { return !IsLocked(); });
}

// ---- Touches ----

Vec2 CardTable::Finger() const {
  return Object().ToLocal(Camera::Main()->PixelToWorld(Input::Get().Primary().position)).XY();
}

std::optional<Vec2> CardTable::NewTouch() const {
  const PrimaryPointer& pointer = Input::Get().Primary();
  if (!pointer.wentDown || EventSystem::Get().IsOverUI("UI", pointer.position)) return {};
  return Finger();
}

Card* CardTable::TouchedCard(Vec2 place) const {
  if (lastTap.IsDoubledAt(place, DOUBLE_TAP_REACH)) return nullptr;

  Card* found = nullptr;
  for (const Ref<Pile>& pile : piles) {
    for (const Ref<Card>& card : pile->cards) {
      bool isHit = Rect::Around(card->Place(), cardSize).Contains(place);
      if (isHit && (!found || card->Order() > found->Order())) found = card.Get();
    }
  }
  return found;
}

void CardTable::Highlight(Pile* pile) {
  if (highlightedPile == pile) return;
  if (highlightedPile) highlightedPile->Highlight(false);
  highlightedPile = pile;
  if (pile) pile->Highlight(true);
}

// ---- Sounds and the win ----

void CardTable::PlayMoveToTarget(CardInfo card) const {
  Utils::PlayAudio(moveToTargetSound, {.pitch = std::exp2(NOTES[card.number - 1] / 12)});
}

void CardTable::CelebrateWin() {
  winEffect->Play();
  Utils::PlayAudio(winGameSound);
}
