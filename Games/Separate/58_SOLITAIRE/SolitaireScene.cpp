#include "Games/Separate/58_SOLITAIRE/Game.h"

#include "Games/Separate/58_SOLITAIRE/SolitaireController.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace Solitaire {
namespace {

// In world units. The longest possible column, with six hidden and thirteen open cards, fits on a tablet.
constexpr float CARD_WIDTH = 0.56f, COLUMN_DISTANCE = 0.618f;
constexpr float TOP_ROW = -0.39f, COLUMNS_ROW = -1.36f;
constexpr float VERTICAL_DISTANCE = 0.21f, HIDDEN_DISTANCE = 0.09f, WINDOW_DISTANCE = 0.235f;
// The position of each suit's foundation, in columns from the left, so that the colours alternate.
constexpr std::array<float, SUIT_COUNT> FOUNDATION_COLUMNS{1, 3, 2, 0};
constexpr float WINDOW_COLUMN = 4.87f, STOCK_COLUMN = 6;

// How close a held card must come to a pile, in world units.
constexpr Vec2 FOUNDATION_REACH{0.42f, 0.5f};
constexpr ColumnReach COLUMN_REACH{.verticalOffset = 0.45f, .horizontalDistance = 0.48f};

constexpr float MOVE_SECONDS = 0.18f, SECONDS_OF_CONFETTI = 0.6f;
constexpr Points POINTS{.reachGamePile = 5, .reachTargetPile = 10, .revealCard = 0, .resetBigPile = {-20, -15, -10}};

Vec2 PlaceOf(float column, float row) { return {(column - 3) * COLUMN_DISTANCE, row}; }

void AddPiles(CardTable& table, SolitaireController& game) {
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
    game.gamePiles[i] = table.AddPile("Column", PlaceOf(float(i), COLUMNS_ROW), CardArt::Column());
  }
  for (int suit = 0; suit < SUIT_COUNT; ++suit) {
    game.targetPiles[suit] =
        table.AddPile("Foundation", PlaceOf(FOUNDATION_COLUMNS[suit], TOP_ROW), CardArt::Foundation(Suit(suit)));
  }
  game.window = table.AddPile("Window", PlaceOf(WINDOW_COLUMN, TOP_ROW), {});
  game.bigPile = table.AddPile("Stock", PlaceOf(STOCK_COLUMN, TOP_ROW), CardArt::Column());
  // The recycling mark is visible when all cards have been drawn.
  CardArt::AddPart(game.bigPile->Object(), {.picture = "art/cards/recycle", .size = {150, 150}});
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<SolitaireController>();
  game.cardTable = CardTable::Build(root, CARD_WIDTH, MOVE_SECONDS);
  AddPiles(*game.cardTable, game);

  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  game.undoButton = AddPowerButton(area, "Undo", At(BOTTOM, {0, 84}, {92, 92}), "undo");
  game.undoButton->button->callback.onTap.Bind(&game, &SolitaireController::OnUndoButtonClick);

  game.points = POINTS;
  game.verticalDistance = VERTICAL_DISTANCE;
  game.hiddenDistance = HIDDEN_DISTANCE;
  game.windowDistance = WINDOW_DISTANCE;
  game.targetPileDistance = FOUNDATION_REACH;
  game.columnReach = COLUMN_REACH;
  game.winAnimationDelay = SECONDS_OF_CONFETTI;
  game.returnToBigPileSound = FindClip("58_SOLITAIRE/sounds/recycle");
}

}  // namespace Solitaire
