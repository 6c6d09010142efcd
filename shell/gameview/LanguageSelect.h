#pragma once

#include <array>

#include "BrenvikFramework/StringaTradotta.h"
#include "shell/match/GameFrame.h"

// A country that represents the language of a game's words.
struct CountryData {
  Language language;
  std::string_view flag;
  StringaTradotta localizedName;
};

// Selects the language of the words: a button with a flag, which opens a list of countries. The choice applies to all
// games and is saved.
class LanguageSelect : public LanguageSelector {
 public:
  static const std::array<CountryData, 6>& AllCountries();

  struct Row {
    Ref<Image> ground;
    Ref<Label> name;
  };

  Ref<Image> flag;
  // Fills the screen, so that a tap next to the visible list closes it.
  Ref<SceneObject> list;
  // One for each country.
  std::vector<Row> rows;

  // The language that the player has chosen. Until then, it is the device's, or English if there are no words in that.
  Language GetLanguage() override;
  void SetAccent(Color accent);

  // Adds a row for each country.
  void AddCountryOptions(SceneObject& card);
  void OpenList() { list->SetActive(true); }
  void CloseList() { list->SetActive(false); }
  void OnDropdownSelected(int country);

  void OnEnable() override { LoadCountrySelected(); }
  void OnDisable() override { CloseList(); }

 private:
  void EnsureLanguageLoaded();
  void SetCountrySelected(Language language);
  void LoadCountrySelected() { SetCountrySelected(GetLanguage()); }

  std::optional<Language> selectedLanguage;
};

// The list is added to `overlay`, above everything else.
LanguageSelect& AddLanguageSelect(SceneObject& parent, const Placement& placement, SceneObject& overlay);
