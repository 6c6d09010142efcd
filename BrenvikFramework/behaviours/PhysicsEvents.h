#pragma once

#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/physics/Physics3D.h"
#include "engine/sound/AudioSource.h"

// Components that turn what happens in the world into events or sounds, and some that change its physics.

// Raises events for everything that touches its object, or only for objects with certain tags or enough speed.
class TriggerCollisionCallback : public Component, public ContactListener2D, public ContactListener3D {
 public:
  // The least relative speed of the two objects for collision events, in units per second. Trigger events ignore it.
  float sogliaImpatto = 0;
  // With a list, even an empty one, only objects with one of its tags count.
  std::optional<std::vector<std::string>> compareTag;
  // The Stay events are raised in every physics step between Enter and Exit.
  Event<Collider3D&> eventoTriggerEnter, eventoTriggerStay, eventoTriggerExit;
  Event<const Contact3D&> eventoCollisionEnter, eventoCollisionStay, eventoCollisionExit;
  Event<Collider2D&> eventoTriggerEnter2D, eventoTriggerStay2D, eventoTriggerExit2D;
  Event<const Contact2D&> eventoCollisionEnter2D, eventoCollisionStay2D, eventoCollisionExit2D;
  // Writes each event to the log.
  bool debugLog = false;

  void OnCollisionEnter(const Contact2D& contact) override;
  void OnCollisionExit(Collider2D& other) override;
  void OnTriggerEnter(Collider2D& other) override;
  void OnTriggerExit(Collider2D& other) override;
  // Raises the 2D Stay events from the remembered contacts. The 3D ones come from the physics.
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
  // Remembers contacts even while the callback is off, as they may still exist when it is on again.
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

  // Comes after the callback among the object's components, so that the callback still finds a contact when it ends.
  Ref<Memoria> touching;
};

// Tells when its object comes into the view of any camera, and when no camera sees it any more.
class VisibileCallback : public Component {
 public:
  Event<> eventoOnVisible, eventoOnInvisible;

  void OnAfterFrame() override;
  void OnDisable() override;

 private:
  void SetVisible(bool isNow);

  // Not copied: a copy has not been seen yet.
  Transient<bool> isVisible;
};

// Raises its event on its first frame, or whenever it is enabled.
class EventoTrigger : public Component {
 public:
  bool onStart = true, onEnable = false;
  // The name of a method that is called before the event, such as "Board.Restart" (see NamedMembers.h).
  std::optional<std::string> sendMessage;
  Event<> evento;

  void ChiamaEvento();
  void OnEnable() override;
  void OnFirstFrame() override;
};

// Hides an object, which may be its own, and shows it after a delay in game time.
class DelayedEffect : public Component {
 public:
  float delay = 0.5f;
  Ref<SceneObject> effectPrefab;

  void ActivateEffect();
  void OnFirstFrame() override;
};

// Pushes a 3D body all the time.
class ApplicaForzaCostante : public Component {
 public:
  Vec3 forzaDaAggiungere;
  // The body of its own object unless set.
  Ref<Body3D> myRigid;

  // Normal, double and triple gravity for a body of mass 1, if the world has its usual gravity.
  void GravitaNormale() { SetGravita({}); }
  void GravitaDoppia() { SetGravita({0, -9.81f}); }
  void GravitaTripla() { SetGravita({0, -19.62f}); }
  void SetGravita(Vec3 forza) { forzaDaAggiungere = forza; }

  void OnPhysicsStep() override;
};

// Sets the gravity of the world, in 2D or in 3D, on its first frame.
class GravitySetter : public Component {
 public:
  Dimensioni dimensioni = Dimensioni::Dimensione3D;
  Vec3 vettoreGravita;

  void ImpostaGravita() const;
  void OnFirstFrame() override { ImpostaGravita(); }
};

// Plays a sound when something hits its object, the louder the faster it comes.
class SuonoCollisione : public Component, public ContactListener2D, public ContactListener3D {
 public:
  std::vector<Clip> suoni;
  float sogliaRumore = 0.05f;
  // The volumes for a speed of 0 and of 100 units per second.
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

// Makes a looping source louder, and with `pitch` also higher, the faster an object moves.
class SuonoVariaConVelocita : public Component {
 public:
  Ref<AudioSource> audioSource;
  Ref<SceneObject> target;
  bool attivo = true;
  float volumeMinimo = 0, volumeMassimo = 1;
  bool pitch = false;
  float pitchMinimo = 0.8f, pitchMassimo = 1.2f;
  float velocitaLerp = 10;
  // The distance in one frame that gives the maximum volume and pitch.
  float deltaPosizionePerVariazioneMassima = 2;

  void OnCreate() override;
  void OnFrame() override;

 private:
  Vec3 oldPosizione;
  // Whether the target rested in the last frame. The movement after that is ignored, as it may be a jump.
  bool fermo = true;
};
