/*
 * Checks that rectangles are right at the next read after a change of size, parent, order,
 * activity or layout. Most expectations are texts from Where(), in world coordinates, which equal
 * those of the sheet because its lower left corner lies at the origin. Many cases read a place
 * before changing something, so that a result that was wrongly kept would show.
 */
#include "engine/ui/RectPlace.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/ui/Layout.h"

namespace {

class RectPlaceTest : public testing::Test {
 protected:
  // The world is shared by all tests, so objects left in it would reach the next one.
  void SetUp() override { World::Get().Clear(); }
  void TearDown() override { World::Get().Clear(); }

  // A rectangle of 400 x 300 with its lower left corner at the world's origin.
  static SceneObject& Sheet() {
    SceneObject& sheet = World::Get().AddObject("sheet");
    // Without a parent, the anchors have no effect, and the pivot lies at `position`, here the
    // origin.
    sheet.Add<RectPlace>(Placement{.pivot = {0, 0}, .size = {400, 300}});
    return sheet;
  }
};

// "left,bottom widthxheight" in the world.
std::string Where(const SceneObject& element) {
  Vec3 corner = PlaceOf(element).WorldCorners()[0];
  Vec2 size = PlaceOf(element).Size();
  return fmt::format("{:g},{:g} {:g}x{:g}", corner.x, corner.y, size.x, size.y);
}

std::string WhereChildren(const SceneObject& parent) {
  std::string text;
  for (const auto& child : parent.Children()) {
    if (child->IsActiveSelf()) text += (text.empty() ? "" : "; ") + Where(*child);
  }
  return text;
}

}  // namespace

TEST_F(RectPlaceTest, AnchorsHoldTheSides) {
  SceneObject& sheet = Sheet();
  struct Case {
    Placement placement;
    const char *before, *after;
  };
  // In the first case, the centre is 50 right of and 30 below the top left corner, at 50,270. Half
  // the size less gives 30,260, and 100 more height moves it up to 30,360.
  for (const auto& [placement, before, after] : std::initializer_list<Case>{
           {At(TOP_LEFT, {50, -30}, {40, 20}), "30,260 40x20", "30,360 40x20"},
           {At(BOTTOM_RIGHT, {-50, 30}, {40, 20}), "330,20 40x20", "530,20 40x20"},
           {Filling({10, 20, 30, 40}), "10,40 360x240", "10,40 560x340"},
           {Across(0, 50, 100, 25), "25,0 350x100", "25,0 550x100"},
           {{.anchorMin = {0.5f, 0.5f}, .anchorMax = {1, 1}, .pivot = {1, 0}}, "200,150 200x150", "300,200 300x200"},
       }) {
    // The case before left the sheet at 600 x 400.
    PlaceOf(sheet).SetSize({400, 300});
    SceneObject& element = AddElement(sheet, "element", placement);
    EXPECT_EQ(Where(element), before);
    PlaceOf(sheet).SetSize({600, 400});
    EXPECT_EQ(Where(element), after);
  }
}

TEST_F(RectPlaceTest, MovingTheObjectMovesTheRectangle) {
  SceneObject& sheet = Sheet();
  SceneObject& element = AddElement(sheet, "element", At(TOP_RIGHT, {-50, -50}, {20, 20}));
  SceneObject& child = AddElement(element, "child", Filling());
  // The anchor is the sheet's top right corner at 400,300, so 100,100 becomes -300,-200 relative
  // to it. When the sheet is 500 wide, the same distance leads to 200,100, and the depth of 5
  // stays.
  element.SetPosition({100, 100, 5});
  EXPECT_EQ(PlaceOf(element).AnchoredPosition(), (Vec2{-300, -200}));
  EXPECT_EQ(Where(child), "90,90 20x20");
  PlaceOf(sheet).SetSize({500, 300});
  EXPECT_EQ(element.Position(), (Vec3{200, 100, 5}));

  // With another parent, the position in the world stays, and the anchored position changes.
  SceneObject& other = AddElement(sheet, "other", At(BOTTOM_LEFT, {50, 50}, {100, 100}));
  // The top right corner of `other` is at 100,100 and the element at 200,100, which makes 100,0.
  element.SetParent(&other);
  EXPECT_EQ(Where(child), "190,90 20x20");
  EXPECT_EQ(PlaceOf(element).AnchoredPosition(), (Vec2{100, 0}));
  // If the local placement is kept, it is the other way round.
  element.SetParent(&sheet, Keep::LocalPlace);
  // Now 100,0 counts from the sheet's corner at 500,300. The centre is at 600,300, and the child's
  // corner 10 further left and down.
  EXPECT_EQ(PlaceOf(element).AnchoredPosition(), (Vec2{100, 0}));
  EXPECT_EQ(Where(child), "590,290 20x20");
}

TEST_F(RectPlaceTest, AspectIsKeptInWhatIsFree) {
  SceneObject& sheet = Sheet();
  SceneObject& board = AddElement(sheet, "board", Filling());
  PlaceOf(board).SetAspect(1);
  EXPECT_EQ(Where(board), "50,0 300x300");
  PlaceOf(board).SetAspect(2);
  EXPECT_EQ(Where(board), "0,50 400x200");
}

TEST_F(RectPlaceTest, LayoutsAreRightInTheSameCall) {
  struct Case {
    const char* name;
    std::function<void(SceneObject&)> addLayout;
    const char *three, *hidden;
  };
  // Children of 100 x 50, 60 x 60 and 40 x 20; then the second one is hidden.
  for (const auto& [name, addLayout, three, hidden] : std::initializer_list<Case>{
           {"row", [](SceneObject& o) { o.Add<RowLayout>(LineSettings{.spacing = 10}); },
            "90,125 100x50; 200,120 60x60; 270,140 40x20", "125,125 100x50; 235,140 40x20"},
           {"equal row",
            [](SceneObject& o) {
              // Two gaps of 20 leave 360 for three children, 120 each; with one hidden, one gap
              // leaves 380, 190 each.
              o.Add<RowLayout>(LineSettings{.spacing = 20, .width = Share::Equal, .height = Share::Equal});
            },
            "0,0 120x300; 140,0 120x300; 280,0 120x300", "0,0 190x300; 210,0 190x300"},
           {"column from the top",
            [](SceneObject& o) {
              // The padding is 5 left, 30 at the top and 15 right. That leaves a width of 380, and
              // the first child's bottom is at 300 - 30 - 50 = 220.
              o.Add<ColumnLayout>(
                  LineSettings{.spacing = 10, .padding = {5, 30, 15, 0}, .align = TOP_LEFT, .width = Share::Equal});
            },
            "5,220 380x50; 5,150 380x60; 5,120 380x20", "5,220 380x50; 5,190 380x20"},
           {"grid",
            [](SceneObject& o) {
              // Two columns take 310 of 400, and a third doesn't fit. The remaining 90 are split,
              // so the cells start at 45.
              o.Add<GridLayout>(GridSettings{.cell = {150, 80}, .spacing = {10, 10}});
            },
            "45,220 150x80; 205,220 150x80; 45,130 150x80", "45,220 150x80; 205,220 150x80"},
       }) {
    SceneObject& sheet = Sheet();
    for (Vec2 size : {Vec2{100, 50}, Vec2{60, 60}, Vec2{40, 20}}) AddElement(sheet, "element", At(CENTER, {}, size));
    // This read resolves the children before there is a layout, so adding one has to outdate their
    // places.
    EXPECT_EQ(Where(sheet.Child(2)), "180,140 40x20");
    addLayout(sheet);
    EXPECT_EQ(WhereChildren(sheet), three) << name;
    sheet.Child(1).SetActive(false);
    EXPECT_EQ(WhereChildren(sheet), hidden) << name;
    // The same without ever having been in a scene.
    sheet.Child(1).SetActive(true);
    // `outside` isn't in the world, and the copy below it has to be computed all the same.
    SceneObject outside("outside");
    SceneObject& copy = Instantiate(sheet, &outside);
    EXPECT_EQ(WhereChildren(copy), three) << name;
  }
}

TEST_F(RectPlaceTest, OrderCopiesAndNestedSizesReachTheWholeLayout) {
  SceneObject& sheet = Sheet();
  sheet.Add<ColumnLayout>(LineSettings{.align = TOP_LEFT});
  SceneObject& first = AddElement(sheet, "first", At(CENTER, {}, {10, 30}));
  SceneObject& row = AddElement(sheet, "row", At(CENTER, {}, {}));
  row.Add<RowLayout>(LineSettings{.padding = {1, 2, 3, 4}});
  PlaceOf(row).FitToContent(true, true);
  SceneObject& key = AddElement(row, "key", At(CENTER, {}, {20, 20}));
  // The row is 20 + 1 + 3 wide and 20 + 2 + 4 high. It lies below `first`, at 300 - 30 - 26 = 244.
  EXPECT_EQ(Where(row), "0,244 24x26");
  EXPECT_EQ(Where(key), "1,248 20x20");

  first.SetAsLastSibling();
  EXPECT_EQ(Where(key), "1,278 20x20");
  Instantiate(key, &row);
  EXPECT_EQ(Where(row), "0,274 44x26");
  // The key's height changes the row, and the row's height moves `first` in the column, two levels
  // above the key.
  PlaceOf(key).SetHeight(50);
  EXPECT_EQ(WhereChildren(sheet), "0,244 44x56; 0,214 10x30");
  PlaceOf(first).LeaveLayout(true);
  // It stays where the column last put it, even when the row shrinks.
  EXPECT_EQ(Where(first), "0,214 10x30");
  key.DestroyNow();
  // The copy of the key is still there, so the row keeps the size for one key.
  EXPECT_EQ(Where(row), "0,274 24x26");
}
