/*
 * Draws the board, its lines and the current drag. LoadLevel fits the grid to the level and sets
 * up the tiles; from then on UpdateLines works out the whole picture from the board and the drag
 * it is given, so callers needn't say what has changed. A colour number indexes both the paints
 * and the strips, which therefore have to be in the same order. Animations run on scene objects,
 * and LoadLevel stops old ones before it starts its own.
 */
#include "Games/Separate/92_FLOW/View/FlowGrid.h"

#include <array>
#include <cmath>

#include "toolkit/scene/AnimUtils.h"
#include "toolkit/scene/CanvasExtensions.h"
#include "toolkit/scene/ScaleToFit.h"

namespace Flow {
namespace {

// The thickness of the lines for levels with 5 to 9 columns, after the board has been scaled to the width of 5 tiles.
// On narrow tiles the lines are relatively thicker.
constexpr int FEWEST_COLUMNS = 5;
constexpr std::array THICKNESS{50.f, 43.f, 38.f, 34.f, 31.f};

constexpr BulgeOptions AT_WIN{
    .timeMultiplier = 2, .bulgeAmount = 1.22f, .pauseTimeMultiplier = 0.6f, .easeGrowPart = true};

// In seconds. Dots appear diagonal by diagonal, from the upper left corner.
constexpr float ENTRY_STAGGER = 0.02f, ENTRY_SECONDS = 0.28f;

}  // namespace

Color BackgroundForCompletedLine(Color line, Color defaultBackground) {
  Color base = Lerp(defaultBackground, Color{0.5f, 0.5f, 0.5f, 1}, 0.11f);
  // Dark lines tint more: black gives the full 0.34, and white about 0.11. The weighted sum is at
  // most 2.75 for white, so dividing by 3.1 keeps the root above zero.
  return Lerp(base, line, std::sqrt(1 - (line.r + line.g + 0.75f * line.b) / 3.1f) * 0.34f);
}

void Tile::Init(Vec2Int position, const Paint* dot) {
  gridPos = position;
  // LoadLevel runs this for each new board, so marks of the previous level are taken away here.
  innerCircle->Object().SetActive(false);
  circle->Object().SetActive(dot != nullptr);
  if (!dot) return;
  circle->color = dot->colour;
  sign->picture = dot->sign;
  sign->color = dot->SignColour();
  SceneObject& object = circle->Object();
  // The dot stays invisible until its turn. At {3, 2} it waits 5 * 0.02 = 0.1 seconds.
  object.SetLocalScale(0);
  Sequence(object)
      .Wait(float(position.x + position.y) * ENTRY_STAGGER)
      .ScaleTo(object, {1, 1}, ENTRY_SECONDS, Ease::OutBack);
}

void Tile::ShowInnerCircle(float delay, float fadeInTime) {
  // A dot that was marked by a hint must not fade in again when the level is won.
  if (innerCircle->Object().IsActiveSelf()) return;
  innerCircle->Object().SetActive(true);
  innerCircle->color.a = fadeInTime > 0 ? 0 : 1;
  // Runs on the tile and not on the circle, because a new pulse stops the sequences within the
  // circle and would cut off the fade.
  Sequence(Object()).Wait(delay).Play(fadeInTime, [image = innerCircle](float part) { image->color.a = part; });
}

bool Tile::IsTouching(Vec2 point, float leniency) const {
  return CanvasExtensions::ContainsPointWithLeniency(PlaceOf(Object()), point, leniency);
}

void FlowGrid::LoadLevel(const Board& board) {
  // Must come before Init and FadeTo, whose new animations it would stop as well.
  Sequence::KillAllWithin(Object());
  const Grid2D<int>& cells = board.Level().grid;
  SetNumTiles(cells.Width(), cells.Height(), true);
  sheet->SetAspect(float(Width()) / float(Height()));
  Object().Get<ScaleToFit>()->Fit();
  for (auto [cell, x, y] : cells) GetTile(x, y).Init({x, y}, FlowLevel::IsDot(cell) ? &colors.at(cell) : nullptr);

  temporaryClosingRenderer->thickness = GetLineThickness();
  for (const Ref<PaperStrip>& strip : lineRenderers) {
    strip->thickness = GetLineThickness();
    strip->Show(0);
  }
  for (const Line& line : board.Lines()) {
    // After a level is resumed, the marks on hinted dots are restored from the lines, at once and
    // without a fade.
    if (!line.cameFromHint) continue;
    for (Vec2Int dot : {line.tiles.front(), line.tiles.back()}) GetTile(dot).ShowInnerCircle(0, 0);
  }
  UpdateLines(board, {});
  FadeTo(1, ENTRY_SECONDS);
}

void FlowGrid::FadeTo(float opacity, float seconds) {
  auto* group = sheet->Object().Get<CanvasGroup>();
  Sequence(Object()).Value(group->opacity, opacity, seconds, [group = Ref(group)](float now) { group->opacity = now; });
}

void FlowGrid::UpdateLines(const Board& board, const Board::Drag& drag) {
  for (const Ref<Tile>& tile : AllTiles()) tile->background->color = tileDefaultBackground;
  std::vector<bool> isDrawn(colors.size());
  for (const Line& line : board.Lines()) {
    int colour = board.ColourOf(line.tiles[0]);
    ShowLine(board, line.tiles);
    isDrawn[colour] = true;
    // A line that doesn't connect its dots yet leaves the ground untinted.
    if (!board.IsJoined(line.tiles)) continue;
    Color tint = BackgroundForCompletedLine(colors[colour].colour, tileDefaultBackground);
    for (Vec2Int tile : line.tiles) GetTile(tile).background->color = tint;
  }
  if (!drag.empty()) {
    // There is one strip for each colour, so the drag comes after the board's lines and replaces a
    // line of its own colour.
    ShowLine(board, drag);
    isDrawn[board.ColourOf(drag[0])] = true;
  }
  for (std::size_t colour = 0; colour < colors.size(); ++colour) {
    if (!isDrawn[colour]) lineRenderers[colour]->RunThrough({});
  }

  temporaryClosingRenderer->points.clear();
  std::optional<Vec2Int> closing = board.ClosingDot(drag);
  // With the finger on a dot there is nothing left to preview. ClosingDot has to return nothing
  // for an empty drag, which has no back().
  if (!closing || board.IsDot(drag.back())) return;
  temporaryClosingRenderer->points = {PlaceOfTile(drag.back()), PlaceOfTile(*closing)};
  temporaryClosingRenderer->color = colors[board.ColourOf(*closing)].colour.WithAlpha(0.5f);
}

void FlowGrid::ShowLine(const Board& board, const std::vector<Vec2Int>& tiles) {
  std::vector<Vec2> points;
  for (Vec2Int tile : tiles) points.push_back(PlaceOfTile(tile));
  lineRenderers[board.ColourOf(tiles[0])]->RunThrough(std::move(points));
}

void FlowGrid::BulgeAllLinesAndDots() {
  for (const Ref<Tile>& tile : AllTiles()) {
    if (!tile->circle->Object().IsActiveSelf()) continue;
    tile->ShowInnerCircle(0.2f, 0.4f);
    AnimUtils::Bulge(*tile->circle, AT_WIN);
  }
  // The factor applies to the thickness at rest, taken once here, so the strips return to it
  // exactly when the factor is 1 again.
  auto thicken = [strips = lineRenderers, atRest = GetLineThickness()](float factor) {
    for (const Ref<PaperStrip>& strip : strips) strip->thickness = atRest * factor;
  };
  AnimUtils::Bulge(Object(), thicken, AT_WIN);
}

bool FlowGrid::IsTouching(Vec2 point) const { return CanvasExtensions::ContainsPoint(*sheet, point); }

Vec2 FlowGrid::PlaceOfTile(Vec2Int tile) const {
  // The middle of the board is the origin, and rows count downwards while y grows upwards. On 5 by
  // 5 tiles, {0, 0} is at (-320, 320).
  return Vec2{float(tile.x) - float(Width() - 1) / 2, float(Height() - 1) / 2 - float(tile.y)} * TILE;
}

float FlowGrid::GetLineThickness() const {
  // Boards with fewer than 5 or more than 9 columns use the nearest entry of the table.
  int index = std::clamp(Width() - FEWEST_COLUMNS, 0, int(THICKNESS.size()) - 1);
  // Makes up for the scaling of the board: 7 columns give 38 * 7 / 5 = 53.2 units, which look like
  // 38 once 7 tiles fill the width of 5.
  return THICKNESS[index] * float(FEWEST_COLUMNS + index) / FEWEST_COLUMNS;
}

}  // namespace Flow
