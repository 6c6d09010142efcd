/*
 * Searches upwards from the program's own folder for one that holds `data`, once, and keeps the
 * answer, found or not.
 */
#pragma once

#include <SDL_filesystem.h>

#include <filesystem>

namespace Resources {

inline std::filesystem::path Folder() {
  static const std::filesystem::path found = [] {
    char* base = SDL_GetBasePath();
    std::filesystem::path folder = base ? base : ".";
    SDL_free(base);
    while (!exists(folder / "data") && folder.has_relative_path()) folder = folder.parent_path();
    return folder / "data";
  }();
  return found;
}

}  // namespace Resources
