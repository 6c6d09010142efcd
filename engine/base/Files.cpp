#include "engine/base/Files.h"

#include <brotli/decode.h>
#include <brotli/encode.h>

#include <fstream>
#include <memory>
#include <stdexcept>

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (!file || std::filesystem::is_directory(path)) return std::nullopt;
  std::string bytes(std::size_t(file.tellg()), '\0');
  file.seekg(0);
  if (!file.read(bytes.data(), std::streamsize(bytes.size()))) throw std::runtime_error("Can't read " + path.string());
  return bytes;
}

void WriteFile(const std::filesystem::path& path, std::string_view bytes) {
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  std::ofstream file(path, std::ios::binary);
  file.write(bytes.data(), std::streamsize(bytes.size()));
  if (!file.flush()) throw std::runtime_error("Can't write " + path.string());
}

std::string CompressBrotli(std::string_view bytes) {
  std::size_t size = BrotliEncoderMaxCompressedSize(bytes.size());
  std::string stream(size, '\0');
  auto from = reinterpret_cast<const std::uint8_t*>(bytes.data());
  if (!BrotliEncoderCompress(BROTLI_MAX_QUALITY, BROTLI_MAX_WINDOW_BITS, BROTLI_MODE_GENERIC, bytes.size(), from, &size,
                             reinterpret_cast<std::uint8_t*>(stream.data()))) {
    throw std::runtime_error("Brotli can't compress this");
  }
  stream.resize(size);
  return stream;
}

std::string DecompressBrotli(std::string_view stream) {
  std::unique_ptr<BrotliDecoderState, void (*)(BrotliDecoderState*)> decoder(
      BrotliDecoderCreateInstance(nullptr, nullptr, nullptr), BrotliDecoderDestroyInstance);
  auto next = reinterpret_cast<const std::uint8_t*>(stream.data());
  std::size_t left = stream.size();
  std::string bytes;
  BrotliDecoderResult result;
  do {
    std::size_t room = 0;
    result = BrotliDecoderDecompressStream(decoder.get(), &left, &next, &room, nullptr, nullptr);
    while (BrotliDecoderHasMoreOutput(decoder.get())) {
      std::size_t size = 0;
      const std::uint8_t* output = BrotliDecoderTakeOutput(decoder.get(), &size);
      bytes.append(reinterpret_cast<const char*>(output), size);
    }
  } while (result == BROTLI_DECODER_RESULT_NEEDS_MORE_OUTPUT);
  if (result != BROTLI_DECODER_RESULT_SUCCESS || left > 0) throw std::runtime_error("Damaged Brotli stream");
  return bytes;
}
