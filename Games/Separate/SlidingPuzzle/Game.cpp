#include "Games/Separate/SlidingPuzzle/Game.h"

namespace SlidingPuzzle {

GameInfo Describe() {
  return {.id = "SlidingPuzzle",
          .picture = "sliding-puzzle",
          .section = GameSection::Puzzles,
          .title = {.english = "Sliding Puzzle",
                    .german = "Schiebepuzzle",
                    .french = "Taquin",
                    .italian = "Gioco del quindici",
                    .spanish = "Puzle deslizante",
                    .portuguese = "Puzzle deslizante"},
          .description = {.english = "One gap, many pieces. Slide the picture back together.",
                          .german = "Eine Lücke, viele Teile. Schiebe das Bild wieder zusammen.",
                          .french = "Un trou, beaucoup de pièces. Recompose l'image en les faisant glisser.",
                          .italian = "Uno spazio, tanti pezzi. Fai scorrere le tessere e ricomponi l'immagine.",
                          .spanish = "Un hueco, muchas piezas. Deslízalas y recompón la imagen.",
                          .portuguese = "Um espaço, muitas peças. Desliza-as e volta a compor a imagem."},
          .gameColor = Hex(0xDCBE73),
          .countCaption = {.english = "Moves",
                           .german = "Züge",
                           .french = "Coups",
                           .italian = "Mosse",
                           .spanish = "Jugadas",
                           .portuguese = "Jogadas"},
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace SlidingPuzzle
