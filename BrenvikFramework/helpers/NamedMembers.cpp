#include "BrenvikFramework/helpers/NamedMembers.h"

#include <fmt/format.h>

#include <compare>

#include "engine/base/Text.h"

namespace {

using Value = NamedMembers::Value;

bool IsTrue(const Value& value) {
  if (auto* flag = std::get_if<bool>(&value)) return *flag;
  if (auto* number = std::get_if<int>(&value)) return *number != 0;
  if (auto* number = std::get_if<float>(&value)) return *number != 0;
  if (auto* text = std::get_if<std::string>(&value)) return !text->empty();
  if (auto* component = std::get_if<Ref<Component>>(&value)) return bool(*component);
  return false;
}

std::optional<float> Number(const Value& value) {
  if (auto* number = std::get_if<int>(&value)) return float(*number);
  if (auto* number = std::get_if<float>(&value)) return *number;
  return std::nullopt;
}

void Warn(std::string_view what, std::string_view name) {
  EngineLog::Warning(fmt::format("SendMessage: {} \"{}\"", what, name));
}

}  // namespace

std::vector<NamedMembers::Entry>& NamedMembers::Entries() {
  static std::vector<Entry> entries;
  return entries;
}

std::optional<Value> NamedMembers::Find(std::string_view path, Component* recipient) {
  std::vector<std::string> names = Split(path, '.');
  auto ofClass = std::ranges::find(Entries(), names[0], &Entry::className);
  if (names.size() > 1 && ofClass != Entries().end()) {
    recipient = ofClass->findOwner();
    names.erase(names.begin());
  }
  std::optional<Value> value;
  for (const std::string& name : names) {
    if (value) {
      auto* next = std::get_if<Ref<Component>>(&*value);
      recipient = next ? next->Get() : nullptr;
      value.reset();
    }
    if (!recipient) return std::nullopt;
    for (const Entry& entry : Entries()) {
      if (entry.name == name && (value = entry.get(*recipient))) break;
    }
    if (!value) return std::nullopt;
  }
  return value;
}

Value NamedMembers::SendMessage(std::string_view path, Component* recipient) {
  std::optional<Value> value = Find(path, recipient);
  if (!value) Warn("campo non trovato!", path);
  return value.value_or(Value{});
}

bool NamedMembers::ControllaCondizione(std::string_view condition, Component& object) {
  std::string text(condition);
  std::erase(text, ' ');
  for (std::string_view extra : {"()", "&&", "||"}) {
    std::size_t kept = extra == "()" ? 0 : 1;
    for (std::size_t at; (at = text.find(extra)) != text.npos;) text.erase(at, 2 - kept);
  }
  bool result = false;
  char joint = '|';
  for (std::size_t begin = 0; begin <= text.size();) {
    std::size_t end = std::min(text.find_first_of("&|", begin), text.size());
    bool holds = Single(std::string_view(text).substr(begin, end - begin), object);
    result = joint == '&' ? result && holds : result || holds;
    if (end < text.size()) joint = text[end];
    begin = end + 1;
  }
  return result;
}

bool NamedMembers::Single(std::string_view condition, Component& object) {
  for (std::string_view comparison : {"==", "!=", "<=", ">=", "<", ">"}) {
    std::size_t at = condition.find(comparison);
    if (at == condition.npos) continue;
    Value left = SendMessage(condition.substr(0, at), &object), right;
    std::string name(condition.substr(at + comparison.size()));
    if (!name.empty() && (std::isdigit(name[0]) || name[0] == '-')) {
      right = std::strtof(name.c_str(), nullptr);
    } else if (name.starts_with('"')) {
      std::erase(name, '"');
      right = name;
    } else {
      // What is no member is the name of an enum's value.
      right = Find(name, &object).value_or(name);
    }

    std::partial_ordering order = std::partial_ordering::unordered;
    if (auto a = Number(left), b = Number(right); a && b) {
      order = *a <=> *b;
    } else if (left.index() == right.index() && left == right) {
      order = std::partial_ordering::equivalent;
    }
    if (comparison == "==") return order == 0;
    if (comparison == "!=") return order != 0;
    if (comparison == "<=") return order <= 0;
    if (comparison == ">=") return order >= 0;
    return comparison == "<" ? order < 0 : order > 0;
  }
  bool isNegated = condition.starts_with('!');
  condition.remove_prefix(std::min(condition.find_first_not_of('!'), condition.size()));
  if (condition.empty()) {
    Warn("nessuna condizione ricevuta!", condition);
    return false;
  }
  return IsTrue(SendMessage(condition, &object)) != isNegated;
}
