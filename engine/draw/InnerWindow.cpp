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

// The system paints it there whenever it has to, also while nobody here listens.
void SetBackground(Display* display, Window window, std::span<std::uint32_t> pixels, int width) {
  XWindowAttributes attributes;
  XGetWindowAttributes(display, window, &attributes);
  // Displays with other pixels have become rare, and wait for the renderer.
  if (attributes.depth != 24) return;
  int height = int(pixels.size()) / width;
  // Red and blue change places.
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
  // With EGL the library can't draw in a window that it has not opened itself.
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
  // It has the picture of the window around it, until something is drawn. Only it hears when that has to be drawn
  // again, and also of its own size; all other events go to the window around it.
  XSetWindowAttributes attributes{};
  attributes.background_pixmap = ParentRelative;
  attributes.event_mask = ExposureMask | StructureNotifyMask;
  Window inner = XCreateWindow(display, outer, 0, 0, width, height, 0, CopyFromParent, InputOutput, CopyFromParent,
                               CWBackPixmap | CWEventMask, &attributes);
  // If the library showed it, it might give it the keyboard, too, and then no key would reach the window around it.
  XMapWindow(display, inner);
  SDL_SetHint(SDL_HINT_VIDEO_FOREIGN_WINDOW_OPENGL, "1");
  SDL_Window* found = SDL_CreateWindowFrom(reinterpret_cast<void*>(inner));
  if (!found) XDestroyWindow(display, inner);
  // The picture has done its work, and would be seen again at the edges of a window that grows.
  XSetWindowBackgroundPixmap(display, outer, None);
  if (!found) return nullptr;
  // With nothing there the desktop would be seen through them. The inner one does without: a colour would wipe it
  // whenever its size changes, and flash where another window has just gone.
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
  // The library draws for the old size until it hears of the new one.
  XSync(display, False);
  SDL_PumpEvents();
}

void WhenDisplayIsLost(void (*act)()) {
  static void (*lastAct)();
  lastAct = act;
  XSetIOErrorHandler([](Display*) -> int {
    lastAct();
    // The library would go on to end the program in the usual way, and take apart what the app still holds.
    std::_Exit(1);
  });
}
