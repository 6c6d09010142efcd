#pragma once

#include <string>
#include <string_view>

#include "engine/base/Clock.h"
#include "engine/base/Json.h"

// Helpers for texts: search and replace, standard Base64, dates with the day first, and values stored with their key.
namespace BrenvikFramework {

// Splits the text at any of the separators, leaves out empty pieces, and joins the others with `newVal`.
std::string Replace(std::string_view s, std::string_view separators, std::string_view newVal);

enum class TipoComparazione { Ordinal, OrdinalIgnoreCase };
bool Contains(std::string_view source, std::string_view parolaDaTrovare, TipoComparazione tipoComparazione);

// The result of the safe mode can be used as a file name.
std::string ToBase64(std::string_view bytes, bool safeMode = false);
// Reads both forms. Throws for anything else.
std::string FromBase64(std::string_view text);

// Encodes a text for a web address: everything but letters, digits and "-_.~" becomes "%20" and the like.
std::string PercentEncode(std::string_view text);

// "05/03/2024 14:07:09", or without the time.
std::string ToStringa(LocalTime time, bool orario = true);
inline std::string ConvertiDateTimeInStringa(LocalTime time, bool orario = true) { return ToStringa(time, orario); }
// Reads both forms. Throws for any other text.
LocalTime ToDateTime(std::string_view text);
inline LocalTime ConvertiStringaInDateTime(std::string_view text) { return ToDateTime(text); }

template <class T>
struct PacchettoSalvataggio {
  std::string chiave;
  T valore{};

  JSON_MEMBERS(chiave, valore)
};

template <class T>
std::string ConvertiInStringa(std::string chiave, const T& valore, bool criptato = true) {
  std::string text = ToJson(PacchettoSalvataggio<T>{std::move(chiave), valore});
  return criptato ? ToBase64(text) : text;
}
// Reads plain JSON, not Base64. An empty text gives an empty value.
template <class T>
T ConvertiInOggetto(const std::string& stringa) {
  return stringa.empty() ? T{} : FromJson<PacchettoSalvataggio<T>>(stringa).valore;
}

// A time in steps of 100 ns since the beginning of 1601.
struct JsonDateTime {
  using Time = std::chrono::sys_time<std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>>;

  std::int64_t value = 0;

  // Throws for times before the year 1601.
  static JsonDateTime From(Time time);
  Time ToTime() const;

  JSON_MEMBERS(value)
};

}  // namespace BrenvikFramework
