/*
 * Holds the texts of the sudoku game as constants in six languages: the description, the tutorial
 * and the names of the tool buttons. The scene passes the button names to Named, which gets one
 * string out of each through GetStringaTradotta. As they are constexpr, several source files can
 * include this header without a separate definition. The languages in each entry must keep the
 * order in which StringaTradotta declares them, or it won't compile.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace SudokuTexts {

// The game doesn't test this rule directly, but compares each number with the stored solution.
constexpr StringaTradotta DESCRIPTION{
    .english = "Each number from 1 to 9 once in every row, column and box.",
    .german = "Jede Zahl von 1 bis 9 einmal in jeder Zeile, jeder Spalte und jedem Block.",
    .french = "Chaque chiffre de 1 à 9 une fois par ligne, par colonne et par bloc.",
    .italian = "Ogni numero da 1 a 9 una volta in ogni riga, colonna e riquadro.",
    .spanish = "Cada número del 1 al 9 una vez en cada fila, columna y bloque.",
    .portuguese = "Cada número de 1 a 9 uma vez em cada linha, coluna e bloco."};

// ---- The tutorial ----

constexpr StringaTradotta ONCE{.english = "Fill every row, column and box with the numbers from 1 to 9.",
                               .german = "Fülle alle Zeilen, Spalten und Blöcke mit den Zahlen von 1 bis 9.",
                               .french = "Remplis chaque ligne, colonne et bloc avec les chiffres de 1 à 9.",
                               .italian = "Riempi ogni riga, colonna e riquadro con i numeri da 1 a 9.",
                               .spanish = "Llena cada fila, columna y bloque con los números del 1 al 9.",
                               .portuguese = "Preenche cada linha, coluna e bloco com os números de 1 a 9."};
// The second sentence follows from SudokuGame::Select, which ends the notes mode when another cell
// is selected. If that changes, all six texts must change too.
constexpr StringaTradotta TAKE_NOTES{
    .english = "Notes keep track of what is possible. Switch them on again for each cell.",
    .german = "Mit Notizen merkst du dir, was möglich ist. Schalte sie für jedes Feld neu ein.",
    .french = "Le mode Notes retient les chiffres possibles. Réactive-le pour chaque case.",
    .italian = "Con le note segni i numeri possibili. Riattivale per ogni casella.",
    .spanish = "Apunta los posibles con las notas. Actívalas de nuevo en cada casilla.",
    .portuguese = "Com as notas apontas o que é possível. Volta a ativá-las em cada casa."};
// Has to agree with SudokuGame::LIVES. With 2, the first two mistakes leave 1 and 0 lives, and the
// third makes it -1; the scene shows three hearts for this.
constexpr StringaTradotta LIVES{.english = "A wrong number costs a heart. With the third one the game is over.",
                                .german = "Eine falsche Zahl kostet ein Herz. Beim dritten ist das Spiel vorbei.",
                                .french = "Un mauvais chiffre coûte un cœur. Au troisième, la partie est finie.",
                                .italian = "Un numero sbagliato costa un cuore. Al terzo la partita finisce.",
                                .spanish = "Un error cuesta un corazón. Al tercero se acaba la partida.",
                                .portuguese = "Um número errado custa um coração. Ao terceiro, o jogo acaba."};

// ---- The buttons ----

constexpr StringaTradotta UNDO{.english = "Undo",
                               .german = "Rückgängig",
                               .french = "Annuler",
                               .italian = "Annulla",
                               .spanish = "Deshacer",
                               .portuguese = "Desfazer"};
// Like the other button names, it has to fit on a label 170 units wide and 30 high.
constexpr StringaTradotta ERASE{.english = "Erase",
                                .german = "Löschen",
                                .french = "Effacer",
                                .italian = "Cancella",
                                .spanish = "Borrar",
                                .portuguese = "Apagar"};
// The tutorial text TAKE_NOTES uses this word in each language, so both should be changed
// together.
constexpr StringaTradotta NOTES{.english = "Notes",
                                .german = "Notizen",
                                .french = "Notes",
                                .italian = "Note",
                                .spanish = "Notas",
                                .portuguese = "Notas"};
constexpr StringaTradotta HINT{.english = "Hint",
                               .german = "Tipp",
                               .french = "Indice",
                               .italian = "Aiuto",
                               .spanish = "Pista",
                               .portuguese = "Dica"};

}  // namespace SudokuTexts
