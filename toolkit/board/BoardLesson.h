#pragma once

#include "toolkit/board/CheckeredBoard.h"
#include "toolkit/tutorial/TutorialPages.h"

// A tutorial page that shows a part of a checkered board, on which a hand moves pieces.
class BoardLesson {
 public:
  // The time from the hand's tap on a piece until the piece has arrived.
  static constexpr float MOVE_SECONDS = 1.2f;

  BoardLesson(SceneObject& tutorial, const StringaTradotta& text, float seconds,
              const CheckeredBoard::Colors& colors = {});

  // The board has six columns and four rows. Pictures that are added later lie on top.
  Actor& Add(std::string_view picture, Vec2Int square, Color color = {}) const;
  Vec2 PlaceOf(Vec2Int square) const { return board.PlaceOf(square); }

  // The hand taps a piece, dots show where it can go, and the hand taps the first of them.
  void Play(float at, Actor& piece, Vec2Int from, const std::vector<Vec2Int>& targets) const;
  // Shows that a piece is taken.
  static void Take(float at, Actor& piece) { piece.Scale(at, 0.4f).Fade(at, 0); }

 private:
  CheckeredBoard& board;
};
