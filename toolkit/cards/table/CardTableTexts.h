/*
 * Holds the captions of two tutorial pages, each as one compile-time constant with the same
 * sentence in six languages. CardTutorial.cpp hands them to AddTablePage, and the cards on each
 * page act out what its caption says.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace CardTableTexts {

// ---- The tutorial ----

constexpr StringaTradotta FOUNDATIONS{.english = "Build each suit up from ace to king. Just tap a card.",
                                      .german = "Bringe jede Farbe von Ass bis König nach oben. Tippe die Karte an.",
                                      .french = "Monte chaque couleur de l'as au roi. Il suffit de toucher une carte.",
                                      .italian = "Porta in alto ogni seme dall'asso al re. Basta toccare una carta.",
                                      .spanish = "Sube cada palo del as al rey. Basta con tocar una carta.",
                                      .portuguese = "Leva cada naipe para cima, do ás ao rei. Basta tocar numa carta."};
// The page with this text shows a run of 10, 9, 8 and 7 in alternating colours. The Portuguese
// sentence gives the direction as king to ace instead of saying "down", so a change of the rule
// has to be made there in other words.
constexpr StringaTradotta COLUMNS{.english = "In the columns, build down, alternating red and black.",
                                  .german = "In den Spalten geht es abwärts, abwechselnd rot und schwarz.",
                                  .french = "Dans les colonnes, on descend en alternant rouge et noir.",
                                  .italian = "Nelle colonne si scende, alternando rosso e nero.",
                                  .spanish = "En las columnas se baja, alternando rojo y negro.",
                                  .portuguese = "Nas colunas, do rei ao ás, alterna vermelho e preto."};

}  // namespace CardTableTexts
