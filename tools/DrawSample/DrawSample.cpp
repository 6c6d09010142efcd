// Demonstrates the drawing functions, with a picture for each topic:
//
//   draw_sample FOLDER [WIDTH HEIGHT]

#include <filesystem>
#include <iostream>

#include "engine/base/Clock.h"
#include "engine/core/World.h"
#include "engine/draw/Line.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextBlock.h"
#include "engine/draw/Tilemap.h"
#include "engine/draw/Window.h"
#include "engine/draw/WorldText.h"

namespace {

constexpr Color INK = Hex(0x1F2A4A);

// Draws with a function, in canvas units.
class Sheet : public Drawable {
 public:
  using Content = void (*)(Painter&);
  // Only a plain function pointer is stored, so the content can't capture anything.
  explicit Sheet(Content content) : content(content) {}
  void Draw(Painter& painter) const override { content(painter); }

 private:
  Content content;
};

// Converts a box that is measured from the upper left with y pointing down, as in design tools.
Rect At(float x, float y, float width, float height) { return {x - 375, 667 - y - height, width, height}; }

void Text(Painter& painter, Rect box, std::string text, const TextStyle& style, Color color = INK) {
  TextBlock(std::move(text), style).Draw(painter, box, color);
}

// A popup with a question, above the dimmed screen.
void ShowPopup(Painter& p) {
  // The whole canvas: At turns this into {-375, -667, 750, 1334}, which is centred on the origin.
  p.Fill(At(0, 0, 750, 1334), Hex(0x1F2A4A, 0.6f));
  p.Draw(FindPicture("kit/panel"), At(48, 380, 654, 560));
  Text(p, At(96, 480, 558, 64), "Start again?", {.size = 56, .weight = FontWeight::Bold, .lineHeight = 64});
  Text(p, At(96, 560, 558, 160), "The game you are playing ends, and its <b>moves</b> are lost. <link=a>Terms</link>",
       {.size = 30, .lineHeight = 40});
  p.Draw(FindPicture("kit/button"), At(96, 780, 270, 113), Hex(0xF1E4CC));
  p.Draw(FindPicture("kit/button"), At(384, 780, 270, 113), Hex(0xFFC247));
  // The caption's box is 104 high and the button 113, so the text leaves out the lowest 9 units of
  // the button.
  Text(p, At(96, 780, 270, 104), "Cancel", {.size = 38, .weight = FontWeight::Bold});
  Text(p, At(384, 780, 270, 104), "Restart", {.size = 38, .weight = FontWeight::Bold});
  // Drawn after the panel, as later pictures cover earlier ones. The disc sticks out by 20 units
  // above the panel and to its right.
  p.Draw(FindPicture("kit/disc"), At(630, 360, 92, 101), Hex(0xFFFCF5));
  p.Draw(FindPicture("kit/icon-close"), At(652, 382, 48, 48), INK);
  // These two lie below the panel, which ends at 940, and show the shapes at sizes of their own.
  p.Draw(FindPicture("kit/pill"), At(96, 1000, 300, 40), Hex(0xF4674F));
  p.Draw(FindPicture("kit/round-24"), At(420, 1000, 200, 120), Hex(0x58B96B));
}

// Draws a tile of the menu from back to front: the coloured tile, its label, the icon and the
// title. The width alone selects the pictures.
void DrawTile(Painter& p, float x, float y, float width, const char* game, const char* title, Color accent) {
  // A column is 216 wide and the gap 21, so a wide tile over two columns measures 216 + 21 + 216 =
  // 453.
  bool isWide = width > 216;
  p.Draw(FindPicture(isWide ? "kit/tile-wide" : "kit/tile"), At(x, y, width, 232), accent);
  p.Draw(FindPicture(isWide ? "kit/tile-label-wide" : "kit/tile-label"), At(x, y, width, 232));
  if (isWide) {
    // Keeps the proportions of 700 to 256, which gives a height of about 166, the same as that of
    // the square icons.
    p.Draw(FindPicture(std::string("icons/wide/") + game), At(x, y + 4, 453, 453.f * 256 / 700));
  } else {
    // The offset of 25 centres the icon: (216 - 166) / 2.
    p.Draw(FindPicture(std::string("icons/") + game), At(x + 25, y + 4, 166, 166));
  }
  // The title takes the lowest 64 of the tile's 232 units.
  Text(p, At(x, y + 168, width, 64), title, {.size = 26, .weight = FontWeight::Bold});
}

// The upper part of the menu.
void ShowMenu(Painter& p) {
  Picture sheet = FindPicture("kit/sheet");
  // Each sheet covers everything below its upper edge, including earlier sheets. They must
  // therefore be drawn from top to bottom, each one before the content that lies on it.
  auto drawSheet = [&](float y, Color color, Flip flip = {}) {
    p.Draw(sheet, At(0, y, 750, 140), color, flip);
    // Starts one unit before the picture ends, so that no gap shows between them. The height
    // reaches past the lower end of the canvas for any y used here.
    p.Fill(At(0, y + 139, 750, 1334), color);
  };
  p.Fill(At(0, 0, 750, 1334), Hex(0xFFDB91));
  drawSheet(28, Hex(0xFFCB70), {.x = true});
  drawSheet(160, Hex(0xF8EFDF));
  p.Draw(FindPicture("kit/logo"), At(24, 68, 472, 119));
  // The icons below are 48 wide and start 18 units inside these discs of 84, which centres them.
  for (float x : {538.f, 636.f}) p.Draw(FindPicture("kit/disc"), At(x, 72, 84, 84), Hex(0xFFFCF5));
  p.Draw(FindPicture("kit/icon-share"), At(556, 90, 48, 48), INK);
  p.Draw(FindPicture("kit/icon-settings"), At(654, 90, 48, 48), INK);
  const TextStyle heading{.size = 38, .weight = FontWeight::Bold, .align = TextAlign::Left};
  Text(p, At(36, 244, 600, 46), "Cards", heading);
  DrawTile(p, 30, 304, 216, "klondike", "Solitaire", Hex(0x7ECB76));
  DrawTile(p, 267, 304, 216, "freecell", "Freecell", Hex(0x6DCEE1));
  DrawTile(p, 504, 304, 216, "memory-pairs", "Memory Pairs", Hex(0xD696E0));
  // Starts 20 units below the first row of tiles, which ends at 304 + 232 = 536.
  drawSheet(556, Hex(0xFBE0CB), {.x = true});
  Text(p, At(36, 640, 600, 46), "Board", heading);
  DrawTile(p, 30, 700, 453, "chess", "Chess", Hex(0xA3AFF4));
  DrawTile(p, 504, 700, 216, "checkers", "Checkers", Hex(0xFB9E50));
  DrawTile(p, 30, 953, 216, "tic-tac-toe", "Tic-Tac-Toe", Hex(0x91E1C3));
  DrawTile(p, 267, 953, 453, "four-in-a-row", "Four in a Row", Hex(0x6BB3F1));
}

void ShowText(Painter& p) {
  float y = 40;
  for (float size : {104.f, 56.f, 46.f, 38.f, 30.f, 26.f, 24.f, 20.f}) {
    for (FontWeight weight : {FontWeight::Medium, FontWeight::Bold}) {
      // The box is a bit higher than the step to the next line, so neighbouring boxes overlap
      // slightly.
      Text(p, At(30, y, 690, size * 4 / 3), "Vellumo Type 1454 AVATAR",
           {.size = size, .weight = weight, .align = TextAlign::Left, .wraps = false});
      y += size * 1.25f;
    }
  }
  // The samples above add up to 860 units (twice 1.25 times the sum of the sizes, 344), so y is
  // 900 here. A change to the sizes moves the rest of the page.
  Text(p, At(30, y, 330, 160), "Left text that wraps by itself over several lines.",
       {.size = 24, .align = TextAlign::Left, .anchor = TextAnchor::Top});
  Text(p, At(390, y, 330, 100), "A long text that shrinks as far as it must, to fit into its box, but not further",
       {.size = 30, .smallest = 0.5f});
  // Mixes Chinese characters, tags, digits and umlauts in one string, to show them side by side on
  // one line of text.
  Text(p, At(30, y + 170, 690, 60), "重新开始游戏吗？ <color=#B83526>red</color> <size=70%>small</size> 0:41 ÄÖÜß",
       {.size = 34, .weight = FontWeight::Bold});
}

void ShowShapes(Painter& p) {
  // A box without a size serves to convert a single point: (60, 60) becomes (-315, 607).
  Vec2 zigzag[] = {At(60, 60, 0, 0).Min(), At(300, 60, 0, 0).Min(), At(300, 200, 0, 0).Min(), At(150, 260, 0, 0).Min(),
                   At(420, 320, 0, 0).Min()};
  // The wide line is half transparent, so places where its segments cover each other at the sharp
  // corners can be seen. The thin one marks the exact path.
  p.DrawLine(zigzag, 40, Hex(0x4597E5, 0.5f));
  p.DrawLine(zigzag, 3, INK);
  p.FillCircle(At(560, 160, 0, 0).Min(), 90, Hex(0xFFC247));
  p.Fill(At(60, 400, 200, 100), Hex(0x58B96B));
  Vec2 triangle[] = {At(320, 500, 0, 0).Min(), At(480, 480, 0, 0).Min(), At(400, 380, 0, 0).Min()};
  p.FillConvex(triangle, Hex(0xF4674F));
  // The blend mode stays set for whatever is drawn next, so it has to be put back after the
  // circle.
  p.SetBlend(Blend::Additive);
  p.FillCircle(At(620, 450, 0, 0).Min(), 60, Hex(0x404040));
  p.SetBlend(Blend::Normal);
  // The clip is 60 high and the circle 200, so only a band through its middle remains. Each push
  // needs its pop, or later shapes would be cut as well.
  p.PushClip(At(60, 560, 300, 60));
  p.FillCircle(At(210, 590, 0, 0).Min(), 100, Hex(0xA385E5));
  p.PopClip();
}

// Positions are in world units here, not in canvas units as in the sheets. Returns the object, so
// that the caller can scale it or reach its sprite.
SceneObject& AddSprite(const char* picture, Vec2 place, float angle = 0, Color color = {}) {
  SceneObject& object = World::Get().AddObject(picture);
  object.SetPosition(place);
  object.SetLocalAngle(angle);
  object.Add<Sprite>(FindPicture(picture), color);
  return object;
}

void ShowSprites() {
  // Rotated cards, small icons, and squares without seams.
  for (int i = 0; i < 5; ++i) {
    // Five places from -2.6 to 2.6, symmetric about the middle.
    Vec2 place{float(i) * 1.3f - 2.6f, 4.6f};
    for (const char* part : {"art/cards/shadow", "art/cards/border", "art/cards/front"}) {
      Sprite& sprite = *AddSprite(part, place, float(i) * 8).Get<Sprite>();
      // The string_view makes this a comparison of the text; two plain pointers would be compared
      // by address. The shadow becomes about 1.19 by 1.59, so it shows around the card of 1 by
      // 1.4.
      sprite.size = part == std::string_view("art/cards/shadow") ? Vec2{2.98f, 3.98f} * 0.4f : Vec2{1, 1.4f};
    }
  }
  const char* icons[] = {"icons/chess", "icons/sudoku", "icons/fruit-merge", "icons/snake", "icons/pool"};
  for (int i = 0; i < 5; ++i) {
    AddSprite(icons[i], {float(i) * 1.3f - 2.6f, 2.8f}, 0).SetLocalScale(0.45f);
    AddSprite(icons[i], {float(i) * 1.3f - 2.6f, 1.6f}, 15).SetLocalScale(0.3f);
  }
  for (int y = 0; y < 6; ++y) {
    for (int x = 0; x < 6; ++x) {
      // The squares are exactly as large as the step between them, so their edges coincide and any
      // seam would be visible.
      AddSprite((x + y) % 2 ? "art/chess/square-light" : "art/chess/square-dark",
                {float(x) * 0.737f - 2.9f, 0.3f - float(y) * 0.737f})
          .Get<Sprite>()
          ->size = {0.737f, 0.737f};
    }
  }
  // Turned by 3, 14, 25 and 36, to show slanted edges.
  for (int i = 0; i < 4; ++i) AddSprite("art/chess/square-dark", {2.5f, -0.2f - float(i)}, float(i) * 11 + 3);
}

// Typical objects of games, shortly after they have started to move.
void ShowWorld() {
  World& world = World::Get();
  auto at = [&](const char* name, float x, float y) -> SceneObject& {
    SceneObject& object = world.AddObject(name);
    object.SetPosition({x, y});
    return object;
  };
  at("pop", -1.8f, 4).Add<Particles>(Effects::Pop());
  at("sparkle", 0, 4).Add<Particles>(Effects::Sparkle());
  at("ring", 1.8f, 4).Add<Particles>(Effects::Ring(Hex(0x4597E5)));
  at("puff", -1.8f, 2.4f).Add<Particles>(Effects::Puff());
  at("confetti", 0, -3.5f).Add<Particles>(Effects::Confetti());

  Tilemap& map = at("map", -2.6f, -1.5f).Add<Tilemap>();
  map.Object().SetLocalScale(0.6f);
  for (int i = 0; i < 25; ++i) {
    // With five columns, which is odd, alternating by the running number gives a checkerboard; an
    // even number would give stripes.
    map.SetTile({i % 5, i / 5}, FindPicture(i % 2 ? "art/mines/covered-a" : "art/mines/covered-b"));
  }
  // Sets three places of the second row again, with other pictures.
  for (int i = 0; i < 3; ++i) map.SetTile({i, 1}, FindPicture(i % 2 ? "art/mines/open-a" : "art/mines/open-b"));

  WorldText& number = at("number", 1.7f, 0.4f).Add<WorldText>("2048", TextStyle{80, FontWeight::Bold});
  number.Object().SetLocalAngle(12);
  Line& line = at("line", 0, 0).Add<Line>();
  line.points = {{0.8f, -1.5f}, {2.4f, -0.6f}};
  line.endThickness = 0.3f;
  line.color = Hex(0xF4674F);
  SceneObject& ball = at("ball", -2, -4);
  ball.Add<Sprite>(FindPicture("art/table-tennis/ball")).size = {0.4f, 0.4f};
  ball.Add<Trail>().color = Hex(0x4597E5, 0.6f);

  // From here on, time advances by the steps below and not by the real clock, so the 15 frames
  // cover a quarter of a second however long they take.
  Clock::Get().DriveByHand(UtcTime{});
  for (int i = 0; i < 15; ++i) {
    Clock::Get().Advance(1 / 60.);
    // The ball follows a parabola from (-2, -4) to about (0.8, -2.43). It moves before each frame,
    // so that the trail gets a new position every time.
    ball.SetPosition({-2 + float(i) * 0.2f, -4 + float(i * i) * 0.008f});
    world.Frame();
  }
}

// Needs a current window. Clears the world at the end, as the next picture would otherwise contain
// the objects of this one.
void Save(const std::string& path) {
  Window::Current()->Capture().SavePng(path);
  std::cout << path << ": " << Window::Current()->DrawCalls() << " draw calls\n";
  World::Get().Clear();
}

}  // namespace

int main(int count, char** arguments) {
  std::string folder = count > 1 ? arguments[1] : ".";
  Vec2Int size{750, 1334};
  // A width without a height is ignored.
  if (count > 3) size = {std::stoi(arguments[2]), std::stoi(arguments[3])};
  std::filesystem::create_directories(folder);
  Window window({.size = size, .headless = true});

  std::pair<const char*, Sheet::Content> sheets[] = {
      {"menu", ShowMenu}, {"popup", ShowPopup}, {"text", ShowText}, {"shapes", ShowShapes}};
  for (auto& [name, content] : sheets) {
    SceneObject& object = World::Get().AddObject(name);
    // The canvas is 1334 units high and becomes 10 world units high, and about 5.6 wide.
    object.SetLocalScale(10 / 1334.f);
    object.Add<Sheet>(content);
    Save(folder + "/" + name + ".png");
  }
  // The last two pictures fill the world with objects of their own and need no sheet.
  ShowSprites();
  Save(folder + "/sprites.png");
  ShowWorld();
  Save(folder + "/world.png");
}
