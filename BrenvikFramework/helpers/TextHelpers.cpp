/*
 * Converts between values and text: separators, Base64, percent-encoding, dates and the time count
 * of JsonDateTime. The functions keep no state, and several come in pairs that undo each other,
 * such as ToBase64 with FromBase64 and ToStringa with ToDateTime. ToDateTime even calls ToStringa
 * to check its input, so a change to the date format must be made in both.
 */
#include "BrenvikFramework/helpers/TextHelpers.h"

#include <fmt/format.h>

#include <cstdio>
#include <stdexcept>

#include "engine/base/Text.h"
#include "foundation/Base64.h"

namespace BrenvikFramework {

// `separators` is a set of characters, not a word. A run of them counts as one, and those at
// either end vanish: "--a, b-" with the separators "-, " and the new value "_" gives "a_b".
std::string Replace(std::string_view s, std::string_view separators, std::string_view newVal) {
  std::string result;
  for (std::size_t begin = s.find_first_not_of(separators); begin != s.npos;) {
    // Without a further separator the search gives npos, which is cut to the end of the text.
    std::size_t end = std::min(s.find_first_of(separators, begin), s.size());
    if (!result.empty()) result += newVal;
    result += s.substr(begin, end - begin);
    begin = s.find_first_not_of(separators, end);
  }
  return result;
}

bool Contains(std::string_view source, std::string_view parolaDaTrovare, TipoComparazione tipoComparazione) {
  if (tipoComparazione == TipoComparazione::Ordinal) return source.find(parolaDaTrovare) != source.npos;
  return ToLowerSafe(source).find(ToLowerSafe(parolaDaTrovare)) != std::string::npos;
}

std::string ToBase64(std::string_view bytes, bool safeMode) {
  std::string text;
  for (std::size_t i = 0; i < bytes.size(); i += 3) {
    std::string_view group = bytes.substr(i, 3);
    unsigned bits = 0;
    // Through uint8_t, bytes above 127 don't become negative and spoil the bits before them.
    // Absent bytes count as 0.
    for (std::size_t j = 0; j < 3; ++j) bits = bits << 8 | (j < group.size() ? std::uint8_t(group[j]) : 0);
    for (std::size_t j = 0; j < 4; ++j) {
      // A group of n bytes fills n + 1 characters, and the rest is padding: "a" gives "YQ==".
      text += j > group.size() ? '=' : Base64::base64Chars[bits >> (18 - 6 * j) & 63];
    }
  }
  for (char& c : text) {
    if (safeMode) c = c == '+' ? '-' : c == '/' ? '_' : c;
  }
  return text;
}

std::string FromBase64(std::string_view text) {
  // The padding is required, also in the form with - and _. At most two = are then removed, as a
  // group has no more.
  if (text.size() % 4 != 0) throw std::invalid_argument("Base64 comes in groups of four characters");
  while (text.ends_with('=') && text.size() % 4 != 2) text.remove_suffix(1);
  std::string bytes;
  unsigned bits = 0;
  int count = 0;
  for (char c : text) {
    // Both alphabets are accepted, so the reader needn't know which `safeMode` was used. Old bits
    // that are shifted out at the top have already been written.
    bits = bits << 6 | Base64::ValueOf(c == '-' ? '+' : c == '_' ? '/' : c);
    count += 6;
    if (count < 8) continue;
    count -= 8;
    // Bits left over at the end are dropped: "YQ" holds 12 bits, which give one byte and 4 spare
    // bits.
    bytes += char(bits >> count & 255);
  }
  return bytes;
}

std::string PercentEncode(std::string_view text) {
  constexpr std::string_view PLAIN = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
  std::string encoded;
  for (char c : text) {
    // Works byte by byte, so a UTF-8 é becomes %C3%A9, and a space becomes %20.
    encoded += PLAIN.find(c) != PLAIN.npos ? std::string(1, c) : fmt::format("%{:02X}", std::uint8_t(c));
  }
  return encoded;
}

std::string ToStringa(LocalTime time, bool orario) {
  // floor also goes back to the start of the day for times before 1970, so the clock below is
  // never negative.
  auto day = std::chrono::floor<std::chrono::days>(time);
  std::chrono::year_month_day date(day);
  std::chrono::hh_mm_ss clock(time - day);
  std::string text = fmt::format("{:02}/{:02}/{:04}", unsigned(date.day()), unsigned(date.month()), int(date.year()));
  if (!orario) return text;
  return text +
         fmt::format(" {:02}:{:02}:{:02}", clock.hours().count(), clock.minutes().count(), clock.seconds().count());
}

LocalTime ToDateTime(std::string_view text) {
  unsigned day = 0, month = 0;
  int year = 0, hours = 0, minutes = 0, seconds = 0;
  // sscanf needs a terminated string, which a string_view doesn't promise. It returns how many
  // fields it has read.
  int read = std::sscanf(std::string(text).c_str(), "%2u/%2u/%4d %2d:%2d:%2d", &day, &month, &year, &hours, &minutes,
                         &seconds);
  std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  LocalTime time = std::chrono::local_days(date) + std::chrono::hours(hours) + std::chrono::minutes(minutes) +
                   std::chrono::seconds(seconds);
  // The date must give the same text when it is written back. That rejects days and hours that don't exist.
  bool hasTime = text.size() > 10;
  // 25:00:00 would move to 01:00:00 on the next day, and 1/2/2024 would come back as 01/02/2024,
  // so both are rejected.
  if (read != (hasTime ? 6 : 3) || !date.ok() || ToStringa(time, hasTime) != text) {
    throw std::invalid_argument(fmt::format("\"{}\" is no date", text));
  }
  return time;
}

constexpr JsonDateTime::Time FIRST_TIME = std::chrono::sys_days(std::chrono::year(1601) / 1 / 1);

JsonDateTime JsonDateTime::From(Time time) {
  if (time < FIRST_TIME) throw std::out_of_range("A JsonDateTime begins in 1601");
  // The value counts the clock's own units since the start of 1601, so it is never negative here.
  return {(time - FIRST_TIME).count()};
}

// Undoes From: a value of 0 is the start of 1601.
JsonDateTime::Time JsonDateTime::ToTime() const { return FIRST_TIME + Time::duration(value); }

}  // namespace BrenvikFramework
