/*
 * Holds the words of the mancala game in six languages, as compile-time constants. The description
 * is followed by the tutorial's three texts, each of which goes to AddPage with a board that
 * demonstrates it. Designated initialisers must keep the order in which StringaTradotta declares
 * its languages. Each language keeps to one word for the pieces, such as "Steine" or "graines", so
 * a change in one text affects the others.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace MancalaTexts {

// The second sentence is a rule of the final count: with 2 and 3 stones left in the pits and 1 in
// the store, a side has 6.
constexpr StringaTradotta DESCRIPTION{
    .english = "Gather more stones than the computer. Those left on your side count, too.",
    .german = "Sammle mehr Steine als der Computer. Was bei dir übrig bleibt, zählt mit.",
    .french = "Récolte plus de graines que l'ordinateur. Celles restées de ton côté comptent aussi.",
    .italian = "Raccogli più semi del computer. Contano anche quelli rimasti dalla tua parte.",
    .spanish = "Reúne más semillas que el ordenador. Al final también cuentan las de tu lado.",
    .portuguese = "Junta mais sementes que o computador. No fim contam também as do teu lado."};

// ---- The tutorial ----

constexpr StringaTradotta SOW_TEXT{
    .english = "Tap one of your pits on the left. Its stones are sown one by one.",
    .german = "Tippe links auf eine deiner Mulden. Ihre Steine werden einzeln ausgesät.",
    .french = "Touche une de tes cases, à gauche : ses graines sont semées une à une.",
    .italian = "Tocca una delle tue buche a sinistra: i suoi semi si seminano uno a uno.",
    .spanish = "Toca uno de tus cuencos a la izquierda: sus semillas se siembran una a una.",
    .portuguese = "Toca numa casa à esquerda para distribuir as sementes uma a uma."};
// The tutorial shows this with 3 stones in hole 3, which fall into holes 4, 5 and 6, the last
// being the store.
constexpr StringaTradotta AGAIN_TEXT{.english = "If the last stone lands in your store, you move again.",
                                     .german = "Landet der letzte Stein in deiner Gewinnmulde, bleibst du dran.",
                                     .french = "Si la dernière graine tombe dans ton grenier, tu rejoues.",
                                     .italian = "Se l'ultimo seme cade nel tuo granaio, tocca ancora a te.",
                                     .spanish = "Si la última semilla cae en tu almacén, vuelves a jugar.",
                                     .portuguese = "Se a última semente cair no teu depósito, jogas outra vez."};
// The text leaves out two details: the capturing stone goes to the store as well, and if the pit
// opposite is empty, nothing is taken and the stone stays.
constexpr StringaTradotta CAPTURE_TEXT{
    .english = "End in an empty pit of yours to capture the stones opposite.",
    .german = "Lande in einer deiner leeren Mulden und gewinne die Steine gegenüber.",
    .french = "Finis dans une de tes cases vides pour prendre les graines d'en face.",
    .italian = "Finisci in una tua buca vuota e cattura i semi di fronte.",
    .spanish = "Si la última cae en un cuenco tuyo vacío, capturas las de enfrente.",
    .portuguese = "Acaba numa das tuas casas vazias e captura as sementes em frente."};

}  // namespace MancalaTexts
