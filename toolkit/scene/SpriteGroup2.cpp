#include "toolkit/scene/SpriteGroup2.h"

#include "BrenvikFramework/Sequence.h"

// Also before the first frame, and on objects that were never active.
void SpriteGroup2::Prepare() {
  if (sprites.empty()) FetchChildren();
  if (initialColors.empty()) SaveInitialValues();
}

void SpriteGroup2::FetchChildren() {
  sprites.clear();
  for (Sprite* sprite : Object().GetAllInChildren<Sprite>(Search::All)) sprites.emplace_back(sprite);
  initialColors.clear();
}

void SpriteGroup2::SaveInitialValues() {
  initialColors.clear();
  for (const Ref<Sprite>& sprite : sprites) initialColors.push_back(sprite ? sprite->color : Color{});
}

void SpriteGroup2::ResetInitialValues() {
  for (std::size_t i = 0; i < initialColors.size(); ++i) {
    if (sprites[i]) sprites[i]->color = initialColors[i];
  }
}

void SpriteGroup2::SetAlpha(float alpha) {
  Prepare();
  for (std::size_t i = 0; i < sprites.size(); ++i) {
    if (sprites[i]) sprites[i]->color.a = initialColors[i].a * alpha;
  }
}

void SpriteGroup2::SetColore(Color colore) {
  Prepare();
  for (const Ref<Sprite>& sprite : sprites) {
    if (sprite) sprite->color = colore;
  }
}

void SpriteGroup2::FadeOut(float duration) {
  Sequence(Object()).Value(1, 0, duration, [group = Ref(this)](float alpha) {
    if (group) group->SetAlpha(alpha);
  });
}
