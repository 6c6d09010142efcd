#include "Games/Separate/Snake/Snake.h"

#include "engine/base/Clock.h"
#include "toolkit/scene/TransformExtensions.h"

namespace Snake2 {
namespace {

// How long the visible head lags behind its true position. This smooths turns that are made at the last moment.
constexpr float HEAD_SECONDS = 0.025f;

}  // namespace

void Snake::Show(const Arena& arena, float progress) {
  MatchLength(arena);
  ShowHead(arena, progress, 1 - std::exp(-Clock::Get().DeltaTime() / HEAD_SECONDS));
  int last = int(arena.segments.size()) - 1;
  for (int i = 1; i < last; ++i) ShowSegment(*body[i - 1], arena, i, progress, progress);
  if (last == 0) {
    // The tail grows out from under the head, in the centre of the cell.
    tail->order = baseSnakeSortingOrderValue - 1;
    tail->Object().SetPosition(PlaceOfCell(arena.Head()));
    tail->Object().SetRotation(head->Rotation());
    tail->Object().SetLocalScale(progress < 0.5f ? 0 : progress);
    return;
  }

  // While the snake grows, its tail waits in the centre of its cell, and a new segment grows out from under its front.
  bool hasGrown = arena.behindTail == arena.segments.back();
  float glided = std::max(progress, hasGrown ? 0.5f : 0);
  if (arena.pendingGrows > 0) {
    Sprite& segment = *body.back();
    ShowSegment(segment, arena, last, progress, (1 + glided) / 2);
    segment.Object().SetLocalScale(glided < 0.5f ? 0 : glided);
    --segment.order;
    glided = std::min(glided, 0.5f);
  }
  ShowSegment(*tail, arena, last, progress, glided);
  // The tail stays above the new segment until it starts to follow.
  if (hasGrown && progress < 0.5f && last > 1) std::swap(tail->order, body[last - 2]->order);
}

void Snake::ShowAtOnce(const Arena& arena) {
  Show(arena, 0);
  ShowHead(arena, 0, 1);
}

void Snake::MatchLength(const Arena& arena) {
  std::size_t length = arena.segments.size(), grows = arena.pendingGrows > 0 ? 1 : 0;
  std::size_t between = length > 1 ? length - 2 + grows : 0;
  while (body.size() > between) segmentsPool.Destroy(*ListExtensions::RemoveLast(body));
  while (body.size() < between) body.emplace_back(segmentsPool.Instantiate());
}

Vec2 Snake::Glide(Vec2Int cell, Vec2Int wayIn, Vec2Int wayOut, float progress) const {
  return PlaceOfCell(cell) + PlaceOfCell(progress < 0.5f ? wayIn : wayOut) * (smootheningAmount * (progress - 0.5f));
}

void Snake::ShowHead(const Arena& arena, float progress, float catchUp) {
  Vec2 place = Glide(arena.Head(), arena.direction, arena.NextDirection(), progress);
  Vec2Int way = progress < 0.5f ? arena.direction : arena.NextDirection();
  head->SetPosition(Lerp(head->Position(), Vec3(place), catchUp));
  head->SetRotation(Quaternion::Slerp(head->Rotation(), VectorExtensions::GetRotation(PlaceOfCell(way)), catchUp));
}

void Snake::ShowSegment(Sprite& segment, const Arena& arena, int index, float progress, float glided) const {
  Vec2Int cell = arena.segments[index];
  Vec2Int behind = index + 1 < int(arena.segments.size()) ? arena.segments[index + 1] : arena.behindTail;
  Vec2Int wayOut = arena.segments[index - 1] - cell;
  Vec2Int wayIn = behind == cell ? wayOut : cell - behind;
  segment.order = baseSnakeSortingOrderValue - index;
  segment.Object().SetLocalScale(1);
  segment.Object().SetPosition(Glide(cell, wayIn, wayOut, glided));
  TransformExtensions::FaceDir(segment, Lerp(PlaceOfCell(wayIn), PlaceOfCell(wayOut), progress));
}

}  // namespace Snake2
