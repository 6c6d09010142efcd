/*
 * Holds the texts of the game in six languages, as constants that are fixed at compile time. They
 * fall into three groups: a description, one sentence for each page of the tutorial, and hints for
 * swipes and undos that have no effect. Being `constexpr` at namespace level, they can be included
 * in several source files without clashing. The languages are named in each initializer and must
 * keep the order in which the type declares them, or the code doesn't compile.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace Z048Texts {

// States the rule of merging without naming a goal, since the game has no final number.
constexpr StringaTradotta DESCRIPTION{
    .english = "Slide the tiles together. Equal numbers become one, twice as large.",
    .german = "Schiebe die Kacheln zusammen. Gleiche verschmelzen und verdoppeln sich.",
    .french = "Fais glisser les tuiles. Deux nombres égaux fusionnent et doublent.",
    .italian = "Fai scorrere le tessere. Due numeri uguali ne formano uno doppio.",
    .spanish = "Desliza las fichas. Dos números iguales se convierten en su doble.",
    .portuguese = "Desliza as peças. Dois números iguais tornam-se um, com o dobro do valor."};

// ---- The tutorial ----

constexpr StringaTradotta SLIDE_TILES{.english = "Swipe, and all tiles slide to that side.",
                                      .german = "Wische, und alle Kacheln rutschen in diese Richtung.",
                                      .french = "Glisse le doigt : toutes les tuiles vont de ce côté.",
                                      .italian = "Scorri col dito: tutte le tessere vanno da quella parte.",
                                      .spanish = "Desliza el dedo y todas las fichas irán hacia ese lado.",
                                      .portuguese = "Desliza o dedo e todas as peças vão para esse lado."};
// Shown with pairs of 2 and 8 that slide together. "Twice as large" is exact: `DoMove` puts down
// `2 * value`, so a merge keeps the sum of the two tiles.
constexpr StringaTradotta JOIN{.english = "Equal numbers that meet become one, twice as large.",
                               .german = "Treffen sich zwei gleiche Zahlen, wird daraus das Doppelte.",
                               .french = "Deux nombres égaux qui se touchent fusionnent et doublent.",
                               .italian = "Due numeri uguali che si toccano ne formano uno doppio.",
                               .spanish = "Dos números iguales que chocan se convierten en su doble.",
                               .portuguese = "Dois números iguais que se tocam tornam-se um, com o dobro do valor."};
// "Go on" is meant literally: a game ends only when no move is possible, and a 2048 merges like
// any other tile. The page shows two tiles of 1024 becoming one, so the number here and the tiles
// there belong together.
constexpr StringaTradotta REACH{
    .english = "Each move brings a new tile. Keep some room, reach 2048, and go on!",
    .german = "Jeder Zug bringt eine Kachel. Halte Platz frei, schaffe 2048 und spiel weiter!",
    .french = "Chaque coup ajoute une tuile. Garde de la place, atteins 2048 et continue !",
    .italian = "Ogni mossa aggiunge una tessera. Fai spazio, arriva a 2048 e vai avanti!",
    .spanish = "Cada jugada trae una ficha. ¡Deja sitio, llega a 2048 y sigue!",
    .portuguese = "Cada jogada traz uma peça. Deixa espaço, chega a 2048 e continua!"};

// ---- Hints ----

constexpr StringaTradotta HOW_TO_SWIPE{
    .english = "Swipe your finger to move all tiles in the desired direction\n(up, down, left or right).",
    .german = "Wische, um alle Kacheln in eine Richtung zu schieben\n(hoch, runter, links oder rechts).",
    .french = "Fais glisser ton doigt pour déplacer toutes les tuiles\n(haut, bas, gauche ou droite).",
    .italian = "Scorri col dito per spostare tutte le tessere\n(su, giù, a sinistra o a destra).",
    .spanish = "Desliza el dedo para mover todas las fichas\n(arriba, abajo, izquierda o derecha).",
    .portuguese = "Desliza o dedo para mover todas as peças\n(cima, baixo, esquerda ou direita)."};
// The four directions named here are those in `allDirections`. The line break separates what to do
// from what has no effect, and each language keeps it.
constexpr StringaTradotta NOT_DIAGONALLY{
    .english = "Swipe your finger left, right, up, or down.\nDiagonal swipes don't do anything in this game.",
    .german = "Wische waagrecht oder senkrecht.\nSchräg geht es in diesem Spiel nicht.",
    .french = "Glisse à gauche, à droite, en haut ou en bas.\nLes diagonales ne font rien dans ce jeu.",
    .italian = "Scorri a sinistra, a destra, in su o in giù.\nIn questo gioco le diagonali non valgono.",
    .spanish = "Desliza a la izquierda, a la derecha, arriba o abajo.\nEn este juego las diagonales no hacen nada.",
    .portuguese = "Desliza para os lados, para cima ou para baixo.\nNeste jogo as diagonais não fazem nada."};
// There are two reasons why an undo can be impossible, and `CanUndo` is false for both. This text
// is for a game without any move so far.
constexpr StringaTradotta NO_MOVE_YET{.english = "No undo is possible right now, as you haven't made any moves yet!",
                                      .german = "Du hast noch keinen Zug gemacht, den du zurücknehmen könntest!",
                                      .french = "Rien à annuler : tu n'as pas encore joué !",
                                      .italian = "Niente da annullare: non hai ancora fatto una mossa!",
                                      .spanish = "No hay nada que deshacer: ¡aún no has movido!",
                                      .portuguese = "Nada para desfazer: ainda não jogaste!"};
// This one is for the other reason: only one move is remembered, and it has already been taken
// back. Another move makes an undo possible again, so the text speaks only of the present moment.
constexpr StringaTradotta JUST_UNDONE{
    .english = "No undo is possible right now, as you just undid the last move already.",
    .german = "Du hast den letzten Zug gerade schon zurückgenommen.",
    .french = "Tu viens déjà d'annuler le dernier coup.",
    .italian = "Hai appena annullato l'ultima mossa.",
    .spanish = "Acabas de deshacer la última jugada.",
    .portuguese = "Acabaste de desfazer a última jogada."};

}  // namespace Z048Texts
