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
  UnregistraVolume(volume);
  if (metodoRicercaVolumi == TipoRicercaVolumi::Observer) listaVolumi.emplace_back(volume);
}

void Shaker::UnregistraVolume(VolumeShaker& volume) {
  if (metodoRicercaVolumi == TipoRicercaVolumi::Observer) std::erase(listaVolumi, &volume);
}

void Shaker::OneShot(float intensita, float tempo, AnimationCurve curva) {
  if (attivo) scosse->push_back({intensita, tempo, std::move(curva)});
}

void Shaker::Attiva() {
  attivo = true;
  timer = 0;
  da = verso = PostoLocale(Object());
}

void Shaker::Disattiva() {
  attivo = false;
  scosse->clear();
  std::function<void(Vec3)> move = [object = Ref<SceneObject>(Object())](Vec3 to) { SetPostoLocale(*object, to); };
  BrenvikTween::Valore(Object(), PostoLocale(Object()), riposo, tempoMovimento)->SetOnUpdate(std::move(move));
}

float Shaker::IntensitaVolumi(float deltaTime) {
  timerRicerca += deltaTime;
  bool isDue = timerRicerca >= frequenzaAggiornamentoRicercaVolumi;
  if (isDue && metodoRicercaVolumi == TipoRicercaVolumi::Continua) CercaVolumi();
  float sum = 0;
  for (const Ref<VolumeShaker>& volume : listaVolumi) {
    if (volume) sum += volume->IntensitaA(Object().Position());
  }
  return sum;
}

float Shaker::Intensita(float deltaTime) {
  float steady = intensitaCostante + (usaVolumi ? IntensitaVolumi(deltaTime) : 0), moments = 0;
  for (Scossa& scossa : *scosse) {
    scossa.trascorso += deltaTime;
    if (scossa.trascorso < scossa.tempo) {
      moments += scossa.curva.Evaluate(scossa.trascorso / scossa.tempo) * scossa.intensita;
    }
  }
  std::erase_if(*scosse, [](const Scossa& scossa) { return scossa.trascorso >= scossa.tempo; });
  return std::clamp(steady + moments, 0.f, 1.f);
}

void Shaker::OnAfterFrame() {
  if (!attivo) return;
  float deltaTime = Clock::Get().DeltaTime(), intensity = Intensita(deltaTime);
  timer += deltaTime;
  float part = std::clamp(curvaMovimento.Evaluate(timer / tempoMovimento), 0.f, 1.f);
  SetPostoLocale(Object(), Lerp(da, verso, part));
  if (timer < tempoMovimento) return;
  timer = 0;
  da = verso;
  verso = riposo + Random::Get().OnUnitSphere() * modificatoreIntensita * intensity;
}

void Punch::OnEnable() {
  if (onEnable) Play();
}
void Punch::OnFirstFrame() {
  if (onStart) Play();
}

void Punch::Play() {
  BrenvikTween::Cancella(*tweenPunch);
  *tweenPunch = BrenvikTween::Punch(Object(), scalaDaRaggiungere, scalaIniziale, tempo, curvaAnimazione);
}
