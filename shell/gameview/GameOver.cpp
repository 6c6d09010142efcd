/*
 * Runs the two screens that can follow a game: the result with an offer to play again, and the
 * offer of an extra life. Each Show stores a callback and activates the screen, and Answer passes
 * the player's choice to that callback at most once. Scores, result and correct word are filled in
 * by separate calls. While active, both screens fade out under popups in their frame handler.
 */
#include "shell/gameview/GameOver.h"

#include <fmt/format.h>

#include "engine/base/Text.h"
#include "engine/ui/Layout.h"
#include "foundation/Enforce.h"
#include "foundation/Log.h"
#include "foundation/Statistics.h"
#include "shell/gameview/GameScore.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/StatisticsPopupView.h"
#include "toolkit/scene/Children.h"

namespace {

// As long as a popup takes to appear and disappear, so that the background stays equally dark.
constexpr float SECONDS_TO_GIVE_WAY = 0.3f, SECONDS_TO_RETURN = 0.2f;

void SetText(const Ref<Label>& label, double score) {
  if (Enforce::NotNull(label)) label->SetText(ScoreToString(score));
}

// Called in every frame. Fades the screen out while there is a popup over it, and in again afterwards.
void GiveWayToPopups(const SceneObject& screen) {
  bool isCovered = PopupManager::instance->hasOpenPopups();
  // Unscaled time keeps the fade going even if game time is slowed or stopped. A frame of 0.03 s
  // changes the opacity by -0.1 when covered and by +0.15 when returning.
  float change = Clock::Get().UnscaledDeltaTime() / (isCovered ? -SECONDS_TO_GIVE_WAY : SECONDS_TO_RETURN);
  for (const auto& part : screen.Children()) {
    float& opacity = part->GetOrAdd<CanvasGroup>().opacity;
    // The change is added in every frame, even long after a fade has finished, so the clamp is
    // what holds the opacity at 0 or 1.
    opacity = std::clamp(opacity + change, 0.f, 1.f);
  }
}

}  // namespace

void Letter::SetLetter(char32_t letter) {
  if (text) text->SetText(ToUtf8(std::u32string{ToUpperSafe(letter)}));
}

void GameOver::Show(const GameInfo& newGameInfo, Difficulty newDifficulty, std::function<void(bool)> onCompletion) {
  gameInfo = newGameInfo;
  difficulty = newDifficulty;
  *onCompletionCallback = std::move(onCompletion);
  if (head) head->color = gameInfo.gameColor;
  if (statsButton) {
    // Needs the id and difficulty stored above; the button stays hidden while there are no
    // statistics for that difficulty.
    statsButton->SetActive(gameInfo.hasStatistics && !Statistics::GetStatistics(gameInfo.id, difficulty).empty());
  }
  Object().SetActive(true);
}

// The difficulty passed here only selects the label. The statistics popup uses the one given to
// Show, so callers must pass the same value to both.
void GameOver::FillScores(double score, TemporalHighscores& bests, Difficulty newDifficulty) {
  SetText(scoreText, score);
  SetText(highTodayText, bests.GetTodayAsDouble());
  SetText(highThisWeekText, bests.GetWeekAsDouble());
  SetText(highAllTimeText, bests.GetAllTimeAsDouble());
  if (easy) easy->SetActive(newDifficulty == Difficulty::Easy);
  if (medium) medium->SetActive(newDifficulty == Difficulty::Medium);
  if (hard) hard->SetActive(newDifficulty == Difficulty::Hard);
}

void GameOver::SetResult(bool isWon, bool isNewBest) {
  overTitle->SetActive(!isWon);
  wonTitle->SetActive(isWon);
  newBest->SetActive(isNewBest);
  // Exactly one picture is shown. A lost game with a new best gets the cheerful one, although its
  // title is still the one for losing.
  cheerfulPicture->SetActive(isWon || isNewBest);
  calmPicture->SetActive(!isWon && !isNewBest);
}

void GameOver::SetCorrectWord(std::string_view word) {
  const PrefixedLog log("SetCorrectWord()");
  log.Info("word:" + std::string(word));
  if (!Enforce::NotNull(correctWord) || !Enforce::NotNull(letterRow)) return;
  correctWord->SetActive(true);
  if (consolation) consolation->SetActive(false);
  // Split by code points, not bytes, so that a letter such as "é", which can take two bytes in
  // UTF-8, gets a single tile.
  std::u32string letters = ToCodePoints(word);
  int previousTiles = letterRow->ChildCount();
  log.Info(fmt::format("n:{}, previousTilesN:{}, diff:{}", letters.size(), previousTiles,
                       int(letters.size()) - previousTiles));
  std::vector<Ref<Letter>> tiles = Utils::SetNumChildren<Letter>(*letterRow, int(letters.size()));
  // The loop below indexes the tiles by letter, so it must not run with fewer tiles than letters.
  if (!Enforce::GreaterThanOrEqual(tiles.size(), letters.size())) return;
  for (std::size_t i = 0; i < letters.size(); ++i) tiles[i]->SetLetter(letters[i]);
  // Long words shrink to the width of the panel.
  float width = PlaceOf(*letterRow).Size().x;
  // With a width of 600, content of 800 gives a scale of 0.75, while content of 400 gives 600 /
  // 600 = 1, so short words are not enlarged.
  letterRow->SetLocalScale(width / std::max(width, letterRow->Get<RowLayout>()->ContentSize(0).x));
}

void GameOver::HideCorrectWord() {
  if (correctWord) correctWord->SetActive(false);
  if (consolation) consolation->SetActive(true);
}

void GameOver::OnFrame() { GiveWayToPopups(Object()); }

void GameOver::OnStatisticsButtonClicked() { StatisticsPopupView::Open(gameInfo, difficulty, nullptr); }

void GameOver::Answer(bool playAgain) {
  // Removed before it is called, as a second finger on the other button must not start a second game.
  auto callback = std::exchange(*onCompletionCallback, nullptr);
  // The stored callback is already empty here, so the call may set a new one through Show without
  // losing it afterwards.
  if (callback) callback(playAgain);
}

void GameOverExtraLife::SetDescription(bool gameIsScoreBased) {
  for (const auto& part : {scoreBasedGamesText, scoreBasedGamesDescription}) {
    if (Enforce::NotNull(part)) part->SetActive(gameIsScoreBased);
  }
  for (const auto& part : {nonScoreBasedGamesText, nonScoreBasedGamesDescription}) {
    if (Enforce::NotNull(part)) part->SetActive(!gameIsScoreBased);
  }
}

void GameOverExtraLife::Show(bool gameIsScoreBased, std::function<void(bool)> completionCallback) {
  SetDescription(gameIsScoreBased);
  *onCompletionCallback = std::move(completionCallback);
  Object().SetActive(true);
}

void GameOverExtraLife::OnFrame() { GiveWayToPopups(Object()); }

void GameOverExtraLife::Answer(bool saveMe) {
  // Emptied before the call, so a second answer finds nothing to call and is ignored.
  auto callback = std::exchange(*onCompletionCallback, nullptr);
  if (callback) callback(saveMe);
}
