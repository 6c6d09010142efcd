#pragma once

#include "Games/Separate/92_FLOW/FlowBoard.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/PaperStrip.h"
#include "toolkit/touch/FlexGrid.h"

namespace Flow {

// One colour of the puzzle. Its dots carry a sign, for eyes that can't tell all colours apart.
struct Paint {
  Color colour;
  Picture sign;

  // Light on the dark ones.
  Color SignColour() const { return colour.g < 0.45f && colour.r < 0.8f ? Look::CARD : Look::INK; }
};

// A cell of the board, with its dot where it has one.
class Tile : public Component {
 public:
  Ref<Image> background, circle, sign;
  // Marks dots whose line stays as it is.
  Ref<Image> innerCircle;
  Vec2Int gridPos;

  // Without a paint there is no dot.
  void Init(Vec2Int position, const Paint* dot);
  void ShowInnerCircle(float delay, float fadeInTime);
  // The tile grown on every side by that part of its size.
  bool IsTouching(Vec2 point, float leniency = 0) const;
};

// Shows a board with its lines.
class FlowGrid : public FlexGrid<Tile> {
 public:
  // Tiles have this size, and the grid is scaled as a whole.
  static constexpr float TILE = 160;

  // ---- Set in the scene ----

  std::vector<Paint> colors;
  // One for each colour.
  std::vector<Ref<PaperStrip>> lineRenderers;
  // Where the line would end if the finger were lifted now.
  Ref<Polyline> temporaryClosingRenderer;
  // The sheet under the tiles, which takes the shape of the level.
  Ref<RectPlace> sheet;
  Color tileDefaultBackground;

  // Comes in when the board before it has faded.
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

// The ground of the tiles that a complete line runs through. Light colours tint less than dark ones.
Color BackgroundForCompletedLine(Color line, Color defaultBackground);

}  // namespace Flow
