/*
 * Holds the wording of the game in six languages as compile-time constants, from the title and the
 * tutorial to short labels. There is no logic here: a constant stands for one message, and each of
 * its fields for one language. The designated initializers must keep the order in which
 * StringaTradotta declares its fields, or they do not compile. The translations share a
 * vocabulary, so a new word for tile, tray or triple has to be carried through the other
 * constants.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace TapMatchTexts {

// Each title contains its language's word for tiles as in TILES, such as Steine or tessere, so the
// two should change together.
constexpr StringaTradotta TITLE{.english = "Tile Match",
                                .german = "Steine-Trio",
                                .french = "Trio de tuiles",
                                .italian = "Tris di tessere",
                                .spanish = "Trío de fichas",
                                .portuguese = "Trio de peças"};
// The player is addressed informally in the translations, as with Nimm, Prends and Saca, and the
// later instructions keep to that.
constexpr StringaTradotta DESCRIPTION{
    .english = "Pick tiles from the pile. Three of a kind vanish; keep room in the tray.",
    .german = "Nimm Steine vom Stapel. Drei gleiche verschwinden; halte die Ablage frei.",
    .french = "Prends des tuiles du tas. Trois identiques disparaissent ; garde de la place.",
    .italian = "Prendi le tessere dal mucchio. Tre uguali spariscono; lascia spazio nel vassoio.",
    .spanish = "Saca fichas del montón. Tres iguales desaparecen; deja sitio en la bandeja.",
    .portuguese = "Tira peças do monte. Três iguais desaparecem; deixa espaço na bandeja."};
// A bare plural without a placeholder: a number can stand beside it but not inside it, and the
// word does not adapt to a count of 1.
constexpr StringaTradotta TILES{.english = "Tiles",
                                .german = "Steine",
                                .french = "Tuiles",
                                .italian = "Tessere",
                                .spanish = "Fichas",
                                .portuguese = "Peças"};

// ---- The tutorial ----

constexpr StringaTradotta THREE_VANISH{.english = "Tap tiles to put them in the tray. Three of a kind vanish.",
                                       .german = "Tippe Steine an. Drei gleiche in der Ablage verschwinden.",
                                       .french = "Touche des tuiles pour les ranger. Trois identiques disparaissent.",
                                       .italian = "Tocca le tessere per metterle nel vassoio. Tre uguali spariscono.",
                                       .spanish = "Toca fichas para llevarlas a la bandeja. Tres iguales desaparecen.",
                                       .portuguese = "Toca nas peças para as pôr na bandeja. Três iguais desaparecem."};
// Every translation names the colour grey, so the text holds only while covered tiles are drawn in
// grey.
constexpr StringaTradotta UNCOVER{.english = "Grey tiles are covered. Take what lies on them first.",
                                  .german = "Graue Steine sind bedeckt. Nimm erst, was auf ihnen liegt.",
                                  .french = "Les tuiles grises sont couvertes. Prends d'abord celles du dessus.",
                                  .italian = "Le tessere grigie sono coperte. Prendi prima quelle sopra.",
                                  .spanish = "Las fichas grises están tapadas. Quita antes las de encima.",
                                  .portuguese = "As peças cinzentas estão tapadas. Tira primeiro as de cima."};
// The seven is spelled out in each language and not taken from a constant. A tray of another size
// would need all six texts changed.
constexpr StringaTradotta KEEP_ROOM{.english = "Clear the board before all seven slots are full!",
                                    .german = "Räume das Brett ab, bevor alle sieben Plätze belegt sind!",
                                    .french = "Vide le tas avant que les sept cases soient pleines !",
                                    .italian = "Svuota il tavolo prima che i sette posti siano pieni!",
                                    .spanish = "¡Vacía el tablero antes de llenar los siete huecos!",
                                    .portuguese = "Limpa o tabuleiro antes de encheres os sete lugares!"};

// ---- The screen, its lessons and questions ----

constexpr StringaTradotta LEVEL{.english = "Level",
                                .german = "Level",
                                .french = "Niveau",
                                .italian = "Livello",
                                .spanish = "Nivel",
                                .portuguese = "Nível"};
// Free as in costing nothing, like Power::Cost::Free, and not as in a tile that nothing covers.
// That is why the translations say Gratis or Offert.
constexpr StringaTradotta FREE{.english = "Free",
                               .german = "Gratis",
                               .french = "Offert",
                               .italian = "Gratis",
                               .spanish = "Gratis",
                               .portuguese = "Grátis"};
// The {0} is to be replaced by a level number before the text is shown: 9 gives "Unlocked in level
// 9". Each translation needs the placeholder exactly once. The German and Portuguese texts say
// "from level 9 on", so the level itself is included.
constexpr StringaTradotta UNLOCKED_IN{.english = "Unlocked in level {0}",
                                      .german = "Ab Level {0}",
                                      .french = "Dès le niveau {0}",
                                      .italian = "Dal livello {0}",
                                      .spanish = "Desde el nivel {0}",
                                      .portuguese = "A partir do nível {0}"};
// This and the next three texts are single phrases without a full stop, unlike the sentences of
// the tutorial.
constexpr StringaTradotta TAP_THREE{.english = "Tap three matching tiles to clear them",
                                    .german = "Tippe drei gleiche Steine an, um sie abzuräumen",
                                    .french = "Touche trois tuiles identiques pour les retirer",
                                    .italian = "Tocca tre tessere uguali per eliminarle",
                                    .spanish = "Toca tres fichas iguales para quitarlas",
                                    .portuguese = "Toca em três peças iguais para as tirar"};
// Speaks of one tile, the last. The subject is left out here and in the two texts below, so the
// verb stands in the third person and reads on from the name or picture of what does it.
constexpr StringaTradotta TAKES_BACK{.english = "Takes your last tile back",
                                     .german = "Legt deinen letzten Stein zurück",
                                     .french = "Remet ta dernière tuile en place",
                                     .italian = "Rimette a posto la tua ultima tessera",
                                     .spanish = "Devuelve tu última ficha",
                                     .portuguese = "Repõe a última peça no monte"};
// Holds for each case of TilesToComplete: with two alike in the tray one tile is added, with an
// empty tray a whole triple. The text therefore gives no number of added tiles.
constexpr StringaTradotta COMPLETES{.english = "Completes a triple for you",
                                    .german = "Ergänzt ein Trio für dich",
                                    .french = "Complète un trio pour toi",
                                    .italian = "Completa un tris per te",
                                    .spanish = "Junta tres iguales por ti",
                                    .portuguese = "Completa um trio por ti"};
// Promises new pictures and not new places, in every language. A translation that speaks of mixing
// the tiles could be taken to mean that they move.
constexpr StringaTradotta RESHUFFLES{.english = "Gives all tiles new pictures",
                                     .german = "Gibt allen Steinen neue Bilder",
                                     .french = "Donne de nouvelles images aux tuiles",
                                     .italian = "Cambia figura a tutte le tessere",
                                     .spanish = "Cambia los dibujos de todas las fichas",
                                     .portuguese = "Dá novas imagens a todas as peças"};
// French puts a space before the exclamation mark and Spanish opens with an inverted one. Both
// belong to the spelling and should survive edits.
constexpr StringaTradotta TRAY_IS_FULL{.english = "No room left!",
                                       .german = "Kein Platz mehr!",
                                       .french = "Plus de place !",
                                       .italian = "Spazio finito!",
                                       .spanish = "¡No queda sitio!",
                                       .portuguese = "Sem espaço!"};
// Each version names the ad first and the cleared triple second, so the player reads the condition
// before the reward. The promise is one triple, so the wording depends on what is really cleared.
constexpr StringaTradotta WATCH_AD{.english = "Watch an ad, and we clear a triple for you.",
                                   .german = "Sieh dir eine Werbung an, und wir räumen ein Trio ab.",
                                   .french = "Regarde une pub pour retirer un trio.",
                                   .italian = "Guarda un annuncio e togliamo un tris per te.",
                                   .spanish = "Mira un anuncio y quitamos tres iguales.",
                                   .portuguese = "Vê um anúncio e tiramos um trio por ti."};
// Forms a pair with GIVE_UP, and both should keep the same grammatical form: infinitives in
// French, Spanish and Portuguese, forms of address in Italian.
constexpr StringaTradotta GO_ON{.english = "Go on",
                                .german = "Weiter",
                                .french = "Continuer",
                                .italian = "Continua",
                                .spanish = "Seguir",
                                .portuguese = "Continuar"};
// Kept as short as its counterpart, with one word in each translation.
constexpr StringaTradotta GIVE_UP{.english = "Give up",
                                  .german = "Aufgeben",
                                  .french = "Abandonner",
                                  .italian = "Rinuncia",
                                  .spanish = "Rendirse",
                                  .portuguese = "Desistir"};

}  // namespace TapMatchTexts
