#include "BrenvikFramework/effects/Effects.h"

#include "engine/core/World.h"

// ---- SpriteMotionBlur ----

SpriteMotionBlur::Posa SpriteMotionBlur::PosaAttuale() const {
  return {Object().Position(), Object().LocalScale(), Object().Rotation()};
}

void SpriteMotionBlur::OnFirstFrame() {
  auto* original = Object().Get<Sprite>();
  if (!original) return;
  for (int i = 0; i < numeroSamples; ++i) {
    SceneObject& copy = World::Get().AddObject(Object().name + "_MotionBlur");
    copy.SetParent(Object().Parent(), Keep::LocalPlace);
    auto& sprite = copy.Add<Sprite>(original->picture);
    sprite.size = original->size;
    sprite.sortingLayer = original->sortingLayer;
    sprite.order = original->order + (disegnaSopra ? numeroSamples - i : -1 - i);
    samples->emplace_back(sprite);
  }
  DisattivaSamples();
}

void SpriteMotionBlur::DisattivaSamples() {
  for (const Ref<Sprite>& sample : *samples) {
    if (sample) sample->SetEnabled(false);
  }
  precedente = PosaAttuale();
}

void SpriteMotionBlur::OnFrame() {
  timerSampling += Clock::Get().UnscaledDeltaTime();
  auto* original = Object().Get<Sprite>();
  if (timerSampling < frequenzaSampling || !original) return;
  timerSampling = 0;
  Posa now = PosaAttuale();
  for (std::size_t i = 0; i < samples->size(); ++i) {
    Sprite* sample = (*samples)[i].Get();
    if (!sample) continue;
    float part = float(i + 1) / float(samples->size());
    sample->SetEnabled(now != precedente);
    sample->color = original->color.WithAlpha(original->color.a / float(samples->size()));
    sample->Object().SetPosition(Lerp(precedente.posizione, now.posizione, part));
    sample->Object().SetLocalScale(Lerp(precedente.scala, now.scala, part));
    sample->Object().SetRotation(Quaternion::Slerp(precedente.rotazione, now.rotazione, part));
  }
  precedente = now;
}

void SpriteMotionBlur::OnEnable() { DisattivaSamples(); }
void SpriteMotionBlur::OnDisable() { DisattivaSamples(); }
void SpriteMotionBlur::OnDestroy() {
  for (const Ref<Sprite>& sample : *samples) {
    if (sample) sample->Object().Destroy();
  }
}

// ---- RompiMesh ----

void RompiMesh::Rompi() {
  oggettoRotto->SetPosition(oggettoIntegro->Position());
  oggettoRotto->SetRotation(oggettoIntegro->Rotation());
  oggettoRotto->SetLocalScale(oggettoIntegro->LocalScale());
  oggettoRotto->SetActive(true);
  if (auto* whole = oggettoIntegro->Get<Body2D>()) {
    for (Body2D* piece : oggettoRotto->GetAllInChildren<Body2D>()) {
      piece->velocity = whole->velocity;
      piece->angularVelocity = whole->angularVelocity;
    }
  }
  oggettoIntegro->SetActive(false);
}

// ---- FpsCounter ----

void FpsCounter::OnFrame() {
  ++frames;
  timer += Clock::Get().UnscaledDeltaTime();
  if (timer < sogliaTimer || timer <= 0) return;
  fps = int(std::min(std::ceil(float(frames) / timer), 9999.f));
  if (normalizzaFPS) fps += fps % 10 == 9 ? 1 : fps % 10 == 1 ? -1 : 0;
  frames = 0;
  timer = 0;
  eventoAggiornaScritta.Raise(std::to_string(fps));
}
