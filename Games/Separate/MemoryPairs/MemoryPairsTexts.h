/*
 * Holds the words of the memory game in six languages, as compile-time constants. Describe puts
 * the title and the description into the game's record, while the other two explain the two
 * outcomes of a turn. Designated initialisers must keep the order in which StringaTradotta
 * declares its languages.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace MemoryPairsTexts {

// The titles are not literal translations: the German and Italian ones mean "find the pairs", the
// French and Spanish ones just "pairs".
constexpr StringaTradotta TITLE{.english = "Memory Pairs",
                                .german = "Paare finden",
                                .french = "Paires",
                                .italian = "Trova le coppie",
                                .spanish = "Parejas",
                                .portuguese = "Memória"};
// Matches the scoring: each pair is worth one point, and the game runs until no card is left on
// the table.
constexpr StringaTradotta DESCRIPTION{
    .english = "Turn over two cards at a time and remember them. The most pairs wins.",
    .german = "Decke je zwei Karten auf und merke sie dir. Wer mehr Paare findet, gewinnt.",
    .french = "Retourne deux cartes à la fois et retiens-les. Qui a le plus de paires gagne.",
    .italian = "Gira due carte alla volta e ricorda cosa vedi. Vince chi trova più coppie.",
    .spanish = "Descubre dos cartas y recuérdalas. Gana quien reúna más parejas.",
    .portuguese = "Vira duas cartas e memoriza-as. Ganha quem tiver mais pares."};

// ---- The tutorial ----

constexpr StringaTradotta PAIR{.english = "Turn up two cards. A pair is yours, and you go again.",
                               .german = "Decke zwei Karten auf. Ein Paar gehört dir, und du bist noch einmal dran.",
                               .french = "Retourne deux cartes. Si c'est une paire, elle est à toi et tu rejoues.",
                               .italian = "Gira due carte. Se fanno coppia sono tue, e tocca ancora a te.",
                               .spanish = "Descubre dos cartas. Si son pareja, son tuyas y repites.",
                               .portuguese = "Vira duas cartas. Se forem um par, são tuas e jogas outra vez."};
// The advice applies to both sides, as the computer also memorises both cards of every turn. The
// text names the computer as the opponent, though in a game for two the turn passes to the other
// person.
constexpr StringaTradotta MISS{.english = "No pair? Remember both! Now it's the computer's turn.",
                               .german = "Kein Paar? Merke dir beide, denn jetzt ist der Computer dran.",
                               .french = "Pas de paire ? Retiens-les bien, c'est au tour de l'ordinateur.",
                               .italian = "Niente coppia? Ricorda le carte: ora tocca al computer.",
                               .spanish = "¿No son pareja? ¡Recuérdalas! Ahora le toca al ordenador.",
                               .portuguese = "Não são um par? Lembra-te delas! Agora joga o computador."};

}  // namespace MemoryPairsTexts
