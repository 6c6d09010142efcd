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
// The text contains neither names nor widths, so both sides must use the same sequence. Bits are written in groups of
// six, starting with the lowest, and each group is a character of the base64 alphabet.
class Base64Writer {
 public:
  void Add(bool flag) { AddBits(flag, 1); }
  // Numbers need a width.
  template <std::integral T>
  requires(!std::same_as<T, bool>) void Add(T) = delete;
  // The lowest `bits` bits of the value.
  void Add(std::integral auto value, int bits) { AddBits(std::uint64_t(value), bits); }
  // The sign, followed by the magnitude in one bit less.
  void AddSigned(std::int64_t value, int bits);

  void AddSignedFloat(float value);
  // Rounded to steps of 1 / multiplier.
  void AddSignedFloat(float value, float multiplier, int bits);

  void Add(Vec2 value);
  void Add(Vec3 value);
  void Add(Quaternion value);
  void Add(const std::optional<Vec2>& value);
  void Add(const std::optional<Vec3>& value);
  // Writes the timer's current time, from which the timer continues after reading.
  void Add(const std::optional<TimerExcludingAppPauses>& timer);

  // Completes the text. Call it once, after the last field.
  std::string OutputToString();

 private:
  void AddBits(std::uint64_t value, int bits);

  std::string text;
  unsigned group = 0;
  int groupSize = 0;
};
