/*
 * Holds the popups' fixed texts as compile-time constants, worded in English, German, French,
 * Italian, Spanish and Portuguese. Single texts name their languages, while the rows of LINE_NAMES
 * rely on that same order, so two swapped strings would compile and show the wrong language. The
 * English entry of a row also identifies stored statistics: changing it would break the match,
 * whereas its translations can be reworded. The array takes its length from the rows, so a new one
 * needs no count. Accented letters stand directly in the source, so its encoding has to stay the
 * one the compiler reads.
 */
#pragma once

#include <array>

#include "BrenvikFramework/StringaTradotta.h"

namespace PopupTexts {

// ---- The tutorial ----

constexpr StringaTradotta HOW_TO_PLAY{.english = "How to play",
                                      .german = "So geht's",
                                      .french = "Comment jouer ?",
                                      .italian = "Come si gioca",
                                      .spanish = "Cómo se juega",
                                      .portuguese = "Como se joga"};

// ---- The app's own adverts ----

constexpr StringaTradotta ADVERT{.english = "Advert",
                                 .german = "Anzeige",
                                 .french = "Publicité",
                                 .italian = "Pubblicità",
                                 .spanish = "Anuncio",
                                 .portuguese = "Anúncio"};
// The translations leave out the "it", so they fit a noun of any gender.
constexpr StringaTradotta GET_IT{.english = "Get it",
                                 .german = "Laden",
                                 .french = "Obtenir",
                                 .italian = "Ottieni",
                                 .spanish = "Obtener",
                                 .portuguese = "Obter"};

// ---- The question for stars ----

constexpr StringaTradotta QUESTION{.english = "Do you like Vellumo?",
                                   .german = "Gefällt dir Vellumo?",
                                   .french = "Tu aimes Vellumo ?",
                                   .italian = "Ti piace Vellumo?",
                                   .spanish = "¿Te gusta Vellumo?",
                                   .portuguese = "Gostas do Vellumo?"};
// Speaks to the player in the familiar form, as QUESTION does: "Tippe", "Touche", "Tocca", "Toca".
// A text in the polite form would clash with these. The Portuguese follows European usage, as in
// "diz-nos".
constexpr StringaTradotta TAP_THE_STARS{.english = "Tap the stars to tell us.",
                                        .german = "Tippe auf die Sterne und sag es uns.",
                                        .french = "Touche les étoiles pour nous le dire.",
                                        .italian = "Tocca le stelle per dircelo.",
                                        .spanish = "Toca las estrellas para decírnoslo.",
                                        .portuguese = "Toca nas estrelas e diz-nos."};
constexpr StringaTradotta LATER{.english = "Later",
                                .german = "Später",
                                .french = "Plus tard",
                                .italian = "Più tardi",
                                .spanish = "Más tarde",
                                .portuguese = "Mais tarde"};

// ---- Statistics ----

constexpr StringaTradotta STATISTICS{.english = "Statistics",
                                     .german = "Statistik",
                                     .french = "Statistiques",
                                     .italian = "Statistiche",
                                     .spanish = "Estadísticas",
                                     .portuguese = "Estatísticas"};
// A constexpr variable needs a value at compile time, so InEveryLanguage has to remain callable in
// constant expressions.
constexpr StringaTradotta OK = InEveryLanguage("OK");

// The names of the lines in the statistics. Games store them under the English names.
inline constexpr std::array LINE_NAMES{
    StringaTradotta{"Current streak", "Aktuelle Serie", "Série en cours", "Serie attuale", "Racha actual",
                    "Série atual"},
    StringaTradotta{"Best streak", "Längste Serie", "Meilleure série", "Serie migliore", "Mejor racha", "Melhor série"},
    StringaTradotta{"Percentage success", "Erfolgsquote", "Taux de réussite", "Percentuale di successo",
                    "Porcentaje de éxito", "Taxa de sucesso"},
    StringaTradotta{"Puzzles solved", "Gelöste Rätsel", "Grilles résolues", "Sudoku risolti", "Sudokus resueltos",
                    "Sudokus resolvidos"},
    StringaTradotta{"Minefields cleared", "Geräumte Minenfelder", "Champs déminés", "Campi sminati",
                    "Campos despejados", "Campos desminados"},
    StringaTradotta{"Boards solved", "Gewonnene Spiele", "Parties gagnées", "Partite vinte", "Partidas ganadas",
                    "Jogos ganhos"},
    StringaTradotta{"Words solved", "Erratene Wörter", "Mots trouvés", "Parole indovinate", "Palabras acertadas",
                    "Palavras descobertas"},
    StringaTradotta{"Average guesses", "Versuche im Schnitt", "Essais en moyenne", "Tentativi in media",
                    "Media de intentos", "Média de tentativas"},
    StringaTradotta{"Best guesses", "Wenigste Versuche", "Minimum d'essais", "Minimo di tentativi",
                    "Mínimo de intentos", "Mínimo de tentativas"},
    StringaTradotta{"Average errors", "Fehler im Schnitt", "Erreurs en moyenne", "Errori in media", "Media de errores",
                    "Média de erros"},
    StringaTradotta{"Best errors", "Wenigste Fehler", "Minimum d'erreurs", "Minimo di errori", "Mínimo de errores",
                    "Mínimo de erros"}};

// ---- The app's pages ----

constexpr StringaTradotta TERMS{.english = "Terms of use",
                                .german = "Nutzungsbedingungen",
                                .french = "Conditions d'utilisation",
                                .italian = "Condizioni d'uso",
                                .spanish = "Condiciones de uso",
                                .portuguese = "Condições de utilização"};
// The Italian entry equals the English one on purpose, as Italian commonly uses the English term.
constexpr StringaTradotta PRIVACY_POLICY{.english = "Privacy policy",
                                         .german = "Datenschutzerklärung",
                                         .french = "Règles de confidentialité",
                                         .italian = "Privacy policy",
                                         .spanish = "Política de privacidad",
                                         .portuguese = "Política de privacidade"};

}  // namespace PopupTexts
