/*
 * Moves an object about its place of rest with a strength that is worked out anew in each frame,
 * and lets an object's scale pop with a tween. While a shaker is on, it adds up its constant
 * intensity, nearby volumes and running one-shot shakes, then travels from one random point to the
 * next. Volumes reach its list by hand, by a repeated search or by registering themselves.
 */
#include "BrenvikFramework/behaviours/Shaker.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "engine/base/Random.h"

using namespace BrenvikFramework;

float VolumeShaker::IntensitaA(Vec3 punto) const {
  float distance = (punto - Object().Position()).Length();
  return attivo && IsActiveAndEnabled() && distance <= raggio
             ? curvaFalloff.Evaluate(distance / raggio) * intensitaAlCentro
             : 0;
}

// Search::All also reaches shakers that are inactive now. One that is created later isn't told.
void VolumeShaker::RegistraVolume() {
  for (Shaker* shaker : World::Get().FindAll<Shaker>(Search::All)) shaker->RegistraVolume(*this);
}

void VolumeShaker::UnregistraVolume() {
  for (Shaker* shaker : World::Get().FindAll<Shaker>(Search::All)) shaker->UnregistraVolume(*this);
}

void VolumeShaker::Notifica(TipoNotificaRegister moment) {
  if (mandaEventiObserver && moment == notificaRegister) RegistraVolume();
}

void VolumeShaker::Notifica(TipoNotificaUnregister moment) {
  if (mandaEventiObserver && moment == notificaUnregister) UnregistraVolume();
}

void OneShotShake::Avanza(float deltaTime) {
  // A shake with a tempo of 0 is over from the start, so the division below never meets a zero.
  if (IsTerminato()) return;
  timerLifeTime += deltaTime;
  intensitaCorrente = curva.Evaluate(timerLifeTime / tempo) * intensita;
}

// The place of rest is taken once; moving the object later doesn't change it.
void Shaker::OnCreate() { riposo = da = verso = PostoLocale(Object()); }

void Shaker::OnEnable() {
  if (usaVolumi && cercaVolumiOnEnable) CercaVolumi();
}

void Shaker::CercaVolumi() {
  auto found = World::Get().FindAll<VolumeShaker>(prendiAncheVolumiInattivi ? Search::All : Search::ActiveOnly);
  listaVolumi.assign(found.begin(), found.end());
  timerRicerca = 0;
}

void Shaker::RegistraVolume(VolumeShaker& volume) {
  // Removing it first keeps a volume that registers twice from counting twice.
  UnregistraVolume(volume);
  if (metodoRicercaVolumi == TipoRicercaVolumi::Observer) listaVolumi.emplace_back(volume);
}

void Shaker::UnregistraVolume(VolumeShaker& volume) {
  if (metodoRicercaVolumi == TipoRicercaVolumi::Observer) std::erase(listaVolumi, &volume);
}

void Shaker::OneShot(float intensita, float tempo, AnimationCurve curva) {
  if (attivo) AggiungiOneShot(std::make_shared<OneShotShake>(intensita, tempo, std::move(curva)));
}

void Shaker::Attiva() {
  attivo = true;
  // Starts from where the object is now, which may be partway back to rest; riposo stays as it
  // was.
  da = verso = PostoLocale(Object());
  EstraiPunto();
}

void Shaker::EstraiPunto() {
  timer = 0;
  // The old goal must become the start before a new one is drawn, or the object would jump.
  da = verso;
  verso = riposo + Random::Get().OnUnitSphere() * modificatoreIntensita * intensita;
}

void Shaker::Disattiva() {
  attivo = false;
  std::function<void(Vec3)> move = [object = Ref<SceneObject>(Object())](Vec3 to) { SetPostoLocale(*object, to); };
  BrenvikTween::Valore(Object(), PostoLocale(Object()), riposo, tempoMovimento)->SetOnUpdate(std::move(move));
}

float Shaker::IntensitaVolumi(float deltaTime) {
  timerRicerca += deltaTime;
  bool isDue = timerRicerca >= frequenzaAggiornamentoRicercaVolumi;
  if (isDue && metodoRicercaVolumi == TipoRicercaVolumi::Continua) CercaVolumi();
  float sum = 0;
  for (const Ref<VolumeShaker>& volume : listaVolumi) {
    // A volume that has been destroyed may still be in the list.
    if (volume) sum += volume->IntensitaA(Object().Position());
  }
  return sum;
}

float Shaker::CalcolaIntensita(float deltaTime) {
  float sum = intensitaCostante + (usaVolumi ? IntensitaVolumi(deltaTime) : 0);
  for (const auto& oneShot : *listaOneShot) oneShot->Avanza(deltaTime);
  // Erased after advancing, so a shake adds nothing in the frame in which it ends: with a tempo of
  // 0.15 and steps of 0.02 that is the eighth.
  std::erase_if(*listaOneShot, [](const auto& oneShot) { return oneShot->IsTerminato(); });
  for (const auto& oneShot : *listaOneShot) sum += oneShot->GetIntensitaCorrente();
  return std::clamp(sum, 0.f, 1.f);
}

void Shaker::OnAfterFrame() {
  if (!attivo) return;
  float deltaTime = Clock::Get().DeltaTime();
  intensita = CalcolaIntensita(deltaTime);
  timer += deltaTime;
  float part = std::clamp(curvaMovimento.Evaluate(timer / tempoMovimento), 0.f, 1.f);
  SetPostoLocale(Object(), Lerp(da, verso, part));
  // Time beyond tempoMovimento is dropped. A new intensity thus shows from the next point on, not
  // on the way to the current one.
  if (timer >= tempoMovimento) EstraiPunto();
}

void Punch::OnEnable() {
  if (onEnable) Play();
}
void Punch::OnFirstFrame() {
  PrendiScala();
  if (onStart) Play();
}

void Punch::PrendiScala() {
  // Taken once, so a punch that interrupts another doesn't mistake the enlarged scale for the
  // normal one.
  if (!*scalaIniziale) *scalaIniziale = Object().LocalScale().z;
}

void Punch::Play() {
  PrendiScala();
  BrenvikTween::Cancella(*tweenPunch);
  *tweenPunch = BrenvikTween::Punch(Object(), scalaDaRaggiungere, **scalaIniziale, tempo, curvaAnimazione);
}
