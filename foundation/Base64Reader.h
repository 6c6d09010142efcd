#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "foundation/MyStringReader.h"
#include "foundation/Timers.h"

// Reads the output of a Base64Writer, field by field and with the same widths. Throws if the text ends too early or
// contains a character that is not in the base64 alphabet.
class Base64Reader {
 public:
  explicit Base64Reader(std::string text) : sr(std::move(text)) {}

  bool ReadBool() { return ReadULong(1); }
  bool ReadBit() { return ReadBool(); }
  // Unsigned, except that negative numbers are restored if they were written with all their bits.
  std::uint64_t ReadULong(int bits);
  std::int64_t ReadLong(int bits) { return std::int64_t(ReadULong(bits)); }
  std::uint32_t ReadUInt(int bits) { return std::uint32_t(ReadULong(bits)); }
  std::int32_t ReadInt(int bits) { return std::int32_t(ReadULong(bits)); }

  std::int64_t ReadSignedLong(int bits);
  std::int32_t ReadSignedInt(int bits) { return std::int32_t(ReadSignedLong(bits)); }
  float ReadSignedFloat();
  float ReadSignedFloat(float multiplier, int bits);

  Vec2 ReadVector2();
  Vec3 ReadVector3();
  Quaternion ReadQuaternion();
  std::optional<Vec2> ReadNullableVector2();
  std::optional<Vec3> ReadNullableVector3();
  std::optional<TimerExcludingAppPauses> ReadTimerExcludingAppPauses();

  // ReadChunk reads up to `max` bits, but not beyond the current character.
  struct Chunk {
    unsigned bits;
    int nRead;
  };
  Chunk ReadChunk(int max);

 private:
  MyStringReader sr;
  unsigned group = 0;
  int groupSize = 0;
};
