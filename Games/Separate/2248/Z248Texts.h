/*
 * Holds the texts of 2248 in six languages: the description, the sentences of the tutorial pages
 * and the hints. Each is a constexpr object at namespace level, which has internal linkage, so
 * several source files can include this header without a clash. The languages are designated
 * initialisers and must keep the order in which StringaTradotta declares them. A language that is
 * left out gets its member's default value, so a new text needs all six entries.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace Z248Texts {

// Speaks of equal numbers only. That a chain may also go on with doubles is left to the tutorial
// and the hints, which keeps this to one short sentence.
constexpr StringaTradotta DESCRIPTION{.english = "Link equal numbers into a chain and watch them grow.",
                                      .german = "Verbinde gleiche Zahlen zu einer Kette und lass sie wachsen.",
                                      .french = "Relie des nombres égaux en une chaîne et regarde-les grandir.",
                                      .italian = "Collega numeri uguali in una catena e guardali crescere.",
                                      .spanish = "Enlaza números iguales en una cadena y mira cómo crecen.",
                                      .portuguese = "Liga números iguais numa cadeia e vê-os crescer."};

// ---- The tutorial ----

constexpr StringaTradotta JOIN{.english = "Draw a line over equal numbers. They become one larger number.",
                               .german = "Ziehe eine Linie über gleiche Zahlen. Sie werden zu einer größeren Zahl.",
                               .french = "Trace une ligne sur des nombres égaux : ils en forment un plus grand.",
                               .italian = "Traccia una linea su numeri uguali: ne formano uno più grande.",
                               .spanish = "Traza una línea sobre números iguales: se unen en uno mayor.",
                               .portuguese = "Traça uma linha sobre números iguais: formam um maior."};
// Belongs to the page whose chain is 2-2-4-8. The words "after a pair" matter in each language:
// 2-4 is no valid beginning, while 2-2-4 is a valid chain.
constexpr StringaTradotta DOUBLE{.english = "After a pair, go on with the same number or its double.",
                                 .german = "Nach einem Paar geht es mit der gleichen oder der doppelten Zahl weiter.",
                                 .french = "Après une paire, continue avec le même nombre ou son double.",
                                 .italian = "Dopo una coppia, continua con lo stesso numero o il suo doppio.",
                                 .spanish = "Tras una pareja, sigue con el mismo número o con su doble.",
                                 .portuguese = "Depois de um par, continua com o mesmo número ou o dobro."};
// Belongs to the page whose chain runs diagonally and turns. It also tells when a game ends. Since
// diagonal neighbours count as touching, both sentences belong together: two equal blocks that
// meet at a corner are still a move.
constexpr StringaTradotta TURN{
    .english = "Lines may bend and run diagonally. Play on as long as equal numbers touch!",
    .german = "Auch schräg und um Ecken. Spiele, solange sich gleiche Zahlen berühren!",
    .french = "Tu peux tourner, même en biais. Joue tant que deux nombres égaux se touchent !",
    .italian = "Valgono anche curve e diagonali. Gioca finché hai numeri uguali vicini!",
    .spanish = "Valen giros y diagonales. ¡Juega mientras haya dos iguales juntos!",
    .portuguese = "Valem curvas e diagonais. Joga enquanto houver dois iguais juntos!"};

// ---- Hints ----

constexpr StringaTradotta HOW_TO_DRAG{
    .english =
        "Drag your finger over neighbouring blocks to form a sequence of blocks, starting with a matching pair, and "
        "then matching or doubling with each additional number.",
    .german =
        "Ziehe den Finger über benachbarte Steine: erst zwei gleiche, dann immer dieselbe Zahl oder das Doppelte.",
    .french = "Glisse le doigt sur des blocs voisins : d'abord deux égaux, puis toujours le même nombre ou son double.",
    .italian = "Trascina il dito su blocchi vicini: prima due uguali, poi sempre lo stesso numero o il suo doppio.",
    .spanish = "Arrastra el dedo por bloques vecinos: primero dos iguales y luego siempre el mismo número o su doble.",
    .portuguese =
        "Arrasta o dedo por blocos vizinhos: primeiro dois iguais, depois sempre o mesmo número ou o seu dobro."};
// Helps a player who looks along rows and columns alone and so misses moves. A block inside the
// board has eight neighbours to join, not four.
constexpr StringaTradotta ALSO_DIAGONALLY{.english = "Remember that you can also connect blocks diagonally!",
                                          .german = "Denk daran: Du kannst Steine auch schräg verbinden!",
                                          .french = "N'oublie pas : tu peux aussi relier les blocs en diagonale !",
                                          .italian = "Ricorda che puoi collegare i blocchi anche in diagonale!",
                                          .spanish = "¡Recuerda que también puedes unir bloques en diagonal!",
                                          .portuguese = "Lembra-te de que também podes ligar blocos na diagonal!"};
// The line break puts the example on a line of its own in every language. The example shows both
// cases: 4 and the first 8 double the number before them, the last 8 repeats it. Its sum is 24, so
// the chain would become 32. Adjacent literals are joined without a space, so a part that ends
// between two words must bring its own, as in the French "exemple ".
constexpr StringaTradotta ALSO_DOUBLES{
    .english =
        "Note that after the first two blocks in a sequence, for each following block you can use either the same "
        "number as the previous block, or double the previous block's number.\ne.g.: 2-2-4-8-8.",
    .german =
        "Nach den ersten beiden Steinen darf jeder weitere dieselbe Zahl haben wie der vorige oder das Doppelte.\nZum "
        "Beispiel: 2-2-4-8-8.",
    .french =
        "Après les deux premiers blocs, chacun peut porter le même nombre que le précédent ou son double.\nPar exemple "
        ": 2-2-4-8-8.",
    .italian =
        "Dopo i primi due, ogni blocco può avere lo stesso numero del precedente o il suo doppio.\nPer esempio: "
        "2-2-4-8-8.",
    .spanish =
        "Tras los dos primeros bloques, cada uno puede llevar el mismo número que el anterior o su doble.\nPor "
        "ejemplo: 2-2-4-8-8.",
    .portuguese =
        "Depois dos dois primeiros blocos, cada um pode ter o mesmo número que o anterior ou o seu dobro.\nPor "
        "exemplo: "
        "2-2-4-8-8."};

}  // namespace Z248Texts
