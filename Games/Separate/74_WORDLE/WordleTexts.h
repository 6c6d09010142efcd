/*
 * Holds the texts of the game and its tutorial, each in six languages. Entries without field names
 * are read by position, in the order English, German, French, Italian, Spanish, Portuguese. The
 * lesson words and texts are arrays that the tutorial walks through by index, so their order is
 * the order of the lessons. Several texts repeat facts that are set elsewhere, such as the number
 * of tries, the colours or the label of a button, and have to change along with them.
 */
#pragma once

#include <array>

#include "BrenvikFramework/StringaTradotta.h"

namespace WordleTexts {

// The fields must stay in this order, as C++ requires designated initializers to follow the order
// of declaration.
constexpr StringaTradotta TITLE{.english = "Word Guess",
                                .german = "Wörter raten",
                                .french = "Mot caché",
                                .italian = "Parola nascosta",
                                .spanish = "Adivina la palabra",
                                .portuguese = "Adivinha a palavra"};
// Five and six are LETTERS and ROWS written out as words. If one of those constants changes, every
// translation needs the new number.
constexpr StringaTradotta DESCRIPTION{.english = "Five letters, six tries. The colours tell how close you are.",
                                      .german = "Fünf Buchstaben, sechs Versuche. Farben zeigen, wie nah du dran bist.",
                                      .french = "Cinq lettres, six essais. Les couleurs disent si tu approches.",
                                      .italian = "Cinque lettere, sei tentativi. I colori dicono se ti avvicini.",
                                      .spanish = "Cinco letras, seis intentos. Los colores dicen si estás cerca.",
                                      .portuguese = "Cinco letras, seis tentativas. As cores dizem se estás perto."};

// ---- The tutorial ----

constexpr StringaTradotta LESSON_WORD{"PLANT", "KARTE", "PORTE", "CARTA", "PLAYA", "PORTA"};
// Each word needs exactly five plain capital letters, because Compare and the tutorial go through
// them char by char, and an accented letter would take up more than one char in UTF-8. In all six
// languages the first guess has green and beige letters but no yellow one, the second has at least
// one yellow letter, and the third is the solution. New words should keep this, since the lesson
// texts rely on it. The Portuguese PRATA also shows a surplus letter: PORTA has one A, which the
// last tile takes, so the A in the middle is beige.
inline constexpr std::array LESSON_GUESSES{StringaTradotta{"POINT", "KISTE", "PLUME", "CORSA", "PUNTA", "PILHA"},
                                           StringaTradotta{"PAINT", "KRAFT", "PROIE", "CREMA", "PALMA", "PRATA"},
                                           WordleTexts::LESSON_WORD};
// There is one page for each text, and page n adds guess n, so this array must not be longer than
// the list of guesses if each page is to show a new one. Green, yellow and beige name the fill
// colours of CORRECT, WRONG_SPOT and INCORRECT. In the last text, six is ROWS, and three is the
// `startHints` of EASY.
inline constexpr std::array LESSON_TEXTS{
    StringaTradotta{.english = "Guess a word of five letters. Green letters are in the right place.",
                    .german = "Rate ein Wort mit fünf Buchstaben. Grüne stehen an der richtigen Stelle.",
                    .french = "Propose un mot de cinq lettres. Les vertes sont à la bonne place.",
                    .italian = "Prova una parola di cinque lettere. Quelle verdi sono al posto giusto.",
                    .spanish = "Prueba una palabra de cinco letras. Las verdes están en su sitio.",
                    .portuguese = "Tenta uma palavra de cinco letras. As verdes estão no lugar certo."},
    StringaTradotta{.english = "Yellow letters belong elsewhere. Beige ones are not in the word, or not again.",
                    .german = "Gelbe gehören woandershin. Beige kommen nicht vor oder nicht noch einmal.",
                    .french = "Les jaunes sont mal placées. Les beiges sont absentes ou en trop.",
                    .italian = "Le gialle vanno altrove. Le beige non ci sono, o non si ripetono.",
                    .spanish = "Las amarillas van en otro sitio. Las beis no están, o no se repiten.",
                    .portuguese = "As amarelas ficam noutro lugar. As bege não entram, ou não se repetem."},
    StringaTradotta{.english = "You have six tries. On Easy, three wrong letters are out from the start.",
                    .german = "Du hast sechs Versuche. Auf Leicht sind drei falsche Buchstaben schon weg.",
                    .french = "Tu as six essais. En Facile, trois mauvaises lettres sont déjà éliminées.",
                    .italian = "Hai sei tentativi. Al livello facile tre lettere sono già escluse.",
                    .spanish = "Tienes seis intentos. En Fácil ya hay tres letras descartadas.",
                    .portuguese = "Tens seis tentativas. No Fácil, três letras erradas já estão excluídas."}};

// ---- Hints ----

constexpr StringaTradotta NO_LETTERS{
    .english = "You need to enter a word by tapping letters, and then you can submit it!",
    .german = "Gib erst ein Wort ein, dann kannst du es prüfen!",
    .french = "Écris d'abord un mot en touchant les lettres, puis valide-le !",
    .italian = "Prima scrivi una parola toccando le lettere, poi potrai inviarla!",
    .spanish = "¡Primero escribe una palabra tocando las letras y luego envíala!",
    .portuguese = "Primeiro escreve uma palavra tocando nas letras e depois envia-a!"};
// The line breaks are set by hand for each language, so a reworded text needs its break placed
// anew.
constexpr StringaTradotta NOT_FIVE_LETTERS{.english = "You need to enter a full\nfive-letter word.",
                                           .german = "Das Wort muss\nfünf Buchstaben haben.",
                                           .french = "Il faut un mot entier\nde cinq lettres.",
                                           .italian = "Serve una parola intera\ndi cinque lettere.",
                                           .spanish = "Hace falta una palabra\nde cinco letras.",
                                           .portuguese = "A palavra tem de ter\ncinco letras."};
// {0} is the place for a language name, and each translation has to keep it. The sentences are
// worded to fit the entries of LANGUAGE_NAMES: in German, "auf {0}" becomes "auf Französisch" for
// French words.
constexpr StringaTradotta INVALID_WORD{.english = "The word needs to be a valid {0} word in order to submit it!",
                                       .german = "Prüfen kannst du nur Wörter, die es auf {0} gibt!",
                                       .french = "Pour être validé, le mot doit exister en {0} !",
                                       .italian = "Puoi inviare solo parole che esistono in {0}!",
                                       .spanish = "¡Esta palabra no existe en {0}!",
                                       .portuguese = "Para a enviares, a palavra tem de existir em {0}!"};

// In the order of Language.
inline constexpr std::array LANGUAGE_NAMES{
    StringaTradotta{"English", "Englisch", "anglais", "inglese", "inglés", "inglês"},
    StringaTradotta{"German", "Deutsch", "allemand", "tedesco", "alemán", "alemão"},
    StringaTradotta{"French", "Französisch", "français", "francese", "francés", "francês"},
    StringaTradotta{"Italian", "Italienisch", "italien", "italiano", "italiano", "italiano"},
    StringaTradotta{"Spanish", "Spanisch", "espagnol", "spagnolo", "español", "espanhol"},
    StringaTradotta{"Portuguese", "Portugiesisch", "portugais", "portoghese", "portugués", "português"}};
// Matches the case in which UnknownLetters is empty and UseHint must not be called. It speaks of
// letters, not of places: a letter counts as known once it has been guessed or given, even if its
// right place is still open.
constexpr StringaTradotta ALL_LETTERS_KNOWN{
    .english = "No hint available, as all the letters in the solution word have already been revealed!",
    .german = "Kein Tipp möglich: Du kennst schon alle Buchstaben des Wortes!",
    .french = "Pas d'indice : tu connais déjà toutes les lettres du mot !",
    .italian = "Nessun aiuto: conosci già tutte le lettere della parola!",
    .spanish = "No hay pista: ¡ya conoces todas las letras de la palabra!",
    .portuguese = "Não há dica: já conheces todas as letras da palavra!"};
// All translations but the English one quote the label of the button, so they must be changed
// together with SUBMIT below.
constexpr StringaTradotta SHOULD_SUBMIT{.english = "Tap the submit button to submit the word you entered as a guess!",
                                        .german = "Tippe auf „Prüfen“, um es mit diesem Wort zu versuchen!",
                                        .french = "Touche « Valider » pour essayer le mot que tu as écrit !",
                                        .italian = "Tocca «Invia» per provare la parola che hai scritto!",
                                        .spanish = "¡Toca «Enviar» para probar la palabra que has escrito!",
                                        .portuguese = "Toca em «Enviar» para tentar a palavra que escreveste!"};
// The German, French, Italian and Portuguese texts speak of a light bulb, so they depend on the
// picture on the hint button. The English and Spanish ones don't mention it.
constexpr StringaTradotta NEED_HELP{.english = "Need Help?\nTap the hint button to be shown one letter!",
                                    .german = "Brauchst du Hilfe?\nDie Glühbirne verrät dir einen Buchstaben!",
                                    .french = "Besoin d'aide ?\nL'ampoule te montre une lettre !",
                                    .italian = "Serve aiuto?\nLa lampadina ti mostra una lettera!",
                                    .spanish = "¿Necesitas ayuda?\n¡Pide una pista y verás una letra!",
                                    .portuguese = "Precisas de ajuda?\nA lâmpada mostra-te uma letra!"};

// ---- The button above the keys ----

constexpr StringaTradotta SUBMIT{.english = "Submit",
                                 .german = "Prüfen",
                                 .french = "Valider",
                                 .italian = "Invia",
                                 .spanish = "Enviar",
                                 .portuguese = "Enviar"};
// Takes the place of SUBMIT on the same button when a full row isn't accepted. While letters are
// missing, the button keeps the text of SUBMIT. Both have to fit the same width, so translations
// should stay as short as these.
constexpr StringaTradotta NOT_A_WORD{.english = "Not a Word",
                                     .german = "Kein Wort",
                                     .french = "Mot inconnu",
                                     .italian = "Non esiste",
                                     .spanish = "No existe",
                                     .portuguese = "Não existe"};

}  // namespace WordleTexts
