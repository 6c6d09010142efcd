#include "toolkit/look/PaperSheet.h"

namespace {

// The distance from the sheet's top to its plain part, which begins just above the lower end of the edge's picture, so
// that there is no gap between the two.
constexpr float SOLID_FROM = 138;

}  // namespace

PaperSheet::PaperSheet(Color newColor, Edge edge) : edge(edge), wave(FindPicture("kit/sheet")) {
  color = newColor;
  catchesTouches = false;
}

void PaperSheet::Draw(Painter& painter) const {
  Rect box = LocalBox();
  float top = box.Max().y;
  // Slightly wider than the box, as the outermost pixels of the stretched picture are half transparent.
  painter.Draw(wave, {box.x - 2, top - wave.size.y, box.width + 4, wave.size.y}, color * tint,
               Flip{.x = edge == Edge::Mirrored});
  float rest = box.height - SOLID_FROM;
  if (rest > 0) painter.Fill({box.x, box.y, box.width, rest}, color * tint);
}

PaperSheet& AddSheet(SceneObject& parent, std::string name, const Placement& placement, Color color,
                     PaperSheet::Edge edge) {
  return AddElement(parent, std::move(name), placement).Add<PaperSheet>(color, edge);
}
