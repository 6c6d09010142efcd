/*
 * Holds the texts of the line puzzle in six languages, as constants that need no loading at run
 * time. Each text is one object with a field for each language, so a translation can't be
 * separated from its English original. The title and description come first, then the two steps of
 * the tutorial and the texts that help a player who is stuck. A change to the rules of Board may
 * make some of these sentences untrue in all six languages.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace FlowTexts {

// Designated initialisers must follow the order in which the struct declares its members, so the
// languages keep this order in every text.
constexpr StringaTradotta TITLE{.english = "Line Puzzle",
                                .german = "Linienrätsel",
                                .french = "Casse-tête de lignes",
                                .italian = "Puzzle di linee",
                                .spanish = "Puzle de líneas",
                                .portuguese = "Puzzle de linhas"};
// The sentences address the player informally, with "du" in German and "tu" in French, and a new
// text should do the same. The Portuguese is the European kind.
constexpr StringaTradotta DESCRIPTION{
    .english = "Join the two dots of each colour. Lines never cross.",
    .german = "Verbinde die zwei Punkte jeder Farbe. Linien kreuzen sich nie.",
    .french = "Relie les deux points de chaque couleur. Les lignes ne se croisent pas.",
    .italian = "Unisci i due punti di ogni colore. Le linee non si incrociano.",
    .spanish = "Une los dos puntos de cada color. Las líneas no se cruzan.",
    .portuguese = "Une os dois pontos de cada cor. As linhas não se cruzam."};

// ---- The tutorial ----

constexpr StringaTradotta JOIN{.english = "Draw a line between two dots of the same colour.",
                               .german = "Ziehe eine Linie zwischen zwei Punkten derselben Farbe.",
                               .french = "Trace une ligne entre deux points de la même couleur.",
                               .italian = "Traccia una linea tra due punti dello stesso colore.",
                               .spanish = "Traza una línea entre dos puntos del mismo color.",
                               .portuguese = "Traça uma linha entre dois pontos da mesma cor."};
// This describes what Board::AfterJoining does: the line that is crossed gives way, not the new
// one. The text asks for a way for each colour but not for a full board, because cells may stay
// empty in a solved puzzle.
constexpr StringaTradotta JOIN_ALL{
    .english = "A new line cuts those it crosses. Find a way for every colour!",
    .german = "Neue Linien schneiden andere durch. Finde für jede Farbe einen Weg!",
    .french = "Une ligne coupe celles qu'elle croise. Relie toutes les couleurs !",
    .italian = "Una linea taglia quelle che incrocia. Trova una via per ogni colore!",
    .spanish = "Una línea nueva corta las que cruza. ¡Busca un camino para cada color!",
    .portuguese = "Uma linha nova corta as que cruza. Encontra um caminho para cada cor!"};

// ---- Hints ----

constexpr StringaTradotta HOW_TO_DRAG{
    .english = "Drag your finger to create a line to connect two dots of the same colour!",
    .german = "Ziehe mit dem Finger eine Linie, um zwei Punkte derselben Farbe zu verbinden!",
    .french = "Trace une ligne du doigt pour relier deux points de la même couleur !",
    .italian = "Traccia una linea con il dito per unire due punti dello stesso colore!",
    .spanish = "¡Traza una línea con el dedo para unir dos puntos del mismo color!",
    .portuguese = "Traça uma linha com o dedo para unir dois pontos da mesma cor!"};
// The line break separates the question from the answer in each language. English and Spanish
// speak of a hint button, while the others name the light bulb, so a new picture on the button
// would make four of the translations wrong.
constexpr StringaTradotta NEED_HELP{.english = "Need Help?\nTap the hint button to be shown one correct line!",
                                    .german = "Brauchst du Hilfe?\nDie Glühbirne zeigt dir eine richtige Linie!",
                                    .french = "Besoin d'aide ?\nL'ampoule te montre une bonne ligne !",
                                    .italian = "Serve aiuto?\nLa lampadina ti mostra una linea giusta!",
                                    .spanish = "¿Necesitas ayuda?\n¡El botón de pista te muestra una línea correcta!",
                                    .portuguese = "Precisas de ajuda?\nA lâmpada mostra-te uma linha certa!"};
// Shorter than HOW_TO_DRAG, as it names the goal and leaves out the finger. As elsewhere here,
// French has a space before the exclamation mark and Spanish opens the sentence with one.
constexpr StringaTradotta SAME_COLOUR{.english = "Connect the two dots of the same colour!",
                                      .german = "Verbinde die zwei Punkte derselben Farbe!",
                                      .french = "Relie les deux points de la même couleur !",
                                      .italian = "Unisci i due punti dello stesso colore!",
                                      .spanish = "¡Une los dos puntos del mismo color!",
                                      .portuguese = "Une os dois pontos da mesma cor!"};

}  // namespace FlowTexts
