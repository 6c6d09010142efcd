/*
 * Holds the words of the table tennis game in six languages, as constants fixed at compile time.
 * BuildTutorial shows RETURN on its first page and SMASH on its second. The texts state rules that
 * the game's code decides, so a change to the rules has to be repeated here in each language.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace TableTennisTexts {

// The languages are named in the order in which StringaTradotta declares them, as C++ requires of
// designated initializers.
constexpr StringaTradotta TITLE{.english = "Table Tennis",
                                .german = "Tischtennis",
                                .french = "Tennis de table",
                                .italian = "Ping pong",
                                .spanish = "Tenis de mesa",
                                .portuguese = "Ténis de mesa"};
// The player is addressed informally in the languages that make the difference, and the Portuguese
// is European.
constexpr StringaTradotta DESCRIPTION{
    .english = "Move your bat, give the ball some spin, and win the rally.",
    .german = "Bewege deinen Schläger, gib dem Ball Drall und gewinne den Ballwechsel.",
    .french = "Bouge ta raquette, donne de l'effet à la balle et gagne l'échange.",
    .italian = "Muovi la racchetta, dai effetto alla pallina e vinci lo scambio.",
    .spanish = "Mueve tu pala, da efecto a la bola y gana el punto.",
    .portuguese = "Move a tua raquete, dá efeito à bola e ganha o ponto."};

// ---- The tutorial ----

constexpr StringaTradotta RETURN{
    .english = "Push the ball to serve, then hit it after each bounce. Seven points win.",
    .german = "Schlag auf und triff den Ball nach jedem Aufprall. Wer sieben Punkte hat, gewinnt.",
    .french = "Pousse la balle pour servir, frappe-la après le rebond. On gagne à sept points.",
    .italian = "Spingi la pallina per servire e colpiscila dopo ogni rimbalzo. Si vince a sette.",
    .spanish = "Empuja la bola para sacar y golpéala tras cada bote. Gana quien llegue a siete.",
    .portuguese = "Empurra a bola para servir e bate-lhe após cada ressalto. Ganha-se aos sete."};
// Matches what Racchetta::OnKeep measures: forward movement sets `potenza`, while sideways
// movement sets both `direzione` and `spin`.
constexpr StringaTradotta SMASH{
    .english = "Swing forward for speed, and sideways to aim and bend the ball.",
    .german = "Schwung nach vorn gibt Tempo, zur Seite Richtung und Drall.",
    .french = "Frappe vers l'avant pour la vitesse, de côté pour viser et donner de l'effet.",
    .italian = "Spingi in avanti per tirare forte, di lato per mirare e dare effetto.",
    .spanish = "Golpea hacia delante para dar velocidad, y de lado para apuntar y dar efecto.",
    .portuguese = "Bate para a frente para dar velocidade, e de lado para apontar e dar efeito."};

}  // namespace TableTennisTexts
