#include "BrenvikFramework/input/InputAids.h"

#include "BrenvikFramework/BTransition.h"
#include "engine/ui/Canvas.h"

namespace {

void Show(SceneObject& object, bool on) {
  if (on != object.IsActiveSelf()) on ? Appear(object) : Disappear(object);
}

void Place(SceneObject& object, Vec2 pixel) { object.SetLocalPosition(PixelToLocal(*object.Parent(), pixel)); }

}  // namespace

void VisualizzatoreTocchi::OnFirstFrame() {
  prefabAlone->SetActive(false);
  prefabDito->SetActive(false);
  SceneObject* container = containerAloni ? containerAloni.Get() : prefabAlone->Parent();
  for (int i = 0; i < numeroDitaMassime; ++i) listaAloni.emplace_back(Instantiate(*prefabAlone, container));
}

void VisualizzatoreTocchi::CompariDito() { Show(*prefabDito, true); }
void VisualizzatoreTocchi::ScompariDito() { Show(*prefabDito, false); }

void VisualizzatoreTocchi::PosizionaDito(Vec2 posizione) {
  Place(*prefabDito, posizione);
  if (!targetDito) return;
  Vec2 way = (targetDito->Position() - prefabDito->Position()).XY();
  prefabDito->SetRotation(Quaternion::AroundZ(way.Angle() - 90));
}

void VisualizzatoreTocchi::DisattivaAloni() {
  for (const Ref<SceneObject>& halo : listaAloni) halo->SetActive(false);
}

void VisualizzatoreTocchi::OnFrame() {
  auto touches = Input::Get().Touches();
  if (touches.size() == 1) {
    DisattivaAloni();
    PosizionaDito(touches[0].position);
    return CompariDito();
  }
  ScompariDito();
  for (std::size_t i = 0; i < listaAloni.size(); ++i) {
    bool isTouched = i < touches.size();
    if (isTouched) Place(*listaAloni[i], touches[i].position);
    Show(*listaAloni[i], isTouched);
  }
}
