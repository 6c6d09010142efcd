#pragma once

#include "engine/ui/ScrollView.h"

// Slides a scroll bar in while the content moves, and out to the right a moment after it has come to rest.
class ScrollViewAutoHide : public Component {
 public:
  // In seconds: how long it takes to slide in and out, and how long it waits before it slides out.
  float velocitaComparsa = 0.3f, velocitaScomparsa = 0.5f, delayPerNascondere = 1;
  Ref<ScrollView> scrollRect;
  Ref<RectPlace> scrollBar;
  float distanzaNascosto = 30;

  void Compari();
  void Scompari();

  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  enum class Stato { Nascosto, Visibile, StoScomparendo, StoComparendo };

  void Slide(float offset, float seconds, float delay, Stato atEnd);

  float oldValoreScrollRect = 0;
  Vec2 posizioneIniziale;
  Stato stato = Stato::Nascosto;
};

// Adds a bar along the right side of the view, which hides while the content rests.
ScrollViewAutoHide& AddScrollBar(ScrollView& view);
