/*
 * Holds the menu's texts as compile-time constants, one entry per text with all six languages side
 * by side. Code that builds a scene asks an entry for its string with GetStringaTradotta and hands
 * the result to a label or button, as the settings popup does. The languages stand in the same
 * order everywhere because designated initialisers must follow the order in which the fields are
 * declared. Tests search for some of the English texts, such as "mail program", so a new wording
 * can break them.
 */
#pragma once

#include <array>

#include "BrenvikFramework/StringaTradotta.h"

namespace MenuTexts {

// ---- The popup of a game ----

constexpr StringaTradotta PLAY{.english = "Play",
                               .german = "Spielen",
                               .french = "Jouer",
                               .italian = "Gioca",
                               .spanish = "Jugar",
                               .portuguese = "Jogar"};

// ---- Settings ----

constexpr StringaTradotta SETTINGS_TITLE{.english = "Settings",
                                         .german = "Einstellungen",
                                         .french = "Réglages",
                                         .italian = "Impostazioni",
                                         .spanish = "Ajustes",
                                         .portuguese = "Definições"};
// Like the other names of settings, this has to fit on one line beside its icon: the label is 558
// - 72 - 112 = 374 wide, does not wrap and shrinks to no less than 0.8 of its size.
constexpr StringaTradotta VOLUME_NAME{.english = "Volume",
                                      .german = "Lautstärke",
                                      .french = "Volume",
                                      .italian = "Volume",
                                      .spanish = "Volumen",
                                      .portuguese = "Volume"};
// Names the slider for the resolution that is drawn, relative to that of the screen. The frame
// rate is a separate setting, so the text should not promise smoother movement.
constexpr StringaTradotta QUALITY_NAME{.english = "Picture quality",
                                       .german = "Bildqualität",
                                       .french = "Qualité d'image",
                                       .italian = "Qualità dell'immagine",
                                       .spanish = "Calidad de imagen",
                                       .portuguese = "Qualidade da imagem"};
// Outside English, the name already contains the unit, frames per second. The slider moves in
// steps from 0 to 1, which the settings manager turns into such a rate.
constexpr StringaTradotta FRAME_RATE_NAME{.english = "Frame rate",
                                          .german = "Bilder pro Sekunde",
                                          .french = "Images par seconde",
                                          .italian = "Fotogrammi al secondo",
                                          .spanish = "Fotogramas por segundo",
                                          .portuguese = "Imagens por segundo"};
// Stands beside a toggle and has no value text, so the word alone must make sense as something
// that is on or off.
constexpr StringaTradotta VIBRATION_NAME{.english = "Vibration",
                                         .german = "Vibration",
                                         .french = "Vibrations",
                                         .italian = "Vibrazione",
                                         .spanish = "Vibración",
                                         .portuguese = "Vibração"};
// With up to 23 characters, these are the longest names of settings, so they are the first to
// shrink if the style or the width of the rows changes. French uses the short "Pubs" for this
// reason of space as well: the full word would add seven letters.
constexpr StringaTradotta TARGETED_ADS{.english = "Personalised ads",
                                       .german = "Personalisierte Werbung",
                                       .french = "Pubs personnalisées",
                                       .italian = "Annunci personalizzati",
                                       .spanish = "Anuncios personalizados",
                                       .portuguese = "Anúncios personalizados"};
// Takes the same place in the popup as TARGETED_ADS, but its row has buttons instead of a toggle.
// German and French name only the subject, privacy, because the button beside it says what can be
// done.
constexpr StringaTradotta PRIVACY_OPTIONS{.english = "Privacy options",
                                          .german = "Privatsphäre",
                                          .french = "Confidentialité",
                                          .italian = "Opzioni per la privacy",
                                          .spanish = "Opciones de privacidad",
                                          .portuguese = "Opções de privacidade"};
// Label of a button 150 wide, on one line, so it has to stay a single short word. As in PLAY,
// Italian uses the imperative and the other translations the infinitive; new button texts should
// keep to that.
constexpr StringaTradotta OPEN{.english = "Open",
                               .german = "Öffnen",
                               .french = "Ouvrir",
                               .italian = "Apri",
                               .spanish = "Abrir",
                               .portuguese = "Abrir"};
// Ordered from lowest to highest, so index 0 is the lowest quality and 2 the highest. The French,
// Italian, Spanish and Portuguese words are feminine to agree with their word for quality in
// QUALITY_NAME, so they cannot be reused for a masculine noun such as the volume. The second pair
// of braces is for the array inside std::array; without it, the first entry would be taken for
// that whole array.
inline constexpr std::array<StringaTradotta, 3> QUALITIES{{{.english = "Low",
                                                            .german = "Niedrig",
                                                            .french = "Basse",
                                                            .italian = "Bassa",
                                                            .spanish = "Baja",
                                                            .portuguese = "Baixa"},
                                                           {.english = "Medium",
                                                            .german = "Mittel",
                                                            .french = "Moyenne",
                                                            .italian = "Media",
                                                            .spanish = "Media",
                                                            .portuguese = "Média"},
                                                           {.english = "High",
                                                            .german = "Hoch",
                                                            .french = "Haute",
                                                            .italian = "Alta",
                                                            .spanish = "Alta",
                                                            .portuguese = "Alta"}}};

// ---- Headings of the menu ----

constexpr StringaTradotta CARDS{.english = "Cards",
                                .german = "Karten",
                                .french = "Cartes",
                                .italian = "Carte",
                                .spanish = "Cartas",
                                .portuguese = "Cartas"};
// The translations say "board games" in full, since their word for a board alone would not suggest
// games.
constexpr StringaTradotta BOARD{.english = "Board",
                                .german = "Brettspiele",
                                .french = "Jeux de plateau",
                                .italian = "Giochi da tavolo",
                                .spanish = "Juegos de mesa",
                                .portuguese = "Jogos de tabuleiro"};
// German "Rätsel", French "Casse-tête" and Portuguese "Quebra-cabeças" have the same form in
// singular and plural, so they are plurals here like the rest. Spanish "Puzles" is rightly written
// with one z.
constexpr StringaTradotta PUZZLES{.english = "Puzzles",
                                  .german = "Rätsel",
                                  .french = "Casse-tête",
                                  .italian = "Rompicapi",
                                  .spanish = "Puzles",
                                  .portuguese = "Quebra-cabeças"};
// A plain plural noun in each language, like CARDS and unlike BOARD.
constexpr StringaTradotta WORDS{.english = "Words",
                                .german = "Wörter",
                                .french = "Mots",
                                .italian = "Parole",
                                .spanish = "Palabras",
                                .portuguese = "Palavras"};
// The same word in all six languages, but still written out for each, so that a lookup finds a
// text whatever the language is.
constexpr StringaTradotta ARCADE{.english = "Arcade",
                                 .german = "Arcade",
                                 .french = "Arcade",
                                 .italian = "Arcade",
                                 .spanish = "Arcade",
                                 .portuguese = "Arcade"};

// ---- Sharing, which writes an email to a friend ----

constexpr StringaTradotta NO_MAIL_PROGRAM{.english = "To share Vellumo, you need a mail program.",
                                          .german = "Zum Teilen brauchst du ein E-Mail-Programm.",
                                          .french = "Pour partager Vellumo, il faut une appli mail.",
                                          .italian = "Per condividere Vellumo serve un programma di posta.",
                                          .spanish = "Para compartir Vellumo hace falta un programa de correo.",
                                          .portuguese = "Para partilhar o Vellumo é preciso um programa de e-mail."};

}  // namespace MenuTexts
