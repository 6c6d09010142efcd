/*
 * Picks one translation of a text and prepares it for display. Scelta takes the language from the
 * override or the device and lets ScegliTraduzione search the list; GetStringaTradotta then
 * adjusts the French spacing, and Format fills in a value.
 */
#include "BrenvikFramework/StringaTradotta.h"

#include "engine/base/Platform.h"

const Traduzione* ScegliTraduzione(std::span<const Traduzione> listaTraduzioni, std::string_view lingua) {
  const Traduzione* first = nullptr;
  for (const Traduzione& traduzione : listaTraduzioni) {
    if (traduzione.testo.empty()) continue;
    // The code must be the shorter of the two: "it_IT" starts with "it", not the other way round.
    if (lingua.starts_with(traduzione.lingua)) return &traduzione;
    if (!first) first = &traduzione;
  }
  return first;
}

namespace {

// French puts a space between the text and marks such as "?". A line break at that space would separate the two.
std::string WithNoBreakSpaces(std::string text) {
  for (std::string_view mark : {" ?", " !", " :", " ;", " »", "« "}) {
    // The space comes first in " ?" but last in "« ", where the sign before it takes more than one
    // byte.
    std::size_t space = mark.find(' ');
    for (std::size_t at = text.find(mark); at != text.npos; at = text.find(mark, at)) {
      text.replace(at + space, 1, "\u00A0");
    }
  }
  return text;
}

}  // namespace

std::array<Traduzione, 7> StringaTradotta::ListaTraduzioni() const {
  // English stands first and is thus the fallback. An empty Chinese text is skipped, so a "zh"
  // locale then reads English too.
  return {{{"en", english, resize.english},
           {"de", german, resize.german},
           {"fr", french, resize.french},
           {"it", italian, resize.italian},
           {"es", spanish, resize.spanish},
           {"pt", portuguese, resize.portuguese},
           {"zh", chinese, resize.chinese}}};
}

Traduzione StringaTradotta::Scelta() const {
  auto all = ListaTraduzioni();
  const Traduzione* found = ScegliTraduzione(all, lingua.empty() ? Platform::Get().Locale() : std::string(lingua));
  return found ? *found : Traduzione();
}

std::string StringaTradotta::GetStringaTradotta() const {
  Traduzione chosen = Scelta();
  return chosen.lingua == "fr" ? WithNoBreakSpaces(std::string(chosen.testo)) : std::string(chosen.testo);
}

std::string StringaTradotta::Format(std::string_view value) const {
  std::string text = GetStringaTradotta();
  std::size_t place = text.find("{0}");
  // Replaces the first "{0}" only.
  return place == text.npos ? text : text.replace(place, 3, value);
}

std::optional<Language> DeviceLanguage() {
  std::string locale = Platform::Get().Locale();
  // The index becomes the Language, so the order here must match that enum.
  constexpr std::array<std::string_view, 6> CODES = {"en", "de", "fr", "it", "es", "pt"};
  for (std::size_t i = 0; i < CODES.size(); ++i) {
    if (locale.starts_with(CODES[i])) return Language(i);
  }
  return std::nullopt;
}
