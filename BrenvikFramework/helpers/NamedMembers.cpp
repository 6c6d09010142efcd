/*
 * Looks up members of objects by name at run time and evaluates text conditions on them.
 * Registered entries sit in one shared list, which a lookup walks until an entry accepts the
 * object, so a name has to be registered before it is looked up. SendMessage resolves a dotted
 * path one name at a time through PrendiValore. ControllaCondizione splits a condition at & and |
 * and hands the parts to ControllaCondizioneSingola, which reads members through SendMessage. A
 * failed lookup logs a warning and yields an empty value, which counts as false.
 */
#include "BrenvikFramework/helpers/NamedMembers.h"

#include <fmt/format.h>

#include <compare>

#include "BrenvikFramework/helpers/TextHelpers.h"
#include "engine/base/Text.h"
#include "foundation/TextForm.h"

namespace {

// Logs and returns an empty value, so that a caller can report a failure and leave in one
// statement.
template <class... Parts>
NamedMembers::Value Warn(fmt::format_string<Parts...> text, Parts&&... parts) {
  EngineLog::Warning(fmt::format(text, std::forward<Parts>(parts)...));
  return {};
}

bool IsMissing(std::string_view condition) {
  if (condition.empty()) Warn("Controllo Condizione: nessuna condizione ricevuta!");
  return condition.empty();
}

// Unordered operands, such as a NaN, fulfil only "!=". For the other operators the first character
// gives the direction and a trailing "=" admits equality: 3 <= 3 passes through the second half.
bool Holds(std::string_view comparison, std::partial_ordering order) {
  if (comparison == "==") return order == 0;
  if (comparison == "!=") return order != 0;
  return (comparison[0] == '<' ? order < 0 : order > 0) || (comparison.ends_with('=') && order == 0);
}

// Compares two values of one type.
bool Compare(const NamedMembers::Value& left, std::string_view comparison, const NamedMembers::Value& right) {
  // std::get throws on another type, so the caller has to make sure first that both sides hold the
  // same one.
  if (auto* whole = std::get_if<std::int64_t>(&left)) {
    return Holds(comparison, *whole <=> std::get<std::int64_t>(right));
  }
  if (auto* number = std::get_if<float>(&left)) return Holds(comparison, *number <=> std::get<float>(right));
  // The remaining types can only be equal or unequal; "<" and the like end in the warning.
  if (comparison == "==") return left == right;
  if (comparison == "!=") return left != right;
  Warn("Controlla condizione: valori non supportati!");
  return false;
}

// "3", "-1" or "1.5f", as it may stand on the right of a comparison.
std::optional<double> ReadLiteral(std::string_view text) {
  if (text.ends_with('f')) text.remove_suffix(1);
  return Culture::Invariant().ParseDouble(text);
}

// For a class that has registered nothing itself but inherits members: finds an active component by its class name.
Component* FindByClass(std::string_view className) {
  for (Component* component : World::Get().FindAll<Component>()) {
    if (NamedMembers::ClassName(typeid(*component)) == className) return component;
  }
  return nullptr;
}

}  // namespace

std::string_view NamedOwner::ClassName() const {
  // Takes the dynamic type, so a component held through its base is still reported as its derived
  // class.
  if (Component* present = component.Get()) return TypeName(typeid(*present));
  return partType ? TypeName(*partType) : "null";
}

std::string NamedMembers::ClassName(const std::type_info& type) {
  std::string_view whole = TypeName(type);
  // "Game::Board" becomes "Board". A name without a colon stays whole, because npos + 1 wraps to
  // 0.
  return std::string(whole.substr(whole.rfind(':') + 1));
}

std::vector<NamedMembers::Entry>& NamedMembers::Entries() {
  // Created on first use, so that registrations running during static initialization find a list
  // that exists.
  static std::vector<Entry> entries;
  return entries;
}

namespace BrenvikFramework {

NamedValue PrendiValore(std::string_view nomeCampo, const NamedOwner& oggetto) {
  for (const NamedMembers::Entry& entry : NamedMembers::Entries()) {
    if (!oggetto || entry.name != nomeCampo) continue;
    // An entry returns nothing when the object isn't of its class, so several classes may register
    // the same name. Among entries that fit, the one registered first wins.
    if (std::optional<NamedValue> value = entry.get(oggetto)) return *value;
  }
  return Warn("SendMessage: non trovo nè metodi nè variabili chiamate :{} in {}", nomeCampo, oggetto.ClassName());
}

NamedValue SendMessage(std::string_view nomeEvento, const NamedOwner& destinatario) {
  if (nomeEvento.empty()) return Warn("SendMessage: inserisci un nome al campo da cercare!");
  std::vector<std::string> names = Split(nomeEvento, '.');
  NamedOwner object = destinatario;
  auto isClass = [&](const NamedMembers::Entry& entry) { return entry.findOwner && entry.className == names[0]; };
  auto ofClass = std::ranges::find_if(NamedMembers::Entries(), isClass);
  // A single name is looked up as a member of destinatario; only a longer path may start with a
  // class.
  if (names.size() > 1) {
    bool isKnown = ofClass != NamedMembers::Entries().end();
    Component* first = isKnown ? ofClass->findOwner() : FindByClass(names[0]);
    // A registered class without an instance ends the search. If an unregistered name matches no
    // component, the path keeps it, and it is read as a member of destinatario.
    if (isKnown && !first) return Warn("SendMessage: non trovo istanze di  {}", names[0]);
    if (first) {
      object = first;
      names.erase(names.begin());
    }
  }
  if (!object && names.size() == 1) return Warn("SendMessage: campo non trovato! {}", nomeEvento);
  if (!object) {
    return Warn("SendMessage: stai chiamando un evento di un istanza senza aver passato un object {}", nomeEvento);
  }

  NamedValue value = object;
  for (const std::string& name : names) {
    // When a step yields no object, the next name is looked up on an empty owner, which logs and
    // gives an empty value again.
    auto* next = std::get_if<NamedOwner>(&value);
    value = PrendiValore(name, next ? *next : NamedOwner());
  }
  // A path leads through objects with members, but does not end at one.
  if (std::holds_alternative<NamedOwner>(value)) {
    return Warn("Send Message: valore di ritorno errato! {}", names.back());
  }
  return value;
}

bool ConvertiInBooleana(const NamedValue& valore) {
  auto isTrue = []<class T>(const T& present) {
    // Enums and times count as true whatever they hold. For the other types, false, 0, an empty
    // text, a null reference and an empty value equal T{} and count as false.
    constexpr bool CAN_BE_EMPTY = !std::is_same_v<T, NamedMembers::EnumValue> && !std::is_same_v<T, LocalTime>;
    return !CAN_BE_EMPTY || !(present == T{});
  };
  return std::visit(isTrue, valore);
}

bool ControllaCondizione(std::string_view condizione, const NamedOwner& oggetto) {
  if (IsMissing(condizione)) return false;
  std::string text(condizione);
  std::erase(text, ' ');
  for (std::string_view extra : {"()", "&&", "||"}) {
    // Keeps one character of a doubled operator and none of "()". The search repeats until nothing
    // is found, so "a&&b()" becomes "a&b" and "&&&" shrinks to "&".
    std::size_t kept = extra == "()" ? 0 : 1;
    for (std::size_t at; (at = text.find(extra)) != text.npos;) text.erase(at, 2 - kept);
  }
  // Operators at the ends would produce empty conditions. A text of nothing else is erased whole,
  // since npos + 1 is 0.
  text.erase(text.find_last_not_of("&|") + 1);
  text.erase(0, text.find_first_not_of("&|"));

  // False joined by OR leaves the first condition's result as it is.
  bool result = false;
  auto joint = OperatoreLogico::OR;
  for (std::size_t begin = 0; begin <= text.size();) {
    std::size_t end = std::min(text.find_first_of("&|", begin), text.size());
    // Evaluated even when the result is already settled, so methods named in later conditions are
    // called regardless.
    bool holds = ControllaCondizioneSingola(std::string_view(text).substr(begin, end - begin), oggetto);
    result = ComparazioneLogica(result, holds, joint);
    // The operator after this condition joins the next one. For a | b & c with only a true, the
    // result goes true, true, false.
    if (end < text.size()) joint = text[end] == '&' ? OperatoreLogico::AND : OperatoreLogico::OR;
    begin = end + 1;
  }
  return result;
}

bool ControllaCondizioneSingola(std::string_view condizione, const NamedOwner& oggetto) {
  if (IsMissing(condizione)) return false;
  // "<=" and ">=" stand before "<" and ">"; otherwise "vite<=3" would be split at "<" and leave
  // "=3" on the right.
  for (std::string_view comparison : {"==", "!=", "<=", "<", ">=", ">"}) {
    std::size_t at = condizione.find(comparison);
    if (at == condizione.npos) continue;
    std::string_view path = condizione.substr(0, at), other = condizione.substr(at + comparison.size());
    NamedValue left = SendMessage(path, oggetto), right;
    std::string bare(other);
    std::erase(bare, '"');
    if (std::holds_alternative<NamedMembers::EnumValue>(left)) {
      // A bare word beside an enum is the name of a value.
      right = NamedMembers::EnumValue{bare};
    } else if (other.starts_with('"')) {
      right = bare;
    } else if (std::optional<double> literal = ReadLiteral(other)) {
      // Compared as doubles, so that a fraction keeps its meaning beside a whole number: 3 > 2.5
      // holds.
      if (auto* whole = std::get_if<std::int64_t>(&left)) return Holds(comparison, double(*whole) <=> *literal);
      // Rounded to float like the member, because a float 0.1 does not equal the double 0.1.
      right = float(*literal);
    } else {
      right = SendMessage(other, oggetto);
    }
    // Compare relies on equal types. Two empty values share a type as well, but there is nothing
    // in them to compare, hence the second test.
    if (left.index() == right.index() && left != NamedValue{}) return Compare(left, comparison, right);
    Warn("Controlla condizione: {} e {} sono tipo diverso!", path, other);
    return false;
  }
  std::string path(condizione);
  // An empty value counts as false, so its negation holds.
  bool isNegated = std::erase(path, '!') > 0;
  return ConvertiInBooleana(SendMessage(path, oggetto)) != isNegated;
}

// Times, objects and empty values give no number. The texts "true" and "false" are handled before
// parsing, so that they can become truth values by way of 1 and 0.
std::optional<double> ConvertiInNumero(const NamedValue& valore) {
  if (auto* truth = std::get_if<bool>(&valore)) return *truth;
  if (auto* whole = std::get_if<std::int64_t>(&valore)) return *whole;
  if (auto* value = std::get_if<NamedMembers::EnumValue>(&valore)) return value->number;
  if (auto* number = std::get_if<float>(&valore)) return *number;
  auto* text = std::get_if<std::string>(&valore);
  if (text && EqualIgnoringCase(*text, "true")) return 1;
  if (text && EqualIgnoringCase(*text, "false")) return 0;
  return text ? Culture::Invariant().ParseDouble(*text) : std::nullopt;
}

// Objects and empty values have no text form. ConvertiGeneric also finds enum values through this,
// by comparing names.
std::optional<std::string> ConvertiInTesto(const NamedValue& valore) {
  if (auto* text = std::get_if<std::string>(&valore)) return *text;
  if (auto* value = std::get_if<NamedMembers::EnumValue>(&valore)) return value->name;
  if (auto* time = std::get_if<LocalTime>(&valore)) return ToStringa(*time);
  if (auto* truth = std::get_if<bool>(&valore)) return TextForm(*truth);
  if (auto* whole = std::get_if<std::int64_t>(&valore)) return std::to_string(*whole);
  if (auto* number = std::get_if<float>(&valore)) return Culture::Invariant().General(*number);
  return std::nullopt;
}

void NonConvertito(const NamedValue& valore, std::string_view nomeCampo) {
  // An empty value was either logged by the lookup already or comes from a method without a
  // result, so nothing more is logged.
  if (std::holds_alternative<std::monostate>(valore)) return;
  bool isObject = std::holds_alternative<Ref<SceneObject>>(valore);
  Warn("Send Message: {} {}", isObject ? "gameObject non convertito!" : "valore di ritorno errato!", nomeCampo);
}

}  // namespace BrenvikFramework
