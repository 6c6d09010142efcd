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
  // Throws when the file can't be written.
  void SavePng(const std::string& path) const;
};

struct WindowSettings {
  std::string title = "Vellumo";
  // A window that the display could not show whole is opened smaller.
  Vec2Int size{750, 1334};
  // Draws into memory; works with no display at all.
  bool headless = false;
};

// The one window of the app, and the renderer behind it.
class Window {
 public:
  // Throws when the system gives no window.
  explicit Window(const WindowSettings& settings = {});
  ~Window();
  Window(const Window&) = delete;

  // None while no window is open.
  static Window* Current() { return current; }

  // Tells the Screen how large the window is now. Call it once per frame, before anybody reads the Screen.
  void ReadSize();
  void Resize(Vec2Int size);
  // Brings it back when it was minimised, and before all others.
  void ComeForward();
  // Draws the world as the main camera sees it, and shows it at the display's next refresh. What would look like the
  // last frame is neither drawn nor shown.
  void ShowFrame();
  // The system has lost what was shown, so the next frame is shown however it looks.
  void ForgetFrame() { shownLook.reset(); }
  // What is shown stays for one frame more: what has just been made may only be ready in the next one.
  void SkipFrame() { skipsFrame = true; }
  // Draws the world and gives the play area's picture; nothing is shown.
  Bitmap Capture();
  // What the next frame will look like, all of the window, drawn without the renderer: for the time before there is
  // one. Texts are left out, and all that is turned or round.
  Bitmap PictureInAdvance();

  // Below 1 the play area is drawn with fewer pixels and then stretched, which slow devices need.
  float renderScale = 1;

  // Then no frame waits for a sharper version of what it can show already, and pictures are brought ahead of their
  // time. Without a display each frame waits for them, so that it looks the same every time.
  bool isWatched;

  // Of the last frame that was drawn.
  int DrawCalls() const { return drawCalls; }
  int FramesShown() const { return framesShown; }

  // ---- For textures ----
  // It may be made only now, which can take a moment.
  SDL_Renderer* Renderer();
  bool HasRenderer() const { return renderer; }
  // Counts the windows that were opened.
  int Number() const { return number; }
  // Whether the renderer mixes colours that are multiplied with their opacity. SDL's software renderer does not.
  bool Premultiplies() const { return premultiplies; }
  int BlendMode() const { return blendMode; }
  // Whether textures can have smaller versions of themselves, for pictures that are drawn much smaller than they are.
  bool UsesOpenGl() const { return usesOpenGl; }

  // ---- For the system ----
  SDL_Window* Handle() const { return window; }

 private:
  void Open(const std::string& title, Vec2Int size);
  void StartRenderer();
  Vec2Int SizeInPixels() const;
  void Close();
  // A frame is painted first, and then, if it is to be seen, handed to the renderer.
  void PaintFrame();
  void DrawFrame();
  Painter& NextPainter(const View& view, Vec2 pixels);
  // A number for all that was painted.
  std::uint64_t Look() const;
  // What the play area is drawn into before it is stretched; nothing when it is drawn as it is.
  Texture* SmallFrame();

  static inline Window* current = nullptr;
  SDL_Window* window = nullptr;
  // What the renderer draws in, when that is not the window itself.
  SDL_Window* inner = nullptr;
  SDL_Renderer* renderer = nullptr;
  bool headless;
  // Most renderers do. One that doesn't gets its textures anew.
  bool premultiplies = true, usesOpenGl = true;
  int blendMode = 0;
  int number = 0;
  int drawCalls = 0;
  int framesShown = 0;
  Picture smallFrame;

  // For each camera with a picture of its own, then for the margins, if there are any, and for the play area.
  std::deque<Painter> painters;
  int paintersUsed = 0;
  std::optional<std::uint64_t> shownLook;
  bool skipsFrame = false;
};
