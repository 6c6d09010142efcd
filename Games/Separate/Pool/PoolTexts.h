#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace PoolTexts {

constexpr StringaTradotta TITLE{.english = "Pool",
                    .german = "Billard",
                    .french = "Billard",
                    .italian = "Biliardo",
                    .spanish = "Billar",
                    .portuguese = "Bilhar"};
constexpr StringaTradotta DESCRIPTION{.english = "Aim, pull the cue, and pocket your balls first. The black one goes last.",
                          .german = "Ziele, stoße und loche deine Kugeln zuerst ein. Die schwarze kommt zum Schluss.",
                          .french = "Vise, tire et empoche tes boules en premier. La noire vient en dernier.",
                          .italian = "Mira, colpisci e imbuca per primo le tue palle. La nera va per ultima.",
                          .spanish = "Apunta, tira y mete tus bolas primero. La negra va al final.",
                          .portuguese = "Aponta, joga e mete as tuas bolas primeiro. A preta fica para o fim."};

// ---- The tutorial ----

constexpr StringaTradotta SHOOT{
    .english = "Pull back from the white ball and let go. The further, the harder.",
    .german = "Ziehe von der weißen Kugel weg und lass los. Je weiter, desto fester.",
    .french = "Tire en arrière depuis la blanche et lâche. Plus loin, c'est plus fort.",
    .italian = "Tira indietro dalla palla bianca e lascia. Più tiri, più è forte.",
    .spanish = "Tira hacia atrás desde la bola blanca y suelta. Más lejos, más fuerte.",
    .portuguese = "Puxa para trás a partir da bola branca e larga. Mais longe, mais forte."};
constexpr StringaTradotta AGAIN{
    .english = "The red balls are yours. Hit one first and pocket it to shoot again.",
    .german = "Rot gehört dir. Triff zuerst eine rote und loche sie ein, dann bleibst du dran.",
    .french = "Les rouges sont à toi. Touches-en une d'abord et empoche-la pour rejouer.",
    .italian = "Le rosse sono tue. Colpiscine una per prima e imbucala per tirare ancora.",
    .spanish = "Las rojas son tuyas. Toca una primero y métela para volver a tirar.",
    .portuguese = "As vermelhas são tuas. Acerta primeiro numa e mete-a para jogares outra vez."};
constexpr StringaTradotta BLACK_LAST{.english = "Pocket the black ball last to win. Too early, and you lose!",
                                     .german = "Loche die schwarze zuletzt ein und gewinne. Zu früh, und du verlierst!",
                                     .french = "Empoche la noire en dernier pour gagner. Trop tôt, et tu perds !",
                                     .italian = "Imbuca la nera per ultima e vinci. Troppo presto, e hai perso!",
                                     .spanish = "Mete la negra al final para ganar. ¡Si entra antes, pierdes!",
                                     .portuguese = "Mete a preta no fim para ganhar. Se for antes, perdes!"};

}  // namespace PoolTexts
