/*
 * Holds the words that the snake game shows, in six languages. The constants are constexpr, so
 * several source files can include them without defining them twice. The scene takes the text for
 * its paused card with GetStringaTradotta(), while the tutorial hands the whole constant to
 * AddTutorialPage.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace SnakeTexts {

// The word for the animal is the same as in STEER, such as "cobra" in Portuguese, so change both
// together. The languages must stay in this order, as C++ wants designated initializers in the
// order of the fields.
constexpr StringaTradotta TITLE{.english = "Snake",
                                .german = "Schlange",
                                .french = "Serpent",
                                .italian = "Serpente",
                                .spanish = "Serpiente",
                                .portuguese = "Cobra"};
// Speaks to the player as if they were the snake, and in the familiar form, as the tutorial does.
constexpr StringaTradotta DESCRIPTION{.english = "Eat, grow, and mind your own tail.",
                                      .german = "Friss, wachse und beiß dich nicht selbst.",
                                      .french = "Mange, grandis, mais ne te mords pas la queue.",
                                      .italian = "Mangia, cresci e occhio alla tua coda.",
                                      .spanish = "Come, crece y no te muerdas la cola.",
                                      .portuguese = "Come, cresce e cuidado com a tua própria cauda."};

// ---- The tutorial ----

constexpr StringaTradotta STEER{
    .english = "Swipe to turn the snake. The quicker it eats, the more it grows.",
    .german = "Wische zum Lenken. Je schneller die Schlange frisst, desto mehr wächst sie.",
    .french = "Glisse le doigt pour tourner. Plus le serpent mange vite, plus il grandit.",
    .italian = "Scorri col dito per girare il serpente. Più in fretta mangia, più cresce.",
    .spanish = "Desliza el dedo para guiar a la serpiente. Cuanto más rápido come, más crece.",
    .portuguese = "Desliza o dedo para guiar a cobra. Quanto mais rápido come, mais cresce."};
// Names both ways to lose. The page that shows this text acts out the second one.
constexpr StringaTradotta TAKE_CARE{.english = "Don't run into the edge, or into yourself!",
                                    .german = "Stoße nicht an den Rand und nicht gegen dich selbst!",
                                    .french = "Ne te cogne ni au bord ni à toi-même !",
                                    .italian = "Non urtare né il bordo né la tua coda!",
                                    .spanish = "¡No choques con el borde ni con tu propia cola!",
                                    .portuguese = "Não batas na borda nem na tua própria cauda!"};

// ---- The card over a game that waits ----

constexpr StringaTradotta PAUSED{.english = "Paused",
                                 .german = "Pause",
                                 .french = "Pause",
                                 .italian = "In pausa",
                                 .spanish = "En pausa",
                                 .portuguese = "Em pausa"};
// Has to fit on a button that is 348 units wide and also holds an icon. A test finds the button by
// the English text.
constexpr StringaTradotta GO_ON{.english = "Go on",
                                .german = "Weiter",
                                .french = "Reprendre",
                                .italian = "Riprendi",
                                .spanish = "Seguir",
                                .portuguese = "Continuar"};

}  // namespace SnakeTexts
