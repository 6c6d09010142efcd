/*
 * Holds three independent effects: a trail of sprite copies behind a moving object, the swap of a
 * whole object for its broken pieces, and a frame rate display. The trail creates its copies on
 * the first frame and spreads them between the previous and the current pose at each sampling. The
 * swap hands place and motion over to the pieces before it shows them. The display averages over a
 * span of time and rebuilds its texts whenever that span is over.
 */
#include "BrenvikFramework/effects/Effects.h"

#include <fmt/format.h>
#include "engine/core/World.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"

// ---- SpriteMotionBlur ----

// A property that the copies do not follow stays as it was.
SpriteMotionBlur::Posa SpriteMotionBlur::PosaAttuale() const {
  return {posizione ? Object().Position() : precedente.posizione, scala ? Object().LocalScale() : precedente.scala,
          rotazione ? Object().Rotation() : precedente.rotazione};
}

void SpriteMotionBlur::OnFirstFrame() {
  auto* original = Object().Get<Sprite>();
  if (!original) return;
  precedente = {Object().Position(), Object().LocalScale(), Object().Rotation()};
  SceneObject& container = World::Get().AddObject(Object().name + "_MotionBlur");
  // The copies hang beside the object and not below it, or they would move along with it and leave
  // no trail.
  container.SetParent(Object().Parent(), Keep::LocalPlace);
  *spriteContainer = container;
  for (int i = 0; i < numeroSamples; ++i) {
    auto& sprite = container.AddChild(container.name).Add<Sprite>(original->picture);
    sprite.size = original->size;
    sprite.pivot = original->pivot;
    sprite.flip = original->flip;
    sprite.sortingLayer = original->sortingLayer;
    samples->emplace_back(sprite);
  }
  DisattivaSamples();
}

void SpriteMotionBlur::AggiornaColori(const Sprite& original) {
  int count = int(samples->size());
  for (int i = 0; i < count; ++i) {
    Sprite* sample = (*samples)[i].Get();
    if (!sample) continue;
    // With 5 copies and an alpha of 1, copies behind the sprite get 0.2, 0.4 and so on up to 1,
    // strongest at the current pose. Copies drawn above it get 0.2 each, so that they don't cover
    // it.
    sample->color = original.color.WithAlpha((original.color.a + float(disegnaSopra ? 0 : i)) / float(count));
    sample->order = original.order + (disegnaSopra ? count - i : -1 - i);
  }
}

void SpriteMotionBlur::DisattivaSamples() {
  for (const Ref<Sprite>& sample : *samples) {
    if (sample) sample->SetEnabled(false);
  }
  // Without this, the first trail after a pause would stretch from the place where the object was
  // before.
  precedente = PosaAttuale();
}

void SpriteMotionBlur::OnFrame() {
  // Unscaled time keeps the sampling going while the game is slowed down or paused.
  timerSampling += Clock::Get().UnscaledDeltaTime();
  auto* original = Object().Get<Sprite>();
  if (!original) return;
  AggiornaColori(*original);
  // Colours follow the original in each frame, poses just when a sampling is due.
  if (timerSampling < frequenzaSampling) return;
  timerSampling = 0;
  Posa now = PosaAttuale();
  for (std::size_t i = 0; i < samples->size(); ++i) {
    Sprite* sample = (*samples)[i].Get();
    if (!sample) continue;
    // With 4 copies the parts are 0.25, 0.5, 0.75 and 1, so the last copy lies on the object
    // itself.
    float part = float(i + 1) / float(samples->size());
    // An object that hasn't moved, turned or changed its scale since the last sampling shows no
    // trail.
    sample->SetEnabled(now != precedente);
    SceneObject& copy = sample->Object();
    copy.SetPosition(posizioneDaImpostare.value_or(Lerp(precedente.posizione, now.posizione, part)));
    copy.SetLocalScale(scalaDaImpostare.value_or(Lerp(precedente.scala, now.scala, part)));
    copy.SetRotation(rotazioneDaImpostare.value_or(Quaternion::Slerp(precedente.rotazione, now.rotazione, part)));
  }
  // The values set from outside hold for one sampling, then the copies follow the object again.
  posizioneDaImpostare = scalaDaImpostare = std::nullopt;
  rotazioneDaImpostare.reset();
  precedente = now;
}

void SpriteMotionBlur::OnEnable() { DisattivaSamples(); }
void SpriteMotionBlur::OnDisable() { DisattivaSamples(); }
void SpriteMotionBlur::DistruggiSamples() {
  if (*spriteContainer) (*spriteContainer)->Destroy();
}

// ---- RompiMesh ----

bool RompiMesh::HasOggetti() const {
  if (oggettoIntegro && oggettoRotto) return true;
  EngineLog::Warning("RompiMesh: there is nothing to break");
  return false;
}

void RompiMesh::Rompi() {
  if (!HasOggetti()) return;
  // Must come before the swap, so that the pieces appear in the right place and already in motion.
  CopiaTransform();
  oggettoRotto->SetActive(true);
  oggettoIntegro->SetActive(false);
}

void RompiMesh::CopiaTransform() {
  if (!HasOggetti()) return;
  oggettoRotto->SetPosition(oggettoIntegro->Position());
  oggettoRotto->SetRotation(oggettoIntegro->Rotation());
  oggettoRotto->SetLocalScale(oggettoIntegro->LocalScale());
  auto* whole = oggettoIntegro->Get<Body3D>();
  if (!whole) return;
  // The broken object is usually still inactive here, so inactive pieces have to be found as well.
  // If the whole one has no body, they keep their own speeds.
  for (Body3D* piece : oggettoRotto->GetAllInChildren<Body3D>(Search::All)) {
    piece->velocity = whole->velocity;
    piece->angularVelocity = whole->angularVelocity;
  }
}

// ---- FpsCounter ----

void FpsCounter::OnFrame() {
  ++frames;
  timer += Clock::Get().UnscaledDeltaTime();
  // The second condition prevents a division by zero when the threshold is 0 and no time has
  // passed.
  if (timer < sogliaTimer || timer <= 0) return;
  // Rounds up, but ignores a remainder that is no larger than the clock's own error.
  fps = int(std::min(std::ceil(float(frames) / timer - 0.01f), 9999.f));
  fpsNormalizzati = fps;
  // Smooths values that are one off a multiple of ten: 59 and 61 are both shown as 60, while 58
  // stays.
  if (normalizzaFPS) fpsNormalizzati += fps % 10 == 9 ? 1 : fps % 10 == 1 ? -1 : 0;
  // Needs the sums of this span, so it comes before they are reset.
  Show(timer / float(frames));
  frames = 0;
  timer = 0;
  eventoAggiornaScritta.Raise(std::to_string(fpsNormalizzati));
}

void FpsCounter::OnDisable() {
  if (overlay) overlay->Destroy();
}

void FpsCounter::Show(float frameSeconds) {
  // Removed at once, so that the old and the new texts are never on the screen together.
  if (overlay) overlay->DestroyNow();
  if (!mostraFPS && !mostraMillisecondi) return;
  Canvas& canvas = AddCanvas(Object(), "FpsCounter", Canvas::Unit::Pixel);
  canvas.sortingLayer = SortingLayer::Popups;
  canvas.order = std::numeric_limits<short>::max();
  canvas.catchesTouches = false;
  overlay = canvas.Object();

  // With a share of 0.05 and a screen 1000 pixels high, the first line is 50 pixels in size. The
  // second starts 50 pixels down and is 37.5 in size.
  float top = 0, size = percentualeGrandezzaFont * Screen::Get().Size().y;
  auto write = [&](const std::string& text) {
    // The shadow is added first so that the text lies over it, 3 pixels further left and up.
    for (bool isShadow : {true, false}) {
      float shift = isShadow ? 3 : 0;
      SceneObject& line = AddElement(*overlay, "Text", At(TOP_LEFT, {}, {}));
      auto& label = line.Add<Label>(text, TextStyle{.size = size, .weight = FontWeight::Bold},
                                    isShadow ? Hex(0x000000) : Color{});
      Vec2 extent = label.ContentSize(Screen::Get().Size().x) + Vec2{1, 0};
      label.Place().SetSize(extent);
      // The position is that of the label's middle: a text of 100 x 50 is placed at (50, -25) to
      // touch the top left corner.
      label.Place().SetAnchoredPosition({extent.x / 2 + shift, -top - extent.y / 2 - shift});
    }
    top += size;
    size *= 0.75f;
  };
  if (mostraFPS) write(std::to_string(fpsNormalizzati));
  // One millisecond less than measured, on purpose: 16 ms at 60 frames per second.
  if (mostraMillisecondi) write(fmt::format("{:.0f} ms", frameSeconds * 1000 - 1));
}
