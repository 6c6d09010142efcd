/*
 * Animates position, rotation and scale by running a progress from 0 to 1 and feeding it through a
 * curve. The first frame stores the object's state at rest; after that OnFrame passes time to
 * Avanza, which raises events and hands the curve's value to the derived class's Applica. Some
 * classes replace OnFrame to turn steadily, to update less often or to react to movement.
 */
#include "BrenvikFramework/behaviours/Motions.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"

using namespace BrenvikFramework;

namespace {

const AnimationCurve THERE_AND_BACK{{0, 0}, {0.5f, 1}, {1, 0}};
const AnimationCurve ONE_WAY{{0, 0}, {1, 1}};
const AnimationCurve SWING{
    {0, 0, 7.305895f, 7.305895f}, {0.25f, 1}, {0.5f, 0, -6.919f, -6.919f}, {0.75f, -1}, {1, 0, 7.27f, 7.27f}};

}  // namespace

// ---- The cycle ----

float CyclicMotion::DeltaTime() const {
  return timeIndipendent ? Clock::Get().UnscaledDeltaTime() : Clock::Get().DeltaTime();
}

void CyclicMotion::OnFirstFrame() {
  PrendiRiposo();
  *hasRiposo = true;
}

void CyclicMotion::OnFrame() {
  if (isPlaying) Avanza(DeltaTime());
}

void CyclicMotion::PlayOneShot() {
  percentualeProgresso = 0;
  // Without this reset, events before the point reached earlier would be skipped in the new run.
  progressoPrecedente = -1;
  isPlaying = isOneShot = true;
}

void CyclicMotion::EndOneShot() {
  percentualeProgresso = 0;
  isPlaying = isOneShot = false;
  // Before the first frame no state at rest has been stored, and applying a value would overwrite
  // the object's real one.
  if (*hasRiposo) Applica(ValoreFinale());
}

void CyclicMotion::OnDisable() {
  // A one-shot that is cut off returns to rest instead of staying halfway; a repeating cycle keeps
  // its progress.
  if (isOneShot) EndOneShot();
}

void CyclicMotion::Avanza(float seconds) {
  if (pausa < pausaTraAnimazioni) {
    pausa += seconds;
    return;
  }
  percentualeProgresso += seconds * velocita;
  for (const EventoAnimazione& e : eventiAnimazione) {
    // The lower bound is inclusive and the upper one is not, so an event at 0.5 is raised once,
    // whether progress goes from 0.48 to 0.52 or stops exactly at 0.5 first.
    bool isPassed = percentualeProgresso > e.percentualeProgresso && e.percentualeProgresso >= progressoPrecedente;
    if (isPassed && e.evento.IsBound()) Guarded("An animation's event", [&] { e.evento.Raise(); });
  }
  if (percentualeProgresso > 1) {
    // The excess over 1 is dropped, and clearing pausa starts the next rest.
    percentualeProgresso = progressoPrecedente = pausa = 0;
    if (isOneShot) return EndOneShot();
  }
  progressoPrecedente = percentualeProgresso;
  float phase = percentualeProgresso - offsetAnimazione;
  // A progress of 0.1 with an offset of 0.3 gives -0.2, which wraps to 0.8.
  Applica(curva.Evaluate(phase < 0 ? phase + 1 : phase));
}

// ---- Muovi ----

Muovi::Muovi() : CyclicMotion(5, THERE_AND_BACK) {}

bool Muovi::InParent() const { return isLocale || Object().Get<RectPlace>(); }

void Muovi::PrendiRiposo() { inizio = InParent() ? PostoLocale(Object()) : Object().Position(); }

void Muovi::Applica(float valore) {
  Vec3 position = inizio + vettoreMovimento * valore;
  if (posizioneIniziale && posizioneFinale) {
    // Both ends are read anew each time, so they may move; vettoreMovimento is then ignored.
    Object().SetPosition(Lerp(posizioneIniziale->Position(), posizioneFinale->Position(), valore));
  } else {
    InParent() ? SetPostoLocale(Object(), position) : Object().SetPosition(position);
  }
}

// ---- Rotazione ----

Rotazione::Rotazione() : CyclicMotion(1, ONE_WAY) {}

void Rotazione::PlayOneShot() {
  if (tipoRotazione == TipoRotazione::Curva) return CyclicMotion::PlayOneShot();
  EngineLog::Warning("Rotazione: usa una curva di animazione!");
}

void Rotazione::OnFrame() {
  if (tipoRotazione == TipoRotazione::Curva) return CyclicMotion::OnFrame();
  if (!isPlaying) return;
  Quaternion turn = Quaternion::FromEuler(rotazione * (DeltaTime() * 100)), present = Object().Rotation();
  // Multiplying on the right turns about the object's own axes, on the left about the world's.
  Object().SetRotation(coordinateLocali ? present * turn : turn * present);
}

void Rotazione::Applica(float valore) {
  // This sets the whole local rotation, so the one it had before is not kept.
  Object().SetLocalRotation(Quaternion::AroundAxis(Versore(asseRotazione), valore * 360));
}

// ---- Pendolo ----

Pendolo::Pendolo() : CyclicMotion(1, SWING) {}

void Pendolo::PrendiRiposo() { angoliIniziali = Object().LocalRotation().Euler(); }

void Pendolo::Applica(float valore) {
  // Angles that are read back from a rotation may differ from those that it was made of, so they are read only after
  // something else has changed it.
  if (Object().LocalRotation() != rotazione) angoli = Object().LocalRotation().Euler();
  // Only the swinging axis is replaced: from 10 degrees, with angolo 90 and a value of 0.5, it
  // becomes 55.
  angoli = Modifica(angoli, asseRotazione, Coordinata(angoliIniziali, asseRotazione) + valore * angolo);
  rotazione = Quaternion::FromEuler(angoli);
  Object().SetLocalRotation(rotazione);
}

// ---- Scala ----

Scala::Scala() : CyclicMotion(5, THERE_AND_BACK) {}

void Scala::PrendiRiposo() { scalaIniziale = Object().LocalScale(); }

void Scala::OnFrame() {
  if (!isPlaying) return;
  trascorso += DeltaTime();
  timerAggiornamento += Clock::Get().UnscaledDeltaTime();
  if (timerAggiornamento < frequenzaAggiornamento) return;
  // The remainder counts towards the next update: 0.13 at an interval of 0.1 leaves 0.03. An
  // interval of 0 must not reach fmod, which would give NaN.
  timerAggiornamento = frequenzaAggiornamento > 0 ? std::fmod(timerAggiornamento, frequenzaAggiornamento) : 0;
  // All the time gathered since the last update is passed on, so fewer updates do not slow the
  // animation.
  Avanza(std::exchange(trascorso, 0));
}

void Scala::Applica(float valore) {
  Vec3 target = tipoScala == TipoScala::Relativa ? scalaIniziale * scalaFinale : scalaFinale;
  Object().SetLocalScale(Lerp(scalaIniziale, target, std::clamp(valore, 0.f, 1.f)));
}

void ScalaExtensionMethod::ScalaOneShot(SceneObject& oggetto) {
  if (auto* scala = oggetto.Get<Scala>()) scala->PlayOneShot();
}

// ---- SquashStretch ----

SquashStretch::SquashStretch() : CyclicMotion(1, SWING) {}

void SquashStretch::PrendiRiposo() {
  Vec3 scale = Object().LocalScale();
  if (scale.x != scale.y) EngineLog::Warning("SQUASH & STRETCH: non usare scale non uniformi!!!");
  altezza = scale.y;
  volume = scale.x * scale.x * scale.x;
  posizioneLocaleIniziale = Object().LocalPosition();
  posizioneOldFrame = Object().Position();
}

void SquashStretch::OnFrame() {
  if (isVelocityBased) {
    float wanted = Coordinata(Object().Position() - posizioneOldFrame, asse) * direzioneAsse;
    stretch = Lerp(stretch, wanted, std::clamp(Clock::Get().DeltaTime() * velocitaLerpVelocityBased, 0.f, 1.f));
  } else {
    CyclicMotion::OnFrame();
  }
  // This runs even when the cycle is not playing, so a stretch set from outside still shows.
  Aggiorna();
  // The stretching, which may lift the object, does not count as movement.
  posizioneOldFrame = Object().Position();
}

void SquashStretch::Aggiorna() {
  float most = std::max(modificatore, 1.f);
  // With a height of 1 and a modificatore of 3, a stretch of 1 gives 3, 0.5 gives 2 and -1 gives a
  // third.
  float length = altezza * Lerp(1, stretch > 0 ? most : 1 / most, std::min(std::abs(stretch), 1.f));
  // Width squared times length stays equal to the volume.
  float width = std::sqrt(volume / length);
  Object().SetLocalScale(Modifica(Vec3{width, width, width}, asse, length));
  if (!mantieniPivotAllaBase) return;
  // The centre rises by half the added length: in the case of 0.5 above, the length grows by 1 and
  // the lift is 0.5.
  float lift = stretch * altezza * (stretch > 0 ? (most - 1) / 2 : 1 / most);
  Object().SetLocalPosition(posizioneLocaleIniziale + Versore(asse) * lift);
}
