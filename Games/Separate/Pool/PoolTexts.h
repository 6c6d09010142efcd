/*
 * Holds the words of the pool game as compile-time constants, each with six languages side by
 * side. TITLE and DESCRIPTION present the game, and the tutorial takes the other three as the
 * captions of its pages, in the order in which they stand here. The fields are named in the
 * initializers, so a language that is left out compiles silently, and the names must stay in the
 * order in which StringaTradotta declares them.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace PoolTexts {

constexpr StringaTradotta TITLE{.english = "Pool",
                                .german = "Billard",
                                .french = "Billard",
                                .italian = "Biliardo",
                                .spanish = "Billar",
                                .portuguese = "Bilhar"};
constexpr StringaTradotta DESCRIPTION{
    .english = "Aim, pull the cue, and pocket the red balls first. The black ball goes last.",
    .german = "Ziele, stoße und versenke zuerst deine Kugeln. Die schwarze kommt zum Schluss.",
    .french = "Vise, tire et empoche d'abord tes billes. La bille noire vient en dernier.",
    .italian = "Mira, colpisci e imbuca prima le tue bilie. La bilia nera va per ultima.",
    .spanish = "Apunta, tira y emboca primero las rojas. La bola negra va al final.",
    .portuguese = "Aponta e embolsa primeiro as bolas vermelhas. A bola preta fica para o fim."};

// ---- The tutorial ----

constexpr StringaTradotta SHOOT{
    .english = "Pull back from the white ball and let go. The further, the harder.",
    .german = "Ziehe von der weißen Kugel weg und lass los. Je weiter, desto fester.",
    .french = "Tire en arrière depuis la bille blanche et lâche. Plus c'est loin, plus c'est fort.",
    .italian = "Tira indietro dalla bilia bianca e rilascia. Più tiri, più forte colpisci.",
    .spanish = "Arrastra hacia atrás desde la blanca y suelta. Cuanto más lejos, más fuerte.",
    .portuguese = "Puxa para trás a partir da bola branca e larga. Quanto mais longe, mais forte."};
// Names both conditions for another shot. Hitting a blue ball before the red one ends the turn,
// even if the red one falls.
constexpr StringaTradotta AGAIN{
    .english = "The red balls are yours. Hit one first and pocket it to shoot again.",
    .german = "Rot gehört dir. Triff zuerst eine rote und versenke sie, dann bleibst du dran.",
    .french = "Les billes rouges sont à toi. Touches-en une d'abord et empoche-la pour rejouer.",
    .italian = "Le bilie rosse sono tue. Colpiscine una per prima e imbucala per tirare ancora.",
    .spanish = "Juegas con las rojas. Dale primero a una y embócala para volver a tirar.",
    .portuguese = "As vermelhas são tuas. Acerta primeiro numa e embolsa-a para jogar de novo."};
// The black ball is due once the seven balls of a player have been counted. With seven it brings
// the eighth point and the win; with six the other player gets the point.
constexpr StringaTradotta BLACK_LAST{
    .english = "Pocket the black ball last to win. Too early, and you lose!",
    .german = "Versenke die schwarze Kugel zuletzt und gewinne. Zu früh, und du verlierst!",
    .french = "Empoche la bille noire en dernier pour gagner. Trop tôt, et tu perds !",
    .italian = "Imbuca per ultima la bilia nera e vinci. Troppo presto, e hai perso!",
    .spanish = "Emboca la bola negra al final para ganar. Si entra antes, ¡pierdes!",
    .portuguese = "Embolsa a bola preta no fim para ganhar. Se for antes, perdes!"};

}  // namespace PoolTexts
