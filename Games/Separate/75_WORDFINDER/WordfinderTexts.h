/*
 * Holds the player-facing texts of a crossword game in six languages, as compile-time constants
 * without any logic. The title and description introduce the game, SPELL and FILL explain the
 * tutorial, and HOW_TO_DRAG is a hint. ACROSS and DOWN are no sentences but the words of the
 * tutorial's crossword, so they are chosen per language and not translated from each other.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace WordfinderTexts {

// Designated initializers must follow the order in which StringaTradotta declares its fields, so
// the languages stand in the same order in each constant.
constexpr StringaTradotta TITLE{.english = "Crossword",
                                .german = "Kreuzworträtsel",
                                .french = "Mots croisés",
                                .italian = "Cruciverba",
                                .spanish = "Crucigrama",
                                .portuguese = "Palavras cruzadas"};
// All translations speak to the player informally and in the imperative, like "Wische", "Relie"
// and "Scorri". A new text should keep that tone.
constexpr StringaTradotta DESCRIPTION{.english = "Swipe over the letters of the wheel and fill the crossword.",
                                      .german = "Wische über die Buchstaben im Rad und löse das Kreuzworträtsel.",
                                      .french = "Relie les lettres de la roue et remplis la grille.",
                                      .italian = "Scorri sulle lettere della ruota e completa il cruciverba.",
                                      .spanish = "Desliza sobre las letras de la rueda y completa el crucigrama.",
                                      .portuguese = "Liga as letras da roda e preenche a grelha."};

// ---- The tutorial ----

constexpr StringaTradotta SPELL{.english = "Swipe from letter to letter to spell a word of the crossword.",
                                .german = "Wische von Buchstabe zu Buchstabe und bilde ein Wort des Rätsels.",
                                .french = "Glisse d'une lettre à l'autre pour former un mot de la grille.",
                                .italian = "Scorri da una lettera all'altra per formare una parola del cruciverba.",
                                .spanish = "Desliza de letra en letra para formar una palabra del crucigrama.",
                                .portuguese = "Desliza de letra em letra para formar uma palavra da grelha."};
// The first sentence must also be true of the tutorial's own words, which is why DOWN may not
// bring in a letter that ACROSS lacks.
constexpr StringaTradotta FILL{
    .english = "All words are made of the same letters. Fill the whole crossword!",
    .german = "Alle Wörter bestehen aus diesen Buchstaben. Löse das ganze Rätsel!",
    .french = "Tous les mots sont faits des mêmes lettres. Remplis toute la grille !",
    .italian = "Tutte le parole sono fatte con le stesse lettere. Riempi tutto il cruciverba!",
    .spanish = "Todas las palabras usan las mismas letras. ¡Completa el crucigrama!",
    .portuguese = "Todas as palavras usam as mesmas letras. Preenche a grelha toda!"};

// ACROSS has four different letters. DOWN only uses letters of ACROSS, and starts with its last letter.
constexpr StringaTradotta ACROSS{
    .english = "TEAM", .german = "HELM", .french = "SOIR", .italian = "ORMA", .spanish = "AMOR", .portuguese = "AMOR"};
// The last letter of ACROSS is the crossing: TEAM ends with the M that begins MEAT, and HELM with
// the M of MEHL. The lengths may differ, as Italian crosses the four letters of ORMA with the
// three of AMO.
constexpr StringaTradotta DOWN{
    .english = "MEAT", .german = "MEHL", .french = "ROIS", .italian = "AMO", .spanish = "RAMO", .portuguese = "RAMO"};

// ---- Hints ----

constexpr StringaTradotta HOW_TO_DRAG{.english = "Drag your finger between the letters to form a word.",
                                      .german = "Ziehe den Finger von Buchstabe zu Buchstabe, um ein Wort zu bilden.",
                                      .french = "Glisse le doigt d'une lettre à l'autre pour former un mot.",
                                      .italian = "Trascina il dito da una lettera all'altra per formare una parola.",
                                      .spanish = "Arrastra el dedo de letra en letra para formar una palabra.",
                                      .portuguese = "Arrasta o dedo de letra em letra para formar uma palavra."};

}  // namespace WordfinderTexts
