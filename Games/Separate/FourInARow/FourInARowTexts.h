/*
 * Holds the wording of four in a row in six languages as compile-time constants. Describe puts the
 * title and the description into the game's entry, and each of the two tutorial pages takes one of
 * the remaining texts. The designated initializers must follow the order in which StringaTradotta
 * declares its fields, so a new language belongs at the same place in every text.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace FourInARowTexts {

// Being constexpr at namespace scope, each constant has internal linkage, so several source files
// can include the header without clashing definitions.
constexpr StringaTradotta TITLE{.english = "Four in a Row",
                                .german = "Vier in einer Reihe",
                                .french = "Quatre à la suite",
                                .italian = "Quattro in fila",
                                .spanish = "Cuatro en raya",
                                .portuguese = "Quatro em linha"};
constexpr StringaTradotta DESCRIPTION{
    .english = "Drop your discs and line up four: across, up or diagonally.",
    .german = "Reihe vier Scheiben auf: waagerecht, senkrecht oder schräg.",
    .french = "Aligne quatre de tes jetons : en ligne, en colonne ou en diagonale.",
    .italian = "Allinea quattro dei tuoi gettoni: in riga, in colonna o in diagonale.",
    .spanish = "Deja caer tus fichas y alinea cuatro: en fila, en columna o en diagonal.",
    .portuguese = "Alinha quatro fichas: na horizontal, na vertical ou na diagonal."};

// ---- The tutorial ----

constexpr StringaTradotta DROP{.english = "Slide your disc over a column and let go to drop it.",
                               .german = "Schiebe deine Scheibe über eine Spalte und lass sie fallen.",
                               .french = "Glisse ton jeton au-dessus d'une colonne et lâche-le.",
                               .italian = "Porta il gettone sopra una colonna e lascialo cadere.",
                               .spanish = "Desliza tu ficha sobre una columna y suéltala.",
                               .portuguese = "Desliza a tua ficha sobre uma coluna e larga-a."};
// German says that the direction doesn't matter instead of naming the three, so a change to one
// language can't be carried over word by word.
constexpr StringaTradotta FOUR{.english = "Four in a row wins: across, up or diagonally.",
                               .german = "Vier in einer Reihe gewinnen, egal in welcher Richtung.",
                               .french = "Quatre jetons alignés gagnent : en ligne, en colonne ou en diagonale.",
                               .italian = "Quattro in fila vincono: in riga, in colonna o in diagonale.",
                               .spanish = "Cuatro en raya y ganas: en fila, en columna o en diagonal.",
                               .portuguese = "Quatro em linha ganham: na horizontal, na vertical ou na diagonal."};

}  // namespace FourInARowTexts
