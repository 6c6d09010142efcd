/*
 * Draws a piece and moves it between the tray and the hand. One value from 0 to 1 says how far it
 * is lifted, and the scale, the drawing order and the shadows all follow from it, whether the
 * piece is dragged or on its way back. Tiles are kept in the order of the shape's cells, so an
 * index means the same in both. Appear has to come first, as it creates the tiles.
 */
#include "Games/Separate/BlockPuzzle/Piece.h"

#include <fmt/format.h>

#include "Games/Separate/BlockPuzzle/BlockColors.h"
#include "Games/Separate/BlockPuzzle/Slot.h"
#include "toolkit/look/Look.h"

namespace BlockPuzzle {
namespace {

constexpr float SCALE_IN_TRAY = 0.56f;
// The distance from the finger to the lower edge of the piece.
constexpr float FINGER_DISTANCE = 0.9f - CELL / 2;
constexpr float RETURN_SECONDS = 0.15f;
constexpr Color UNAVAILABLE_COLOR = Hex(0xD3CBBB);

constexpr Vec3 SHADOW_IN_TRAY{0, -0.03f, 0}, SHADOW_LIFTED{0, -0.12f, 0};
constexpr float SHADOW_OPACITY_IN_TRAY = 0.16f, SHADOW_OPACITY_LIFTED = 0.14f;

}  // namespace

void Piece::Appear(const Shape& newShape) {
  shape = newShape;
  color = ColorOf(shape);
  auto [left, right] = std::ranges::minmax(shape, {}, &Vec2Int::x);
  auto [bottom, top] = std::ranges::minmax(shape, {}, &Vec2Int::y);
  Vec2 middle{float(left.x + right.x) / 2, float(bottom.y + top.y) / 2};
  halfSize = Vec2{float(right.x - left.x + 1), float(top.y - bottom.y + 1)} * (CELL / 2);

  for (Vec2Int cell : shape) {
    Sprite& tile = Instantiate(*tileTemplate, &Object());
    tile.Object().SetLocalPosition((Vec2{float(cell.x), float(cell.y)} - middle) * CELL);
    tile.Object().SetActive(true);
    tiles.push_back(tile);
  }
  // Both need the tiles to exist. SetLifted also sets the scale, so the zero for growing has to
  // come after it.
  SetAvailable(true);
  SetLifted(0);
  Object().SetLocalScale(0);
  *motion = Sequence(Object()).ScaleTo(Object(), {SCALE_IN_TRAY, SCALE_IN_TRAY}, GROW_SECONDS, Ease::OutBack);
}

// A piece one cell high has its centre 0.9 above the finger, and each further row adds half a
// cell.
Vec2 Piece::FromFinger() const { return {0, FINGER_DISTANCE + halfSize.y}; }

// The piece grows when it is picked up, and so does the distance to its centre. If the mouse is next to the piece, it
// grips the edge.
Vec2 Piece::FromMouse(Vec2 mouse) const {
  // Converts the distance to the size in the hand: a mouse 0.28 left of the centre in the tray has
  // to be 0.5 left of it once the piece has grown. The clamp below keeps the mouse on the piece.
  Vec2 toMiddle = (Object().Position().XY() - mouse) / SCALE_IN_TRAY;
  return {std::clamp(toMiddle.x, -halfSize.x, halfSize.x), std::clamp(toMiddle.y, -halfSize.y, halfSize.y)};
}

void Piece::Drag(Vec2 target, float lifted) {
  Vec3 inTray = Object().Parent()->Position();
  float way = Evaluate(Ease::OutQuad, lifted);
  Object().SetPosition(Lerp(inTray, target, way));
  SetLifted(way);
}

void Piece::Return() {
  *motion = Sequence(Object()).Play(RETURN_SECONDS, [self = Ref(this), from = Object().LocalPosition()](float way) {
    // Zero is the middle of the piece's place in the tray, since the position is relative to its
    // parent.
    self->Object().SetLocalPosition(Lerp(from, Vec3(), way));
    self->SetLifted(1 - way);
  });
}

void Piece::SetLifted(float way) {
  lifted = way;
  Object().SetLocalScale(Lerp(SCALE_IN_TRAY, 1, lifted));
  // On the way back the piece stays in front until it has fully arrived.
  group->order = lifted > 0 ? orderInHand : orderInTray;
  for (const Ref<Sprite>& tile : tiles) {
    auto& shadow = *tile->Object().Child(0).Get<Sprite>();
    shadow.Object().SetLocalPosition(Lerp(SHADOW_IN_TRAY, SHADOW_LIFTED, lifted));
    shadow.color = Look::SHADOW.WithAlpha(Lerp(SHADOW_OPACITY_IN_TRAY, SHADOW_OPACITY_LIFTED, lifted));
  }
}

// Recolours all tiles and so wipes out highlights too, which ClearHighlight relies on.
void Piece::SetAvailable(bool available) {
  isAvailable = available;
  for (const Ref<Sprite>& tile : tiles) tile->color = available ? BLOCK_COLORS[color] : UNAVAILABLE_COLOR;
}

void Piece::SetHighlight(int tile, bool completes) {
  tiles[tile]->color = completes ? COMPLETING_COLOR : BLOCK_COLORS[color];
}

std::vector<Ref<Sprite>> Piece::GetHighlightedTiles() const {
  std::vector<Ref<Sprite>> highlighted;
  // The colour is the only record of a highlight, so no block colour may equal COMPLETING_COLOR.
  auto isHighlighted = [](const Ref<Sprite>& tile) { return tile->color == COMPLETING_COLOR; };
  std::ranges::copy_if(tiles, std::back_inserter(highlighted), isHighlighted);
  return highlighted;
}

std::string Piece::ToString() const {
  return fmt::format("[isAvailable:{}, isDragging:{}, locked:{}, isTapped:{}]", isAvailable, lifted == 1, IsMoving(),
                     lifted > 0);
}

// The pivot is the cell at the origin of the shape. A shape without it would give an index past
// the last tile.
Vec3 Piece::PivotPosition() const { return TilePosition(int(std::ranges::find(shape, Vec2Int{}) - shape.begin())); }

}  // namespace BlockPuzzle
