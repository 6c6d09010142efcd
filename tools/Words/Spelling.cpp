/*
 * Converts dictionary words to the forms that games use: small plain letters for typing, and
 * capitals for crosswords. All accents are removed in one helper, which spares the letters that a
 * language can't do without. For typing, a spelling that still has other characters than a to z is
 * then rejected, so a spared letter rules the word out.
 */
#include "tools/Words/Spelling.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace {

// `kept` must be in lower case, because the word is converted before its letters are compared.
std::string Without(const std::string& word, std::u32string_view kept) {
  std::u32string plain;
  for (char32_t letter : ToCodePoints(ToLowerSafe(word))) {
    if (kept.find(letter) == kept.npos) {
      plain += WithoutAccent(letter);
    } else {
      plain += letter;
    }
  }
  return ToUtf8(plain);
}

// Looks at single bytes. Those of accented letters in UTF-8 are outside a to z, so they fail, as
// do hyphens and apostrophes.
bool IsPlain(const std::string& word) {
  return std::ranges::all_of(word, [](char letter) { return letter >= 'a' && letter <= 'z'; });
}

}  // namespace

std::optional<std::string> PlainSpelling(const std::string& word, Language language) {
  std::string plain;
  switch (language) {
    case Language::French:
      plain = Without(word, U"");
      break;
    case Language::Spanish:
      // "canción" becomes "cancion", but "año" keeps its ñ and is therefore refused below.
      plain = Without(word, U"ñü");
      break;
    case Language::Portuguese:
      plain = Without(word, U"ãõç");
      break;
    default:
      plain = ToLowerSafe(word);
  }
  if (!IsPlain(plain)) return std::nullopt;
  return plain;
}

std::vector<std::string> TypedSpellings(const std::string& word) {
  std::vector<std::string> spellings = {Without(word, U"")};
  std::string twoLetters;
  for (char32_t letter : ToCodePoints(ToLowerSafe(word))) {
    AppendUtf8(twoLetters, letter);
    // "käse" turns into "käese" here and "kaese" below, next to the plain "kase". Words without
    // umlauts give the same spelling twice, which is added only once.
    if (std::u32string_view(U"äöü").find(letter) != std::u32string_view::npos) AppendUtf8(twoLetters, U'e');
  }
  twoLetters = Without(twoLetters, U"");
  if (twoLetters != spellings[0]) spellings.push_back(twoLetters);
  std::erase_if(spellings, [](const std::string& spelling) { return !IsPlain(spelling); });
  return spellings;
}

std::optional<std::string> CrosswordSpelling(const std::string& word, Language language) {
  if (word.find("ß") != word.npos) return std::nullopt;
  std::u32string_view kept = language == Language::German ? U"äöü" : language == Language::Spanish ? U"ñ" : U"";
  return ToUpperSafe(Without(word, kept));
}
