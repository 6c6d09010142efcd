#pragma once

#include "engine/ui/RectPlace.h"

// Arranges the active children of its object whenever one of them changes.
class Layout : public Component, public SizedContent {
 public:
  virtual void Arrange(const Rect& box) const = 0;

  void OnAttached() override { Changed(); }

 protected:
  std::vector<RectPlace*> Members() const;
  void Changed();
};

enum class Share {
  Own,   // each child keeps its own size
  Equal  // along the line, the children share the space equally; across it, each takes all of it
};

struct LineSettings {
  float spacing = 0;
  Borders padding{};
  // The position of all children together in the available space.
  Vec2 align = CENTER;
  Share width = Share::Own;
  Share height = Share::Own;
};

// Children side by side or one below the other.
class LineLayout : public Layout {
 public:
  const LineSettings& Settings() const { return settings; }
  void Set(const LineSettings& newSettings);

  void Arrange(const Rect& box) const final;
  Vec2 ContentSize(float width) const final;

 protected:
  LineLayout(const LineSettings& settings, bool isRow) : settings(settings), isRow(isRow) {}

 private:
  std::vector<Vec2> MemberSizes(const std::vector<RectPlace*>& members, Vec2 room) const;

  LineSettings settings;
  bool isRow;
};

// From left to right.
class RowLayout final : public LineLayout {
 public:
  explicit RowLayout(const LineSettings& settings = {}) : LineLayout(settings, true) {}
};

// From top to bottom.
class ColumnLayout final : public LineLayout {
 public:
  explicit ColumnLayout(const LineSettings& settings = {}) : LineLayout(settings, false) {}
};

struct GridSettings {
  Vec2 cell{100, 100};
  Vec2 spacing{};
  int columns = 0;  // 0: as many as fit
  Borders padding{};
  Vec2 align = TOP;
};

// Children in cells of equal size, row by row from the top left.
class GridLayout final : public Layout {
 public:
  explicit GridLayout(const GridSettings& settings = {}) : settings(settings) {}
  const GridSettings& Settings() const { return settings; }
  void Set(const GridSettings& newSettings);

  void Arrange(const Rect& box) const override;
  Vec2 ContentSize(float width) const override;

 private:
  Vec2Int Count(float width, int members) const;

  GridSettings settings;
};
