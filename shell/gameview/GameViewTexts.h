/*
 * Holds the translated texts for the screens and messages around a game, as constants that are
 * fixed at compile time. Most are tables with one text per language, while a few take a table from
 * `MatchTexts` and replace its English text through `InEnglish`. `BESTS` is an array that
 * `GameScore` indexes by period and fills with a number. The texts address the player informally
 * in all languages, such as with "du" and "tu", and the Portuguese is European; new ones should
 * match.
 */
#pragma once

#include <array>

#include "shell/match/MatchTexts.h"

namespace GameViewTexts {

// ---- The end of a game ----

constexpr StringaTradotta WELL_DONE{.english = "Well done!",
                                    .german = "Gut gemacht!",
                                    .french = "Bien joué !",
                                    .italian = "Ben fatto!",
                                    .spanish = "¡Bien hecho!",
                                    .portuguese = "Muito bem!"};
// Neutral about the result, so it also fits a game that has a score but no winner.
constexpr StringaTradotta GAME_OVER{.english = "Game over",
                                    .german = "Spiel vorbei",
                                    .french = "Partie terminée",
                                    .italian = "Partita finita",
                                    .spanish = "Fin del juego",
                                    .portuguese = "Fim do jogo"};
// Ends with a question that `NEXT_ONE` answers, so the two should be changed together. Only the
// English text has a fixed line break; the others depend on the width of the label.
constexpr StringaTradotta SOLVED{.english = "You solved it.\nReady for the next one?",
                                 .german = "Gelöst! Bereit für das nächste?",
                                 .french = "Résolu ! On passe au suivant ?",
                                 .italian = "Risolto! Passiamo al prossimo?",
                                 .spanish = "¡Resuelto! ¿Pasamos al siguiente?",
                                 .portuguese = "Resolvido! Vamos ao próximo?"};
// Mentions neither points nor a word, so it fits a lost game of any kind.
constexpr StringaTradotta TRY_AGAIN{.english = "So close. Give it another try!",
                                    .german = "Knapp daneben. Versuch es noch einmal!",
                                    .french = "Tout près du but. Essaie encore !",
                                    .italian = "C'eri quasi. Riprova!",
                                    .spanish = "Casi lo logras. ¡Inténtalo otra vez!",
                                    .portuguese = "Foi por pouco. Tenta outra vez!"};
// Has neither a colon nor a placeholder, as the word isn't part of the text. The end screen has a
// separate row of letters for it.
constexpr StringaTradotta THE_WORD_WAS{.english = "The word was",
                                       .german = "Das Wort war",
                                       .french = "Le mot était",
                                       .italian = "La parola era",
                                       .spanish = "La palabra era",
                                       .portuguese = "A palavra era"};
// Unlike `NEXT_ONE`, this promises no new puzzle, so it also suits a game that was lost.
constexpr StringaTradotta PLAY_AGAIN{.english = "Play again",
                                     .german = "Noch einmal",
                                     .french = "Rejouer",
                                     .italian = "Gioca ancora",
                                     .spanish = "Otra vez",
                                     .portuguese = "Jogar de novo"};
// The button below the question whether to continue with the next one.
constexpr StringaTradotta NEXT_ONE{.english = "Next one",
                                   .german = "Weiter",
                                   .french = "Suivant",
                                   .italian = "Avanti",
                                   .spanish = "Siguiente",
                                   .portuguese = "Próximo"};
// French and Spanish just say "record", which keeps them about as short as the others.
constexpr StringaTradotta NEW_BEST{.english = "New best!",
                                   .german = "Neuer Rekord!",
                                   .french = "Record !",
                                   .italian = "Nuovo record!",
                                   .spanish = "¡Récord!",
                                   .portuguese = "Novo recorde!"};
// A title without a number. The text with the number is the first one in `BESTS` and starts with
// the same word in each language.
constexpr StringaTradotta TODAY{.english = "Today",
                                .german = "Heute",
                                .french = "Aujourd'hui",
                                .italian = "Oggi",
                                .spanish = "Hoy",
                                .portuguese = "Hoje"};
// Matches the second text in `BESTS`, again without the number.
constexpr StringaTradotta THIS_WEEK{.english = "This week",
                                    .german = "Diese Woche",
                                    .french = "Cette semaine",
                                    .italian = "Questa settimana",
                                    .spanish = "Esta semana",
                                    .portuguese = "Esta semana"};
// The translations say "record" rather than "all time", as in the third text of `BESTS`. Only the
// English differs there, with "Best {0}".
constexpr StringaTradotta ALL_TIME{.english = "All time",
                                   .german = "Rekord",
                                   .french = "Record",
                                   .italian = "Record",
                                   .spanish = "Récord",
                                   .portuguese = "Recorde"};
// Goes with `KEEP_SCORE`. The answers are worded to fit this question as well as
// `ONE_MORE_CHANCE`.
constexpr StringaTradotta KEEP_GOING{.english = "Keep going?",
                                     .german = "Weitermachen?",
                                     .french = "Continuer ?",
                                     .italian = "Vuoi continuare?",
                                     .spanish = "¿Seguir jugando?",
                                     .portuguese = "Continuar?"};
// Promises that the points are kept, so it only makes sense for a game with a score. `EXTRA_LIFE`
// is the counterpart for the others.
constexpr StringaTradotta KEEP_SCORE{.english = "Watch an ad and play on with your score.",
                                     .german = "Sieh dir eine Werbung an und spiele mit deinen Punkten weiter.",
                                     .french = "Regarde une pub et continue avec ton score.",
                                     .italian = "Guarda un annuncio e continua con il tuo punteggio.",
                                     .spanish = "Mira un anuncio y sigue con tu puntuación.",
                                     .portuguese = "Vê um anúncio e continua com a tua pontuação."};
// Goes with `EXTRA_LIFE` and doesn't speak of points, so it also fits a game without a score.
constexpr StringaTradotta ONE_MORE_CHANCE{.english = "One more chance?",
                                          .german = "Noch eine Chance?",
                                          .french = "Encore une chance ?",
                                          .italian = "Un'altra possibilità?",
                                          .spanish = "¿Otra oportunidad?",
                                          .portuguese = "Outra oportunidade?"};
// The English text breaks the line after "get", while the others have no fixed break and may be
// longer than one line.
constexpr StringaTradotta EXTRA_LIFE{.english = "Watch an ad to get\nan extra life.",
                                     .german = "Sieh dir eine Werbung an und erhalte ein Extraleben.",
                                     .french = "Regarde une pub pour gagner une vie.",
                                     .italian = "Guarda un annuncio per avere una vita in più.",
                                     .spanish = "Mira un anuncio y consigue una vida extra.",
                                     .portuguese = "Vê um anúncio e ganha uma vida extra."};
// Not translated literally everywhere: German says "yes, please" and Spanish "continue". Any
// replacement must still read as a yes to both `KEEP_GOING` and `ONE_MORE_CHANCE`.
constexpr StringaTradotta SAVE_ME{.english = "Save me",
                                  .german = "Ja, bitte",
                                  .french = "Sauve-moi",
                                  .italian = "Salvami",
                                  .spanish = "Seguir",
                                  .portuguese = "Salva-me"};
// The refusal that belongs to `SAVE_ME`. Portuguese says "not now", which answers both questions
// too.
constexpr StringaTradotta NO_THANKS{.english = "No, thanks",
                                    .german = "Nein, danke",
                                    .french = "Non, merci",
                                    .italian = "No, grazie",
                                    .spanish = "No, gracias",
                                    .portuguese = "Agora não"};

// ---- Messages over the game ----

constexpr StringaTradotta YOUR_TURN{.english = "Your turn",
                                    .german = "Du bist dran",
                                    .french = "À toi de jouer",
                                    .italian = "Tocca a te",
                                    .spanish = "Te toca",
                                    .portuguese = "É a tua vez"};
// Speaks to the player, so it is wrong for announcing that the computer has won; `YOU_LOSE` covers
// that.
constexpr StringaTradotta YOU_WIN{.english = "You win!",
                                  .german = "Gewonnen!",
                                  .french = "Gagné !",
                                  .italian = "Hai vinto!",
                                  .spanish = "¡Has ganado!",
                                  .portuguese = "Ganhaste!"};
// Has no exclamation mark in any language, unlike `YOU_WIN`, which keeps the tone of a loss calm.
constexpr StringaTradotta YOU_LOSE{.english = "You lose",
                                   .german = "Verloren",
                                   .french = "Perdu",
                                   .italian = "Hai perso",
                                   .spanish = "Has perdido",
                                   .portuguese = "Perdeste"};
// German puts a space before the ellipsis when it stands for missing words. It is a no-break
// space, so that the ellipsis can't move to a line of its own, and it is written as an escape
// because it would look like a normal space in the source.
constexpr StringaTradotta AD_BREAK{.english = "Short ad break…",
                                   .german = "Kurze Werbepause\u00A0…",
                                   .french = "Courte pause pub…",
                                   .italian = "Breve pausa pubblicitaria…",
                                   .spanish = "Breve pausa publicitaria…",
                                   .portuguese = "Breve pausa publicitária…"};

// ---- The score in the bar ----

constexpr StringaTradotta CURRENT_STREAK{.english = "Current Streak",
                                         .german = "Aktuelle Serie",
                                         .french = "Série en cours",
                                         .italian = "Serie attuale",
                                         .spanish = "Racha actual",
                                         .portuguese = "Série atual"};
// The order is that of `GameScore::Period`: today, this week, all time. `GameScore` uses the
// period as the index, so a new period needs a text at the same position. "{0}" takes the
// formatted score: 12480 for this week gives "This week 12,480". The elements name their type
// because the type and the size of the array are deduced from them.
inline constexpr std::array BESTS{StringaTradotta{.english = "Today {0}",
                                                  .german = "Heute {0}",
                                                  .french = "Aujourd'hui {0}",
                                                  .italian = "Oggi {0}",
                                                  .spanish = "Hoy {0}",
                                                  .portuguese = "Hoje {0}"},
                                  StringaTradotta{.english = "This week {0}",
                                                  .german = "Diese Woche {0}",
                                                  .french = "Cette semaine {0}",
                                                  .italian = "Questa settimana {0}",
                                                  .spanish = "Esta semana {0}",
                                                  .portuguese = "Esta semana {0}"},
                                  StringaTradotta{.english = "Best {0}",
                                                  .german = "Rekord {0}",
                                                  .french = "Record {0}",
                                                  .italian = "Record {0}",
                                                  .spanish = "Récord {0}",
                                                  .portuguese = "Recorde {0}"}};

// ---- Questions to the player, with texts that depend on the game ----

// Other languages have no word for "puzzle" that fits all of these games.
constexpr StringaTradotta InEnglish(const char* english, StringaTradotta text) {
  // `text` is a copy, so the table in `MatchTexts` stays as it is. The results are compile-time
  // constants, so `english` has to be one too, such as a string literal.
  text.english = english;
  return text;
}
// A later change to `MatchTexts::CONTINUE_GAME` also changes this question in the other languages,
// but not in English.
constexpr StringaTradotta CONTINUE_PUZZLE = InEnglish("Continue the previous puzzle?", MatchTexts::CONTINUE_GAME);
// The counterpart of `CONTINUE_PUZZLE`, for beginning afresh; its other languages follow
// `MatchTexts::START_NEW_GAME`.
constexpr StringaTradotta NEW_PUZZLE = InEnglish("Start a new puzzle?", MatchTexts::START_NEW_GAME);
// The constant has the same name as the one it is built from. The `MatchTexts::` in front is
// required, as the plain name would already mean the constant that is being defined here.
constexpr StringaTradotta STREAK_ENDS_UNLESS_FINISHED =
    InEnglish("If you don't finish this puzzle, your streak will be reset!", MatchTexts::STREAK_ENDS_UNLESS_FINISHED);
// Names neither a puzzle nor a game in any language, so it fits all games and doesn't need
// `InEnglish`.
constexpr StringaTradotta STREAK_ENDS_UNLESS_CONTINUED{
    .english = "If you don't continue, your streak will be reset!",
    .german = "Wenn du nicht weiterspielst, endet deine Serie!",
    .french = "Si tu ne continues pas, ta série sera remise à zéro !",
    .italian = "Se non continui, la tua serie verrà azzerata!",
    .spanish = "Si no continúas, perderás tu racha.",
    .portuguese = "Se não continuares, perdes a tua série!"};
// French, Italian and Spanish use the feminine form, which agrees with their word for a game
// ("partie", "partita", "partida"). Portuguese uses the masculine for "jogo". Next to another
// noun, these forms could be wrong.
constexpr StringaTradotta NEW{.english = "New",
                              .german = "Neu",
                              .french = "Nouvelle",
                              .italian = "Nuova",
                              .spanish = "Nueva",
                              .portuguese = "Novo"};
// One of the two tables here that set a Chinese text; the other is `CANCEL`. The field has to come
// last, as designated initialisers must follow the order in which the members are declared.
constexpr StringaTradotta RESTART{.english = "Restart",
                                  .german = "Neu starten",
                                  .french = "Rejouer",
                                  .italian = "Ricomincia",
                                  .spanish = "Reiniciar",
                                  .portuguese = "Recomeçar",
                                  .chinese = "重新开始"};
// Has a Chinese text like `RESTART`, so that the two can stand side by side in one question
// without mixing languages.
constexpr StringaTradotta CANCEL{.english = "Cancel",
                                 .german = "Abbrechen",
                                 .french = "Annuler",
                                 .italian = "Annulla",
                                 .spanish = "Cancelar",
                                 .portuguese = "Cancelar",
                                 .chinese = "取消"};
// Spanish and Portuguese say that the game won't be saved, which warns of the same outcome. The
// text is a statement, so the question has to come from a title such as `START_AGAIN`.
constexpr StringaTradotta GAME_WILL_BE_LOST{.english = "Your current game will be lost.",
                                            .german = "Dein aktuelles Spiel geht verloren.",
                                            .french = "La partie en cours sera perdue.",
                                            .italian = "La partita in corso andrà persa.",
                                            .spanish = "La partida actual no se guardará.",
                                            .portuguese = "O jogo atual não será guardado."};

// ---- A game that cannot begin ----

constexpr StringaTradotta CANT_OPEN{
    .english = "This game can't be opened. Installing the app again may help.",
    .german = "Dieses Spiel lässt sich nicht öffnen. Vielleicht hilft es, die App neu zu installieren.",
    .french = "Impossible d'ouvrir ce jeu. Réinstaller l'application peut aider.",
    .italian = "Impossibile aprire questo gioco. Prova a reinstallare l'app.",
    .spanish = "No se puede abrir este juego. Prueba a reinstalar la aplicación.",
    .portuguese = "Não é possível abrir este jogo. Reinstalar a aplicação pode ajudar."};

// ---- Questions to the player ----

constexpr StringaTradotta UNFINISHED_GAME{.english = "You have an unfinished game.",
                                          .german = "Du hast ein angefangenes Spiel.",
                                          .french = "Tu as une partie en cours.",
                                          .italian = "Hai una partita in sospeso.",
                                          .spanish = "Tienes una partida sin terminar.",
                                          .portuguese = "Tens um jogo por acabar."};
// French says "resume" here, unlike "Continuer ?" in `KEEP_GOING`, as this is about a game that
// was left earlier. German has the same word as for `NEXT_ONE`.
constexpr StringaTradotta CONTINUE{.english = "Continue",
                                   .german = "Weiter",
                                   .french = "Reprendre",
                                   .italian = "Continua",
                                   .spanish = "Seguir",
                                   .portuguese = "Continuar"};
// French, Italian and Spanish leave out the noun, which is clear from `UNFINISHED_GAME`, where it
// has the same gender. Shown without that sentence, they would just say "new".
constexpr StringaTradotta NEW_GAME{.english = "New game",
                                   .german = "Neues Spiel",
                                   .french = "Nouvelle",
                                   .italian = "Nuova",
                                   .spanish = "Nueva",
                                   .portuguese = "Novo jogo"};
// A title in the form of a question. `RESTART` is the matching label for a button, though French
// and Spanish use another verb there.
constexpr StringaTradotta START_AGAIN{.english = "Start again?",
                                      .german = "Neu starten?",
                                      .french = "Recommencer ?",
                                      .italian = "Ricominciare?",
                                      .spanish = "¿Empezar de nuevo?",
                                      .portuguese = "Recomeçar?"};
// The question to which `LEAVE` and `STAY` are the two answers.
constexpr StringaTradotta LEAVE_TITLE{.english = "Leave the game?",
                                      .german = "Spiel verlassen?",
                                      .french = "Quitter la partie ?",
                                      .italian = "Uscire dalla partita?",
                                      .spanish = "¿Salir de la partida?",
                                      .portuguese = "Sair do jogo?"};
// Takes up the verb of `LEAVE_TITLE` in each language, so that it is clear which button leaves.
// Change the two together.
constexpr StringaTradotta LEAVE{.english = "Leave",
                                .german = "Verlassen",
                                .french = "Quitter",
                                .italian = "Esci",
                                .spanish = "Salir",
                                .portuguese = "Sair"};
// Says what happens instead of "no" or "cancel", which could be misread next to a question about
// leaving.
constexpr StringaTradotta STAY{.english = "Stay",
                               .german = "Bleiben",
                               .french = "Rester",
                               .italian = "Resta",
                               .spanish = "Quedarse",
                               .portuguese = "Ficar"};

// ---- Countries, for the language of the words ----

constexpr StringaTradotta UNITED_KINGDOM{.english = "United Kingdom",
                                         .german = "Großbritannien",
                                         .french = "Royaume-Uni",
                                         .italian = "Regno Unito",
                                         .spanish = "Reino Unido",
                                         .portuguese = "Reino Unido"};
// The countries of this section correspond one to one to the six languages that the tables above
// spell out.
constexpr StringaTradotta GERMANY{.english = "Germany",
                                  .german = "Deutschland",
                                  .french = "Allemagne",
                                  .italian = "Germania",
                                  .spanish = "Alemania",
                                  .portuguese = "Alemanha"};
// English, French and German differ in little or nothing here, but each text is still given, so
// that no language is left without one.
constexpr StringaTradotta FRANCE{.english = "France",
                                 .german = "Frankreich",
                                 .french = "France",
                                 .italian = "Francia",
                                 .spanish = "Francia",
                                 .portuguese = "França"};
// Italian and Spanish share a spelling, while Portuguese needs the accent.
constexpr StringaTradotta ITALY{.english = "Italy",
                                .german = "Italien",
                                .french = "Italie",
                                .italian = "Italia",
                                .spanish = "Italia",
                                .portuguese = "Itália"};
// Belongs to Spanish as a whole in this list; there is no separate entry for a Latin American
// country.
constexpr StringaTradotta SPAIN{.english = "Spain",
                                .german = "Spanien",
                                .french = "Espagne",
                                .italian = "Spagna",
                                .spanish = "España",
                                .portuguese = "Espanha"};
// Italian is the only one of the six with a different name. The Portuguese entry fits the European
// Portuguese of the other texts.
constexpr StringaTradotta PORTUGAL{.english = "Portugal",
                                   .german = "Portugal",
                                   .french = "Portugal",
                                   .italian = "Portogallo",
                                   .spanish = "Portugal",
                                   .portuguese = "Portugal"};

}  // namespace GameViewTexts
