#include "engine/draw/Window.h"

#include <SDL.h>
#include <SDL_image.h>
#include <dlfcn.h>

#include <bit>
#include <stdexcept>

#include "engine/base/Platform.h"
#include "engine/base/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/InnerWindow.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"

#ifdef __SANITIZE_ADDRESS__
// The leak report can only recognise and ignore the graphics driver as long as that is loaded.
int dlclose(void*) noexcept { return 0; }
#endif

namespace {

[[noreturn]] void Fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

// Source colours are premultiplied with their opacity. Colours with an opacity of 0 add light.
SDL_BlendMode PremultipliedBlending() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// On the newest systems, SDL 2 is replaced by a library that passes all calls on to SDL 3, and whose patch numbers
// start at FIRST_PATCH.
bool RunsOnSdl3() {
  constexpr int FIRST_PATCH = 50;
  SDL_version version;
  SDL_GetVersion(&version);
  return version.patch >= FIRST_PATCH;
}

// Centres the window in the part of the display that panels leave free. If it is too large for that, it is scaled down.
SDL_Rect PlaceOnDisplay(Vec2Int size) {
  constexpr float TITLE_BAR = 0.03f, MARGIN = 0.03f;
  SDL_Rect display, room;
  if (SDL_GetDisplayBounds(0, &display) != 0 || SDL_GetDisplayUsableBounds(0, &room) != 0) {
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y};
  }
  // If there is a panel on the next display, some desktops report that little or nothing of this one is free.
  if (room.w < display.w / 2 || room.h < display.h / 2) room = display;
  // Wayland doesn't tell how high the panels are, and chooses the position itself.
  constexpr int PANEL = 48;
  if (SDL_GetCurrentVideoDriver() == std::string_view("wayland")) room.h -= PANEL;
  float scale = std::min(float(room.w) / float(size.x), float(room.h) / float(size.y)) * (1 - TITLE_BAR - MARGIN);
  if (scale < 1) size = {std::max(int(float(size.x) * scale), 1), std::max(int(float(size.y) * scale), 1)};
  // SDL 2 positions the title bar, SDL 3 the content below it.
  int titleBar = int(float(room.h) * TITLE_BAR);
  int top = room.y + (room.h - titleBar - size.y) / 2 + (RunsOnSdl3() ? titleBar : 0);
  return {room.x + (room.w - size.x) / 2, top, size.x, size.y};
}

SDL_Color Premultiplied(Color color) {
  auto byte = [](float part) { return Uint8(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
  return {byte(color.r * color.a), byte(color.g * color.a), byte(color.b * color.a), byte(color.a)};
}

std::uint32_t ToPixel(Color color) { return std::bit_cast<std::uint32_t>(Premultiplied(color)); }

void SetColor(SDL_Renderer* renderer, Color color) {
  auto [r, g, b, a] = Premultiplied(color);
  SDL_SetRenderDrawColor(renderer, r, g, b, a);
}

constexpr float MARGIN_HEIGHT = 1334;

// Paper with a faint pattern. The play area looks like a sheet on top of it, with a shadow on both sides.
void PaintMargins(Painter& painter, Vec2 window, float playWidth, Color shade) {
  static const Picture pattern = FindPicture("kit/cover-pattern");
  constexpr float STEP = 360;
  static const Picture sheet = FindPicture("kit/panel");
  constexpr float BEYOND = 120;  // keeps its round corners off the screen
  Vec2 corner = Vec2{window.x / window.y, 1} * -MARGIN_HEIGHT / 2;
  // Each side separately, as painting behind the play area would be slow without a graphics card.
  for (float left : {corner.x, playWidth / 2}) {
    painter.PushClip({left, corner.y, -playWidth / 2 - corner.x, MARGIN_HEIGHT});
    for (float y = corner.y; y < -corner.y; y += STEP) {
      for (float x = corner.x; x < -corner.x; x += STEP) painter.Draw(pattern, {x, y, STEP, STEP}, Hex(0xFFFCF5, 0.3f));
    }
    painter.Draw(sheet, Rect::Around({}, {playWidth, MARGIN_HEIGHT + 2 * BEYOND}));
    painter.Fill(Rect::Around({}, corner * -2), shade);
    painter.PopClip();
  }
}

}  // namespace

void Bitmap::SavePng(const std::string& path) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels.data()), width, height,
                                                            32, width * 4, SDL_PIXELFORMAT_ABGR8888);
  int result = IMG_SavePNG(surface, path.c_str());
  SDL_FreeSurface(surface);
  if (result != 0) throw std::runtime_error("Can't write the picture " + path);
}

Window::Window(const WindowSettings& settings) : isWatched(!settings.headless), headless(settings.headless) {
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  // The name that the desktop shows, for example in the volume control.
  SDL_SetHint(SDL_HINT_APP_NAME, settings.title.c_str());
  // By default the library keeps the computer awake as long as the app is open, and switches off the desktop's effects,
  // as that suits full-screen games.
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // This overrides the driver that the environment may ask for.
  if (headless) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  bool hasDriver = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  // If a driver was asked for by its name, no other one is used.
  if (!hasDriver && SDL_GetHint(SDL_HINT_VIDEODRIVER)) Fail("No display");
  // Without a display, some versions of the library would continue with an invisible window.
  std::string_view driver = hasDriver ? SDL_GetCurrentVideoDriver() : "";
  if (!headless && (driver.empty() || driver == "offscreen" || driver == "dummy")) {
    throw std::runtime_error("There is no display to open a window on. With --headless the app runs without one.");
  }
  Open(settings.title, settings.size);
}

Window::~Window() {
  Close();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Open(const std::string& title, Vec2Int size) {
  // If the first picture can be shown without the renderer, the window stays hidden until then.
  bool isHidden = headless || HasInnerWindows();
  SDL_Rect place = headless ? SDL_Rect{0, 0, size.x, size.y} : PlaceOnDisplay(size);
  auto open = [&](Uint32 flags) {
    flags |= SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (isHidden ? SDL_WINDOW_HIDDEN : 0);
    return SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h, flags);
  };
  // A window that was opened without the OpenGL flag would visibly be replaced by the renderer.
  window = isHidden ? nullptr : open(SDL_WINDOW_OPENGL);
  if (!window) window = open(0);
  if (!window) Fail("No window");
  // Some desktops show the icon next to the title and in their list of windows.
  if (SDL_Surface* icon = IMG_Load((Resources::Folder() / "notification_icon_large.png").c_str())) {
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
  }
  static int windowsOpened = 0;
  number = ++windowsOpened;
  current = this;
  ForgetFrame();
  if (!headless) Platform::minimizeWindow = [this] { SDL_MinimizeWindow(window); };
  if (!isHidden) StartRenderer();
  ReadSize();
}

SDL_Renderer* Window::Renderer() {
  if (!renderer) StartRenderer();
  return renderer;
}

void Window::StartRenderer() {
  auto make = [this](SDL_Window* place, Uint32 kind) {
    if (!renderer && place) renderer = SDL_CreateRenderer(place, -1, kind | (headless ? 0 : SDL_RENDERER_PRESENTVSYNC));
  };
  if (HasInnerWindows()) inner = OpenInside(window, ToPixel(View{}.background));
  bool hasOpenGl = inner || !HasInnerWindows();
  make(inner, SDL_RENDERER_ACCELERATED);
  if (!renderer && inner) {
    SDL_HideWindow(inner);
    SDL_DestroyWindow(std::exchange(inner, nullptr));
  }
  if (hasOpenGl) {
    make(window, SDL_RENDERER_ACCELERATED);
  } else {
    // Otherwise the library would look for OpenGL again, and visibly replace the window.
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  }
  make(window, SDL_RENDERER_SOFTWARE);
  if (!renderer) Fail("No renderer");
  if (!headless) SDL_ShowWindow(window);

  SDL_RendererInfo info;
  SDL_GetRendererInfo(renderer, &info);
  usesOpenGl = std::string_view(info.name) == "opengl";
  premultiplies = !(info.flags & SDL_RENDERER_SOFTWARE);
  blendMode = premultiplies ? PremultipliedBlending() : SDL_BLENDMODE_BLEND;
  if (!usesOpenGl) Texture::FreeAll();
}

void Window::ComeForward() {
  SDL_RestoreWindow(window);
  SDL_RaiseWindow(window);
}

void Window::Close() {
  current = nullptr;
  Platform::minimizeWindow = nullptr;
  // Some drivers take a second to clean up, so the window disappears first.
  SDL_HideWindow(window);
  Texture::FreeAll();
  SDL_DestroyRenderer(std::exchange(renderer, nullptr));
  if (inner) SDL_DestroyWindow(std::exchange(inner, nullptr));
  SDL_DestroyWindow(window);
}

Vec2Int Window::SizeInPixels() const {
  Vec2Int size;
  SDL_GetWindowSizeInPixels(window, &size.x, &size.y);
  return size;
}

void Window::ReadSize() {
  Vec2Int pixels = SizeInPixels();
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  if (inner) Fill(window, inner);
  float dpi = 0;
  if (SDL_GetDisplayDPI(std::max(SDL_GetWindowDisplayIndex(window), 0), &dpi, nullptr, nullptr) != 0 || dpi <= 0) {
    dpi = 160;
  }
  Screen::Get().SetWindow({float(pixels.x), float(pixels.y)}, {float(width), float(height)}, dpi);
}

void Window::Resize(Vec2Int size) {
  if (headless) {
    // The offscreen driver can't change the size of a window.
    std::string title = SDL_GetWindowTitle(window);
    Close();
    Open(title, size);
  } else {
    SDL_SetWindowSize(window, size.x, size.y);
    ReadSize();
  }
}

Painter& Window::NextPainter(const View& view, Vec2 pixels) {
  if (paintersUsed == int(painters.size())) painters.emplace_back();
  Painter& painter = painters[paintersUsed++];
  painter.Begin(view.On(pixels), pixels);
  return painter;
}

void Window::PaintFrame() {
  static DrawList list;
  TidyGlyphs();
  paintersUsed = 0;
  for (Camera* camera : Camera::All()) {
    if (camera->target) list.Draw(NextPainter(camera->GetView(), camera->target.area.Size()), camera->layers);
  }
  const Rect& area = Screen::Get().AreaInWindow();
  Vec2 window{float(SizeInPixels().x), area.height};
  View view;
  view.halfHeight = MARGIN_HEIGHT / 2;
  Painter* margins = area.x > 0 ? &NextPainter(view, window) : nullptr;
  Texture* small = SmallFrame();
  Camera* main = Camera::Main();
  Painter& playArea = NextPainter(Camera::MainView(), small ? smallFrame.area.Size() : area.Size());
  list.Draw(playArea, main ? main->layers : ~0u);
  if (margins) PaintMargins(*margins, window, area.width / area.height * MARGIN_HEIGHT, playArea.MarginShade());
  for (int i = 0; i < paintersUsed; ++i) painters[i].NeedTextures();
}

std::uint64_t Window::Look() const {
  std::uint64_t look = 0;
  auto add = [&look](std::uint64_t part) { look = (look ^ part) * 0x100000001b3; };
  auto addColor = [&](Color color) {
    for (float part : {color.r, color.g, color.b}) add(std::bit_cast<std::uint32_t>(part));
  };
  for (int i = 0; i < paintersUsed; ++i) add(painters[i].Look());
  for (const Camera* camera : Camera::All()) {
    if (camera->target) addColor(camera->background);
  }
  addColor(Camera::MainView().background);
  const Rect& area = Screen::Get().AreaInWindow();
  for (float side : {area.x, area.y, area.width, area.height}) add(std::bit_cast<std::uint32_t>(side));
  return look;
}

Bitmap Window::PictureInAdvance() {
  PaintFrame();
  const Rect& area = Screen::Get().AreaInWindow();
  Vec2Int size = SizeInPixels();
  Bitmap bitmap{size.x, size.y, std::vector(std::size_t(size.x) * size.y, ToPixel(View{}.background))};
  if (area.x > 0) painters[paintersUsed - 2].DrawInMemory(bitmap, 0);
  for (int y = 0; y < size.y; ++y) {
    std::fill_n(&bitmap.At(int(area.x), y), int(area.width), ToPixel(Camera::MainView().background));
  }
  painters[paintersUsed - 1].DrawInMemory(bitmap, int(area.x));
  return bitmap;
}

void Window::DrawFrame() {
  drawCalls = 0;
  int painted = 0;
  auto draw = [&] { drawCalls += painters[painted++].Finish(); };

  for (Camera* camera : Camera::All()) {
    if (!camera->target) continue;
    SDL_SetRenderTarget(renderer, camera->target.texture->Get());
    SetColor(renderer, camera->background);
    SDL_RenderClear(renderer);
    draw();
    SDL_SetRenderTarget(renderer, nullptr);
  }

  const Rect& area = Screen::Get().AreaInWindow();
  SDL_Rect viewport{int(area.x), int(area.y), int(area.width), int(area.height)};
  SDL_RenderSetViewport(renderer, nullptr);
  SetColor(renderer, View{}.background);
  SDL_RenderClear(renderer);
  if (area.x > 0) draw();

  Texture* small = SmallFrame();
  small ? SDL_SetRenderTarget(renderer, small->Get()) : SDL_RenderSetViewport(renderer, &viewport);
  SetColor(renderer, Camera::MainView().background);
  SDL_RenderFillRect(renderer, nullptr);
  draw();
  if (!small) return;
  SDL_SetRenderTarget(renderer, nullptr);
  SDL_RenderCopy(renderer, small->Get(), nullptr, &viewport);
  SDL_RenderSetViewport(renderer, &viewport);
}

Texture* Window::SmallFrame() {
  if (renderScale >= 1) return nullptr;
  Vec2 size = Screen::Get().Size() * renderScale;
  Vec2Int pixels{std::max(int(size.x), 1), std::max(int(size.y), 1)};
  if (!smallFrame || smallFrame.texture->Size() != pixels) smallFrame = MakeCameraTarget(pixels);
  return smallFrame.texture.get();
}

void Window::ShowFrame() {
  if (std::exchange(skipsFrame, false)) return;
  if (!renderer && !headless) {
    Bitmap picture = PictureInAdvance();
    std::uint32_t corner = picture.At(0, 0);
    ShowWithPicture(window, picture.pixels, picture.width);
    // A tiling window manager may have changed the size. The window is then plain until the next frame, which fits.
    SDL_PumpEvents();
    if (SizeInPixels() != Vec2Int{picture.width, picture.height}) return ShowWithPicture(window, {&corner, 1}, 1);
  }
  Renderer();
  PaintFrame();
  Texture::Tidy();
  std::uint64_t look = Look();
  if (shownLook == look) return;
  shownLook = look;
  ++framesShown;
  DrawFrame();
  SDL_RenderPresent(renderer);
  if (!headless) return;
  // Without a display nothing takes the frames away. Reading a pixel keeps them from piling up in memory.
  std::uint32_t pixel;
  const Rect& area = Screen::Get().AreaInWindow();
  SDL_Rect corner{int(area.x), int(area.y), 1, 1};
  SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_ABGR8888, &pixel, 4);
}

Bitmap Window::Capture() {
  Renderer();
  PaintFrame();
  Texture::Tidy();
  DrawFrame();
  Vec2 size = Screen::Get().Size();
  Bitmap bitmap{int(size.x), int(size.y), std::vector<std::uint32_t>(std::size_t(size.x) * std::size_t(size.y))};
  const Rect& area = Screen::Get().AreaInWindow();
  SDL_Rect all{int(area.x), int(area.y), bitmap.width, bitmap.height};
  SDL_RenderReadPixels(renderer, &all, SDL_PIXELFORMAT_ABGR8888, bitmap.pixels.data(), bitmap.width * 4);
  return bitmap;
}
