/*
 * Builds the flag button with its list of countries, and keeps the language that the player picks.
 * AddLanguageSelect puts the button into the parent and the list into the overlay, then lets
 * AddCountryOptions fill the card with rows. A tap on a row reaches OnDropdownSelected, which
 * closes the list, saves the choice, marks the row and calls OnLanguageSelected if it is set. Rows
 * and AllCountries must keep the same order, because an index into one is used for the other.
 */
#include "shell/gameview/LanguageSelect.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/ui/Overlay.h"
#include "foundation/Model.h"
#include "shell/gameview/GameViewTexts.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/PaperButton.h"

namespace {

// The position of the list, from the upper right corner.
constexpr Vec2 LIST_FROM_CORNER{24, 118};
constexpr float LIST_WIDTH = 372, LIST_MARGIN = 12, ROW = 92;
constexpr Vec2 ROW_FLAG{72, 50}, BUTTON_FLAG{64, 44};

constexpr TextStyle NAME = Look::Left({.size = 28, .smallest = 0.8f});
constexpr TextStyle CHOSEN_NAME = Look::Left({.size = 28, .weight = FontWeight::Bold, .smallest = 0.8f});

Model Choice() { return Model("languageSelect"); }

std::string FlagPicture(const CountryData& country) { return "kit/flag-" + std::string(country.flag); }

}  // namespace

// The order here is the order of the rows. The first entry also gives the button its flag until
// SetCountrySelected replaces it.
const std::array<CountryData, 6>& LanguageSelect::AllCountries() {
  static constexpr std::array<CountryData, 6> COUNTRIES{{{Language::English, "en", GameViewTexts::UNITED_KINGDOM},
                                                         {Language::German, "de", GameViewTexts::GERMANY},
                                                         {Language::French, "fr", GameViewTexts::FRANCE},
                                                         {Language::Italian, "it", GameViewTexts::ITALY},
                                                         {Language::Spanish, "es", GameViewTexts::SPAIN},
                                                         {Language::Portuguese, "pt", GameViewTexts::PORTUGAL}}};
  return COUNTRIES;
}

Language LanguageSelect::GetLanguage() {
  EnsureLanguageLoaded();
  return *selectedLanguage;
}

// Runs its work once, since a filled selectedLanguage ends it at once. The default is set first,
// so that it remains if nothing is stored or if the stored number belongs to no country in the
// table, which is logged as an error.
void LanguageSelect::EnsureLanguageLoaded() {
  if (selectedLanguage) return;
  selectedLanguage = DeviceLanguage().value_or(Language::English);
  std::optional<int> stored = Choice().TryGet<int>("language");
  if (!stored) return;
  if (std::ranges::count(AllCountries(), Language(*stored), &CountryData::language) > 0) {
    selectedLanguage = Language(*stored);
  } else {
    std::vector<std::string> languages;
    for (const CountryData& country : AllCountries()) languages.push_back(EnumName(country.language));
    PrefixedLog("languageSelect.SetCountrySelected")
        .Error(fmt::format("Language not found with prefix: '{0}' in {1}", *stored, fmt::join(languages, ", ")));
  }
}

void LanguageSelect::OnDropdownSelected(int country) {
  CloseList();
  selectedLanguage = AllCountries().at(country).language;
  Model choice = Choice();
  // The number of the enum value is saved, so renumbering Language would change the meaning of
  // choices that are already stored.
  choice.Set("language", int(*selectedLanguage));
  choice.Save();
  SetCountrySelected(*selectedLanguage);
  if (OnLanguageSelected) {
    OnLanguageSelected(*selectedLanguage);
  } else {
    Log::Warning("OnLanguageSelected callback not set - language change won't trigger anything!");
  }
}

void LanguageSelect::SetAccent(Color accent) {
  for (const Row& row : rows) row.ground->color = Look::Tint(accent);
}

void LanguageSelect::SetCountrySelected(Language language) {
  // Goes through the rows and not the countries, so it does nothing while no row has been added.
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const CountryData& country = AllCountries()[i];
    bool isSelected = country.language == language;
    rows[i].ground->Object().SetActive(isSelected);
    rows[i].name->SetStyle(isSelected ? CHOSEN_NAME : NAME);
    if (isSelected) flag->picture = FindPicture(FlagPicture(country));
  }
}

void LanguageSelect::AddCountryOptions(SceneObject& card) {
  for (const CountryData& country : AllCountries()) {
    // The number of rows so far is the index of the new one. A second call would start at 6, which
    // at() in OnDropdownSelected answers with an exception.
    int index = int(rows.size());
    // The centre of the row, measured down from the top of the card: -12 - 92 * 0.5 = -58 for the
    // first row and -12 - 92 * 5.5 = -518 for the sixth.
    float y = -LIST_MARGIN - ROW * (float(index) + 0.5f);
    SceneObject& row = AddElement(card, "Country", At(TOP, {0, y}, {LIST_WIDTH - 2 * LIST_MARGIN, ROW}));
    row.Add<TouchArea>();
    row.Add<BButton>().callback.onTap.Bind(this, &LanguageSelect::OnDropdownSelected, index);
    Image& ground = AddImage(row, "Chosen", Filling(), "kit/round-24", Look::Tint(Look::SUN));
    Image& rowFlag = AddImage(row, "Flag", At(LEFT, {54, 0}, ROW_FLAG), FlagPicture(country));
    Label& name =
        AddLabel(row, "Name", Filling({.left = 110, .right = 12}), country.localizedName.GetStringaTradotta(), NAME);
    // The parts cover the row's button, so they let touches through to it.
    for (Graphic* part :
         {static_cast<Graphic*>(&ground), static_cast<Graphic*>(&rowFlag), static_cast<Graphic*>(&name)}) {
      part->catchesTouches = false;
    }
    rows.push_back({ground, name});
  }
}

LanguageSelect& AddLanguageSelect(SceneObject& parent, const Placement& placement, SceneObject& overlay) {
  BButton& button = AddPaperButton(parent, "Language", placement, "", Look::CARD, "arrow-down");
  auto& select = button.Object().Add<LanguageSelect>();
  const PaperButton& look = *button.Object().Get<PaperButton>();
  look.icon->Place().SetSize({34, 34});
  look.content->Get<RowLayout>()->Set({.spacing = 4});
  Image& flag =
      AddImage(*look.content, "Flag", At(CENTER, {}, BUTTON_FLAG), FlagPicture(LanguageSelect::AllCountries()[0]));
  flag.catchesTouches = false;
  // The flag is added after the button's own parts, so it has to move to the front of the row to
  // stand before the arrow.
  flag.Object().SetAsFirstSibling();
  select.flag = flag;
  button.callback.onTap.Bind(&select, &LanguageSelect::OpenList);

  SceneObject& list = AddElement(overlay, "Countries", Filling());
  select.list = list;
  list.Add<TouchArea>();
  list.Add<Overlay>();
  list.Add<BButton>().callback.onTap.Bind(&select, &LanguageSelect::CloseList);
  // Six rows and both margins: 92 * 6 + 2 * 12 = 576.
  float height = ROW * float(LanguageSelect::AllCountries().size()) + 2 * LIST_MARGIN;
  // Anchor and pivot are both the upper right corner, so the negated offset moves the card 24 to
  // the left and 118 down.
  Placement corner{.anchorMin = TOP_RIGHT,
                   .anchorMax = TOP_RIGHT,
                   .pivot = TOP_RIGHT,
                   .position = -LIST_FROM_CORNER,
                   .size = {LIST_WIDTH, height}};
  SceneObject& card = AddImage(list, "Card", corner, "kit/card", Look::CARD).Object();
  auto& transition = card.Add<BTransition>();
  // The entry animation plays whenever OpenList activates the list.
  transition.onEnable = true;
  transition.entryAnimation.scale = {.scale = {0.9f, 0.9f, 1}, .parameters = {.duration = 0.2f, .curve = Look::Out()}};

  select.AddCountryOptions(card);
  list.SetActive(false);
  return select;
}
