/*
 * Gathers facts about the computer from Linux system files, SDL and the current OpenGL context,
 * and joins them into one line. Facts that cannot be read become "unknown" instead of stopping the
 * app.
 */
#include "engine/app/DeviceInfo.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <fmt/format.h>

#include <fstream>

#include "engine/base/Text.h"
#include "engine/draw/Window.h"

namespace {

// Returns what follows the colon in the first line that starts with `name`, or the whole first line if `name` is empty.
std::string Fact(const char* path, std::string_view name) {
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    // /proc/cpuinfo repeats its entries for each processor, and the first match is enough. In a
    // line without a colon, npos + 1 wraps to 0, which keeps the whole line.
    if (line.starts_with(name)) return std::string(Trim(name.empty() ? line : line.substr(line.find(':') + 1)));
  }
  return "unknown";
}

std::string GraphicsName() {
  if (!SDL_GL_GetCurrentContext()) return "unknown";
  auto getString = reinterpret_cast<const GLubyte*(APIENTRY*)(GLenum)>(SDL_GL_GetProcAddress("glGetString"));
  const GLubyte* name = getString ? getString(GL_RENDERER) : nullptr;
  return name ? reinterpret_cast<const char*>(name) : "unknown";
}

// In megabytes. Only known for some drivers.
std::string GraphicsMemory() {
  std::uint64_t bytes = 0;
  // If the file can't be read, bytes stays 0, which means unknown. Otherwise 8589934592 bytes
  // become 8192.
  std::ifstream("/sys/class/drm/card0/device/mem_info_vram_total") >> bytes;
  return bytes > 0 ? std::to_string(bytes >> 20) : "unknown";
}

}  // namespace

std::string DeviceInfo(Window& window) {
  SDL_RendererInfo renderer{};
  bool hasRenderer = SDL_GetRendererInfo(window.Renderer(), &renderer) == 0;
  return fmt::format(
      "deviceModel: {}, procCount: {}, procType: {}, procFreq: {}, gpuType: {}, gpuName: {}, gpuMem: {}, "
      "RAM: {}, OS: {}, ",
      Fact("/sys/class/dmi/id/product_name", ""), SDL_GetCPUCount(), Fact("/proc/cpuinfo", "model name"),
      Fact("/proc/cpuinfo", "cpu MHz"), hasRenderer ? renderer.name : "unknown", GraphicsName(), GraphicsMemory(),
      SDL_GetSystemRAM(), SDL_GetPlatform());
}
