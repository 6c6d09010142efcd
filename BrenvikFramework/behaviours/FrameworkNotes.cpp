/*
 * Attaches limits, conditions and read-only marks to component fields, which it finds by name.
 * AnnotateFramework goes through the components one after another and only registers these notes;
 * it changes no object. The names are plain strings, so renaming a field means changing its string
 * here too.
 */
#include "BrenvikFramework/BButton.h"
#include "BrenvikFramework/behaviours/Motions.h"
#include "BrenvikFramework/behaviours/PhysicsEvents.h"
#include "BrenvikFramework/behaviours/ScreenFitters.h"
#include "BrenvikFramework/behaviours/Shaker.h"
#include "BrenvikFramework/effects/Effects.h"
#include "BrenvikFramework/helpers/Annotations.h"
#include "BrenvikFramework/helpers/NamedMembers.h"
#include "BrenvikFramework/helpers/Shapes.h"

void Inspector::AnnotateFramework() {
  const RangeStackable PART{0, 1};

  // EnableIf refers to a member by name, so each condition is stored under the name that the
  // annotations below use.
  NamedMembers::Add("TipoTransform", &Box::TipoTransform);
  NamedMembers::Add("TipoVertici", &Box::TipoVertici);
  NamedMembers::Add("TipoCoordinate", &Box::TipoCoordinate);
  for (const char* field : {"verticeTransformUno", "verticeTransformDue"}) {
    Annotate<Box>(field, EnableIf{"TipoTransform"});
  }
  for (const char* field : {"verticeAngoloUno", "verticeAngoloDue"}) Annotate<Box>(field, EnableIf{"TipoVertici"});
  for (const char* field : {"xMinima", "xMassima", "yMinima", "yMassima", "zMinima", "zMassima"}) {
    Annotate<Box>(field, EnableIf{"TipoCoordinate"});
  }

  NamedMembers::Add("SOUND", &BButton::SOUND);
  Annotate<BButton>("sound", EnableIf{"SOUND"});

  Annotate<EventoAnimazione>("percentualeProgresso", PART);
  // CyclicMotion writes this value itself as it advances, hence the read-only mark.
  Annotate<CyclicMotion>("percentualeProgresso", PART, ReadOnly());
  Annotate<CyclicMotion>("offsetAnimazione", PART);
  Annotate<SquashStretch>("stretch", RangeStackable{-1, 1});
  // SquashStretch raises smaller values to 1 when it works out the length, so the range starts
  // there.
  Annotate<SquashStretch>("modificatore", RangeStackable{1, 10});

  Annotate<VolumeShaker>("intensitaAlCentro", PART);
  Annotate<Shaker>("intensita", PART, ReadOnly());
  Annotate<Shaker>("intensitaCostante", PART);
  Annotate<Shaker>("tempoMovimento", Minimo{0.001f});

  Annotate<SpriteGroup>("alfa", PART);
  NamedMembers::Add("GetLunghezzaListaSprite", &RandomSpriteCasuale::GetLunghezzaListaSprite);
  // The upper limit is the name of a method registered just above, so it depends on the sprite
  // list and is not a fixed number.
  Annotate<RandomSpriteCasuale>("indiceIniziale", RangeStackable{0, "GetLunghezzaListaSprite"});
  Annotate<Righello>("cifreDecimali", RangeStackable{0, 6});
  Annotate<SbloccaFPS>("maxFPS", RangeStackable{-1, 144});
  Annotate<SpriteMotionBlur>("numeroSamples", RangeStackable{1, 15});
  Annotate<FpsCounter>("sogliaTimer", PART);
  Annotate<FpsCounter>("percentualeGrandezzaFont", PART);

  // The upper limit names the field annotated next: with a maximum volume of 0.6, the minimum
  // ranges from 0 to 0.6.
  Annotate<SuonoCollisione>("volumeMinimoImpatto", RangeStackable{0, "volumeMassimoImpatto"});
  Annotate<SuonoCollisione>("volumeMassimoImpatto", PART);
  Annotate<SuonoCollisione>("modificatoreVolume", RangeStackable{0, 2});
  Annotate<SuonoVariaConVelocita>("volumeMinimo", PART);
  Annotate<SuonoVariaConVelocita>("volumeMassimo", Minimo{"volumeMinimo"});
  Annotate<SuonoVariaConVelocita>("pitchMassimo", Minimo{"pitchMinimo"});
}
