#include "BrenvikFramework/helpers/NamedMembers.h"

#include <fmt/format.h>

#include <compare>

#include "engine/base/Text.h"

namespace {

using Value = NamedMembers::Value;

template <class... Parts>
Value Warn(fmt::format_string<Parts...> text, Parts&&... parts) {
  EngineLog::Warning(fmt::format(text, std::forward<Parts>(parts)...));
  return {};
}

bool IsMissing(std::string_view condition) {
  if (condition.empty()) Warn("Controllo Condizione: nessuna condizione ricevuta!");
  return condition.empty();
}

// Of two values of one type.
bool Compare(const Value& left, std::string_view comparison, const Value& right) {
  if (comparison == "==") return left == right;
  if (comparison == "!=") return left != right;
  std::partial_ordering order = std::partial_ordering::unordered;
  if (auto* whole = std::get_if<int>(&left)) {
    order = *whole <=> std::get<int>(right);
  } else if (auto* number = std::get_if<float>(&left)) {
    order = *number <=> std::get<float>(right);
  } else {
    Warn("Controlla condizione: valori non supportati!");
  }
  return (comparison[0] == '<' ? order < 0 : order > 0) || (comparison.ends_with('=') && order == 0);
}

}  // namespace

std::vector<NamedMembers::Entry>& NamedMembers::Entries() {
  static std::vector<Entry> entries;
  return entries;
}

Value NamedMembers::PrendiValore(const std::string& name, Component* object) {
  for (const Entry& entry : Entries()) {
    if (!object || entry.name != name) continue;
    if (std::optional<Value> value = entry.get(*object)) return *value;
  }
  return Warn("SendMessage: non trovo nè metodi nè variabili chiamate :{} in {}", name,
              object ? TypeName(typeid(*object)) : "null");
}

Value NamedMembers::SendMessage(std::string_view path, Component* recipient) {
  if (path.empty()) return Warn("SendMessage: inserisci un nome al campo da cercare!");
  std::vector<std::string> names = Split(path, '.');
  auto ofClass = std::ranges::find(Entries(), names[0], &Entry::className);
  if (names.size() > 1 && ofClass != Entries().end()) {
    recipient = ofClass->findOwner();
    if (!recipient) return Warn("SendMessage: non trovo istanze di  {}", names[0]);
    names.erase(names.begin());
  }
  if (!recipient && names.size() == 1) return Warn("SendMessage: campo non trovato! {}", path);
  if (!recipient)
    return Warn("SendMessage: stai chiamando un evento di un istanza senza aver passato un object {}", path);

  Value value = Ref<Component>(recipient);
  for (const std::string& name : names) {
    auto* next = std::get_if<Ref<Component>>(&value);
    value = PrendiValore(name, next ? next->Get() : nullptr);
  }
  // A path leads through components, but does not end at one.
  if (!std::holds_alternative<Ref<Component>>(value)) return value;
  return Warn("Send Message: valore di ritorno errato! {}", names.back());
}

bool NamedMembers::ConvertiInBooleana(const Value& value) {
  auto isTrue = []<class T>(const T& present) {
    if constexpr (std::is_same_v<T, EnumValue>) {
      return true;
    } else {
      return !(present == T{});
    }
  };
  return std::visit(isTrue, value);
}

bool NamedMembers::ControllaCondizione(std::string_view condition, Component& object) {
  if (IsMissing(condition)) return false;
  std::string text(condition);
  std::erase(text, ' ');
  for (std::string_view extra : {"()", "&&", "||"}) {
    std::size_t kept = extra == "()" ? 0 : 1;
    for (std::size_t at; (at = text.find(extra)) != text.npos;) text.erase(at, 2 - kept);
  }
  text.erase(text.find_last_not_of("&|") + 1);
  text.erase(0, text.find_first_not_of("&|"));

  bool result = false;
  char joint = '|';
  for (std::size_t begin = 0; begin <= text.size();) {
    std::size_t end = std::min(text.find_first_of("&|", begin), text.size());
    bool holds = ControllaCondizioneSingola(std::string_view(text).substr(begin, end - begin), object);
    result = joint == '&' ? result && holds : result || holds;
    if (end < text.size()) joint = text[end];
    begin = end + 1;
  }
  return result;
}

// A number is read as the type of the left side, and a bare word beside an enum as the name of a value.
Value NamedMembers::RightSide(std::string text, const Value& left, Component& object) {
  bool isQuoted = text.starts_with('"');
  std::erase(text, '"');
  if (std::holds_alternative<EnumValue>(left)) return EnumValue{text};
  if (isQuoted) return text;
  if (text.find_first_of("-0123456789") != 0) return SendMessage(text, &object);
  if (std::holds_alternative<int>(left)) return int(std::strtol(text.c_str(), nullptr, 10));
  return std::strtof(text.c_str(), nullptr);
}

bool NamedMembers::ControllaCondizioneSingola(std::string_view condition, Component& object) {
  if (IsMissing(condition)) return false;
  for (std::string_view comparison : {"==", "!=", "<=", "<", ">=", ">"}) {
    std::size_t at = condition.find(comparison);
    if (at == condition.npos) continue;
    std::string_view path = condition.substr(0, at), other = condition.substr(at + comparison.size());
    Value left = SendMessage(path, &object), right = RightSide(std::string(other), left, object);
    if (left.index() == right.index() && left != Value{}) return Compare(left, comparison, right);
    Warn("Controlla condizione: {} e {} sono tipo diverso!", path, other);
    return false;
  }
  std::string path(condition);
  bool isNegated = std::erase(path, '!') > 0;
  return ConvertiInBooleana(SendMessage(path, &object)) != isNegated;
}
