/*
 * Builds the scene objects of a cardboard keyboard: a column of three rows, whose keys get their
 * behaviour from `addKey`. The keys are collected in the order in which they are made and handed
 * to the Keyboard at the end, so this order decides which key is which.
 */
#include "toolkit/touch/PaperKeyboard.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "toolkit/look/PaperButton.h"

namespace {

// Ten keys and nine gaps make 10 * 66 + 9 * 7 = 723, the width of a row.
constexpr Vec2 KEY_SIZE{66, 96};
constexpr float BACKSPACE_WIDTH = 102;
constexpr Vec2 GAP{7, 14};  // the thickness of the keys is visible in the gap below them
constexpr int ROWS[] = {10, 9, 7};

}  // namespace

Keyboard& AddPaperKeyboard(SceneObject& parent, const Placement& placement, KeyBase& (*addKey)(SceneObject&)) {
  SceneObject& object = AddElement(parent, "Keyboard", placement);
  object.Add<ColumnLayout>(LineSettings{.spacing = GAP.y});
  std::vector<Ref<KeyBase>> keys;

  auto add = [&](SceneObject& row, float width) {
    BButton& button = AddPaperKey(row, "Key", At(CENTER, {}, {width, KEY_SIZE.y}));
    SceneObject& key = button.Object();
    // Extends the touch area, so that there are no gaps between the keys.
    Vec2 reach = -GAP / 2;
    // Negative margins let the area stick out by half a gap, 3.5 at the sides and 7 above and
    // below, so neighbours meet in the middle.
    AddElement(key, "Reach", Filling({reach.x, reach.y, reach.x, reach.y})).Add<TouchArea>();
    key.Add<Canvas>();
    KeyBase& behaviour = addKey(key);
    key.Add<Button>().onClick.Bind(&behaviour, &KeyBase::OnButtonClick);
    button.sound.onPress = {};
    behaviour.keyHitSound = FindClip("sounds/key");
    behaviour.keyHitPitchRandomVariation = 0.03f;
    keys.emplace_back(behaviour);
  };
  SceneObject* row = nullptr;
  for (int count : ROWS) {
    row = &AddElement(object, "Row", At(CENTER, {}, {723, KEY_SIZE.y}));
    row->Add<RowLayout>(LineSettings{.spacing = GAP.x});
    for (int i = 0; i < count; ++i) add(*row, KEY_SIZE.x);
  }
  // `row` still points to the last row. The backspace must be added last, as the lines below find
  // it with `keys.back()`.
  add(*row, BACKSPACE_WIDTH);
  keys.back()->keyHitPitch = 0.8f;
  Image& glyph = AddImage(*keys.back()->Object().Get<PaperButton>()->content, "Icon", At(CENTER, {}, {52, 52}),
                          "kit/icon-backspace", Look::INK);
  glyph.catchesTouches = false;

  auto& keyboard = object.Add<Keyboard>();
  keyboard.keys = std::move(keys);
  return keyboard;
}
