/*
 * Holds the shell's texts for solved levels, difficulties, hints and questions as constants, each
 * in the same six languages. Code picks the wording with GetStringaTradotta(), as LevelSeries does
 * with SOLVED for its card. The languages are named in each initializer and must stay in the order
 * in which StringaTradotta declares them, or it won't compile. As constexpr objects in a
 * namespace, the texts can be included by several source files without clashing.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace MatchTexts {

// ---- A level is solved ----

constexpr StringaTradotta SOLVED{.english = "Solved!",
                                 .german = "Gelöst!",
                                 .french = "Résolu !",
                                 .italian = "Risolto!",
                                 .spanish = "¡Resuelto!",
                                 .portuguese = "Resolvido!"};

// ---- Difficulties ----

constexpr StringaTradotta EASY{.english = "Easy",
                               .german = "Leicht",
                               .french = "Facile",
                               .italian = "Facile",
                               .spanish = "Fácil",
                               .portuguese = "Fácil"};
// Italian and Spanish share this word, and Portuguese differs from them only by its accent, which
// is easily lost when copying.
constexpr StringaTradotta MEDIUM{.english = "Medium",
                                 .german = "Mittel",
                                 .french = "Moyen",
                                 .italian = "Medio",
                                 .spanish = "Medio",
                                 .portuguese = "Médio"};
// As with EASY, French and Italian are spelled alike, and so are Spanish and Portuguese. The text
// alone therefore doesn't tell which language is shown.
constexpr StringaTradotta HARD{.english = "Hard",
                               .german = "Schwer",
                               .french = "Difficile",
                               .italian = "Difficile",
                               .spanish = "Difícil",
                               .portuguese = "Difícil"};

// ---- Hints ----

constexpr StringaTradotta NO_UNDO{.english = "No undo is possible right now!",
                                  .german = "Gerade lässt sich nichts zurücknehmen!",
                                  .french = "Il n'y a rien à annuler pour l'instant !",
                                  .italian = "Ora non c'è niente da annullare!",
                                  .spanish = "¡Ahora no hay nada que deshacer!",
                                  .portuguese = "Agora não há nada para desfazer!"};

// ---- Questions to the player that don't mention a puzzle ----

constexpr StringaTradotta CONTINUE_GAME{.english = "Continue your game?",
                                        .german = "Weiterspielen?",
                                        .french = "Reprendre la partie ?",
                                        .italian = "Continuare la partita?",
                                        .spanish = "¿Seguir con la partida?",
                                        .portuguese = "Continuar o jogo?"};
// A yes to this means the opposite of a yes to CONTINUE_GAME, so exchanging the two texts also
// means exchanging what the answers do.
constexpr StringaTradotta START_NEW_GAME{.english = "Start a new game?",
                                         .german = "Ein neues Spiel beginnen?",
                                         .french = "Commencer une nouvelle partie ?",
                                         .italian = "Iniziare una nuova partita?",
                                         .spanish = "¿Empezar otra partida?",
                                         .portuguese = "Começar um novo jogo?"};
// A warning and not a question, and much longer than the other texts, so it needs room for several
// lines. It addresses the player informally, as with "du" and "tu", and contains no number, so it
// fits a streak of any length.
constexpr StringaTradotta STREAK_ENDS_UNLESS_FINISHED{
    .english = "If you don't finish this game, your streak will be reset!",
    .german = "Wenn du dieses Spiel nicht zu Ende spielst, endet deine Serie!",
    .french = "Si tu ne finis pas cette partie, ta série sera remise à zéro !",
    .italian = "Se non finisci questa partita, la tua serie verrà azzerata!",
    .spanish = "Si no terminas esta partida, perderás tu racha.",
    .portuguese = "Se não acabares este jogo, perdes a tua série!"};

}  // namespace MatchTexts
