// Lets you try how the app reacts to fingers: lines on a board, a keyboard, and swipes anywhere on the screen.
//
//   ./tool touchsample

#include <fmt/format.h>

#include "engine/app/App.h"
#include "foundation/Container.h"
#include "foundation/ThreadUtil.h"
#include "foundation/User.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/tones/SoundAscender.h"
#include "toolkit/touch/FlexGrid.h"
#include "toolkit/touch/LineSequencer.h"
#include "toolkit/touch/PaperKeyboard.h"
#include "toolkit/touch/SwipeDetector.h"

namespace {

// Dot::kind is the index, so the `% 5` in BuildBoard must match the number of colours.
constexpr Color COLORS[] = {Hex(0xF4674F), Hex(0xFFCF4D), Hex(0x58B96B), Hex(0x4597E5), Hex(0xA385E5)};

struct Dot : Component {
  int kind = 0;
};
struct Board : FlexGrid<Dot> {};
struct Dragger : LineSequencer<Dot> {};

// Connects neighbours of the same colour, writes letters, and shows swipes.
struct Page : Component {
  // BuildBoard and Build fill these references. OnFrame uses them without a check, so all must be
  // set before the first frame.
  Ref<Board> board;
  Ref<Dragger> dragger;
  Ref<SwipeDetector> swipes;
  Ref<Label> text;
  SoundAscender ascender;

  // Decides whether the line may continue to a dot. The first dot is always allowed, and so is one
  // that is already in the line, whatever its distance from the last.
  bool CanJoin(Dot& dot) const {
    if (dragger->selectedObjs.empty()) return true;
    Dot& last = *dragger->selectedObjs.back();
    auto distance = PlaceOf(dot.Object()).WorldCenter() - PlaceOf(last.Object()).WorldCenter();
    bool isKnown = std::ranges::find(dragger->selectedObjs, Ref(dot)) != dragger->selectedObjs.end();
    // Five dots share 600 units, so neighbours are about 120 apart and diagonal ones about 170.
    // The limit of 180 allows both, but not a dot two steps away at 240.
    return isKnown || (dot.kind == last.kind && distance.Length() < 180 * dragger->canvas->UnitInWorld());
  }

  void OnFrame() override {
    dragger->CheckTouches(
        board->AllTiles(), 999,
        {.isTouching =
             [&](Dot& dot, Vec2 point, float unit) {
               // The radius of 46 is less than half the distance between dots, so a finger can
               // touch only one at a time, and can pass between two without selecting either.
               return (PlaceOf(dot.Object()).WorldCenter().XY() - point).Length() < 46 * unit && CanJoin(dot);
             },
         .onSelected =
             [&](Dot& dot) {
               dragger->SetLineColour(COLORS[dot.kind]);
               AnimUtils::QuickBulge(dot, {.bulgeAmount = 1.15f});
               // The note follows the length of the line, so the tones climb as more dots are
               // joined.
               ascender.Play(FindClip("sounds/star"), {.note = int(dragger->selectedObjs.size()) - 1});
             },
         .onDeselected = [](Dot&, bool) {},
         .getCenterPos = [](Dot& dot) { return PlaceOf(dot.Object()).WorldCenter(); },
         .onTouchEnded =
             [&] {
               std::size_t count = dragger->selectedObjs.size();
               // A touch that selected nothing leaves the text as it is.
               if (count > 0) text->SetText(fmt::format("{} dots", count));
             }});

    Vec2Int swipe = swipes->GetSwipe();
    // A zero vector means that there was no swipe. This comes after the dots, so a swipe in the
    // same frame replaces their message.
    if (swipe != Vec2Int{}) text->SetText(fmt::format("Swipe {} {}", swipe.x, swipe.y));
  }
};

// Builds a single row with a single tile, and then lets the board set up a grid of 5 by 5. The
// canvas object must already have its Canvas, which the dragger needs to convert units.
void BuildBoard(SceneObject& canvas, Page& page) {
  SceneObject& object = AddElement(canvas, "Board", At(TOP, {0, -460}, {600, 600}));
  object.Add<ColumnLayout>(LineSettings{.width = Share::Equal, .height = Share::Equal});
  SceneObject& row = AddElement(object, "Row", {});
  row.Add<RowLayout>(LineSettings{.width = Share::Equal, .height = Share::Equal});
  SceneObject& tile = AddElement(row, "Tile", {});
  tile.Add<Dot>();
  AddImage(tile, "Disc", At(CENTER, {}, {}), "kit/disc");
  page.board = object.Add<Board>();
  page.board->SetNumTiles(5, 5);
  // Kinds and colours depend on the position, so they can be set only once the grid has its size.
  for (auto [dot, x, y] : page.board->AllTilesWithPos()) {
    // The division by 2 gives equal colours to neighbours, so that there is something to connect:
    // for x = 0, the kinds are 0, 0, 1, 1, 2.
    dot->kind = (x * x + y) / 2 % 5;
    dot->Object().GetInChildren<Image>()->color = COLORS[dot->kind];
  }

  page.dragger = canvas.Add<Dragger>();
  page.dragger->canvas = canvas.Get<Canvas>();
  page.dragger->lineRenderer = AddElement(canvas, "Line", At(CENTER, {}, {})).Add<Polyline>();
  page.dragger->SetLineThickness(26);
}

void Build() {
  ThreadUtil::Initialize();
  Container::instance().RegisterSingleton<User, VellumoUser>();
  World::Get().AddObject("Sounds").Add<AudioManager>();
  World::Get().LoadScene("TouchSample", [](SceneObject& scene) {
    SceneObject& camera = scene.AddChild("Camera");
    camera.Add<Camera>();
    camera.SetLocalPosition({0, 0, -10});
    SceneObject& canvas = AddCanvas(scene, "Canvas").Object();
    Page& page = canvas.Add<Page>();
    page.text = AddLabel(canvas, "Text", At(TOP, {0, -90}, {690, 64}), "Draw, swipe, write", Look::TITLE);
    page.swipes = canvas.Add<SwipeDetector>();
    page.swipes->requireFingerUpBetweenSwipes = false;
    BuildBoard(canvas, page);

    Keyboard& keyboard = AddPaperKeyboard<KeyBase>(canvas, At(BOTTOM, {0, 195}, {723, 316}));
    // The lambda keeps its own Ref to the label, because it runs long after this function has
    // returned. Keys are appended to whatever is shown, even to a message about dots or a swipe.
    keyboard.Init(Language::English, false,
                  {.onKeyTapped = [text = page.text](KeyBase& key) { text->SetText(text->Text() + key.Text()); }});
  });
}

}  // namespace

int main(int argumentCount, char** arguments) { return RunApp(argumentCount, arguments, Build); }
