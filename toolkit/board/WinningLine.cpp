/*
 * Draws one line as two polylines with the same points, an edge that is shifted down and a face
 * over it. Grow animates it by calling Lay with an ever different part of the line.
 */
#include "toolkit/board/WinningLine.h"

#include "BrenvikFramework/PlayAudio.h"
#include "BrenvikFramework/Sequence.h"
#include "toolkit/look/Look.h"

namespace {

constexpr float GROW_SECONDS = 0.25f;
// The visible height of the edge below the face, as a fraction of the thickness.
constexpr float EDGE = 0.22f;

}  // namespace

void WinningLine::Lay(Vec2 from, Vec2 to) { face->points = edge->points = {from, to}; }

void WinningLine::Grow(Vec2 from, Vec2 to) {
  Utils::PlayAudio(sound);
  // Both ends move away from the middle: a part of 0.5 shows the stretch from 0.25 to 0.75 of the
  // way.
  auto show = [this, from, to](float part) { Lay(Lerp(from, to, (1 - part) / 2), Lerp(from, to, (1 + part) / 2)); };
  Sequence(Object()).Play(GROW_SECONDS, show, Ease::OutBack);
}

WinningLine& AddWinningLine(SceneObject& board, float thickness) {
  auto& line = AddElement(board, "WinningLine", {}).Add<WinningLine>();
  auto addLayer = [&](const char* name, float y, Color color) {
    auto& layer = AddElement(line.Object(), name, At(CENTER, {0, y}, {})).Add<Polyline>();
    layer.thickness = thickness;
    layer.color = color;
    return Ref(layer);
  };
  line.edge = addLayer("Edge", -EDGE * thickness, Look::Deep(Look::PRIMARY));
  line.face = addLayer("Face", 0, Look::PRIMARY);
  line.sound = FindClip("sounds/winning-line");
  return line;
}
