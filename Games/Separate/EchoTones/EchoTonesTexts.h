/*
 * Holds the game's texts in six languages as compile-time constants. The title and the description
 * go into the game's entry for the shell, the next two texts explain the tutorial's pages, and the
 * rest are for the heading. Designated initialisers must follow the order in which the struct
 * declares its fields, so a new text has to list the languages in the same order as these.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace EchoTonesTexts {

// Describe passes this on together with the description. The name is independent of the game's id,
// so it can be reworded without affecting how the game is looked up.
constexpr StringaTradotta TITLE{.english = "Echo Tones",
                                .german = "Echotöne",
                                .french = "Échos",
                                .italian = "Eco di note",
                                .spanish = "Ecos",
                                .portuguese = "Ecos"};
// The order counts from step to step only. Within a pair, Tune::Press accepts the two tiles either
// way round.
constexpr StringaTradotta DESCRIPTION{.english = "Listen and watch, then play the tones in the same order.",
                                      .german = "Hör und sieh zu, dann spiele die Töne in derselben Reihenfolge nach.",
                                      .french = "Écoute et regarde, puis joue les sons dans le même ordre.",
                                      .italian = "Ascolta e guarda, poi suona le note nello stesso ordine.",
                                      .spanish = "Escucha y mira, y luego toca las notas en el mismo orden.",
                                      .portuguese = "Ouve e observa, depois toca as notas pela mesma ordem."};

// ---- The tutorial ----

constexpr StringaTradotta ECHO{.english = "Watch the pads, then tap them in the same order. The tune keeps growing!",
                               .german = "Sieh zu und tippe die Felder in derselben Folge an. Die Melodie wächst!",
                               .french = "Regarde, puis touche les cases dans le même ordre. La mélodie s'allonge !",
                               .italian = "Guarda, poi tocca i tasti nello stesso ordine. La melodia cresce!",
                               .spanish = "Mira y toca las teclas en el mismo orden. ¡La melodía crece!",
                               .portuguese = "Observa e toca nas teclas pela mesma ordem. A melodia cresce!"};
// It says "may" because a step contains either one tile or two. The mouse has a rule of its own,
// as a single pointer can't hold two pads: its first click waits for the second one, while a
// finger that lets go too early makes a mistake.
constexpr StringaTradotta PAIRS{
    .english = "On Hard, two may light up. Press both at once, or one by one with a mouse.",
    .german = "Auf Schwer leuchten auch zwei. Drücke sie zugleich, mit der Maus nacheinander.",
    .french = "En Difficile, parfois deux : touche-les ensemble, ou une à une à la souris.",
    .italian = "Al livello difficile anche due alla volta: premili insieme, o uno a uno col mouse.",
    .spanish = "En Difícil pueden encenderse dos. Púlsalas a la vez; con ratón, una a una.",
    .portuguese = "No Difícil podem acender-se duas. Prime-as juntas, ou uma a uma com o rato."};

// ---- The heading ----

constexpr StringaTradotta LISTEN{.english = "Listen…",
                                 .german = "Hör zu\u00A0…",
                                 .french = "Écoute…",
                                 .italian = "Ascolta…",
                                 .spanish = "Escucha…",
                                 .portuguese = "Ouve…"};
// The counterpart of LISTEN: that one asks for attention, this one for the answer.
constexpr StringaTradotta REPEAT{.english = "Your turn!",
                                 .german = "Jetzt du!",
                                 .french = "À toi !",
                                 .italian = "Tocca a te!",
                                 .spanish = "¡Ahora tú!",
                                 .portuguese = "Agora tu!"};
constexpr StringaTradotta RIGHT_TUNE{.english = "That's it!",
                                     .german = "Genau so!",
                                     .french = "C'est ça !",
                                     .italian = "Esatto!",
                                     .spanish = "¡Eso es!",
                                     .portuguese = "É isso!"};
// A test looks for the English words on the screen after a wrong press, so they must be changed
// there as well.
constexpr StringaTradotta WRONG_TUNE{.english = "Not quite!",
                                     .german = "Nicht ganz!",
                                     .french = "Pas tout à fait !",
                                     .italian = "Quasi!",
                                     .spanish = "¡Casi!",
                                     .portuguese = "Quase!"};

}  // namespace EchoTonesTexts
