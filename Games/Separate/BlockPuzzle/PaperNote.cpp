/*
 * Pops a note up over the board, shrinks it away after a given time, or fades it out, with one
 * sequence that is killed before another starts.
 */
#include "Games/Separate/BlockPuzzle/PaperNote.h"

namespace BlockPuzzle {
namespace {

constexpr float APPEAR_SECONDS = 0.22f, VANISH_SECONDS = 0.15f;
constexpr Vec2 MARGIN{0.5f, 0.26f};

}  // namespace

void PaperNote::Show(std::string words, Color color, Vec3 position, float scale, std::optional<float> seconds) {
  text->block.text = std::move(words);
  text->color = color;
  // Needs the new text to be set first. The text is measured in canvas units and the paper in
  // world units.
  paper->size = text->block.PreferredSize() / Sprite::UNITS_PER_WORLD_UNIT + MARGIN;
  motion->Kill();
  SceneObject& object = Object();
  object.SetActive(true);
  // An earlier FadeOut may have left the note transparent, as it changes only the opacity.
  object.GetOrAdd<DrawGroup>().opacity = 1;
  object.SetPosition(position);
  object.SetLocalScale(0);
  *motion = Sequence(object).ScaleTo(object, {scale, scale}, APPEAR_SECONDS, Ease::OutBack);
  if (!seconds) return;
  motion->Wait(*seconds).ScaleTo(object, {0, 0}, VANISH_SECONDS, Ease::InQuad).Call([self = Ref(this)] {
    self->Hide();
  });
}

void PaperNote::FadeOut(float seconds) {
  Ref<DrawGroup> group = Object().GetOrAdd<DrawGroup>();
  motion->Kill();
  *motion = Sequence(Object()).Value(1, 0, seconds, [group](float opacity) { group->opacity = opacity; });
}

void PaperNote::Hide() {
  motion->Kill();
  Object().SetActive(false);
}

}  // namespace BlockPuzzle
