#include "engine/base/Culture.h"

#include <atomic>
#include <charconv>
#include <cmath>

namespace {

// The first culture of each language is also used for countries that are not listed.
constexpr Culture CULTURES[] = {
    {"", "Invariant Language (Invariant Country)", ".", ","},
    {"en-US", "English (United States)", ".", ","},
    {"de-DE", "German (Germany)", ",", "."},
    {"de-AT", "German (Austria)", ",", "\u00A0"},
    {"de-CH", "German (Switzerland)", ".", "\u2019"},
    {"fr-FR", "French (France)", ",", "\u202F"},
    {"fr-CA", "French (Canada)", ",", "\u00A0"},
    {"it", "Italian", ",", "."},
    {"it-CH", "Italian (Switzerland)", ".", "\u2019"},
    {"es-ES", "Spanish (Spain)", ",", "."},
    {"es-MX", "Spanish (Mexico)", ".", ","},
    {"es-US", "Spanish (United States)", ".", ","},
    {"pt-BR", "Portuguese (Brazil)", ",", "."},
    {"pt-PT", "Portuguese (Portugal)", ",", "\u00A0"},
    {"tr-TR", "Turkish (Turkey)", ",", "."},
    {"cs-CZ", "Czech (Czechia)", ",", "\u00A0"},
    {"da-DK", "Danish (Denmark)", ",", "."},
    {"el-GR", "Greek (Greece)", ",", "."},
    {"fi-FI", "Finnish (Finland)", ",", "\u00A0"},
    {"hu-HU", "Hungarian (Hungary)", ",", "\u00A0"},
    {"id-ID", "Indonesian (Indonesia)", ",", "."},
    {"nb-NO", "Norwegian Bokmål (Norway)", ",", "\u00A0"},
    {"nl-NL", "Dutch (Netherlands)", ",", "."},
    {"pl-PL", "Polish (Poland)", ",", "\u00A0"},
    {"ro-RO", "Romanian (Romania)", ",", "."},
    {"ru-RU", "Russian (Russia)", ",", "\u00A0"},
    {"sv-SE", "Swedish (Sweden)", ",", "\u00A0"},
    {"uk-UA", "Ukrainian (Ukraine)", ",", "\u00A0"},
    {"vi-VN", "Vietnamese (Vietnam)", ",", "."},
};

std::atomic current = &CULTURES[0];

// In characters. The largest double has 309 digits before the decimal point.
constexpr int LONGEST_NUMBER = 400;

std::string WithSign(std::string text, std::string_view decimalSign) {
  std::size_t point = text.find('.');
  if (point != text.npos) text.replace(point, 1, decimalSign);
  return text;
}

template <class Float>
std::string Shortest(Float value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
  char buffer[64];
  int exponent = value == 0 ? 0 : int(std::floor(std::log10(std::abs(value))));
  bool plain = exponent >= -5 && exponent < 15;
  auto end =
      std::to_chars(buffer, std::end(buffer), value, plain ? std::chars_format::fixed : std::chars_format::scientific)
          .ptr;
  std::string text(buffer, end);
  std::size_t e = text.find('e');
  if (e != text.npos) text[e] = 'E';
  return text;
}

}  // namespace

const Culture& Culture::Invariant() { return CULTURES[0]; }

const Culture* Culture::Find(std::string_view tag) {
  for (const Culture& culture : CULTURES) {
    if (culture.tag == tag) return &culture;
  }
  return nullptr;
}

const Culture& Culture::ForLocale(std::string_view locale) {
  if (const Culture* exact = Find(locale)) return *exact;
  auto language = [](std::string_view tag) { return tag.substr(0, tag.find('-')); };
  for (const Culture& culture : CULTURES) {
    if (language(culture.tag) == language(locale)) return culture;
  }
  return Invariant();
}

const Culture& Culture::Current() { return *current; }
void Culture::SetCurrent(const Culture& culture) { current = &culture; }

std::string Culture::Fixed(double value, int decimals) const {
  if (!std::isfinite(value)) return Shortest(value);
  char buffer[LONGEST_NUMBER];
  auto [end, error] = std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed, decimals);
  return error == std::errc() ? WithSign({buffer, end}, decimalSign) : General(value);
}

std::string Culture::Grouped(double value, int decimals) const {
  std::string text = Fixed(value, decimals);
  if (!std::isfinite(value)) return text;
  std::size_t first = text[0] == '-';
  std::size_t wholeEnd = decimals > 0 ? text.find(decimalSign) : text.size();
  for (std::size_t i = wholeEnd; i > first + 3;) text.insert(i -= 3, groupSign);
  return text;
}

std::string Culture::Grouped(std::int64_t value) const {
  std::string text = std::to_string(value);
  std::size_t first = text[0] == '-';
  for (std::size_t i = text.size(); i > first + 3;) text.insert(i -= 3, groupSign);
  return text;
}

std::string Culture::General(double value) const { return WithSign(Shortest(value), decimalSign); }
std::string Culture::General(float value) const { return WithSign(Shortest(value), decimalSign); }

std::optional<double> Culture::ParseDouble(std::string_view text) const {
  std::string plain(text);
  if (decimalSign != ".") {
    if (plain.find('.') != plain.npos) return std::nullopt;
    std::size_t sign = plain.find(decimalSign);
    if (sign != plain.npos) plain.replace(sign, decimalSign.size(), ".");
  }
  double value = 0;
  auto [end, error] = std::from_chars(plain.data(), plain.data() + plain.size(), value);
  if (plain.empty() || error != std::errc() || end != plain.data() + plain.size()) return std::nullopt;
  if (!std::isfinite(value)) return std::nullopt;
  return value;
}

std::optional<std::int64_t> ParseInteger(std::string_view text) {
  std::int64_t value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}
