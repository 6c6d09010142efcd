#pragma once

#include <array>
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

// A text for players in the languages of the app. Whoever speaks none of them reads English.
//
//   const StringaTradotta CANCEL{.english = "Cancel", .german = "Abbrechen", ...};
//   label.SetText(CANCEL);
struct StringaTradotta {
  std::string_view english, german{}, french{}, italian{}, spanish{}, portuguese{}, chinese{};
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

// The device's language, when it is one of the word games' languages.
std::optional<Language> DeviceLanguage();
