#include "engine/draw/Window.h"

#include <SDL.h>
#include <SDL_image.h>

#include <stdexcept>

#include "engine/base/EngineLog.h"
#include "engine/base/Resources.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"

namespace {

[[noreturn]] void Fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

// Source colours come multiplied with their opacity. One with opacity 0 then adds its light.
SDL_BlendMode PremultipliedBlending() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

SDL_Renderer* MakeRenderer(SDL_Window* window, bool headless) {
  Uint32 flags = headless ? 0 : SDL_RENDERER_PRESENTVSYNC;
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, flags | SDL_RENDERER_ACCELERATED);
  return renderer ? renderer : SDL_CreateRenderer(window, -1, flags | SDL_RENDERER_SOFTWARE);
}

// Of the same shape, and no larger than the display shows with a title bar above.
Vec2Int FittedToDisplay(Vec2Int size) {
  constexpr float MOST_OF_DISPLAY = 0.94f;
  SDL_Rect room;
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return size;
  float scale = MOST_OF_DISPLAY * std::min(float(room.w) / float(size.x), float(room.h) / float(size.y));
  if (scale >= 1) return size;
  return {std::max(int(float(size.x) * scale), 1), std::max(int(float(size.y) * scale), 1)};
}

void SetColor(SDL_Renderer* renderer, Color color) {
  auto byte = [](float part) { return Uint8(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
  SDL_SetRenderDrawColor(renderer, byte(color.r * color.a), byte(color.g * color.a), byte(color.b * color.a),
                         byte(color.a));
}

// Paper with a faint pattern, to both sides of the play area.
void DrawMargins(Painter& painter, Vec2 window) {
  static const Picture pattern = FindPicture("kit/cover-pattern");
  constexpr float STEP = 360;
  View view;
  view.halfHeight = 667;
  painter.Begin(view.On(window), window);
  Vec2 corner{-view.halfHeight * window.x / window.y, -view.halfHeight};
  for (float y = corner.y; y < -corner.y; y += STEP) {
    for (float x = corner.x; x < -corner.x; x += STEP) painter.Draw(pattern, {x, y, STEP, STEP}, Hex(0xFFFCF5, 0.3f));
  }
  painter.Finish();
}

}  // namespace

void Bitmap::SavePng(const std::string& path) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels.data()), width, height,
                                                            32, width * 4, SDL_PIXELFORMAT_ABGR8888);
  int result = IMG_SavePNG(surface, path.c_str());
  SDL_FreeSurface(surface);
  if (result != 0) throw std::runtime_error("Can't write the picture " + path);
}

Window::Window(const WindowSettings& settings) : headless(settings.headless) {
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  if (headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("No display");
  // Where there is none, the library would go on with a window that nobody sees.
  std::string_view driver = SDL_GetCurrentVideoDriver();
  if (!headless && (driver == "offscreen" || driver == "dummy")) {
    throw std::runtime_error("There is no display to open a window on. With --headless the app runs without one.");
  }
  Open(settings.title, headless ? settings.size : FittedToDisplay(settings.size));
}

Window::~Window() {
  Close();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Open(const std::string& title, Vec2Int size) {
  Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (headless ? SDL_WINDOW_HIDDEN : 0);
  window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
  if (!window) Fail("No window");
  // Some desktops show it beside the title and in their list of windows.
  if (SDL_Surface* icon = IMG_Load((Resources::Folder() / "notification_icon_large.png").c_str())) {
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
  }
  renderer = MakeRenderer(window, headless);
  if (!renderer) Fail("No renderer");

  SDL_RendererInfo info;
  SDL_GetRendererInfo(renderer, &info);
  usesOpenGl = std::string_view(info.name) == "opengl";
  premultiplies = !(info.flags & SDL_RENDERER_SOFTWARE);
  blendMode = premultiplies ? PremultipliedBlending() : SDL_BLENDMODE_BLEND;

  static int windowsOpened = 0;
  number = ++windowsOpened;
  current = this;
  ReadSize();
}

void Window::ComeForward() {
  SDL_RestoreWindow(window);
  SDL_RaiseWindow(window);
}

void Window::Close() {
  current = nullptr;
  SDL_DestroyRenderer(renderer);
  SDL_DestroyWindow(window);
}

void Window::ReadSize() {
  int pixelWidth = 0, pixelHeight = 0, width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer, &pixelWidth, &pixelHeight);
  SDL_GetWindowSize(window, &width, &height);
  float dpi = 0;
  if (SDL_GetDisplayDPI(std::max(SDL_GetWindowDisplayIndex(window), 0), &dpi, nullptr, nullptr) != 0 || dpi <= 0) {
    dpi = 160;
  }
  Screen::Get().SetWindow({float(pixelWidth), float(pixelHeight)}, {float(width), float(height)}, dpi);
}

void Window::Resize(Vec2Int size) {
  if (headless) {
    // The memory that stands in for a display keeps the size it was given at first.
    std::string title = SDL_GetWindowTitle(window);
    Close();
    Open(title, size);
  } else {
    SDL_SetWindowSize(window, size.x, size.y);
    ReadSize();
  }
}

void Window::DrawWorld() {
  static Painter painter;
  static DrawList list;
  drawCalls = 0;
  TidyGlyphs();
  Texture::FreeUnseen();

  for (Camera* camera : Camera::All()) {
    if (!camera->target) continue;
    SDL_SetRenderTarget(renderer, camera->target.texture->Get());
    SetColor(renderer, camera->background);
    SDL_RenderClear(renderer);
    Vec2 size = camera->target.area.Size();
    painter.Begin(camera->GetView().On(size), size);
    list.Draw(painter, camera->layers);
    drawCalls += painter.Finish();
    SDL_SetRenderTarget(renderer, nullptr);
  }

  const Rect& area = Screen::Get().AreaInWindow();
  SDL_Rect viewport{int(area.x), int(area.y), int(area.width), int(area.height)};
  SDL_RenderSetViewport(renderer, nullptr);
  SetColor(renderer, View{}.background);
  SDL_RenderClear(renderer);
  if (area.x > 0) DrawMargins(painter, {area.width + 2 * area.x, area.height});

  SDL_Texture* small = renderScale < 1 ? SmallFrame() : nullptr;
  if (!small) {
    SDL_RenderSetViewport(renderer, &viewport);
    DrawPlayArea(painter, list, area.Size());
    return;
  }
  SDL_SetRenderTarget(renderer, small);
  DrawPlayArea(painter, list, smallFrame.area.Size());
  SDL_SetRenderTarget(renderer, nullptr);
  SDL_RenderCopy(renderer, small, nullptr, &viewport);
  SDL_RenderSetViewport(renderer, &viewport);
}

SDL_Texture* Window::SmallFrame() {
  Vec2 size = Screen::Get().Size() * renderScale;
  Vec2Int pixels{std::max(int(size.x), 1), std::max(int(size.y), 1)};
  if (!smallFrame || smallFrame.texture->Size() != pixels) smallFrame = MakeCameraTarget(pixels);
  return smallFrame.texture->Get();
}

void Window::DrawPlayArea(Painter& painter, DrawList& list, Vec2 pixels) {
  View view = Camera::MainView();
  Camera* main = Camera::Main();
  SetColor(renderer, view.background);
  SDL_RenderFillRect(renderer, nullptr);
  painter.Begin(view.On(pixels), pixels);
  list.Draw(painter, main ? main->layers : ~0u);
  drawCalls += painter.Finish();
}

void Window::ShowFrame() {
  DrawWorld();
  SDL_RenderPresent(renderer);
  if (!headless) return;
  // With no display nobody takes the frames away: their drawing piles up in memory until somebody looks.
  std::uint32_t pixel;
  const Rect& area = Screen::Get().AreaInWindow();
  SDL_Rect corner{int(area.x), int(area.y), 1, 1};
  SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_ABGR8888, &pixel, 4);
}

Bitmap Window::Capture() {
  DrawWorld();
  Vec2 size = Screen::Get().Size();
  Bitmap bitmap{int(size.x), int(size.y), std::vector<std::uint32_t>(std::size_t(size.x) * std::size_t(size.y))};
  const Rect& area = Screen::Get().AreaInWindow();
  SDL_Rect all{int(area.x), int(area.y), bitmap.width, bitmap.height};
  SDL_RenderReadPixels(renderer, &all, SDL_PIXELFORMAT_ABGR8888, bitmap.pixels.data(), bitmap.width * 4);
  return bitmap;
}
