#pragma once

#include "shell/playtest/GameTest.h"
#include "toolkit/board/CheckeredBoard.h"

// For tests of games on a checkered board. Squares are named as they appear on the screen: "a1" is at the lower left.
class BoardTest : public GameTest {
 protected:
  void Tap(Vec2Int square) { driver.Tap(PlaceOf(square)); }
  // Taps several squares one after the other, such as "e2 e4".
  void Tap(std::string_view squares) {
    for (std::size_t i = 0; i < squares.size(); i += 3) Tap(Named(squares.substr(i)));
  }
  void Drag(std::string_view from, std::string_view to) { driver.Drag(PlaceOf(Named(from)), PlaceOf(Named(to))); }
  // Pauses the app while the finger is still down.
  void DragAndPutAside(std::string_view from, std::string_view to) {
    driver.Press(0, PlaceOf(Named(from)));
    driver.Move(0, PlaceOf(Named(to)), 0.3);
    app.SetPaused(true);
    app.SetPaused(false);
    driver.Wait(1);
  }

  static Vec2Int Named(std::string_view name) { return {name[0] - 'a', name[1] - '1'}; }
  static Vec2 PlaceOf(Vec2Int square) {
    const auto& board = Find<CheckeredBoard>();
    return Seen(board.Object().ToWorld(board.PlaceOf(square)));
  }
};
