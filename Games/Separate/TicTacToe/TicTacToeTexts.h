/*
 * Holds the game's name, its description and the two captions of its tutorial, with a wording for
 * each of six languages. They are compile-time constants, so files that include this get their own
 * copies and nothing has to be loaded. TrisTutorial.cpp passes THREE and FULL to its two pages.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace TicTacToeTexts {

// These are the names people use for the game, not translations of one another, such as "Morpion"
// in French.
constexpr StringaTradotta TITLE{.english = "Tic-Tac-Toe",
                                .german = "Tic-Tac-Toe",
                                .french = "Morpion",
                                .italian = "Tris",
                                .spanish = "Tres en raya",
                                .portuguese = "Jogo do galo"};
// The initializers have to follow the order in which StringaTradotta declares its languages, or
// the code does not compile. A language that is left out gets no error, just the field's default.
constexpr StringaTradotta DESCRIPTION{.english = "Three in a row wins. Quick to learn, hard to beat.",
                                      .german = "Drei in einer Reihe gewinnen. Schnell gelernt, schwer zu schlagen.",
                                      .french = "Aligne trois signes. Vite appris, mais dur à gagner.",
                                      .italian = "Tre in fila e hai vinto. Facile da imparare, difficile da battere.",
                                      .spanish = "Tres en raya y ganas. Fácil de aprender, difícil de vencer.",
                                      .portuguese = "Três em linha ganham. Fácil de aprender, difícil de vencer."};

// ---- The tutorial ----

constexpr StringaTradotta THREE{.english = "Tap a cell to place your X. Three in a row wins.",
                                .german = "Tippe auf ein Feld, um dein X zu setzen. Drei in einer Reihe gewinnen.",
                                .french = "Touche une case pour y poser ton X. Aligne-en trois pour gagner.",
                                .italian = "Tocca una casella per mettere la tua X. Tre in fila vincono.",
                                .spanish = "Toca una casilla para poner tu X. Tres en raya y ganas.",
                                .portuguese = "Toca numa casa para pôr o teu X. Três em linha ganham."};
// AddDrawPage acts this out, so a change to the rule has to change the wording and that page
// together.
constexpr StringaTradotta FULL{.english = "A full grid is cleared, and you play on until someone wins.",
                               .german = "Ein volles Gitter wird geleert. Es geht weiter, bis jemand gewinnt.",
                               .french = "Grille pleine ? On la vide et on continue jusqu'à une victoire.",
                               .italian = "Una griglia piena si svuota: si gioca finché qualcuno non vince.",
                               .spanish = "Si el tablero se llena, se vacía y se sigue hasta que alguien gane.",
                               .portuguese = "Tabuleiro cheio? Fica limpo e o jogo continua até alguém ganhar."};

}  // namespace TicTacToeTexts
