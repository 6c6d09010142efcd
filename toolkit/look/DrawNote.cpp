/*
 * Puts a card with the translated text on a canvas of its own inside the game, lets it grow from
 * nothing and plays a sound. Nothing here removes the note or waits for it.
 */
#include "toolkit/look/DrawNote.h"

#include "BrenvikFramework/PlayAudio.h"
#include "BrenvikFramework/Sequence.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/LookTexts.h"

namespace {

// Above the pieces of all games, below the frame.
constexpr int ORDER = 900;
constexpr Vec2 SIZE{640, 190};
constexpr float APPEAR_SECONDS = 0.3f;

}  // namespace

void ShowDrawNote(SceneObject& game) {
  Canvas& canvas = AddCanvas(game, "DrawNote");
  canvas.order = ORDER;
  SceneObject& note = AddImage(canvas.Object(), "Card", At(CENTER, {}, SIZE), "kit/card", Look::PRIMARY).Object();
  AddLabel(note, "Text", Filling({.left = 30, .right = 30}), LookTexts::DRAW.GetStringaTradotta(),
           Look::Style(76, 84, FontWeight::Bold));
  // The card must start at zero for the growth to be visible; the OutBack easing carries it
  // slightly past full size before it settles.
  note.SetLocalScale(0);
  Sequence(note).ScaleTo(note, {1, 1}, APPEAR_SECONDS, Ease::OutBack);
  Utils::PlayAudio(FindClip("sounds/draw"));
}
