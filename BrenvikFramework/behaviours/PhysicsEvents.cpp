#include "BrenvikFramework/behaviours/PhysicsEvents.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/helpers/NamedMembers.h"
#include "engine/draw/Camera.h"

namespace {

bool HasListedTag(const Collider2D& collider, const std::optional<std::vector<std::string>>& tags) {
  return !tags || std::ranges::find(*tags, collider.Object().tag) != tags->end();
}

}  // namespace

// ---- TriggerCollisionCallback ----

bool TriggerCollisionCallback::Counts(const char* contact, const Collider2D& other) const {
  bool counts = HasListedTag(other, compareTag);
  if (counts && debugLog) EngineLog::Info(contact);
  return counts;
}

void TriggerCollisionCallback::OnCollisionEnter(const Contact2D& contact) {
  if (contact.relativeVelocity.Length() < sogliaImpatto) return;
  touching->collisions.emplace_back(contact.other);
  if (Counts("OnCollisionEnter2D", contact.other)) eventoCollisionEnter2D.Raise(contact);
}

void TriggerCollisionCallback::OnCollisionExit(Collider2D& other) {
  std::erase(touching->collisions, &other);
  if (Counts("OnCollisionExit2D", other)) eventoCollisionExit2D.Raise(other);
}

void TriggerCollisionCallback::OnTriggerEnter(Collider2D& other) {
  touching->triggers.emplace_back(other);
  if (Counts("OnTriggerEnter2D", other)) eventoTriggerEnter2D.Raise(other);
}

void TriggerCollisionCallback::OnTriggerExit(Collider2D& other) {
  std::erase(touching->triggers, &other);
  if (Counts("OnTriggerExit2D", other)) eventoTriggerExit2D.Raise(other);
}

void TriggerCollisionCallback::OnPhysicsStep() {
  auto tell = [&](const char* contact, std::vector<Ref<Collider2D>>& others, const Event<Collider2D&>& event) {
    std::erase_if(others, [](const Ref<Collider2D>& other) { return !other || !other->IsActiveAndEnabled(); });
    for (const Ref<Collider2D>& other : std::vector(others)) {
      if (other && Counts(contact, *other)) event.Raise(*other);
    }
  };
  tell("OnTriggerStay2D", touching->triggers, eventoTriggerStay2D);
  tell("OnCollisionStay2D", touching->collisions, eventoCollisionStay2D);
}

// ---- Events of the scene ----

void VisibileCallback::OnAfterFrame() {
  auto* drawable = Object().Get<Drawable>();
  Camera* camera = Camera::Main();
  if (!drawable || !camera) return;
  Bounds bounds = drawable->WorldBounds();
  Rect view = Rect::Around(camera->Object().Position().XY(), camera->ViewSize());
  bool isNow = drawable->IsActiveAndEnabled() && view.Overlaps(Rect::Between(bounds.min.XY(), bounds.max.XY()));
  if (std::exchange(isVisible, isNow) == isNow) return;
  if (const Event<>& event = isNow ? eventoOnVisible : eventoOnInvisible; event.IsBound()) event.Raise();
}

void EventoTrigger::ChiamaEvento() {
  if (sendMessage) NamedMembers::SendMessage(*sendMessage);
  if (evento.IsBound()) evento.Raise();
}

void EventoTrigger::OnEnable() {
  if (onEnable) ChiamaEvento();
}
void EventoTrigger::OnFirstFrame() {
  if (onStart) ChiamaEvento();
}

void DelayedEffect::OnFirstFrame() {
  if (!effectPrefab) return;
  effectPrefab->SetActive(false);
  // A tween's call, as a routine would end with the activity of this object.
  BrenvikTween::DelayedCall(
      *effectPrefab, [effect = effectPrefab] { effect->SetActive(true); }, delay);
}

void ApplicaForzaCostante::OnPhysicsStep() {
  if (auto* body = Object().Get<Body2D>()) body->Push(forzaDaAggiungere, Object().Position().XY());
}

// ---- Sounds ----

void SuonoCollisione::OnCollisionEnter(const Contact2D& contact) {
  float speed = contact.relativeVelocity.Length();
  bool isOnLayer = layerConsentiti >> contact.other.Object().layer & 1;
  if (speed < sogliaRumore || !isOnLayer || !HasListedTag(contact.other, tagConsentite) || !AudioManager::IsCreato()) {
    return;
  }
  float volume = Lerp(volumeMinimoImpatto, volumeMassimoImpatto, speed / 100) * modificatoreVolume;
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
  float way = attivo ? (position - oldPosizione.value_or(position)).Length() : 0;
  oldPosizione = position;
  float speed = std::min(way / deltaPosizionePerVariazioneMassima, 1.f);
  float share = std::clamp(Clock::Get().DeltaTime() * velocitaLerp, 0.f, 1.f);
  audioSource->SetVolume(Lerp(audioSource->Volume(), Lerp(volumeMinimo, volumeMassimo, speed), share));
  if (pitch) audioSource->SetPitch(Lerp(audioSource->Pitch(), Lerp(pitchMinimo, pitchMassimo, speed), share));
}
