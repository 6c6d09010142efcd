/*
 * Holds the name, the description, the tutorial text and the hints of the game in six languages.
 * They are compile-time constants with internal linkage, so several source files can include them
 * without clashes. The languages are named in each initializer and must keep the order in which
 * StringaTradotta declares them, or the code doesn't compile. The texts address the player
 * informally, as in the German "Tippe" or the Portuguese "podes", and new ones should match.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace SolitaireTexts {

constexpr StringaTradotta TITLE{.english = "Solitaire",
                                .german = "Solitär",
                                .french = "Solitaire",
                                .italian = "Solitario",
                                .spanish = "Solitario",
                                .portuguese = "Paciência"};
// The seven columns are written out as a word in each language, so a change of Table::COLUMN_COUNT
// must be repeated here. The German "Farbe" and the French "couleur" mean the suit, not red or
// black.
constexpr StringaTradotta DESCRIPTION{
    .english = "The classic with seven columns. Sort all cards by suit, from ace to king.",
    .german = "Der Klassiker mit sieben Spalten. Sortiere jede Farbe vom Ass bis zum König.",
    .french = "Le classique à sept colonnes. Trie toutes les cartes par couleur, de l'as au roi.",
    .italian = "Il classico a sette colonne. Ordina tutte le carte per seme, dall'asso al re.",
    .spanish = "El clásico de siete columnas. Ordena todas las cartas por palo, del as al rey.",
    .portuguese = "O clássico de sete colunas. Ordena todas as cartas por naipe, do ás ao rei."};

// ---- The tutorial ----

constexpr StringaTradotta STOCK{.english = "Tap the stock for new cards. You can only play the one on top.",
                                .german = "Tippe für neue Karten auf den Stapel. Nur die oberste ist spielbar.",
                                .french = "Touche le paquet pour piocher. Seule la carte du dessus se joue.",
                                .italian = "Tocca il mazzo per pescare. Si gioca solo la carta in cima.",
                                .spanish = "Toca el mazo para robar. Solo puedes jugar la carta de encima.",
                                .portuguese = "Toca no baralho para tirar cartas. Só podes jogar a de cima."};

// ---- Hints ----

constexpr StringaTradotta ONLY_ACES{.english = "Only Aces can be placed on an empty top square!",
                                    .german = "Auf ein leeres Feld oben darf nur ein Ass!",
                                    .french = "Seuls les as vont sur une case vide du haut !",
                                    .italian = "Su una casella vuota in alto va solo un asso!",
                                    .spanish = "¡En una casilla vacía de arriba solo va un as!",
                                    .portuguese = "Nas casas vazias de cima só entram ases!"};
// States the rule of Table::CanPlaceHere for an empty column, as the hint about aces does for an
// empty foundation, where the next number is one. If those rules change, the hints must follow.
constexpr StringaTradotta ONLY_KINGS{.english = "Only Kings can be placed in empty columns!",
                                     .german = "In eine leere Spalte darf nur ein König!",
                                     .french = "Seuls les rois vont dans une colonne vide !",
                                     .italian = "In una colonna vuota va solo un re!",
                                     .spanish = "¡En una columna vacía solo va un rey!",
                                     .portuguese = "Numa coluna vazia só entra um rei!"};

}  // namespace SolitaireTexts
