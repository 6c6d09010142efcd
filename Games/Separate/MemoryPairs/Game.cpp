#include "Games/Separate/MemoryPairs/Game.h"

namespace Memory {

GameInfo Describe() {
  return {
      .id = "MemoryPairs",
      .picture = "memory-pairs",
      .section = GameSection::Cards,
      .title = {.english = "Memory Pairs",
                .german = "Paare finden",
                .french = "Paires",
                .italian = "Coppie",
                .spanish = "Parejas",
                .portuguese = "Pares"},
      .description = {.english = "Turn two cards at a time and remember what you saw. Most pairs win.",
                      .german = "Decke je zwei Karten auf und merke dir, was du siehst. Die meisten Paare gewinnen.",
                      .french = "Retourne deux cartes à la fois et retiens ce que tu vois. Le plus de paires gagne.",
                      .italian = "Gira due carte alla volta e ricorda cosa vedi. Vince chi trova più coppie.",
                      .spanish = "Descubre dos cartas cada vez y recuerda lo que ves. Gana quien reúna más parejas.",
                      .portuguese =
                          "Vira duas cartas de cada vez e lembra-te do que viste. Ganha quem tiver mais pares."},
      .gameColor = Hex(0xD696E0),
      .ground = GroundKind::Turns,
      .hasPlayerVsEngineScore = true,
      .closeNeedsConfirmation = true,
      .build = Build,
      .buildTutorial = BuildTutorial};
}

}  // namespace Memory
