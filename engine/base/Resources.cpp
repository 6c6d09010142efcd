/*
 * Reads the app's packaged files from one folder and decompresses those stored as Brotli streams.
 * The folder is searched for once, on first use, and then kept in a static that SetFolder
 * overwrites.
 */
#include "engine/base/Resources.h"

#include "engine/base/Files.h"

namespace fs = std::filesystem;

namespace {

fs::path FindFolder() {
  fs::path program = fs::read_symlink("/proc/self/exe");
  // For /app/bin/game, this tries /app/bin and then /app, but not the root.
  for (fs::path folder = program.parent_path(); folder != folder.root_path(); folder = folder.parent_path()) {
    if (fs::is_directory(folder / "data")) return folder / "data";
  }
  return program.parent_path() / "data";
}

fs::path& CurrentFolder() {
  static fs::path folder = FindFolder();
  return folder;
}

std::optional<std::string> Read(std::string_view path, const char* extension) {
  return ReadFile((CurrentFolder() / path) += extension);
}

}  // namespace

std::optional<std::string> Resources::Load(std::string_view path) {
  // The first extension found wins, so a plain file hides a .br file of the same name.
  for (const char* extension : {".txt", ".json", ".bytes"}) {
    if (auto bytes = Read(path, extension)) return bytes;
  }
  auto stream = Read(path, ".br");
  if (!stream) return std::nullopt;
  return DecompressBrotli(*stream);
}

std::optional<std::string> Resources::LoadAsset(std::string_view path) {
  auto stream = Read(path, ".asset");
  if (!stream) return std::nullopt;
  return DecompressBrotli(*stream);
}

fs::path Resources::Folder() { return CurrentFolder(); }
void Resources::SetFolder(fs::path folder) { CurrentFolder() = std::move(folder); }
