#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "foundation/Difficulty.h"

// A text in one language, given by a code such as "it".
struct Traduzione {
  std::string_view lingua, testo;
  // The font size; 0 keeps the present one.
  int resize = 0;
};
// The first text in a language, which may also be a locale such as "it_IT"; without one, the first text of all. Empty
// texts are skipped. Null when there is none.
const Traduzione* ScegliTraduzione(std::span<const Traduzione> listaTraduzioni, std::string_view lingua);

// A text for players in the languages of the app, none of which can be left out. Players who speak none of them read
// English. Each room keeps its texts in one file, named after it, in a namespace of the same name.
//
//   constexpr StringaTradotta CANCEL{.english = "Cancel", .german = "Abbrechen", ...};
//   label.SetText(CANCEL);
struct StringaTradotta {
  // No default constructor: a text that lacks one of these languages does not compile.
  struct Words : std::string_view {
    constexpr Words(const char* words) : std::string_view(words) {}
  };
  Words english, german, french, italian, spanish, portuguese;
  // Optional. Chinese players read it instead of English.
  std::string_view chinese{};
  // The font size for languages that need another one; 0 keeps the present one.
  struct Sizes {
    std::uint8_t english = 0, german = 0, french = 0, italian = 0, spanish = 0, portuguese = 0, chinese = 0;
  } resize{};
  // A code such as "it" that replaces the device's language, to try a text out.
  std::string_view lingua{};

  // The text in the language of the device.
  std::string GetStringaTradotta() const;
  operator std::string() const { return GetStringaTradotta(); }
  int GetResize() const { return Scelta().resize; }
  std::array<Traduzione, 7> ListaTraduzioni() const;
  // The text with a value in place of "{0}".
  std::string Format(std::string_view value) const;
  std::string Format(std::int64_t value) const { return Format(std::to_string(value)); }

 private:
  Traduzione Scelta() const;
};

// A text that reads the same in every language, such as "2048" or an empty one.
constexpr StringaTradotta InEveryLanguage(const char* words) { return {words, words, words, words, words, words}; }

// The device's language, when it is one of the word games' languages.
std::optional<Language> DeviceLanguage();
