/*
 * Fits objects, sprites and cameras to the view, and holds a few small helpers for sprites,
 * distances and the frame rate. The fitters share one pattern: a method works out the result from
 * the present state, and the frame callbacks call it once or repeatedly, depending on the flags.
 * As nothing is accumulated, repeating a fit is harmless, and a missing camera or sprite makes it
 * do nothing.
 */
#include "BrenvikFramework/behaviours/ScreenFitters.h"

#include <fmt/format.h>
#include "engine/app/App.h"
#include "engine/base/Random.h"

using namespace BrenvikFramework;

void AncoraAiBordi::Posiziona() {
  Camera* camera = telecamera ? telecamera.Get() : Camera::Main();
  if (!camera) return;
  // Going through the viewport keeps the depth and any axis without a chosen edge.
  Vec3 view = camera->WorldToViewport(Object().Position());
  if (left || right) view.x = left ? 0 : 1;
  if (down || up) view.y = down ? 0 : 1;
  Object().SetPosition(camera->ViewportToWorld(view) + offset);
}

void AncoraAiBordi::OnCreate() {
  if (!onStart) return;
  Posiziona();
  if (callbackPosizionato.IsBound()) callbackPosizionato.Raise(Object());
}

void AncoraAiBordi::OnFrame() {
  if (onUpdate) Posiziona();
}

void AspectRatioFitter3D::Regola() {
  if (!telecamera || !quadratoDaTenereNellaVista) return;
  Vec3 size = quadratoDaTenereNellaVista->WorldBounds().Size();
  // The larger need wins: a sprite of 8 by 3 at an aspect of 2 needs a height of max(3, 4), so
  // half of it is 2.
  telecamera->halfHeight = std::max(size.y, size.x / telecamera->Aspect()) / 2;
}

void AspectRatioFitter3D::OnFirstFrame() {
  if (onStart) Regola();
}
void AspectRatioFitter3D::OnFrame() {
  if (onUpdate) Regola();
}

void AspectRatioScala::Scala() {
  Camera* camera = telecamera ? telecamera.Get() : Object().GetInParents<Camera>();
  if (!camera) return;
  float distance = camera->nearDistance + distanzaDaNearClipPlane;
  // Half the view is the right scale because the object is two units wide.
  Vec2 half = camera->ViewSizeAt(distance) / 2;
  if (rapportoQuadrato) half.x = half.y = std::max(half.x, half.y);
  Object().SetLocalPosition({0, 0, distance});
  Object().SetLocalScale({half.x, half.y, half.y});
}

void ScalaInBaseAdAltezza::OnAfterFrame() {
  float present = Coordinata(Object().Position(), asse);
  for (const IntervalloScala& i : intervalli) {
    float part = (present - i.coordinataA) / (i.coordinataB - i.coordinataA);
    // Written as a negation so that NaN, from an interval with equal ends, is skipped too. With
    // the default interval, a coordinate of 5 gives 0.5 and a scale of 1.5.
    if (!(part >= 0 && part <= 1)) continue;
    Object().SetLocalScale(Lerp(i.scalaA, i.scalaB, std::clamp(i.curvaScala.Evaluate(part), 0.f, 1.f)));
    i.eventoOnUpdate.Raise(part);
  }
}

void SpriteGroup::SetAlfa(float newAlfa) {
  alfa = colore.a = newAlfa;
  sprites.ForEach([&](Color& present, Color) { present.a = newAlfa; });
}
void SpriteGroup::SetColore(Color newColore) {
  alfa = newColore.a;
  sprites.ForEach([&](Color& present, Color) { present = newColore; });
}

void SpriteStretcher::Allunga() {
  auto* sprite = Object().Get<Sprite>();
  if (!sprite || !vincoloA || !vincoloB) return;
  float distance = (vincoloA->Position() - vincoloB->Position()).Length();
  // Only the width changes: a distance of 4 with an offset of 0.5 gives 3.5.
  sprite->size = {distance * modificatoreScala - offset, sprite->Size().y};
}
void SpriteStretcher::OnFirstFrame() {
  if (onStart) Allunga();
}
void SpriteStretcher::OnFrame() {
  if (onUpdate) Allunga();
}

void RandomSpriteCasuale::CambiaSprite() {
  int count = int(listaSprite.size());
  if (count == 0) return;
  // The first change has no predecessor, so it takes indiceIniziale or a random picture even with
  // `ciclo`. Later the modulo leads from the last picture back to the first.
  bool isFirst = cambiEffettuati++ == 0;
  if (isFirst && indiceIniziale) return Cambia(*indiceIniziale);
  Cambia(ciclo && !isFirst ? (indiceAttuale + 1) % count : Random::Get().Below(count));
}
void RandomSpriteCasuale::Cambia(int indice) {
  indiceAttuale = indice;
  if (auto* sprite = Object().Get<Sprite>()) sprite->picture = listaSprite.at(indice);
}
void RandomSpriteCasuale::OnEnable() {
  if (onEnable && !onStart) CambiaSprite();
}
void RandomSpriteCasuale::OnFirstFrame() {
  if (onStart && !onEnable) CambiaSprite();
}

void Righello::Inizializza() {
  auto make = [&](Ref<SceneObject>& end, const char* name, float x) {
    // An end that is already set keeps its place, so this can be called again.
    if (end) return;
    end = Object().AddChild(name);
    end->SetPosition(Object().Position() + Vec3{x, 0});
  };
  make(uno, "A", 1);
  make(due, "B", -1);
}

float Righello::Misura() const { return uno && due ? (uno->Position() - due->Position()).Length() * modificatore : 0; }
std::string Righello::TestoMisura() const { return fmt::format("{:.{}f}", Misura(), cifreDecimali); }

// Waits a moment, so that this frame rate replaces any that is set while the app starts.
Routine SbloccaFPS::ApplicaDopo() {
  co_await RealSeconds(0.1f);
  ApplicaFPS();
}

void SbloccaFPS::ApplicaFPS() {
  // Negative values such as -1 become 0.
  if (App* app = App::Current()) app->frameRate = std::max(maxFPS, 0);
}
