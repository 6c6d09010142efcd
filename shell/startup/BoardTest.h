#pragma once

#include <gmock/gmock.h>

#include "shell/gameview/GameCatalogue.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/startup/StartupTest.h"
#include "toolkit/board/CheckeredBoard.h"

// For tests of the games on a checkered board, in the whole app. Squares are named as they are seen: "a1" is the lower
// left one. No error may be logged.
class BoardTest : public testing::Test {
 protected:
  void TearDown() override {
    // Slow work is reported as an error, too.
    auto isFault = testing::AllOf(testing::StartsWith("E"), testing::Not(testing::HasSubstr(" took ")));
    EXPECT_THAT(store.lines, testing::Not(testing::Contains(isFault)));
  }

  // From the menu, until the game has begun.
  void Open(std::string_view id, Difficulty difficulty) {
    VellumoGameView::instance()->difficulty = difficulty;
    MainView::instance->StartGame(*std::ranges::find(GameCatalogue(), id, &GameInfo::id));
    driver.Wait(3);
  }
  void Close() {
    driver.Tap("Close");
    driver.Expect("Cards");
    driver.Wait(1);
  }

  // A part of the running game.
  template <class T>
  static T& Find() {
    return *Camera::Main()->Object().Root().GetInChildren<T>();
  }

  void Tap(Vec2Int square) { driver.Tap(PlaceOf(square)); }
  // One after the other: "e2 e4".
  void Tap(std::string_view squares) {
    for (std::size_t i = 0; i < squares.size(); i += 3) Tap(Named(squares.substr(i)));
  }
  void Drag(std::string_view from, std::string_view to) { driver.Drag(PlaceOf(Named(from)), PlaceOf(Named(to))); }

  static Vec2Int Named(std::string_view name) { return {name[0] - 'a', name[1] - '1'}; }
  static Vec2 PlaceOf(Vec2Int square) {
    const auto& board = Find<CheckeredBoard>();
    Vec3 seen = Camera::Main()->WorldToViewport(board.Object().ToWorld(board.PlaceOf(square)));
    return {seen.x * 750, (1 - seen.y) * 1334};
  }

  TestStore store;
  NewModels models;
  App app{{.headless = true, .size = {375, 667}, .seed = 1}};
  Driver driver{app};
};
