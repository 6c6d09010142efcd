/*
 * Changes one property of an object from a start to a target over time. The setters store options
 * and return the tween for chaining. Avanza drives it: it initializes the tween if Play hasn't,
 * waits out the delay, raises progresso and lets Applica write the value; Completa follows one
 * step after the end is reached. Inizializza deals with rival tweens, collects the graphic
 * elements, reads the start values and then makes the target additive. Start and target are four
 * floats for every kind of tween, and tipo decides how they are read.
 */
#include "BrenvikFramework/Tween.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/Material.h"

using Numbers = std::array<float, 4>;

namespace {

Numbers Pack(Vec3 v) { return {v.x, v.y, v.z}; }
Numbers Pack(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
Numbers Pack(Color c) { return {c.r, c.g, c.b, c.a}; }
Vec3 ToVec3(const Numbers& n) { return {n[0], n[1], n[2]}; }
Quaternion ToQuaternion(const Numbers& n) { return {n[0], n[1], n[2], n[3]}; }
Color ToColor(const Numbers& n) { return {n[0], n[1], n[2], n[3]}; }

void Run(const Tween::Azione& action) {
  if (action) Guarded("A tween's callback", action);
}

template <class Value>
void Run(const std::function<void(Value)>& action, Value value) {
  if (action) Guarded("A tween's callback", [&] { action(value); });
}

}  // namespace

Tween::Tween(SceneObject& object, TipoTween tipo, float tempo) : object(object), tipo(tipo), tempo(tempo) {}
Tween::Tween(SceneObject& object, TipoTween tipo, float tempo, float valore) : Tween(object, tipo, tempo) {
  daRaggiungere = {valore};
}
Tween::Tween(SceneObject& object, TipoTween tipo, float tempo, Vec2 valore) : Tween(object, tipo, tempo) {
  daRaggiungere = {valore.x, valore.y};
}
Tween::Tween(SceneObject& object, TipoTween tipo, float tempo, Vec3 valore) : Tween(object, tipo, tempo) {
  daRaggiungere = Pack(valore);
}

// ---- Setters ----

TweenPtr Tween::SetDelay(float seconds) {
  delay = seconds;
  return Self();
}
TweenPtr Tween::SetCurvaAnimazione(AnimationCurve c) {
  curva = std::move(c);
  return Self();
}
TweenPtr Tween::SetFrom(Vec3 value) {
  iniziale = Pack(value);
  hasSetFrom = true;
  return Self();
}
TweenPtr Tween::SetFrom(float value) {
  // With an axis this fills the component that Applica reads for that axis. Without one it is the
  // first number, where single values and opacities are kept.
  iniziale[asse.value_or(0)] = value;
  hasSetFrom = true;
  return Self();
}
TweenPtr Tween::SetFrom(Quaternion value) {
  iniziale = Pack(value);
  hasSetFrom = true;
  return Self();
}
TweenPtr Tween::SetFrom(Color value) {
  iniziale = Pack(value);
  hasSetFrom = true;
  return Self();
}
TweenPtr Tween::SetIgnoraSeIsTweening(TipoTween tipoTweenDaControllare, bool on) {
  ignoraSeIsTweening = on ? std::optional(tipoTweenDaControllare) : std::nullopt;
  return Self();
}
TweenPtr Tween::SetLocalCoordinate(bool on) {
  localCoordinate = on;
  return Self();
}
TweenPtr Tween::SetCancellaTweenSimili(bool on) {
  cancellaTweenSimili = on;
  return Self();
}
TweenPtr Tween::SetRunOnFixedUpdate(bool on) {
  runOnFixedUpdate = on;
  return Self();
}
TweenPtr Tween::SetIgnoreTimeScale(bool on) {
  ignoreTimeScale = on;
  return Self();
}
TweenPtr Tween::SetAdditivo(bool on) {
  additivo = on;
  return Self();
}
TweenPtr Tween::SetNonCancellabile(bool on) {
  nonCancellabile = on;
  return Self();
}
TweenPtr Tween::SetIniziaInPausa(bool on) {
  inPausa = on;
  return Self();
}
TweenPtr Tween::SetNonEliminareOnComplete(bool on) {
  eliminaOnComplete = on;
  return Self();
}
TweenPtr Tween::SetAgisceSuiChildren(bool on) {
  agisceSuiChildren = on;
  return Self();
}
TweenPtr Tween::SetSharedMaterial(bool on) {
  usaSharedMaterial = on;
  return Self();
}
TweenPtr Tween::SetOnStart(Azione action) {
  onStart = std::move(action);
  return Self();
}
TweenPtr Tween::SetOnComplete(Azione action) {
  onComplete = std::move(action);
  return Self();
}
TweenPtr Tween::SetOnCancel(Azione action) {
  onCancel = std::move(action);
  return Self();
}
TweenPtr Tween::SetOnUpdate(Azione action) {
  onUpdate = std::move(action);
  return Self();
}
TweenPtr Tween::SetOnUpdate(std::function<void(float)> action) {
  onUpdateFloat = std::move(action);
  return Self();
}
TweenPtr Tween::SetOnUpdate(std::function<void(Vec2)> action) {
  onUpdateVector2 = std::move(action);
  return Self();
}
TweenPtr Tween::SetOnUpdate(std::function<void(Vec3)> action) {
  onUpdateVector3 = std::move(action);
  return Self();
}
TweenPtr Tween::SetOnUpdate(std::function<void(Color)> action) {
  onUpdateColor = std::move(action);
  return Self();
}

// ---- Life ----

TweenPtr Tween::Play() {
  // Takes the start values and cancels rivals now, not at the first step. Calling it again changes
  // nothing once the tween is initialized.
  if (!inizializzato && object) Inizializza();
  return Self();
}

float Tween::GetDeltaTime() const {
  // Comes first, so ignoreTimeScale has no effect on the step of such a tween.
  if (runOnFixedUpdate) return PHYSICS_STEP;
  return ignoreTimeScale ? Clock::Get().UnscaledDeltaTime() : Clock::Get().DeltaTime();
}

void Tween::Avanza(float step) {
  if (prontoPerEssereEliminato) return;
  if (!object) {
    // Without this, Cancella would return early for a protected tween, and it would stay
    // registered without an object.
    nonCancellabile = false;
    Cancella(true);
    return;
  }
  if (inPausa) return;
  if (!inizializzato && !Inizializza()) return;
  // The step that fills the delay moves nothing, and its excess is dropped. With a delay of 0.25
  // and steps of 0.1, the third step brings 0.3 and the fourth begins the movement.
  if (delayTrascorso < delay) {
    delayTrascorso += step;
    return;
  }
  // The action runs before onStart, and Completa follows in the same step.
  if (tipo == TipoTween::DelayedCall) {
    Run(azione);
    completato = true;
  }
  if (!std::exchange(startInvocato, true)) Run(onStart);
  if (!registrato) return;  // its own callback ended it
  if (completato) {
    Completa();
    return;
  }
  if (!object) return;  // its own callback destroyed it
  // Tweens in game time stand still while the time scale is 0, even those that take no time.
  if (step > 0) progresso = tempo > 0 ? std::min(progresso + step / tempo, 1.f) : 1;
  // Completion waits for the next step, so the end value is applied and onUpdate has run before
  // onComplete is called.
  if (progresso >= 1) completato = true;
  Applica(curva ? curva.Evaluate(progresso) : progresso);
  Run(onUpdate);
}

void Tween::Completa() {
  Run(onComplete);
  if (eliminaOnComplete) {
    BrenvikTween::Instance()->Rimuovi(*this);
  } else {
    // The tween takes no more steps after this, as Avanza returns at once.
    prontoPerEssereEliminato = true;
  }
}

void Tween::Cancella(bool chiamaEventoOnCancel) {
  if (nonCancellabile || !registrato) return;
  // Keeps the tween alive to the end of this method, since onCancel or Rimuovi may let go of other
  // references to it.
  TweenPtr alive = Self();
  // Emptied before it runs, so a callback that cancels this tween again doesn't call itself.
  if (chiamaEventoOnCancel) Run(std::exchange(onCancel, nullptr));
  BrenvikTween::Instance()->Rimuovi(*this);
}

void Tween::RimuoviTweenUguali() {
  // Unlike the cancelling in Inizializza, this makes no exception for the tween itself.
  for (const TweenPtr& tween : BrenvikTween::TweenSuGameObject(object.Get())) {
    if (tween->tipo == tipo) tween->Cancella(true);
  }
}

// ---- Values ----

bool Tween::Inizializza() {
  // Comes before the check below, which then finds only the tweens that this has left running.
  if (cancellaTweenSimili) BrenvikTween::CancellaTranne(object.Get(), this, tipo);
  // Gives way to a running tween of the stated kind and leaves without calling onCancel. A
  // protected tween skips the check, as Cancella would not remove it.
  if (ignoraSeIsTweening && !nonCancellabile && BrenvikTween::IsTweening(object.Get(), *ignoraSeIsTweening, this)) {
    Cancella(false);
    return false;
  }
  // The order matters: start colours are read from the elements, and an additive target is built
  // on the start values.
  PrendiElementi();
  PrendiValoriIniziali();
  if (additivo) RendiAdditivo();
  inizializzato = true;
  return true;
}

// Punches and jumps are left out, as PrendiValoriIniziali has already handled them.
void Tween::RendiAdditivo() {
  switch (tipo) {
    case TipoTween::Muovi:
    case TipoTween::Scala:
    case TipoTween::ValoreVector3:
      // A start of {1, 0, 0} and a target of {2, 0, 0} give {3, 0, 0}. Rotations are multiplied
      // instead, as quaternions don't add up to a combined turn.
      daRaggiungere = Pack(ToVec3(iniziale) + ToVec3(daRaggiungere));
      break;
    case TipoTween::Ruota:
      daRaggiungere = Pack(ToQuaternion(iniziale) * ToQuaternion(daRaggiungere));
      break;
    default:
      break;
  }
}

void Tween::PrendiElementi() {
  if (drawable) AggiungiElemento(*drawable);
  if (!agisceSuiChildren) return;
  for (DrawGroup* group : object->GetAllInChildren<DrawGroup>(Search::All)) elementi.emplace_back(*group);
  for (Drawable* each : object->GetAllInChildren<Drawable>(Search::All)) AggiungiElemento(*each);
}

void Tween::AggiungiElemento(Drawable& each) {
  auto* renderer = dynamic_cast<BrenvikFramework::Renderer*>(&each);
  if (!renderer) return void(elementi.emplace_back(each));
  // Each material becomes an element of its own, so materials of different colours each start from
  // their own.
  for (const auto& material : renderer->GetMaterials(!usaSharedMaterial)) {
    elementi.emplace_back(material, nomeProprietaColore);
  }
}

Vec3 Tween::Posizione() const { return localCoordinate ? object->LocalPosition() : object->Position(); }

void Tween::PrendiValoriIniziali() {
  switch (tipo) {
    case TipoTween::Muovi:
    case TipoTween::Salto:
      if (!hasSetFrom) iniziale = Pack(Posizione());
      // A jump's target is an offset: from {1, 2, 0}, a target of {3, 0, 0} ends at {4, 2, 0}.
      if (tipo == TipoTween::Salto) daRaggiungere = Pack(ToVec3(iniziale) + ToVec3(daRaggiungere));
      break;
    case TipoTween::Scala:
      if (!hasSetFrom) iniziale = Pack(object->LocalScale());
      break;
    case TipoTween::Punch:
      if (hasSetFrom) break;
      iniziale = Pack(object->LocalScale());
      // Here the target is a factor: a scale of 2 and a target of 1.5 give 3. With a given start
      // it is taken as it stands.
      daRaggiungere = Pack(ToVec3(iniziale) * ToVec3(daRaggiungere));
      break;
    case TipoTween::Ruota:
      if (!hasSetFrom) iniziale = Pack(localCoordinate ? object->LocalRotation() : object->Rotation());
      break;
    case TipoTween::Audio:
      if (!hasSetFrom && audioSource) iniziale = {audioSource->Volume()};
      break;
    case TipoTween::Colore:
    case TipoTween::Alfa: {
      // For an opacity only the alpha of this colour counts; it comes from the first number, where
      // SetFrom(float) puts it.
      Color given = tipo == TipoTween::Colore ? ToColor(iniziale) : Color{.a = iniziale[0]};
      // Children and materials show the given start at once. A single drawable keeps its look until the delay is over.
      bool showsAtOnce = hasSetFrom && (agisceSuiChildren || dynamic_cast<BrenvikFramework::Renderer*>(drawable.Get()));
      for (const ElementoGrafico& elemento : elementi) {
        if (showsAtOnce) tipo == TipoTween::Colore ? elemento.SetColore(given) : elemento.SetAlpha(given.a);
        // Must stay in step with elementi, because Applica pairs the two lists by index.
        coloriIniziali.push_back(hasSetFrom ? given : elemento.GetColore());
      }
      // onUpdateColor reports a single colour, which therefore runs from the start of the first
      // element.
      if (!hasSetFrom && !coloriIniziali.empty()) iniziale = Pack(coloriIniziali[0]);
      break;
    }
    // These have no property to read from the object, so they begin with what iniziale already
    // holds.
    case TipoTween::Default:
    case TipoTween::ValoreFloat:
    case TipoTween::ValoreVector2:
    case TipoTween::ValoreVector3:
    case TipoTween::DelayedCall:
      break;
  }
}

const Numbers& Tween::Corrente(float f) {
  // From 2 to 4, an f of 0.25 gives 2.5. The result is a reference to tweening, which the next
  // call overwrites.
  for (int i = 0; i < 4; ++i) tweening[i] = Lerp(iniziale[i], daRaggiungere[i], f);
  return tweening;
}

void Tween::Applica(float f) {
  // Colours, opacities and volumes never go beyond their target; everything else follows the curve.
  float clamped = std::clamp(f, 0.f, 1.f);
  switch (tipo) {
    case TipoTween::Muovi:
    case TipoTween::Salto: {
      // Has to be a copy, because the next line writes to tweening, where the result of Corrente
      // lies. A Bezier curve gives the whole position and leaves start and target unused.
      Numbers reached = curvaBezier ? Pack(curvaBezier->GetPosizione(f)) : Corrente(f);
      // With an axis, the other coordinates are read afresh in each step, so something else can
      // move the object along them meanwhile.
      tweening = asse ? Pack(Posizione()) : reached;
      if (asse) tweening[*asse] = reached[*asse];
      Vec3 position = ToVec3(tweening);
      localCoordinate ? object->SetLocalPosition(position) : object->SetPosition(position);
      break;
    }
    case TipoTween::Scala:
    case TipoTween::Punch:
      object->SetLocalScale(ToVec3(Corrente(f)));
      break;
    case TipoTween::Ruota: {
      Quaternion rotation = Quaternion::Slerp(ToQuaternion(iniziale), ToQuaternion(daRaggiungere), f);
      tweening = Pack(rotation);
      localCoordinate ? object->SetLocalRotation(rotation) : object->SetRotation(rotation);
      break;
    }
    case TipoTween::ValoreFloat:
      // Value tweens touch no object; their callback is the only way the number gets out.
      Run(onUpdateFloat, Corrente(f)[0]);
      break;
    case TipoTween::ValoreVector2:
      Run(onUpdateVector2, ToVec3(Corrente(f)).XY());
      break;
    case TipoTween::ValoreVector3:
      Run(onUpdateVector3, ToVec3(Corrente(f)));
      break;
    case TipoTween::Audio:
      if (audioSource) audioSource->SetVolume(Corrente(clamped)[0]);
      break;
    case TipoTween::Colore:
      for (std::size_t i = 0; i < elementi.size(); ++i) {
        // Every element runs from its own start to the common target, so different colours meet
        // only at the end.
        elementi[i].SetColore(Lerp(coloriIniziali[i], ToColor(daRaggiungere), clamped));
      }
      Run(onUpdateColor, ToColor(Corrente(clamped)));
      break;
    case TipoTween::Alfa:
      for (std::size_t i = 0; i < elementi.size(); ++i) {
        // The target opacity is in the first number, while the start is the alpha of the element's
        // own colour. From 0.8 to 0, half way gives 0.4.
        tweening[0] = Lerp(coloriIniziali[i].a, daRaggiungere[0], clamped);
        elementi[i].SetAlpha(tweening[0]);
      }
      break;
    case TipoTween::Default:
    case TipoTween::DelayedCall:
      break;
  }
}
