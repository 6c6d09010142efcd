#include "engine/app/DeviceInfo.h"

#include <SDL.h>
#include <fmt/format.h>

#include <fstream>

#include "engine/base/Text.h"
#include "engine/draw/Window.h"

namespace {

// What follows the name in the first line of a file that begins with it.
std::string Fact(const char* path, std::string_view name) {
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    if (line.starts_with(name)) return std::string(Trim(name.empty() ? line : line.substr(line.find(':') + 1)));
  }
  return "unknown";
}

}  // namespace

std::string DeviceInfo(const Window& window) {
  SDL_RendererInfo renderer{};
  bool hasRenderer = SDL_GetRendererInfo(window.Renderer(), &renderer) == 0;
  return fmt::format(
      "deviceModel: {}, procCount: {}, procType: {}, procFreq: {}, gpuType: {}, gpuName: unknown, gpuMem: unknown, "
      "RAM: {}, OS: {}, ",
      Fact("/sys/class/dmi/id/product_name", ""), SDL_GetCPUCount(), Fact("/proc/cpuinfo", "model name"),
      Fact("/proc/cpuinfo", "cpu MHz"), hasRenderer ? renderer.name : "unknown", SDL_GetSystemRAM(), SDL_GetPlatform());
}
