#include "Games/Separate/93_FREECELL/Game.h"

#include "Games/Separate/93_FREECELL/FreecellController.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace Freecell {
namespace {

// In world units. Six free cells and four foundations don't fit into one row.
constexpr float CARD_WIDTH = 0.5f, CASCADE_DISTANCE = 0.543f;
constexpr float FREE_CELLS_ROW = -0.33f, FOUNDATIONS_ROW = -1.11f, CASCADES_ROW = -1.97f;
constexpr float VERTICAL_DISTANCE = 0.185f;
// The position of each suit's foundation, from the left, so that the colours alternate.
constexpr std::array FOUNDATION_PLACES{0, 2, 3, 1};

// How close a held card must come to a pile, in world units.
constexpr Vec2 FOUNDATION_REACH{0.36f, 0.42f}, FREE_CELL_REACH{0.42f, 0.5f};
constexpr ColumnReach CASCADE_REACH{.verticalOffset = 0.42f, .horizontalDistance = 0.42f};

constexpr float MOVE_SECONDS = 0.18f, SECONDS_OF_CONFETTI = 0.8f;

// The position of a pile in a centred row.
Vec2 PlaceInRow(int index, int count, float row) {
  return {(float(index) - float(count - 1) / 2) * CASCADE_DISTANCE, row};
}

void AddPiles(CardTable& table, FreecellController& game) {
  for (int i = 0; i < Table::MAX_FREE_CELLS; ++i) {
    Vec2 place = PlaceInRow(i, Table::MAX_FREE_CELLS, FREE_CELLS_ROW);
    game.freePiles.emplace_back(table.AddPile("Free cell", place, CardArt::Cell()));
  }
  for (int suit = 0; suit < SUIT_COUNT; ++suit) {
    Vec2 place = PlaceInRow(FOUNDATION_PLACES[suit], SUIT_COUNT, FOUNDATIONS_ROW);
    game.targetPiles[suit] = table.AddPile("Foundation", place, CardArt::Foundation(Suit(suit)));
  }
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) {
    game.gamePiles[i] = table.AddPile("Cascade", PlaceInRow(i, Table::CASCADE_COUNT, CASCADES_ROW), CardArt::Column());
  }
}

// Positions on the lock are in the units of a card's pictures.
BonusLock& AddBonusLock(SceneObject& cell) {
  SceneObject& object = cell.AddChild("Lock");
  auto& lock = object.Add<BonusLock>();
  lock.lockedContent = object.AddChild("Padlock");
  CardArt::AddPart(*lock.lockedContent, {"art/cards/lock", {0, 40}, {140, 140}});
  CardArt::AddPart(*lock.lockedContent, {"kit/icon-ad", {0, -80}, {90, 90}, Look::INK_SOFT});
  lock.unlockEffect = object.AddChild("Sparkle").Add<Particles>(Effects::Sparkle());
  lock.unlockEffect->Object().SetLocalScale(2.5f);
  lock.unlockEffect->startsByItself = false;
  return lock;
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<FreecellController>();
  game.hintsHoldTheGame = true;
  game.cardTable = CardTable::Build(root, CARD_WIDTH, MOVE_SECONDS);
  AddPiles(*game.cardTable, game);
  game.bonusLock = AddBonusLock(game.freePiles.front()->Object());

  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  game.undoButton = AddPowerButton(area, "Undo", At(BOTTOM, {0, 84}, {92, 92}), "undo");
  game.undoButton->button->callback.onTap.Bind(&game, &FreecellController::OnUndoButtonClick);

  game.verticalDistance = VERTICAL_DISTANCE;
  game.targetPileDistance = FOUNDATION_REACH;
  game.freePileDistance = FREE_CELL_REACH;
  game.columnReach = CASCADE_REACH;
  game.winAnimationDelay = SECONDS_OF_CONFETTI;
  game.unlockSound = FindClip("93_FREECELL/sounds/unlock");
}

}  // namespace Freecell
