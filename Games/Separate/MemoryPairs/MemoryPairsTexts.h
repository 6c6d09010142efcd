#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace MemoryPairsTexts {

constexpr StringaTradotta TITLE{.english = "Memory Pairs",
                .german = "Paare finden",
                .french = "Paires",
                .italian = "Coppie",
                .spanish = "Parejas",
                .portuguese = "Pares"};
constexpr StringaTradotta DESCRIPTION{.english = "Turn two cards at a time and remember what you saw. Most pairs win.",
                      .german = "Decke je zwei Karten auf und merke dir, was du siehst. Die meisten Paare gewinnen.",
                      .french = "Retourne deux cartes à la fois et retiens ce que tu vois. Le plus de paires gagne.",
                      .italian = "Gira due carte alla volta e ricorda cosa vedi. Vince chi trova più coppie.",
                      .spanish = "Descubre dos cartas cada vez y recuerda lo que ves. Gana quien reúna más parejas.",
                      .portuguese =
                          "Vira duas cartas de cada vez e lembra-te do que viste. Ganha quem tiver mais pares."};

// ---- The tutorial ----

constexpr StringaTradotta PAIR{.english = "Turn up two cards. A pair is yours, and you go again.",
                               .german = "Decke zwei Karten auf. Ein Paar gehört dir, und du bist noch einmal dran.",
                               .french = "Retourne deux cartes. Une paire est à toi, et tu rejoues.",
                               .italian = "Gira due carte. Una coppia è tua, e tocca ancora a te.",
                               .spanish = "Descubre dos cartas. Si son pareja, es tuya y repites.",
                               .portuguese = "Vira duas cartas. Um par é teu, e jogas outra vez."};
constexpr StringaTradotta MISS{.english = "No pair? Remember both, for now it is the computer's turn.",
                               .german = "Kein Paar? Merke dir beide, denn jetzt ist der Computer dran.",
                               .french = "Pas de paire ? Retiens-les bien, c'est au tour de l'ordinateur.",
                               .italian = "Niente coppia? Ricordale bene, ora tocca al computer.",
                               .spanish = "¿No son pareja? Recuérdalas, ahora le toca al ordenador.",
                               .portuguese = "Não é par? Lembra-te delas, agora joga o computador."};

}  // namespace MemoryPairsTexts
