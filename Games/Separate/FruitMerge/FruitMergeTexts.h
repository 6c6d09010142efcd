/*
 * Holds the texts of the fruit game in several languages as compile-time constants, which can be
 * included in many source files because each gets its own copy, and whose languages must be listed
 * in the order in which StringaTradotta declares them.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace FruitMergeTexts {

constexpr StringaTradotta TITLE{.english = "Fruit Merge",
                                .german = "Früchte-Fusion",
                                .french = "Fusion de fruits",
                                .italian = "Unisci la frutta",
                                .spanish = "Fusión de frutas",
                                .portuguese = "Fusão de frutas"};
// All translations address the player informally, as with "Lass", "Lâche" and "Deja", and so do
// the other texts that speak to the player. A new one should keep to that tone.
constexpr StringaTradotta DESCRIPTION{
    .english = "Drop fruit on matching fruit, and both become a bigger one.",
    .german = "Lass Früchte auf gleiche fallen, und beide werden zu einer größeren.",
    .french = "Lâche un fruit sur son jumeau : ils en forment un plus gros.",
    .italian = "Fai cadere un frutto su uno uguale: insieme ne formano uno più grande.",
    .spanish = "Deja caer una fruta sobre otra igual y las dos formarán una más grande.",
    .portuguese = "Deixa cair uma fruta sobre outra igual, e as duas formam uma maior."};

// ---- The tutorial ----

constexpr StringaTradotta AIM{.english = "Slide your finger to aim, and let go to drop the fruit.",
                              .german = "Ziele mit dem Finger und lass los, dann fällt die Frucht.",
                              .french = "Vise en glissant le doigt, puis lève-le : le fruit tombe.",
                              .italian = "Muovi il dito per mirare e sollevalo per far cadere il frutto.",
                              .spanish = "Desliza el dedo para apuntar y levántalo para dejar caer la fruta.",
                              .portuguese = "Desliza o dedo para apontar e levanta-o para largar a fruta."};
// FruitBox::Merge carries out this rule: two fruits with index 3 are replaced by one with index 4.
// The largest kind is the exception that the text leaves out, as two of them disappear without a
// successor.
constexpr StringaTradotta MERGE{.english = "Two matching fruits that touch become a bigger one.",
                                .german = "Zwei gleiche Früchte, die sich berühren, werden zu einer größeren.",
                                .french = "Deux fruits identiques qui se touchent en forment un plus gros.",
                                .italian = "Due frutti uguali che si toccano ne formano uno più grande.",
                                .spanish = "Dos frutas iguales que se tocan forman una más grande.",
                                .portuguese = "Duas frutas iguais que se tocam formam uma maior."};
// FruitBox judges each fruit by its top edge rather than the pile as a whole, and allows some time
// above the line. A fruit at rest gets at least 1600 ms, and one with a speed of 5 at least 1950
// ms, so touching the line briefly doesn't end the game. In the translations, French needs a space
// before the exclamation mark, and Spanish an inverted one at the start.
constexpr StringaTradotta KEEP_BELOW{.english = "Don't let the pile rise above the red line!",
                                     .german = "Lass den Obstberg nicht über die rote Linie wachsen!",
                                     .french = "Ne laisse pas le tas dépasser la ligne rouge !",
                                     .italian = "Non lasciare che il mucchio superi la linea rossa!",
                                     .spanish = "¡No dejes que el montón pase de la línea roja!",
                                     .portuguese = "Não deixes o monte passar da linha vermelha!"};

// ---- Hints ----

constexpr StringaTradotta NO_MORE_SWEEPS{.english = "You've used the maximum number of sweeps you can do this game!",
                                         .german = "Öfter kannst du in diesem Spiel nicht fegen!",
                                         .french = "Tu as utilisé tous les coups de balai de cette partie !",
                                         .italian = "In questa partita non puoi più usare la scopa!",
                                         .spanish = "¡Ya no puedes barrer más en esta partida!",
                                         .portuguese = "Já varreste todas as vezes possíveis neste jogo!"};
// Advice for a player who is stuck now, whereas SWEEP_LATER speaks of a moment still to come.
// English mentions a button here, while the translations speak of a broom or of sweeping.
constexpr StringaTradotta TRY_SWEEPING{
    .english = "If you're stuck, try using the sweep button to clear away all the small fruits from the board!",
    .german = "Wenn du nicht weiterkommst, feg mit dem Besen alle kleinen Früchte hinaus!",
    .french = "Si tu n'avances plus, enlève tous les petits fruits d'un coup de balai !",
    .italian = "Se non sai più che fare, spazza via tutti i frutti piccoli con la scopa!",
    .spanish = "Si te atascas, barre todas las frutas pequeñas con la escoba.",
    .portuguese = "Se não conseguires avançar, varre todas as frutas pequenas com a vassoura!"};
// The box is called Kiste, boîte, scatola, caja and caixa here and in BOX_IS_FULL, so a different
// word should be changed in both. Chinese stands last because designated initializers must follow
// the order of declaration.
constexpr StringaTradotta SWEEP_LATER{
    .english = "When the board gets full, sweep all small fruits off it with the broom!",
    .german = "Wird die Kiste voll, fegst du mit dem Besen alle kleinen Früchte hinaus!",
    .french = "Quand la boîte se remplit, enlève tous les petits fruits avec le balai !",
    .italian = "Quando la scatola si riempie, spazza via tutti i frutti piccoli con la scopa!",
    .spanish = "Cuando la caja se llene, barre todas las frutas pequeñas con la escoba.",
    .portuguese = "Quando a caixa encher, varre todas as frutas pequenas com a vassoura!",
    .chinese = "当棋盘变满时，使用扫除按钮扫除棋盘上的所有小水果！"};

// ---- The screen ----

constexpr StringaTradotta BOX_IS_FULL{.english = "The box is full!",
                                      .german = "Die Kiste ist voll!",
                                      .french = "La boîte est pleine !",
                                      .italian = "La scatola è piena!",
                                      .spanish = "¡La caja está llena!",
                                      .portuguese = "A caixa está cheia!"};
// The German and Spanish words are feminine to agree with "Frucht" and "fruta", and the French one
// is masculine like "fruit". They would have to change if this label were used for something other
// than a fruit. The Italian and Portuguese expressions have no gender.
constexpr StringaTradotta NEXT{.english = "Next",
                               .german = "Nächste",
                               .french = "Suivant",
                               .italian = "Dopo",
                               .spanish = "Próxima",
                               .portuguese = "A seguir"};

}  // namespace FruitMergeTexts
