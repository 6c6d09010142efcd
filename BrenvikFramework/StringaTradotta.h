#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/Difficulty.h"

// A text for players in the languages of the app. Whoever speaks none of them reads English.
//
//   const StringaTradotta CANCEL{.english = "Cancel", .german = "Abbrechen", ...};
//   label.SetText(CANCEL.GetStringaTradotta());
struct StringaTradotta {
  std::string_view english, german{}, french{}, italian{}, spanish{}, portuguese{}, chinese{};

  // In the language of the device.
  std::string GetStringaTradotta() const;
  // The same with a value in the place of "{0}".
  std::string Format(std::string_view value) const;
  std::string Format(std::int64_t value) const { return Format(std::to_string(value)); }
};

// The device's language, when it is one of the word games' languages.
std::optional<Language> DeviceLanguage();
