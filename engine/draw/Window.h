#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"

struct SDL_Window;
struct SDL_Renderer;

// Pixels in rows from the top, each 0xAABBGGRR.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<std::uint32_t> pixels;

  std::uint32_t At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
  void SavePng(const std::string& path) const;
};

struct WindowSettings {
  std::string title = "Vellumo";
  Vec2Int size{750, 1334};
  // Draws into memory; works with no display at all.
  bool headless = false;
};

// The one window of the app, and the renderer behind it. Made before anything is drawn, gone after everything else.
class Window {
 public:
  explicit Window(const WindowSettings& settings = {});
  ~Window();
  Window(const Window&) = delete;

  // None while no window is open.
  static Window* Current() { return current; }

  // Tells the Screen how large the window is now. Call it once per frame, before anybody reads the Screen.
  void ReadSize();
  void Resize(Vec2Int size);
  // Draws the world as the main camera sees it, and shows it at the display's next refresh.
  void ShowFrame();
  // Draws the world and gives the play area's picture; nothing is shown.
  Bitmap Capture();

  int DrawCalls() const { return drawCalls; }
  bool IsHeadless() const { return headless; }
  SDL_Window* Handle() const { return window; }
  SDL_Renderer* Renderer() const { return renderer; }

 private:
  void DrawWorld();

  static inline Window* current = nullptr;
  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  bool headless;
  int drawCalls = 0;
};
