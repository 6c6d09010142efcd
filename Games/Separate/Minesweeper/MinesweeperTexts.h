/*
 * Holds the words of the game as compile-time constants, each carrying the same text in six
 * languages. BuildTutorial puts DIG, FLAG and OPEN_ALL on its three pages, in that order.
 * CANT_DIG_FLAG is tied to tests as well: one compares the first line of the English text with the
 * toast, another measures the hint on the screen in all six languages. Rewording or lengthening it
 * can therefore fail a test.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace MinesweeperTexts {

// Designated initialisers have to follow the order in which StringaTradotta declares its members,
// so the languages stand in the same order in each text here.
constexpr StringaTradotta TITLE{.english = "Mines",
                                .german = "Minen",
                                .french = "Démineur",
                                .italian = "Campo minato",
                                .spanish = "Buscaminas",
                                .portuguese = "Campo minado"};
// The promise that no guessing is needed rests on Engine::GenerateSolvableBoard. The state tests
// check it by letting FindHint lead from the first dig to the win on a board of each difficulty.
constexpr StringaTradotta DESCRIPTION{
    .english = "The numbers tell how many mines are next to them. No guessing needed.",
    .german = "Die Zahlen sagen, wie viele Minen ringsum liegen. Raten ist nie nötig.",
    .french = "Les chiffres disent combien de mines les entourent. Jamais besoin de deviner.",
    .italian = "I numeri dicono quante mine ci sono intorno. Non serve mai indovinare.",
    .spanish = "Los números dicen cuántas minas hay alrededor. Nunca hace falta adivinar.",
    .portuguese = "Os números dizem quantas minas há à volta. Nunca é preciso adivinhar."};

// ---- The tutorial ----

constexpr StringaTradotta DIG{.english = "Tap to dig. A number tells how many mines touch its square.",
                              .german = "Tippe zum Graben. Die Zahl sagt, wie viele Minen ringsum liegen.",
                              .french = "Touche pour creuser. Le chiffre dit combien de mines touchent sa case.",
                              .italian = "Tocca per scavare. Il numero dice quante mine toccano la sua casella.",
                              .spanish = "Toca para cavar. El número dice cuántas minas hay alrededor.",
                              .portuguese = "Toca para cavar. O número diz quantas minas tocam na sua casa."};
// Names only the long press, because that is what the hand on this tutorial page shows. The flag
// button, the second way, is first mentioned in CANT_DIG_FLAG.
constexpr StringaTradotta FLAG{.english = "Found a mine? Hold your finger on it to plant a flag.",
                               .german = "Mine gefunden? Halte den Finger darauf und setze eine Flagge.",
                               .french = "Une mine ? Garde le doigt dessus pour planter un drapeau.",
                               .italian = "Trovata una mina? Tieni premuto per piantare una bandierina.",
                               .spanish = "¿Hay una mina? Mantén el dedo encima para poner una bandera.",
                               .portuguese = "Há uma mina? Mantém o dedo em cima para pôr uma bandeira."};
// The goal is put in terms of open squares since flags don't count for it: in the state tests
// IsWon holds on a board without a single flag.
constexpr StringaTradotta OPEN_ALL{.english = "Open every square without a mine. You never have to guess!",
                                   .german = "Öffne alle Felder ohne Mine. Raten musst du nie!",
                                   .french = "Ouvre toutes les cases sans mine. Jamais besoin de deviner !",
                                   .italian = "Apri tutte le caselle senza mine. Non serve mai indovinare!",
                                   .spanish = "Abre todas las casillas sin mina. ¡Nunca hay que adivinar!",
                                   .portuguese = "Abre todas as casas sem mina. Nunca precisas de adivinhar!"};

// ---- Hints ----

// Longer texts would not fit between the frame's buttons and the board.
constexpr StringaTradotta CANT_DIG_FLAG{
    .english =
        "You can't dig a flagged square!\nTo remove the flag, hold your finger on the square, or tap the flag button "
        "to switch to flagging.",
    .german = "Hier steht eine Flagge!\nEntferne sie mit langem Druck oder dem Flaggenknopf.",
    .french = "Impossible de creuser ici !\nEnlève le drapeau par un appui long ou avec son bouton.",
    .italian = "Non puoi scavare qui!\nTogli la bandierina tenendola premuta o con il suo pulsante.",
    .spanish = "¡No puedes cavar aquí!\nQuita la bandera manteniéndola pulsada o con su botón.",
    .portuguese = "Não podes cavar aqui!\nTira a bandeira com um toque longo ou com o seu botão."};
// Engine::GenerateSolvableBoard takes the first square as an argument, so a board made by it has
// no mines a hint could speak of until that square is chosen.
constexpr StringaTradotta NO_FIRST_HINT{
    .english = "You don't need a hint for the first move - just tap any square on the board to start!",
    .german = "Der erste Zug geht ohne Tipp: Grabe einfach irgendwo!",
    .french = "Pas besoin d'indice pour le premier coup : touche n'importe quelle case !",
    .italian = "Per la prima mossa non serve un aiuto: tocca una casella qualsiasi!",
    .spanish = "No necesitas una pista para empezar: ¡toca cualquier casilla!",
    .portuguese = "Não precisas de dica para a primeira jogada: toca numa casa qualquer!"};

}  // namespace MinesweeperTexts
