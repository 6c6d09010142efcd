#include "engine/draw/InnerWindow.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>

#include <cstdlib>
#include <string_view>

namespace {

auto ForX(SDL_Window* window) {
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version);
  SDL_GetWindowWMInfo(window, &info);
  return info.info.x11;
}

// The system draws the background whenever necessary, even while the app is busy.
void SetBackground(Display* display, Window window, std::span<std::uint32_t> pixels, int width) {
  XWindowAttributes attributes;
  XGetWindowAttributes(display, window, &attributes);
  // Displays with other pixel formats are rare. On those the window stays empty until the renderer is ready.
  if (attributes.depth != 24) return;
  int height = int(pixels.size()) / width;
  // Swap red and blue.
  for (std::uint32_t& pixel : pixels) pixel = (pixel & 0xFF) << 16 | (pixel & 0xFF00) | (pixel >> 16 & 0xFF);
  auto* bytes = reinterpret_cast<char*>(pixels.data());
  XImage* image = XCreateImage(display, attributes.visual, 24, ZPixmap, 0, bytes, width, height, 32, 0);
  Pixmap picture = XCreatePixmap(display, window, width, height, 24);
  GC context = XCreateGC(display, picture, 0, nullptr);
  XPutImage(display, picture, context, image, 0, 0, 0, 0, width, height);
  XSetWindowBackgroundPixmap(display, window, picture);
  XFreeGC(display, context);
  XFreePixmap(display, picture);
  image->data = nullptr;
  XDestroyImage(image);
}

}  // namespace

bool HasInnerWindows() {
  // With EGL the library can't draw into a window that it didn't open itself.
  return SDL_GetCurrentVideoDriver() == std::string_view("x11") &&
         !SDL_GetHintBoolean(SDL_HINT_VIDEO_X11_FORCE_EGL, SDL_FALSE);
}

void ShowWithPicture(SDL_Window* window, std::span<std::uint32_t> pixels, int width) {
  auto [display, outer] = ForX(window);
  SetBackground(display, outer, pixels, width);
  SDL_ShowWindow(window);
  XClearWindow(display, outer);
}

SDL_Window* OpenInside(SDL_Window* window, std::uint32_t color) {
  auto [display, outer] = ForX(window);
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  // The inner window shows the picture of the outer one until something is drawn. It only receives the events for
  // redrawing and for its own size; all others go to the outer window.
  XSetWindowAttributes attributes{};
  attributes.background_pixmap = ParentRelative;
  attributes.event_mask = ExposureMask | StructureNotifyMask;
  Window inner = XCreateWindow(display, outer, 0, 0, width, height, 0, CopyFromParent, InputOutput, CopyFromParent,
                               CWBackPixmap | CWEventMask, &attributes);
  // Not SDL_ShowWindow, which might also give the inner window the keyboard focus, so that no key reached the outer
  // one.
  XMapWindow(display, inner);
  SDL_SetHint(SDL_HINT_VIDEO_FOREIGN_WINDOW_OPENGL, "1");
  SDL_Window* found = SDL_CreateWindowFrom(reinterpret_cast<void*>(inner));
  if (!found) XDestroyWindow(display, inner);
  // The picture is no longer needed, and would appear again at the edges of a window that grows.
  XSetWindowBackgroundPixmap(display, outer, None);
  if (!found) return nullptr;
  // Without any background, the desktop would show through at the edges of a window that grows. The inner window has
  // none: a colour would erase its content whenever its size changes, and flash where another window has just been
  // closed.
  SetBackground(display, outer, {&color, 1}, 1);
  XSetWindowBackgroundPixmap(display, inner, None);
  return found;
}

void Fill(SDL_Window* window, SDL_Window* inner) {
  int width = 0, height = 0, filledWidth = 0, filledHeight = 0;
  SDL_GetWindowSize(window, &width, &height);
  SDL_GetWindowSize(inner, &filledWidth, &filledHeight);
  if (width == filledWidth && height == filledHeight) return;
  auto [display, place] = ForX(inner);
  XMoveResizeWindow(display, place, 0, 0, width, height);
  // Otherwise the library would still draw for the old size.
  XSync(display, False);
  SDL_PumpEvents();
}

void WhenDisplayIsLost(void (*act)()) {
  static void (*lastAct)();
  lastAct = act;
  XSetIOErrorHandler([](Display*) -> int {
    lastAct();
    // Otherwise the library would call exit, which destroys static variables that the app still uses.
    std::_Exit(1);
  });
}
