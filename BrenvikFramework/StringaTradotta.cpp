#include "BrenvikFramework/StringaTradotta.h"

#include <array>
#include <utility>

#include "engine/base/Platform.h"

namespace {

struct Traduzione {
  std::string_view lingua, testo;
  int resize;
};

Traduzione Choose(const StringaTradotta& s) {
  std::string locale = s.lingua.empty() ? Platform::Get().Locale() : std::string(s.lingua);
  const Traduzione others[] = {{"de", s.german, s.resize.german},         {"fr", s.french, s.resize.french},
                               {"it", s.italian, s.resize.italian},       {"es", s.spanish, s.resize.spanish},
                               {"pt", s.portuguese, s.resize.portuguese}, {"zh", s.chinese, s.resize.chinese}};
  for (const Traduzione& other : others) {
    if (locale.starts_with(other.lingua) && !other.testo.empty()) return other;
  }
  return {"en", s.english, s.resize.english};
}

// French sets these marks apart. Without this they could stand alone on the next line.
std::string WithNoBreakSpaces(std::string text) {
  for (std::string_view mark : {" ?", " !", " :", " ;"}) {
    for (std::size_t at = text.find(mark); at != text.npos; at = text.find(mark, at)) text.replace(at, 1, "\u00A0");
  }
  return text;
}

}  // namespace

std::string StringaTradotta::GetStringaTradotta() const {
  Traduzione chosen = Choose(*this);
  return chosen.lingua == "fr" ? WithNoBreakSpaces(std::string(chosen.testo)) : std::string(chosen.testo);
}
int StringaTradotta::GetResize() const { return Choose(*this).resize; }

std::string StringaTradotta::Format(std::string_view value) const {
  std::string text = GetStringaTradotta();
  std::size_t place = text.find("{0}");
  return place == text.npos ? text : text.replace(place, 3, value);
}

std::optional<Language> DeviceLanguage() {
  std::string locale = Platform::Get().Locale();
  constexpr std::array<std::string_view, 6> CODES = {"en", "de", "fr", "it", "es", "pt"};
  for (std::size_t i = 0; i < CODES.size(); ++i) {
    if (locale.starts_with(CODES[i])) return Language(i);
  }
  return std::nullopt;
}
