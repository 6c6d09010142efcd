/*
 * Makes objects follow, copy, face or trail a target, holds them within limits, and builds the
 * points of ropes and shadow lines. Several followers work out a goal from where the target is now
 * and cover a share of the remaining way, so they slow down as they come near. What they carry
 * between calls, such as an offset or a list of past places, is taken on the first frame or
 * gathered step by step.
 */
#include "BrenvikFramework/behaviours/Followers.h"

#include "engine/draw/Camera.h"

using namespace BrenvikFramework;

namespace {

// The part of the remaining way that is covered in this frame at `speed`; a speed of 0 covers all of it.
float Share(float speed, float deltaTime) { return speed == 0 ? 1 : std::clamp(speed * deltaTime, 0.f, 1.f); }
// At speed 5 and a frame of 0.02 seconds the share is 0.1. The clamp lets a long frame end at the
// goal, not beyond it.
float Share(float speed) { return Share(speed, Clock::Get().DeltaTime()); }

}  // namespace

void Segui::OnFirstFrame() {
  if (target) {
    // A shadow's local position depends on its parent, so it must be read before the parent is
    // dropped below.
    offset = isShadow ? Object().LocalPosition() - target->LocalPosition() : Object().Position() - target->Position();
  }
  if (isShadow) Object().SetParent(nullptr);
  rotazioneIniziale = Object().Rotation();
}

void Segui::OnAfterFrame() {
  if (!target) {
    if (isShadow) Object().Destroy();
    return;
  }
  // The two are equal only when the drawables are out of step with the target, so they are touched
  // only when its active state changes.
  if (rendererDisattivato == target->IsActive()) {
    rendererDisattivato = !target->IsActive();
    for (Drawable* drawable : Object().GetAll<Drawable>()) drawable->SetEnabled(!rendererDisattivato);
  }
  Vec3 present = Object().Position(), goal = target->Position() + offset;
  // A goal equal to the present coordinate leaves that axis unmoved, so something else may still
  // move the object along it.
  if (bloccaAssi.x) goal.x = present.x;
  if (bloccaAssi.y) goal.y = present.y;
  if (bloccaAssi.z) goal.z = present.z;
  Object().SetPosition(Lerp(present, goal, Share(velocitaFollow)));
  if (copiaRotazione) Object().SetRotation(rotazioneIniziale * target->Rotation());
}

void SeguiCatena::OnFrame() {
  if (!target) return;
  Vec3 present = Object().Position(), end = target->Position();
  // The goal lies on the line to the target, distanzaMinima short of it: from 0 towards 5 with a
  // distance of 1 it is 4. An object that is too near, at 4.5, is pushed back to 4.
  Vec3 goal = end - (end - present).Normalized() * distanzaMinima;
  // Unlike with Share, a speed of 0 stands still here.
  Object().SetPosition(Lerp(present, goal, std::clamp(velocitaFollow * Clock::Get().DeltaTime(), 0.f, 1.f)));
}

void SeguiCatenaFisso::OnPhysicsStep() {
  if (!attivo || !target) return;
  posizioniPassate->push_front(target->Position());
  if (std::ssize(*posizioniPassate) > posizioniPerFrame) posizioniPassate->pop_back();
  // Index 0 is this step's place, so index 30 is the place 30 steps ago, and the object first
  // moves on the 31st recorded step. If the list were trimmed to frameDiDistacco places or fewer,
  // it would never move.
  if (std::ssize(*posizioniPassate) > frameDiDistacco) Object().SetPosition(posizioniPassate->at(frameDiDistacco));
}

void CopiaAttributi::OnAfterFrame() {
  if (!target) return;
  float deltaTime = timeIndipendent ? Clock::Get().UnscaledDeltaTime() : Clock::Get().DeltaTime();
  SceneObject& object = Object();
  if (posizione) {
    Vec3 goal = target->Position() + offsetPosizione;
    object.SetPosition(Lerp(object.Position(), goal, Share(velocitaLerpPosizione, deltaTime)));
  }
  if (scala) {
    object.SetLocalScale(Lerp(object.LocalScale(), target->LocalScale(), Share(velocitaLerpScala, deltaTime)));
  }
  if (rotazione) {
    float share = Share(velocitaLerpRotazione, deltaTime);
    object.SetRotation(Quaternion::Slerp(object.Rotation(), target->Rotation(), share));
  }
}

void LookAt::OnFirstFrame() {
  if (guardaCamera && Camera::Main()) target = Camera::Main()->Object();
  if (soloOnStart) Look();
}

void LookAt::OnAfterFrame() {
  if (!soloOnStart) Look();
}

void LookAt::Look() {
  if (!target) return;
  Vec3 direction = Object().Position() - target->Position();
  if (x) direction.x = 0;
  if (y) direction.y = 0;
  if (z) direction.z = 0;
  // This replaces the direction found so far, so the ignored axes have no effect on it.
  if (allineaAsseTarget) direction = target->Rotation() * Vec3{0, 0, 1};
  if (invertiAsse) direction = -direction;
  // A zero direction gives nothing to turn to, so the object keeps its rotation.
  if (direction == Vec3{}) return;
  Object().SetRotation(asseLocalUp == Asse::Z ? LookRotation(direction)
                                              : Quaternion::Between(Versore(asseLocalUp), direction));
}

void ModificaAsse::OnAfterFrame() {
  Vec3 position = Object().Position();
  if (bloccaX) position.x = posizioneIniziale.x;
  if (bloccaY) position.y = posizioneIniziale.y;
  if (bloccaZ) position.z = posizioneIniziale.z;
  Object().SetPosition(position);
}

void LimitaPosizione::Limita() {
  if (!isAttivo) return;
  auto limit = [](float value, const Limiti& limits) {
    // The minimum is applied last: 3 with a maximum of 2 and a minimum of 5 becomes 2, then 5.
    if (limits.massimo) value = std::min(value, *limits.massimo);
    return limits.minimo ? std::max(value, *limits.minimo) : value;
  };
  Vec3 position = Object().Position();
  Object().SetPosition({limit(position.x, x), limit(position.y, y), limit(position.z, z)});
}

void Corda::OnFrame() {
  if (!lineRenderer || !puntoIniziale || !puntoFinale) return;
  Vec3 start = puntoIniziale->Position(), way = puntoFinale->Position() - start;
  // A rope of no length keeps the direction that it had.
  Vec3 along = way;
  if (direzioneCordaTransform && way.LengthSquared() < 1e-10f) {
    // This unit vector also counts as the length below; with the default limits it gives a stretch
    // of 0, fully slack.
    along = direzioneCordaTransform->Rotation() * Vec3{0, 0, 1};
  }
  float stretch = std::clamp((along.Length() - estensioneMinima) / (estensioneMassima - estensioneMinima), 0.f, 1.f);
  if (direzioneCordaTransform) direzioneCordaTransform->SetRotation(LookRotation(along));
  float angle = angoloRotazione * std::numbers::pi_v<float> / 180;
  Vec3 across{std::cos(angle), direzioneCordaTransform ? direzioneCordaTransform->LocalPosition().y : 0,
              std::sin(angle)};
  if (telecamera) across = along.Normalized().Cross(telecamera->Rotation() * Vec3{0, 0, 1});
  // The factor 1 - stretch flattens a taut rope whatever the curve says.
  float height = ampiezzaMassima * (1 - stretch) * curvaAmpiezza.Evaluate(stretch);
  lineRenderer->points.clear();
  for (int i = 0; i < risoluzione; ++i) {
    float part = float(i) / float(risoluzione);
    float wave = std::sin(part * float(frequenzaCreste) * 2 * std::numbers::pi_v<float>);
    lineRenderer->points.push_back(start + way * part + across * (height * wave));
  }
}

void OmbraDeformabile::OnAfterFrame() {
  if (!target || !ombra) return;
  Vec3 place = target->Position(), away = offset;
  auto heightBetween = [&](float low, float high) { return (place.y - low) / (high - low); };
  if (const auto& s = allontanaInBaseAdAltezza) {
    // The height is not clamped here: with a factor of 2 between 0 and 5, the offset doubles at
    // 2.5 and is five times as long at 10.
    away *= 1 + s->fattoreAllontamento * heightBetween(s->coordinataInBasso, s->coordinataInAlto);
  }
  Object().SetPosition(ModificaY(place, coordinataY) + away);
  ombra->SetRotation(target->Rotation());
  if (const auto& s = scalaInBaseAdAltezza) {
    float height = std::clamp(heightBetween(s->coordinataInBasso, s->coordinataInAlto), 0.f, 1.f);
    ombra->SetLocalScale(Lerp(s->scalaInBasso, s->scalaInAlto, height));
  }
  if (auto* drawable = ombra->Get<Drawable>()) drawable->SetEnabled(target->IsActive());
}

void OmbraLineRenderer::OnAfterFrame() {
  auto* line = Object().Get<Line>();
  if (!target || !line) return;
  line->points = target->points;
  for (Vec3& point : line->points) {
    point += offset;
    // Overrides come after the offset and so replace it on their axis.
    if (overrideX) point.x = *overrideX;
    if (overrideY) point.y = *overrideY;
    if (overrideZ) point.z = *overrideZ;
  }
  if (spessoreBordo) line->thickness = line->endThickness = *spessoreBordo;
}
