#pragma once

#include <bit>
#include <cstring>
#include <stdexcept>
#include <string>
#include <type_traits>

// Binary files hold numbers one after the other, in little-endian order.
static_assert(std::endian::native == std::endian::little);

class BinaryReader {
 public:
  explicit BinaryReader(std::string bytes) : bytes(std::move(bytes)) {}

  // Reads the next number of the given type, as in Read<std::uint16_t>(). Throws if there are not enough bytes left.
  template <class T>
  requires std::is_arithmetic_v<T> T Read() {
    T value;
    std::memcpy(&value, Take(sizeof value), sizeof value);
    return value;
  }
  std::string ReadBytes(std::size_t count) { return {Take(count), count}; }

  std::size_t Position() const { return position; }
  std::size_t Remaining() const { return bytes.size() - position; }

 private:
  const char* Take(std::size_t count) {
    if (count > Remaining()) throw std::out_of_range("The file ends at byte " + std::to_string(bytes.size()));
    position += count;
    return bytes.data() + position - count;
  }

  std::string bytes;
  std::size_t position = 0;
};

class BinaryWriter {
 public:
  // Always name the type, as it decides how many bytes are written: Write<std::uint16_t>(level).
  template <class T>
  requires std::is_arithmetic_v<T>
  void Write(std::type_identity_t<T> value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); }
  void WriteBytes(std::string_view text) { bytes += text; }

  const std::string& Bytes() const { return bytes; }

 private:
  std::string bytes;
};
