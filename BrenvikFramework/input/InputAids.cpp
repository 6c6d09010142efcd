#include "BrenvikFramework/input/InputAids.h"

#include "BrenvikFramework/BTransition.h"
#include "engine/ui/Canvas.h"

namespace {

void Show(SceneObject& object, bool on, Vec2 pixel = {}) {
  if (on) object.SetLocalPosition(PixelToLocal(*object.Parent(), pixel));
  if (on != object.IsActiveSelf()) on ? Appear(object) : Disappear(object);
}

}  // namespace

void VisualizzatoreTocchi::OnFirstFrame() {
  prefabAlone->SetActive(false);
  prefabDito->SetActive(false);
  for (int i = 0; i < numeroDitaMassime; ++i) listaAloni.emplace_back(Instantiate(*prefabAlone, prefabAlone->Parent()));
}

void VisualizzatoreTocchi::OnFrame() {
  auto touches = Input::Get().Touches();
  Show(*prefabDito, touches.size() == 1, touches.empty() ? Vec2{} : touches[0].position);
  if (targetDito) {
    Vec2 way = (targetDito->Position() - prefabDito->Position()).XY();
    prefabDito->SetRotation(Quaternion::AroundZ(way.Angle() - 90));
  }
  for (std::size_t i = 0; i < listaAloni.size(); ++i) {
    bool isTouched = touches.size() > 1 && i < touches.size();
    Show(*listaAloni[i], isTouched, isTouched ? touches[i].position : Vec2{});
  }
}
