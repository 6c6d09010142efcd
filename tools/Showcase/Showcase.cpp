// Shows all types of interface elements on one page, to look at and to try:
//
//   ./tool showcase
//   ./tool showcase --headless --script tools/Showcase/tour.txt

#include <fmt/format.h>

#include "engine/app/App.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

namespace {

constexpr Color CARD = Hex(0xFFFCF5), SAND = Hex(0xF1E4CC), PRIMARY = Hex(0xFFC247), DIM = Hex(0x1F2A4A, 0.6f);
constexpr Color ACCENTS[] = {Hex(0x7ECB76), Hex(0x6DCEE1), Hex(0xD696E0), Hex(0xA3AFF4), Hex(0xFB9E50), Hex(0x91E1C3)};

const TextStyle TITLE{.size = 56, .weight = FontWeight::Bold};
const TextStyle BUTTON{.size = 38, .weight = FontWeight::Bold};
const TextStyle BODY{.size = 30, .lineHeight = 40};
const TextStyle ROW{.size = 26, .weight = FontWeight::Bold, .align = TextAlign::Left};
const TextStyle KEY{.size = 46, .weight = FontWeight::Bold};

// Shows what was tapped, and opens and closes the popup.
struct Page : Component {
  Ref<Label> caption, hint;
  Ref<SceneObject> popup;
  Ref<CanvasGroup> popupGroup;

  // A longer hint also makes the toast higher, as that fits its text.
  void Say(std::string what) {
    caption->SetText(what);
    hint->SetText("You have found " + what +
                  ". There is more to find: draw the list with a finger, or turn the wheel.");
  }
  void Open() {
    popup->SetActive(true);
    // The page runs the routine and stays active itself while the popup comes and goes.
    Start(Appear(popupGroup));
  }
  void Close() { popup->SetActive(false); }

  // Fades the group in over 0.3 seconds. With frames of 0.2 s, progress is 0, then 0.67, then
  // 1.33, which ends the loop, so the last line has to set full opacity. The Ref is tested after
  // every wait, as the group may be gone by then.
  static Routine Appear(Ref<CanvasGroup> group) {
    for (float progress = 0; group && progress <= 1; progress += Clock::Get().DeltaTime() / 0.3f) {
      group->opacity = progress;
      co_await NextFrame();
    }
    if (group) group->opacity = 1;
  }
};

// Returns the button without an action, so that the caller can bind one or switch it off.
Button& AddButton(SceneObject& parent, const Placement& placement, const char* text, Color color) {
  Image& face = AddImage(parent, text, placement, "kit/button", color);
  AddLabel(face.Object(), "Text", Filling(), text, BUTTON);
  return face.Object().Add<Button>();
}

// Twelve rows of 84 with eleven gaps of 12 need 1140 even without padding, far more than the 420
// of the view, so there is something to scroll. The content fits its height to the rows, but not
// its width.
void BuildList(SceneObject& parent, Page& page) {
  ScrollView& list = AddScrollView(parent, "List", At(TOP, {0, -400}, {720, 420}));
  SceneObject& rows = list.content->Object();
  rows.Add<ColumnLayout>(LineSettings{.spacing = 12, .padding = {30, 20, 30, 20}, .width = Share::Equal});
  list.content->FitToContent(false, true);
  for (int i = 1; i <= 12; ++i) {
    std::string name = fmt::format("Row {}", i);
    // The width can be 0 because the column layout sets it.
    Image& row = AddImage(rows, name, At(CENTER, {}, {0, 84}), "kit/card", CARD);
    row.Object().Add<Button>().onClick.Bind(&page, &Page::Say, name);
    // The 6 is the length of ACCENTS and must change with it. Row 5 takes the last colour, row 6
    // the first and row 7 the second.
    AddImage(row.Object(), "Chip", At(LEFT, {46, 0}, {52, 52}), "kit/round-12", ACCENTS[i % 6]);
    AddLabel(row.Object(), "Text", Filling({90, 0, 20, 0}), name, ROW);
  }
  // The track belongs to the list, not to its content, so it stays in place while the rows scroll.
  SceneObject& track = AddElement(list.Object(), "Track", At(RIGHT, {-12, 0}, {10, 380}));
  list.handle = AddImage(track, "Handle", Filling(), "kit/round-12", Hex(0xE2D1B2)).Place();
}

void BuildKeys(SceneObject& parent, Page& page) {
  SceneObject& keys = AddElement(parent, "Keys", At(TOP, {0, -700}, {690, 100}));
  // Seven keys with six gaps of 10 share a width of 690, so each gets (690 - 60) / 7 = 90.
  keys.Add<RowLayout>(LineSettings{.spacing = 10, .width = Share::Equal, .height = Share::Equal});
  for (char letter : std::string_view("VELLUMO")) {
    Image& key = AddImage(keys, std::string(1, letter), {}, "kit/key", CARD);
    key.Object().Add<Button>().onClick.Bind(&page, &Page::Say, std::string(1, letter));
    AddLabel(key.Object(), "Text", Filling(), std::string(1, letter), KEY);
  }
}

void BuildBoard(SceneObject& parent) {
  SceneObject& board = AddElement(parent, "Board", At(TOP_LEFT, {200, -920}, {320, 240}));
  // Four cells with their gaps take 4 * 72 + 3 * 8 = 312 of the 320, and a fifth doesn't fit.
  // Twelve cells thus make three rows, which take 232 of the 240.
  board.Add<GridLayout>(GridSettings{.cell = {72, 72}, .spacing = {8, 8}, .align = CENTER});
  for (int i = 0; i < 12; ++i) AddImage(board, "Cell", {}, "kit/round-12", SAND);

  // The line connects the centres of cells, whose positions are correct although nothing has been drawn yet.
  auto& line = AddElement(parent, "Line", Filling()).Add<Polyline>();
  line.color = Hex(0xF4674F);
  line.thickness = 26;
  // With four cells to a row, this goes right, down, right, down, right: a staircase from the
  // first cell to the last.
  for (int cell : {0, 1, 5, 6, 10, 11}) {
    // The points are relative to the line's own object, so the cells' world positions are
    // converted.
    line.points.push_back(line.Object().ToLocal(board.Child(cell).Position()).XY());
  }
}

void BuildSlider(SceneObject& parent) {
  SceneObject& object = AddElement(parent, "Slider", At(TOP, {0, -1130}, {530, 92}));
  object.Add<TouchArea>();
  Slider& slider = object.Add<Slider>();
  AddImage(object, "Ground", Across(0.5f, 0, 28), "kit/slider-track", Hex(0xE2D1B2));
  // Has the same placement as the ground, so that the filled part lies exactly over it.
  SceneObject& track = AddElement(object, "Track", Across(0.5f, 0, 28));
  slider.filled = AddImage(track, "Filled", Filling(), "kit/slider-track", Hex(0x4597E5)).Place();
  slider.handle = AddImage(object, "Handle", At(LEFT, {}, {}), "kit/slider-handle", Hex(0x4597E5)).Place();
  // Comes last, as the slider needs `filled` and `handle` to show a value.
  slider.Show(0.7f);
}

// Adds a bubble whose height always fits its text.
void BuildToast(SceneObject& parent, Page& page) {
  Image& toast = AddImage(parent, "Toast", At(BOTTOM, {0, 24}, {640, 0}), "kit/toast");
  // With its pivot at the bottom, the toast grows upwards and keeps its distance of 24 from the
  // edge.
  toast.Place().SetPivot(BOTTOM);
  toast.Object().Add<ColumnLayout>(LineSettings{.padding = {40, 20, 40, 20}, .width = Share::Equal});
  toast.Place().FitToContent(false, true);
  page.hint = AddLabel(toast.Object(), "Hint", {}, "Tap a row, a letter or the yellow button.", BODY);
  // The label fits its text, and the toast fits the label plus the padding, so both need this
  // call.
  page.hint->Place().FitToContent(false, true);
}

// The popup has a canvas of its own, so that it can be layered, faded and hidden apart from the
// rest of the page.
void BuildPopup(Page& page) {
  Canvas& canvas = AddCanvas(page.Object(), "Popup");
  canvas.sortingLayer = SortingLayer::Popups;
  page.popup = canvas.Object();
  page.popupGroup = canvas.Object().Add<CanvasGroup>();
  AddDim(canvas.Object(), DIM);
  SceneObject& panel = AddImage(canvas.Object(), "Panel", At(CENTER, {}, {654, 560}), "kit/panel").Object();
  AddLabel(panel, "Title", At(TOP, {0, -80}, {558, 64}), "One question", TITLE);
  AddLabel(panel, "Text", At(TOP, {0, -230}, {558, 160}),
           "Paper moves like paper on a table: a <b>quick</b> start, a soft landing. <link=more>Read more</link>",
           BODY);
  AddButton(panel, At(BOTTOM, {0, 100}, {420, 104}), "Well done", PRIMARY).onClick.Bind(&page, &Page::Close);
  Image& close = AddImage(panel, "Close", At(TOP_RIGHT, {-26, -26}, {92, 92}), "kit/disc", CARD);
  // The glyph covers the middle of the button and would otherwise catch the taps meant for it.
  AddImage(close.Object(), "Glyph", At(CENTER, {}, {48, 48}), "kit/icon-close", INK).catchesTouches = false;
  close.Object().Add<Button>().onClick.Bind(&page, &Page::Close);
  // Hidden until Page::Open activates it.
  canvas.Object().SetActive(false);
}

void Build() {
  World::Get().LoadScene("Showcase", [](SceneObject& scene) {
    SceneObject& camera = scene.AddChild("Camera");
    camera.Add<Camera>();
    camera.SetLocalPosition({0, 0, -10});

    Page& page = scene.AddChild("Page").Add<Page>();
    SceneObject& canvas = AddCanvas(page.Object(), "Canvas").Object();
    page.caption = AddLabel(canvas, "Caption", At(TOP, {0, -100}, {690, 80}), "Interface elements", TITLE);
    BuildList(canvas, page);
    BuildKeys(canvas, page);
    BuildBoard(canvas);
    BuildSlider(canvas);
    AddButton(canvas, At(TOP_RIGHT, {-190, -880}, {300, 104}), "Open", PRIMARY).onClick.Bind(&page, &Page::Open);
    AddButton(canvas, At(TOP_RIGHT, {-190, -1010}, {300, 104}), "Asleep", SAND).SetInteractable(false);
    // This and the next call set the page's hint and popup, which Say and Open use without a
    // check, so both must run before the first tap.
    BuildToast(canvas, page);
    BuildPopup(page);
  });
}

}  // namespace

int main(int argumentCount, char** arguments) { return RunApp(argumentCount, arguments, Build); }
