#pragma once

#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "BrenvikFramework/input/BTouchable.h"

// Lets fingers pull a body of the plane or in space, each by the point where it took hold, like a spring. A scene binds
// the three handlers to the events of the object's touchable; `OnRelease` also to its onCancel.
class Draggable : public Component {
 public:
  // The main camera unless set.
  Ref<Camera> telecamera;
  // Force per unit of distance, up to the most that one finger can do.
  float potenza = 50;
  float forzaMassimaPerVincolo = 100;
  // A force works for the length of a physics step, an impulse all at once.
  enum class TipoForza { Force, Impulse };
  TipoForza tipoForza = TipoForza::Force, tipoForza2D = TipoForza::Force;
  int vincoliMassimiSuOggetto = 5;
  // Pulls at the body's middle, which does not turn it.
  bool centerOfMass = false;
  // Then the finger still keeps the point of the body where it took hold.
  bool usaOffset = false;
  // The body is pulled along a plane that faces the camera, else around the eye at the same distance from it.
  bool usaPianoOrthographic = true;
  // With these set, the body follows only while the finger is on a collider of the first and on none of the second,
  // no farther from the camera than this.
  std::optional<LayerMask> layerMaskCollider, layerMaskBloccaRaycast;
  float distanzaRaycast = 100;
  // The finger counts as no farther than this from the point that it holds.
  struct OpzioniDistanzaMassima {
    float distanzaMassimaVincolo = 10;
    // While the finger must be on a collider: along this axis there is no limit.
    std::optional<Asse> asseDaEscluderePerIlCalcoloDellaDistanza{};
  };
  std::optional<OpzioniDistanzaMassima> opzioniDistanzaMassima;
  // Only bodies that move by themselves can be taken hold of.
  bool ignoraKinematic = false;
  // How a body is slowed down; while it is held in this way.
  struct OpzioniRigidbody {
    float drag, angularDrag;
  };
  OpzioniRigidbody opzioniRigidbodyPreso{5, 10};
  // The body's speed is multiplied by this when the last finger lets go.
  float modificatorePotenzaThrow = 1;
  Event<BTouch&> eventoOnBeginDrag, eventoOnEndDrag;

  // What one finger pulls at, and where to.
  struct Vincolo {
    Ref<Draggable> owner;
    Ref<BTouch> tocco;
    // Where it took hold, seen from the body.
    Vec3 posizioneIniziale;
    Vec3 posizione;
    // From the camera to what it holds.
    float distanza = 0;

    // The point of the body that is pulled.
    Vec3 Anchor() const;
    // No farther than the body allows.
    void SetPosizione(Vec3 verso);
  };
  bool Is2D() const { return Object().Get<Body2D>(); }
  bool Is3D() const { return !Is2D() && Object().Get<Body3D>(); }
  bool IsTriggerColliderMode() const { return layerMaskCollider.has_value(); }
  bool IsCameraPlaneMode() const { return !IsTriggerColliderMode(); }
  int NumeroVincoli() const { return int(listaVincoli->size()); }
  Vincolo* TrovaVincoloConToccoAssociato(const BTouch& tocco);
  // These three raise no event.
  Vincolo& CreaVincolo(BTouch& tocco);
  void DistruggiVincolo(const BTouch& tocco);
  void DistruggiTuttiVincoli();
  void ApplicaOpzioniRigidbody(const OpzioniRigidbody& opzioni);
  // Straight ahead of it, where the camera begins to see.
  Vec3 PuntoProiettatoSulPianoDellaCamera(Vec3 punto) const;
  // Of what the finger would hold: from there, or from the eye.
  float DistanzaDallOggettoAllaCamera(const BTouch& tocco) const;

  void OnPress(BTouch& tocco);
  void OnKeep(BTouch& tocco);
  void OnRelease(BTouch& tocco);

  void OnFirstFrame() override;
  void OnPhysicsStep() override;
  void OnDisable() override { DistruggiTuttiVincoli(); }

 private:
  Camera* GetCamera() const { return telecamera ? telecamera.Get() : Camera::Main(); }
  // Passes the finger's place at the distance of what it holds.
  Ray RayOf(const Vincolo& vincolo, const Camera& camera) const;
  // Where it meets a collider of the layers. One of the plane is met at the given distance.
  std::optional<Vec3> FindHit(const Ray& ray, float distance, LayerMask layers) const;

  Transient<std::vector<Vincolo>> listaVincoli;
  OpzioniRigidbody opzioniRigidbodyIniziali{};
};
