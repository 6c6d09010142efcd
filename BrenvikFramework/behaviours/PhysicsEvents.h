#pragma once

#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/physics/Physics3D.h"
#include "engine/sound/AudioSource.h"

// Components that turn what happens in the world into events that a scene binds, and settings of its physics.

// Hears of everything that touches its object, or only of what has certain tags or comes fast enough.
class TriggerCollisionCallback : public Component, public ContactListener2D, public ContactListener3D {
 public:
  // Units per second that the two must have against each other, whether they meet, touch or part; triggers know no
  // speed.
  float sogliaImpatto = 0;
  // With a list, even an empty one, only objects with one of its tags count.
  std::optional<std::vector<std::string>> compareTag;
  // Those in the middle come in every physics step between the two others.
  Event<Collider3D&> eventoTriggerEnter, eventoTriggerStay, eventoTriggerExit;
  Event<const Contact3D&> eventoCollisionEnter, eventoCollisionStay, eventoCollisionExit;
  Event<Collider2D&> eventoTriggerEnter2D, eventoTriggerStay2D, eventoTriggerExit2D;
  Event<const Contact2D&> eventoCollisionEnter2D, eventoCollisionStay2D, eventoCollisionExit2D;
  // Writes each of them to the log.
  bool debugLog = false;

  void OnCollisionEnter(const Contact2D& contact) override;
  void OnCollisionExit(Collider2D& other) override;
  void OnTriggerEnter(Collider2D& other) override;
  void OnTriggerExit(Collider2D& other) override;
  // Those of space come by themselves, those of the plane are remembered.
  void OnPhysicsStep() override;
  void OnCreate() override;

  void OnCollisionEnter(const Contact3D& contact) override;
  void OnCollisionStay(const Contact3D& contact) override;
  void OnCollisionExit(const Contact3D& contact) override;
  void OnTriggerEnter(Collider3D& other) override;
  void OnTriggerStay(Collider3D& other) override;
  void OnTriggerExit(Collider3D& other) override;

 private:
  struct Touch {
    Ref<Collider2D> other;
    Vec2 point, normal;
  };
  // Remembers also while the callback is off, as what lies there then still does afterwards.
  struct Memoria : Component, ContactListener2D {
    Transient<std::vector<Touch>> triggers, collisions;

    static void Forget(std::vector<Touch>& touches, const Collider2D& other);
    void OnCollisionEnter(const Contact2D& contact) override;
    void OnCollisionExit(Collider2D& other) override { Forget(*collisions, other); }
    void OnTriggerEnter(Collider2D& other) override { triggers->push_back({other, {}, {}}); }
    void OnTriggerExit(Collider2D& other) override { Forget(*triggers, other); }
    void OnDisable() override;
  };

  Contact2D ContactNow(const Touch& touch) const;
  template <class Collider>
  void TellTrigger(const char* what, Collider& other, const Event<Collider&>& event) const;
  template <class Contact>
  void TellCollision(const char* what, const Contact& contact, const Event<const Contact&>& event) const;
  bool Counts(const char* what, const SceneObject& other) const;

  // Stands behind the callback on the object, so that it forgets last.
  Ref<Memoria> touching;
};

// Tells when its object comes into the view of any camera, and when the last one has lost it.
class VisibileCallback : public Component {
 public:
  Event<> eventoOnVisible, eventoOnInvisible;

  void OnAfterFrame() override;
  void OnDisable() override;

 private:
  void SetVisible(bool isNow);

  // A copy has not been seen yet.
  Transient<bool> isVisible;
};

// Raises its event when the scene begins, or whenever it is enabled.
class EventoTrigger : public Component {
 public:
  bool onStart = true, onEnable = false;
  // A member for NamedMembers to call before, such as "Board.Restart".
  std::optional<std::string> sendMessage;
  Event<> evento;

  void ChiamaEvento();
  void OnEnable() override;
  void OnFirstFrame() override;
};

// Shows an object only after a while of game time, also when that is its own.
class DelayedEffect : public Component {
 public:
  float delay = 0.5f;
  Ref<SceneObject> effectPrefab;

  void ActivateEffect();
  void OnFirstFrame() override;
};

// Pushes a body in space all the time.
class ApplicaForzaCostante : public Component {
 public:
  Vec3 forzaDaAggiungere;
  // That of its own object unless set.
  Ref<Body3D> myRigid;

  // On top of the world's own, for a body of mass 1.
  void GravitaNormale() { SetGravita({}); }
  void GravitaDoppia() { SetGravita({0, -9.81f}); }
  void GravitaTripla() { SetGravita({0, -19.62f}); }
  void SetGravita(Vec3 forza) { forzaDaAggiungere = forza; }

  void OnPhysicsStep() override;
};

// The gravity of the world from its first frame on: of what moves in the plane, or in space.
class GravitySetter : public Component {
 public:
  Dimensioni dimensioni = Dimensioni::Dimensione3D;
  Vec3 vettoreGravita;

  void ImpostaGravita() const;
  void OnFirstFrame() override { ImpostaGravita(); }
};

// Sounds when something hits its object, the louder the faster.
class SuonoCollisione : public Component, public ContactListener2D, public ContactListener3D {
 public:
  std::vector<Clip> suoni;
  float sogliaRumore = 0.05f;
  // At speed 0 and at 100 units per second.
  float volumeMinimoImpatto = 0, volumeMassimoImpatto = 1;
  float modificatoreVolume = 1;
  float randomPitch = 0.1f;
  // With a list only objects with one of its tags count.
  std::optional<std::vector<std::string>> tagConsentite;
  LayerMask layerConsentiti = ALL_LAYERS;

  // The speed in units per second.
  void Impatto(float velocita, const SceneObject& oggetto) const;
  void OnCollisionEnter(const Contact2D& contact) override { Hear(contact); }
  void OnCollisionEnter(const Contact3D& contact) override { Hear(contact); }

 private:
  void Hear(const auto& contact) const { Impatto(contact.relativeVelocity.Length(), contact.other.Object()); }
};

// Makes a looping source louder, and higher, the faster an object moves.
class SuonoVariaConVelocita : public Component {
 public:
  Ref<AudioSource> audioSource;
  Ref<SceneObject> target;
  bool attivo = true;
  float volumeMinimo = 0, volumeMassimo = 1;
  bool pitch = false;
  float pitchMinimo = 0.8f, pitchMassimo = 1.2f;
  float velocitaLerp = 10;
  // The way in one frame that gives the most.
  float deltaPosizionePerVariazioneMassima = 2;

  void OnCreate() override;
  void OnFrame() override;

 private:
  Vec3 oldPosizione;
  // It has not moved in the last frame. The first way counts for nothing, as it may come from anywhere.
  bool fermo = true;
};
