#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// How people of one language write numbers. The locale of the C library stays "C" for ever: changing it would change
// every number that is stored.
struct Culture {
  std::string_view tag;
  std::string_view englishName;
  std::string_view decimalSign;
  std::string_view groupSign;

  // The form of everything that is stored: a decimal point, no device language.
  static const Culture& Invariant();
  // By tag, such as "de-DE"; null when there is none.
  static const Culture* Find(std::string_view tag);
  // Of a device's language, such as "pt-BR": that of the app's texts, which are English for who speaks another one.
  static const Culture& OfLocale(std::string_view locale);
  // What texts for the player are written in; the invariant culture until another is set. Safe from any thread.
  static const Culture& Current();
  static void SetCurrent(const Culture& culture);

  // With exactly so many decimals: 1.50
  std::string Fixed(double value, int decimals) const;
  // The same with separators between thousands: 1,234.50
  std::string Grouped(double value, int decimals) const;
  std::string Grouped(std::int64_t value) const;
  // The shortest text that reads back as the same number: 1.5, 1E+20
  std::string General(double value) const;
  std::string General(float value) const;

  // Reads what General and Fixed write; nothing when the text is no number.
  std::optional<double> ParseDouble(std::string_view text) const;
};

// A whole decimal number and nothing else.
std::optional<std::int64_t> ParseInteger(std::string_view text);
