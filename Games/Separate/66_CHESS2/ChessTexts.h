/*
 * Supplies the words the game shows, each as a compile-time constant in six languages. TITLE and
 * DESCRIPTION present the game, the next four are captions that the tutorial hands to its pages,
 * and the rest belong to the end of a game. The captions call the player's pieces red and the
 * computer's blue, so they must agree with the colours the tutorial gives to White and Black. The
 * tests find buttons and messages by their English wording, so a change there has to be made in
 * the tests too.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace ChessTexts {

// The languages have to stay in this order in every entry, because C++ accepts designated
// initializers only in the order in which the fields are declared.
constexpr StringaTradotta TITLE{.english = "Chess",
                                .german = "Schach",
                                .french = "Échecs",
                                .italian = "Scacchi",
                                .spanish = "Ajedrez",
                                .portuguese = "Xadrez"};
// All the translations that address the player use the familiar form, such as "deinen" or "le
// tien". The tutorial captions do the same, so new texts should keep to it.
constexpr StringaTradotta DESCRIPTION{
    .english = "The game of kings. Trap the other king before yours is caught.",
    .german = "Das Spiel der Könige. Setze den anderen König matt, bevor es deinen trifft.",
    .french = "Le jeu des rois. Piège le roi adverse avant que le tien ne soit pris.",
    .italian = "Il gioco dei re. Intrappola il re avversario prima che tocchi al tuo.",
    .spanish = "El juego de los reyes. Atrapa al rey rival antes de que caiga el tuyo.",
    .portuguese = "O jogo dos reis. Encurrala o rei adversário antes que apanhem o teu."};

// ---- The tutorial ----

constexpr StringaTradotta MOVE{.english = "You play red. Tap a piece to see where it can go, or drag it there.",
                               .german = "Du spielst Rot. Tippe eine Figur an, um ihre Züge zu sehen, oder ziehe sie.",
                               .french = "Tu as les rouges. Touche une pièce pour voir ses coups, ou fais-la glisser.",
                               .italian = "Hai i rossi. Tocca un pezzo per vedere le sue mosse, oppure trascinalo.",
                               .spanish = "Llevas las rojas. Toca una pieza para ver sus jugadas, o arrástrala.",
                               .portuguese = "Tens as vermelhas. Toca numa peça para ver os lances, ou arrasta-a."};
// Castling is entered as a move of the king alone, and the rook follows by itself. For example,
// tapping e1 and then g1 also brings the rook from h1 to f1.
constexpr StringaTradotta CASTLE{.english = "To castle, move your king two squares towards a rook.",
                                 .german = "Für die Rochade ziehst du den König zwei Felder zum Turm hin.",
                                 .french = "Pour roquer, déplace ton roi de deux cases vers une tour.",
                                 .italian = "Per arroccare, muovi il re di due caselle verso una torre.",
                                 .spanish = "Para enrocar, mueve el rey dos casillas hacia una torre.",
                                 .portuguese = "Para fazer o roque, move o rei duas casas na direção de uma torre."};
// The rule holds only for a pawn that has just advanced two squares and stands beside the player's
// pawn. Some translations spell out the two squares, while others only say that it hurries past.
constexpr StringaTradotta EN_PASSANT_RULE{
    .english = "A pawn that rushes past yours can be captured in passing.",
    .german = "Einen Bauern, der an deinem vorbeieilt, kannst du en passant schlagen.",
    .french = "Un pion qui avance de deux cases à côté du tien se prend en passant.",
    .italian = "Un pedone che affianca il tuo con due passi si cattura en passant.",
    .spanish = "Un peón que avanza dos casillas junto al tuyo se captura al paso.",
    .portuguese = "Captura en passant o peão que avança duas casas e fica ao lado do teu."};
// This differs from ordinary chess, where a player without a move who is not in check gets a draw.
// The controller ends the game as soon as the side to move has no legal move and gives the win to
// the other side, so the caption has to say so.
constexpr StringaTradotta MATE{.english = "Trap the blue king! There is no draw: if you can't move, you lose.",
                               .german = "Setze den blauen König matt! Kein Remis: Wer nicht ziehen kann, verliert.",
                               .french = "Piège le roi bleu ! Il n'y a pas de nulle : qui ne peut plus jouer perd.",
                               .italian = "Intrappola il re blu! Non c'è patta: chi non può muovere perde.",
                               .spanish = "¡Atrapa al rey azul! No hay tablas: quien no puede mover pierde.",
                               .portuguese = "Encurrala o rei azul! Não há empate: quem não pode jogar perde."};

// ---- The end ----

constexpr StringaTradotta CHECKMATE{.english = "Checkmate!",
                                    .german = "Schachmatt!",
                                    .french = "Échec et mat !",
                                    .italian = "Scacco matto!",
                                    .spanish = "¡Jaque mate!",
                                    .portuguese = "Xeque-mate!"};
// Shown in place of CHECKMATE when the side to move is stuck without being in check. It names no
// side, as either one can be stuck, and that side has lost all the same.
constexpr StringaTradotta STALEMATE{.english = "No move left!",
                                    .german = "Kein Zug mehr!",
                                    .french = "Plus aucun coup !",
                                    .italian = "Nessuna mossa!",
                                    .spanish = "¡Sin jugadas!",
                                    .portuguese = "Sem lances!"};
// Labels the button that leaves the final popup, after which the result is shown.
constexpr StringaTradotta FINISH{.english = "Finish",
                                 .german = "Fertig",
                                 .french = "Terminer",
                                 .italian = "Fine",
                                 .spanish = "Terminar",
                                 .portuguese = "Terminar"};

}  // namespace ChessTexts
