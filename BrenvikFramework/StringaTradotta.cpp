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

}  // namespace

std::string StringaTradotta::GetStringaTradotta() const { return std::string(Choose(*this).testo); }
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
