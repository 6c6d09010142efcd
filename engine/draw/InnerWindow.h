#pragma once

#include <cstdint>
#include <span>

struct SDL_Window;

// OpenGL needs a window that was opened for it, which must wait until the graphics driver is loaded. That takes longer
// than the rest of the start. Under X, windows can be inside other windows: a plain one is shown at once, with a
// picture, and later gets an inner window for OpenGL that fills it.

// Whether the system supports this.
bool HasInnerWindows();
// Shows a window with a picture. The pixels are 0xAABBGGRR, in rows from the top, and are changed by the call.
void ShowWithPicture(SDL_Window* window, std::span<std::uint32_t> pixels, int width);
// Opens the inner window for OpenGL. Returns null if the system has no OpenGL. When the window grows, the new area has
// the given colour, 0xAABBGGRR, until the next frame.
SDL_Window* OpenInside(SDL_Window* window, std::uint32_t color);
// Resizes the inner window to fill the outer one.
void Fill(SDL_Window* window, SDL_Window* inner);

// Sets the function that is called when the connection to an X display breaks. The program ends as soon as it returns.
void WhenDisplayIsLost(void (*act)());
