/*
 * Tests drawing from end to end: most cases build objects in the global world, capture a frame of
 * a headless window and compare its pixels or the order in which Notes were drawn. The fixture
 * Draw owns the window and empties the world after each test, while tests without it that add
 * objects do so themselves. Others count draw calls, shown frames or how often a picture is read.
 * Text layout and screen geometry are checked by their results alone.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Resources.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextBlock.h"
#include "engine/draw/Texture.h"
#include "engine/draw/Tilemap.h"
#include "engine/draw/Window.h"
#include "engine/draw/WorldText.h"

using testing::ElementsAre;

namespace {

// Alpha is in the highest byte and red in the lowest, so `& 255` in the tests reads the red part.
constexpr std::uint32_t RED = 0xFF0000FF, GREEN = 0xFF00FF00, BLUE = 0xFFFF0000;

// Shared by all Notes. Order() empties it before each capture, so it holds the names of one frame.
std::vector<std::string> drawn;

// Records the name of its object when it is drawn.
class Note : public Drawable {
 public:
  explicit Note(int newOrder = 0, SortingLayer layer = SortingLayer::Default) {
    order = newOrder;
    sortingLayer = layer;
  }
  void Draw(Painter&) const override { drawn.push_back(Object().name); }
};

// Fills a box around its object.
class Block : public Drawable {
 public:
  Block(Color newColor, float size) : size(size) { color = newColor; }
  void Draw(Painter& painter) const override { painter.Fill(Rect::Around({}, {size, size}), color); }
  float size;
};

class Clipping : public DrawGroup {
 public:
  std::optional<Rect> ClipBox() const override { return Rect::Around({}, {2, 2}); }
};

// A window of 75 x 100 pixels that shows 7.5 x 10 world units.
class Draw : public testing::Test {
 protected:
  Draw() : window({.size = {75, 100}, .headless = true}) {}
  // The world outlives the fixture, so objects left in it would appear in the next test.
  ~Draw() override { World::Get().Clear(); }

  SceneObject& Add(std::string name, Vec3 place = {}, SceneObject* parent = nullptr) {
    SceneObject& object = parent ? parent->AddChild(std::move(name)) : World::Get().AddObject(std::move(name));
    object.SetPosition(place);
    return object;
  }
  std::vector<std::string> Order() {
    drawn.clear();
    window.Capture();
    return drawn;
  }
  // The colour at a point of the world.
  std::uint32_t At(const Bitmap& bitmap, float x, float y) {
    // A unit is 10 pixels. World y points up and bitmap rows count down, so (2, 0) is column 37 +
    // 20 = 57 and row 49.
    return bitmap.At(bitmap.width / 2 + int(x * 10), bitmap.height / 2 - 1 - int(y * 10));
  }

  Window window;
};

// "below" comes first in spite of its order 9, because the layer outranks it, and "popup" is last
// although it was added first. "first", "child" and "second" tie in layer, order and depth, so the
// hierarchy decides.
TEST_F(Draw, SortsByLayerOrderDepthAndHierarchy) {
  Add("popup").Add<Note>(0, SortingLayer::Popups);
  Add("high").Add<Note>(5);
  Add("near", {0, 0, -1}).Add<Note>();
  SceneObject& first = Add("first");
  first.Add<Note>();
  Add("child", {}, &first).Add<Note>();
  Add("second").Add<Note>();
  Add("far", {0, 0, 1}).Add<Note>();
  Add("below").Add<Note>(9, SortingLayer::Below);
  EXPECT_THAT(Order(), ElementsAre("below", "far", "first", "child", "second", "near", "high", "popup"));
}

// The order 7 of "front" counts only inside the card, which as a whole has order 1 and so stays
// below "hand" with 2.
TEST_F(Draw, KeepsGroupsTogether) {
  SceneObject& card = Add("card");
  card.Add<SortingGroup>().order = 1;
  Add("front", {}, &card).Add<Note>(7);
  Add("back", {0, 0, -3}, &card).Add<Note>();
  Add("table").Add<Note>(0);
  Add("hand").Add<Note>(2);
  SceneObject& panel = Add("panel");
  auto& flat = panel.Add<SortingGroup>();
  flat.order = 3;
  // Now "near" is drawn before "far", because it was added first.
  flat.sortsByDepth = false;
  Add("near", {0, 0, -5}, &panel).Add<Note>();
  Add("far", {0, 0, 5}, &panel).Add<Note>();
  SceneObject& raised = Add("raised", {}, &panel);
  auto& own = raised.Add<SortingGroup>();
  // It competes in the world with order 4 against the panel's 3, so even "last", which comes later
  // in the hierarchy, is drawn before it.
  own.standsAlone = true;
  own.order = 4;
  raised.Add<Note>();
  Add("last", {}, &panel).Add<Note>();
  EXPECT_THAT(Order(), ElementsAre("table", "back", "front", "hand", "near", "far", "last", "raised"));

  // Without the group its parts are sorted in the world: "back" at order 0 follows "table" because
  // it is nearer, and "front" with 7 goes to the very end.
  card.Get<SortingGroup>()->SetEnabled(false);
  EXPECT_THAT(Order(), ElementsAre("table", "back", "hand", "near", "far", "last", "raised", "front"));
}

// The clip box reaches from 1 to 3 in x and from -1 to 1 in y, while the block reaches from 0 to 4
// in x. At 3.3 the block is therefore cut off and the black ground shows. Inside the box, red at
// half opacity over black gives about 128.
TEST_F(Draw, GroupsFadeAndClipWhatTheyHold) {
  Add("ground").Add<Block>(Hex(0x000000), 20.f);
  SceneObject& group = Add("group", {2, 0});
  group.Add<Clipping>().opacity = 0.5f;
  Add("block", {2, 0}, &group).Add<Block>(Hex(0xFF0000), 4.f);
  Bitmap bitmap = window.Capture();
  EXPECT_NEAR(At(bitmap, 2, 0) & 255, 128, 2);
  EXPECT_NEAR(At(bitmap, 2.8f, 0.8f) & 255, 128, 2);
  EXPECT_EQ(At(bitmap, 3.3f, 0), 0xFF000000);
}

// Button, icon and mark alternate in the drawing order, so drawing each object by itself would
// take 15 calls. The marks are added last at each place and must still lie on top, which shows
// that joining has not changed what covers what.
TEST_F(Draw, JoinsWhatCanBeDrawnTogether) {
  Picture round = FindPicture("kit/disc-flat"), icon = FindPicture("icons/chess");
  for (int i = 0; i < 5; ++i) {
    Vec3 place{0, float(i) * 1.6f - 3.2f};
    Add("button", place).Add<Sprite>(round).size = {1, 1};
    Add("icon", place).Add<Sprite>(icon).size = {0.5f, 0.5f};
    Add("mark", place).Add<Block>(Hex(0xFF0000), 0.2f);
  }
  Bitmap bitmap = window.Capture();
  EXPECT_LE(window.DrawCalls(), 3);
  for (int i = 0; i < 5; ++i) EXPECT_EQ(At(bitmap, 0, float(i) * 1.6f - 3.2f), RED);
}

// Without OpenGL the library uses its own renderer, which draws large triangles wrongly.
TEST(DrawWithoutOpenGl, ALargePictureIsWholeAndTilesLeaveNoGaps) {
  // The hint has to be set before the window creates its renderer.
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "software");
  // With 7.5 x 10 units on 600 x 800 pixels, a unit is 80 pixels.
  Window window({.size = {600, 800}, .headless = true});
  Bitmap halves{2000, 2, std::vector<std::uint32_t>(4000, RED)};
  // The left half stays red and the right half becomes blue, so a distorted picture shows a wrong
  // colour at one of the six points below.
  for (int x = 1000; x < 2000; ++x) halves.At(x, 0) = halves.At(x, 1) = BLUE;
  World::Get().AddObject("board").Add<Sprite>(MakePicture(halves)).size = {7, 9};
  Bitmap bitmap = window.Capture();
  for (int y : {60, 400, 740}) {
    EXPECT_EQ(bitmap.At(60, y), RED) << y;
    EXPECT_EQ(bitmap.At(540, y), BLUE) << y;
  }
  World::Get().Clear();

  Picture tile = MakePicture({8, 8, std::vector<std::uint32_t>(64, RED)});
  for (int i = 0; i < 8; ++i) {
    SceneObject& object = World::Get().AddObject("tile");
    // The step equals the width of a tile, so neighbours share an edge. At 77.6 pixels per tile
    // most edges fall between two pixels, where a gap would show.
    object.SetPosition({float(i) * 0.97f - 3.5f, 0, 0});
    object.Add<Sprite>(tile).size = {0.97f, 0.97f};
  }
  bitmap = window.Capture();
  for (int x = 60; x < 540; ++x) EXPECT_EQ(bitmap.At(x, 400), RED) << "a gap at " << x;

  // Pictures also have no dark rim at their edge, or where their shadow begins.
  for (auto [around, darkest] : {std::pair(0u, 250), {0x26000000u, 210}}) {
    // A red square of 6 x 6 pixels is surrounded by one pixel of `around`. First that is fully
    // transparent, so red may hardly drop. Then it is black with alpha 38 of 255, which by itself
    // takes 255 down to about 217, so the limit is 210.
    Bitmap spot{8, 8, std::vector<std::uint32_t>(64, around)};
    for (int i = 0; i < 36; ++i) spot.At(1 + i % 6, 1 + i / 6) = RED;
    SceneObject& object = World::Get().AddObject("spot");
    object.Add<Sprite>(MakePicture(spot)).size = {3, 3};
    bitmap = window.Capture();
    for (int x = 60; x < 540; ++x) EXPECT_GE(bitmap.At(x, 400) & 255, darkest) << "a rim at " << x;
    // Removed at once, so that the next spot is captured alone.
    object.DestroyNow();
  }
  World::Get().Clear();
  // Hints hold for the whole process; without this reset, later windows would use the software
  // renderer too.
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, nullptr);
}

// SDL turns the screen saver off by default when video starts, so it has to be permitted again for
// this to hold.
TEST_F(Draw, TheComputerMayLockItsScreen) { EXPECT_TRUE(SDL_IsScreenSaverEnabled()); }

// The list names four pages, and the folder contains no image for any of them, so the sizes come
// from the list. The first page is valid. The second and third would need about 21 GB each at four
// bytes per pixel, and the fourth has a negative width; these three must end up as 1 x 1.
TEST_F(Draw, ADamagedListOfPicturesDoesNotFillTheMemory) {
  std::filesystem::path whole = Resources::Folder(), folder = std::filesystem::absolute("damaged");
  std::filesystem::create_directories(folder / "pictures");
  std::ofstream list(folder / "pictures" / "damaged.pictures");
  list << "fingerprint 4\n64 32\n10499999 512\n512 10499999\n-1 512\n";
  for (int page = 0; page < 4; ++page)
    list << "on-page-" << page << " " << page << " 0 0 8 8 1 8 8 0 0 0 0 0 0 0 0 0\n";
  // Closing writes out the buffered text before FindPicture reads the file.
  list.close();
  Resources::SetFolder(folder);
  EXPECT_EQ(FindPicture("damaged/on-page-0").texture->Size(), (Vec2Int{64, 32}));
  for (const char* page : {"1", "2", "3"}) {
    EXPECT_EQ(FindPicture(std::string("damaged/on-page-") + page).texture->Size(), (Vec2Int{1, 1}));
  }
  // The folder is a global setting, and other tests need the real one.
  Resources::SetFolder(whole);
  std::filesystem::remove_all(folder);
}

// Without a camera the view is centred on the origin, so the block at x = 100 is not seen. With a
// camera there it fills the centre up to 2 units away, and 4 units up the background shows.
TEST_F(Draw, TheNewestCameraSeesAndMeasures) {
  Add("block", {100, 0}).Add<Block>(Hex(0x00FF00), 4.f);
  EXPECT_NE(At(window.Capture(), 0, 0), GREEN);

  SceneObject& first = Add("first", {100, 0, -10});
  first.Add<Camera>().background = Hex(0x0000FF);
  Bitmap bitmap = window.Capture();
  EXPECT_EQ(At(bitmap, 0, 0), GREEN);
  EXPECT_EQ(At(bitmap, 0, 4), BLUE);

  SceneObject& second = Add("second", {0, 0, -10});
  Camera& camera = second.Add<Camera>();
  // The newest active camera is the main one; switching it off below gives the role back to the
  // first.
  EXPECT_EQ(Camera::Main(), &camera);
  Vec2 size = Screen::Get().Size();
  // The upper right corner at distance 10 is half the view away from the centre: 7.5 / 2 and 10 /
  // 2.
  EXPECT_NEAR(camera.PixelToWorld({size.x, size.y, 10}).x, 3.75f, 1e-4f);
  EXPECT_NEAR(camera.PixelToWorld({size.x, size.y, 10}).y, 5, 1e-4f);
  // 2.5 units above the centre of a view 10 high is 0.5 + 0.25 of the height, counted from the
  // bottom.
  EXPECT_NEAR(camera.WorldToPixel({0, 2.5f, 0}).y, size.y * 0.75f, 1e-3f);
  second.SetActive(false);
  EXPECT_EQ(Camera::Main(), first.Get<Camera>());
}

TEST_F(Draw, PerspectiveLeadsThereAndBack) {
  SceneObject& eye = Add("eye", {1, 2, 3});
  Camera& camera = eye.Add<Camera>();
  camera.isPerspective = true;
  camera.fieldOfView = 90;
  // At a distance of 10 it sees from 10 below to 10 above its centre.
  EXPECT_NEAR(camera.ViewSizeAt(10).y, 20, 1e-4f);
  // The upper edge is 10 above the eye, whose y is 2.
  EXPECT_NEAR(camera.ViewportToWorld({0.5f, 1, 10}).y, 12, 1e-4f);
  // The point is 10 in front of the eye and 5 below it, so it lies at (10 - 5) / 20 of the height.
  EXPECT_NEAR(camera.WorldToViewport({1, -3, 13}).y, 0.25f, 1e-5f);

  // Turned about all three axes, so that a mistake in one of them cannot stay hidden in the way
  // there and back.
  eye.SetRotation(Quaternion::FromEuler({20, 130, 5}));
  for (Vec3 point : {Vec3{0.5f, 0.5f, 1}, Vec3{0, 1, 4}, Vec3{0.9f, 0.2f, 50}}) {
    Vec3 world = camera.ViewportToWorld(point);
    EXPECT_LT((camera.WorldToViewport(world) - point).Length(), 1e-4f);
    Ray ray = camera.RayThrough(camera.WorldToPixel(world).XY());
    EXPECT_EQ(ray.origin, eye.Position());
    // The distance is used as the parameter of the ray, which works only if its direction has
    // length 1.
    EXPECT_LT((ray.At((world - ray.origin).Length()) - world).Length(), 1e-3f);
  }
  // Here the distance is 0, by which a projection cannot divide; the centre of the view is
  // expected instead.
  EXPECT_EQ(camera.WorldToViewport(eye.Position()), (Vec3{0.5f, 0.5f, 0}));
}

TEST_F(Draw, CamerasDrawIntoPictures) {
  SceneObject& eye = Add("eye", {50, 0, -10});
  Camera& camera = eye.Add<Camera>();
  camera.target = MakeCameraTarget({40, 40});
  Add("block", {50, 0}).Add<Block>(Hex(0xFF0000), 5.f);
  // The window itself keeps looking at the origin, as the camera at x = 50 has a target of its
  // own. The block fills half of the camera's height of 10, so on this sprite red ends 1 unit from
  // the centre and 1.5 lies outside it.
  Add("screen").Add<Sprite>(camera.target).size = {4, 4};
  Bitmap bitmap = window.Capture();
  EXPECT_EQ(At(bitmap, 0, 0), RED);
  EXPECT_NE(At(bitmap, 1.5f, 1.5f), RED);
  EXPECT_EQ(ReadPixels(camera.target).At(20, 20), RED);
}

TEST_F(Draw, FollowsTheSizeOfTheWindow) {
  SceneObject& text = Add("text");
  text.Add<WorldText>("MMM", TextStyle{300}).color = Hex(0xFF0000);
  // Counts only pure red, so letters with blurred edges give a lower number.
  auto redPixels = [&] { return std::ranges::count(window.Capture().pixels, RED); };
  auto before = redPixels();
  EXPECT_GT(before, 100);
  text.SetLocalScale(1.000001f);
  EXPECT_EQ(redPixels(), before) << "A rounding error blurs it";
  Vec2 first = Screen::Get().Size();
  for (float factor : {0.6f, 2.f}) {
    Vec2Int size{int(first.x * factor), int(first.y * factor)};
    window.Resize(size);
    EXPECT_EQ(Screen::Get().Size(), (Vec2{float(size.x), float(size.y)}));
    for (int frame = 0; frame < 3; ++frame) window.Capture();  // until texts are sharp again
    // The number of pixels grows with the area: 0.6 gives 0.36 of them and 2 gives 4. Both factors
    // refer to the first size, not to the previous one.
    EXPECT_NEAR(float(redPixels()) / float(before), factor * factor, factor * factor / 2);
  }
}

// At a scale of 0.3 a rendered pixel covers about a third of a unit. The points tested are
// therefore at least half a unit away from the block's edges, which are at 1 and 3 in x and at 0
// and 2 in y.
TEST_F(Draw, FewerPixelsAreStretchedToTheSamePicture) {
  Add("block", {2, 1}).Add<Block>(Hex(0xFF0000), 2);
  for (float scale : {1.f, 0.5f, 0.3f}) {
    window.renderScale = scale;
    Bitmap picture = window.Capture();
    EXPECT_EQ(picture.width, 75);
    EXPECT_EQ(At(picture, 2, 1), RED) << scale;
    EXPECT_EQ(At(picture, 2.5f, 1.5f), RED) << scale;
    EXPECT_NE(At(picture, 0, 1), RED) << scale;
    EXPECT_NE(At(picture, 2, -0.8f), RED) << scale;
  }
}

TEST_F(Draw, AFrameIsShownOnlyWhenItLooksDifferent) {
  // Tries to show two frames after the change. A result of 1 means that the first was shown and
  // the second, which looks the same, was not.
  auto shows = [&](const std::function<void()>& change) {
    change();
    int shown = window.FramesShown();
    window.ShowFrame();
    window.ShowFrame();
    return window.FramesShown() - shown;
  };
  SceneObject& block = Add("block");
  block.Add<Block>(Hex(0xFF0000), 2);
  EXPECT_EQ(shows([] {}), 1);
  EXPECT_EQ(shows([] {}), 0);
  EXPECT_EQ(shows([&] { block.SetLocalPosition({1, 0, 0}); }), 1);
  EXPECT_EQ(shows([&] { window.Resize({400, 500}); }), 1);
  EXPECT_EQ(shows([&] { window.ForgetFrame(); }), 1);
}

TEST_F(Draw, PicturesHaveTheSizeOfTheirShape) {
  Picture panel = FindPicture("kit/panel");
  EXPECT_EQ(panel.size, (Vec2{128, 128}));
  EXPECT_GT(panel.overhang.bottom, 58);
  EXPECT_GT(panel.slices.bottom, 112);
  EXPECT_FALSE(FindPicture("kit/no-such-thing"));
  EXPECT_FALSE(HasPicture("nowhere"));

  Bitmap halves{20, 20, std::vector<std::uint32_t>(400, GREEN)};
  for (int i = 0; i < 200; ++i) halves.pixels[i] = RED;  // the upper half
  Picture made = MakePicture(halves, 1);
  // Cut counts y from the bottom while bitmap rows begin at the top, so y = 0 yields the green
  // lower half.
  Add("lower", {1, 0}).Add<Sprite>(made.Cut({0, 0, 20, 10})).size = {1, 1};
  Add("upper", {-1, 0}).Add<Sprite>(made.Cut({0, 10, 20, 10})).size = {1, 1};
  Bitmap bitmap = window.Capture();
  EXPECT_EQ(At(bitmap, 1, 0), GREEN);
  EXPECT_EQ(At(bitmap, -1, 0), RED);
}

// A red square that counts how often it is read.
struct CountedPicture {
  // At four bytes per pixel the whole picture takes 64 MiB.
  static constexpr int SIDE = 4096;

  // Atomic, like isSlow, because the reader may run on another thread while the test looks at it.
  std::atomic<int> timesRead = 0;
  // While this is set, reading is delayed, but not for ever.
  std::atomic<bool> isSlow = false;
  Picture picture;

  CountedPicture() {
    picture.size = {1, 1};
    picture.area = {0, 0, SIDE, SIDE};
    // The reader keeps `this`, so the object must neither move nor be destroyed while the texture
    // can still be read.
    picture.texture = std::make_shared<Texture>(Vec2Int{SIDE, SIDE}, Texture::Kind::Fixed, [this](const auto& take) {
      // Waits for 400 x 5 ms at most, which is 2 seconds.
      for (int wait = 0; isSlow && wait < 400; ++wait) std::this_thread::sleep_for(std::chrono::milliseconds(5));
      // Also tells the test that a delayed read has got past its wait.
      isSlow = false;
      ++timesRead;
      // The picture is handed over in 32 strips of 128 rows, which needs 2 MiB at a time instead
      // of 64.
      Bitmap rows{SIDE, SIDE / 32, std::vector<std::uint32_t>(SIDE * SIDE / 32, RED)};
      for (int i = 0; i < 32; ++i) take(rows);
    });
  }
};

TEST_F(Draw, LargePicturesLeaveMemoryWhenTheyAreLongUnseen) {
  // Driven by hand, so that the 10 seconds below pass at once.
  Clock::Get().DriveByHand(UtcTime{});
  std::array<CountedPicture, 5> pictures;
  std::vector<Sprite*> sprites;
  for (CountedPicture& counted : pictures) {
    // The size is read before the sprite is appended, so the five stand side by side at x = -2 to
    // 2.
    sprites.push_back(&Add("large", {float(sprites.size()) - 2, 0}).Add<Sprite>(counted.picture));
    sprites.back()->size = {1, 1};
  }
  window.Capture();
  for (Sprite* sprite : sprites) sprite->Object().SetActive(sprite == sprites.front());
  Clock::Get().Advance(10);
  window.Capture();
  for (Sprite* sprite : sprites) sprite->Object().SetActive(true);
  Bitmap bitmap = window.Capture();
  int readAgain = 0;
  for (int i = 0; i < int(pictures.size()); ++i) {
    EXPECT_EQ(At(bitmap, float(i) - 2, 0), RED) << i;
    // The first capture accounts for one read of each picture; what exceeds it was read after
    // being freed.
    readAgain += pictures[i].timesRead - 1;
  }
  // The visible picture was kept, and only some of the others were freed.
  EXPECT_EQ(pictures[0].timesRead, 1);
  // Between one and three of the four hidden pictures had to be read again.
  EXPECT_THAT(readAgain, testing::AllOf(testing::Gt(0), testing::Lt(4)));
}

// At size 1 the picture covers 10 pixels, and at 400 it would cover 4000, for which the small
// version is too coarse. Shrinking again reads nothing, since the larger version serves as well.
TEST_F(Draw, ALargerVersionOfAPictureIsReadWhenItGrows) {
  CountedPicture counted;
  auto& sprite = Add("large").Add<Sprite>(counted.picture);
  auto timesReadAt = [&](float size) {
    sprite.size = {size, size};
    EXPECT_EQ(At(window.Capture(), 0, 0), RED);
    return counted.timesRead.load();
  };
  EXPECT_EQ(timesReadAt(1), 1);
  EXPECT_EQ(timesReadAt(400), 2);
  EXPECT_EQ(timesReadAt(1), 2);
}

TEST_F(Draw, WhoLooksOnNeverWaitsForASharperPicture) {
  window.isWatched = true;
  CountedPicture counted;
  auto& sprite = Add("large").Add<Sprite>(counted.picture);
  sprite.size = {1, 1};
  window.ShowFrame();
  // Set after the small version has been read, so it delays just the larger one.
  counted.isSlow = true;
  sprite.size = {400, 400};
  window.ShowFrame();
  EXPECT_EQ(At(window.Capture(), 0, 0), RED);
  // The reader clears this flag when it gets past its wait, so neither ShowFrame nor Capture has
  // waited for it.
  EXPECT_TRUE(counted.isSlow);

  // Although nothing moves, a new frame is shown when the larger version is ready.
  int shown = window.FramesShown();
  counted.isSlow = false;
  // Gives the reader up to 5 seconds and stops at the first new frame.
  for (int tries = 0; tries < 1000 && window.FramesShown() == shown; ++tries) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    window.ShowFrame();
  }
  EXPECT_EQ(window.FramesShown(), shown + 1);
  EXPECT_EQ(counted.timesRead, 2);
}

TEST_F(Draw, SquaresOfATilemapLeaveNoSeam) {
  Bitmap white{8, 8, std::vector<std::uint32_t>(64, RED)};
  Tilemap& map = Add("map", {-2.03f, -2.07f}).Add<Tilemap>();
  // A square is now 3.7 pixels wide, so most edges fall between pixels. All 100 together span
  // -2.03 to 1.67 in x and -2.07 to 1.63 in y, which contains every point tested.
  map.Object().SetLocalScale({0.37f, 0.37f, 0});
  for (int i = 0; i < 100; ++i) map.SetTile({i % 10, i / 10}, MakePicture(white));
  Bitmap bitmap = window.Capture();
  for (float y = -1.5f; y < 1.3f; y += 0.1f) {
    for (float x = -1.5f; x < 1.3f; x += 0.1f) ASSERT_EQ(At(bitmap, x, y), RED) << x << " " << y;
  }
  // (-2.1 + 2.03) / 0.37 is -0.19 and must be rounded down to -1, not towards zero; (-1.3 + 2.07)
  // / 0.37 is 2.08.
  EXPECT_EQ(map.WorldToSquare({-2.1f, -1.3f}), (Vec2Int{-1, 2}));
}

TEST_F(Draw, LinksAreUnderlinedHoweverSmallTheyAre) {
  SceneObject& text = Add("text");
  auto& label = text.Add<WorldText>("", TextStyle{.size = 60});
  // Lists the rows in which one column of pixels, counted from the middle, differs from the
  // background in the corner.
  auto rowsIn = [&](const char* words, int column) {
    label.block.text = words;
    Bitmap bitmap = window.Capture();
    std::vector<int> rows;
    for (int row = 0; row < bitmap.height; ++row) {
      if (bitmap.At(bitmap.width / 2 + column, row) != bitmap.At(0, 0)) rows.push_back(row);
    }
    return rows;
  };
  // Ten steps of a tenth of a pixel try the positions within one pixel, and the underline must
  // fill exactly one row at each.
  for (float y = 0; y < 0.1f; y += 0.01f) {
    text.SetPosition({0, y});
    // The middle column passes through the gap between the two letters, so it meets nothing but
    // the underline.
    std::vector<int> line = rowsIn("<link=there>i    i</link>", 0);
    ASSERT_EQ(line.size(), 1u) << y;
    EXPECT_GT(line[0], rowsIn("i", 0).back() + 1) << "it does not touch the letters";
  }
}

TEST_F(Draw, EffectsEndAndBeginAnew) {
  Clock::Get().DriveByHand(UtcTime{});
  Particles& effect = Add("effect").Add<Particles>(Effects::Pop());
  // The clock advances before each frame, so every frame sees 0.02 seconds pass.
  auto pass = [&](float seconds) {
    for (float time = 0; time < seconds; time += 0.02f) {
      Clock::Get().Advance(0.02);
      World::Get().Frame();
    }
  };
  pass(0.1f);
  EXPECT_TRUE(effect.IsPlaying());
  pass(2);
  EXPECT_FALSE(effect.IsPlaying());
  effect.Play();
  EXPECT_TRUE(effect.IsPlaying());
  effect.Clear();
  EXPECT_FALSE(effect.IsPlaying());
}

TEST(TextBlock, BreaksAndShrinks) {
  struct Case {
    const char* text;
    Vec2 box;
    float smallest;
    int lines;
  };
  // `smallest` is the fraction to which the text may shrink. The long word breaks into two lines
  // at 1 but fits on one at 0.5. Chinese text may break without spaces: three characters of size
  // 30 take 90 of the 95 units. An empty text still counts as one line.
  const Case cases[] = {
      {"one", {300, 100}, 1, 1},
      {"one\ntwo", {300, 100}, 1, 2},
      {"one two three four", {130, 200}, 1, 3},
      {"<b>one</b> <color=#FF0000>two</color>", {300, 100}, 1, 1},
      {"a < b and b > c", {1000, 100}, 1, 1},
      {"unbreakablelongword", {200, 200}, 1, 2},
      {"unbreakablelongword", {200, 200}, 0.5f, 1},
      {"one two three four", {130, 45}, 0.3f, 2},
      {"重新开始游戏", {95, 200}, 1, 2},
      {"", {100, 100}, 1, 1},
  };
  for (const Case& c : cases) {
    TextBlock block(c.text, {.size = 30, .smallest = c.smallest});
    EXPECT_EQ(block.LineCount(c.box), c.lines) << c.text;
  }
}

TEST(TextBlock, LeavesNoWordAloneOnTheLastLine) {
  for (auto [align, place] : {std::pair(TextAlign::Center, 0.3f), {TextAlign::Left, 0.1f}}) {
    TextBlock block("one two six <link=fourth>ten</link> one two", {.size = 30, .lineHeight = 40, .align = align});
    // Enough room for five of the six words.
    float width = block.PreferredSize().x * 0.9f;
    ASSERT_EQ(block.LineCount({width, 80}), 2);
    // Filling the first line would leave "two" alone. Instead the words are split three and three,
    // so "ten" begins the lower line, which is the one at y = 20. Centred text starts further
    // right, hence the two places.
    EXPECT_EQ(block.LinkAt({width * place, 20}, {0, 0, width, 80}), "fourth");
  }
}

TEST(TextBlock, TellsWhetherItStaysInItsBox) {
  TextBlock block("Nutzungsbedingungen", {.size = 56, .smallest = 0.8f});
  float width = block.PreferredSize().x;
  // Shrinking to 0.85 is enough here, while 0.75 would need less than the permitted 0.8.
  EXPECT_TRUE(block.Fits({width * 0.85f, 64}));
  EXPECT_FALSE(block.Fits({width * 0.75f, 64}));
  block.text = "Terms\nof use";
  EXPECT_TRUE(block.Fits({width, 120}));
  // Two lines of size 56 need at least 2 x 56 x 0.8 = 89.6 in height, even when shrunk.
  EXPECT_FALSE(block.Fits({width, 64}));
}

TEST(TextBlock, MeasuresWhatItDraws) {
  TextBlock block("Solve the <link=how>puzzle</link> today", {.size = 30, .lineHeight = 40});
  Vec2 size = block.PreferredSize();
  EXPECT_EQ(size.y, 40);
  EXPECT_EQ(block.LineCount(size), 1);
  EXPECT_EQ(block.PlainText(), "Solve the puzzle today");
  EXPECT_EQ(block.LinkAt({size.x / 2, 20}, {0, 0, size.x, size.y}), "how");
  EXPECT_EQ(block.LinkAt({5, 20}, {0, 0, size.x, size.y}), "");

  TextBlock clock("1:11", {.size = 30, .fixedFigures = true});
  float narrow = clock.PreferredSize().x;
  clock.text = "4:44";
  // With figures of equal width, a running clock does not change its width.
  EXPECT_EQ(clock.PreferredSize().x, narrow);
}

TEST(Screen, IsThePortraitMiddleOfAWideWindow) {
  Screen screen;
  screen.SetWindow({2000, 1000}, {1000, 500}, 200);
  EXPECT_EQ(screen.Size(), (Vec2{750, 1000}));
  // The window has two pixels per unit of its own coordinates, and the screen begins at pixel
  // (2000 - 750) / 2 = 625. So x is 500 x 2 - 625 = 375, and y is 0, as the screen counts from the
  // bottom.
  EXPECT_EQ(screen.FromWindow({500, 500}), (Vec2{375, 0}));
  screen.simulatedNotch = {0, 80, 0, 40};
  // 80 is taken from the top and 40 from the bottom, which leaves 880 of 1000.
  EXPECT_EQ(screen.SafeArea(), (Rect{0, 40, 750, 880}));
}

}  // namespace
