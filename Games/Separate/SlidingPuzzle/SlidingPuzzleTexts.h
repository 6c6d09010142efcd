/*
 * Holds the puzzle's wording for players: title, description, the label for moves and two tutorial
 * sentences. Each constant carries one message in six languages as fields of a single aggregate,
 * so code that uses it passes the whole constant on and picks no language itself. The tutorial
 * shows SLIDE_ONE on its first page and SLIDE_ROW on its second, each with a scripted board that
 * acts out the sentence.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace SlidingPuzzleTexts {

// Designated initialisers must follow the order in which the type declares its fields, so the
// languages keep this order in each constant.
constexpr StringaTradotta TITLE{.english = "Sliding Puzzle",
                                .german = "Schiebepuzzle",
                                .french = "Taquin",
                                .italian = "Puzzle scorrevole",
                                .spanish = "Puzle deslizante",
                                .portuguese = "Puzzle deslizante"};
constexpr StringaTradotta DESCRIPTION{
    .english = "One gap, many pieces. Slide the picture back together.",
    .german = "Eine Lücke, viele Teile. Schiebe das Bild wieder zusammen.",
    .french = "Un trou, beaucoup de pièces. Recompose l'image en les faisant glisser.",
    .italian = "Uno spazio vuoto, tanti pezzi. Falli scorrere e ricomponi l'immagine.",
    .spanish = "Un hueco, muchas piezas. Deslízalas y recompón la imagen.",
    .portuguese = "Um espaço vazio, muitas peças. Desliza-as e recompõe a imagem."};
constexpr StringaTradotta MOVES{.english = "Moves",
                                .german = "Züge",
                                .french = "Coups",
                                .italian = "Mosse",
                                .spanish = "Jugadas",
                                .portuguese = "Jogadas"};

// ---- The tutorial ----

constexpr StringaTradotta SLIDE_ONE{
    .english = "Tap a piece beside the gap to slide it. Put the picture together!",
    .german = "Tippe ein Teil neben der Lücke an. Setze das Bild zusammen!",
    .french = "Touche une pièce à côté du trou : elle y glisse. Recompose l'image !",
    .italian = "Tocca un pezzo accanto al vuoto per spostarlo. Ricomponi l'immagine!",
    .spanish = "Toca una pieza junto al hueco para deslizarla. ¡Recompón la imagen!",
    .portuguese = "Toca numa peça junto ao espaço vazio para a deslizar. Recompõe a imagem!"};
// Its page must tap a piece that is not beside the gap: there the gap is at {0, 0} and the hand
// taps {2, 0}, which moves two pieces.
constexpr StringaTradotta SLIDE_ROW{.english = "Tap farther from the gap, and the whole row moves at once.",
                                    .german = "Tippe weiter weg von der Lücke, und die ganze Reihe rutscht mit.",
                                    .french = "Touche plus loin du trou : toute la rangée glisse d'un coup.",
                                    .italian = "Tocca più lontano dal vuoto: si sposta tutta la fila.",
                                    .spanish = "Toca más lejos del hueco y se moverá toda la fila.",
                                    .portuguese = "Toca mais longe do espaço vazio e a fila inteira desliza."};

}  // namespace SlidingPuzzleTexts
