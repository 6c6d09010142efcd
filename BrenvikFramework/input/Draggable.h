#pragma once

#include "BrenvikFramework/input/BTouchable.h"
#include "engine/physics/Body2D.h"

// Lets fingers pull a body, each by the point where it took hold, like a spring. A scene binds the three handlers to
// the events of the object's touchable.
class Draggable : public Component {
 public:
  // Force per unit of distance, up to the most that one finger can do.
  float potenza = 50;
  float forzaMassimaPerVincolo = 100;
  int vincoliMassimiSuOggetto = 5;
  // Pulls at the body's middle, which does not turn it.
  bool centerOfMass = false;
  // Then the finger still keeps the point of the body where it took hold.
  bool usaOffset = false;
  // With these set, the body follows only while the finger is on a collider of the first and on none of the second.
  std::optional<LayerMask> layerMaskCollider, layerMaskBloccaRaycast;
  // The finger counts as no farther than this from the point that it holds.
  std::optional<float> distanzaMassimaVincolo;
  // Only bodies that move by themselves can be taken hold of.
  bool ignoraKinematic = false;
  // How the body is slowed down while it is held.
  float dragPreso = 5, angularDragPreso = 10;
  // The body's speed is multiplied by this when the last finger lets go.
  float modificatorePotenzaThrow = 1;
  Event<BTouch&> eventoOnBeginDrag, eventoOnEndDrag;

  int NumeroVincoli() const { return int(listaVincoli->size()); }

  void OnPress(BTouch& tocco);
  void OnKeep(BTouch& tocco);
  void OnRelease(BTouch& tocco);
  // Without the event.
  void DistruggiTuttiVincoli();

  void OnPhysicsStep() override;
  void OnDisable() override { DistruggiTuttiVincoli(); }

 private:
  struct Vincolo {
    Ref<BTouch> tocco;
    Vec3 puntoLocale;
    Vec2 posizione;
  };
  Vec2 Anchor(const Vincolo& vincolo) const;
  void LetGo();

  Transient<std::vector<Vincolo>> listaVincoli;
  float dragIniziale = 0, angularDragIniziale = 0;
};
