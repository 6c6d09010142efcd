#include "BrenvikFramework/input/Draggable.h"

void Draggable::OnPress(BTouch& tocco) {
  auto* body = Object().Get<Body2D>();
  if (!body) return EngineLog::Error("DRAGGABLE: il gameobject non ha Rigidbody!");
  if (NumeroVincoli() >= vincoliMassimiSuOggetto || (ignoraKinematic && body->kind == BodyKind::Kinematic)) return;
  if (listaVincoli->empty()) {
    dragIniziale = std::exchange(body->linearDrag, dragPreso);
    angularDragIniziale = std::exchange(body->angularDrag, angularDragPreso);
    eventoOnBeginDrag.Raise(tocco);
  }
  listaVincoli->push_back({tocco, Object().ToLocal(tocco.positionWorld), tocco.positionWorld.XY()});
}

void Draggable::OnKeep(BTouch& tocco) {
  Camera* camera = tocco.GetTouchable().GetCamera();
  auto vincolo = std::ranges::find(*listaVincoli, &tocco, [](const Vincolo& v) { return v.tocco.Get(); });
  if (!camera || vincolo == listaVincoli->end()) return;
  Vec2 finger = camera->PixelToWorld(tocco.positionPixel).XY();
  auto isOn = [&](LayerMask layers) { return !Physics2D::Get().At(finger, {.layers = layers}).empty(); };
  if (layerMaskBloccaRaycast && isOn(*layerMaskBloccaRaycast)) return;
  if (layerMaskCollider && !isOn(*layerMaskCollider)) return;
  Vec2 anchor = Anchor(*vincolo), away = finger - anchor;
  float length = away.Length();
  if (distanzaMassimaVincolo && length > *distanzaMassimaVincolo) away *= *distanzaMassimaVincolo / length;
  vincolo->posizione = anchor + away;
}

void Draggable::OnRelease(BTouch& tocco) {
  if (std::erase_if(*listaVincoli, [&](const Vincolo& v) { return v.tocco == &tocco; }) == 0) return;
  if (!listaVincoli->empty()) return;
  LetGo();
  Object().Get<Body2D>()->velocity *= modificatorePotenzaThrow;
  eventoOnEndDrag.Raise(tocco);
}

void Draggable::LetGo() {
  auto* body = Object().Get<Body2D>();
  body->linearDrag = dragIniziale;
  body->angularDrag = angularDragIniziale;
}

void Draggable::DistruggiTuttiVincoli() {
  if (!std::exchange(*listaVincoli, {}).empty()) LetGo();
}

Vec2 Draggable::Anchor(const Vincolo& vincolo) const {
  return centerOfMass && !usaOffset ? Object().Position().XY() : Object().ToWorld(vincolo.puntoLocale).XY();
}

void Draggable::OnPhysicsStep() {
  auto* body = Object().Get<Body2D>();
  for (const Vincolo& vincolo : *listaVincoli) {
    Vec2 anchor = Anchor(vincolo), force = (vincolo.posizione - anchor) * potenza;
    float strength = force.Length();
    if (strength > forzaMassimaPerVincolo) force *= forzaMassimaPerVincolo / strength;
    body->Push(force, centerOfMass ? Object().Position().XY() : anchor);
  }
}
