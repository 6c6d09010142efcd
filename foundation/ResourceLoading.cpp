/*
 * Loads the games' resources as texts, lines, table cells or binary readers, and writes data files
 * for tools. The loading functions all end in the local Load, which throws if the resource is
 * missing. The saving functions add the extension to the path themselves.
 */
#include "foundation/ResourceLoading.h"

#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "foundation/Timers.h"

namespace {

// The loader's name is only used for the log. Resources are found in the same way for all callers.
std::string Load(const std::string& loader, const std::string& filename) {
  PrefixedLogWithTimer log(loader + "(" + filename + ")");
  if (auto bytes = Resources::Load(filename)) return std::move(*bytes);
  throw std::runtime_error("No resource " + filename + " in " + Resources::Folder().string());
}

}  // namespace

std::string Utils::LoadResource(const std::string& filename) { return Load("LoadResource", filename); }
std::string Utils::LoadFromBrotliFile(const std::string& filename) { return Load("LoadFromBrotliFile", filename); }

std::vector<std::string> Utils::LoadFile(const std::string& filename) { return Split(LoadResource(filename), '\n'); }

std::vector<std::vector<std::string>> Utils::LoadCsv(const std::string& filename) {
  std::vector<std::vector<std::string>> rows;
  for (const std::string& line : LoadFile(filename)) {
    // emplace_back returns the row inside the table, so the cells are trimmed in place.
    for (std::string& cell : rows.emplace_back(Split(line, ','))) cell = Trim(cell);
  }
  return rows;
}

BinaryReader Utils::LoadFromBrotliFileToBinaryReader(const std::string& filename) {
  return BinaryReader(Load("LoadFromBrotliFileToBinaryReader", filename));
}

void Utils::SaveToBrotliFile(const std::filesystem::path& path, std::string_view bytes) {
  // Appends to a copy of the path. Unlike replace_extension, this keeps a dot in the name: "a.b"
  // becomes "a.b.br".
  WriteFile(std::filesystem::path(path) += ".br", CompressBrotli(bytes));
}

void Utils::SaveToBinaryFile(const std::filesystem::path& path, const BinaryWriter& data) {
  WriteFile(std::filesystem::path(path) += ".bytes", data.Bytes());
}

void Utils::SaveScriptableAsset(const std::filesystem::path& path, const BinaryWriter& data) {
  // Compressed, unlike the .bytes file above, though both hold the same kind of records.
  WriteFile(std::filesystem::path(path) += ".asset", CompressBrotli(data.Bytes()));
}
