#pragma once

#include <any>
#include <map>
#include <string>
#include <variant>

// Notes on the fields of components for a tool that shows and edits them. The app itself never reads them.
//
//   Inspector::Annotate<Player>("vite", Inspector::Minimo{0.f}, Inspector::EnableIf{"!inPausa"});
namespace Inspector {

// ---- Which values a field takes, and when ----

// A number, or the name of the field or method that gives it.
using Bound = std::variant<int, float, std::string>;
struct RangeStackable {
  Bound valoreMinimo, valoreMassimo;
};
struct Minimo {
  Bound valoreMinimo;
};
struct Massimo {
  Bound valoreMassimo;
};
struct ReadOnly {};
struct ReadOnlyInPlayMode {};
struct ReadOnlyInEditMode {};
// A condition in the syntax of NamedMembers. While it does not hold, the field is hidden, or only locked.
struct EnableIf {
  std::string condizione;
  bool rendiReadOnly = false;
};
struct EnableInPlayMode {
  bool rendiReadOnly = true;
};
struct EnableInEditMode {
  bool rendiReadOnly = false;
};
struct OnValueChanged {
  std::string metodoDaChiamare;
};

// ---- How it looks ----

// -1 leaves a channel alone.
struct Colorato {
  float valoreGrigio = -1, valoreRosso = -1, valoreVerde = -1, valoreBlu = -1, valoreAlfa = 1;
  float margineDestro = 0, margineSinistro = 0, margineSopra = 0, margineSotto = 0;
};
struct Bold {};
struct BoldIfSelected {};
struct Unfold {};
struct NoLabel {};
struct Etichetta {
  std::string messaggio;
};
struct Indent {
  int livello = 1;
};
// Margins are fractions of the row.
struct ButtonInspector {
  std::string nomeMetodo, labelFacoltativa{};
  float margineLeft = 0, margineRight = 1, altezzaMoltiplicatore = 1.25f;
  bool allineaDestra = false, allineaSinistra = false, allineaCentro = false;
};
struct ToggleBottone {
  std::string nomeToggle{};
  float margineLeft = 0, margineRight = 1, altezzaMoltiplicatore = 1.25f;
};
struct ToggleSinistra {
  std::string nomeEtichetta{};
};
struct Reordable {
  std::string labelElementi{};
};
// The same as Colorato, with the left margin before the right one.
struct Colored {
  float greyValue = -1, redValue = -1, greenValue = -1, blueValue = -1, alphaValue = 1;
  float marginLeft = 0, marginRight = 0, marginAbove = 0, marginBelow = 0;
};
using Label = Etichetta;
using ToggleButton = ToggleBottone;
using ToggleLeft = ToggleSinistra;

// ---- What stands around it ----

struct Info {
  std::string messaggio;
};
struct Warning {
  std::string messaggio;
};
struct Error {
  std::string messaggio;
};
struct HeaderStackable {
  std::string messaggio;
  int dimensione = 11;
  bool bold = true;
};
struct SpaceStackable {
  float altezza = 0;
};
struct TooltipStackable {
  std::string tooltip;
};
struct LineHorizontal {
  int livelloIndentazione = 0;
};
struct LineHorizontalStackable {};

// ---- Keeping them ----

// All notes on a class, by the names of its fields.
template <class Owner>
inline std::multimap<std::string, std::any> annotations;

template <class Owner, class... Attributes>
void Annotate(const std::string& field, Attributes... attributes) {
  (annotations<Owner>.emplace(field, std::move(attributes)), ...);
}

// Null when the field has no note of this type.
template <class Owner, class Attribute>
const Attribute* Find(const std::string& field) {
  auto [note, end] = annotations<Owner>.equal_range(field);
  for (; note != end; ++note) {
    if (auto* attribute = std::any_cast<Attribute>(&note->second)) return attribute;
  }
  return nullptr;
}

// Annotates the framework's components and registers the members that the notes name. A tool calls this at its start.
void AnnotateFramework();

}  // namespace Inspector
