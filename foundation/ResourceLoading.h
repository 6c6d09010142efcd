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

// Functions for loading the games' data. Resources are identified by their path without extension, such as
// "92_FLOW/levels_easy_1". Files with the extension .br are decompressed. The functions throw if the resource is
// damaged and, unless they return an optional, if it is missing.
namespace Utils {

std::string LoadResource(const std::string& filename);
// For texts that are known to be compressed.
std::string LoadFromBrotliFile(const std::string& filename);
// The lines of a text. If it ends with a line feed, the last line is empty.
std::vector<std::string> LoadFile(const std::string& filename);
// The cells of each line, without white space around them.
std::vector<std::vector<std::string>> LoadCsv(const std::string& filename);
// FileSystem reads a file that was written by SaveToJsonFile with the same path.
enum class JsonSource { Resource, FileSystem };
template <class T>
T LoadFromJsonFile(const std::string& filename, JsonSource source = JsonSource::Resource) {
  if (source == JsonSource::Resource) return FromJson<T>(LoadResource(filename));
  std::optional<std::string> text = ReadFile(filename + ".json");
  if (!text) throw std::runtime_error("No file " + filename + ".json");
  return FromJson<T>(*text);
}
BinaryReader LoadFromBrotliFileToBinaryReader(const std::string& filename);

// Loads a data asset: binary records, which the constructor of T reads from a BinaryReader&. Returns nothing if it is
// missing.
//
// Tools create data assets with SaveScriptableAsset("levels_1", writer).
template <class T>
std::optional<T> LoadScriptableAsset(const std::string& filename) {
  std::optional<std::string> bytes = Resources::LoadAsset(filename);
  if (!bytes) return std::nullopt;
  BinaryReader reader(std::move(*bytes));
  return std::optional<T>(std::in_place, reader);
}

// The same for records in a plain .bytes file.
template <class T>
std::optional<T> LoadFromBinaryFile(const std::string& filename) {
  std::optional<std::string> bytes = Resources::Load(filename);
  if (!bytes) return std::nullopt;
  BinaryReader reader(std::move(*bytes));
  return std::optional<T>(std::in_place, reader);
}

// For tools that create data. Their paths are in the file system, without the extension, which is added.
template <class T>
void SaveToJsonFile(const std::filesystem::path& path, const T& data) {
  WriteFile(std::filesystem::path(path) += ".json", ToJson(data) + "\n");
}
void SaveToBrotliFile(const std::filesystem::path& path, std::string_view bytes);
void SaveToBinaryFile(const std::filesystem::path& path, const BinaryWriter& data);
void SaveScriptableAsset(const std::filesystem::path& path, const BinaryWriter& data);

}  // namespace Utils

// A large set of data in numbered assets, "<name>_<number>", each of which is loaded when it is first needed.
template <class T>
class FileStore {
 public:
  // Null if there is no such chunk.
  const T* GetChunk(const std::string& filename, int key) {
    auto chunk = chunks.find(key);
    return chunk == chunks.end() ? LoadChunk(filename, key) : Found(chunk->second);
  }
  // Loads the chunk even if it was loaded before, which invalidates earlier pointers to it.
  const T* LoadChunk(const std::string& filename, int key) {
    auto loaded = Utils::LoadScriptableAsset<T>(filename + "_" + std::to_string(key));
    return Found(chunks.insert_or_assign(key, std::move(loaded)).first->second);
  }
  // For tools that create data: saves all loaded chunks, using their Write(BinaryWriter&).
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
