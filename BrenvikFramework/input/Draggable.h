#pragma once

#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "BrenvikFramework/input/BTouchable.h"

// Lets fingers pull a 2D or 3D body like springs, each at the point that it has grabbed. A scene binds the three
// handlers to the events of the object's touchable; `OnRelease` also to its onCancel.
class Draggable : public Component {
 public:
  // The main camera unless set.
  Ref<Camera> telecamera;
  // Force per unit of distance, and the most that one finger can exert.
  float potenza = 50;
  float forzaMassimaPerVincolo = 100;
  // A force works for the length of a physics step, an impulse all at once.
  enum class TipoForza { Force, Impulse };
  TipoForza tipoForza = TipoForza::Force, tipoForza2D = TipoForza::Force;
  int vincoliMassimiSuOggetto = 5;
  // Pulls at the body's middle, which does not turn it.
  bool centerOfMass = false;
  // With `centerOfMass`: still brings the grabbed point to the finger, and not the centre.
  bool usaOffset = false;
  // The body is pulled along a plane that faces the camera; otherwise it keeps its distance from the camera.
  bool usaPianoOrthographic = true;
  // With these set, the body follows only while the finger is on a collider of the first and on none of the second, no
  // farther from the camera than `distanzaRaycast`.
  std::optional<LayerMask> layerMaskCollider, layerMaskBloccaRaycast;
  float distanzaRaycast = 100;
  // Beyond a certain distance from the point that it holds, a finger pulls no harder.
  struct OpzioniDistanzaMassima {
    float distanzaMassimaVincolo = 10;
    // There is no limit along this axis. Only with `layerMaskCollider`.
    std::optional<Asse> asseDaEscluderePerIlCalcoloDellaDistanza{};
  };
  std::optional<OpzioniDistanzaMassima> opzioniDistanzaMassima;
  // When set, kinematic bodies can't be grabbed.
  bool ignoraKinematic = false;
  // The drag of a body; `opzioniRigidbodyPreso` applies while it is held.
  struct OpzioniRigidbody {
    float drag, angularDrag;
  };
  OpzioniRigidbody opzioniRigidbodyPreso{5, 10};
  // The body's speed is multiplied by this when the last finger lets go.
  float modificatorePotenzaThrow = 1;
  Event<BTouch&> eventoOnBeginDrag, eventoOnEndDrag;

  // The pull of one finger: the point that it holds, and the place to which it pulls that point.
  struct Vincolo {
    Ref<Draggable> owner;
    Ref<BTouch> tocco;
    // The grabbed point, in the body's own coordinates.
    Vec3 posizioneIniziale;
    Vec3 posizione;
    // The result of DistanzaDallOggettoAllaCamera when the finger took hold.
    float distanza = 0;

    // The point of the body that is pulled.
    Vec3 Anchor() const;
    // Sets where the finger pulls to, no farther away than `opzioniDistanzaMassima` allows.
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
  // Moves a point along the camera's direction to the near plane.
  Vec3 PuntoProiettatoSulPianoDellaCamera(Vec3 punto) const;
  // From the near plane, or from the camera, to the point that the finger would hold.
  float DistanzaDallOggettoAllaCamera(const BTouch& tocco) const;

  void OnPress(BTouch& tocco);
  void OnKeep(BTouch& tocco);
  void OnRelease(BTouch& tocco);

  void OnFirstFrame() override;
  void OnPhysicsStep() override;
  void OnDisable() override { DistruggiTuttiVincoli(); }

 private:
  Camera* GetCamera() const { return telecamera ? telecamera.Get() : Camera::Main(); }
  // The ray whose point at the distance `vincolo.distanza` lies under the finger.
  Ray RayOf(const Vincolo& vincolo, const Camera& camera) const;
  // Where the ray meets a collider of the layers. 2D colliders are checked at the given distance.
  std::optional<Vec3> FindHit(const Ray& ray, float distance, LayerMask layers) const;

  Transient<std::vector<Vincolo>> listaVincoli;
  OpzioniRigidbody opzioniRigidbodyIniziali{};
};
