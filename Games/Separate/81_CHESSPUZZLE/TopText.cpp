/*
 * Fades a label by running a Sequence over its opacity. Only one sequence may drive it at a time,
 * so each method first kills the running one, Show by way of Clear.
 */
#include "Games/Separate/81_CHESSPUZZLE/TopText.h"

namespace ChessPuzzles {
namespace {

// In seconds.
constexpr float FADE_IN = 0.3f, FADE_OUT = 0.65f, FADE_EARLY = 0.8f;

auto OpacityOf(Ref<Label> text) {
  return [text](float opacity) {
    text->color.a = opacity;
    // A fully transparent label is also switched off.
    text->Object().SetActive(opacity > 0);
  };
}

}  // namespace

void TopText::Show(std::optional<float> seconds) {
  Clear();
  *fade = Sequence(Object()).Value(0, 1, FADE_IN, OpacityOf(text));
  if (seconds) fade->Wait(*seconds).Value(1, 0, FADE_OUT, OpacityOf(text));
}

void TopText::Clear() {
  fade->Kill();
  OpacityOf(text)(0);
}

// Starts from the present opacity, so a message that is still fading in doesn't jump.
void TopText::FadeOut() {
  fade->Kill();
  *fade = Sequence(Object()).Value(text->color.a, 0, FADE_EARLY, OpacityOf(text));
}

}  // namespace ChessPuzzles
