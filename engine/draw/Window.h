#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Painter.h"

struct SDL_Window;
struct SDL_Renderer;
struct SDL_Texture;
struct View;

// Pixels in rows from the top, each 0xAABBGGRR.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<std::uint32_t> pixels;

  std::uint32_t& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
  std::uint32_t At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
  // Throws if the file can't be written.
  void SavePng(const std::string& path) const;
};

struct WindowSettings {
  std::string title = "Vellumo";
  // If the display is too small for this, the window is opened smaller.
  Vec2Int size{750, 1334};
  // Draws into memory; works with no display at all.
  bool headless = false;
};

// The one window of the app, and the renderer behind it.
class Window {
 public:
  // Throws if no window can be opened.
  explicit Window(const WindowSettings& settings = {});
  ~Window();
  Window(const Window&) = delete;

  // Null while no window is open.
  static Window* Current() { return current; }

  // Updates the Screen with the current size of the window. Call it once per frame, before the Screen is read.
  void ReadSize();
  void Resize(Vec2Int size);
  // Restores the window if it was minimised, and raises it above all others.
  void ComeForward();
  // Draws the world as the main camera sees it, and shows it at the display's next refresh. Does nothing if the frame
  // would look the same as the last one.
  void ShowFrame();
  // Shows the next frame even if it looks the same, as the system has lost the last one.
  void ForgetFrame() { shownLook.reset(); }
  // Keeps the last frame on the screen for one more frame, as new objects may not be ready before then.
  void SkipFrame() { skipsFrame = true; }
  // Draws the world and returns a picture of the play area, without showing it.
  Bitmap Capture();
  // A picture of the whole window as the next frame will show it, for the time before there is a renderer. It leaves
  // out texts and everything rotated or round.
  Bitmap PictureInAdvance();

  // Below 1, the play area is drawn with fewer pixels and then stretched, which helps slow devices.
  float renderScale = 1;

  // Whether the window is on a display. If so, frames don't wait for sharper versions of pictures, and pictures are
  // loaded in advance. Otherwise each frame waits for them, so that it looks the same every time.
  bool isWatched;

  // The draw calls of the last frame that was drawn, and the number of all frames that were shown.
  int DrawCalls() const { return drawCalls; }
  int FramesShown() const { return framesShown; }

  // ---- For textures ----
  // May have to create the renderer first, which can take a moment.
  SDL_Renderer* Renderer();
  bool HasRenderer() const { return renderer; }
  // Each window that is opened gets the next number, so that textures can tell whether they belong to this one.
  int Number() const { return number; }
  // Whether the renderer can blend colours that are premultiplied with their opacity. SDL's software renderer can't.
  bool Premultiplies() const { return premultiplies; }
  int BlendMode() const { return blendMode; }
  // Whether textures can have smaller versions, for pictures that are drawn much smaller than they are.
  bool UsesOpenGl() const { return usesOpenGl; }

  // ---- For the system ----
  SDL_Window* Handle() const { return window; }

 private:
  void Open(const std::string& title, Vec2Int size);
  void StartRenderer();
  Vec2Int SizeInPixels() const;
  void Close();
  // A frame is painted first, and passed to the renderer only if it has to be shown.
  void PaintFrame();
  void DrawFrame();
  Painter& NextPainter(const View& view, Vec2 pixels);
  // A hash of everything that was painted.
  std::uint64_t Look() const;
  // The texture into which the play area is drawn before it is stretched; null if it isn't stretched.
  Texture* SmallFrame();

  static inline Window* current = nullptr;
  SDL_Window* window = nullptr;
  // The window for the renderer, if that is not `window` itself.
  SDL_Window* inner = nullptr;
  SDL_Renderer* renderer = nullptr;
  bool headless;
  // Assumed until there is a renderer. If it turns out not to use OpenGL, all textures are created again.
  bool premultiplies = true, usesOpenGl = true;
  int blendMode = 0;
  int number = 0;
  int drawCalls = 0;
  int framesShown = 0;
  Picture smallFrame;

  // One for each camera that draws into a picture, one for the margins, if there are any, and one for the play area.
  std::deque<Painter> painters;
  int paintersUsed = 0;
  std::optional<std::uint64_t> shownLook;
  bool skipsFrame = false;
};
