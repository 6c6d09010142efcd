/*
 * Holds the wording of checkers in six languages, as compile-time constants. The title and
 * description go into the game's GameInfo, the tutorial texts each head one page of the lesson,
 * and the hints are shown by the controller's toasts when a player overlooks a capture. The scene
 * tests search for parts of the English wording, so a change there may need a change in the tests.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace CheckersTexts {

constexpr StringaTradotta TITLE{.english = "Checkers",
                                .german = "Dame",
                                .french = "Dames",
                                .italian = "Dama",
                                .spanish = "Damas",
                                .portuguese = "Damas"};
// Speaks of blue pieces as the ones to beat because the computer plays Blue and the person plays
// Red.
constexpr StringaTradotta DESCRIPTION{
    .english = "Take or block all blue pieces to win. You take them by jumping.",
    .german = "Schlage oder blockiere alle blauen Steine. Geschlagen wird durch Überspringen.",
    .french = "Prends ou bloque tous les pions bleus pour gagner. On prend en sautant.",
    .italian = "Cattura o blocca tutte le pedine blu per vincere. Si cattura saltando.",
    .spanish = "Come o bloquea todas las fichas azules para ganar. Se come saltando.",
    .portuguese = "Salta por cima das peças azuis para as comer. Come ou bloqueia todas!"};

// ---- The tutorial ----

constexpr StringaTradotta STEP{.english = "Move your pieces forward, one dark square at a time.",
                               .german = "Ziehe deine Steine vorwärts, immer ein dunkles Feld weit.",
                               .french = "Avance tes pions d'une case foncée à la fois.",
                               .italian = "Muovi le pedine in avanti, una casella scura alla volta.",
                               .spanish = "Avanza tus fichas casilla a casilla, siempre por las oscuras.",
                               .portuguese = "Avança as tuas peças, uma casa escura de cada vez."};
// Heads the page on which a red man jumps from {0, 0} over {1, 1} to {2, 2}. The rule that a
// capture is compulsory is stated here only in words, while in the game it is backed by rings and
// a hint.
constexpr StringaTradotta JUMP{.english = "Jump over a piece to capture it. If you can capture, you must!",
                               .german = "Springe über einen Stein, um ihn zu schlagen. Wer schlagen kann, muss!",
                               .french = "Saute un pion pour le prendre. La prise est obligatoire !",
                               .italian = "Salta una pedina per catturarla. La presa è obbligatoria!",
                               .spanish = "Salta una ficha para comerla. Si puedes comer, ¡debes hacerlo!",
                               .portuguese = "Salta sobre uma peça para a comer. Se podes, tens de o fazer!"};
// Heads the page on which a man reaches the far row and is replaced by a king. The words "now it
// may go back" matter, as men only step forward.
constexpr StringaTradotta CROWN{.english = "On the far row a piece is crowned: now it may go back, too.",
                                .german = "In der letzten Reihe wird ein Stein zur Dame: Sie darf auch rückwärts.",
                                .french = "Sur la dernière rangée, un pion devient dame et peut aussi reculer.",
                                .italian = "Sull'ultima riga la pedina diventa dama e può andare anche all'indietro.",
                                .spanish = "En la última fila la ficha se corona y también puede ir hacia atrás.",
                                .portuguese = "Na última linha a peça passa a dama e também pode andar para trás."};

// ---- Hints ----

constexpr StringaTradotta MUST_TAKE{.english = "You can capture a piece, so you have to make a capture!",
                                    .german = "Du kannst einen Stein schlagen, also musst du schlagen!",
                                    .french = "Tu peux prendre un pion : la prise est obligatoire !",
                                    .italian = "Puoi catturare una pedina: la presa è obbligatoria!",
                                    .spanish = "¡Puedes comer una ficha, así que tienes que comer!",
                                    .portuguese = "Podes comer uma peça, por isso tens de o fazer!"};
// Used instead of MUST_TAKE when exactly one piece may move, and passed to the same toast as an
// override. With two or more such pieces the general wording stays. A scene test expects "so you
// have to capture it!".
constexpr StringaTradotta MUST_TAKE_IT{.english = "You can capture a piece, so you have to capture it!",
                                       .german = "Du kannst einen Stein schlagen, also musst du ihn schlagen!",
                                       .french = "Tu peux prendre un pion, alors tu dois le prendre !",
                                       .italian = "Puoi catturare una pedina, quindi devi catturarla!",
                                       .spanish = "¡Puedes comer una ficha, así que tienes que comerla!",
                                       .portuguese = "Podes comer uma peça, por isso tens de a comer!"};
// Shown in the middle of a chain, either when the player taps a square that isn't a target or
// after a few seconds without a move. A scene test expects "It's still your move" in the English
// text.
constexpr StringaTradotta KEEP_TAKING{.english = "It's still your move, as you can continue to capture another piece!",
                                      .german = "Du bist noch dran, denn du kannst noch einen Stein schlagen!",
                                      .french = "C'est encore à toi : tu peux prendre un autre pion !",
                                      .italian = "Tocca ancora a te: puoi catturare un'altra pedina!",
                                      .spanish = "Sigue siendo tu turno: ¡puedes comer otra ficha!",
                                      .portuguese = "Ainda é a tua vez: podes comer mais uma peça!"};

}  // namespace CheckersTexts
