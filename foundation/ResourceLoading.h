#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/BinaryReader.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Resources.h"

// Loaders for the games' data. A resource is named by its path without extension, such as "92_FLOW/levels_easy_1".
// Files that end in .br are decompressed on the way. All of them throw when there is no such resource or when it is
// damaged.
namespace Utils {

std::string LoadResource(const std::string& filename);
// The same for a text that is known to be compressed.
std::string LoadFromBrotliFile(const std::string& filename);
// Split at line feeds: a final one gives an empty last line.
std::vector<std::string> LoadFile(const std::string& filename);
// The cells of each line, without the blanks around them.
std::vector<std::vector<std::string>> LoadCsv(const std::string& filename);
// From the file system comes what SaveToJsonFile has written to the same path.
enum class JsonSource { Resource, FileSystem };
template <class T>
T LoadFromJsonFile(const std::string& filename, JsonSource source = JsonSource::Resource) {
  if (source == JsonSource::Resource) return FromJson<T>(LoadResource(filename));
  std::optional<std::string> text = ReadFile(filename + ".json");
  if (!text) throw std::runtime_error("No file " + filename + ".json");
  return FromJson<T>(*text);
}
BinaryReader LoadFromBrotliFileToBinaryReader(const std::string& filename);

// A data asset: binary records that T reads in its constructor from a BinaryReader&. Nothing when it is missing.
//
// The tool that makes one writes it with SaveScriptableAsset("levels_1", writer).
template <class T>
std::optional<T> LoadScriptableAsset(const std::string& filename) {
  std::optional<std::string> bytes = Resources::LoadAsset(filename);
  if (!bytes) return std::nullopt;
  BinaryReader reader(std::move(*bytes));
  return std::optional<T>(std::in_place, reader);
}

// The same for records that lie in a plain .bytes file.
template <class T>
std::optional<T> LoadFromBinaryFile(const std::string& filename) {
  std::optional<std::string> bytes = Resources::Load(filename);
  if (!bytes) return std::nullopt;
  BinaryReader reader(std::move(*bytes));
  return std::optional<T>(std::in_place, reader);
}

// For the programs that make the data. These take paths of the file system, without the extension that they add.
template <class T>
void SaveToJsonFile(const std::filesystem::path& path, const T& data) {
  WriteFile(std::filesystem::path(path) += ".json", ToJson(data) + "\n");
}
void SaveToBrotliFile(const std::filesystem::path& path, std::string_view bytes);
void SaveToBinaryFile(const std::filesystem::path& path, const BinaryWriter& data);
void SaveScriptableAsset(const std::filesystem::path& path, const BinaryWriter& data);

}  // namespace Utils

// A large set of data that lies in numbered assets, "<name>_<number>", each loaded when it is first asked for.
template <class T>
class FileStore {
 public:
  // Null when there is no such chunk.
  const T* GetChunk(const std::string& filename, int key) {
    auto chunk = chunks.find(key);
    return chunk == chunks.end() ? LoadChunk(filename, key) : Found(chunk->second);
  }
  // Loads it anew; what GetChunk gave before is gone.
  const T* LoadChunk(const std::string& filename, int key) {
    auto loaded = Utils::LoadScriptableAsset<T>(filename + "_" + std::to_string(key));
    return Found(chunks.insert_or_assign(key, std::move(loaded)).first->second);
  }
  // For the programs that make the data: each chunk that was loaded, as its Write(BinaryWriter&) gives it.
  void SaveAll(const std::filesystem::path& filename) const {
    if (filename.has_extension()) {
      EngineLog::Warning("Looks like filename already has an extension?: '" + filename.string() + "'");
    }
    for (const auto& [key, chunk] : chunks) {
      if (!chunk) continue;
      BinaryWriter writer;
      chunk->Write(writer);
      Utils::SaveScriptableAsset(filename.string() + "_" + std::to_string(key), writer);
    }
  }

 private:
  static const T* Found(const std::optional<T>& chunk) { return chunk ? &*chunk : nullptr; }

  std::map<int, std::optional<T>> chunks;
};
