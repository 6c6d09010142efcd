#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// How numbers are written in a language. The locale of the C library always stays "C", as libraries may use it when
// they read or write numbers in files.
struct Culture {
  std::string_view tag;
  std::string_view englishName;
  std::string_view decimalSign;
  std::string_view groupSign;

  // Used for everything that is stored: with a decimal point, whatever the device's language.
  static const Culture& Invariant();
  // Finds a culture by its tag, such as "de-DE"; null if there is none.
  static const Culture* Find(std::string_view tag);
  // The culture for a device's language and country, such as "de-AT". If the country is unknown, the language decides;
  // if that is unknown too, it is the invariant culture.
  static const Culture& ForLocale(std::string_view locale);
  // Used in texts for the player. It is the invariant culture until another one is set. Can be called on any thread.
  static const Culture& Current();
  static void SetCurrent(const Culture& culture);

  // With a fixed number of decimals: 1.50
  std::string Fixed(double value, int decimals) const;
  // The same with separators between thousands: 1,234.50
  std::string Grouped(double value, int decimals) const;
  std::string Grouped(std::int64_t value) const;
  // The shortest text that reads back as the same number: 1.5, 1E+20
  std::string General(double value) const;
  std::string General(float value) const;

  // Reads what General and Fixed write. Returns nothing if the text is not a finite number.
  std::optional<double> ParseDouble(std::string_view text) const;
};

// Reads a decimal integer. Returns nothing if the text contains anything else.
std::optional<std::int64_t> ParseInteger(std::string_view text);
