/*
 * Holds the wording for adverts and for the question about personalised ones, each text in six
 * languages. The constants have internal linkage, so several source files can include them. C++
 * wants designated initialisers in the order in which the members are declared, so new texts must
 * keep this order of languages. All translations address the player informally, and the Portuguese
 * is European.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace AdsTexts {

// ---- Adverts ----

constexpr StringaTradotta QUESTION{.english = "Have you tried this one?",
                                   .german = "Schon ausprobiert?",
                                   .french = "As-tu déjà essayé celui-ci ?",
                                   .italian = "Questo l'hai già provato?",
                                   .spanish = "¿Ya has probado este?",
                                   .portuguese = "Já experimentaste este?"};
// The pronouns suit the word for a game: neuter in German, masculine in French. A noun of another
// gender would need other wording.
constexpr StringaTradotta WHERE{.english = "It's waiting for you in the menu.",
                                .german = "Es wartet im Menü auf dich.",
                                .french = "Il t'attend dans le menu.",
                                .italian = "Ti aspetta nel menu.",
                                .spanish = "Te espera en el menú.",
                                .portuguese = "Está à tua espera no menu."};
// The German word means a single advert, while the question further down uses "Werbung",
// advertising in general.
constexpr StringaTradotta ADVERT{.english = "Advert",
                                 .german = "Anzeige",
                                 .french = "Publicité",
                                 .italian = "Pubblicità",
                                 .spanish = "Anuncio",
                                 .portuguese = "Anúncio"};

// ---- The question about personalised adverts ----

constexpr StringaTradotta PRIVACY{.english = "Your privacy",
                                  .german = "Deine Daten",
                                  .french = "Tes données",
                                  .italian = "La tua privacy",
                                  .spanish = "Tu privacidad",
                                  .portuguese = "A tua privacidade"};
// The second sentence is a promise, so the settings must offer a way to change the answer. The
// compiler joins the pieces of a text without adding anything, so each needs its space at the
// break: without it, the German would end in "Einstellungenändern".
constexpr StringaTradotta MAY_WE_CHOOSE{
    .english = "May we choose adverts to match your interests? You can change your answer in the settings at any time.",
    .german =
        "Dürfen wir Werbung nach deinen Interessen auswählen? Du kannst deine Antwort jederzeit in den Einstellungen "
        "ändern.",
    .french =
        "Les publicités peuvent-elles être choisies selon tes centres d'intérêt ? Tu peux changer d'avis à tout "
        "moment dans les réglages.",
    .italian =
        "Possiamo scegliere la pubblicità in base ai tuoi interessi? Puoi cambiare la risposta in qualsiasi "
        "momento nelle impostazioni.",
    .spanish =
        "¿Podemos elegir los anuncios según tus intereses? Puedes cambiar la respuesta en los ajustes cuando "
        "quieras.",
    .portuguese =
        "Podemos escolher os anúncios com base nos teus interesses? Podes mudar a resposta nas definições quando "
        "quiseres."};
// This and the next text answer the question above, so the three should be changed together.
constexpr StringaTradotta ALLOW{.english = "Allow",
                                .german = "Erlauben",
                                .french = "Autoriser",
                                .italian = "Consenti",
                                .spanish = "Permitir",
                                .portuguese = "Permitir"};
// Portuguese has the verb for refusing here, to match "Permitir", where the other languages say a
// polite no.
constexpr StringaTradotta REFUSE{.english = "No, thanks",
                                 .german = "Nein, danke",
                                 .french = "Non, merci",
                                 .italian = "No, grazie",
                                 .spanish = "No, gracias",
                                 .portuguese = "Recusar"};

}  // namespace AdsTexts
