/*
 * Holds the wording of the game, its tutorial and its hints as compile-time constants, one entry
 * per language. Where the languages are named, they must stay in the order in which
 * StringaTradotta declares them, as C++ demands for designated initializers. The lesson word lists
 * its entries without names, so there the same order alone decides which language gets which word.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace HangmanTexts {

// These are the names under which the game is known in each language, not translations of the
// English one.
constexpr StringaTradotta TITLE{.english = "Hangman",
                                .german = "Galgenmännchen",
                                .french = "Le pendu",
                                .italian = "L'impiccato",
                                .spanish = "El ahorcado",
                                .portuguese = "Jogo da forca"};
// The Spanish text speaks of a doll instead of using the name Vello. WRONG_LETTERS does the same,
// so keep the two alike.
constexpr StringaTradotta DESCRIPTION{.english = "Guess the word letter by letter before Vello floats away.",
                                      .german = "Errate das Wort Buchstabe für Buchstabe, bevor Vello davonfliegt.",
                                      .french = "Devine le mot lettre par lettre avant que Vello s'envole.",
                                      .italian = "Indovina la parola lettera per lettera prima che Vello voli via.",
                                      .spanish = "Adivina la palabra letra a letra o el muñeco saldrá volando.",
                                      .portuguese = "Adivinha a palavra letra a letra antes de o Vello levantar voo."};

// ---- The tutorial ----

// In every language, the first two letters of this word are different, and each of them occurs twice.
constexpr StringaTradotta LESSON_WORD{"NOON", "EBBE", "PAPA", "OTTO", "COCO", "BEBE"};
// Shown above the lesson word, whose letters illustrate the second sentence: in NOON, the tap on N
// fills the first and the last tile.
constexpr StringaTradotta RIGHT_LETTERS{
    .english = "Tap letters to guess the word. A right one appears in all its places.",
    .german = "Tippe Buchstaben, um das Wort zu erraten. Richtige erscheinen an ihren Stellen.",
    .french = "Touche des lettres pour deviner le mot. Les bonnes apparaissent à leur place.",
    .italian = "Tocca le lettere per indovinare la parola. Quelle giuste appaiono al loro posto.",
    .spanish = "Toca letras para adivinar la palabra. Las correctas aparecen en su sitio.",
    .portuguese = "Toca nas letras para adivinhar a palavra. As certas aparecem no seu lugar."};
// The number seven is written out in each language and has to agree with BALLOON_COUNT. Whether
// some balloons are there at the start depends on Settings::startStage, which is 0 on Easy, 1 on
// Medium and 2 on Hard.
constexpr StringaTradotta WRONG_LETTERS{
    .english = "Wrong letters add balloons. You may start with some. At seven, Vello floats away.",
    .german = "Fehler bringen Ballons, einige sind oft schon da. Bei sieben fliegt Vello davon.",
    .french = "Chaque erreur ajoute un ballon ; tu en as parfois déjà. À sept, Vello s'envole.",
    .italian = "Ogni errore è un palloncino; a volte ne hai già. Con sette, Vello vola via.",
    .spanish = "Cada error es un globo; a veces ya hay alguno. Con siete, ¡el muñeco vuela!",
    .portuguese = "Cada erro é um balão; às vezes já há algum. Com sete, o Vello levanta voo."};

// ---- Hints ----

constexpr StringaTradotta CROSSED_OUT{
    .english = "This letter is crossed-out as it's not part of the solution, so no point guessing it!",
    .german = "Dieser Buchstabe ist durchgestrichen, weil er im Wort nicht vorkommt!",
    .french = "Cette lettre est barrée car elle n'est pas dans le mot : inutile de l'essayer !",
    .italian = "Questa lettera è barrata perché non è nella parola: inutile provarla!",
    .spanish = "Esta letra está tachada porque no está en la palabra: ¡no hace falta probarla!",
    .portuguese = "Esta letra está riscada porque não está na palavra: não vale a pena tentá-la!"};
// This text is for right letters, CROSSED_OUT for wrong ones. Round::Guess answers AlreadyGuessed
// for both, so Round::IsShown is needed to tell them apart. CROSSED_OUT doesn't say that the
// player has tried the letter, because some letters may be crossed out from the beginning.
constexpr StringaTradotta ALREADY_GUESSED{
    .english = "You already correctly guessed this letter, so no need to guess it again!",
    .german = "Diesen Buchstaben hast du schon gefunden. Einmal genügt!",
    .french = "Tu as déjà trouvé cette lettre : inutile de la proposer à nouveau !",
    .italian = "Hai già trovato questa lettera: non serve riprovarla!",
    .spanish = "Ya has acertado esta letra: ¡no hace falta repetirla!",
    .portuguese = "Já acertaste nesta letra: não é preciso repeti-la!"};

}  // namespace HangmanTexts
