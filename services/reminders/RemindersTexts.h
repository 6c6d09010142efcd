/*
 * Holds the wording of the default reminders in six languages. DefaultReminders pairs each
 * constant with a name such as "Notification_24", and the number in that name alone decides when
 * the text is shown. The translation is picked when the schedules are built, so a change of
 * language reaches the pending reminders with the next rebuild. The translations address the
 * player informally, as du or tu, and new ones should match.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace RemindersTexts {
// Belongs to "Notification_24": due 86400 seconds after the last rebuild, so it is the first that
// an absent player gets.
constexpr StringaTradotta AFTER_A_DAY{.english = "A fresh set of puzzles is on the table. Fancy a quick game?",
                                      .german = "Neue Rätsel liegen auf dem Tisch. Lust auf eine schnelle Runde?",
                                      .french = "De nouveaux casse-tête t'attendent. Une petite partie ?",
                                      .italian = "Nuovi rompicapi ti aspettano sul tavolo. Una partita veloce?",
                                      .spanish = "Te esperan nuevos retos. ¿Una partida rápida?",
                                      .portuguese = "Há novos quebra-cabeças na mesa. Apetece-te um jogo rápido?"};
// Belongs to "Notification_48". The reminders don't replace each other when scheduled: this one is
// created together with the first and simply has twice its delay.
constexpr StringaTradotta AFTER_TWO_DAYS{.english = "The snake is hungry, and the fruit is ripe. Come and play!",
                                         .german = "Die Schlange hat Hunger, und das Obst ist reif. Komm und spiel!",
                                         .french = "Le serpent a faim et les fruits sont mûrs. Viens jouer !",
                                         .italian = "Il serpente ha fame e la frutta è matura. Vieni a giocare!",
                                         .spanish = "La serpiente tiene hambre y la fruta está madura. ¡Ven a jugar!",
                                         .portuguese = "A cobra tem fome e a fruta está madura. Vem jogar!"};
// Belongs to "Notification_72". The text promises that unfinished games are kept, so it is right
// only as long as the app does that.
constexpr StringaTradotta AFTER_THREE_DAYS{
    .english = "Five minutes to spare? Your games are right where you left them.",
    .german = "Fünf Minuten Zeit? Deine Spiele warten genau dort, wo du aufgehört hast.",
    .french = "Cinq minutes devant toi ? Tes parties sont là où tu les as laissées.",
    .italian = "Hai cinque minuti? Le tue partite sono dove le hai lasciate.",
    .spanish = "¿Tienes cinco minutos? Tus partidas siguen donde las dejaste.",
    .portuguese = "Tens cinco minutos? Os teus jogos estão onde os deixaste."};
// Belongs to "Notification_120", as 5 * 24 = 120. The closing words are also what one says to a
// chess player whose turn it is, and a translation should keep both meanings.
constexpr StringaTradotta AFTER_FIVE_DAYS{.english = "The chess pieces have lined up again. It is your move.",
                                          .german = "Die Schachfiguren sind wieder aufgestellt. Du bist am Zug.",
                                          .french = "Les pièces d'échecs sont de nouveau en place. À toi de jouer.",
                                          .italian = "I pezzi degli scacchi sono di nuovo schierati. Tocca a te.",
                                          .spanish = "Las piezas de ajedrez vuelven a estar colocadas. Te toca mover.",
                                          .portuguese = "As peças de xadrez estão de novo a postos. É a tua vez."};
// Belongs to "Notification_168", as 7 * 24 = 168. Unlike the others, this text names the time that
// has passed, so another delay would need new wording in all six languages.
constexpr StringaTradotta AFTER_A_WEEK{.english = "It has been a week. Which game have you not tried yet?",
                                       .german = "Schon eine Woche her. Welches Spiel kennst du noch nicht?",
                                       .french = "Déjà une semaine. Quel jeu n'as-tu pas encore essayé ?",
                                       .italian = "È passata una settimana. Quale gioco non hai ancora provato?",
                                       .spanish = "Ya ha pasado una semana. ¿Qué juego te falta por probar?",
                                       .portuguese = "Já passou uma semana. Que jogo ainda não experimentaste?"};
// Belongs to "Notification_336", as 14 * 24 = 336, which makes 1209600 seconds. It is the last of
// the default reminders, so no other follows until the app has run again and rebuilt them.
constexpr StringaTradotta AFTER_TWO_WEEKS{
    .english = "We have kept your place warm. How about an easy sudoku to begin with?",
    .german = "Dein Platz ist noch warm. Wie wäre es zum Einstieg mit einem leichten Sudoku?",
    .french = "Ta place t'attend toujours. Et si tu commençais par un sudoku facile ?",
    .italian = "Ti abbiamo tenuto il posto. Che ne dici di un sudoku facile per cominciare?",
    .spanish = "Tu sitio te sigue esperando. ¿Empezamos con un sudoku fácil?",
    .portuguese = "O teu lugar continua guardado. E se começasses por um sudoku fácil?"};

}  // namespace RemindersTexts
