/*
 * Holds the wording of Dots & Boxes in six languages, as compile-time constants: a title, a
 * description and two tutorial texts. The texts state the rules in short form, so they must stay
 * in step with how DotsBoard closes boxes.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace DotsAndBoxesTexts {

constexpr StringaTradotta TITLE{.english = "Dots & Boxes",
                                .german = "Käsekästchen",
                                .french = "Petits carrés",
                                .italian = "Punti e quadrati",
                                .spanish = "Puntos y cajas",
                                .portuguese = "Pontos e quadrados"};
// Names both effects of closing a box, owning it and drawing again, because the second is what
// makes a turn longer than one line.
constexpr StringaTradotta DESCRIPTION{
    .english = "Draw a line each turn. Close a box to own it and draw again.",
    .german = "Jeder Zug eine Linie. Wer ein Kästchen schließt, bekommt es und bleibt dran.",
    .french = "Trace un trait à chaque tour. Qui ferme un carré le gagne et rejoue.",
    .italian = "Una linea per turno. Chi chiude un quadrato lo conquista e gioca ancora.",
    .spanish = "Traza una línea por turno. Quien cierra una caja se la queda y repite.",
    .portuguese = "Uma linha por jogada. Quem fecha um quadrado fica com ele e joga outra vez."};

// ---- The tutorial ----

constexpr StringaTradotta DRAW{.english = "Take turns: tap between two dots to draw a line.",
                               .german = "Ihr zieht abwechselnd Linien: Tippe zwischen zwei Punkte.",
                               .french = "Chacun son tour : touche entre deux points pour tracer un trait.",
                               .italian = "A turno si traccia una linea: tocca tra due punti.",
                               .spanish = "Por turnos: toca entre dos puntos para trazar una línea.",
                               .portuguese = "À vez: toca entre dois pontos para traçar uma linha."};
// Besides the extra turn, this promises the boxes that can be closed after the first one.
// DotsBoard::ChainAfter works out such a series: a line that gives one box its fourth side may
// leave a neighbour with three, whose last side then follows.
constexpr StringaTradotta CLOSE{
    .english = "The fourth side wins the box and all that can be closed after it. Then go again!",
    .german = "Die vierte Seite bringt dir das Kästchen und alle, die folgen. Du bleibst dran!",
    .french = "Ferme un carré : il est à toi, et toute la chaîne qui suit aussi. Puis rejoue !",
    .italian = "Il quarto lato conquista il quadrato e altri a catena. Poi giochi ancora!",
    .spanish = "El cuarto lado te da la caja y las que se cierren en cadena. ¡Y repites!",
    .portuguese = "O quarto lado ganha o quadrado e os que se fecham a seguir. E jogas outra vez!"};

}  // namespace DotsAndBoxesTexts
