#pragma once

#include "Games/Separate/92_FLOW/FlowBoard.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/PaperStrip.h"
#include "toolkit/touch/FlexGrid.h"

namespace Flow {

// One colour of the puzzle. Its dots have a sign, for players who can't tell all colours apart.
struct Paint {
  Color colour;
  Picture sign;

  // Light on dark colours, and dark on light ones.
  Color SignColour() const { return colour.g < 0.45f && colour.r < 0.8f ? Look::CARD : Look::INK; }
};

// A cell of the board, with its dot where it has one.
class Tile : public Component {
 public:
  Ref<Image> background, circle, sign;
  // Marks dots whose line can't be changed.
  Ref<Image> innerCircle;
  Vec2Int gridPos;

  // Without a paint there is no dot.
  void Init(Vec2Int position, const Paint* dot);
  void ShowInnerCircle(float delay, float fadeInTime);
  // Whether the point is on the tile, extended on every side by `leniency` as a fraction of its size.
  bool IsTouching(Vec2 point, float leniency = 0) const;
};

// Shows a board with its lines.
class FlowGrid : public FlexGrid<Tile> {
 public:
  // The width and height of a tile in the grid's own units. The grid is scaled as a whole to fit the screen.
  static constexpr float TILE = 160;

  // ---- Set in the scene ----

  std::vector<Paint> colors;
  // One for each colour.
  std::vector<Ref<PaperStrip>> lineRenderers;
  // Shows how the line would be completed if the finger were lifted now.
  Ref<Polyline> temporaryClosingRenderer;
  // The sheet under the tiles, which has the proportions of the level.
  Ref<RectPlace> sheet;
  Color tileDefaultBackground;

  // Shows a board, and fades it in.
  void LoadLevel(const Board& board);
  void FadeTo(float opacity, float seconds);
  void UpdateLines(const Board& board, const Board::Drag& drag);
  void BulgeAllLinesAndDots();
  bool IsTouching(Vec2 point) const;

 private:
  void ShowLine(const Board& board, const std::vector<Vec2Int>& tiles);
  Vec2 PlaceOfTile(Vec2Int tile) const;
  float GetLineThickness() const;
};

// The background of the tiles under a complete line. Light colours tint less than dark ones.
Color BackgroundForCompletedLine(Color line, Color defaultBackground);

}  // namespace Flow
