#include "Games/Separate/74_WORDLE/Game.h"

#include "Games/Separate/74_WORDLE/WordleScene.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Wordle {
namespace {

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
    StringaTradotta{.english = "Yellow letters belong elsewhere. Beige ones are not in the word, or not again.",
                    .german = "Gelbe gehören woandershin. Beige kommen nicht vor, oder nicht noch einmal.",
                    .french = "Les jaunes vont ailleurs. Les beiges n'y sont pas, ou pas une fois de plus.",
                    .italian = "Le gialle vanno altrove. Le beige non ci sono, o non un'altra volta.",
                    .spanish = "Las amarillas van en otro sitio. Las beis no están, o no otra vez.",
                    .portuguese = "As amarelas ficam noutro lugar. As bege não estão, ou não outra vez."},
    StringaTradotta{.english = "You have six tries. On Easy, three wrong letters are out from the start.",
                    .german = "Du hast sechs Versuche. Auf Leicht sind drei falsche Buchstaben schon weg.",
                    .french = "Tu as six essais. En Facile, trois mauvaises lettres sont déjà éliminées.",
                    .italian = "Hai sei tentativi. In Facile, tre lettere sbagliate sono già escluse.",
                    .spanish = "Tienes seis intentos. En Fácil, tres letras falsas ya están descartadas.",
                    .portuguese = "Tens seis tentativas. No Fácil, três letras erradas já estão excluídas."}};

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

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  for (int page = 0; page < int(LESSON_TEXTS.size()); page++) {
    SceneObject& stage = AddTutorialPage(tutorial, LESSON_TEXTS[page], LESSON);
    for (int row = 0; row < int(LESSON_GUESSES.size()); row++) AddLessonRow(stage, row, page);
  }
}

}  // namespace Wordle
