/*
 * Builds three kinds of buttons and keeps their look in step with their state. AddButton creates
 * the parts that all of them share and binds the events of BButton to PaperButton; the public
 * functions then add the text or icon. Every change of state or colour ends in Show, which derives
 * pictures, sizes, offsets and colours anew from the fields and the rectangle. Release alone adds
 * a movement on top of that, so it depends on Show having set the final position first.
 */
#include "toolkit/look/PaperButton.h"

#include <fmt/format.h>

namespace {

// The pictures of a shape and their measurements, in canvas units.
struct ShapePictures {
  // The height of the part of the raised picture that fills the button's rectangle; whatever the
  // picture has beyond it hangs below.
  float faceHeight;
  std::string_view up, down;
  std::string_view flat;
  float flatHeight;
  // How far the content moves down when pressed, before scaling.
  float drop = 6;
  // Whether the pictures keep their corners and thickness at any height. Otherwise they are scaled as a whole.
  bool stretches = false;
};
constexpr ShapePictures PILL{104, "kit/button", "kit/button-pressed", "kit/pill", 64};
constexpr ShapePictures DISC{92, "kit/disc", "kit/disc-pressed", "kit/disc-flat", 92};
constexpr ShapePictures KEY{64, "kit/key", "kit/key-pressed", "kit/round-12", 32, 5, true};

constexpr float SPRING_SECONDS = 0.2f;

const ShapePictures& PicturesOf(PaperButton::Shape shape) {
  if (shape == PaperButton::Shape::Key) return KEY;
  return shape == PaperButton::Shape::Pill ? PILL : DISC;
}

// A strip along the parent's top edge, as wide as the parent.
Placement FromTop(float height) {
  return {.anchorMin = TOP_LEFT, .anchorMax = TOP_RIGHT, .pivot = TOP, .size = {0, height}};
}

SoundParameters Clicks() {
  return {.sound = {FindClip("sounds/click"), FindClip("sounds/click2"), FindClip("sounds/click3")},
          .randomPitch = 0.03f};
}

// The parts are filled in after the component has been added, so Show has to tolerate missing
// ones, and the look is refreshed once more at the end. The images don't catch touches; the touch
// area of the button does.
BButton& AddButton(SceneObject& parent, std::string name, const Placement& placement, PaperButton::Shape shape,
                   Color color) {
  SceneObject& object = AddElement(parent, std::move(name), placement);
  object.Add<TouchArea>();
  auto& look = object.Add<PaperButton>(shape, color);
  look.face = AddElement(object, "Face", Filling()).Add<Image>();
  look.face->catchesTouches = false;
  if (shape == PaperButton::Shape::Pill) {
    look.light = AddElement(object, "Light", Filling()).Add<Image>();
    look.light->catchesTouches = false;
  }
  look.content = AddElement(object, "Content", Filling());

  auto& button = object.Add<BButton>();
  button.callback.onPress.Bind(&look, &PaperButton::Press);
  button.callback.onRelease.Bind(&look, &PaperButton::Release);
  // A finger that slides off the button releases it as well, so it doesn't stay down.
  button.callback.onExit.Bind(&look, &PaperButton::Release);
  button.callback.onActivate.Bind(&look, &PaperButton::Refresh);
  button.callback.onDeactivate.Bind(&look, &PaperButton::Refresh);
  button.sound.onPress = Clicks();
  look.Refresh();
  return button;
}

Image& AddGlyph(SceneObject& parent, std::string_view icon, float size) {
  Image& glyph = AddImage(parent, "Icon", At(CENTER, {}, {size, size}), fmt::format("kit/icon-{}", icon), Look::INK);
  glyph.catchesTouches = false;
  return glyph;
}

}  // namespace

void PaperButton::SetColor(Color newColor) {
  color = newColor;
  Show();
}

void PaperButton::SetFlat(bool flat, Color ink) {
  isFlat = flat;
  flatInk = ink;
  Show();
}

void PaperButton::Press() {
  isDown = true;
  Show();
}

void PaperButton::Release() {
  // Exit and release can both arrive for one touch. The second finds the button up and must not
  // start the spring again.
  if (!std::exchange(isDown, false)) return;
  // The old offset has to be read before Show overwrites it. For a pill 104 high, the content
  // springs from -6 to 0, while the face changes at once.
  float from = content->LocalPosition().y;
  Show();
  float to = content->LocalPosition().y;
  BrenvikTween::Valore(*content, from, to, SPRING_SECONDS)
      ->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut)
      ->SetIgnoreTimeScale()
      ->SetOnUpdate([content = content](float y) {
        if (content) content->SetLocalPosition({content->LocalPosition().x, y});
      });
}

void PaperButton::Show() {
  // The button is still being built.
  if (!face || !content) return;
  // A spring that is still running would overwrite the position set below.
  BrenvikTween::Cancella(content.Get());
  const ShapePictures& pictures = PicturesOf(shape);
  auto* button = Object().Get<BButton>();
  // While the button is being built it has no BButton yet and counts as active.
  bool isActive = !button || button->active;
  bool isRaised = isActive && !isFlat;
  float height = PlaceOf(Object()).Size().y;
  float pictureHeight = isRaised ? pictures.faceHeight : pictures.flatHeight;
  // A pill 80 high is scaled by 80/104, about 0.77, when raised, but by 80/64 = 1.25 when flat,
  // because the flat picture has another height. Its drop is then about 4.6 instead of 6. Keys
  // keep scale 1 and are stretched instead.
  float scale = pictures.stretches ? 1 : height / pictureHeight;
  float drop = isDown && isRaised ? pictures.drop * scale : 0;

  face->picture = FindPicture(!isRaised ? pictures.flat : isDown ? pictures.down : pictures.up).Scaled(scale);
  // The pictures of pressed buttons are already darker.
  face->color = !isActive ? Look::LINE : isDown && isFlat ? color.Darker(0.95f) : color;
  // What remains below the face: the thickness and the shadow. It is added to the height, and as
  // the strip hangs from the top edge, it extends below the rectangle without shifting the face.
  float thickness = face->picture.size.y - pictureHeight * scale;
  face->Place().SetPlacement(FromTop(height + thickness));
  if (light) {
    light->picture = FindPicture("kit/button-light").Scaled(scale);
    light->Place().SetPlacement(FromTop(light->picture.size.y));
    // The light follows the face down and is hidden when there is no raised face to shine on.
    light->Place().SetAnchoredPosition({0, -drop});
    light->Object().SetActive(isRaised);
  }
  PlaceOf(*content).SetAnchoredPosition({0, -drop});
  // Being disabled takes precedence over being flat, so a used-up letter that is also disabled
  // gets the faint ink.
  Color ink = !isActive ? Look::INK_FAINT : isFlat ? flatInk : Look::INK;
  if (label) label->color = ink;
  if (icon) icon->color = ink;
}

BButton& AddPaperButton(SceneObject& parent, std::string name, const Placement& placement, std::string text,
                        Color color, std::string_view icon) {
  BButton& button = AddButton(parent, std::move(name), placement, PaperButton::Shape::Pill, color);
  auto& look = *button.Object().Get<PaperButton>();
  // Tells the two usual heights apart: 104 gets the large text and icon, 80 the smaller ones.
  bool isLarge = PlaceOf(button.Object()).Size().y > 90;
  const TextStyle& style = isLarge ? Look::LARGE_BUTTON : Look::BUTTON;
  if (icon.empty()) {
    look.label = AddLabel(*look.content, "Text", Filling({.left = 36, .right = 36}), std::move(text), style);
    return button;
  }
  // With an icon, the row places the parts side by side, so the text can't fill the button as it
  // does above.
  look.content->Add<RowLayout>(LineSettings{.spacing = 12});
  float glyphSize = isLarge ? 60 : 48;
  look.icon = AddGlyph(*look.content, icon, glyphSize);
  if (text.empty()) return button;
  look.label = AddLabel(*look.content, "Text", At(CENTER, {}, {0, style.lineHeight}), std::move(text), style);
  // The label starts with width 0 and takes the width of its text, which the row needs to place it
  // beside the icon.
  look.label->Place().FitToContent(true, false);
  return button;
}

BButton& AddRoundButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon,
                        Color color) {
  BButton& button = AddButton(parent, std::move(name), placement, PaperButton::Shape::Disc, color);
  auto& look = *button.Object().Get<PaperButton>();
  // Touches slightly outside the disc also count.
  float size = PlaceOf(button.Object()).Size().x;
  // Brings the touch area to 112 units across: a disc of 92 gets 10 more on each side, one of 84
  // gets 14. A disc larger than 112 would get a negative margin.
  button.Object().Get<TouchArea>()->touchMargin = (112 - size) / 2;
  look.icon = AddGlyph(*look.content, icon, size * 0.66f);
  return button;
}

BButton& AddPaperKey(SceneObject& parent, std::string name, const Placement& placement, std::string text, Color color) {
  BButton& button = AddButton(parent, std::move(name), placement, PaperButton::Shape::Key, color);
  auto& look = *button.Object().Get<PaperButton>();
  // The text style is the same for every size of key.
  look.label = AddLabel(*look.content, "Text", Filling(), std::move(text), Look::FIGURE);
  return button;
}
