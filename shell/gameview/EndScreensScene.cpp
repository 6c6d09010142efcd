/*
 * Builds the panels that end a game or offer an extra life, and stores them in the
 * VellumoGameView. AddEndScreens is the way in. Its builders get an inactive popup from AddScreen,
 * add a GameOver or GameOverExtraLife component to it, and give that component references to the
 * parts that vary from game to game. Parts that exclude each other, such as two titles, are all
 * created in the same place, so that the component can choose between them without building
 * anything.
 */
#include "shell/gameview/GameFrameScene.h"
#include "shell/gameview/GameViewTexts.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/match/DifficultyName.h"
#include "toolkit/look/Confetti.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PopupPanel.h"

namespace {

// The height of the coloured head at the top of the panels, in canvas units.
constexpr float HEAD = 340;
// Each height must leave room for the fixed positions below. On the score panel the difficulty
// ends at 768 + 48 = 816, and the buttons begin at 1008 - 106 - 52 = 850.
constexpr float SCORE_PANEL = 1008, PLAIN_PANEL = 764, LIFE_PANEL = 834;
constexpr float BUTTONS_ABOVE = 106;  // from the bottom to the centre of the buttons
constexpr float ROW = 72;
// The height of the row of letters. The tiles are 6 less, so they keep a little space within it.
constexpr float LETTER = 72;

// A panel that the frame shows by activating it.
struct Screen {
  SceneObject& object;
  SceneObject& panel;
  Image& head;
  Image& picture;
};
Screen AddScreen(SceneObject& canvas, const char* name, float height, const char* picture) {
  auto [object, panel] = AddPopupPanel(canvas, name, height, Overlay::Comes::Unasked);
  // With the transition tied to enabling and the object inactive from the start, the frame needs
  // no other call than SetActive to bring the screen in.
  object.Get<BTransition>()->onEnable = true;
  object.SetActive(false);
  Image& head = AddPopupHead(panel, PopupHead::High, Look::SUN);
  // Ends at 12 + 288 = 300, so the picture stays within the head, which is 340 high.
  return {object, panel, head, AddImage(panel, "Picture", InPanel(0, 12, {384, 288}), picture)};
}

// For buttons that lead away from the screen: once used they lock, so a second tap doesn't run the
// callback again. Returns the button so that the callback can be bound in the same statement.
BButton& Lock(BButton& button) {
  button.lockButtonAfterInteraction = true;
  return button;
}

// Adds what the end screens have in common. The row of buttons hangs from the bottom edge, so it
// fits panels of different heights. The remaining fields of GameOver are left for the caller to
// fill in, as they differ between the screens.
GameOver& AddGameOver(const Screen& screen, const StringaTradotta& playAgain = GameViewTexts::PLAY_AGAIN) {
  auto& gameOver = screen.object.Add<GameOver>();
  gameOver.head = screen.head;
  // The buttons stay centred if there is none for statistics.
  SceneObject& row = AddElement(screen.panel, "Buttons", At(BOTTOM, {0, BUTTONS_ABOVE}, {PANEL_WIDTH, 104}));
  // With three buttons the row takes 92 + 16 + 382 + 16 + 92 = 598 units, and without statistics
  // 490. The layout sets the positions, so the buttons themselves give none.
  row.Add<RowLayout>(LineSettings{.spacing = 16});
  BButton& home = AddRoundButton(row, "Home", At(CENTER, {}, {92, 92}), "home", Look::SAND);
  Lock(home).callback.onTap.Bind(&gameOver, &GameOver::OnCloseClick);
  BButton& again = AddPaperButton(row, "PlayAgain", At(CENTER, {}, {382, 104}), playAgain.GetStringaTradotta());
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
  // The picture from AddScreen serves as the cheerful one. The calm one covers much the same area,
  // so the two are alternatives.
  gameOver.cheerfulPicture = screen.picture.Object();
  gameOver.calmPicture = AddImage(panel, "CalmPicture", InPanel(0, 50, {224, 250}), "kit/mark").Object();
  // Both titles get the same place, so no more than one may be active at a time.
  auto addTitle = [&](const StringaTradotta& title) -> SceneObject& {
    constexpr TextStyle STYLE{.size = 44, .weight = FontWeight::Bold, .smallest = 0.85f};
    return AddLabel(panel, "Title", InPanel(0, 364, {558, 52}), title.GetStringaTradotta(), STYLE).Object();
  };
  gameOver.overTitle = addTitle(GameViewTexts::GAME_OVER);
  gameOver.wonTitle = addTitle(GameViewTexts::WELL_DONE);
  gameOver.scoreText = AddLabel(panel, "Score", InPanel(0, 414, {558, 96}), "", Look::FINAL_SCORE);
  // Starts at 340 - 52 = 288, still inside the head. The success screen puts its banner in the
  // same place.
  gameOver.newBest = AddNewBest(panel, InPanel(0, HEAD - 52, NEW_BEST_SIZE));

  SceneObject& bests = AddImage(panel, "Bests", InPanel(0, 528, {558, 3 * ROW}), "kit/round-24", Look::SAND).Object();
  auto addRow = [&](int row, const char* icon, const StringaTradotta& caption) {
    // The middle of the row, measured downwards from the top of the box: -36, -108 and -180. The
    // three rows fill its height of 3 * 72 = 216.
    float y = -ROW * (float(row) + 0.5f);
    // The line lies on the row's upper edge, at -72 and -144. The first row has none, as the box
    // itself ends there.
    if (row > 0) AddBox(bests, "Line", At(TOP, {0, y + ROW / 2}, {510, 3}), Look::LINE);
    AddImage(bests, "Icon", At(TOP_LEFT, {46, y}, {42, 42}), std::string("kit/icon-") + icon, Look::INK);
    AddLabel(bests, "Caption", At(TOP_LEFT, {206, y}, {240, 40}), caption.GetStringaTradotta(),
             Look::Left({.size = 28, .smallest = 0.85f}));
    TextStyle right{.size = 32, .weight = FontWeight::Bold, .align = TextAlign::Right};
    return Ref(AddLabel(bests, "Best", At(TOP_RIGHT, {-138, y}, {220, 40}), "", right));
  };
  gameOver.highTodayText = addRow(0, "clock", GameViewTexts::TODAY);
  gameOver.highThisWeekText = addRow(1, "calendar", GameViewTexts::THIS_WEEK);
  gameOver.highAllTimeText = addRow(2, "crown", GameViewTexts::ALL_TIME);

  // The three pills share one place too, and each is kept in a field of its own, so that the one
  // for the game's difficulty can be shown.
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

// AddEndScreens fills this in by position. The fields have the same type, so the compiler wouldn't
// notice if two were swapped.
struct Words {
  StringaTradotta title, text, playAgain;
};
GameOver& AddPlainGameOver(SceneObject& canvas, const char* name, const char* picture, const Words& words) {
  Screen screen = AddScreen(canvas, name, PLAIN_PANEL, picture);
  // Placed relative to the head: the title takes 364 to 428 and the text 438 to 518, which leaves
  // a gap before the buttons at 764 - 106 - 52 = 606.
  AddLabel(screen.panel, "Title", InPanel(0, HEAD + 24, {558, 64}), words.title.GetStringaTradotta(), Look::TITLE);
  AddLabel(screen.panel, "Text", InPanel(0, HEAD + 98, {500, 80}), words.text.GetStringaTradotta(), Look::BODY,
           Look::INK_SOFT);
  return AddGameOver(screen, words.playAgain);
}

// Needs a screen from AddPlainGameOver, as it finds the panel and the text in it by their names.
// Renaming either there breaks this.
void AddMissedWord(GameOver& gameOver) {
  SceneObject& panel = *gameOver.Object().Find("Panel");
  // The word replaces the text that consoles the player.
  SceneObject& word = AddElement(panel, "CorrectWord", InPanel(0, HEAD + 92, {620, 130}));
  AddLabel(word, "Caption", At(TOP, {0, -18}, {558, 36}), GameViewTexts::THE_WORD_WAS.GetStringaTradotta(), Look::BODY,
           Look::INK_SOFT);
  SceneObject& row = AddElement(word, "Letters", At(BOTTOM, {0, 40}, {600, LETTER}));
  // With tiles of 60 and gaps of 6, nine letters need 9 * 60 + 8 * 6 = 588 of the 600 units.
  row.Add<RowLayout>(LineSettings{.spacing = 6});
  SceneObject& tile = AddImage(row, "Letter", At(CENTER, {}, {60, LETTER - 6}), "kit/key", Look::CARD).Object();
  auto& letter = tile.Add<Letter>();
  letter.text = AddLabel(tile, "Text", Filling(), "", {.size = 40, .weight = FontWeight::Bold});
  gameOver.correctWord = word;
  gameOver.letterRow = row;
  gameOver.consolation = panel.Find("Text");
  // Hidden at first, since it takes 432 to 562 and so covers the text at 438 to 518. Whoever shows
  // one has to hide the other, which is why GameOver gets both.
  word.SetActive(false);
}

GameOverExtraLife& AddExtraLife(SceneObject& canvas) {
  Screen screen = AddScreen(canvas, "ExtraLife", LIFE_PANEL, "kit/pic-life");
  SceneObject& panel = screen.panel;
  auto& offer = screen.object.Add<GameOverExtraLife>();
  offer.head = screen.head;
  // Title and text exist in two versions at the same place, one pair for games with a score and
  // one for the others. The pairs are stored separately, so that the offer can show the one that
  // fits.
  auto addTitle = [&](const StringaTradotta& text) {
    return Ref(AddLabel(panel, "Title", InPanel(0, 366, {558, 64}), text.GetStringaTradotta(), Look::TITLE).Object());
  };
  auto addText = [&](const StringaTradotta& text) {
    return Ref(
        AddLabel(panel, "Text", InPanel(0, 442, {440, 80}), text.GetStringaTradotta(), Look::BODY, Look::INK_SOFT)
            .Object());
  };
  offer.scoreBasedGamesText = addTitle(GameViewTexts::KEEP_GOING);
  offer.scoreBasedGamesDescription = addText(GameViewTexts::KEEP_SCORE);
  offer.nonScoreBasedGamesText = addTitle(GameViewTexts::ONE_MORE_CHANCE);
  offer.nonScoreBasedGamesDescription = addText(GameViewTexts::EXTRA_LIFE);

  // The buttons are stacked here and not in a row. This one ends at 572 + 104 = 676, the next
  // takes 708 to 788, and 46 units remain below it.
  BButton& saveMe = AddPaperButton(panel, "SaveMe", InPanel(0, 572, {506, 104}),
                                   GameViewTexts::SAVE_ME.GetStringaTradotta(), Look::PRIMARY, "ad");
  saveMe.callback.onTap.Bind(&offer, &GameOverExtraLife::OnSaveMeClick);
  // This leads to the game's end screen and not directly home, so the button only says that the player declines.
  BButton& home = AddPaperButton(panel, "Home", InPanel(0, 708, {322, 80}),
                                 GameViewTexts::NO_THANKS.GetStringaTradotta(), Look::SAND);
  home.callback.onTap.Bind(&offer, &GameOverExtraLife::OnHomeClick);
  return offer;
}

}  // namespace

// Lies outside the anonymous namespace, so other files can add the same banner. The caller chooses
// the place, and gets the banner's object to switch it on and off.
SceneObject& AddNewBest(SceneObject& parent, const Placement& place) {
  SceneObject& banner = AddImage(parent, "NewBest", place, "kit/banner-new").Object();
  AddLabel(banner, "Text", Filling({.left = 26, .right = 26, .bottom = 8}),
           GameViewTexts::NEW_BEST.GetStringaTradotta(), {.size = 28, .weight = FontWeight::Bold, .smallest = 0.7f});
  return banner;
}

// The frame's four fields are set here, so this must run before the frame shows an end screen.
void AddEndScreens(SceneObject& canvas, VellumoGameView& frame) {
  frame.gameOverSuccess = AddPlainGameOver(canvas, "GameOverSuccess", "kit/pic-success",
                                           {GameViewTexts::WELL_DONE, GameViewTexts::SOLVED, GameViewTexts::NEXT_ONE});
  frame.gameOverSuccess->newBest =
      AddNewBest(*frame.gameOverSuccess->Object().Find("Panel"), InPanel(0, HEAD - 52, NEW_BEST_SIZE));
  // A third of the panel's height, about 255 units, above the centre. If the panel is centred,
  // that is some 127 below its top edge and so within the head.
  AddConfetti(frame.gameOverSuccess->Object(), At(CENTER, {0, PLAIN_PANEL / 3}, {}));
  frame.gameOverFail =
      AddPlainGameOver(canvas, "GameOverFail", "kit/pic-fail",
                       {GameViewTexts::GAME_OVER, GameViewTexts::TRY_AGAIN, GameViewTexts::PLAY_AGAIN});
  // Called for this screen alone, as the word is of interest when the player has failed to find
  // it.
  AddMissedWord(*frame.gameOverFail);
  frame.gameOverWithScore = AddGameOverWithScore(canvas);
  frame.gameOverExtraLife = AddExtraLife(canvas);
}
