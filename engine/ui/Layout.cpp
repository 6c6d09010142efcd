/*
 * Places the children of an object in a row, a column or a grid, and tells how much space they
 * need. Arrange assigns a rectangle to each member within a given box, while ContentSize
 * calculates the size around the members without moving them. Both start from Members and must
 * agree on gaps and padding, or the content wouldn't fit the size that was asked for. New settings
 * are passed on through Changed.
 */
#include "engine/ui/Layout.h"

#include <cmath>

namespace {

// The y axis points up, so the lower edge moves by the bottom padding. Around is the reverse: with
// a padding of 10 on all sides, 100 x 50 becomes 120 x 70, and Inside leads back to 100 x 50.
Rect Inside(const Rect& box, const Borders& padding) {
  return {box.x + padding.left, box.y + padding.bottom, box.width - padding.left - padding.right,
          box.height - padding.top - padding.bottom};
}

Vec2 Around(Vec2 size, const Borders& padding) {
  return {size.x + padding.left + padding.right, size.y + padding.top + padding.bottom};
}

}  // namespace

std::vector<RectPlace*> Layout::Members() const {
  std::vector<RectPlace*> members;
  for (const auto& child : Object().Children()) {
    // Children without a RectPlace, or whose place stays out of layouts, leave no gap. The others
    // keep the order of the hierarchy.
    auto* place = dynamic_cast<RectPlace*>(child->GetPlaceRule());
    if (place && place->TakesPartInLayout()) members.push_back(place);
  }
  return members;
}

void Layout::Changed() {
  if (PlaceRule* place = Object().GetPlaceRule()) place->OnChildrenChanged();
}

// ---- Rows and columns ----

void LineLayout::Set(const LineSettings& newSettings) {
  settings = newSettings;
  Changed();
}

// There must be at least one member, as the number is a divisor. In a row with a room of 320, a
// spacing of 10 and three members, each share is (320 - 20) / 3 = 100.
std::vector<Vec2> LineLayout::MemberSizes(const std::vector<RectPlace*>& members, Vec2 room) const {
  float gaps = settings.spacing * float(members.size() - 1);
  Vec2 share = isRow ? Vec2{(room.x - gaps) / float(members.size()), room.y}
                     : Vec2{room.x, (room.y - gaps) / float(members.size())};
  std::vector<Vec2> sizes;
  for (const RectPlace* member : members) {
    // An equal width is passed in because the preferred height can depend on it, as with text that
    // wraps.
    Vec2 size = member->PreferredSize(settings.width == Share::Equal ? share.x : 0);
    if (settings.width == Share::Equal) size.x = share.x;
    if (settings.height == Share::Equal) size.y = share.y;
    sizes.push_back(size);
  }
  return sizes;
}

void LineLayout::Arrange(const Rect& box) const {
  std::vector<RectPlace*> members = Members();
  if (members.empty()) return;
  Rect room = Inside(box, settings.padding);
  std::vector<Vec2> sizes = MemberSizes(members, room.Size());

  float length = settings.spacing * float(members.size() - 1);
  for (Vec2 size : sizes) length += isRow ? size.x : size.y;
  // A row starts at its left end, a column at its top, from where y decreases. With a room 500
  // high from y = 0, a length of 200 and align.y = 0.5, the column starts at 150 + 200 = 350 and
  // ends at 150.
  Vec2 next{room.x + (room.width - length) * settings.align.x,
            room.y + (room.height - length) * settings.align.y + length};
  for (std::size_t i = 0; i < members.size(); ++i) {
    Vec2 size = sizes[i];
    if (isRow) {
      members[i]->Assign({next.x, room.y + (room.height - size.y) * settings.align.y, size.x, size.y});
      next.x += size.x + settings.spacing;
    } else {
      members[i]->Assign({room.x + (room.width - size.x) * settings.align.x, next.y - size.y, size.x, size.y});
      next.y -= size.y + settings.spacing;
    }
  }
}

// A width of 0 means that none is given yet; members then choose their own, even with equal
// shares. Along the line sizes add up, across it the largest counts.
Vec2 LineLayout::ContentSize(float width) const {
  std::vector<RectPlace*> members = Members();
  if (members.empty()) return Around({}, settings.padding);
  float room = std::max(width - settings.padding.left - settings.padding.right, 0.f);
  float share = isRow ? (room - settings.spacing * float(members.size() - 1)) / float(members.size()) : room;
  Vec2 total;
  for (const RectPlace* member : members) {
    Vec2 size = member->PreferredSize(width > 0 && settings.width == Share::Equal ? share : 0);
    total =
        isRow ? Vec2{total.x + size.x, std::max(total.y, size.y)} : Vec2{std::max(total.x, size.x), total.y + size.y};
  }
  (isRow ? total.x : total.y) += settings.spacing * float(members.size() - 1);
  return Around(total, settings.padding);
}

// ---- Grids ----

void GridLayout::Set(const GridSettings& newSettings) {
  settings = newSettings;
  Changed();
}

Vec2Int GridLayout::Count(float width, int members) const {
  int columns = settings.columns;
  if (columns == 0) {
    // One spacing is added because n columns have only n - 1 gaps. With cells of 100, a spacing of
    // 10 and a width of 320 without padding, 330 / 110 gives 3 columns.
    float room = width - settings.padding.left - settings.padding.right + settings.spacing.x;
    // Slightly more, so that rounding errors don't drop a column that fits exactly.
    columns = std::max(1, int(std::floor(room / (settings.cell.x + settings.spacing.x) + 0.001f)));
  }
  columns = std::min(columns, members);
  // Rows are rounded up: 7 members in 3 columns need (7 + 2) / 3 = 3 rows. Without members both
  // counts are 0, which also avoids a division by zero.
  return {columns, columns ? (members + columns - 1) / columns : 0};
}

void GridLayout::Arrange(const Rect& box) const {
  std::vector<RectPlace*> members = Members();
  if (members.empty()) return;
  Vec2Int count = Count(box.width, int(members.size()));
  Rect room = Inside(box, settings.padding);
  Vec2 step = settings.cell + settings.spacing;
  // Each step includes a gap, so the one after the last cell is taken off again.
  Vec2 total = Vec2{step.x * float(count.x), step.y * float(count.y)} - settings.spacing;
  Vec2 corner = room.Min() + (room.Size() - total) * settings.align;
  float top = corner.y + total.y;
  for (int i = 0; i < int(members.size()); ++i) {
    // Fills rows from the top left. With 3 columns, the member with index 4 is in column 1 of row
    // 1, counted from 0. An incomplete last row stays on the left of the block.
    float x = corner.x + step.x * float(i % count.x), y = top - settings.cell.y - step.y * float(i / count.x);
    members[i]->Assign({x, y, settings.cell.x, settings.cell.y});
  }
}

Vec2 GridLayout::ContentSize(float width) const {
  // Without a given width there is practically no limit, so all members stand in one row unless
  // the number of columns is set.
  Vec2Int count = Count(width > 0 ? width : 1e9f, int(Members().size()));
  if (count.x == 0) return Around({}, settings.padding);
  Vec2 step = settings.cell + settings.spacing;
  return Around(Vec2{step.x * float(count.x), step.y * float(count.y)} - settings.spacing, settings.padding);
}
