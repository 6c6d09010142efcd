#pragma once

#include <cmath>
#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/Clock.h"
#include "engine/core/World.h"
#include "foundation/EnumUtil.h"

// Something that has members with names: a component, or a plain part of one such as a Box.
class NamedOwner {
 public:
  NamedOwner(std::nullptr_t = nullptr) {}
  NamedOwner(Component* component) : component(component) {}
  NamedOwner(Component& component) : component(component) {}
  template <class Part>
  requires(!std::is_base_of_v<Component, Part> && !std::is_same_v<Part, NamedOwner>) NamedOwner(Part& part)
      : part(&part), partType(&typeid(Part)) {}

  // Null when it is something else.
  template <class T>
  T* As() const {
    if constexpr (std::is_base_of_v<Component, T>) {
      return dynamic_cast<T*>(component.Get());
    } else {
      return partType && *partType == typeid(T) ? static_cast<T*>(part) : nullptr;
    }
  }
  explicit operator bool() const { return component || part; }
  bool operator==(const NamedOwner&) const = default;
  // For the log.
  std::string_view ClassName() const;

 private:
  Ref<Component> component;
  void* part = nullptr;
  const std::type_info* partType = nullptr;
};

// Lets a text of a scene refer to the members of an object by name: "inPausa", "Board.score", "vite > 0 & !inPausa".
//
// Only registered members are found. A class registers them once: fields, and methods without arguments. A function
// stands for anything else, such as a static member:
//
//   NamedMembers::Add("vite", &Player::vite);
//   NamedMembers::Add("Restart", &Player::Restart);
//   NamedMembers::Add<Player>("record", [](Player&) { return Player::record; });
class NamedMembers {
 public:
  struct EnumValue {
    std::string name;
    std::int64_t number = 0;
    bool operator==(const EnumValue& other) const { return name == other.name; }
  };
  // Empty for a method that returns nothing.
  using Value = std::variant<std::monostate, bool, std::int64_t, float, std::string, EnumValue, LocalTime,
                             Ref<SceneObject>, NamedOwner>;

  template <class T, class Member>
  static void Add(std::string name, Member T::*member) {
    Add<T, Member T::*>(std::move(name), member);
  }
  template <class T, class Read>
  static void Add(std::string name, Read read) {
    Entry entry{ClassName(typeid(T)), std::move(name)};
    if constexpr (std::is_base_of_v<Component, T>) {
      entry.findOwner = [] { return static_cast<Component*>(World::Get().FindFirst<T>()); };
    }
    entry.get = [read](const NamedOwner& object) -> std::optional<Value> {
      T* owner = object.As<T>();
      if (!owner) return std::nullopt;
      if constexpr (std::is_void_v<std::invoke_result_t<Read, T&>>) {
        std::invoke(read, *owner);
        return Value{};
      } else {
        return ToValue(std::invoke(read, *owner));
      }
    };
    Entries().push_back(std::move(entry));
  }

  struct Entry {
    std::string className, name;
    // Only for components.
    std::function<Component*()> findOwner{};
    std::function<std::optional<Value>(const NamedOwner&)> get{};
  };
  static std::vector<Entry>& Entries();
  // The name with which a path begins, without namespaces and enclosing classes.
  static std::string ClassName(const std::type_info& type);

 private:
  template <class T>
  static Value ToValue(T&& value) {
    using Plain = std::remove_cvref_t<T>;
    if constexpr (std::is_enum_v<Plain>) {
      return EnumValue{EnumName(value), std::int64_t(value)};
    } else if constexpr (std::is_integral_v<Plain> && !std::is_same_v<Plain, bool>) {
      return std::int64_t(value);
    } else if constexpr (std::is_floating_point_v<Plain>) {
      return float(value);
    } else if constexpr (std::is_convertible_v<Plain, Ref<Component>>) {
      return NamedOwner(Ref<Component>(value).Get());
    } else if constexpr (std::is_constructible_v<Value, Plain>) {
      return Value(Plain(value));
    } else if constexpr (std::is_lvalue_reference_v<T> && !std::is_const_v<std::remove_reference_t<T>>) {
      return NamedOwner(value);
    } else {
      return NamedOwner();
    }
  }
};

enum class OperatoreLogico { AND, OR };

namespace BrenvikFramework {

using NamedValue = NamedMembers::Value;

// Reads the field or calls the method. A path leads there through fields that have members themselves. If it begins
// with the name of a class, it starts at the first active component of that class, otherwise at `destinatario`. When
// nothing is found, logs a warning and returns an empty value.
NamedValue SendMessage(std::string_view nomeEvento, const NamedOwner& destinatario = {});
// One member, without a path.
NamedValue PrendiValore(std::string_view nomeCampo, const NamedOwner& oggetto);

// Whether a condition on members holds: single members, "!" before them, or comparisons with numbers, "texts" and
// other members, joined by & and |. They are taken from left to right: a | b & c is (a or b) and c.
bool ControllaCondizione(std::string_view condizione, const NamedOwner& oggetto);
// A single condition, without &, | and blanks. Values of different types are neither equal nor unequal.
bool ControllaCondizioneSingola(std::string_view condizione, const NamedOwner& oggetto);
bool ConvertiInBooleana(const NamedValue& valore);
constexpr bool ComparazioneLogica(bool uno, bool due, OperatoreLogico operatore) {
  return operatore == OperatoreLogico::AND ? uno && due : uno || due;
}

// ---- As a certain type ----

// Empty when the value can't be read as a number.
std::optional<double> ConvertiInNumero(const NamedValue& valore);
std::optional<std::string> ConvertiInTesto(const NamedValue& valore);
void NonConvertito(const NamedValue& valore, std::string_view nomeCampo);

// Converts between numbers, truth values, texts and enums where that makes sense, and from dates to texts; objects stay
// what they are. Otherwise returns an empty value and, unless the given one was empty already, logs a warning with the
// name.
template <class T>
T ConvertiGeneric(const NamedValue& valore, std::string_view nomeCampo = "") {
  if constexpr (std::is_same_v<T, std::string>) {
    if (auto testo = ConvertiInTesto(valore)) return *testo;
  } else if constexpr (std::is_enum_v<T>) {
    for (T value : EnumUtil::GetValues<T>()) {
      if (ConvertiInTesto(valore) == EnumName(value)) return value;
    }
  } else if constexpr (std::is_arithmetic_v<T>) {
    auto* whole = std::get_if<std::int64_t>(&valore);
    if (std::is_integral_v<T> && whole && std::int64_t(T(*whole)) == *whole) return T(*whole);
    auto numero = ConvertiInNumero(valore);
    if (numero && std::is_same_v<T, bool>) return T(*numero != 0);
    if (numero && std::is_floating_point_v<T>) return T(*numero);
    if (numero && std::abs(*numero) < double(std::numeric_limits<T>::max())) return T(std::nearbyint(*numero));
  } else if (auto* same = std::get_if<T>(&valore)) {
    return *same;
  }
  NonConvertito(valore, nomeCampo);
  return {};
}
template <class T>
T SendMessage(std::string_view nomeEvento, const NamedOwner& destinatario = {}) {
  return ConvertiGeneric<T>(SendMessage(nomeEvento, destinatario), nomeEvento);
}
template <class T>
T PrendiValore(std::string_view nomeCampo, const NamedOwner& oggetto) {
  return ConvertiGeneric<T>(PrendiValore(nomeCampo, oggetto), nomeCampo);
}

}  // namespace BrenvikFramework
