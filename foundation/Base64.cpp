/*
 * Turns fields into base64 characters and back. On the writing side each field ends up in AddBits,
 * which collects bits in a group and appends a character whenever six are complete. On the reading
 * side each field goes through ReadULong, which takes the bits out in the same order. Composite
 * values are split into these fields, so a change to the order or width of one Add function needs
 * the same change in its Read function, and makes existing texts unreadable. The two functions for
 * 30-bit numbers are separate and start with the highest digit.
 */
#include "foundation/Base64.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <stdexcept>

#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"

namespace {

// Lies outside the values 0 to 63, so it can't be confused with a character of the alphabet.
constexpr std::uint8_t NO_VALUE = 255;

constexpr std::array<std::uint8_t, 256> VALUES = [] {
  std::array<std::uint8_t, 256> values{};
  values.fill(NO_VALUE);
  // The cast is needed where char is signed, as bytes above 127 would otherwise be negative
  // indices.
  for (std::uint8_t value = 0; char c : Base64::base64Chars) values[std::uint8_t(c)] = value++;
  return values;
}();

}  // namespace

// The message also contains the byte's number, because a single byte of a longer UTF-8 character
// can't be displayed.
unsigned Base64::ValueOf(char character) {
  std::uint8_t value = VALUES[std::uint8_t(character)];
  if (value == NO_VALUE) {
    throw std::invalid_argument("Invalid base-64 character:" + std::string(1, character) + " (" +
                                std::to_string(std::uint8_t(character)) + ")");
  }
  return value;
}

std::string Base64::UIntToBase64String(std::uint32_t value) {
  std::string text;
  // Five digits hold 30 bits, so the highest two bits of the value are dropped: 0xC0000041 becomes
  // "AAABB", as 65 = 1 * 64 + 1.
  for (int shift = 24; shift >= 0; shift -= 6) text += base64Chars[value >> shift & 63];
  return text;
}

std::uint32_t Base64::Base64ToUInt32(std::string_view text) {
  std::uint32_t value = 0;
  // at() throws std::out_of_range if there are fewer than five characters. Further characters are
  // ignored.
  for (int i = 0; i < 5; ++i) value = value * 64 + ValueOf(text.at(i));
  return value;
}

// ---- Writing ----

void Base64Writer::AddBits(std::uint64_t value, int bits) {
  // For 0xABC in 12 bits, the lowest six bits are 60, which gives '8', and the next six are 42,
  // which gives 'q'.
  while (bits > 0) {
    int taken = std::min(bits, 6 - groupSize);
    // The mask also cuts off the bits of the value above the requested width.
    group |= unsigned(value & ((1u << taken) - 1)) << groupSize;
    groupSize += taken;
    value >>= taken;
    bits -= taken;
    if (groupSize == 6) {
      text += Base64::base64Chars[group];
      group = groupSize = 0;
    }
  }
}

// The flag is set only for positive values, so 0 is stored like a negative number with magnitude
// 0. With 4 bits, -3 becomes flag 0 and magnitude 3. Magnitudes that don't fit in bits - 1 lose
// their highest bits.
void Base64Writer::AddSigned(std::int64_t value, int bits) {
  Add(value > 0);
  // Negated as an unsigned number, as the lowest int64 has no positive counterpart.
  AddBits(value < 0 ? -std::uint64_t(value) : std::uint64_t(value), bits - 1);
}

void Base64Writer::AddSignedFloat(float value) { AddBits(std::bit_cast<std::uint32_t>(value), 32); }

void Base64Writer::AddSignedFloat(float value, float multiplier, int bits) {
  // With the default rounding mode, halves go to the even neighbor: -12.345 * 100 is stored as
  // -1234.
  AddSigned(std::int64_t(std::nearbyint(value * multiplier)), bits);
}

void Base64Writer::Add(Vec2 value) {
  AddSignedFloat(value.x);
  AddSignedFloat(value.y);
}

void Base64Writer::Add(Vec3 value) {
  Add(value.XY());
  AddSignedFloat(value.z);
}

void Base64Writer::Add(Quaternion value) {
  Add(Vec3{value.x, value.y, value.z});
  AddSignedFloat(value.w);
}

void Base64Writer::Add(const std::optional<Vec2>& value) {
  Add(value.has_value());
  if (value) Add(*value);
}

void Base64Writer::Add(const std::optional<Vec3>& value) {
  Add(value.has_value());
  if (value) Add(*value);
}

void Base64Writer::Add(const std::optional<TimerExcludingAppPauses>& timer) {
  Add(timer.has_value());
  if (timer) AddSignedFloat(timer->Seconds());
}

std::string Base64Writer::OutputToString() {
  // The missing high bits of the last character stay 0.
  if (groupSize > 0) text += Base64::base64Chars[group];
  group = groupSize = 0;
  return text;
}

// ---- Reading ----

Base64Reader::Chunk Base64Reader::ReadChunk(int max) {
  // A character is fetched only when bits are needed, so reading a field of width 0 is possible at
  // the end of the text.
  if (groupSize == 0) {
    group = Base64::ValueOf(sr.Read());
    groupSize = 6;
  }
  int taken = std::min(max, groupSize);
  Chunk chunk{group & ((1u << taken) - 1), taken};
  group >>= taken;
  groupSize -= taken;
  return chunk;
}

std::uint64_t Base64Reader::ReadULong(int bits) {
  std::uint64_t value = 0;
  for (int position = 0; position < bits;) {
    Chunk chunk = ReadChunk(bits - position);
    // The first chunk holds the lowest bits: "8q" gives 60 | 42 << 6, which is 0xABC. The width
    // must not exceed 64.
    value |= std::uint64_t(chunk.bits) << position;
    position += chunk.nRead;
  }
  return value;
}

std::int64_t Base64Reader::ReadSignedLong(int bits) {
  bool isPositive = ReadBool();
  std::uint64_t magnitude = ReadULong(bits - 1);
  return std::int64_t(isPositive ? magnitude : -magnitude);
}

float Base64Reader::ReadSignedFloat() { return std::bit_cast<float>(ReadUInt(32)); }

float Base64Reader::ReadSignedFloat(float multiplier, int bits) { return float(ReadSignedLong(bits)) / multiplier; }

// The fields are read in separate statements, as arguments are evaluated in an unspecified order.
Vec2 Base64Reader::ReadVector2() {
  float x = ReadSignedFloat();
  float y = ReadSignedFloat();
  return {x, y};
}

Vec3 Base64Reader::ReadVector3() {
  Vec2 xy = ReadVector2();
  return {xy, ReadSignedFloat()};
}

Quaternion Base64Reader::ReadQuaternion() {
  Vec3 xyz = ReadVector3();
  return {xyz.x, xyz.y, xyz.z, ReadSignedFloat()};
}

std::optional<Vec2> Base64Reader::ReadNullableVector2() {
  if (!ReadBool()) return std::nullopt;
  return ReadVector2();
}

std::optional<Vec3> Base64Reader::ReadNullableVector3() {
  if (!ReadBool()) return std::nullopt;
  return ReadVector3();
}

std::optional<TimerExcludingAppPauses> Base64Reader::ReadTimerExcludingAppPauses() {
  if (!ReadBool()) return std::nullopt;
  TimerExcludingAppPauses timer;
  // The timer resumes at the stored seconds, so the time between writing and reading doesn't
  // count.
  timer.SetSeconds(ReadSignedFloat());
  return timer;
}
