#include "Games/Separate/74_WORDLE/WordleScene.h"

#include "Games/Separate/74_WORDLE/WordleController.h"
#include "engine/core/Templates.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Wordle {
namespace {

// In canvas units. The board grows with the screen; this much stays free around each tile.
constexpr Borders AROUND_TILE{.left = 6, .top = 4, .right = 6, .bottom = 11};
constexpr float BOARD_ASPECT = 0.82f;
constexpr float LETTER_SIZE = 62, TILE_DOT = 15, KEY_DOT = 11;
constexpr Vec2 SUBMIT{340, 80};

constexpr float SECONDS_BEFORE_FIRST_TILE = 0.1f, SECONDS_BETWEEN_TILES = 0.2f;

constexpr LetterState EMPTY{.fillColor = Look::CARD, .outlineColor = Look::LINE, .isFlat = true};
constexpr LetterState OCCUPIED{.fillColor = Look::CARD};
constexpr LetterState CORRECT{.fillColor = Look::SUCCESS};
constexpr LetterState WRONG_SPOT{.fillColor = Look::PRIMARY, .hasDot = true};
constexpr LetterState INCORRECT{.fillColor = Look::LINE, .isFlat = true};

SceneObject& AddDot(SceneObject& parent, float size) {
  Image& dot = AddImage(parent, "Dot", At(TOP_RIGHT, {-size - 2, -size - 2}, {size, size}), "kit/dot", Look::INK);
  dot.catchesTouches = false;
  dot.Object().SetActive(false);
  return dot.Object();
}

Tile& AddTile(SceneObject& parent, const Placement& placement, const LetterState& state) {
  SceneObject& object = AddElement(parent, "Tile", placement);
  auto& tile = object.Add<Tile>();
  tile.outline = AddImage(object, "Outline", Filling(), "kit/round-12");
  tile.outline->picture = tile.outline->picture.Scaled(1.25f);
  tile.fill = AddImage(object, "Fill", Filling(), "kit/key");
  tile.text =
      AddLabel(object, "Letter", Filling(), "", {.size = LETTER_SIZE, .weight = FontWeight::Bold, .wraps = false});
  tile.dot = AddDot(object, TILE_DOT);
  tile.SetState(state);
  return tile;
}

void AddBoard(SceneObject& area, Wordle& game) {
  SceneObject& board = AddElement(area, "Board", Filling(AROUND_WORD_BOARD));
  PlaceOf(board).SetAspect(BOARD_ASPECT);
  for (int y = 0; y < ROWS; y++) {
    Placement line{.anchorMin = {0, 1 - float(y + 1) / ROWS}, .anchorMax = {1, 1 - float(y) / ROWS}};
    game.rows[y] = AddElement(board, "Row", line).Add<Row>();
    for (int x = 0; x < LETTERS; x++) {
      Placement cell = Filling(AROUND_TILE);
      cell.anchorMin.x = float(x) / LETTERS;
      cell.anchorMax.x = float(x + 1) / LETTERS;
      game.rows[y]->tiles[x] = AddTile(game.rows[y]->Object(), cell, EMPTY);
    }
  }
}

void AddSubmitButton(SceneObject& area, Wordle& game) {
  BButton& button = AddPaperButton(area, "Submit", At(BOTTOM, {0, ABOVE_KEYBOARD}, SUBMIT), "");
  button.callback.onTap.Bind(&game, &Wordle::SubmitRow);
  game.submitButton = button.Object().Add<SubmitButton>();
  game.submitButton->SetCanSubmit({});
}

KeyBase& AddKey(SceneObject& object) {
  auto& key = object.Add<Key>();
  key.dot = AddDot(*object.Get<PaperButton>()->content, KEY_DOT);
  return key;
}

void AddEffects(Wordle& game) {
  ParticleStyle dust = Effects::Puff(Look::LINE), wrongSpot = Effects::Sparkle(Look::PRIMARY);
  // Around the letter, not over it.
  dust.radius = wrongSpot.radius;
  dust.fromEdge = true;
  dust.size = {0.16f, 0.26f};
  dust.burst = wrongSpot.burst = 5;
  game.matchEffects = {AddWordEffect(game, dust), AddWordEffect(game, wrongSpot),
                       AddWordEffect(game, Effects::Sparkle(Look::SUCCESS))};
}

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Wordle>();
  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  AddBoard(area, game);
  AddSubmitButton(area, game);
  AddKeyboardAndHint(area, game, AddKey);
  AddEffects(game);

  game.emptyState = EMPTY;
  game.occupiedState = OCCUPIED;
  game.correctState = CORRECT;
  game.wrongSpotState = WRONG_SPOT;
  game.incorrectState = INCORRECT;
  game.initialShowIfCorrectDelay = SECONDS_BEFORE_FIRST_TILE;
  game.showIfCorrectStaggering = SECONDS_BETWEEN_TILES;
  game.submitSound = FindClip("74_WORDLE/sounds/submit");
  game.turnSound = FindClip("74_WORDLE/sounds/turn");
  game.hintSound = FindClip("74_WORDLE/sounds/hint");
  game.winSound = FindClip("74_WORDLE/sounds/win");
  game.loseSound = FindClip("74_WORDLE/sounds/lose");
}

// ---- The tutorial: one word, found in three guesses ----

constexpr Vec2 LESSON_TILE{92, 92}, LESSON_STEP{102, 110};
// In seconds.
constexpr float TYPING = 0.4f, COLORING = 1.9f, LESSON = 5;

constexpr StringaTradotta LESSON_WORD{"PLANT", "KARTE", "PORTE", "CARTA", "PLAYA", "PORTA"};
constexpr std::array LESSON_GUESSES{StringaTradotta{"POINT", "KISTE", "PLUME", "CORSA", "PUNTA", "PILHA"},
                                    StringaTradotta{"PAINT", "KRAFT", "PROIE", "CREMA", "PALMA", "PRATA"}, LESSON_WORD};
constexpr std::array LESSON_TEXTS{
    StringaTradotta{.english = "Guess a word of five letters. Green letters are in the right place.",
                    .german = "Rate ein Wort mit fünf Buchstaben. Grüne stehen an der richtigen Stelle.",
                    .french = "Propose un mot de cinq lettres. Les vertes sont à la bonne place.",
                    .italian = "Prova una parola di cinque lettere. Quelle verdi sono al posto giusto.",
                    .spanish = "Prueba una palabra de cinco letras. Las verdes están en su sitio.",
                    .portuguese = "Tenta uma palavra de cinco letras. As verdes estão no lugar certo."},
    StringaTradotta{.english = "Yellow letters belong elsewhere. Flat ones are not in the word.",
                    .german = "Gelbe Buchstaben gehören woandershin. Flache kommen nicht vor.",
                    .french = "Les lettres jaunes vont ailleurs. Les plates ne sont pas dans le mot.",
                    .italian = "Le lettere gialle vanno altrove. Quelle piatte non sono nella parola.",
                    .spanish = "Las letras amarillas van en otro sitio. Las planas no están en la palabra.",
                    .portuguese = "As letras amarelas ficam noutro lugar. As planas não estão na palavra."},
    StringaTradotta{.english = "You have six tries to find the word.",
                    .german = "Du hast sechs Versuche, um das Wort zu finden.",
                    .french = "Tu as six essais pour trouver le mot.",
                    .italian = "Hai sei tentativi per trovare la parola.",
                    .spanish = "Tienes seis intentos para encontrar la palabra.",
                    .portuguese = "Tens seis tentativas para encontrar a palavra."}};

// The guesses before the page's own stand there already.
void AddLessonRow(SceneObject& stage, int row, int page) {
  constexpr std::array LOOKS{INCORRECT, WRONG_SPOT, CORRECT};
  std::string guess = LESSON_GUESSES[row].GetStringaTradotta();
  GuessResult result = Compare(guess, LESSON_WORD.GetStringaTradotta());
  for (int i = 0; i < LETTERS; i++) {
    Placement place = At(CENTER, {float(i - 2) * LESSON_STEP.x, float(1 - row) * LESSON_STEP.y}, LESSON_TILE);
    AddTile(stage, place, EMPTY);
    if (row > page) continue;
    if (row == page) {
      Tile& typed = AddTile(stage, place, OCCUPIED);
      typed.SetLetter(guess[i]);
      Act(typed).Appear(TYPING + float(i) * SECONDS_BETWEEN_TILES).Fade(COLORING + float(i) * SECONDS_BETWEEN_TILES, 0);
    }
    Tile& judged = AddTile(stage, place, LOOKS[int(result.tiles[i])]);
    judged.SetLetter(guess[i]);
    if (row == page) Act(judged).Appear(COLORING + float(i) * SECONDS_BETWEEN_TILES);
  }
}

void BuildTutorial(SceneObject& tutorial) {
  for (int page = 0; page < int(LESSON_TEXTS.size()); page++) {
    SceneObject& stage = AddTutorialPage(tutorial, LESSON_TEXTS[page], LESSON);
    for (int row = 0; row < int(LESSON_GUESSES.size()); row++) AddLessonRow(stage, row, page);
  }
}

}  // namespace

void RegisterScene() {
  Templates::Register("74_WORDLE", Build);
  Templates::Register("Tutorial/74_WORDLE", BuildTutorial);
}

}  // namespace Wordle
