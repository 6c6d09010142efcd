#pragma once

#include <array>

#include "BrenvikFramework/StringaTradotta.h"
#include "shell/match/GameFrame.h"

// A country that stands for the language of a game's words.
struct CountryData {
  Language language;
  std::string_view flag;
  StringaTradotta localizedName;
};

// Chooses the language of the words: a button with a flag, and the list of countries that it opens. The choice holds
// for all games and is remembered.
class LanguageSelect : public LanguageSelector {
 public:
  static const std::array<CountryData, 6>& AllCountries();

  struct Row {
    Ref<Image> ground;
    Ref<Label> name;
  };

  Ref<Image> flag;
  // Fills the screen, so that a tap beside the list closes it.
  Ref<SceneObject> list;
  // One for each country.
  std::vector<Row> rows;

  // The device's language until the player has chosen another one.
  Language GetLanguage() override;
  void SetAccent(Color accent);

  // A row for each country.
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

// The list lies over everything else in `overlay`.
LanguageSelect& AddLanguageSelect(SceneObject& parent, const Placement& placement, SceneObject& overlay);
