/*
 * Assembles the scene of the card game. Build adds the camera, puts a controller on the root and a
 * table below it, and hands the controller its layouts, a pool of cards, the pictures, the timings
 * and the sounds. AddCard makes one card as a small tree of objects and stores the parts in its
 * MemoryCard, so that they need not be looked up later. The sizes and times come from the
 * constants at the top.
 */
#include "Games/Separate/MemoryPairs/Game.h"

#include <fmt/format.h>

#include "Games/Separate/MemoryPairs/MemoryController.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Memory {
namespace {

// In world units. On screens with an aspect above WIDEST_ASPECT, the visible height stays the same.
constexpr float SEEN_WIDTH = 7.5f, WIDEST_ASPECT = 0.58f;
constexpr Vec2 TABLE{0, -0.15f};
// Each layout has an even number of places (12, 20 and 30), so that all cards can be paired. The
// largest must stay last, as Build takes the size of the card pool from it.
constexpr std::array<MemoryController::Layout, 3> LAYOUTS{{{3, 4, 2.25f}, {4, 5, 1.76f}, {5, 6, 1.42f}}};

// Sizes and offsets are relative to the distance between two cards.
constexpr float CARD = 0.89f, PICTURE = 0.68f, SHADOW_SIZE = 1.1f;
// The shadow drops further when a card is lifted, from 0.025 to 0.12 of the card distance, which
// makes the card seem higher above the table.
constexpr Vec2 SHADOW{0, -0.025f}, LIFTED_SHADOW{0, -0.12f};
constexpr float FLIP_SCALE = 1.15f, WON_SCALE = 1.3f;
constexpr float MAX_ANGLE = 3;  // in degrees

// In seconds. A pair leaves only after its second card has been turned over.
constexpr float TRIP = 0.5f, BETWEEN_CARDS = 0.035f;
// BEFORE_PAIR_LEAVES must stay above FLIP, now 0.5 against 0.3, to keep the rule above.
constexpr float FLIP = 0.3f, BEFORE_PAIR_LEAVES = 0.5f, TO_MIDDLE = 0.55f, OFF_SCREEN = 0.35f;
constexpr float LOOK_AT_MISS = 1.8f, AFTER_MISS = 0.3f, BOT_THINKS = 0.45f;

// The fraction of turns in which the computer uses its memory.
constexpr float EASY_ATTENTION = 0.2f, MEDIUM_ATTENTION = 0.85f, HARD_ATTENTION = 0.95f;

// All of these pictures can be told apart at a glance.
constexpr const char* PICTURES[] = {
    "animals/cat",        "animals/chameleon", "animals/cow",       "animals/dog",      "animals/elephant",
    "animals/fox",        "animals/frog",      "animals/giraffe",   "animals/hedgehog", "animals/lion",
    "animals/panda",      "animals/pig",       "animals/rabbit",    "animals/turtle",   "fruit/apple",
    "fruit/banana",       "fruit/blueberry",   "fruit/cherry",      "fruit/coconut",    "fruit/dragon-fruit",
    "fruit/grapes",       "fruit/kiwi",        "fruit/lemon",       "fruit/orange",     "fruit/pear",
    "fruit/pineapple",    "fruit/strawberry",  "fruit/watermelon",  "toys/ball",        "toys/balloon-dog",
    "toys/blocks",        "toys/car",          "toys/dice",         "toys/duck",        "toys/kite",
    "toys/pinwheel",      "toys/plane",        "toys/puzzle-piece", "toys/ring-tower",  "toys/robot",
    "toys/rocking-horse", "toys/spinning-top", "toys/teddy",        "toys/train"};

MemoryCard& AddCard(SceneObject& table) {
  SceneObject& object = table.AddChild("Card");
  auto& card = object.Add<MemoryCard>();
  card.sortingGroup = object.Add<SortingGroup>();
  // The shadow is a child of the card and not of the body, so turning or scaling the body does not
  // affect it.
  card.shadow = AddSprite(object, "Shadow", "art/memory-pairs/shadow", {.size = {SHADOW_SIZE, SHADOW_SIZE}}).Object();
  card.body = object.AddChild("Body");
  card.back = AddSprite(*card.body, "Back", "art/memory-pairs/back", {.size = {CARD, CARD}}).Object();
  card.front = AddSprite(*card.body, "Front", "art/memory-pairs/front", {.size = {CARD, CARD}}).Object();
  card.picture = card.front->AddChild("Picture").Add<Sprite>();
  card.picture->size = {PICTURE, PICTURE};
  // The card starts face down. The picture is a child of the front and disappears with it.
  card.front->SetActive(false);
  object.SetActive(false);

  card.cardTripTime = TRIP;
  card.cardFlipTime = FLIP;
  card.timeToGoMiddle = TO_MIDDLE;
  card.timeToLeaveScreen = OFF_SCREEN;
  card.cardFlipScale = FLIP_SCALE;
  card.scaleAfterMatch = WON_SCALE;
  card.shadowOffset = SHADOW;
  card.shadowOffsetAtFlipLimit = LIFTED_SHADOW;
  return card;
}

}  // namespace

void Build(SceneObject& root) {
  AddGameCamera(root, SEEN_WIDTH, WIDEST_ASPECT);
  auto& game = root.Add<MemoryController>();
  game.table = root.AddChild("Table");
  // The cards are children of the table, so this offset moves the whole grid.
  game.table->SetLocalPosition(TABLE);
  game.layouts = LAYOUTS;
  // Fills the pool for the largest layout, 5 * 6 = 30 cards. A game of 3 * 4 needs only 12 of
  // them.
  for (int i = 0; i < LAYOUTS.back().columns * LAYOUTS.back().rows; ++i) game.cards.emplace_back(AddCard(*game.table));
  for (const char* name : PICTURES) game.pictures.push_back({name, FindPicture(fmt::format("art/pictures/{}", name))});

  game.maxCardAngle = MAX_ANGLE;
  game.timeBetweenCards = BETWEEN_CARDS;
  game.timeLookingFlippedCards = LOOK_AT_MISS;
  game.timeBetweenFlipAndFly = BEFORE_PAIR_LEAVES;
  game.timeToAllowTapAfterYourTurn = AFTER_MISS;
  game.delayForBotToFlipCards = BOT_THINKS;
  // Each range starts at 0, so its upper end equals the fraction of attentive turns: 0.2 is about
  // one turn in five.
  game.difficultyInvervalEasy = {0, EASY_ATTENTION};
  game.difficultyInvervalMedium = {0, MEDIUM_ATTENTION};
  game.difficultyInvervalHard = {0, HARD_ATTENTION};

  game.cardFlyAudio = FindClip("sounds/card-slide");
  game.cardFlipAudio = FindClip("sounds/card-flip");
  game.scoreAudio = FindClip("MemoryPairs/sounds/pair");
  game.cardFlyAfterScoreAudio = FindClip("MemoryPairs/sounds/leave");
}

}  // namespace Memory
