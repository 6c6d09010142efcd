/*
 * Holds the game's texts in six languages as compile-time constants, for the game's entry, the
 * tutorial, the notes over the board and the score panel. The single texts have internal linkage,
 * so each source file that includes them gets its own copy without a clash, while the table of
 * score titles is inline and exists once. That table is read by index together with the colours in
 * the scene, so the order of its rows matters.
 */
#pragma once

#include <array>

#include "BrenvikFramework/StringaTradotta.h"

namespace BlockPuzzleTexts {

// Designated initializers have to follow the order in which the members are declared, so a new
// text must name its languages in this order too.
constexpr StringaTradotta TITLE{.english = "Block Puzzle",
                                .german = "Blockpuzzle",
                                .french = "Puzzle de blocs",
                                .italian = "Puzzle di blocchi",
                                .spanish = "Puzle de bloques",
                                .portuguese = "Puzzle de blocos"};
// The player is addressed informally in the languages that make a difference, here and in the
// tutorial. The boxes of three by three are left for the tutorial to explain.
constexpr StringaTradotta DESCRIPTION{
    .english = "Fit the pieces onto the board. Full rows and columns clear the way.",
    .german = "Setze die Teile aufs Brett. Volle Reihen und Spalten schaffen Platz.",
    .french = "Place les pièces sur la grille. Lignes et colonnes pleines font de la place.",
    .italian = "Incastra i pezzi nella griglia. Righe e colonne piene liberano spazio.",
    .spanish = "Encaja las piezas y completa filas y columnas para hacer sitio.",
    .portuguese = "Encaixa as peças no tabuleiro. Linhas e colunas cheias abrem espaço."};

// ---- The tutorial ----

constexpr StringaTradotta FILL{.english = "Drag the pieces onto the board. Full rows and columns vanish.",
                               .german = "Ziehe die Teile aufs Brett. Volle Reihen und Spalten verschwinden.",
                               .french = "Glisse les pièces sur la grille. Lignes et colonnes pleines disparaissent.",
                               .italian = "Trascina i pezzi sulla griglia. Righe e colonne piene spariscono.",
                               .spanish = "Arrastra las piezas al tablero. Las filas y columnas llenas desaparecen.",
                               .portuguese = "Arrasta as peças para o tabuleiro. Linhas e colunas cheias desaparecem."};
// The brown squares are the blocked cells, which count as filled through SlotInf::CanCombo. Each
// translation quotes the name of the hard level, so a new name for that level has to be carried
// over here.
constexpr StringaTradotta BOXES{
    .english = "So do full boxes of three by three. On Hard, brown squares count as full.",
    .german = "Auch volle 3×3-Quadrate verschwinden. Auf Schwer zählen braune Felder mit.",
    .french = "Les carrés de 3 sur 3 aussi. En Difficile, les cases brunes sont pleines.",
    .italian = "Anche i riquadri 3x3. Al livello difficile il marrone vale come pieno.",
    .spanish = "También los cuadros de 3x3. En Difícil, las casillas marrones cuentan como llenas.",
    .portuguese = "Quadrados de três por três também. No Difícil contam as casas castanhas."};

// ---- On the board ----

constexpr StringaTradotta STREAK{.english = "Streak",
                                 .german = "Serie",
                                 .french = "Série",
                                 .italian = "Serie",
                                 .spanish = "Racha",
                                 .portuguese = "Série"};
// The exclamation mark is part of the translation because languages set it differently: French
// puts a space before it, and Spanish also opens with one.
constexpr StringaTradotta COMBO{.english = "Combo!",
                                .german = "Kombo!",
                                .french = "Combo !",
                                .italian = "Combo!",
                                .spanish = "¡Combo!",
                                .portuguese = "Combo!"};
// Repeats the first sentence of FILL in every language, so a change of wording belongs in both.
constexpr StringaTradotta NEED_TO_DRAG{.english = "Drag the pieces onto the board!",
                                       .german = "Ziehe die Teile aufs Brett!",
                                       .french = "Glisse les pièces sur la grille !",
                                       .italian = "Trascina i pezzi sulla griglia!",
                                       .spanish = "¡Arrastra las piezas al tablero!",
                                       .portuguese = "Arrasta as peças para o tabuleiro!"};
// True only when Board::CanPlaceAnywhere fails for each piece that is left in the tray.
constexpr StringaTradotta NO_SPACE{.english = "No piece fits",
                                   .german = "Kein Teil passt mehr",
                                   .french = "Aucune pièce ne rentre",
                                   .italian = "Nessun pezzo entra",
                                   .spanish = "No cabe ninguna pieza",
                                   .portuguese = "Nenhuma peça cabe"};

// ---- Above the score ----

inline constexpr std::array<StringaTradotta, 5> SCORE_TITLES{{
    {"Today", "Heute", "Aujourd'hui", "Oggi", "Hoy", "Hoje"},
    {"7 days", "7 Tage", "7 jours", "7 giorni", "7 días", "7 dias"},
    {"30 days", "30 Tage", "30 jours", "30 giorni", "30 días", "30 dias"},
    {"All time", "Rekord", "Record", "Record", "Récord", "Recorde"},
    {"New record", "Neuer Rekord", "Nouveau record", "Nuovo record", "Nuevo récord", "Novo recorde"},
}};
// These values go by position, in the same order as in TITLE. Two swapped languages would still
// compile and show the wrong text.
constexpr StringaTradotta DIFFICULTY{"Difficulty", "Schwierigkeit", "Difficulté",
                                     "Difficoltà", "Dificultad",    "Dificuldade"};

}  // namespace BlockPuzzleTexts
