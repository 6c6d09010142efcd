/*
 * Lists the look of each chapter as compile-time data: a picture folder, a ground colour and the
 * names of its icons. The views point to string literals, so they stay valid for the whole run and
 * nothing has to be loaded or freed. An icon is identified by folder and name together, as names
 * such as octopus, lighthouse and turtle occur in more than one theme.
 */
#pragma once

#include <array>
#include <string_view>

#include "Games/Separate/64_TAPMATCH/LevelConfigs.h"
#include "engine/base/Color.h"

namespace TapMatch {

// What a chapter looks like.
struct ChapterTheme {
  // How many icons from the front of the list appear in every level of the chapter. They are the easiest to tell apart.
  static constexpr int MANDATORY_ICONS = 3;

  // Below art/pictures.
  std::string_view folder;
  Color ground;
  // In the order of their numbers, the mandatory ones first.
  std::string_view icons;
};

// There must be one entry per chapter: a surplus one does not compile, while a missing one would
// leave an empty theme at the end. The names within a theme are separated by single spaces. The
// compiler joins neighbouring literals without adding anything, so each line that goes on needs
// its space at the end, or "orange" and "peach" would become one name. The first three are the
// mandatory icons, such as strawberry, banana and grapes, and the rest follow by alphabet.
// Inserting a name shifts the numbers of those after it.
inline constexpr std::array<ChapterTheme, Chapter::CHAPTERS_COUNT> CHAPTER_THEMES{{
    {"fruit", Hex(0x4FC6A8),
     "strawberry banana grapes apple blackberry blueberry cherry coconut dragon-fruit fig kiwi lemon melon orange "
     "peach pear pineapple plum star-fruit watermelon"},
    {"sweets", Hex(0xFAAFBF),
     "donut lollipop chocolate-bar cake-slice candy-cane candy-corn cookie cotton-candy croissant cupcake "
     "gumball-machine gummy-bear ice-cream ice-pop jelly macaron pancakes praline-box waffle wrapped-candy"},
    {"animals", Hex(0x9EBB62),
     "fox frog panda cat chameleon cow crocodile dog elephant giraffe hedgehog koala lion mouse pig rabbit rhino snake "
     "squirrel turtle"},
    {"sea", Hex(0x6DCEE1),
     "crab whale starfish anchor bottle bucket clownfish coral dolphin jellyfish life-ring lighthouse octopus "
     "palm-island ray sailboat seahorse shell submarine turtle"},
    {"garden", Hex(0x7ECB76),
     "carrot sunflower eggplant asparagus bluebell broccoli cactus chili corn cornflower forget-me-not garlic hyacinth "
     "mushroom peas pumpkin radish rose tomato tulip"},
    {"toys", Hex(0xFBC044),
     "teddy robot ball balloon-dog blocks car dice dinosaur doll duck jack-in-the-box kite pinwheel plane puzzle-piece "
     "ring-tower rocking-horse spinning-top train yo-yo"},
    {"music", Hex(0xD696E0),
     "guitar drum piano accordion bell gramophone harp headphones maracas metronome microphone notes pan-flute radio "
     "record saxophone tambourine trumpet violin xylophone"},
    {"travel", Hex(0x91D1F3),
     "suitcase globe tent airplane backpack balloon bicycle binoculars boot canoe car life-ring lighthouse locomotive "
     "palm passport sailboat signpost submarine sun-hat"},
    {"space", Hex(0xA3AFF4),
     "rocket alien sun asteroid comet dome earth flag galaxy helmet moon octopus robot rover satellite saturn star "
     "star-map telescope ufo"},
    {"kitchen", Hex(0xF8C384),
     "teapot pan mitt apron blender board bottle bowl cloche grater grinder jug mixer mug plate pot rolling-pin scales "
     "toaster whisk"},
    {"sport", Hex(0x63B27F),
     "football trophy boxing-glove basketball bowling dumbbell goggles golf helmet ice-skate kettlebell medal rugby "
     "shuttlecock skateboard surfboard table-tennis target tennis whistle"},
    {"clothes", Hex(0xFC9981),
     "jeans dress top-hat beanie boot bow-tie cap flip-flops high-heel jumper mitten raincoat scarf skirt sneaker sock "
     "sun-hat sunglasses t-shirt tie"},
    {"treasure", Hex(0xDCBE73),
     "crown diamond parrot anchor bottle chest cloak coins emerald goblet key lantern map pearl pirate-hat ring shield "
     "ship spyglass throne"},
}};

}  // namespace TapMatch
