#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "foundation/MyStringReader.h"
#include "foundation/Timers.h"

// Reads what a Base64Writer wrote, field by field with the same widths. Throws when the text ends too early or holds
// anything else than its alphabet.
class Base64Reader {
 public:
  explicit Base64Reader(std::string text) : sr(std::move(text)) {}

  bool ReadBool() { return ReadULong(1); }
  bool ReadBit() { return ReadBool(); }
  // Without a sign, except that a negative number written with all its bits comes back.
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

  // Up to so many bits, but none beyond those of the present character.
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
