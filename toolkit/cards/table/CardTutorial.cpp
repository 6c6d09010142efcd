/*
 * Builds tutorial pages on which a hand plays cards by itself. A page starts with a tinted table,
 * then come the piles, the cards and last the hand, because later objects lie on top. Cards are
 * assembled from the parts that CardArt supplies, shrunk to the scale of the tutorial. Drag and
 * Tap don't wait for anything: they schedule movements of the hand and the cards at fixed times in
 * seconds, so the times on a page must leave room for each other.
 */
#include "toolkit/cards/table/CardTutorial.h"

#include "toolkit/cards/table/CardTableTexts.h"
#include "toolkit/look/Look.h"

namespace CardTutorial {
namespace {

constexpr float SCALE = 0.37f;
constexpr float REACH_SECONDS = 0.4f, DRAG_SECONDS = 0.6f;
// The time between the hand's touch and the movement of the card.
constexpr float CARD_DELAY = 0.2f;

void AddPicture(SceneObject& parent, const CardArt::Part& part, Vec2 place = {}) {
  // The offset of the part is scaled here because the local scale set below shrinks the picture
  // but not its own position. The size stays unscaled, or it would be reduced twice.
  Image& image = AddImage(parent, "Part", At(CENTER, place + part.place * SCALE, part.size), part.picture, part.color);
  image.Object().SetLocalScale(SCALE);
}

}  // namespace

SceneObject& AddTablePage(SceneObject& tutorial, const StringaTradotta& text, float seconds, Color gameColor) {
  SceneObject& stage = AddTutorialPage(tutorial, text, seconds);
  AddImage(stage, "Table", Filling(), "kit/round-24", Look::StrongTint(gameColor));
  return stage;
}

void AddPile(SceneObject& stage, const CardArt::Part& background, Vec2 place) { AddPicture(stage, background, place); }

Actor& AddCard(SceneObject& stage, std::optional<CardInfo> card, Vec2 place) {
  SceneObject& object = AddElement(stage, "Card", At(CENTER, place, CardArt::SIZE * SCALE));
  AddPicture(object, CardArt::Shadow());
  AddPicture(object, CardArt::Border());
  // The face or back comes after the shadow and the border, so that it covers them.
  for (const CardArt::Part& part : card ? CardArt::Face(*card) : std::vector{CardArt::Back()}) AddPicture(object, part);
  return Act(object);
}

void Drag(Actor& hand, float at, std::initializer_list<Ref<Actor>> cards, Vec2 from, Vec2 to) {
  // The hand grips a run at the visible strip of its first card.
  Vec2 grip = cards.size() > 1 ? Vec2{0, 44} : Vec2{0, -10};
  // The hand sets out early enough to arrive exactly at `at`, which therefore must be at least
  // 0.4. With 0.9 it leaves at 0.5 and drags until 1.5, while the cards move from 1.1 to 1.7.
  hand.Move(at - REACH_SECONDS, from + grip, REACH_SECONDS).Drag(at, to + grip, DRAG_SECONDS);
  for (const Ref<Actor>& card : cards) {
    card->Move(at + CARD_DELAY, to, DRAG_SECONDS);
    // `to` is a copy, so it can serve as the place of the next card, one step lower. The cards
    // must be listed from the upper one to the lower one.
    to += DOWN;
  }
}

void Tap(Actor& hand, float at, Actor& card, Vec2 from, Vec2 to) {
  hand.Move(at - REACH_SECONDS, from, REACH_SECONDS).Tap(at);
  card.Move(at + CARD_DELAY, to);
}

void AddFoundationsPage(SceneObject& tutorial, Color gameColor) {
  SceneObject& stage = AddTablePage(tutorial, CardTableTexts::FOUNDATIONS, 5, gameColor);
  // Centres four columns around 0: their x is -156, -52, 52 and 156.
  auto placeOf = [](int column, float y) { return Vec2{(float(column) - 1.5f) * COLUMN, y}; };
  constexpr Suit SUITS[] = {Suit::SPADES, Suit::HEARTS, Suit::CLUBS, Suit::DIAMONDS};
  for (int i = 0; i < SUIT_COUNT; ++i) AddPile(stage, CardArt::Foundation(SUITS[i]), placeOf(i, 100));

  // The columns of the ace, two and three of hearts. Column 1 is left to the club, which never
  // moves, and the hearts go to the foundation above it, as HEARTS is at index 1 of SUITS.
  constexpr int COLUMN_OF[] = {2, 0, 3};
  AddCard(stage, CardInfo{12, Suit::CLUBS}, placeOf(1, -70));
  std::vector<Ref<Actor>> hearts;
  for (int column : COLUMN_OF) {
    hearts.emplace_back(AddCard(stage, CardInfo{std::uint8_t(hearts.size() + 1), Suit::HEARTS}, placeOf(column, -70)));
  }
  Actor& hand = AddHand(stage, HAND);
  // The taps come at 0.9, 1.9 and 2.9 seconds, and the last card sets out at 3.1, well within the
  // 5 seconds of the page.
  for (int i = 0; i < 3; ++i) Tap(hand, 0.9f + float(i), *hearts[i], placeOf(COLUMN_OF[i], -70), placeOf(1, 100));
}

void AddColumnsPage(SceneObject& tutorial, Color gameColor) {
  constexpr Vec2 LEFT{-1.3f * COLUMN, 90}, MIDDLE{0, 90}, RIGHT{1.3f * COLUMN, 90};
  SceneObject& stage = AddTablePage(tutorial, CardTableTexts::COLUMNS, 5, gameColor);
  for (Vec2 place : {MIDDLE, RIGHT}) AddPile(stage, CardArt::Column(), place);
  AddCard(stage, CardInfo{10, Suit::DIAMONDS}, LEFT);
  AddCard(stage, CardInfo{9, Suit::SPADES}, LEFT + DOWN);
  // The eight is added before the seven, so that the seven covers it once they form a run.
  Actor& eight = AddCard(stage, CardInfo{8, Suit::HEARTS}, MIDDLE);
  Actor& seven = AddCard(stage, CardInfo{7, Suit::CLUBS}, RIGHT);
  Actor& hand = AddHand(stage, HAND);
  Drag(hand, 0.9f, {seven}, RIGHT, MIDDLE + DOWN);
  // The seven has arrived by 1.7, before the hand leaves for this drag at 2.2. The eight ends two
  // steps below the ten, at y 18, and the seven at -18.
  Drag(hand, 2.6f, {eight, seven}, MIDDLE, LEFT + DOWN * 2);
}

}  // namespace CardTutorial
