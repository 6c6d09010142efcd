#include "BrenvikFramework/StringaTradotta.h"

#include <array>
#include <utility>

#include "engine/base/Platform.h"

std::string StringaTradotta::GetStringaTradotta() const {
  std::string locale = Platform::Get().Locale();
  const std::array<std::pair<std::string_view, std::string_view>, 6> others = {
      {{"de", german}, {"fr", french}, {"it", italian}, {"es", spanish}, {"pt", portuguese}, {"zh", chinese}}};
  for (const auto& [code, text] : others) {
    if (locale.starts_with(code) && !text.empty()) return std::string(text);
  }
  return std::string(english);
}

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
