/*
 * Holds the game's own wording in six languages. The scene puts these texts on labels and buttons,
 * and the tutorial gives one to each of its pages. Texts with {0} or {1} are patterns, and the
 * names of the sides and the adjectives for pieces are inflected to fit them, so a change to one
 * may need a change to the other. Some texts also share words with others, and the tests look for
 * several of the English ones literally.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace ChessPuzzlesTexts {

// The other texts call a puzzle by the same noun as this title, such as Rätsel or problème, so a
// new word here should be carried through them.
constexpr StringaTradotta TITLE{.english = "Chess Puzzles",
                                .german = "Schachrätsel",
                                .french = "Problèmes d'échecs",
                                .italian = "Problemi di scacchi",
                                .spanish = "Problemas de ajedrez",
                                .portuguese = "Problemas de xadrez"};
// Speaks to the player in the familiar form, as the texts below do: dir, toi, te, ti, contigo.
constexpr StringaTradotta DESCRIPTION{.english = "One position, one best move. Find it, and the puzzles grow with you.",
                                      .german = "Eine Stellung, ein einziger guter Zug. Die Rätsel wachsen mit dir.",
                                      .french = "Une position, un seul bon coup. Les problèmes progressent avec toi.",
                                      .italian = "Una posizione, una sola mossa giusta. La difficoltà cresce con te.",
                                      .spanish = "Una posición, una sola jugada buena. La dificultad se adapta a ti.",
                                      .portuguese = "Uma posição, um só lance certo. A dificuldade cresce contigo."};

// ---- The tutorial ----

constexpr StringaTradotta FIND{.english = "Your opponent makes a mistake. Find the best answer!",
                               .german = "Dein Gegner macht einen Fehler. Finde die beste Antwort!",
                               .french = "Ton adversaire fait une erreur. Trouve la meilleure réponse !",
                               .italian = "L'avversario sbaglia. Trova la risposta migliore!",
                               .spanish = "Tu rival comete un error. ¡Encuentra la mejor respuesta!",
                               .portuguese = "O adversário comete um erro. Encontra a melhor resposta!"};
// The words for hint and solution are those under the two buttons, HINT and SOLUTION, so change
// them together. A hint is not named among the things that end a streak.
constexpr StringaTradotta HELP{
    .english = "A hint shows the piece to move. A wrong move or the solution ends your streak.",
    .german = "Ein Tipp zeigt die Figur. Ein falscher Zug oder die Lösung beendet deine Serie.",
    .french = "Un indice montre la pièce. Une erreur ou la solution met fin à ta série.",
    .italian = "Un aiuto indica il pezzo. Un errore o la soluzione azzera la tua serie.",
    .spanish = "Una pista señala la pieza. Fallar o ver la solución rompe tu racha.",
    .portuguese = "Uma dica mostra a peça. Um erro ou a solução acaba com a tua série."};

// ---- Above and below the board ----

constexpr StringaTradotta STREAK{.english = "Streak: {0}",
                                 .german = "Serie: {0}",
                                 .french = "Série : {0}",
                                 .italian = "Serie: {0}",
                                 .spanish = "Racha: {0}",
                                 .portuguese = "Série: {0}"};
// Quotes the label NEXT_PUZZLE word for word in each language, for instance «Siguiente» in
// Spanish. If that label changes, this text has to follow, or it names a button that does not
// exist.
constexpr StringaTradotta GO_ON{
    .english = "Tap the 'Next Puzzle' button to go to the next puzzle when you're done reviewing this one.",
    .german = "Tippe auf „Nächstes Rätsel“, wenn du dir dieses fertig angesehen hast.",
    .french = "Quand tu as tout revu, touche « Problème suivant ».",
    .italian = "Tocca «Prossimo» quando hai finito di rivedere questo problema.",
    .spanish = "Toca «Siguiente» cuando termines de repasar este problema.",
    .portuguese = "Toca em «Próximo» quando acabares de rever este problema."};
// The pronoun agrees with the unspoken word for a move: masculine for Zug, coup and lance,
// feminine for mossa and jugada. The player can try again because the wrong move is taken back.
constexpr StringaTradotta WRONG_MOVE{.english = "Not this one. Try again!",
                                     .german = "Der nicht. Versuch es noch einmal!",
                                     .french = "Pas celui-là. Essaie encore !",
                                     .italian = "Non è questa. Riprova!",
                                     .spanish = "Esa no es. ¡Prueba otra vez!",
                                     .portuguese = "Esse não. Tenta outra vez!"};
// For a right move of the player with more to come, hence the praise, which STILL_MORE leaves out.
constexpr StringaTradotta CORRECT{.english = "Right! Now find the next move.",
                                  .german = "Richtig! Finde den nächsten Zug.",
                                  .french = "Bravo ! Trouve le coup suivant.",
                                  .italian = "Giusto! Trova la prossima mossa.",
                                  .spanish = "¡Bien! Busca la siguiente jugada.",
                                  .portuguese = "Certo! Encontra o lance seguinte."};
// After a mate it stands in one row behind the checkmate text, so it has to stay short.
constexpr StringaTradotta SOLVED{.english = "Puzzle solved!",
                                 .german = "Rätsel gelöst!",
                                 .french = "Problème résolu !",
                                 .italian = "Problema risolto!",
                                 .spanish = "¡Problema resuelto!",
                                 .portuguese = "Problema resolvido!"};
// For a move that the solution button has shown: the player did not find it, so the text only
// points it out and asks for the next.
constexpr StringaTradotta STILL_MORE{.english = "That's the move. Find the next one!",
                                     .german = "Das ist der Zug. Finde den nächsten!",
                                     .french = "Voilà le coup. Trouve le suivant !",
                                     .italian = "Ecco la mossa. Trova la prossima!",
                                     .spanish = "Esa es la jugada. ¡Busca la siguiente!",
                                     .portuguese = "É este o lance. Encontra o seguinte!"};
constexpr StringaTradotta HINT{.english = "Hint",
                               .german = "Tipp",
                               .french = "Indice",
                               .italian = "Aiuto",
                               .spanish = "Pista",
                               .portuguese = "Dica"};
constexpr StringaTradotta SOLUTION{.english = "Solution",
                                   .german = "Lösung",
                                   .french = "Solution",
                                   .italian = "Soluzione",
                                   .spanish = "Solución",
                                   .portuguese = "Solução"};
// Italian, Spanish and Portuguese say just "next". Prossimo and Próximo are masculine because they
// go with problema.
constexpr StringaTradotta NEXT_PUZZLE{.english = "Next Puzzle",
                                      .german = "Nächstes Rätsel",
                                      .french = "Problème suivant",
                                      .italian = "Prossimo",
                                      .spanish = "Siguiente",
                                      .portuguese = "Próximo"};

// ---- The task ----

constexpr StringaTradotta WHITE{"White", "Weiß", "Blancs", "il Bianco", "las blancas", "as brancas"};
// The values go by position: English, German, French, Italian, Spanish, Portuguese. The last three
// bring their article, while the French patterns supply it: "Muove il Nero", but "Trait aux
// Noirs".
constexpr StringaTradotta BLACK{"Black", "Schwarz", "Noirs", "il Nero", "las negras", "as pretas"};
// The adjectives for a piece.
constexpr StringaTradotta WHITE_PIECE{"white", "weiße", "blanche", "bianco", "blanca", "branca"};
// Agrees with the word for a piece in YOU_PLAY_AS: feminine for Figur, pièce, pieza and peça,
// masculine for pezzo, as in "un pezzo nero".
constexpr StringaTradotta BLACK_PIECE{"black", "schwarze", "noire", "nero", "negra", "preta"};

// In these texts, {0} is the side, and {1} the number of moves.
constexpr StringaTradotta TO_MOVE{.english = "{0} to move",
                                  .german = "{0} am Zug",
                                  .french = "Trait aux {0}",
                                  .italian = "Muove {0}",
                                  .spanish = "Juegan {0}",
                                  .portuguese = "Jogam {0}"};
// For White and two moves this gives "Find the mate in 2 as White". The braces pick an argument by
// its number, so each language may order side and count as it needs.
constexpr StringaTradotta FIND_MATE{.english = "Find the mate in {1} as {0}",
                                    .german = "Finde das Matt in {1} für {0}",
                                    .french = "Trouve le mat en {1} avec les {0}",
                                    .italian = "Scacco matto in {1} con {0}",
                                    .spanish = "Da mate en {1} con {0}",
                                    .portuguese = "Dá mate em {1} com {0}"};

// In these texts, {0} is the side, and {1} the colour of its pieces.
constexpr StringaTradotta YOU_PLAY_AS{
    .english = "In this puzzle, you are playing as {1}, so you need to move a {1} piece!",
    .german = "In diesem Rätsel spielst du {0}, also ziehe eine {1} Figur!",
    .french = "Dans ce problème, tu as les {0} : joue une pièce {1} !",
    .italian = "In questo problema hai {0}: muovi un pezzo {1}!",
    .spanish = "En este problema llevas {0}: ¡mueve una pieza {1}!",
    .portuguese = "Neste problema jogas com {0}: move uma peça {1}!"};
// Names the side to move without saying that the player has it, so it also holds in a review,
// where the player may move both sides. English uses {1}, the others {0}, so both have to be
// passed.
constexpr StringaTradotta TURN_OF{.english = "It's {1}'s turn to move!",
                                  .german = "Jetzt ist {0} am Zug!",
                                  .french = "C'est aux {0} de jouer !",
                                  .italian = "Ora muove {0}!",
                                  .spanish = "¡Ahora juegan {0}!",
                                  .portuguese = "Agora jogam {0}!"};

}  // namespace ChessPuzzlesTexts
