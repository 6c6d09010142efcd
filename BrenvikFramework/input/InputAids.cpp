/*
 * Marks touches by comparing their number with that of the frame before: a change starts a
 * transition, while positions are set in every frame. One touch moves the pointing finger; from
 * two on, copies made on the first frame take over, matched by index in the list of touches.
 * Touches beyond numeroDitaMassime therefore get no halo.
 */
#include "BrenvikFramework/input/InputAids.h"

#include "BrenvikFramework/BTransition.h"
#include "engine/ui/Canvas.h"

namespace {

void Place(SceneObject& object, Vec2 pixel) { object.SetLocalPosition(PixelToLocal(*object.Parent(), pixel)); }

}  // namespace

void VisualizzatoreTocchi::OnFirstFrame() {
  if (!prefabDito || !prefabAlone) {
    EngineLog::Warning("VisualizzatoreTocchi: there is nothing to show touches with");
    return SetEnabled(false);
  }
  prefabAlone->SetActive(false);
  prefabDito->SetActive(false);
  SceneObject* container = containerAloni ? containerAloni.Get() : prefabAlone->Parent();
  for (int i = 0; i < numeroDitaMassime; ++i) listaAloni.emplace_back(Instantiate(*prefabAlone, container));
}

void VisualizzatoreTocchi::CompariDito() { Appear(*prefabDito); }
void VisualizzatoreTocchi::ScompariDito() { Disappear(*prefabDito); }

void VisualizzatoreTocchi::PosizionaDito(Vec2 posizione) {
  Place(*prefabDito, posizione);
  if (!targetDito) return;
  Vec2 way = (targetDito->Position() - prefabDito->Position()).XY();
  // The image must point upwards when unrotated: a target straight above gives 90 - 90 = 0.
  prefabDito->SetRotation(Quaternion::AroundZ(way.Angle() - 90));
}

void VisualizzatoreTocchi::DisattivaAloni() {
  for (const Ref<SceneObject>& halo : listaAloni) halo->SetActive(false);
}

void VisualizzatoreTocchi::OnFrame() {
  auto touches = Input::Get().Touches();
  std::size_t now = touches.size(), before = std::exchange(oldNumeroTocchi, now);
  if (now == 1) PosizionaDito(touches[0].position);
  // A finger that is still fading is active, so only the number of touches tells whether to show it.
  if ((now == 1) != (before == 1)) now == 1 ? CompariDito() : ScompariDito();
  if (now < 2) return DisattivaAloni();
  for (std::size_t i = 0; i < listaAloni.size(); ++i) {
    SceneObject& halo = *listaAloni[i];
    bool isTouched = i < now;
    // A single touch had the finger instead of a halo, so going from 1 touch to 2 makes halos 0
    // and 1 both appear.
    bool wasTouched = before > 1 && i < before;
    if (isTouched) Place(halo, touches[i].position);
    if (isTouched != wasTouched) isTouched ? Appear(halo) : Disappear(halo);
  }
}
