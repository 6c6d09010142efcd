#include "shell/gameview/GameFrameScene.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/match/DifficultyName.h"
#include "toolkit/look/Confetti.h"
#include "toolkit/look/PopupPanel.h"

namespace {

// From the upper side of the panels, in canvas units.
constexpr float HEAD = 340;
constexpr float SCORE_PANEL = 1008, PLAIN_PANEL = 764, LIFE_PANEL = 834;
constexpr float BUTTONS_ABOVE = 106;  // of the buttons' middle, from the lower side
constexpr float ROW = 72;
constexpr float LETTER = 72;

constexpr StringaTradotta WELL_DONE{.english = "Well done!",
                                    .german = "Gut gemacht!",
                                    .french = "Bien joué !",
                                    .italian = "Ben fatto!",
                                    .spanish = "¡Bien hecho!",
                                    .portuguese = "Muito bem!"};
constexpr StringaTradotta GAME_OVER{.english = "Game over",
                                    .german = "Spiel vorbei",
                                    .french = "Partie terminée",
                                    .italian = "Partita finita",
                                    .spanish = "Fin del juego",
                                    .portuguese = "Fim do jogo"};
constexpr StringaTradotta SOLVED{.english = "You solved it.\nReady for the next one?",
                                 .german = "Gelöst! Bereit für das nächste?",
                                 .french = "Résolu ! On passe au suivant ?",
                                 .italian = "Risolto! Pronto per il prossimo?",
                                 .spanish = "¡Resuelto! ¿Vamos a por el siguiente?",
                                 .portuguese = "Resolvido! Vamos ao próximo?"};
constexpr StringaTradotta TRY_AGAIN{.english = "So close. Give it another try!",
                                    .german = "Knapp daneben. Versuch es noch einmal!",
                                    .french = "Tout près du but. Essaie encore !",
                                    .italian = "C'eri quasi. Riprova!",
                                    .spanish = "Casi lo logras. ¡Inténtalo otra vez!",
                                    .portuguese = "Foi por pouco. Tenta outra vez!"};
constexpr StringaTradotta THE_WORD_WAS{.english = "The word was",
                                       .german = "Das Wort war",
                                       .french = "Le mot était",
                                       .italian = "La parola era",
                                       .spanish = "La palabra era",
                                       .portuguese = "A palavra era"};
constexpr StringaTradotta PLAY_AGAIN{.english = "Play again",
                                     .german = "Noch einmal",
                                     .french = "Rejouer",
                                     .italian = "Gioca ancora",
                                     .spanish = "Otra vez",
                                     .portuguese = "Jogar de novo"};
constexpr StringaTradotta NEW_BEST{.english = "New best!",
                                   .german = "Neuer Rekord!",
                                   .french = "Record !",
                                   .italian = "Nuovo record!",
                                   .spanish = "¡Récord!",
                                   .portuguese = "Novo recorde!"};
constexpr StringaTradotta TODAY{.english = "Today",
                                .german = "Heute",
                                .french = "Aujourd'hui",
                                .italian = "Oggi",
                                .spanish = "Hoy",
                                .portuguese = "Hoje"};
constexpr StringaTradotta THIS_WEEK{.english = "This week",
                                    .german = "Diese Woche",
                                    .french = "Cette semaine",
                                    .italian = "Questa settimana",
                                    .spanish = "Esta semana",
                                    .portuguese = "Esta semana"};
constexpr StringaTradotta ALL_TIME{.english = "All time",
                                   .german = "Insgesamt",
                                   .french = "Record absolu",
                                   .italian = "Di sempre",
                                   .spanish = "Histórico",
                                   .portuguese = "De sempre"};

constexpr StringaTradotta KEEP_GOING{.english = "Keep going?",
                                     .german = "Weitermachen?",
                                     .french = "Continuer ?",
                                     .italian = "Vuoi continuare?",
                                     .spanish = "¿Seguir jugando?",
                                     .portuguese = "Continuar?"};
constexpr StringaTradotta KEEP_SCORE{.english = "Watch an ad and play on with your score.",
                                     .german = "Sieh dir eine Werbung an und spiele mit deinen Punkten weiter.",
                                     .french = "Regarde une pub et continue avec ton score.",
                                     .italian = "Guarda un annuncio e continua con il tuo punteggio.",
                                     .spanish = "Mira un anuncio y sigue con tu puntuación.",
                                     .portuguese = "Vê um anúncio e continua com a tua pontuação."};
constexpr StringaTradotta ONE_MORE_CHANCE{.english = "One more chance?",
                                          .german = "Noch eine Chance?",
                                          .french = "Une autre chance ?",
                                          .italian = "Un'altra possibilità?",
                                          .spanish = "¿Otra oportunidad?",
                                          .portuguese = "Outra oportunidade?"};
constexpr StringaTradotta EXTRA_LIFE{.english = "Watch an ad to get\nan extra life.",
                                     .german = "Sieh dir eine Werbung an und erhalte ein Extraleben.",
                                     .french = "Regarde une pub pour gagner une vie.",
                                     .italian = "Guarda un annuncio per avere una vita in più.",
                                     .spanish = "Mira un anuncio y consigue una vida extra.",
                                     .portuguese = "Vê um anúncio e ganha uma vida extra."};
constexpr StringaTradotta SAVE_ME{.english = "Save me",
                                  .german = "Rette mich",
                                  .french = "Sauve-moi",
                                  .italian = "Salvami",
                                  .spanish = "Sálvame",
                                  .portuguese = "Salva-me"};
constexpr StringaTradotta NO_THANKS{.english = "No, thanks",
                                    .german = "Nein, danke",
                                    .french = "Non, merci",
                                    .italian = "No, grazie",
                                    .spanish = "No, gracias",
                                    .portuguese = "Não, obrigado"};

// A panel that the frame simply switches on.
struct Screen {
  SceneObject& object;
  SceneObject& panel;
  Image& head;
  Image& picture;
};
Screen AddScreen(SceneObject& canvas, const char* name, float height, const char* picture) {
  auto [object, panel] = AddPopupPanel(canvas, name, height, Overlay::Comes::Unasked);
  object.Get<BTransition>()->onEnable = true;
  object.SetActive(false);
  Image& head = AddPopupHead(panel, PopupHead::High, Look::SUN);
  return {object, panel, head, AddImage(panel, "Picture", InPanel(0, 12, {384, 288}), picture)};
}

BButton& Lock(BButton& button) {
  button.lockButtonAfterInteraction = true;
  return button;
}

GameOver& AddGameOver(const Screen& screen) {
  auto& gameOver = screen.object.Add<GameOver>();
  gameOver.head = screen.head;
  // They stay in the middle when there are no statistics.
  SceneObject& row = AddElement(screen.panel, "Buttons", At(BOTTOM, {0, BUTTONS_ABOVE}, {PANEL_WIDTH, 104}));
  row.Add<RowLayout>(LineSettings{.spacing = 16});
  BButton& home = AddRoundButton(row, "Home", At(CENTER, {}, {92, 92}), "home", Look::SAND);
  Lock(home).callback.onTap.Bind(&gameOver, &GameOver::OnCloseClick);
  BButton& again = AddPaperButton(row, "PlayAgain", At(CENTER, {}, {382, 104}), PLAY_AGAIN.GetStringaTradotta());
  Lock(again).callback.onTap.Bind(&gameOver, &GameOver::OnPlayAgainClick);
  BButton& statistics = AddRoundButton(row, "Statistics", At(CENTER, {}, {92, 92}), "statistics", Look::SAND);
  Lock(statistics).callback.onTap.Bind(&gameOver, &GameOver::OnStatisticsButtonClicked);
  gameOver.statsButton = statistics.Object();
  return gameOver;
}

GameOver& AddGameOverWithScore(SceneObject& canvas) {
  Screen screen = AddScreen(canvas, "GameOverWithScore", SCORE_PANEL, "kit/pic-success");
  SceneObject& panel = screen.panel;
  GameOver& gameOver = AddGameOver(screen);
  gameOver.cheerfulPicture = screen.picture.Object();
  gameOver.calmPicture = AddImage(panel, "CalmPicture", InPanel(0, 50, {224, 250}), "kit/mark").Object();
  auto addTitle = [&](const StringaTradotta& title) -> SceneObject& {
    constexpr TextStyle STYLE{.size = 44, .weight = FontWeight::Bold, .smallest = 0.85f};
    return AddLabel(panel, "Title", InPanel(0, 364, {558, 52}), title.GetStringaTradotta(), STYLE).Object();
  };
  gameOver.overTitle = addTitle(GAME_OVER);
  gameOver.wonTitle = addTitle(WELL_DONE);
  gameOver.scoreText = AddLabel(panel, "Score", InPanel(0, 414, {558, 96}), "", Look::FINAL_SCORE);
  gameOver.newBest = AddNewBest(panel, InPanel(0, HEAD - 52, NEW_BEST_SIZE));

  SceneObject& bests = AddImage(panel, "Bests", InPanel(0, 528, {558, 3 * ROW}), "kit/round-24", Look::SAND).Object();
  auto addRow = [&](int row, const char* icon, const StringaTradotta& caption) {
    float y = -ROW * (float(row) + 0.5f);
    if (row > 0) AddBox(bests, "Line", At(TOP, {0, y + ROW / 2}, {510, 3}), Look::LINE);
    AddImage(bests, "Icon", At(TOP_LEFT, {46, y}, {42, 42}), std::string("kit/icon-") + icon, Look::INK);
    AddLabel(bests, "Caption", At(TOP_LEFT, {206, y}, {240, 40}), caption.GetStringaTradotta(),
             Look::Left({.size = 28, .smallest = 0.85f}));
    TextStyle right{.size = 32, .weight = FontWeight::Bold, .align = TextAlign::Right};
    return Ref(AddLabel(bests, "Best", At(TOP_RIGHT, {-138, y}, {220, 40}), "", right));
  };
  gameOver.highTodayText = addRow(0, "clock", TODAY);
  gameOver.highThisWeekText = addRow(1, "calendar", THIS_WEEK);
  gameOver.highAllTimeText = addRow(2, "crown", ALL_TIME);

  auto addDifficulty = [&](Difficulty difficulty, Color color) {
    SceneObject& pill = AddImage(panel, "Difficulty", InPanel(0, 768, {168, 48}), "kit/round-24", color).Object();
    AddLabel(pill, "Text", Filling({.left = 12, .right = 12}), DifficultyName(difficulty), Look::LABEL);
    return Ref(pill);
  };
  gameOver.easy = addDifficulty(Difficulty::Easy, Look::EASY);
  gameOver.medium = addDifficulty(Difficulty::Medium, Look::MEDIUM);
  gameOver.hard = addDifficulty(Difficulty::Hard, Look::HARD);
  return gameOver;
}

GameOver& AddPlainGameOver(SceneObject& canvas, const char* name, const char* picture, const StringaTradotta& title,
                           const StringaTradotta& text) {
  Screen screen = AddScreen(canvas, name, PLAIN_PANEL, picture);
  AddLabel(screen.panel, "Title", InPanel(0, HEAD + 24, {558, 64}), title.GetStringaTradotta(), Look::TITLE);
  AddLabel(screen.panel, "Text", InPanel(0, HEAD + 98, {500, 80}), text.GetStringaTradotta(), Look::BODY,
           Look::INK_SOFT);
  return AddGameOver(screen);
}

void AddMissedWord(GameOver& gameOver) {
  SceneObject& panel = *gameOver.Object().Find("Panel");
  // Stands in the place of the text.
  SceneObject& word = AddElement(panel, "CorrectWord", InPanel(0, HEAD + 92, {620, 130}));
  AddLabel(word, "Caption", At(TOP, {0, -18}, {558, 36}), THE_WORD_WAS.GetStringaTradotta(), Look::BODY,
           Look::INK_SOFT);
  SceneObject& row = AddElement(word, "Letters", At(BOTTOM, {0, 40}, {600, LETTER}));
  row.Add<RowLayout>(LineSettings{.spacing = 6});
  SceneObject& tile = AddImage(row, "Letter", At(CENTER, {}, {60, LETTER - 6}), "kit/key", Look::CARD).Object();
  auto& letter = tile.Add<Letter>();
  letter.text = AddLabel(tile, "Text", Filling(), "", {.size = 40, .weight = FontWeight::Bold});
  gameOver.correctWord = word;
  gameOver.letterRow = row;
  gameOver.consolation = panel.Find("Text");
  word.SetActive(false);
}

GameOverExtraLife& AddExtraLife(SceneObject& canvas) {
  Screen screen = AddScreen(canvas, "ExtraLife", LIFE_PANEL, "kit/pic-life");
  SceneObject& panel = screen.panel;
  auto& offer = screen.object.Add<GameOverExtraLife>();
  offer.head = screen.head;
  auto addTitle = [&](const StringaTradotta& text) {
    return Ref(AddLabel(panel, "Title", InPanel(0, 366, {558, 64}), text.GetStringaTradotta(), Look::TITLE).Object());
  };
  auto addText = [&](const StringaTradotta& text) {
    return Ref(
        AddLabel(panel, "Text", InPanel(0, 442, {440, 80}), text.GetStringaTradotta(), Look::BODY, Look::INK_SOFT)
            .Object());
  };
  offer.scoreBasedGamesText = addTitle(KEEP_GOING);
  offer.scoreBasedGamesDescription = addText(KEEP_SCORE);
  offer.nonScoreBasedGamesText = addTitle(ONE_MORE_CHANCE);
  offer.nonScoreBasedGamesDescription = addText(EXTRA_LIFE);

  BButton& saveMe =
      AddPaperButton(panel, "SaveMe", InPanel(0, 572, {506, 104}), SAVE_ME.GetStringaTradotta(), Look::PRIMARY, "ad");
  saveMe.callback.onTap.Bind(&offer, &GameOverExtraLife::OnSaveMeClick);
  // The way home leads over the game's end screen, so the button promises no more than to decline.
  BButton& home = AddPaperButton(panel, "Home", InPanel(0, 708, {322, 80}), NO_THANKS.GetStringaTradotta(), Look::SAND);
  home.callback.onTap.Bind(&offer, &GameOverExtraLife::OnHomeClick);
  return offer;
}

}  // namespace

SceneObject& AddNewBest(SceneObject& parent, const Placement& place) {
  SceneObject& banner = AddImage(parent, "NewBest", place, "kit/banner-new").Object();
  AddLabel(banner, "Text", Filling({.left = 26, .right = 26, .bottom = 8}), NEW_BEST.GetStringaTradotta(),
           {.size = 28, .weight = FontWeight::Bold, .smallest = 0.7f});
  return banner;
}

void AddEndScreens(SceneObject& canvas, VellumoGameView& frame) {
  frame.gameOverSuccess = AddPlainGameOver(canvas, "GameOverSuccess", "kit/pic-success", WELL_DONE, SOLVED);
  frame.gameOverSuccess->newBest =
      AddNewBest(*frame.gameOverSuccess->Object().Find("Panel"), InPanel(0, HEAD - 52, NEW_BEST_SIZE));
  AddConfetti(frame.gameOverSuccess->Object(), At(CENTER, {0, PLAIN_PANEL / 3}, {}));
  frame.gameOverFail = AddPlainGameOver(canvas, "GameOverFail", "kit/pic-fail", GAME_OVER, TRY_AGAIN);
  AddMissedWord(*frame.gameOverFail);
  frame.gameOverWithScore = AddGameOverWithScore(canvas);
  frame.gameOverExtraLife = AddExtraLife(canvas);
}
