#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/EnumNames.h"
#include "engine/core/World.h"

// Lets a text of a scene name what a component knows or does: "inPausa", "Board.score", "vite > 0 & !inPausa".
//
// Only what a class has made known is found. It does so once, for fields and for methods without arguments:
//
//   NamedMembers::Add("vite", &Player::vite);
//   NamedMembers::Add("Restart", &Player::Restart);
class NamedMembers {
 public:
  struct EnumValue {
    std::string name;
    bool operator==(const EnumValue&) const = default;
  };
  // Nothing for a method that gives nothing.
  using Value =
      std::variant<std::monostate, bool, int, float, std::string, EnumValue, Ref<SceneObject>, Ref<Component>>;

  template <class T, class Member>
  static void Add(std::string name, Member T::*member) {
    std::string className(TypeName(typeid(T)));
    Entry entry{className.substr(className.rfind(':') + 1), std::move(name)};
    entry.findOwner = [] { return static_cast<Component*>(World::Get().FindFirst<T>()); };
    entry.get = [member](Component& component) -> std::optional<Value> {
      T* owner = dynamic_cast<T*>(&component);
      if (!owner) return std::nullopt;
      if constexpr (std::is_void_v<std::invoke_result_t<decltype(member), T&>>) {
        std::invoke(member, *owner);
        return Value{};
      } else {
        return ToValue(std::invoke(member, *owner));
      }
    };
    Entries().push_back(std::move(entry));
  }

  // Reads the field or calls the method. A path leads through fields that are components, from `recipient` or from the
  // first living component of the class that it begins with. Nothing, and a line in the log, when there is none.
  static Value SendMessage(std::string_view path, Component* recipient = nullptr);

  // Whether a condition on members holds: single members, "!" before them, or comparisons with numbers, "texts" and
  // other members, joined by & and |. They are taken from left to right: a | b & c is (a or b) and c.
  static bool ControllaCondizione(std::string_view condition, Component& object);
  // One without & and |, and without blanks. Values of different types are neither equal nor unequal.
  static bool ControllaCondizioneSingola(std::string_view condition, Component& object);
  static bool ConvertiInBooleana(const Value& value);

 private:
  struct Entry {
    std::string className, name;
    std::function<Component*()> findOwner{};
    std::function<std::optional<Value>(Component&)> get{};
  };

  template <class T>
  static Value ToValue(const T& value) {
    if constexpr (std::is_enum_v<T>) {
      return EnumValue{std::string(EnumName(value))};
    } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
      return int(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      return float(value);
    } else if constexpr (std::is_convertible_v<T, Ref<Component>>) {
      return Ref<Component>(value);
    } else {
      return value;
    }
  }

  static std::vector<Entry>& Entries();
  static Value PrendiValore(const std::string& name, Component* object);
  static Value RightSide(std::string text, const Value& left, Component& object);
};
