/*
 * Holds the texts that the player reads, as constants with one version per language: a
 * description, lines for the tutorial and hints about rules and undoing. The hints put into words
 * what Table checks in code, so a change to a rule there needs a change here in every language.
 * Some texts contain {0}, a gap for another text: a number word in the middle of a sentence or a
 * whole sentence at the end.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace FreecellTexts {

// The languages must stay in the order in which StringaTradotta declares them, as C++ requires for
// designated initializers. The translations address the player informally (German "du", French
// "tu"), which new texts should keep up.
constexpr StringaTradotta DESCRIPTION{
    .english = "Every card is face up. Park a few of them and plan your way through.",
    .german = "Alle Karten liegen offen. Parke ein paar davon und plane deinen Weg.",
    .french = "Toutes les cartes sont visibles. Mets-en de côté et anticipe tes coups.",
    .italian = "Tutte le carte sono scoperte. Mettine da parte alcune e pianifica le mosse.",
    .spanish = "Todas las cartas están a la vista. Aparta algunas y planea tus jugadas.",
    .portuguese = "Todas as cartas estão à vista. Guarda algumas e planeia o teu caminho."};

// ---- The tutorial ----

constexpr StringaTradotta PARK{.english = "Each free cell holds one card. Tapped cards that fit nowhere go there.",
                               .german = "Jede Zelle fasst eine Karte. Was nirgends passt, landet beim Antippen dort.",
                               .french = "Chaque cellule garde une carte. Faute de mieux, la carte touchée y va.",
                               .italian = "Ogni cella ospita una carta. Toccane una senza altro posto e andrà lì.",
                               .spanish = "Cada celda guarda una carta: la que tocas y no encaja en otro sitio.",
                               .portuguese = "Cada célula guarda uma carta. Toca numa sem lugar e ela vai para lá."};
// The first sentence matches Table::CanPlaceHere, which accepts any card on an empty cascade, not
// just a king as in some other solitaires.
constexpr StringaTradotta EMPTY{.english = "Any card may start an empty column. Every deal can be won!",
                                .german = "Jede Karte darf eine leere Spalte beginnen. Jedes Spiel geht auf!",
                                .french = "Toute carte peut ouvrir une colonne vide. On peut toujours gagner !",
                                .italian = "In una colonna vuota va qualsiasi carta. Ogni partita si può vincere!",
                                .spanish = "En una columna vacía vale cualquier carta. ¡Toda partida se puede ganar!",
                                .portuguese = "Numa coluna vazia entra qualquer carta. Todos os jogos têm solução!"};

// ---- Hints ----

constexpr StringaTradotta ONLY_ACES{
    .english = "Only Aces and then ascending numbered cards of the same suit can be placed on these four piles!",
    .german = "Auf diese vier Stapel kommt zuerst ein Ass, dann aufsteigend die Karten derselben Farbe!",
    .french = "Ces quatre piles ne prennent qu'un as, puis les cartes de la même couleur dans l'ordre croissant !",
    .italian = "Su queste quattro pile va prima un asso, poi le carte dello stesso seme in ordine crescente!",
    .spanish = "¡En estos cuatro montones va primero un as y luego las cartas del mismo palo, de menor a mayor!",
    .portuguese = "Nestas quatro pilhas entra primeiro um ás e depois as cartas do mesmo naipe, por ordem crescente!"};
// The space at the end belongs to the text. The gaps in the hints below stand directly before the
// noun, so without it "these {0}free-cells" would become "these fourfree-cells".
constexpr StringaTradotta FOUR{.english = "four ",
                               .german = "vier ",
                               .french = "quatre ",
                               .italian = "quattro ",
                               .spanish = "cuatro ",
                               .portuguese = "quatro "};
// Four and five have a single form in all these languages, so they fit the feminine words for
// "cells". Other numbers may not: two would have to be "duas" in Portuguese. Lower case is right
// because the gap is never at the start of a sentence.
constexpr StringaTradotta FIVE{.english = "five ",
                               .german = "fünf ",
                               .french = "cinq ",
                               .italian = "cinque ",
                               .spanish = "cinco ",
                               .portuguese = "cinco "};
// With FOUR in the gap this reads "each of these four free-cells". There is no space after {0}, as
// the number word brings its own. The rule is the one in Table::CanPlaceHere, where a free cell
// accepts a card only while it is empty.
constexpr StringaTradotta ONLY_ONE_CARD{.english = "Only one card can be placed in each of these {0}free-cells!",
                                        .german = "In jede dieser {0}Zellen passt nur eine Karte!",
                                        .french = "Chacune de ces {0}cellules ne prend qu'une seule carte !",
                                        .italian = "In ognuna di queste {0}celle entra una sola carta!",
                                        .spanish = "¡En cada una de estas {0}celdas solo cabe una carta!",
                                        .portuguese = "Em cada uma destas {0}células só cabe uma carta!"};
// The gap works as in ONLY_ONE_CARD: "All four free-cells", "Alle vier Zellen". The controller
// reports full cells only if a tapped card finds no place and no cell is empty. A locked bonus
// cell without a card still counts as empty there, so "all" includes it.
constexpr StringaTradotta ALL_FULL{.english = "All {0}free-cells are already occupied!",
                                   .german = "Alle {0}Zellen sind schon belegt!",
                                   .french = "Les {0}cellules sont déjà toutes prises !",
                                   .italian = "Le {0}celle sono già tutte occupate!",
                                   .spanish = "¡Las {0}celdas ya están ocupadas!",
                                   .portuguese = "As {0}células já estão todas ocupadas!"};
// The gap follows a blank line, so it takes a complete sentence of its own rather than a number
// word. The text explains the limit from Table::LongestRun: with every cell full and no empty
// column only one card can move, and each open cell adds one. With all cells full, a single empty
// column allows two, unless it is the destination itself.
constexpr StringaTradotta TOO_BIG{
    .english =
        "To move a pile this large, you'd need more free-cells or empty columns to move the individual cards "
        "through!\n\n{0}",
    .german = "Für so viele Karten brauchst du mehr freie Zellen oder leere Spalten, um sie einzeln umzulegen!\n\n{0}",
    .french = "Pour déplacer autant de cartes d'un coup, il faut plus de cellules ou de colonnes vides !\n\n{0}",
    .italian = "Per spostare tante carte servono più celle o colonne vuote da cui farle passare una a una!\n\n{0}",
    .spanish = "¡Para mover tantas cartas necesitas más celdas o columnas vacías por las que pasarlas!\n\n{0}",
    .portuguese = "Para mover tantas cartas precisas de mais células ou colunas vazias por onde as passar!\n\n{0}"};
// "This rule" points back to a text before it, so this note makes sense only after the hint it
// belongs to, as at the end of TOO_BIG. It tells the player that the limit depends on the
// difficulty, which the code expresses with DragLimit.
constexpr StringaTradotta NOT_ON_EASY{.english = "Note - this rule is not enforced in easy difficulty.",
                                      .german = "Auf Leicht gilt diese Regel nicht.",
                                      .french = "Cette règle ne vaut pas en Facile.",
                                      .italian = "Non vale al livello facile.",
                                      .spanish = "Esta regla no se aplica en Fácil.",
                                      .portuguese = "Esta regra não se aplica no Fácil."};
// The counterpart of NOT_ON_EASY. For a level between easy and hard the two say opposite things,
// so at most one of them is true for a given rule. The Italian version has no subject and depends
// even more on the sentence before it.
constexpr StringaTradotta ONLY_ON_HARD{.english = "Note - this rule is only enforced in hard difficulty.",
                                       .german = "Diese Regel gilt nur auf Schwer.",
                                       .french = "Cette règle ne vaut qu'en Difficile.",
                                       .italian = "Vale solo al livello difficile.",
                                       .spanish = "Esta regla solo se aplica en Difícil.",
                                       .portuguese = "Esta regra só se aplica no Difícil."};
// For example, a red 6 goes onto a black 7, but not onto a red 7 or a black 8. Most versions
// describe the moved card as one lower; the Portuguese one describes the card below as one higher,
// which is the same rule.
constexpr StringaTradotta BASIC_LOGIC{
    .english =
        "To move a card onto a column, it needs to have a number one less than the card it is being placed on "
        "top of, and be of the opposite (red / black) colour!",
    .german =
        "In einer Spalte muss eine Karte um eins niedriger sein als die, auf der sie liegt, und die andere Farbe "
        "(rot/schwarz) haben!",
    .french =
        "Dans une colonne, une carte doit valoir un de moins que celle qu'elle recouvre et être de l'autre "
        "couleur (rouge / noir) !",
    .italian =
        "In una colonna una carta deve valere uno in meno di quella che copre ed essere dell'altro colore "
        "(rosso / nero)!",
    .spanish = "¡En una columna, una carta debe valer uno menos que la que cubre y ser del otro color (rojo / negro)!",
    .portuguese = "Numa coluna, uma carta só entra sobre outra de cor diferente (vermelho / preto) e um valor acima!"};
// This is about the cards being picked up, while BASIC_LOGIC is about the place where they land.
// Say a column ends in a black 9, a red 8 and a black 6: its run is only 1 long, so the 8 and the
// 6 can't be lifted together. The controller gives this hint only when the same card is tried
// twice in a row; the first time the cards just shake.
constexpr StringaTradotta NOT_IN_ORDER{
    .english =
        "You can't move this pile, as the cards in it are not in the right order (descending with alternating "
        "red/black colours)!",
    .german =
        "Diese Karten kannst du nicht zusammen bewegen: Sie müssen absteigend liegen, abwechselnd rot und schwarz!",
    .french = "Ces cartes ne bougent pas ensemble : elles doivent descendre en alternant rouge et noir !",
    .italian = "Non puoi spostare queste carte insieme: devono scendere alternando rosso e nero!",
    .spanish = "¡Solo se mueven juntas cartas de mayor a menor, alternando rojo y negro!",
    .portuguese = "Não podes mover estas cartas juntas: têm de descer, alternando vermelho e preto!"};
// Has to explain both why the card was refused and how to open the cell. The advice to tap it fits
// FreecellController::Touch, which checks for the locked cell before it looks for a card and then
// offers the ad.
constexpr StringaTradotta CELL_LOCKED{
    .english =
        "You can't move a card to this free-cell, as it is locked. If you really want to use this bonus "
        "free-cell, then tap it to watch a video ad in order to unlock it!",
    .german =
        "Diese Zelle ist gesperrt. Wenn du die Bonuszelle nutzen möchtest, tippe sie an und sieh dir eine Werbung an!",
    .french = "Cette cellule bonus est verrouillée. Pour l'utiliser, touche-la et regarde une pub !",
    .italian = "Questa cella è bloccata. Se vuoi usare la cella bonus, toccala e guarda un annuncio!",
    .spanish = "Esta celda está bloqueada. Si quieres usar la celda extra, ¡tócala y mira un anuncio!",
    .portuguese = "Esta célula está bloqueada. Se quiseres usar a célula extra, toca nela e vê um anúncio!"};
// Promises that undoing is free and unlimited, so it would have to change along with any price or
// limit. The line break separates the advice from the promise in every language.
constexpr StringaTradotta TRY_UNDO{
    .english = "If you're stuck, try undoing some moves!\nYou have unlimited free undos!",
    .german = "Steckst du fest? Nimm ein paar Züge zurück!\nDas geht gratis, so oft du willst!",
    .french = "Dans l'impasse ? Annule quelques coups !\nC'est gratuit et illimité !",
    .italian = "Non sai come proseguire? Annulla qualche mossa!\nÈ gratis e senza limiti!",
    .spanish = "¿Sin salida? ¡Deshaz algunas jugadas!\n¡Es gratis y sin límite!",
    .portuguese = "Sem saída? Desfaz algumas jogadas!\nÉ grátis e sem limite!"};
// The participles are feminine in French, Italian, Spanish and Portuguese, because they refer to
// the cell; for a masculine noun they would be wrong. This is the only text here with a Chinese
// version. The others leave that member out, so it keeps its default value.
constexpr StringaTradotta UNLOCKED{.english = "Unlocked!",
                                   .german = "Freigeschaltet!",
                                   .french = "Déverrouillée !",
                                   .italian = "Sbloccata!",
                                   .spanish = "¡Desbloqueada!",
                                   .portuguese = "Desbloqueada!",
                                   .chinese = "已解锁！"};

}  // namespace FreecellTexts
