#pragma once

#include <string>
#include <string_view>

// A version of up to three numbers, such as "1.4" or "2.0.1". What is left out is 0.
struct Versione {
  Versione() = default;
  // A part that is no number is logged and counts as 0.
  explicit Versione(std::string_view text);

  int majorVersion = 0, minorVersion = 0, hotfixVersion = 0;

  auto operator<=>(const Versione&) const = default;
  std::string ToString() const;
  // Writes it to the log.
  void Stampa() const;
};

template <>
struct std::hash<Versione> {
  std::size_t operator()(const Versione& versione) const { return std::hash<std::string>()(versione.ToString()); }
};
