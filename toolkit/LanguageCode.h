#pragma once

#include <array>
#include <string>

#include "engine/base/EnumNames.h"
#include "foundation/Difficulty.h"
#include "foundation/Log.h"

// The two letters that stand for a language in the names of the word games' files.
inline std::string LanguageCode(Language language) {
  static constexpr std::array CODES = {"en", "de", "fr", "it", "es", "pt"};
  if (std::size_t(language) < CODES.size()) return CODES[std::size_t(language)];
  Log::Warning("Language missing!?: " + EnumName(language));
  return CODES[0];
}
