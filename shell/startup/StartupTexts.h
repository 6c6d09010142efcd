/*
 * Holds the words of the welcome in six languages: a greeting, the note on the terms, the question
 * about ads and its two answers. They are compile-time constants, so including them costs no setup
 * at startup. The startup tests find the popup and its buttons by the English words, so a change
 * there has to be made in the tests as well.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace StartupTexts {

// ---- The welcome ----

constexpr StringaTradotta WELCOME{.english = "Welcome to Vellumo!",
                                  .german = "Willkommen bei Vellumo!",
                                  .french = "Bienvenue dans Vellumo !",
                                  .italian = "Ti diamo il benvenuto!",
                                  .spanish = "¡Te damos la bienvenida!",
                                  .portuguese = "Boas-vindas ao Vellumo!"};
// Every translation marks the terms with link t and the privacy policy with link p, and a new one
// needs the same two marks. The English line break puts both links on the second line, where a
// startup test taps them at fixed points, so new wording may move them away from there. Adjacent
// literals are joined without a gap, so a part that ends between words needs its own space at the
// end.
constexpr StringaTradotta CONSENT{
    .english = "By playing you accept our\n<link=t>Terms of Use</link> and <link=p>Privacy Policy</link>.",
    .german =
        "Wenn du spielst, akzeptierst du unsere <link=t>Nutzungsbedingungen</link> und "
        "<link=p>Datenschutzerklärung</link>.",
    .french =
        "En jouant, tu acceptes nos <link=t>conditions d'utilisation</link> et nos <link=p>règles de "
        "confidentialité</link>.",
    .italian = "Giocando accetti le nostre\n<link=t>condizioni d'uso</link> e la <link=p>privacy policy</link>.",
    .spanish =
        "Al jugar aceptas nuestras <link=t>condiciones de uso</link> y la <link=p>política de "
        "privacidad</link>.",
    .portuguese =
        "Ao jogar, aceitas as nossas <link=t>condições de utilização</link> e a <link=p>política de "
        "privacidade</link>."};
// Only this is what the two buttons answer. The terms are accepted by playing, whichever button is
// chosen.
constexpr StringaTradotta QUESTION{
    .english = "May we choose ads to suit you?\nYou can change this in the settings.",
    .german = "Personalisierte Werbung erlauben?\nDu kannst das jederzeit ändern.",
    .french = "Des pubs choisies pour toi ?\nModifiable dans les réglages.",
    .italian = "Possiamo scegliere annunci adatti a te?\nPuoi cambiare idea nelle impostazioni.",
    .spanish = "¿Podemos elegir anuncios para ti?\nPuedes cambiarlo en los ajustes.",
    .portuguese = "Podemos personalizar os anúncios?\nPodes mudar isto nas definições."};
// Leads to the menu just as the other answer does, but leaves targetedAds false.
constexpr StringaTradotta REJECT{.english = "No, thanks",
                                 .german = "Nein, danke",
                                 .french = "Non, merci",
                                 .italian = "No, grazie",
                                 .spanish = "No, gracias",
                                 .portuguese = "Recusar"};
constexpr StringaTradotta ACCEPT{.english = "Accept",
                                 .german = "Erlauben",
                                 .french = "Accepter",
                                 .italian = "Accetta",
                                 .spanish = "Aceptar",
                                 .portuguese = "Aceitar"};

}  // namespace StartupTexts
