#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "foundation/Timers.h"

// Packs fields of any width into a short text, for the boards and positions of saved games:
//
//   Base64Writer writer;                        Base64Reader reader(text);
//   writer.Add(isSolved);                       bool isSolved = reader.ReadBool();
//   writer.Add(column, 3);                      int column = reader.ReadInt(3);
//   std::string text = writer.OutputToString();
//
// The text holds neither names nor widths, so both sides must agree on the sequence. Bits go lowest first into groups
// of six, each of which is one character of the base64 alphabet.
class Base64Writer {
 public:
  void Add(bool flag) { AddBits(flag, 1); }
  // A number needs its width.
  template <std::integral T>
  requires(!std::same_as<T, bool>) void Add(T) = delete;
  // The lowest `bits` bits of the value.
  void Add(std::integral auto value, int bits) { AddBits(std::uint64_t(value), bits); }
  // A sign, then the magnitude in one bit less.
  void AddSigned(std::int64_t value, int bits);

  void AddSignedFloat(float value);
  // A number with a fixed step of 1 / multiplier.
  void AddSignedFloat(float value, float multiplier, int bits);

  void Add(Vec2 value);
  void Add(Vec3 value);
  void Add(Quaternion value);
  void Add(const std::optional<Vec2>& value);
  void Add(const std::optional<Vec3>& value);
  // The time it shows now; it goes on from there when read.
  void Add(const std::optional<TimerExcludingAppPauses>& timer);

  // Ends the text; call it once, after the last field.
  std::string OutputToString();

 private:
  void AddBits(std::uint64_t value, int bits);

  std::string text;
  unsigned group = 0;
  int groupSize = 0;
};
