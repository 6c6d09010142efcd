#include "Games/Separate/76_HANGMAN/HangmanScene.h"

#include <cmath>
#include <numbers>

#include "Games/Separate/76_HANGMAN/HangmanController.h"
#include "engine/core/Templates.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Hangman {
namespace {

// In canvas units, from the middle of what bar and keyboard leave.
constexpr Vec2 MEADOW{690, 530};
constexpr float MEADOW_Y = 72, WORD_Y = -271;
constexpr Vec2 TILE{78, 100};
constexpr float TILE_GAP = 9, LETTER_SIZE = 58;

// Vello's feet from the meadow's lower edge; the rest from his feet.
constexpr float FEET_Y = 48;
constexpr Vec2 BODY{170, 190}, HEAD_PLACE{0, 168}, HAND{62, 166};
constexpr Vec2 BALLOON{88, 112}, EMPTY_PLACE{72, 92};
// The balloons stand on an arc.
constexpr Vec2 ARC_MIDDLE{0, 120};
constexpr float ARC_RADIUS = 270;
struct Balloon {
  float degreesToTheRight;
  Color color;
};
constexpr std::array<Balloon, 7> BALLOONS{{{-57, Look::PRIMARY},
                                           {57, Look::BLUE.piece},
                                           {-38, Look::MORE_PLAYERS[2]},
                                           {38, Look::MORE_PLAYERS[5]},
                                           {-19, Look::MORE_PLAYERS[4]},
                                           {19, Look::MORE_PLAYERS[3]},
                                           {0, Look::RED.piece}}};
constexpr float STRING_SAG = 50;
constexpr Color PLACE_OF_BALLOON = Hex(0xFFFCF5, 0.6f);

constexpr Vec2 STRIKE{78, 7};
constexpr float STRIKE_ANGLE = 56;

// A pale shape shows where it will be, so that the tries that are left can be counted.
SceneObject& AddBalloon(SceneObject& figure, const Balloon& balloon) {
  float radians = balloon.degreesToTheRight * std::numbers::pi_v<float> / 180;
  Vec2 outwards{std::sin(radians), std::cos(radians)};
  Vec2 middle = ARC_MIDDLE + outwards * ARC_RADIUS;
  Vec2 hand{balloon.degreesToTheRight > 0 ? HAND.x : -HAND.x, HAND.y};
  float tilt = -balloon.degreesToTheRight / 2;

  Image& place =
      AddImage(figure, "Place", At(CENTER, middle, EMPTY_PLACE), "art/hangman/balloon-flat", PLACE_OF_BALLOON);
  place.Object().SetLocalAngle(tilt);
  place.Object().SetAsFirstSibling();

  SceneObject& stage = AddElement(figure, "Balloon", At(CENTER, hand, {}));
  auto& string = AddElement(stage, "String", At(CENTER, {}, {})).Add<Polyline>();
  Vec2 down = -Vec2{std::sin(radians / 2), std::cos(radians / 2)};
  Vec2 knot = middle - hand + down * (BALLOON.y / 2 - 4), sag = knot + down * STRING_SAG;
  for (float part = 0; part <= 1; part += 0.125f)
    string.points.push_back(Lerp(sag * part, Lerp(sag, knot, part), part));
  string.thickness = 3;
  string.color = Look::INK_SOFT;
  AddImage(stage, "Skin", At(CENTER, middle - hand, BALLOON), "art/hangman/balloon", balloon.color)
      .Object()
      .SetLocalAngle(tilt);
  return stage;
}

// Vello and his balloons around the place of his feet.
void AddFigure(SceneObject& feet, Drawing& drawing) {
  SceneObject& figure = AddElement(feet, "Figure", At(CENTER, {}, {}));
  drawing.figure = figure;
  for (const Balloon& balloon : BALLOONS) drawing.stages.emplace_back(AddBalloon(figure, balloon));
  AddImage(figure, "Body", At(CENTER, {0, BODY.y / 2}, BODY), "art/hangman/body");
  drawing.head = AddImage(figure, "Head", At(CENTER, HEAD_PLACE, {}), "art/hangman/head");
}

Drawing& AddDrawing(SceneObject& parent) {
  SceneObject& meadow = AddImage(parent, "Meadow", At(CENTER, {0, MEADOW_Y}, MEADOW), "art/hangman/meadow").Object();
  SceneObject& view = AddElement(meadow, "View", Filling());
  view.Add<Mask>();
  auto& drawing = view.Add<Drawing>();
  AddFigure(AddElement(view, "Feet", At(BOTTOM, {0, FEET_Y}, {})), drawing);
  return drawing;
}

Tile& AddTile(SceneObject& parent, Vec2 place) {
  SceneObject& object = AddImage(parent, "Tile", At(CENTER, place, TILE), "kit/key", Look::CARD).Object();
  Image& dash = AddImage(object, "Dash", At(BOTTOM, {0, 21}, {46, 6}), "kit/round-12", Look::LINE);
  dash.picture = dash.picture.Scaled(0.25f);
  auto& tile = object.Add<Tile>();
  tile.text = AddLabel(object, "Letter", Filling({.bottom = 18}), "",
                       {.size = LETTER_SIZE, .weight = FontWeight::Bold, .wraps = false});
  return tile;
}

SceneObject& AddStrike(SceneObject& key) {
  Image& strike = AddImage(key, "Strike", At(CENTER, {}, STRIKE), "kit/round-12", Look::ERROR);
  strike.picture = strike.picture.Scaled(STRIKE.y / 24);
  strike.catchesTouches = false;
  strike.Object().SetLocalAngle(STRIKE_ANGLE);
  return strike.Object();
}

KeyBase& AddKey(SceneObject& object) {
  auto& key = object.Add<Key>();
  key.strike = AddStrike(*object.Get<PaperButton>()->content);
  key.strike->SetAsFirstSibling();
  key.strike->SetActive(false);
  return key;
}

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Hangman>();
  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  SceneObject& middle = AddElement(area, "Middle", Filling(AROUND_WORD_BOARD));
  game.drawing = AddDrawing(middle);
  SceneObject& word = AddElement(middle, "Word", At(CENTER, {0, WORD_Y}, {MEADOW.x, TILE.y}));
  word.Add<RowLayout>(LineSettings{.spacing = TILE_GAP});
  game.row = word.Add<Row>();
  game.toastsAbove = word;
  AddTile(word, {});
  AddKeyboardAndHint(area, game, AddKey);
  game.keyboard->hasBackspace = false;

  game.correctLetterEffect = AddWordEffect(game, Effects::Sparkle());
  // Around the letters, so that the word can be read.
  game.correctLetterEffectWhenWon = AddWordEffect(game, Effects::Sparkle(Look::SUCCESS));
  game.defaultState = {Look::INK};
  game.wonState = {Look::SUCCESS_TEXT};
  game.lostState = {Look::ERROR_TEXT};
  game.correctState = {Look::SUCCESS};
  game.letterSound = FindClip("76_HANGMAN/sounds/letter");
  game.wrongLetterSound = FindClip("76_HANGMAN/sounds/balloon");
  game.winSound = FindClip("76_HANGMAN/sounds/win");
  game.loseSound = FindClip("76_HANGMAN/sounds/lose");
}

// ---- The tutorial ----

constexpr Vec2 LESSON_KEY{66, 88};
constexpr float LESSON_FIGURE_SCALE = 0.62f;
// In seconds: the first tap, from each to the next, and how long all stays in the end.
constexpr float FIRST_TAP = 0.7f, NEXT_TAP = 0.9f, STAY = 1.4f;

// In all languages its letters are two different ones, each of them twice.
constexpr StringaTradotta LESSON_WORD{"NOON", "EBBE", "PAPA", "OTTO", "COCO", "BEBE"};
constexpr StringaTradotta RIGHT_LETTERS{
    .english = "Tap letters to guess the word. A right one appears in all its places.",
    .german = "Tippe Buchstaben, um das Wort zu erraten. Richtige erscheinen an ihren Stellen.",
    .french = "Touche des lettres pour deviner le mot. Les bonnes apparaissent à leur place.",
    .italian = "Tocca le lettere per indovinare la parola. Quelle giuste appaiono al loro posto.",
    .spanish = "Toca letras para adivinar la palabra. Las correctas aparecen en su sitio.",
    .portuguese = "Toca nas letras para adivinhar a palavra. As certas aparecem no seu lugar."};
constexpr StringaTradotta WRONG_LETTERS{
    .english = "Each wrong letter adds a balloon. With seven, Vello floats away.",
    .german = "Jeder falsche Buchstabe bringt einen Ballon. Mit sieben fliegt Vello davon.",
    .french = "Chaque mauvaise lettre ajoute un ballon. À sept, Vello s'envole.",
    .italian = "Ogni lettera sbagliata aggiunge un palloncino. Con sette, Vello vola via.",
    .spanish = "Cada letra equivocada añade un globo. Con siete, Vello sale volando.",
    .portuguese = "Cada letra errada junta um balão. Com sete, o Vello levanta voo."};

float TimeOfTap(int tap) { return FIRST_TAP + float(tap) * NEXT_TAP; }

// Keys side by side, which the hand taps one after the other; from then on each has this picture and colour.
std::vector<SceneObject*> AddTappedKeys(SceneObject& stage, const std::string& letters, Vec2 middle,
                                        const char* picture, Color color) {
  auto placeOf = [&](int i) {
    return middle + Vec2{(float(i) - float(letters.size() - 1) / 2) * (LESSON_KEY.x + 8), 0};
  };
  std::vector<SceneObject*> tapped;
  for (int i = 0; i < int(letters.size()); ++i) {
    Placement place = At(CENTER, placeOf(i), LESSON_KEY);
    Act(AddImage(stage, "Key", place, "kit/key", Look::CARD)).Fade(TimeOfTap(i), 0, 0.1f);
    tapped.push_back(&AddImage(stage, "Tapped", place, picture, color).Object());
    Act(*tapped.back()).Fade(0, 0, 0).Fade(TimeOfTap(i), 1, 0.05f);
    AddLabel(stage, "Letter", place, letters.substr(i, 1), Look::FIGURE);
  }
  constexpr Vec2 BELOW_LETTER{8, -24};
  Actor& hand = AddHand(stage, placeOf(0) + BELOW_LETTER);
  for (int i = 0; i < int(letters.size()); ++i) {
    hand.Move(TimeOfTap(i) - 0.5f, placeOf(i) + BELOW_LETTER).Tap(TimeOfTap(i) - 0.1f);
  }
  hand.Fade(TimeOfTap(int(letters.size())) - 0.5f, 0);
  return tapped;
}

void AddRightLettersPage(SceneObject& tutorial) {
  SceneObject& stage = AddTutorialPage(tutorial, RIGHT_LETTERS, TimeOfTap(2) + STAY);
  std::string word = LESSON_WORD.GetStringaTradotta(), guesses = word.substr(0, 2);
  for (int i = 0; i < int(word.size()); ++i) {
    Label& letter = *AddTile(stage, {(float(i) - 1.5f) * (TILE.x + TILE_GAP), 80}).text;
    letter.SetText(word.substr(i, 1));
    Act(letter).Appear(TimeOfTap(int(guesses.find(word[i]))) + (i < 2 ? 0 : 0.3f));
  }
  AddTappedKeys(stage, guesses, {0, -56}, "kit/key", Look::SUCCESS);
}

void AddWrongLettersPage(SceneObject& tutorial) {
  const std::string guesses = "XYZ";
  int taps = int(guesses.size());
  SceneObject& stage = AddTutorialPage(tutorial, WRONG_LETTERS, TimeOfTap(taps) + 2 * STAY);
  SceneObject& feet = AddElement(stage, "Feet", At(CENTER, {-96, -146}, {}));
  feet.SetLocalScale(LESSON_FIGURE_SCALE);
  auto& drawing = feet.Add<Drawing>();
  // Here the actors move it.
  drawing.SetEnabled(false);
  AddFigure(feet, drawing);
  Act(*drawing.figure).Move(TimeOfTap(taps), {0, TUTORIAL_STAGE.y / LESSON_FIGURE_SCALE}, 2 * STAY);

  std::vector<SceneObject*> keys = AddTappedKeys(stage, guesses, {146, -56}, "kit/round-12", Look::LINE);
  for (int i = 0; i < taps; ++i) {
    AddStrike(*keys[i]);
    Act(*drawing.stages[BALLOONS.size() - taps + i]).Appear(TimeOfTap(i));
  }
}

void BuildTutorial(SceneObject& tutorial) {
  AddRightLettersPage(tutorial);
  AddWrongLettersPage(tutorial);
}

}  // namespace

void RegisterScene() {
  Templates::Register("76_HANGMAN", Build);
  Templates::Register("Tutorial/76_HANGMAN", BuildTutorial);
}

}  // namespace Hangman
