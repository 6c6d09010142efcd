/*
 * Turns contacts, visibility and the start of objects into events, sounds and changes to the
 * physics. A contact passes the filters for speed and tag before its event is raised. The 2D side
 * also keeps a list of present touches in a second component, from which the Stay events and the
 * contact of an Exit are built, so that component must hear of an Exit after the callback does.
 * The other components work alone and look up what they act on when it is needed, so a missing
 * body, drawable or sound manager just means that nothing happens.
 */
#include "BrenvikFramework/behaviours/PhysicsEvents.h"

#include "BrenvikFramework/AudioManager.h"
#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/helpers/NamedMembers.h"
#include "engine/draw/Camera.h"

namespace {

bool HasListedTag(const SceneObject& object, const std::optional<std::vector<std::string>>& tags) {
  // No list lets everything pass, while an empty list finds no tag and lets nothing pass.
  return !tags || std::ranges::find(*tags, object.tag) != tags->end();
}

Vec2 VelocityOf(const SceneObject& object) {
  // The body may sit further up the tree than the collider. Without one the object counts as
  // resting.
  auto* body = object.GetInParents<Body2D>();
  return body ? body->velocity : Vec2{};
}

bool IsSeenBy(const Camera& camera, const Drawable& drawable) {
  auto [min, max] = drawable.WorldBounds();
  // Starts from a real corner, as an empty box at the origin would wrongly pull the bounds towards
  // (0, 0).
  Bounds seen{camera.WorldToViewport(min), camera.WorldToViewport(min)};
  for (float x : {min.x, max.x}) {
    for (float y : {min.y, max.y}) {
      // All eight corners are needed, because a turned camera can put any of them at the edge of
      // the view.
      for (float z : {min.z, max.z}) seen.Include(camera.WorldToViewport({x, y, z}));
    }
  }
  // The shift binds tighter than the &, so this reads one bit: with a mask of 8, layer 3 gives 8
  // >> 3 & 1 = 1.
  bool isDrawn = camera.layers >> drawable.Object().layer & 1;
  return isDrawn && seen.max.z > 0 && Rect::Between(seen.min.XY(), seen.max.XY()).Overlaps({0, 0, 1, 1});
}

}  // namespace

// ---- TriggerCollisionCallback ----

bool TriggerCollisionCallback::Counts(const char* what, const SceneObject& other) const {
  bool counts = HasListedTag(other, compareTag);
  if (counts && debugLog) EngineLog::Info(what);
  return counts;
}

template <class Collider>
void TriggerCollisionCallback::TellTrigger(const char* what, Collider& other, const Event<Collider&>& event) const {
  if (Counts(what, other.Object())) event.Raise(other);
}

template <class Contact>
void TriggerCollisionCallback::TellCollision(const char* what, const Contact& contact,
                                             const Event<const Contact&>& event) const {
  // The speed comes first because Counts writes to the log, which should show only contacts that
  // pass both filters. With a threshold of 2, a velocity of (1, 1) has length 1.41 and is dropped.
  if (contact.relativeVelocity.Length() >= sogliaImpatto && Counts(what, contact.other.Object())) event.Raise(contact);
}

void TriggerCollisionCallback::Memoria::Forget(std::vector<Touch>& touches, const Collider2D& other) {
  std::erase_if(touches, [&](const Touch& touch) { return touch.other == &other; });
}

void TriggerCollisionCallback::Memoria::OnCollisionEnter(const Contact2D& contact) {
  // Point and normal stay as they were at the first touch; only the velocity is worked out anew in
  // ContactNow.
  collisions->push_back({contact.other, contact.point, contact.normal});
}

// Touches from before do not raise Stay events after this; they have to be entered again.
void TriggerCollisionCallback::Memoria::OnDisable() {
  triggers->clear();
  collisions->clear();
}

void TriggerCollisionCallback::OnCreate() {
  if (!touching) touching = Object().Add<Memoria>();
}

// The contact, with the point where the two objects met, and their present relative velocity.
Contact2D TriggerCollisionCallback::ContactNow(const Touch& touch) const {
  // The other's velocity minus its own: (0, -3) against (0, 1) gives (0, -4), a speed of 4. The
  // touched collider must still exist, so callers check it first.
  return {*touch.other, touch.point, touch.normal, VelocityOf(touch.other->Object()) - VelocityOf(Object())};
}

void TriggerCollisionCallback::OnCollisionEnter(const Contact2D& contact) {
  TellCollision("OnCollisionEnter2D", contact, eventoCollisionEnter2D);
}

void TriggerCollisionCallback::OnCollisionExit(Collider2D& other) {
  std::vector<Touch>& touches = *touching->collisions;
  auto found = std::ranges::find_if(touches, [&](const Touch& touch) { return touch.other == &other; });
  // A touch that was not remembered is reported with a zero point and normal. The threshold
  // applies to the speed at parting, so a hard hit that ends slowly can raise Enter but no Exit.
  Touch touch = found == touches.end() ? Touch{other, {}, {}} : *found;
  TellCollision("OnCollisionExit2D", ContactNow(touch), eventoCollisionExit2D);
}

void TriggerCollisionCallback::OnTriggerEnter(Collider2D& other) {
  TellTrigger("OnTriggerEnter2D", other, eventoTriggerEnter2D);
}

void TriggerCollisionCallback::OnTriggerExit(Collider2D& other) {
  TellTrigger("OnTriggerExit2D", other, eventoTriggerExit2D);
}

void TriggerCollisionCallback::OnPhysicsStep() {
  // Drops colliders that are gone or disabled, then returns a copy, so that listeners can change
  // the remembered list during the loop.
  auto present = [](std::vector<Touch>& touches) {
    std::erase_if(touches, [](const Touch& touch) { return !touch.other || !touch.other->IsActiveAndEnabled(); });
    return touches;
  };
  // A listener may destroy what is touched, or this object.
  for (const Touch& touch : present(*touching->triggers)) {
    if (touching && touch.other) TellTrigger("OnTriggerStay2D", *touch.other, eventoTriggerStay2D);
  }
  // A trigger listener may have ended the memory, and the next loop would read through an empty
  // reference.
  if (!touching) return;
  for (const Touch& touch : present(*touching->collisions)) {
    if (touching && touch.other) TellCollision("OnCollisionStay2D", ContactNow(touch), eventoCollisionStay2D);
  }
}

// The 3D physics delivers a contact for each stage, so nothing is remembered here. The threshold
// holds for Stay too: a body that comes to rest stops raising it if sogliaImpatto is above 0.
void TriggerCollisionCallback::OnCollisionEnter(const Contact3D& contact) {
  TellCollision("OnCollisionEnter", contact, eventoCollisionEnter);
}
void TriggerCollisionCallback::OnCollisionStay(const Contact3D& contact) {
  TellCollision("OnCollisionStay", contact, eventoCollisionStay);
}
void TriggerCollisionCallback::OnCollisionExit(const Contact3D& contact) {
  TellCollision("OnCollisionExit", contact, eventoCollisionExit);
}
void TriggerCollisionCallback::OnTriggerEnter(Collider3D& other) {
  TellTrigger("OnTriggerEnter", other, eventoTriggerEnter);
}
void TriggerCollisionCallback::OnTriggerStay(Collider3D& other) {
  TellTrigger("OnTriggerStay", other, eventoTriggerStay);
}
void TriggerCollisionCallback::OnTriggerExit(Collider3D& other) {
  TellTrigger("OnTriggerExit", other, eventoTriggerExit);
}

// ---- Events of the scene ----

void VisibileCallback::OnAfterFrame() {
  auto* drawable = Object().Get<Drawable>();
  SetVisible(drawable && drawable->IsActiveAndEnabled() &&
             std::ranges::any_of(Camera::All(), [&](const Camera* camera) { return IsSeenBy(*camera, *drawable); }));
}

void VisibileCallback::OnDisable() {
  // Disabling only this component does not hide the object.
  if (!Object().IsActive()) SetVisible(false);
}

void VisibileCallback::SetVisible(bool isNow) {
  // Stores the new state before the event, so a listener that leads back here does not raise it
  // twice.
  if (std::exchange(*isVisible, isNow) == isNow) return;
  if (const Event<>& event = isNow ? eventoOnVisible : eventoOnInvisible; event.IsBound()) event.Raise();
}

void EventoTrigger::ChiamaEvento() {
  if (sendMessage) BrenvikFramework::SendMessage(*sendMessage);
  if (evento.IsBound()) evento.Raise();
}

// With both onEnable and onStart set, the event comes on enabling and again on the first frame.
void EventoTrigger::OnEnable() {
  if (onEnable) ChiamaEvento();
}
void EventoTrigger::OnFirstFrame() {
  if (onStart) ChiamaEvento();
}

void DelayedEffect::OnFirstFrame() {
  if (!effectPrefab) return;
  effectPrefab->SetActive(false);
  // Uses a tween, as the effect may be this object itself. It is inactive now, which would end a routine.
  BrenvikTween::DelayedCall(
      *effectPrefab,
      [self = Ref(this)] {
        // This component may be destroyed during the delay, so the call holds a reference and
        // checks it.
        if (self) self->ActivateEffect();
      },
      delay);
}

void DelayedEffect::ActivateEffect() {
  if (effectPrefab) effectPrefab->SetActive(true);
}

void ApplicaForzaCostante::OnPhysicsStep() {
  // Searched in each step, so a body that is added later is pushed as well.
  Body3D* body = myRigid ? myRigid.Get() : Object().Get<Body3D>();
  if (body) body->Push(forzaDaAggiungere);
}

// This changes the whole world, so the setter that runs last wins. In 2D the z part is dropped.
void GravitySetter::ImpostaGravita() const {
  if (dimensioni == Dimensioni::Dimensione2D) {
    Physics2D::Get().gravity = vettoreGravita.XY();
  } else {
    Physics3D::gravity = vettoreGravita;
  }
}

// ---- Sounds ----

void SuonoCollisione::Impatto(float velocita, const SceneObject& oggetto) const {
  bool isOnLayer = layerConsentiti >> oggetto.layer & 1;
  if (velocita < sogliaRumore || !isOnLayer || !HasListedTag(oggetto, tagConsentite) || !AudioManager::IsCreato()) {
    return;
  }
  // With the default volumes, a speed of 50 gives 0.5, which modificatoreVolume then scales.
  float volume = Lerp(volumeMinimoImpatto, volumeMassimoImpatto, velocita / 100) * modificatoreVolume;
  AudioManager::Instance()->Play(suoni, {.randomPitch = randomPitch, .volume = volume});
}

void SuonoVariaConVelocita::OnCreate() {
  if (!audioSource) return;
  audioSource->SetVolume(volumeMinimo);
  if (pitch) audioSource->SetPitch(pitchMinimo);
}

void SuonoVariaConVelocita::OnFrame() {
  if (!audioSource || !target) return;
  Vec3 position = target->Position();
  // Must read `fermo` before the next line renews it. The position is tracked even while `attivo`
  // is off, so switching it on causes no jump in the sound.
  float way = attivo && !fermo ? (position - oldPosizione).Length() : 0;
  fermo = position == oldPosizione;
  oldPosizione = position;
  float speed = std::min(way / deltaPosizionePerVariazioneMassima, 1.f);
  // Clamped so that a long frame cannot overshoot: 0.2 s * 10 would be 2. At 0.02 s the share is
  // 0.2, so a volume of 0 with a goal of 0.5 becomes 0.1.
  float share = std::clamp(Clock::Get().DeltaTime() * velocitaLerp, 0.f, 1.f);
  audioSource->SetVolume(Lerp(audioSource->Volume(), Lerp(volumeMinimo, volumeMassimo, speed), share));
  if (pitch) audioSource->SetPitch(Lerp(audioSource->Pitch(), Lerp(pitchMinimo, pitchMassimo, speed), share));
}
