#pragma once

#include <cstdint>
#include <span>

struct SDL_Window;

// OpenGL wants a window that was opened for it, and that takes until the graphics driver is loaded: longer than all the
// rest of the start. X lets windows lie within others. So a plain one is shown at once, with a picture, and stays for
// good, while OpenGL later gets one that fills it.

// Whether the system has such windows.
bool HasInnerWindows();
// Shows a window with a picture: rows of that width from the top, each pixel 0xAABBGGRR. Uses the pixels up.
void ShowWithPicture(SDL_Window* window, std::span<std::uint32_t> pixels, int width);
// For OpenGL. None when the system has no OpenGL. Where the window grows it has that colour, 0xAABBGGRR, until the next
// frame.
SDL_Window* OpenInside(SDL_Window* window, std::uint32_t color);
// Keeps the inner one as large as the other.
void Fill(SDL_Window* window, SDL_Window* inner);

// Called when the connection to an X display breaks; the program ends as soon as it returns.
void WhenDisplayIsLost(void (*act)());
