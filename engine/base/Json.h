#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"

// Converts plain structs to JSON and back. One line in the struct lists the members to store, in this order:
//
//   struct WordleRecord {
//     int level = 0;
//     std::vector<std::string> guesses;
//     std::optional<Vec2> hint;
//     Board board;  // not named below, so it is not stored
//     int Percent() const { return level * 100 / 30; }
//
//     JSON_MEMBERS(level, guesses, hint)
//     JSON_COMPUTED(Percent())  // optional: written after the others, skipped when read
//   };
//
//   std::string text = ToJson(record);  // {"level":3,"guesses":["crane"],"hint":null,"Percent":10}
//   auto record = FromJson<WordleRecord>(text);
//
// Renaming a member loses what players have stored under the old name. When reading, the case of names is ignored,
// unknown names are skipped, and missing members keep the value that they have in a new record.
//
// Members may be numbers, bools, enums (stored as their number), texts and single characters, optionals, pairs and
// tuples ({"Item1","Item2"}), vectors ({"x","y"}), colours ("RRGGBB"), lists, sets, arrays, maps (objects, in which
// enum keys are stored by their names) and other records.
#define JSON_MEMBERS(...)                                               \
  void VisitMembers(auto&& visit) { visit(#__VA_ARGS__, __VA_ARGS__); } \
  void VisitMembers(auto&& visit) const { visit(#__VA_ARGS__, __VA_ARGS__); }
#define JSON_COMPUTED(...) \
  void VisitComputed(auto&& visit) const { visit(#__VA_ARGS__, __VA_ARGS__); }

template <class T>
std::string ToJson(const T& value);
// Throws an exception that says what is wrong if the text is not valid JSON or does not fit T.
template <class T>
T FromJson(std::string_view text);

// ---- How it is done ----

namespace json {

// A value of a parsed text. Throws if it is read as the wrong type.
class Value {
 public:
  explicit Value(const nlohmann::json& value) : value(&value) {}

  bool IsNull() const;
  bool Bool() const;
  double Number() const;
  std::int64_t Signed(std::int64_t min, std::int64_t max) const;
  std::uint64_t Unsigned(std::uint64_t max) const;
  const std::string& Text() const;
  // For lists.
  std::size_t Size() const;
  Value At(std::size_t index) const;
  // For objects.
  std::vector<std::pair<std::string_view, Value>> Members() const;
  // An exact match is preferred to one that differs in case.
  std::optional<Value> Member(std::string_view name) const;

 private:
  const nlohmann::json* value;
};

class Document {
 public:
  explicit Document(std::string_view text);
  ~Document();
  Value Root() const { return Value(*root); }

 private:
  std::unique_ptr<nlohmann::json> root;
};

void WriteText(std::string& out, std::string_view text);
void WriteNumber(std::string& out, float value);
void WriteNumber(std::string& out, double value);
std::string ColorText(Color color);
Color ParseColor(std::string_view text);
char32_t FirstCodePoint(std::string_view text);
std::string CodePointText(char32_t codePoint);

template <class T>
concept Record = requires(T& value) {
  value.VisitMembers([](auto&&...) {});
};
template <class T>
concept Computing = requires(const T& value) {
  value.VisitComputed([](auto&&...) {});
};
template <class T>
concept Character = std::same_as<T, char> || std::same_as<T, char16_t> || std::same_as<T, char32_t>;
template <class T>
concept Vector =
    std::same_as<T, Vec2> || std::same_as<T, Vec2Int> || std::same_as<T, Vec3> || std::same_as<T, Quaternion>;
template <class T>
concept Map = std::ranges::range<T> && requires {
  typename T::mapped_type;
};
template <class T>
concept Tuple = requires {
  std::tuple_size<T>::value;
}
&&!std::ranges::range<T>;
template <class T>
constexpr bool IS_OPTIONAL = false;
template <class T>
constexpr bool IS_OPTIONAL<std::optional<T>> = true;

// Removes the first name from the list that the macros make of their arguments, such as "level, Percent()".
constexpr std::string_view NextName(std::string_view& names) {
  std::size_t first = names.find_first_not_of(' ');
  std::size_t end = names.find_first_of(" (,", first);
  std::string_view name = names.substr(first, end == names.npos ? end : end - first);
  std::size_t comma = names.find(',');
  names.remove_prefix(comma == names.npos ? names.size() : comma + 1);
  return name;
}

template <class T>
void Write(std::string& out, const T& value);

// Writes "name":value for each member of an object.
struct MemberWriter {
  std::string& out;
  bool first = true;

  template <class... Members>
  void operator()(std::string_view names, const Members&... members) {
    (Add(NextName(names), members), ...);
  }
  template <class Member>
  void Add(std::string_view name, const Member& member) {
    if (!first) out += ',';
    first = false;
    WriteText(out, name);
    out += ':';
    Write(out, member);
  }
};

template <class Key>
std::string KeyText(const Key& key) {
  if constexpr (std::is_enum_v<Key>) {
    return EnumName(key);
  } else if constexpr (Character<Key>) {
    return CodePointText(key);
  } else if constexpr (std::integral<Key>) {
    return std::to_string(key);
  } else {
    return std::string(key);
  }
}

template <class T>
void Write(std::string& out, const T& value) {
  if constexpr (Record<const T>) {
    out += '{';
    MemberWriter writer{out};
    value.VisitMembers(writer);
    if constexpr (Computing<T>) value.VisitComputed(writer);
    out += '}';
  } else if constexpr (std::same_as<T, bool>) {
    out += value ? "true" : "false";
  } else if constexpr (std::is_enum_v<T>) {
    out += std::to_string(static_cast<std::int64_t>(value));
  } else if constexpr (Character<T>) {
    WriteText(out, CodePointText(value));
  } else if constexpr (std::integral<T>) {
    out += std::to_string(value);
  } else if constexpr (std::floating_point<T>) {
    WriteNumber(out, value);
  } else if constexpr (std::convertible_to<const T&, std::string_view>) {
    WriteText(out, value);
  } else if constexpr (std::same_as<T, Color>) {
    WriteText(out, ColorText(value));
  } else if constexpr (Vector<T>) {
    out += '{';
    MemberWriter writer{out};
    if constexpr (!requires { value.z; }) writer("x,y", value.x, value.y);
    if constexpr (std::same_as<T, Vec3>) writer("x,y,z", value.x, value.y, value.z);
    if constexpr (std::same_as<T, Quaternion>) writer("x,y,z,w", value.x, value.y, value.z, value.w);
    out += '}';
  } else if constexpr (IS_OPTIONAL<T>) {
    value ? Write(out, *value) : void(out += "null");
  } else if constexpr (Map<T>) {
    out += '{';
    MemberWriter writer{out};
    for (const auto& [key, mapped] : value) writer.Add(KeyText(key), mapped);
    out += '}';
  } else if constexpr (Tuple<T>) {
    out += '{';
    MemberWriter writer{out};
    std::apply(
        [&, item = 0](const auto&... items) mutable { (writer.Add("Item" + std::to_string(++item), items), ...); },
        value);
    out += '}';
  } else {
    static_assert(std::ranges::range<const T>, "This type needs a line with JSON_MEMBERS.");
    out += '[';
    bool first = true;
    for (const auto& element : value) {
      if (!first) out += ',';
      first = false;
      Write<std::ranges::range_value_t<const T>>(out, element);
    }
    out += ']';
  }
}

template <class T>
void Read(const Value& json, T& value);

struct MemberReader {
  const Value& json;

  template <class... Members>
  void operator()(std::string_view names, Members&... members) {
    (Fill(NextName(names), members), ...);
  }
  template <class Member>
  void Fill(std::string_view name, Member& member) {
    if (std::optional<Value> present = json.Member(name)) Read(*present, member);
  }
};

template <class Key>
Key ParseKey(std::string_view text) {
  if constexpr (Character<Key>) {
    return Key(FirstCodePoint(text));
  } else if constexpr (std::is_enum_v<Key>) {
    if (auto value = FindEnum<Key>(text)) return *value;
    throw std::runtime_error("JSON: no value has the name " + std::string(text.substr(0, 60)));
  } else if constexpr (std::integral<Key>) {
    return FromJson<Key>(text);
  } else {
    return Key(text);
  }
}

// Reads `value` from the text. Anything that is missing in the text stays as it is, but missing coordinates are reset.
template <class T>
void Read(const Value& json, T& value) {
  if (json.IsNull()) {
    if constexpr (std::is_array_v<T>) {
      for (auto& element : value) element = {};
    } else {
      value = T{};
    }
  } else if constexpr (Record<T>) {
    value.VisitMembers(MemberReader{json});
  } else if constexpr (std::same_as<T, bool>) {
    value = json.Bool();
  } else if constexpr (std::is_enum_v<T>) {
    std::underlying_type_t<T> number{};
    Read(json, number);
    value = static_cast<T>(number);
  } else if constexpr (Character<T>) {
    value = T(FirstCodePoint(json.Text()));
  } else if constexpr (std::signed_integral<T>) {
    value = T(json.Signed(std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
  } else if constexpr (std::unsigned_integral<T>) {
    value = T(json.Unsigned(std::numeric_limits<T>::max()));
  } else if constexpr (std::floating_point<T>) {
    value = T(json.Number());
  } else if constexpr (std::same_as<T, std::string>) {
    value = json.Text();
  } else if constexpr (std::same_as<T, Color>) {
    value = ParseColor(json.Text());
  } else if constexpr (Vector<T>) {
    value = T{};
    MemberReader reader{json};
    reader("x,y", value.x, value.y);
    if constexpr (requires { value.z; }) reader("z", value.z);
    if constexpr (std::same_as<T, Quaternion>) reader("w", value.w);
  } else if constexpr (IS_OPTIONAL<T>) {
    Read(json, value.emplace());
  } else if constexpr (Map<T>) {
    value.clear();
    for (const auto& [name, member] : json.Members()) Read(member, value[ParseKey<typename T::key_type>(name)]);
  } else if constexpr (Tuple<T>) {
    MemberReader reader{json};
    std::apply([&, item = 0](auto&... items) mutable { (reader.Fill("Item" + std::to_string(++item), items), ...); },
               value);
  } else if constexpr (requires { value.clear(); }) {
    value.clear();
    for (std::size_t i = 0; i < json.Size(); ++i) {
      typename T::value_type element{};
      Read(json.At(i), element);
      value.insert(value.end(), std::move(element));
    }
  } else {
    // An array of fixed size ignores elements beyond its end.
    std::size_t i = 0;
    for (auto& element : value) {
      if (i < json.Size()) Read(json.At(i++), element);
    }
  }
}

}  // namespace json

template <class T>
std::string ToJson(const T& value) {
  std::string text;
  json::Write(text, value);
  return text;
}

template <class T>
T FromJson(std::string_view text) {
  json::Document document(text);
  T value{};
  json::Read(document.Root(), value);
  return value;
}
