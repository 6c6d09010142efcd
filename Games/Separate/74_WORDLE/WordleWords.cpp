/*
 * Loads the two word lists of a language and looks guesses up in the larger one.
 */
#include "Games/Separate/74_WORDLE/WordleWords.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "foundation/ResourceLoading.h"
#include "toolkit/LanguageCode.h"

namespace Wordle {

std::string WordleWords::FileName(Language language, const std::string& kind) {
  std::string code = LanguageCode(language);
  // The `common` list of code "de" is "74_WORDLE/deSimplified_wordle_common".
  return "74_WORDLE/" + code + (code == "en" ? "" : "Simplified") + "_wordle_" + kind;
}

WordleWords WordleWords::Load(Language language) {
  return {Utils::LoadFile(FileName(language, "common")), Utils::LoadFile(FileName(language, "all"))};
}

bool WordleWords::IsValidWord(const std::string& guess) const {
  // Binary search needs the list sorted by std::string's own order.
  return std::ranges::binary_search(validWords, ToLowerSafe(guess));
}

}  // namespace Wordle
