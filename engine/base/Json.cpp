/*
 * Holds the part of the JSON conversion that needs no templates. Reading goes through a tree that
 * Document parses and owns, while Value merely points into it, so a Document must outlive its
 * Values and the texts and names they return. Reading a value as the wrong type or out of range
 * throws, but a malformed colour is logged and replaced. Writing builds no tree: the functions
 * append to the caller's string.
 */
#include "engine/base/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/Culture.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Text.h"

namespace json {

namespace {

// Quotes at most 60 bytes of the value, so that a mismatch at a large object still gives a short
// message.
[[noreturn]] void ThrowUnexpected(const nlohmann::json& value, std::string_view wanted) {
  std::string text = value.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
  throw std::runtime_error("JSON: expected " + std::string(wanted) + ", found " + text.substr(0, 60));
}

template <class Float>
void WriteFloat(std::string& out, Float value) {
  std::string text = Culture::Invariant().General(value);
  // JSON has no literals for infinities and NaN, so they are written in quotes; Value::Number()
  // turns those texts back into numbers.
  if (!std::isfinite(value)) {
    WriteText(out, text);
    return;
  }
  out += text;
  // Keeps whole numbers recognisable as floating point: 1 becomes "1.0", while "1E+20" already has
  // an exponent and stays as it is.
  if (text.find_first_of(".E") == text.npos) out += ".0";
}

}  // namespace

bool Value::IsNull() const { return value->is_null(); }

bool Value::Bool() const {
  if (!value->is_boolean()) ThrowUnexpected(*value, "true or false");
  return value->get<bool>();
}

double Value::Number() const {
  if (value->is_number()) return value->get<double>();
  // Infinities and NaN are written as text.
  if (value->is_string()) {
    const std::string& text = Text();
    if (text == "NaN") return NAN;
    if (text == "Infinity") return INFINITY;
    if (text == "-Infinity") return -INFINITY;
  }
  ThrowUnexpected(*value, "a number");
}

std::int64_t Value::Signed(std::int64_t min, std::int64_t max) const {
  if (value->is_number_float()) {
    double number = value->get<double>();
    // Accepts whole numbers written with a fraction, such as 5.0, but not 1.5. Below 2^53 a double
    // holds each whole number exactly, and the cast can't overflow.
    if (number == std::floor(number) && std::abs(number) < 0x1p53 && number >= double(min) && number <= double(max)) {
      return std::int64_t(number);
    }
  } else if (value->is_number_integer() &&
             (!value->is_number_unsigned() || value->get<std::uint64_t>() <= std::uint64_t(max))) {
    // The unsigned check above has to come first: 2^64 - 1 would turn into -1 here and could pass
    // the range check.
    auto number = value->get<std::int64_t>();
    if (number >= min && number <= max) return number;
  }
  ThrowUnexpected(*value, "a whole number from " + std::to_string(min) + " to " + std::to_string(max));
}

std::uint64_t Value::Unsigned(std::uint64_t max) const {
  if (value->is_number_unsigned() && value->get<std::uint64_t>() <= max) return value->get<std::uint64_t>();
  // The cap at 2^53 keeps the limit within a signed number; the largest 64-bit value would become
  // -1 and refuse everything. Negative integers match neither condition and throw.
  if (value->is_number_float()) return std::uint64_t(Signed(0, std::int64_t(std::min<std::uint64_t>(max, 1ull << 53))));
  ThrowUnexpected(*value, "a whole number from 0 to " + std::to_string(max));
}

const std::string& Value::Text() const {
  if (!value->is_string()) ThrowUnexpected(*value, "a text");
  return value->get_ref<const std::string&>();
}

std::size_t Value::Size() const {
  if (!value->is_array()) ThrowUnexpected(*value, "a list");
  return value->size();
}

// The index must be less than Size(), as it isn't checked here.
Value Value::At(std::size_t index) const { return Value((*value)[index]); }

// The names are views into the parsed tree, not copies.
std::vector<std::pair<std::string_view, Value>> Value::Members() const {
  if (!value->is_object()) ThrowUnexpected(*value, "an object");
  std::vector<std::pair<std::string_view, Value>> members;
  for (const auto& [name, member] : value->get_ref<const nlohmann::json::object_t&>()) {
    members.emplace_back(name, Value(member));
  }
  return members;
}

std::optional<Value> Value::Member(std::string_view name) const {
  if (!value->is_object()) ThrowUnexpected(*value, "an object");
  const auto& members = value->get_ref<const nlohmann::json::object_t&>();
  auto found = members.find(name);
  if (found == members.end()) {
    // Scans only if the exact lookup failed. If several names differ only in case, the first in
    // the map's order wins: "SCORE" before "Score", as capitals sort first.
    found = std::ranges::find_if(members, [&](const auto& member) { return EqualIgnoringCase(member.first, name); });
  }
  if (found == members.end()) return std::nullopt;
  return Value(found->second);
}

// Parsing throws on malformed text, so a Document that exists has a complete tree.
Document::Document(std::string_view text) : root(std::make_unique<nlohmann::json>(nlohmann::json::parse(text))) {}
// Defined here because the header only declares the JSON type, and unique_ptr needs the full type
// to delete it.
Document::~Document() = default;

void WriteText(std::string& out, std::string_view text) {
  constexpr char HEX[] = "0123456789abcdef";
  // If the text were not valid UTF-8, reading would reject the whole record.
  std::string sound;
  // Pure ASCII skips the conversion. The repaired copy lives in a variable outside this statement
  // because the view `text` refers to it until the end.
  if (std::ranges::any_of(text, [](char c) { return c & 0x80; })) text = sound = ToUtf8(ToCodePoints(text));
  out += '"';
  for (char c : text) {
    switch (c) {
      case '"':
        out += "\\\"";
        break;
      case '\\':
        out += "\\\\";
        break;
      case '\n':
        out += "\\n";
        break;
      case '\r':
        out += "\\r";
        break;
      case '\t':
        out += "\\t";
        break;
      case '\b':
        out += "\\b";
        break;
      case '\f':
        out += "\\f";
        break;
      default:
        if (static_cast<unsigned char>(c) < ' ') {
          out.append("\\u00") += HEX[c >> 4];
          out += HEX[c & 15];
        } else {
          out += c;
        }
    }
  }
  out += '"';
}

void WriteNumber(std::string& out, float value) { WriteFloat(out, value); }
void WriteNumber(std::string& out, double value) { WriteFloat(out, value); }

std::string ColorText(Color color) {
  constexpr char HEX[] = "0123456789ABCDEF";
  std::string text;
  for (float channel : {color.r, color.g, color.b}) {
    // Clamps before converting, so -3 gives "00"; fmax also turns NaN into 0. A channel of 0.5 is
    // 127.5, which rounds to the even 128, "80". The opacity isn't written.
    int byte = int(std::fmin(std::fmax(std::nearbyint(channel * 255), 0.f), 255.f));
    text += HEX[byte >> 4];
    text += HEX[byte & 15];
  }
  return text;
}

Color ParseColor(std::string_view text) {
  std::uint32_t digits = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), digits, 16);
  // All of the text must be hexadecimal: "red" stops at its first letter, and an empty text is an
  // error.
  if (error == std::errc() && end == text.data() + text.size()) {
    // Short forms have one digit for each component: "F80" is "FF8800". The fourth component is the opacity.
    auto part = [&](int shift) { return float(digits >> shift & 15) / 15; };
    // For "F80" the parts are 15/15, 8/15 and 0. As 8/15 equals 136/255, this matches the doubled
    // digits "88".
    if (text.size() == 3) return {part(8), part(4), part(0)};
    if (text.size() == 4) return {part(12), part(8), part(4), part(0)};
    if (text.size() == 6) return Hex(digits);
    if (text.size() == 8) return Hex(digits >> 8, float(digits & 255) / 255);
  }
  // Rather lose one colour than the whole saved game.
  EngineLog::Error("Failed to parse color " + std::string(text.substr(0, 60)));
  return {};
}

// Gives 0 for an empty text and ignores whatever follows the first character.
char32_t FirstCodePoint(std::string_view text) { return text.empty() ? 0 : ToCodePoints(text)[0]; }

std::string CodePointText(char32_t codePoint) { return ToUtf8({&codePoint, 1}); }

}  // namespace json
