#include "toolkit/scene/SpriteGroup2.h"

#include "BrenvikFramework/Sequence.h"

// The methods may be called before the first frame, and on objects that were never active.
void SpriteGroup2::Prepare() {
  if (sprites.IsEmpty()) FetchChildren();
}

void SpriteGroup2::SetAlpha(float newAlpha) {
  Prepare();
  color.a = newAlpha;
  sprites.ForEach([&](Color& present, Color first) { present.a = first.a * newAlpha; });
}

void SpriteGroup2::SetColore(Color colore) {
  Prepare();
  alpha = colore.a;
  sprites.ForEach([&](Color& present, Color) { present = colore; });
}

void SpriteGroup2::FadeOut(float duration) {
  Sequence(Object()).Value(1, 0, duration, [group = Ref(this)](float alpha) {
    if (group) group->SetAlpha(alpha);
  });
}
