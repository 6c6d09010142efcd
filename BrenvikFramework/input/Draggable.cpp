/*
 * Turns the movement of fingers into forces on a body. A press creates a hold, which remembers the
 * grabbed point and its distance from the camera; each keep event casts the finger back into the
 * world at that distance and moves the hold's target; each physics step pushes the body from its
 * anchor towards the target. Body settings change with the first hold and return with the last, so
 * holds should be added and removed only through the methods here.
 */
#include "BrenvikFramework/input/Draggable.h"

namespace {

// Calls `call` with the object's 2D or 3D body. False when it has none.
template <class Call>
bool WithBody(const SceneObject& object, Call call) {
  // With both kinds of body the 2D one wins, as in Is3D. The call is compiled for both, so it may
  // use only what they share.
  if (auto* body = object.Get<Body2D>()) {
    call(*body);
  } else if (auto* solid = object.Get<Body3D>()) {
    call(*solid);
  } else {
    return false;
  }
  return true;
}

Vec3 Ahead(const Camera& camera) { return camera.Object().Rotation() * Vec3{0, 0, 1}; }

}  // namespace

// ---- What a finger holds ----

Vec3 Draggable::Vincolo::Anchor() const {
  // Worked out anew at each call, so the grabbed point moves and turns with the body.
  const SceneObject& body = owner->Object();
  return owner->centerOfMass && !owner->usaOffset ? body.Position() : body.ToWorld(posizioneIniziale);
}

void Draggable::Vincolo::SetPosizione(Vec3 verso) {
  posizione = verso;
  const auto& limit = owner->opzioniDistanzaMassima;
  Vec3 anchor = Anchor(), way = verso - anchor;
  float length = way.Length();
  if (!limit || length <= limit->distanzaMassimaVincolo) return;
  // Shortens the way but keeps its direction: with a limit of 10 and a target 25 away, 0.4 of it
  // remains.
  posizione = anchor + way * (limit->distanzaMassimaVincolo / length);
  std::optional<Asse> free = limit->asseDaEscluderePerIlCalcoloDellaDistanza;
  if (free && owner->IsTriggerColliderMode()) {
    posizione = BrenvikFramework::Modifica(posizione, *free, BrenvikFramework::Coordinata(verso, *free));
  }
}

// Compares touches by address. The pointer is valid only until a hold is added or removed.
Draggable::Vincolo* Draggable::TrovaVincoloConToccoAssociato(const BTouch& tocco) {
  auto found = std::ranges::find(*listaVincoli, &tocco, [](const Vincolo& v) { return v.tocco.Get(); });
  return found == listaVincoli->end() ? nullptr : &*found;
}

Draggable::Vincolo& Draggable::CreaVincolo(BTouch& tocco) {
  // Must come before the new hold is added, as only the first one changes the drag. The limit on
  // holds is checked in OnPress, not here.
  if (listaVincoli->empty()) ApplicaOpzioniRigidbody(opzioniRigidbodyPreso);
  return listaVincoli->emplace_back(Vincolo{this, tocco, Object().ToLocal(tocco.positionWorld), tocco.positionWorld,
                                            DistanzaDallOggettoAllaCamera(tocco)});
}

void Draggable::DistruggiVincolo(const BTouch& tocco) {
  // For a touch without a hold nothing is erased, and the drag stays as it is.
  bool wasHeld = std::erase_if(*listaVincoli, [&](const Vincolo& v) { return v.tocco == &tocco; });
  if (wasHeld && listaVincoli->empty()) ApplicaOpzioniRigidbody(opzioniRigidbodyIniziali);
}

void Draggable::DistruggiTuttiVincoli() {
  if (!std::exchange(*listaVincoli, {}).empty()) ApplicaOpzioniRigidbody(opzioniRigidbodyIniziali);
}

void Draggable::ApplicaOpzioniRigidbody(const OpzioniRigidbody& opzioni) {
  WithBody(Object(), [&](auto& body) {
    body.linearDrag = opzioni.drag;
    body.angularDrag = opzioni.angularDrag;
  });
}

// ---- Where the finger points ----

Vec3 Draggable::PuntoProiettatoSulPianoDellaCamera(Vec3 punto) const {
  Camera* camera = GetCamera();
  // The z of WorldToPixel is the depth before the camera: with a near plane at 1, a point at depth
  // 13 moves back by 12.
  return camera ? punto + Ahead(*camera) * (camera->nearDistance - camera->WorldToPixel(punto).z) : punto;
}

// Must measure from the same origin that RayOf uses, or the body would jump when it is grabbed.
float Draggable::DistanzaDallOggettoAllaCamera(const BTouch& tocco) const {
  Camera* camera = GetCamera();
  if (!camera) return 0;
  Vec3 held = centerOfMass && !usaOffset ? Object().Position() : tocco.positionWorld;
  Vec3 from =
      usaPianoOrthographic ? PuntoProiettatoSulPianoDellaCamera(held) : camera->RayThrough(tocco.posizionePixel).origin;
  return (held - from).Length();
}

Ray Draggable::RayOf(const Vincolo& vincolo, const Camera& camera) const {
  Vec2 pixel = vincolo.tocco->posizionePixel;
  if (!usaPianoOrthographic) return camera.RayThrough(pixel);
  // Finds the point under the finger at the held depth, then goes back to the near plane. The ray
  // runs parallel to the camera's direction, so with a perspective camera it lies under the finger
  // only at that depth.
  Vec3 place = camera.PixelToWorld({pixel, camera.nearDistance + vincolo.distanza});
  return {PuntoProiettatoSulPianoDellaCamera(place), Ahead(camera)};
}

std::optional<Vec3> Draggable::FindHit(const Ray& ray, float distance, LayerMask layers) const {
  if (Is3D()) {
    std::optional<RayHit3D> hit = Physics3D::Raycast(ray.origin, ray.direction, distanzaRaycast, layers);
    return hit ? std::optional(hit->point) : std::nullopt;
  }
  // Two-dimensional colliders have no depth to hit, so the point itself is tested. The range is
  // judged by the position of the collider's object along the ray.
  Vec3 point = ray.At(distance);
  Collider2D* hit = Physics2D::Get().FirstAt(point.XY(), {.layers = layers});
  bool isNear = hit && (hit->Object().Position() - ray.origin).Dot(ray.direction) <= distanzaRaycast;
  return isNear ? std::optional(point) : std::nullopt;
}

// ---- Fingers ----

void Draggable::OnFirstFrame() {
  bool hasBody = WithBody(Object(), [&](const auto& body) {
    // Has to run before the first hold, or the drag of a held body would be remembered as its
    // normal one.
    opzioniRigidbodyIniziali = {body.linearDrag, body.angularDrag};
  });
  if (!hasBody) EngineLog::Error("DRAGGABLE: il gameobject non ha Rigidbody!");
}

void Draggable::OnPress(BTouch& tocco) {
  bool isKinematic = false;
  bool hasBody = WithBody(Object(), [&](const auto& body) { isKinematic = body.kind == BodyKind::Kinematic; });
  if (!hasBody || (ignoraKinematic && isKinematic) || NumeroVincoli() >= vincoliMassimiSuOggetto) return;
  CreaVincolo(tocco);
  if (NumeroVincoli() == 1) eventoOnBeginDrag.Raise(tocco);
}

void Draggable::OnKeep(BTouch& tocco) {
  Camera* camera = GetCamera();
  Vincolo* vincolo = TrovaVincoloConToccoAssociato(tocco);
  if (!camera || !vincolo) return;
  Ray ray = RayOf(*vincolo, *camera);
  // Leaves the old target in place, so the body is still pulled to the last place that was
  // allowed. A miss in collider mode does the same.
  if (layerMaskBloccaRaycast && FindHit(ray, vincolo->distanza, *layerMaskBloccaRaycast)) return;
  std::optional<Vec3> target = ray.At(vincolo->distanza);
  if (IsTriggerColliderMode()) target = FindHit(ray, vincolo->distanza, *layerMaskCollider);
  if (target) vincolo->SetPosizione(*target);
}

void Draggable::OnRelease(BTouch& tocco) {
  // A finger that OnPress turned away has no hold, so its release neither throws the body nor ends
  // the drag.
  if (!TrovaVincoloConToccoAssociato(tocco)) return;
  DistruggiVincolo(tocco);
  if (!listaVincoli->empty()) return;
  // Comes after the drag is restored and before the event, so listeners find the body in its final
  // state.
  WithBody(Object(), [&](auto& body) { body.velocity *= modificatorePotenzaThrow; });
  eventoOnEndDrag.Raise(tocco);
}

void Draggable::OnPhysicsStep() {
  auto* body = Object().Get<Body2D>();
  auto* solid = Object().Get<Body3D>();
  for (const Vincolo& vincolo : *listaVincoli) {
    Vec3 anchor = vincolo.Anchor(), force = (vincolo.posizione - anchor) * potenza;
    // Depth is dropped before the length is taken, or it would use up part of the limit.
    if (body) force.z = 0;
    float strength = force.Length();
    if (strength > forzaMassimaPerVincolo) force *= forzaMassimaPerVincolo / strength;
    // A push lasts one step, so dividing by the step's length delivers the whole amount within it:
    // 100 over 0.02 s becomes 5000. The limit applies before this.
    if ((body ? tipoForza2D : tipoForza) == TipoForza::Impulse) force = force / PHYSICS_STEP;
    if (body) {
      // With `centerOfMass` the push acts at the middle even if `usaOffset` measures it from the
      // grabbed point, so it doesn't turn the body.
      body->Push(force.XY(), centerOfMass ? Object().Position().XY() : anchor.XY());
    } else if (solid) {
      solid->Push(force, centerOfMass ? std::nullopt : std::optional(anchor));
    }
  }
}
