#include "BrenvikFramework/input/Draggable.h"

// ---- What a finger holds ----

Vec3 Draggable::Vincolo::Anchor() const {
  const SceneObject& body = owner->Object();
  return owner->centerOfMass && !owner->usaOffset ? body.Position() : body.ToWorld(posizioneIniziale);
}

void Draggable::Vincolo::SetPosizione(Vec3 verso) {
  posizione = verso;
  const auto& limit = owner->opzioniDistanzaMassima;
  Vec3 anchor = Anchor(), way = verso - anchor;
  float length = way.Length();
  if (!limit || length <= limit->distanzaMassimaVincolo) return;
  posizione = anchor + way * (limit->distanzaMassimaVincolo / length);
  std::optional<Asse> free = limit->asseDaEscluderePerIlCalcoloDellaDistanza;
  if (free && owner->layerMaskCollider) {
    posizione = BrenvikFramework::Modifica(posizione, *free, BrenvikFramework::Coordinata(verso, *free));
  }
}

Draggable::Vincolo* Draggable::TrovaVincoloConToccoAssociato(const BTouch& tocco) {
  auto found = std::ranges::find(*listaVincoli, &tocco, [](const Vincolo& v) { return v.tocco.Get(); });
  return found == listaVincoli->end() ? nullptr : &*found;
}

Draggable::Vincolo& Draggable::CreaVincolo(BTouch& tocco) {
  if (listaVincoli->empty()) ApplicaOpzioniRigidbody(opzioniRigidbodyPreso);
  return listaVincoli->emplace_back(Vincolo{this, tocco, Object().ToLocal(tocco.positionWorld), tocco.positionWorld});
}

void Draggable::DistruggiVincolo(const BTouch& tocco) {
  bool wasHeld = std::erase_if(*listaVincoli, [&](const Vincolo& v) { return v.tocco == &tocco; });
  if (wasHeld && listaVincoli->empty()) ApplicaOpzioniRigidbody(opzioniRigidbodyIniziali);
}

void Draggable::DistruggiTuttiVincoli() {
  if (!std::exchange(*listaVincoli, {}).empty()) ApplicaOpzioniRigidbody(opzioniRigidbodyIniziali);
}

void Draggable::ApplicaOpzioniRigidbody(const OpzioniRigidbody& opzioni) {
  auto* body = Object().Get<Body2D>();
  if (!body) return;
  body->linearDrag = opzioni.drag;
  body->angularDrag = opzioni.angularDrag;
}

// ---- Fingers ----

void Draggable::OnFirstFrame() {
  auto* body = Object().Get<Body2D>();
  if (!body) return EngineLog::Error("DRAGGABLE: il gameobject non ha Rigidbody!");
  opzioniRigidbodyIniziali = {body->linearDrag, body->angularDrag};
}

void Draggable::OnPress(BTouch& tocco) {
  auto* body = Object().Get<Body2D>();
  if (!body || NumeroVincoli() >= vincoliMassimiSuOggetto) return;
  if (ignoraKinematic && body->kind == BodyKind::Kinematic) return;
  CreaVincolo(tocco);
  if (NumeroVincoli() == 1) eventoOnBeginDrag.Raise(tocco);
}

void Draggable::OnKeep(BTouch& tocco) {
  Camera* camera = telecamera ? telecamera.Get() : tocco.GetTouchable().GetCamera();
  Vincolo* vincolo = TrovaVincoloConToccoAssociato(tocco);
  if (!camera || !vincolo) return;
  float distance = camera->WorldToPixel(Object().Position()).z;
  Vec2 finger = camera->PixelToWorld({tocco.posizionePixel, distance}).XY();
  if (layerMaskBloccaRaycast && IsOn(finger, *layerMaskBloccaRaycast, *camera)) return;
  if (layerMaskCollider && !IsOn(finger, *layerMaskCollider, *camera)) return;
  vincolo->SetPosizione(Vec3(finger, vincolo->Anchor().z));
}

bool Draggable::IsOn(Vec2 point, LayerMask layers, const Camera& camera) const {
  Collider2D* hit = Physics2D::Get().FirstAt(point, {.layers = layers});
  return hit && camera.WorldToPixel(hit->Object().Position()).z <= distanzaRaycast;
}

void Draggable::OnRelease(BTouch& tocco) {
  if (!TrovaVincoloConToccoAssociato(tocco)) return;
  DistruggiVincolo(tocco);
  if (!listaVincoli->empty()) return;
  if (auto* body = Object().Get<Body2D>()) body->velocity *= modificatorePotenzaThrow;
  eventoOnEndDrag.Raise(tocco);
}

void Draggable::OnPhysicsStep() {
  auto* body = Object().Get<Body2D>();
  for (const Vincolo& vincolo : *listaVincoli) {
    Vec2 anchor = vincolo.Anchor().XY(), force = (vincolo.posizione.XY() - anchor) * potenza;
    float strength = force.Length();
    if (strength > forzaMassimaPerVincolo) force *= forzaMassimaPerVincolo / strength;
    if (tipoForza2D == TipoForza::Impulse) force = force / PHYSICS_STEP;
    body->Push(force, centerOfMass ? Object().Position().XY() : anchor);
  }
}
