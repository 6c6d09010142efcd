/*
 * Turns the fields of a model into entries of the shared store and back. Each access builds its
 * key with GetPrefKey, so a changed storageId takes effect at the next call. Integers and floats
 * have entries of their own type, and a bool is an integer. Longs, doubles and dates go through
 * GetPrefString and SetPrefString as texts that don't depend on the player's language, while the
 * readers also accept older forms.
 */
#include "foundation/ModelBase.h"

#include <fmt/format.h>

#include <array>

#include "engine/base/Culture.h"
#include "engine/base/Store.h"
#include "foundation/Log.h"

using namespace std::chrono;

namespace {

// Reads the digits of `text` at the positions of the letters y, M, d, H, m and s in `pattern`. All other characters
// must be the same in both.
std::optional<LocalTime> ParseDate(std::string_view text, std::string_view pattern) {
  // Equal lengths let one index serve both texts, and limit how many digits a field can get.
  if (text.size() != pattern.size()) return std::nullopt;
  // Indexed by the pattern letter itself. ASCII letters are below 128.
  std::array<int, 128> fields{};
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (std::string_view("yMdHms").find(pattern[i]) == std::string_view::npos) {
      if (text[i] != pattern[i]) return std::nullopt;
    } else {
      if (text[i] < '0' || text[i] > '9') return std::nullopt;
      int& field = fields[pattern[i]];
      // For "yyyy" and "2023" the year grows as 2, 20, 202, 2023.
      field = field * 10 + (text[i] - '0');
    }
  }
  year_month_day date{year(fields['y']), month(fields['M']), day(fields['d'])};
  // ok() rejects days that don't exist, such as 30 February, but accepts the year 0, which is
  // therefore checked separately.
  if (!date.ok() || fields['y'] < 1 || fields['H'] > 23 || fields['m'] > 59 || fields['s'] > 59) return std::nullopt;
  return local_days(date) + hours(fields['H']) + minutes(fields['m']) + seconds(fields['s']);
}

// Numbers are stored independently of the language. Older versions wrote them as in the player's language.
std::optional<double> ParseStoredDouble(std::string_view text) {
  // The order matters: a text that both cultures can read gets its invariant meaning. "1,5" is
  // left to the player's culture, and is 1.5 in German.
  auto value = Culture::Invariant().ParseDouble(text);
  return value ? value : Culture::Current().ParseDouble(text);
}

}  // namespace

void ModelBase::Save() { Store::Get().Flush(); }

std::int32_t ModelBase::GetPrefInt(std::string_view field, std::int32_t defaultValue) const {
  return Store::Get().GetInt(GetPrefKey(field), defaultValue);
}
void ModelBase::SetPrefInt(std::string_view field, std::int32_t value) {
  Store::Get().SetInt(GetPrefKey(field), value);
}

float ModelBase::GetPrefFloat(std::string_view field, float defaultValue) const {
  return Store::Get().GetFloat(GetPrefKey(field), defaultValue);
}
void ModelBase::SetPrefFloat(std::string_view field, float value) { Store::Get().SetFloat(GetPrefKey(field), value); }

bool ModelBase::GetPrefBool(std::string_view field, bool defaultValue) const {
  // The default becomes 1 or 0 here, so a missing entry yields it unchanged. A stored 2 is false.
  return GetPrefInt(field, defaultValue) == 1;
}
void ModelBase::SetPrefBool(std::string_view field, bool value) { SetPrefInt(field, value); }

std::string ModelBase::GetPrefString(std::string_view field, std::string_view defaultValue) const {
  return Store::Get().GetString(GetPrefKey(field), defaultValue);
}
void ModelBase::SetPrefString(std::string_view field, std::string_view value) {
  Store::Get().SetString(GetPrefKey(field), value);
}

std::int64_t ModelBase::GetPrefLong(std::string_view field, std::int64_t defaultValue) const {
  // The default takes the same way as a stored text, so a missing entry is parsed back to it
  // without an error in the log.
  std::string text = GetPrefString(field, std::to_string(defaultValue));
  if (auto value = ParseInteger(text)) return *value;
  Log::Error(fmt::format("GetPrefLong({0}, {1}) - Error parsing string '{2}' to long, so returning defaultValue:{1}",
                         field, defaultValue, text));
  return defaultValue;
}
void ModelBase::SetPrefLong(std::string_view field, std::int64_t value) { SetPrefString(field, std::to_string(value)); }

std::int64_t ModelBase::GetPrefLongWithIntFallback(std::string_view field, std::int64_t defaultValue) const {
  std::string text = GetPrefString(field, "");
  if (auto value = ParseInteger(text)) return *value;
  // An integer entry yields no text above, so it is looked up again by its own type. A missing
  // entry also gets here, and is logged too.
  auto stored = Store::Get().FindInt(GetPrefKey(field));
  // The default isn't passed through the store's integers, which would cut 5,000,000,000 to 32
  // bits.
  std::int64_t number = stored ? *stored : defaultValue;
  Log::Warning(
      fmt::format("GetPrefLongWithIntFallback({}, {}) - Error parsing string '{}' to long (or got defaultValue), so "
                  "fell-back to fetching as an int, and got: {}",
                  field, defaultValue, text, number));
  return number;
}

double ModelBase::GetPrefDoubleWithIntFallback(std::string_view field, double defaultValue) const {
  std::string text = GetPrefString(field, "");
  if (auto value = ParseStoredDouble(text)) return *value;
  auto stored = Store::Get().FindInt(GetPrefKey(field));
  // Both branches become a double, so a default of 0.5 keeps its fraction.
  double number = stored ? *stored : defaultValue;
  Log::Warning(
      fmt::format("GetPrefDoubleWithIntFallback({}, {}) - Error parsing string '{}' to double (or got defaultValue), "
                  "so fell-back to fetching as an int, and got: {}",
                  field, defaultValue, text, number));
  return number;
}
void ModelBase::SetPrefDouble(std::string_view field, double value) {
  SetPrefString(field, Culture::Invariant().General(value));
}

LocalTime ModelBase::GetPrefDateTime(std::string_view field, LocalTime defaultValue) const {
  std::string text = GetPrefString(field, "");
  if (text.empty()) return defaultValue;
  // The two forms have 20 and 19 characters, so a text can match only one of them.
  if (auto value = ParseDate(text, "yyyy-MM-dd HH:mm:ssZ")) return *value;
  if (auto value = ParseDate(text, "dd/MM/yyyy HH:mm:ss")) return *value;
  Log::Error("Couldn't parse " + text);
  return defaultValue;
}
void ModelBase::SetPrefDateTime(std::string_view field, LocalTime value) {
  // Rounds down, also before 1970: one hour before the epoch is day -1 at 23:00, not day 0 with a
  // negative time.
  auto day = floor<days>(value);
  year_month_day date(day);
  hh_mm_ss time(value - day);
  SetPrefString(
      field, fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}Z", int(date.year()), unsigned(date.month()),
                         unsigned(date.day()), time.hours().count(), time.minutes().count(), time.seconds().count()));
}
