#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "foundation/Difficulty.h"

// A text in one language, which is a code such as "it".
struct Traduzione {
  std::string_view lingua, testo;
  // The size of its letters; 0 keeps what there is.
  int resize = 0;
};
// The first in a language, which may also be a locale such as "it_IT"; else the first of all. Texts that are empty do
// not count. None of none.
const Traduzione* ScegliTraduzione(std::span<const Traduzione> listaTraduzioni, std::string_view lingua);

// A text for players in the languages of the app, none of which can be left out. Whoever speaks none of them reads
// English. Each room keeps its texts in one file, named after it, in a namespace of the same name.
//
//   constexpr StringaTradotta CANCEL{.english = "Cancel", .german = "Abbrechen", ...};
//   label.SetText(CANCEL);
struct StringaTradotta {
  // What has no default must be given, or the text does not compile.
  struct Words : std::string_view {
    constexpr Words(const char* words) : std::string_view(words) {}
  };
  Words english, german, french, italian, spanish, portuguese;
  std::string_view chinese{};
  // The size of the letters for languages that need another one; 0 keeps it.
  struct Sizes {
    std::uint8_t english = 0, german = 0, french = 0, italian = 0, spanish = 0, portuguese = 0, chinese = 0;
  } resize{};
  // A code such as "it" that counts in place of the device's language, to try a text out.
  std::string_view lingua{};

  // In the language of the device.
  std::string GetStringaTradotta() const;
  operator std::string() const { return GetStringaTradotta(); }
  int GetResize() const { return Scelta().resize; }
  std::array<Traduzione, 7> ListaTraduzioni() const;
  // The same with a value in the place of "{0}".
  std::string Format(std::string_view value) const;
  std::string Format(std::int64_t value) const { return Format(std::to_string(value)); }

 private:
  Traduzione Scelta() const;
};

// What reads the same in every language, such as "2048" or nothing at all.
constexpr StringaTradotta InEveryLanguage(const char* words) { return {words, words, words, words, words, words}; }

// The device's language, when it is one of the word games' languages.
std::optional<Language> DeviceLanguage();
